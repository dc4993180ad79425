#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/UI/Canvas.h"
#include "Engine/UI/Text.h"

namespace Vostrel {

// A tip in two lines.
class TipItem : public Component {
 public:
  void SetData(const std::string& top, const std::string& bottom);
  Group& Fading() const { return *_canvasGroup; }
  static void Describe(Description<TipItem>& d);

 private:
  Ref<Text> topText, bottomText;
  Ref<Group> _canvasGroup;
};

// Shows one of the server's tips, the next one with every lobby and every touch.
class TipsManager : public Component {
 public:
  static constexpr const char* TIP_INDEX_KEY = "TipIndex";

  void OnCreated() override;
  void OnEnabled() override;
  void OnPressed();
  static void Describe(Description<TipsManager>& d);

 private:
  bool ShowNextTip();
  bool ReadTip(std::size_t index);
  Routine SwitchTip();

  Ref<TipItem> tipItem;
  std::vector<std::string> tips;  // each is a text, or the name of one
  bool isTipPressable = true;
};

}  // namespace Vostrel
