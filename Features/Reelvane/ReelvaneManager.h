#pragma once

#include "Core/Services/VSLBaseService.h"
#include "Engine/Assets/Assets.h"
#include "Features/Reelvane/IVSLReelvaneManager.h"
#include "Features/Reelvane/ReelvaneDialog.h"
#include "Features/Wallet/IVSLWalletService.h"

namespace Vostrel {

// Has the slot machine's content, and opens and closes its dialog together with the wallet.
class ReelvaneManager : public VSLBaseService, public IVSLReelvaneManager {
 public:
  static void Describe(Description<ReelvaneManager>& d);

  void Initialize() override;
  bool ShowSlotDialog() override;
  void CloseSlotDialog() override;
  bool OpensByItself() const override;
  void ForgetClosedByHand() override { _wasClosedByHand = false; }

  Node* GetReelvaneDialogInstance(Node& parent) const;  // null until the bundle is loaded
  void OnSpinResponse(const ReelVaneSpinResponse& spin);

 protected:
  void Start() override;

 private:
  Task<> LoadReelvaneBundle();
  void OnDialogGone(bool isByHand);
  void ShowWallet(bool isShown);

  Ref<Bundle> _bundle;
  Ref<ReelvaneDialog> _dialog;  // also while it is closed
  Ref<IVSLWalletService> _walletService;
  bool _isLoading = false, _isWalletShown = false, _wasClosedByHand = false;
};

}  // namespace Vostrel
