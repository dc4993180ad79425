/*
 * Shows one balance as text and keeps it current while it is open. Being enabled registers it with
 * the currency registry and the wallet service; being disabled takes it out of both. Show and Hide
 * go by _isShowing, so a repeated call does nothing, and UpdateCurrency counts from the number on
 * screen to the new one.
 */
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
  VSLCurrenciesUpdateRegistry::Instance()->RegisterCurrencyUpdater(*this);
  if (_walletService) _walletService->RegisterCurrencyView(*this);
  if (EventsService) EventsService->InvokeVSLEvent(VSLWalletCurrencyViewChangedEvent(true));
}

void VSLWalletCurrencyView::OnDisabled() {
  VSLCurrenciesUpdateRegistry::Instance()->UnRegisterCurrencyUpdater(*this);
  if (_walletService) _walletService->UnregisterCurrencyView(*this);
  if (EventsService) EventsService->InvokeVSLEvent(VSLWalletCurrencyViewChangedEvent(false));
}

void VSLWalletCurrencyView::Show(std::int64_t amount) {
  if (std::exchange(_isShowing, true)) return;
  // A count still running would write over the new amount on its next step, so it is ended first.
  Tween::KillAll(*this);
  ShowAmount(amount);
  _animator->Play("Show");
  if (behind) behind->SetActive(false);
}

void VSLWalletCurrencyView::Hide() {
  if (!std::exchange(_isShowing, false)) return;
  _animator->Play("Hide");
  if (behind) behind->SetActive(true);
}

void VSLWalletCurrencyView::UpdateCurrency(VSLCurrency currency, std::int64_t amount) {
  if (!_isShowing || currency != CurrencyOf(_currencyType)) return;
  Tween::KillAll(*this);
  // ShowAmount stores each step, so a count from 100 to 200 that is broken off at 150 by an update
  // to 300 goes on from 150. Target lets KillAll find the tween.
  Tween::Value(_currentAmount, amount, _textUpdateDuration, [this](std::int64_t now) { ShowAmount(now); }).Target(*this);
}

void VSLWalletCurrencyView::ShowAmount(std::int64_t amount) {
  _currentAmount = amount;
  _amountText->text = BalanceText(amount);
}

}  // namespace Vostrel
