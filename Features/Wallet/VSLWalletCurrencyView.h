#pragma once

#include "App/TopBar/VSLCurrenciesUpdateRegistry.h"
#include "Core/Base/VSLBaseMono.h"
#include "Engine/Animation/Animator.h"
#include "Engine/UI/Text.h"
#include "Features/Wallet/IVSLWalletService.h"

namespace Vostrel {

// One currency of the wallet. Its animator has the states "Show" and "Hide".
class VSLWalletCurrencyView : public VSLBaseMono, public IVSLWalletCurrencyView, public IVSLCurrencyTextUpdater {
 public:
  static void Describe(Description<VSLWalletCurrencyView>& d);

  VSLItemType CurrencyType() const override { return _currencyType; }
  void Show(std::int64_t amount) override;
  void Hide() override;
  void UpdateCurrency(VSLCurrency currency, std::int64_t amount) override;

  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void ShowAmount(std::int64_t amount);

  VSLItemType _currencyType = VSLItemType::Chips;
  float _textUpdateDuration = 1;
  Ref<Animator> _animator;
  Ref<Node> behind;  // is hidden while the wallet lies over it
  Ref<Text> _amountText;
  Ref<IVSLWalletService> _walletService;
  std::int64_t _currentAmount = 0;
  bool _isShowing = false;
};

}  // namespace Vostrel
