/*
 * Declares the two halves of the room: a controller that decides what is shown and reports what
 * the player wants, and a dialog that passes settings on to its components. Settings travel from
 * the controller to the dialog, in full at the opening and in part later. Presses come back
 * through callbacks placed in those settings, and the controller turns them into outputs for its
 * starter.
 */
#pragma once

#include "Core/Dialogs/VSLDialogOf.h"
#include "Core/Events/VSLAnalyticsNames.h"
#include "Core/Events/VSLPlayerEvents.h"
#include "Core/Views/VSLUIComponentBase.h"
#include "Features/ReadyRoom/ReadyRoomModel.h"
#include "Features/ReadyRoom/ReadyRoomReferences.h"

namespace Vostrel {

// Shows the room and tells what the player wants. It stays open: whoever lacks the chips may press again.
class ReadyRoomController : public ModuleControllerBase<ReadyRoomInput, ReadyRoomOutput> {
 public:
  explicit ReadyRoomController(Ref<ReadyRoomBundleReferences> references);
  void StartBehaviour(ReadyRoomInput input, Callback<const ReadyRoomOutput&> onModuleFinished) override;

  // A reference to the live model, so its contents change with later presses and changes of
  // balance.
  const ReadyRoomModel& Model() const { return _model; }
  // The list as it stands now, without the friends he has removed. The manager takes it from here
  // when he joins or when the room is to be built again.
  const std::vector<std::shared_ptr<ContactData>>& InvitedFriends() const { return _parameters.InvitedFriends; }

 private:
  VSLUIComponentsMasterViewSettings ViewInitialSettings();
  std::shared_ptr<VSLUIComponentSettingsBase> Balance() const;
  std::shared_ptr<VSLUIComponentSettingsBase> TableFacts() const;
  std::shared_ptr<VSLUIComponentSettingsBase> Titles() const;
  std::shared_ptr<VSLUIComponentSettingsBase> TimerButtonSettings();
  std::shared_ptr<VSLUIComponentSettingsBase> Message() const;
  std::shared_ptr<VSLUIComponentSettingsBase> Inviter() const;
  std::shared_ptr<VSLUIComponentSettingsBase> Mission() const;
  std::shared_ptr<VSLUIComponentSettingsBase> Friends();

  void OnBalanceChanged(const VSLOnCurrencyChangeEvent& event);
  void OnCloseButtonClicked();
  void OnFriendRemoved(const std::string& friendId);
  void OnTimerButtonClick(float secondsLeft);
  // The 0 counts as a given time, unlike a missing one: the countdown ran and has nothing left.
  void OnTimerFinished() { SelectTable(0); }
  void SelectTable(std::optional<float> secondsLeft);  // none: there was no countdown
  void OfferChips();
  void Report(bool hasEnoughMoney, bool isQuickSelect);
  void SendAnalytics(VSLEventNames event, std::optional<float> timeLeft = {}) const;

  Ref<ReadyRoomBundleReferences> _references;
  ReadyRoomModel _model;
};

struct ReadyRoomDialogData {
  VSLUIComponentsMasterViewSettings settings;
  Callback<> back;
};

class ReadyRoomDialog : public VSLDialogOf<ReadyRoomDialogData> {
 public:
  static void Describe(Description<ReadyRoomDialog>& d);
  // Going back takes the same way as the close button, because the controller puts
  // OnCloseButtonClicked into both.
  void PerformBackAction() override { _back.SafeInvoke(); }
  void UpdateData(const Boxed& data = {}) override;  // settings that changed
  void Clear() override;

 private:
  void Show(const ReadyRoomDialogData& data) override;
  VSLUIComponentsMasterViewSettings _settings;
  Callback<> _back;
};

}  // namespace Vostrel
