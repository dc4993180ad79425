#pragma once

#include "Core/Base/VSLBaseMono.h"
#include "Core/Events/VSLPlayerEvents.h"
#include "Core/Views/VSLCurrencyTextComponent.h"
#include "Engine/Animation/Animator.h"
#include "Features/Wallet/IVSLWalletService.h"

namespace Vostrel {

// One currency of the wallet. Its animator has the states "Show" and "Hide".
class VSLWalletCurrencyView : public VSLBaseMono, public IVSLWalletCurrencyView {
 public:
  static void Describe(Description<VSLWalletCurrencyView>& d);

  VSLItemType CurrencyType() const override { return _currencyType; }
  void Show(std::int64_t amount) override;
  void Hide() override;

  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void OnCurrencyChange(const VSLOnCurrencyChangeEvent& event);

  VSLItemType _currencyType = VSLItemType::Chips;
  float _textUpdateDuration = 1;
  Ref<Animator> _animator;
  Ref<Node> behind;  // is away meanwhile
  Ref<VSLCurrencyTextComponent> _amountText;
  Ref<IVSLWalletService> _walletService;
  std::int64_t _currentAmount = 0;
  bool _isShowing = false;
};

}  // namespace Vostrel
