#pragma once

#include "Core/Views/VSLTextComponent.h"
#include "Features/Pachinko/IVSLPachinkoService.h"

namespace Vostrel {

// How many balls there are, and how many go with one drop.
class VSLPachinkoBalanceView : public VSLBaseMonoOf<VSLReactiveObject<std::int64_t>> {
 public:
  static void Describe(Description<VSLPachinkoBalanceView>& d);
  using VSLBaseMonoOf::Init;
  void Init(VSLReactiveObject<std::int64_t> balance) override;

  VSLReactiveObject<std::int32_t> Multiplier() const { return _multiplier; }
  void OnMultiplierButtonPressed();
  void TrySetClosestMultiplier();  // the last offered multiplier that the balls are enough for

 private:
  void ShowBalance(std::int64_t balance);
  void Choose(std::size_t index);

  Ref<IVSLPachinkoService> _pachinkoService;
  Ref<Text> balanceText, multiplierText;
  Ref<Animator> multiplierAnimator;
  VSLReactiveObject<std::int32_t> _multiplier{1};
  std::vector<std::int32_t> _multipliersDenominations;
  std::size_t _currentIndexMultiplier = 0;
  Subscription _following;
};

}  // namespace Vostrel
