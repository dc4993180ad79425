/*
 * Fills three information dialogs on top of TableDialog; the one with logic shows the opening
 * hours from the lobby data and leads to inviting friends.
 */
#include "Features/Table/Panels/InfoDialogs.h"

#include "App/Language/LanguagesManager.h"
#include "App/Session/ModelsManager.h"
#include "Features/Table/Panels/InvitationsPanelController.h"

namespace Vostrel {
namespace {

const Registered<HandRankDialog, RulesDialog, NextOpenDialog> registered;

}  // namespace

void HandRankDialog::Describe(Description<HandRankDialog>& d) { d.Base<TableDialog>(); }

void RulesDialog::Describe(Description<RulesDialog>& d) { d.Base<TableDialog>(); }

void NextOpenDialog::Describe(Description<NextOpenDialog>& d) {
  d.Base<TableDialog>().Fields<&NextOpenDialog::hoursLabel, &NextOpenDialog::closeLabel>();
  d.Methods<&NextOpenDialog::OnInviteClick>();
}

// The number is taken modulo 12 and the half of the day modulo 24: 0 and 24 both give 12AM, 12
// gives 12PM and 15 gives 3PM.
std::string NextOpenDialog::HourToAmPm(std::int32_t hour) {
  const auto half = hour % 12 == 0 ? 12 : hour % 12;
  return std::to_string(half) + (hour % 24 < 12 ? "AM" : "PM");
}

void NextOpenDialog::Initialize(const Boxed& data) {
  TableDialog::Initialize(data);
  // Lobby data may not be there yet; the label is then emptied, so that no old hours stay on it.
  const auto& lobby = Models().lobbyData;
  hoursLabel->text = lobby ? HourToAmPm(lobby->nextOpen.start) + " - " + HourToAmPm(lobby->nextOpen.end) : "";
  using enum LocalizationEnum;
  closeLabel->text =
      LanguagesManager::GetText(Models().isInsideGame ? DIALOG_NEXT_OPEN_BUTTON_CLOSE_FROM_TABLE : DIALOG_NEXT_OPEN_BUTTON_CLOSE);
}

void NextOpenDialog::OnInviteClick() {
  OnCloseClick();
  InviteFriendsToTable();
}

}  // namespace Vostrel
