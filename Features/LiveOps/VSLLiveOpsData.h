#pragma once

#include "Core/Server/VSLBaseResponse.h"
#include "Core/Views/VSLSpriteOverrides.h"

namespace Vostrel {

// What gives points.
struct VSLMissionDescriptionData {
  std::int32_t value = 0, index = 0;  // points, and its place from 1 to 3
  std::string title, sub;
  static void Describe(Description<VSLMissionDescriptionData>& d);
};

struct VSLKeyValuePairIntInt {
  std::int32_t key = 0, value = 0;
  static void Describe(Description<VSLKeyValuePairIntInt>& d);
};

struct VSLLiveOpsData {
  std::string hash;  // of all that is said here
  std::string id, type, bundle_id;
  std::int32_t bundle_ver = 1;
  std::int32_t timer_threshold = 0;  // seconds from which on its end is near
  std::string button_text;
  std::vector<VSLMissionDescriptionData> missions;
  std::vector<VSLKeyValuePairIntInt> multipliers;  // by table
  std::string override_path;
  std::vector<VSLSpriteOverrideData> sprite_overrides;
  static void Describe(Description<VSLLiveOpsData>& d);
};

struct VSLProgressBar {
  std::int32_t cap = 0, start = 0;  // points that fill it, and those that it had before
  std::int64_t prize = 0;
  std::int32_t level = 0;
  std::vector<VSLItemBaseData> rewards;
  std::int32_t levelGain = 0;  // the part of a gain that went into this bar

  bool IsFilled() const { return cap > 0 && start + levelGain >= cap; }
  static void Describe(Description<VSLProgressBar>& d);
};

struct VSLMissionProgressData {
  std::vector<VSLProgressBar> bar;  // those that the last gain touched; the last one is filled next
  std::string cid;
  std::int32_t level = 0, gain = 0;
  bool complete = false;  // every bar is full
  std::vector<VSLItemBaseData> rewards;
  std::string id = "RC";
  std::int32_t cap = 0, prog = 0;  // of the current bar
  std::int64_t prize = 0;

  void SummarizeCurrentBar();
  // Says of each bar how much of the gain it got. The last of several was entered empty, and starts with what it has.
  void DivideGain();
  static void Describe(Description<VSLMissionProgressData>& d);
};

// ---- From the server

struct VSLLiveOpsResponse : VSLBaseResponse {
  struct VSLLiveOpsMetaData {
    bool hide_icon = false;
    static void Describe(Description<VSLLiveOpsMetaData>& d);
  };
  VSLMissionProgressData mission;
  VSLLiveOpsData liveOp;
  std::int32_t expire = 0;  // seconds; none left: it has ended
  VSLLiveOpsMetaData metadata;
  static void Describe(Description<VSLLiveOpsResponse>& d);
};

// After a hand, for everybody at the table.
struct VSLMissionUpdateResponse : VSLBaseResponse {
  std::vector<VSLMissionProgressData> mission;
  static void Describe(Description<VSLMissionUpdateResponse>& d);
};

}  // namespace Vostrel
