#pragma once

#include "Core/Base/VSLBaseMono.h"
#include "Core/Base/VSLReactiveObject.h"
#include "Engine/Animation/Tween.h"

namespace Engine {
class Group;
}

namespace Vostrel {

class VSLTextComponent;

struct VSLProgressData {
  VSLReactiveObject<float> CurrentAmount{0};
  float MaxAmount = 0;
  static void Describe(Description<VSLProgressData>& d);
};

// A bar that fills up to an amount. A second bar may follow it after a while, a label tell the amounts, and an overlay
// show that it is full. By itself it follows the record that it was given.
class VSLFillTweenBase : public VSLBaseMonoOf<VSLProgressData> {
 public:
  using VSLBaseMonoOf::Init;
  void Init(VSLProgressData data) override;
  void OnReset() override;

  void FillTo(float target, Callback<> onComplete = {});
  void SetFillImmediate(float target);
  // Sets the maximum, which shows with the next fill.
  void SetMaxBar(float max) { _max = max; }
  // Stops the filling, and leaves the bar where it is.
  void Kill() { Tween::KillAll(*this); }

  void OnDisabled() override { Kill(); }
  static void Describe(Description<VSLFillTweenBase>& d);

 protected:
  enum class Bar { Top, Under };
  // `part` is 0 to 1. A bar that isn't there is left out: no tween.
  virtual void SetBar(Bar bar, float part) = 0;
  virtual Tween FillBar(Bar bar, float part, float seconds) = 0;

 private:
  void OnAmountChanged(float amount) { FillTo(amount); }
  void OnNewProgress(float amount);
  bool IsFull(float amount) const { return _max > 0 && amount >= _max; }

  float transitionTime = 0.3f;
  float transitionBotTime = 0.3f;
  float transitionBotDelay = 0.3f;
  float completeStateTransitionTime = 0.35f;
  Ref<VSLTextComponent> textComponent;
  bool isAutoProgress = true;
  Ref<Group> completeStateGroupFader;

  float _max = 0, _currentProgress = 0, _percentage = 0;
  Subscription _following;
};

}  // namespace Vostrel
