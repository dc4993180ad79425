/*
 * Shows the ball balance and steps through the multipliers that the service offers. Each balance
 * change fetches the offers again but leaves the chosen multiplier alone until Choose runs.
 */
#include "Features/Pachinko/VSLPachinkoBalanceView.h"

namespace Vostrel {
namespace {

const Registered<VSLPachinkoBalanceView> registered;

}  // namespace

void VSLPachinkoBalanceView::Describe(Description<VSLPachinkoBalanceView>& d) {
  using T = VSLPachinkoBalanceView;
  d.Base<VSLBaseMonoOf>().Fields<&T::balanceText, &T::multiplierText, &T::multiplierAnimator>();
  d.Injected<&T::_pachinkoService>().Methods<&T::OnMultiplierButtonPressed>();
}

void VSLPachinkoBalanceView::Init(VSLReactiveObject<std::int64_t> balance) {
  VSLBaseMonoOf::Init(std::move(balance));
  _following = InjectedData.Subscribe(this, &VSLPachinkoBalanceView::ShowBalance);
  ShowBalance(InjectedData.ReactiveValue());
  // Comes after ShowBalance, which fills the list. If nothing is offered, the multiplier keeps its
  // initial 1.
  Choose(0);
}

void VSLPachinkoBalanceView::ShowBalance(std::int64_t balance) {
  balanceText->text = Format("{0:N0}", balance);
  _multipliersDenominations = _pachinkoService->GetPachinkoDenominations();
}

void VSLPachinkoBalanceView::OnMultiplierButtonPressed() {
  if (_pachinkoService->IsBallRunning() || _multipliersDenominations.empty()) return;
  // Wraps round: with 3 offers the index goes 0, 1, 2, 0. The remainder also brings back an index
  // left over from a longer list.
  Choose((_currentIndexMultiplier + 1) % _multipliersDenominations.size());
  multiplierAnimator->SetTrigger("Update");
}

// With offers 1, 5, 10 and 7 balls this picks index 1, so x5. It counts on an ascending list, and
// falls back to index 0 when none fits.
void VSLPachinkoBalanceView::TrySetClosestMultiplier() {
  std::size_t closest = 0;
  for (std::size_t i = 0; i < _multipliersDenominations.size(); ++i) {
    if (_multipliersDenominations[i] <= InjectedData.ReactiveValue()) closest = i;
  }
  Choose(closest);
}

void VSLPachinkoBalanceView::Choose(std::size_t index) {
  _currentIndexMultiplier = index;
  if (index < _multipliersDenominations.size()) _multiplier = _multipliersDenominations[index];
  multiplierText->text = Format("x{0}", _multiplier.ReactiveValue());
}

}  // namespace Vostrel
