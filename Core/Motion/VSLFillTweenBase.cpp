/*
 * Turns amounts into bar movements. Init takes the maximum, shows the current amount at once and,
 * if isAutoProgress is set, sends later changes through FillTo. Both ways of filling pass through
 * OnNewProgress, which updates the share and the label before the subclass draws.
 */
#include "Core/Motion/VSLFillTweenBase.h"

#include "Core/Helpers/Numbers.h"
#include "Core/Views/VSLTextComponent.h"
#include "Engine/UI/Canvas.h"

namespace Vostrel {

void VSLProgressData::Describe(Description<VSLProgressData>& d) {
  d.Wire<&VSLProgressData::CurrentAmount>("progress").Wire<&VSLProgressData::MaxAmount>("cap");
}

void VSLFillTweenBase::Init(VSLProgressData data) {
  if (data.CurrentAmount.IsAbsent()) data.CurrentAmount = VSLReactiveObject<float>(0);
  // The old record must stop driving the bar before the new one takes over.
  _following.End();
  VSLBaseMonoOf::Init(std::move(data));
  _max = InjectedData.MaxAmount;
  SetFillImmediate(InjectedData.CurrentAmount.ReactiveValue());
  if (isAutoProgress) {
    _following = InjectedData.CurrentAmount.Subscribe(this, &VSLFillTweenBase::OnAmountChanged);
  }
}

void VSLFillTweenBase::OnReset() {
  _following.End();
  VSLBaseMonoOf::OnReset();
}

void VSLFillTweenBase::OnNewProgress(float amount) {
  _currentProgress = amount;
  _percentage = VSLGeneralUtils::PartOf(amount, _max);
  if (textComponent) textComponent->SetText(Boxed(_currentProgress), Boxed(_max));
}

void VSLFillTweenBase::SetFillImmediate(float target) {
  // A fill still running would overwrite the values set here.
  Kill();
  OnNewProgress(target);
  if (completeStateGroupFader) completeStateGroupFader->alpha = _percentage >= 1 ? 1 : 0;
  SetBar(Bar::Top, _percentage);
  SetBar(Bar::Under, _percentage);
}

void VSLFillTweenBase::FillTo(float target, Callback<> onComplete) {
  // Compared before OnNewProgress overwrites _currentProgress. With a maximum of 100, going from
  // 80 to 100 fades the overlay in after the fill, and going from 100 to 40 fades it out before
  // the bar moves.
  const bool wasFull = IsFull(_currentProgress), isFull = IsFull(target);
  OnNewProgress(target);

  const Sequence filling = Sequence::New();
  // Kill finds the sequence by this target.
  filling.Target(*this);
  if (completeStateGroupFader && wasFull && !isFull) {
    filling.Append(Tween::Fade(*completeStateGroupFader, 0, completeStateTransitionTime));
  }
  filling.Append(FillBar(Bar::Top, _percentage, transitionTime));
  if (const Tween under = FillBar(Bar::Under, _percentage, transitionBotTime); under.IsAlive()) {
    // With the default times the under bar starts 0.6 seconds after the top bar does and ends at
    // 0.9.
    filling.Wait(transitionBotDelay).Append(under);
  }
  if (completeStateGroupFader && isFull && !wasFull) {
    // Runs apart from the sequence, so onComplete doesn't wait for this fade. Its own target lets
    // Kill stop it too.
    filling.OnComplete(this, [this] { Tween::Fade(*completeStateGroupFader, 1, completeStateTransitionTime).Target(*this); });
  }
  filling.AlsoOnComplete(std::move(onComplete));
}

void VSLFillTweenBase::Describe(Description<VSLFillTweenBase>& d) {
  d.Base<VSLBaseMonoOf>()
      .Fields<&VSLFillTweenBase::transitionTime, &VSLFillTweenBase::transitionBotTime, &VSLFillTweenBase::transitionBotDelay,
              &VSLFillTweenBase::completeStateTransitionTime, &VSLFillTweenBase::isAutoProgress>()
      .Optional<&VSLFillTweenBase::textComponent, &VSLFillTweenBase::completeStateGroupFader>();
}

}  // namespace Vostrel
