#pragma once

#include "Core/Views/TextMessagesWithTitles.h"
#include "Engine/Scene/Node.h"
#include "Engine/UI/Image.h"
#include "Engine/UI/Text.h"

namespace Vostrel {

// A loading bar: an icon travels with its end, a text tells the percentage, and tips follow one another below.
class SimpleProgressBar : public Component {
 public:
  static void Describe(Description<SimpleProgressBar>& d);

  float Progress() const { return imageProgress->fillAmount; }
  void SetProgress(float progress);  // from 0 to 1
  bool Visible() const { return imageProgress->IsEnabled(); }
  void SetVisible(bool visible);
  bool MessagesVisible() const { return messagesText->IsEnabled(); }
  Text& ProgressText() const { return *text; }

  void SetProgressTextAndPercent(std::string_view baseText, float fraction);
  // Moves the bar and writes "Loading: 5%". Without a base text the former one is used.
  void StartProgressRoutine(float from, float to, float duration, std::optional<std::string> baseText = {});
  void StopProgressRoutine() { _progressRoutine.Stop(); }
  // Shows one to three dots after the text, in turn.
  void SetDotsAnimationActive(bool active, float interval);

  void OnCreated() override;
  void OnStart() override;
  void OnUpdate() override;

 private:
  Routine AnimateProgress(float from, float to, float duration, std::optional<std::string> baseText);
  Routine AnimateDots(float interval);
  Routine ChangeTips();

  Ref<Image> imageBG, imageProgress, iconProgress;
  Ref<Text> text, messagesText;
  Vector2 iconProgressOffset;
  Ref<TextMessagesWithTitles> messages;

  float _iconY = 0;
  std::string _fullText, _dots;
  RoutineHandle _progressRoutine, _dotsRoutine;
};

// A bar whose fill slides in from the left.
class ProgressBar : public Component {
 public:
  static void Describe(Description<ProgressBar>& d);

  float FillAmount() const { return _fillAmount; }
  void SetFillAmount(float amount);

 private:
  Ref<Node> progressImage;
  float progressBarWidth = 0, _fillAmount = 0;
};

}  // namespace Vostrel
