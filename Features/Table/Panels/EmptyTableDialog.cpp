/*
 * Handles the time a player sits alone at a table. EmptyTableState listens to the table's states,
 * opens the dialog when nobody else is there, and closes it when someone comes or the screen is
 * disabled. EmptyTableDialog fills its texts from the invitations and the joined game, and refills
 * them on each change of the table. Its buttons hand over to the invitation and leaving code used
 * elsewhere at the table.
 */
#include "Features/Table/Panels/EmptyTableDialog.h"

#include "App/Dialogs/DialogsManager.h"
#include "App/Dialogs/OpenInTurn.h"
#include "App/Language/LanguagesManager.h"
#include "App/Session/ModelsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Helpers/TextHelper.h"
#include "Core/Popups/IVSLPopupService.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Features/Table/GameEnum.h"
#include "Features/Table/Panels/GameMenuPanel.h"

namespace Vostrel {
namespace {

using enum VSLDialogsEnum;

const Registered<EmptyTableDialog, EmptyTableState> registered;

}  // namespace

void EmptyTableState::Describe(Description<EmptyTableState>& d) { d.Base<Component>(); }

void EmptyTableDialog::Describe(Description<EmptyTableDialog>& d) {
  using T = EmptyTableDialog;
  d.Base<TableDialog>().Fields<&T::subtitleLabel, &T::footerLabel, &T::invitationsPanel, &T::_newGameButton>();
  d.Methods<&T::OnInviteButtonClick, &T::OnStartNewGameButtonClicked, &T::OnBackToLobbyButtonClick>();
}

void EmptyTableDialog::OnCreated() {
  TableDialog::OnCreated();
  Table().Changed.Add(this, &EmptyTableDialog::SetLabels);
}

void EmptyTableDialog::Initialize(const Boxed& data) {
  TableDialog::Initialize(data);
  invitationsPanel->UpdateData();
  _newGameButton->SetActive(Table().IsCurrentTableQuickJoinEnabled());
  SetLabels();
}

void EmptyTableDialog::SetLabels() {
  using enum LocalizationEnum;
  const auto& invites = Table().gameInvitesStatusData;
  // Missing invitation data counts the same as an empty list: the plain subtitle shows and the
  // panel is hidden.
  const bool isAnyInvited = invites && !invites->players.empty();
  subtitleLabel->text =
      LanguagesManager::GetText(isAnyInvited ? DIALOG_EMPTY_TABLE_SUBTITLE_WITH_FRIENDS_LIST : DIALOG_EMPTY_TABLE_SUBTITLE);
  invitationsPanel->GetNode().SetActive(isAnyInvited);
  // Cleared before the checks below, so that an early return leaves no footer from an earlier
  // state.
  footerLabel->text.clear();
  const auto& joined = Table().joinedGameData;
  const auto& player = Models().playerModel;
  if (!joined || !player || player->playerAction != GameEnum::GAME_ACTION_WAIT) return;
  // Only friends come to a private table.
  const auto waiting = joined->isPrivate ? GAME_SCREEN_PRIVATE_TABLE_WAITING_TITILE : DIALOG_EMPTY_TABLE_FOOTER;
  footerLabel->text =
      LanguagesManager::GetText(waiting) + " " + TextHelper::CurrencyString(joined->sb) + "/" + TextHelper::CurrencyString(joined->bb);
}

void EmptyTableDialog::OnInviteButtonClick() { InviteFriendsToTable(); }
void EmptyTableDialog::OnStartNewGameButtonClicked() { GameMenuPanel::GoToNewTable(); }
void EmptyTableDialog::OnBackToLobbyButtonClick() { GameMenuPanel::LeaveToLobby(); }

// ---- When it is shown

void EmptyTableState::OnStart() {
  Table().GotState.Add(this, &EmptyTableState::OnState);
  OnState();
  StartRoutine(AskForFriends());
}

// With the strategy `invite_last` the friends list opens once the private table is there.
Routine EmptyTableState::AskForFriends() {
  // The model is read only after this wait, so the checks below judge the table as it is then, not
  // as it was at the start.
  co_await Seconds(1);
  const auto& player = Models().playerModel;
  const auto& joined = Table().joinedGameData;
  const auto& invites = Table().gameInvitesStatusData;
  const bool isInvitedLast = player && player->createPrivateTableStrategy == PrivateTableStrategy::invite_last;
  if (!isInvitedLast || !joined || !joined->isPrivate || !Table().IsTableEmpty()) co_return;
  // Friends who are already invited make the list needless, so it opens only without invitations.
  if (!invites || invites->players.empty()) DialogsManager::Instance()->ShowDialog(friends, true);
}

void EmptyTableState::OnState() {
  const auto& game = Table().gameData;
  // States can still arrive while the node is inactive; they must not open a dialog over another
  // screen.
  if (!game || !GetNode().IsActiveInHierarchy()) return;
  if (!Table().IsTableEmpty()) {
    // The flag is cleared as it is read, so the dialog is closed once, and only if this component
    // opened it.
    if (std::exchange(_hasShown, false)) DialogsManager::Instance()->CloseDialogByType(empty_table);
    return;
  }
  const auto dialogs = DialogsManager::Instance();
  // A hand past the small blind stage is still being played out, so the dialog waits for a later
  // state.
  if (game->hand > GameEnum::GAME_HAND_ADJUSTS_SMALL_BID || dialogs->IsShowing(empty_table)) return;
  VSLLogger::Log("Setting empty table state");
  dialogs->CloseAllDialogsBesides(OpenInTurn::StayingAlone(), true);
  if (dialogs->IsAnyDialogShowing(false)) return;  // the next state tries again
  dialogs->ShowDialog(empty_table);
  // Set only after the dialog was really asked for; the returns above leave it as it was, so
  // nothing is closed that wasn't opened here.
  _hasShown = true;
  GetService<IVSLPopupService>()->OnTableHost();
}

// The dialog goes with the table's screen.
void EmptyTableState::OnDisabled() {
  if (std::exchange(_hasShown, false)) DialogsManager::Instance()->CloseDialogByType(empty_table, true);
}

}  // namespace Vostrel
