#pragma once

#include "Core/Server/VSLBaseResponse.h"
#include "Core/Views/VSLSpriteOverrides.h"

namespace Vostrel {

// A task that gives points.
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
  std::string hash;  // changes whenever this definition does
  std::string id, type, bundle_id;
  std::int32_t bundle_ver = 1;
  std::int32_t timer_threshold = 0;  // seconds left from which the countdown warns
  std::string button_text;
  std::vector<VSLMissionDescriptionData> missions;
  std::vector<VSLKeyValuePairIntInt> multipliers;  // by table
  std::string override_path;
  std::vector<VSLSpriteOverrideData> sprite_overrides;
  static void Describe(Description<VSLLiveOpsData>& d);
};

struct VSLProgressBar {
  std::int32_t cap = 0, start = 0;  // points that fill the bar, and its points before the gain
  std::int64_t prize = 0;
  std::int32_t level = 0;
  std::vector<VSLItemBaseData> rewards;
  std::int32_t levelGain = 0;  // the part of a gain that went into this bar

  std::int32_t End() const;  // the bar's points after the gain
  bool IsFilled() const { return cap > 0 && End() == cap; }
  static void Describe(Description<VSLProgressBar>& d);
};

struct VSLMissionProgressData {
  std::vector<VSLProgressBar> bar;  // the bars that the last gain touched; the last one is the current bar
  std::string cid;
  std::int32_t level = 0, gain = 0;
  bool complete = false;  // every bar is full
  std::vector<VSLItemBaseData> rewards;
  std::string id = "RC";
  std::int32_t cap = 0, prog = 0;  // of the current bar
  std::int64_t prize = 0;

  void SummarizeCurrentBar();
  // Sets each bar's levelGain. For the last of several bars the server sends the points reached as `start`.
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
  std::int32_t expire = 0;  // seconds left; below 1 the live op has ended
  VSLLiveOpsMetaData metadata;
  static void Describe(Description<VSLLiveOpsResponse>& d);
};

// After a hand, for everybody at the table.
struct VSLMissionUpdateResponse : VSLBaseResponse {
  std::vector<VSLMissionProgressData> mission;
  static void Describe(Description<VSLMissionUpdateResponse>& d);
};

}  // namespace Vostrel
