/*
 * Holds what the dialogs for buying in at a table share. Show keeps the entry, whose actionType
 * later picks the request that RequestFor builds and the place that closing leads to. While the
 * dialog is open, OnChips follows the balance and the seat. SetCanPlay chooses between the play
 * button and the one for getting chips, and OnBuyinButtonClick obeys the same flag: it sends a
 * request or goes to the store.
 */
#include "Features/Table/Panels/TableEntryDialog.h"

#include "App/Dialogs/DialogsManager.h"
#include "App/Session/ModelsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Events/VSLPlayerEvents.h"
#include "Core/Helpers/TextHelper.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Data/Format.h"
#include "Features/ReadyRoom/ReadyRoomManager.h"
#include "Features/Table/GameEnum.h"
#include "Features/Table/JoinTableManager.h"
#include "Features/Table/TableConnection.h"
#include "Features/Table/TableModel.h"

namespace Vostrel {

// Only whole steps count: low 1000, limit 5000 and bb 300 give 13, and the last 100 are dropped.
// Without a bb, count is 0 and nothing is divided. As count reads step, step must be declared
// before it.
BuyInSteps::BuyInSteps(const VSLTableData& table)
    : low(table.tablelow),
      step(std::max<std::int64_t>(0, table.bb)),
      count(step == 0 ? 0 : std::max<std::int64_t>(0, table.tablelimit - table.tablelow) / step) {}

// Gives the number of a step, not an amount. With a low of 1000, 13 steps of 300 and so a middle
// of 7, 2500 chips give 5 and 10000 give 7. Chips below low give the middle too.
std::int64_t BuyInSteps::Start(std::int64_t chips) const {
  const auto middle = (count + 1) / 2;
  return step == 0 || chips < low ? middle : std::min(middle, (chips - low) / step);
}

void TableEntryDialog::Describe(Description<TableEntryDialog>& d) {
  using T = TableEntryDialog;
  d.Base<TableDialog>().Fields<&T::playButton, &T::getChipsButton, &T::playerBalanceLabel>().Optional<&T::kickTimer>();
  d.Methods<&T::OnBuyinButtonClick>();
}

void TableEntryDialog::OnCreated() {
  VSLDialogOf::OnCreated();
  Table().GotState.Add(this, &TableEntryDialog::OnChips);
  if (const auto events = FindService<IVSLEventsService>()) {
    events->AddEventListener<VSLOnCurrencyChangeEvent>(this, &TableEntryDialog::OnChips);
  }
}

bool TableEntryDialog::HasStack() {
  const auto& player = Models().playerModel;
  return player && player->HasChipsAtTable();
}

// Chips may come while the dialog is open: to his balance, or to the seat that he would have lost.
void TableEntryDialog::OnChips() {
  // The listeners are added once, in OnCreated, so events also come while the dialog is hidden.
  if (!GetNode().IsActive()) return;
  // _hasStack is the state at opening, so only chips that came since then close the dialog. Close
  // is used because OnCloseClick would also leave the table.
  if (MustBuyToStay(_entry) && !_hasStack && HasStack()) return Close();
  playerBalanceLabel->text = TextHelper::CurrencyString(Chips(), false);
  UpdateLabels();
}

void TableEntryDialog::Show(const VSLRebuyItemData& entry) {
  _entry = entry;
  _hasStack = HasStack();
  VSLLogger::Log(Format("==>> BUY IN DIALOG tablelimit: {0} tablelow: {1} bb: {2} gameId: {3}", _entry.tData.tablelimit,
                        _entry.tData.tablelow, _entry.tData.bb, _entry.tData.gameId));
  playerBalanceLabel->text = TextHelper::CurrencyString(Chips(), false);
  // The timer is an optional field, so a dialog may lack it.
  if (kickTimer) {
    kickTimer->GetNode().SetActive(MustBuyToStay(_entry));
    const auto seconds = TimeSpan::FromSeconds(Models().configData.kickTimer);
    if (MustBuyToStay(_entry)) kickTimer->CountDown(seconds, {this, &TableEntryDialog::OnTimeOver});
  }
  UpdateLabels();
}

void TableEntryDialog::OnTimeOver() {
  // The connection hears of the end of the offer before OnCloseClick, which may leave the table.
  TableConnection::Instance()->OnOfferOver();
  OnCloseClick();
}

void TableEntryDialog::Clear() {
  TableDialog::Clear();
  // A timer running on after closing would call OnTimeOver, which can take the player from the
  // table.
  if (kickTimer) kickTimer->StopTimer();
}

// Inside a game the chips at the seat are added: 600 on the balance and 300 at the table give 900.
std::int64_t TableEntryDialog::Chips() {
  const auto chips = VSLCurrenciesService::Instance()->Balance(VSLCurrency::chips);
  return chips + (Models().isInsideGame && Models().playerModel ? Models().playerModel->potOnTable : 0);
}

void TableEntryDialog::SetCanPlay(bool canPlay) {
  isCanPlay = canPlay;
  playButton->GetNode().SetActive(canPlay);
  getChipsButton->GetNode().SetActive(!canPlay);
}

// An empty result means that nothing is to be sent. A new table is named by its tableId alone,
// while a jump or a rebuy names a running game.
std::optional<JoinTableRequest> TableEntryDialog::RequestFor(const VSLRebuyItemData& entry, std::int64_t buyIn) {
  const auto& table = entry.tData;
  const auto here = Models().curGameId;
  switch (entry.actionType) {
    case VSLDialogPurchaseType::BANNER_JOIN:
      if (Models().isInsideGame) return {};
      [[fallthrough]];
    case VSLDialogPurchaseType::FIND_TABLE: return JoinTableRequest{.tableId = table.tableId, .buyin = buyIn};
    case VSLDialogPurchaseType::JOIN_TABLE:
      if (!Models().isInsideGame) return JoinTableRequest{.tableId = table.tableId, .gameId = table.gameId, .buyin = buyIn};
      // A jump from one table to another needs a game to go to; 0 stands for none.
      if (table.gameId == 0) return {};
      return JoinTableRequest{.gameId = table.gameId, .buyin = buyIn, .joinType = std::string(GameEnum::JOIN_GAME_TYPE_JUMP)};
    case VSLDialogPurchaseType::REBUY:
      // A rebuy goes to the game the player is in now, not to the one in the entry.
      if (here == 0) return {};
      return JoinTableRequest{.gameId = here, .buyin = buyIn, .joinType = std::string(GameEnum::JOIN_GAME_TYPE_REBUY)};
    default: return {};
  }
}

void TableEntryDialog::OnBuyinButtonClick() {
  if (!isCanPlay) return GetChips();
  if (_entry.actionType == VSLDialogPurchaseType::CREATE_TABLE) {
    JoinTableManager::Instance()->CreatePrivateGame({.tableId = _entry.tData.tableId, .isPrivate = true, .invites = _entry.Invites}, buyIn);
    DialogsManager::Instance()->SendFriendsDialogAction(FriendListDialogAction::UPDATE_SCROLL);
  } else if (const auto request = RequestFor(_entry, buyIn)) {
    JoinTableManager::Instance()->SendJoinTable(*request);
  }
  // Not OnCloseClick, which would go back to the ready room or leave the table right after the
  // request.
  Close();
}

void TableEntryDialog::GetChips() {
  Close();
  auto purchase = PurchaseFor(_entry);
  purchase.Source = VSLPurchaseSource::out_of_currency;
  purchase.Trigger = VSLPurchaseTrigger::poker_table;
  purchase.TableLimit = buyIn;
  const auto dialogs = DialogsManager::Instance();
  // Both captures are copies, since the lambda may run after this method has returned.
  dialogs->ShowDialogAfterPurchaseManagerInitialized(*this, [dialogs, purchase] { dialogs->ShowDialog(VSLDialogsEnum::store, purchase); });
}

void TableEntryDialog::OnCloseClick() {
  const bool isNewTable =
      _entry.actionType == VSLDialogPurchaseType::FIND_TABLE || _entry.actionType == VSLDialogPurchaseType::CREATE_TABLE;
  if (isNewTable && !Models().isInsideGame) {
    const char* const gameType = _entry.tData.isPrivateTable ? "f" : "s";
    // Started from the callback, so the ready room comes after the closing animation. gameType
    // points to a literal and so is still valid then.
    return Close([gameType] { ReadyRoomManager::Instance()->StartReadyRoomFlow({.GameType = gameType}); });  // back to the ready room
  }
  Close();
  // Turning down a purchase that the seat depends on means giving up the seat.
  if (MustBuyToStay(_entry)) TableConnection::Instance()->Leave();
}

}  // namespace Vostrel
