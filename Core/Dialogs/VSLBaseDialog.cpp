/*
 * Shows, animates and closes a dialog. Initialize resets the node and listens to the close button;
 * a click, the text "close" or the end of FadeOut then leads to FadeOutComplete, which clears the
 * dialog and tells the listeners. Animate is a separate effect on the content and the background,
 * and it closes nothing unless its onComplete does. The animation state it shares with Initialize
 * and Clear decides whether a call to it has any effect.
 */
#include "Core/Dialogs/VSLBaseDialog.h"

#include "Core/Data/VSLSoundsEnum.h"
#include "Engine/Sound/Sound.h"
#include "Engine/UI/Canvas.h"

namespace Vostrel {
namespace {

constexpr float kSmall = 0.3f;
constexpr float kGrown = 1.1f;

}  // namespace

void VSLBaseDialog::Describe(Description<VSLBaseDialog>& d) {
  d.Base<VSLBaseMono>();
  const FieldMarks optional{.optional = true};
  d.Field<&VSLBaseDialog::animContent>(optional).Field<&VSLBaseDialog::shroudImage>(optional);
  d.Field<&VSLBaseDialog::closeButton>(optional).Field<&VSLBaseDialog::bg>(optional);
  d.Fields<&VSLBaseDialog::_targetBackgroundAlpha, &VSLBaseDialog::HideGameUIWhenShown, &VSLBaseDialog::IsPartOfScreen>();
  d.Methods<&VSLBaseDialog::OnCloseClick>();
}

void VSLBaseDialog::OnCreated() { panelRectTransform = &GetNode(); }

void VSLBaseDialog::StopAnimation() {
  scaleSeq.Kill();
  colorSeq.Kill();
}

void VSLBaseDialog::Initialize(const Boxed& data) {
  Data = data;
  if (scaleSeq.IsAlive()) {  // the dialog is shown again while it closes
    StopAnimation();
    // The sequences may have been stopped halfway, so the content and background are put at their
    // full values.
    ShowImmediate();
  }
  // Lets the next Animate(true) run; with the state still at open it would return at once.
  animationState = AnimationState::none;
  GetNode().SetActive(true);
  panelRectTransform = &GetNode();
  GetNode().SetScale({1, 1, 1});
  if (closeButton) closeButton->onClick.AddOnce(this, &VSLBaseDialog::OnCloseClick);
}

void VSLBaseDialog::UpdateData(const Boxed& data) {
  if (const auto* text = data.As<std::string>(); text && *text == "close") FadeOutComplete();
}

void VSLBaseDialog::Clear() {
  if (closeButton) closeButton->onClick.RemoveAllListeners();
  animationState = AnimationState::none;
}

void VSLBaseDialog::CloseDialogInstant() { CloseNow(); }
void VSLBaseDialog::OnCloseClick() { CloseNow(); }

void VSLBaseDialog::CloseNow() {
  if (closeButton) closeButton->onClick.RemoveAllListeners();
  Sound::Play(VSLSoundsEnum::CLICK_BUTTON);
  FadeOutComplete();
}

void VSLBaseDialog::FadeIn() {
  GetNode().SetScale({kSmall, kSmall, 0});
  Tween::Scale(GetNode(), {1, 1, 0}, fadeInDuration).Ease(Ease::OutBack).Target(*this).OnComplete(this, &VSLBaseDialog::FadeInComplete);
}

void VSLBaseDialog::FadeInComplete() { GetNode().SetScale({1, 1, 0}); }

void VSLBaseDialog::FadeOut() {
  Tween::Scale(GetNode(), {kSmall, kSmall, 0}, fadeOutDuration)
      .Ease(Ease::InBack)
      .Target(*this)
      .OnComplete(this, &VSLBaseDialog::FadeOutComplete);
}

void VSLBaseDialog::FadeOutComplete() {
  // Clear must come before the callbacks: a listener may show the dialog again, and clearing
  // afterwards would take away the new close listener.
  Clear();
  ClosedByItself.SafeInvoke(GetNode());
  OnDialogClosed.SafeInvoke(this);
}

void VSLBaseDialog::PreAnimate() {
  if (animContent) animContent->SetScale({0, 0, 0});
  if (shroudImage) shroudImage->SetAlpha(0);
}

void VSLBaseDialog::ShowImmediate() {
  if (animContent) {
    animContent->SetScale({1, 1, 1});
    if (auto* group = animContent->Get<Group>()) group->alpha = 1;
  }
  if (shroudImage) shroudImage->SetAlpha(ShownAlpha());
}

void VSLBaseDialog::Animate(bool show, Callback<> onComplete) {
  // With no content there is nothing to animate, but the callback still runs, so a caller who
  // closes the dialog in it isn't left waiting.
  if (!animContent) return onComplete.SafeInvoke();
  const auto wanted = show ? AnimationState::open : AnimationState::close;
  // The onComplete of such a repeated call is dropped, not run later.
  if (animationState == wanted) return;
  animationState = wanted;
  StopAnimation();

  // Showing waits 0.25 s, grows from 0 to 1.1 in 0.3 s and settles at 1 in 0.05 s. Hiding starts
  // at once, swells from 1 to 1.1 in 0.05 s and shrinks to 0 in 0.25 s.
  const float from = show ? 0 : 1, to = 1 - from, delay = show ? 0.25f : 0;
  const auto ease = show ? Ease::OutCubic : Ease::InCubic;
  animContent->SetScale({from, from, from});
  scaleSeq = Sequence::New()
                 .Append(Tween::Scale(*animContent, kGrown, show ? 0.3f : 0.05f).Ease(ease))
                 .Append(Tween::Scale(*animContent, to, show ? 0.05f : 0.25f).Ease(ease));
  scaleSeq.Delay(delay).OnComplete(std::move(onComplete));

  // The group's alpha is animated together with the background, so without a background image it
  // isn't touched either.
  if (!shroudImage) return;
  shroudImage->SetAlpha(from * ShownAlpha());
  colorSeq = Sequence::New().Append(Tween::Fade(*shroudImage, to * ShownAlpha(), 0.33f));
  if (auto* group = animContent->Get<Group>()) {
    group->alpha = from;
    colorSeq.Insert(0, Tween::Fade(*group, to, 0.3f).Ease(Ease::Linear));
  }
  colorSeq.Delay(delay);
}

}  // namespace Vostrel
