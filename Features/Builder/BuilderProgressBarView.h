#pragma once

#include "Engine/Animation/Animator.h"
#include "Engine/UI/Image.h"
#include "Engine/UI/Text.h"
#include "Features/Builder/BuilderModel.h"

namespace Vostrel {

// The way into the book: where the player builds, how far he is, and how many items he can pay.
class BuilderProgressBarView : public Component {
 public:
  void Show(const ChapterModel& chapter);
  void UpdateRedDot(std::int32_t count);
  // Animates the bar to that many built items.
  Routine FillTo(std::int32_t current, std::int32_t maximum);
  void SetFTUEEnabled(bool isEnabled, const std::string& text = {});
  // Where stars land and the chapter's chest starts.
  Vector3 GetTrolleyPosition() const { return _trolleyAPoint->Position(); }

  Callback<> OnClicked, OnSkipped;
  static void Describe(Description<BuilderProgressBarView>& d);

 private:
  void Click();
  void Skip();

  Ref<Text> _chapterIconText, _arenaHeader, _progressText, _numberText, _ftueText;
  Ref<Image> _slider;
  Ref<Node> _trolleyAPoint, _redDot, _ftue;
  Ref<Animator> _animator;
  float _duration = 0.6f;  // seconds in which it fills
};

}  // namespace Vostrel
