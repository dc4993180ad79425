#pragma once

#include "Core/Views/TextMessagesWithTitles.h"

namespace Vostrel {

// Colours that content authors choose, by keys of their own.
class ColorsData : public Asset {
 public:
  static void Describe(Description<ColorsData>& d);
  Color FetchColorById(const std::string& key) const;  // transparent for an unknown key

  SerializableDictionary<std::string, Color> dataDictionary;
};

class TimerButtonConfig : public Asset {
 public:
  static void Describe(Description<TimerButtonConfig>& d);
  std::string Label(const std::string& key) const;  // an unknown key is its own label

  SerializableDictionary<std::string, std::string> labels;
  float timerTime = 0;                          // seconds
  std::int32_t desiredStopTimerPercentage = 1;  // of the bar, still left when the time is over
};

// The words and colours of the ready room, from the content server.
class ReadyRoomBundleReferences : public Asset {
 public:
  static void Describe(Description<ReadyRoomBundleReferences>& d);

  Ref<TextMessagesWithTitles> ReadyRoomTitles, RandomPlayerMessages, ReadyToGoMessages, PermissionPromptMessages;
  Ref<ColorsData> ReadyRoomTitleColors;
  Ref<TimerButtonConfig> ReadyRoomTimerButtonConfig;
};

}  // namespace Vostrel
