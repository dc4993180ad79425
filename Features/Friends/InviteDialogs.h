#pragma once

#include "App/Server/InboxResponses.h"
#include "App/Session/InvitePushDisabledModel.h"
#include "Core/Dialogs/VSLDialogOf.h"
#include "Engine/UI/Text.h"
#include "Features/Friends/RewardCard.h"

namespace Vostrel {

// Offers chips for connecting Facebook.
class ConnectFecebookDialog : public VSLBaseDialog {
 public:
  static void Describe(Description<ConnectFecebookDialog>& d);

  Callback<> OnDone;  // set by whoever opens the dialog

  void Initialize(const Boxed& data = {}) override;
  void OnCloseClick() override;
  void PerformBackAction() override { OnCloseClick(); }

 private:
  void OnDoneButtonClick();

  Ref<Text> amountLabel;
};

// Tells which of the chosen friends get no notification, and offers other ways to reach them. The invitation goes on when
// it closes, whatever the player did.
class InvitePushNotificationsDisabledDialog : public VSLDialogOf<InvitePushDisabledModel> {
 public:
  static void Describe(Description<InvitePushNotificationsDisabledDialog>& d);

  void OnCloseClick() override;
  void PerformBackAction() override { OnCloseClick(); }

 private:
  void Show(const InvitePushDisabledModel& model) override;
  void OnSendMessageButtonClicked();
  void OnShareLinkButtonClicked();

  InvitePushDisabledModel _model;
  Ref<Text> titleLabel, messageLabel, sendMessageButtonLabel, shareLinkButtonLabel;
};

// Rewards for friends whom the player brought to the game, one card each. They are collected when it closes.
class CollectInviteRewardDialog : public VSLDialogOf<std::vector<InboxData>> {
 public:
  static void Describe(Description<CollectInviteRewardDialog>& d);

  void OnCloseClick() override;
  void PerformBackAction() override { OnCloseClick(); }

 private:
  void Show(const std::vector<InboxData>& items) override;
  Routine Reveal();

  Ref<Node> cardsContainer;
  Ref<Text> titleText, prizeText;
  std::vector<Ref<RewardCard>> activeCards;
};

}  // namespace Vostrel
