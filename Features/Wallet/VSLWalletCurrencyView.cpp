#include "Features/Wallet/VSLWalletCurrencyView.h"

#include "Engine/Animation/Tween.h"

namespace Vostrel {
namespace {

const Registered<VSLWalletCurrencyView> registered;

}  // namespace

void VSLWalletCurrencyView::Describe(Description<VSLWalletCurrencyView>& d) {
  using T = VSLWalletCurrencyView;
  d.Base<VSLBaseMono>().Injected<&T::_walletService>();
  d.Fields<&T::_currencyType, &T::_textUpdateDuration, &T::_animator, &T::_amountText>();
  d.Field<&T::behind>({.optional = true});
}

void VSLWalletCurrencyView::OnEnabled() {
  Init();
  if (_walletService) _walletService->RegisterCurrencyView(*this);
  if (EventsService) EventsService->InvokeVSLEvent(VSLWalletCurrencyViewChangedEvent(true));
}

void VSLWalletCurrencyView::OnDisabled() {
  if (_walletService) _walletService->UnregisterCurrencyView(*this);
  if (EventsService) EventsService->InvokeVSLEvent(VSLWalletCurrencyViewChangedEvent(false));
}

void VSLWalletCurrencyView::Show(std::int64_t amount) {
  if (std::exchange(_isShowing, true)) return;
  _currentAmount = amount;
  _amountText->SetText(amount);
  _animator->Play("Show");
  if (behind) behind->SetActive(false);
  EventsService->AddEventListener(this, &VSLWalletCurrencyView::OnCurrencyChange);
}

void VSLWalletCurrencyView::Hide() {
  if (!std::exchange(_isShowing, false)) return;
  _animator->Play("Hide");
  if (behind) behind->SetActive(true);
  EventsService->RemoveEventListener(this, &VSLWalletCurrencyView::OnCurrencyChange);
}

void VSLWalletCurrencyView::OnCurrencyChange(const VSLOnCurrencyChangeEvent& event) {
  if (event.CurrencyType != CurrencyOf(_currencyType)) return;
  Tween::KillAll(*this);
  Tween::Value(std::exchange(_currentAmount, event.Amount), event.Amount, _textUpdateDuration,
               [this](std::int64_t now) { _amountText->SetText(now); })
      .Target(*this);
}

}  // namespace Vostrel
