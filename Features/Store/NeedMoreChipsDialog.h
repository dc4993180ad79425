#pragma once

#include "Core/Popups/VSLBasePopup.h"
#include "Engine/UI/Text.h"

namespace Vostrel {

// Its first text is the bonus for an invitation, "10K".
struct VSLNeedMoreChipsPopupData : VSLBasePopupData {
  VSLNeedMoreChipsPopupData() {
    PopupID = "need_more_popup";
    PopupAssetName = "Prefabs/popups/need_more_chips";
    LocalAsset = true;
  }
  Callback<> InviteAction;
  Callback<bool> CloseAction;  // whether the player invited somebody
};

// Offers chips for inviting friends.
class NeedMoreChipsDialog : public VSLBasePopupOf<VSLNeedMoreChipsPopupData> {
 public:
  static void Describe(Description<NeedMoreChipsDialog>& d);

  using VSLBasePopupOf::Init;
  void Init(std::shared_ptr<VSLBasePopupData> injectedData) override;

 protected:
  void OnPopupClosed() override;
  void InvokeOpenImpressionEvent() override {}
  void InvokeCloseImpressionEvent() override {}
  void InvokeCloseClickImpressionEvent() override {}

 private:
  void OnInvite();

  Ref<Text> amountText, inviteAmountText;
  bool _invitePressed = false;
};

}  // namespace Vostrel
