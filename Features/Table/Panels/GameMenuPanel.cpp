/*
 * Runs the table's menu and the ways to leave the table. The entries close the menu and open a
 * dialog, while the two leaving buttons go through TryLeaveTable, which either asks the player to
 * confirm or tells him to stay until the hand allows it. The static leaving methods need no open
 * panel, so other dialogs at the table use them too. GoToNewTable leaves without asking, and
 * LeaveToNewTable passes it on as the confirmed step.
 */
#include "Features/Table/Panels/GameMenuPanel.h"

#include "App/Dialogs/DialogsManager.h"
#include "App/Language/LanguagesManager.h"
#include "App/Session/ModelsManager.h"
#include "App/SoundsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Data/VSLSoundsEnum.h"
#include "Core/Economy/VSLAfterPurchaseData.h"
#include "Core/Events/VSLAlertEvents.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Features/Banners/IVSLBannersService.h"
#include "Features/Table/GameEnum.h"
#include "Features/Table/JoinTableManager.h"
#include "Features/Table/TableConnection.h"
#include "Features/Table/TableModel.h"

namespace Vostrel {
namespace {

using enum LocalizationEnum;

const Registered<GameMenuPanel> registered;

constexpr std::int32_t kFirstBets = 5, kWinners = 14;  // stages of a hand

void PlayClick() { SoundsManager::Instance()->PlayOneSound(VSLSoundsEnum::CLICK_BUTTON); }

}  // namespace

void GameMenuPanel::Describe(Description<GameMenuPanel>& d) {
  using T = GameMenuPanel;
  d.Base<TablePanel>().Fields<&T::soundToggle>();
  d.Methods<&T::OnBackToLobbyButtonClick, &T::OnNewTableButtonClick, &T::OnHandRankButtonClick, &T::OnRulesButtonClick,
            &T::OnGetChipsButtonClick, &T::OnCloseButtonClick, &T::OnSoundToggle>();
}

// Without notice, because showing the stored setting isn't a touch of the player and must not save
// it again or click.
void GameMenuPanel::OnOpen() { soundToggle->SetOnWithoutNotify(Models().settingsData.soundFxEnabled); }

void GameMenuPanel::OnCloseButtonClick() {
  PlayClick();
  IsOpen() ? Close() : Open();
}

void GameMenuPanel::OnSoundToggle() {
  Models().SetAppSettingsToggleData("SOUND_FX_SETTINGS", soundToggle->IsOn());
  // After the setting is stored and before the click, so that the click already follows the new
  // choice.
  SoundsManager::Instance()->InitSoundFX();
  PlayClick();
}

void GameMenuPanel::OnHandRankButtonClick() {
  Close();
  PlayClick();
  DialogsManager::Instance()->ShowDialog(VSLDialogsEnum::hand_rank);
}

void GameMenuPanel::OnRulesButtonClick() {
  Close();
  PlayClick();
  DialogsManager::Instance()->ShowDialog(VSLDialogsEnum::poker_rules);
}

void GameMenuPanel::OnGetChipsButtonClick() {
  Close();
  PlayClick();
  // Outside a game the table id is -1, so a purchase isn't tied to a table left earlier.
  const VSLAfterPurchaseData purchase{.Source = VSLPurchaseSource::store,
                                      .Trigger = VSLPurchaseTrigger::poker_table,
                                      .TableId = Models().isInsideGame ? Models().curTableId : -1};
  const auto dialogs = DialogsManager::Instance();
  // The purchase is captured by value, as the store may open only after this method has returned.
  dialogs->ShowDialogAfterPurchaseManagerInitialized(*this, [dialogs, purchase] { dialogs->ShowDialog(VSLDialogsEnum::store, purchase); });
}

// ---- Leaving

void GameMenuPanel::OnBackToLobbyButtonClick() {
  Close();
  LeaveToLobby();
}

void GameMenuPanel::OnNewTableButtonClick() {
  Close();
  LeaveToNewTable();
}

void GameMenuPanel::LeaveToLobby() {
  TryLeaveTable([] { TableConnection::Instance()->Leave(); });
}

void GameMenuPanel::LeaveToNewTable() {
  const auto& lobby = Models().lobbyData;
  // Without lobby data, or with no open table in it, there is nowhere to go, so a dialog comes
  // instead of the question.
  if (!lobby || !lobby->nextOpen.isOpen()) {
    PlayClick();
    DialogsManager::Instance()->ShowDialog(VSLDialogsEnum::next_open);
    return;
  }
  TryLeaveTable(&GameMenuPanel::GoToNewTable, LanguagesManager::GetText(DIALOG_EXIT_TABLE_NEW_TABLE_BUTTON_CLOSE));
}

void GameMenuPanel::GoToNewTable() {
  // The join is registered before leaving, while curGameId still names the game that the player is
  // about to leave.
  JoinTableManager::Instance()->JoinAfterLeaving({.gameId = Models().curGameId, .joinType = std::string(GameEnum::JOIN_GAME_TYPE_NEW)});
  TableConnection::Instance()->Leave();
}

bool GameMenuPanel::MustStay() {
  const auto* table = Models().GetCurrentTableData();
  // Staying is asked only where the table's data has the prompt switched on, and only inside a
  // game.
  if (!table || !table->leave_table_prompt || !Models().isInsideGame) return false;
  const auto& game = Table().gameData;
  const auto& player = Models().playerModel;
  // Stages 5 to 14 hold the player, both ends included: at 4 or 15 he may go. One who has folded
  // or still waits isn't in the hand and may go at any stage.
  return game && player && game->hand >= kFirstBets && game->hand <= kWinners && player->playerAction != GameEnum::GAME_ACTION_FOLD &&
         player->playerAction != GameEnum::GAME_ACTION_WAIT;
}

void GameMenuPanel::TryLeaveTable(const Callback<>& leave, const std::string& leaveButtonTitle) {
  PlayClick();
  VSLAlertTextData texts;
  Callback<> next;
  // When he must stay, `next` stays empty and no text is set for a second button, so the alert can
  // only be closed.
  if (MustStay()) {
    texts = {.TitleText = "Stay a little more",
             .MessageText = "You can leave the table between rounds or when you fold.The next round could be your big win!",
             .CloseButtonText = LanguagesManager::GetText(DIALOG_EXIT_TABLE_BUTTON_OK)};
    VSLLogger::Log("cant leave Table because " + texts.TitleText);
  } else {
    texts = {.TitleText = LanguagesManager::GetText(DIALOG_EXIT_TABLE_TITLE),
             .MessageText = LanguagesManager::GetText(DIALOG_EXIT_TABLE_SUBTITLE),
             .CloseButtonText = LanguagesManager::GetText(DIALOG_EXIT_TABLE_BUTTON_OK),
             .NextButtonText = leaveButtonTitle.empty() ? LanguagesManager::GetText(DIALOG_EXIT_TABLE_BUTTON_CLOSE) : leaveButtonTitle};
    // `leave` is copied into the callback, since the player answers after this method has ended
    // and the reference would be gone.
    next = [leave] {
      PlayClick();
      leave.SafeInvoke();
    };
  }
  VSLOnAlertEvent question(texts, VSLAlertPopupType::Generic, next);
  question.EndsAtTurn = true;
  GetService<IVSLEventsService>()->InvokeVSLEvent(question);
  // The banner service is optional here, unlike the events service above, which is used without a
  // check.
  if (const auto banners = FindService<IVSLBannersService>()) banners->TryRequestBanners();
}

}  // namespace Vostrel
