/*
 * Watches the table's states for a player who lacks the chips to go on, and gets him a rebuy. A
 * shortage makes OnState schedule Show, once for each hand; chips that arrive after a shortage are
 * shown by ShowBought. Show sends the rebuy by itself if the settings and the balance allow it,
 * and otherwise opens a purchase or the rebuy dialog.
 */
#include "Features/Table/Panels/RebuyOffer.h"

#include "App/AppManager.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Dialogs/OpenInTurn.h"
#include "App/Screens/HUDManager.h"
#include "App/Session/ModelsManager.h"
#include "App/Session/VSLRebuyItemData.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Animation/Tween.h"
#include "Features/Table/GameEnum.h"
#include "Features/Table/JoinTableManager.h"
#include "Features/Table/Panels/TableEntryDialog.h"
#include "Features/Table/TableConnection.h"
#include "Features/Table/TableModel.h"

namespace Vostrel {
namespace {

const Registered<RebuyOffer> registered;

constexpr float kOfferDelay = 0.5f;

const OpenInTurn rebuyInTurn{VSLDialogsEnum::rebuy};  // without chips there is no turn, but a table to stay at

// Show gives up while one of these is up, so offers don't pile on each other. Without a popup
// service only the dialogs count.
bool IsOffered() {
  const auto popups = FindService<IVSLPopupService>();
  const auto dialogs = DialogsManager::Instance();
  if (dialogs->IsShowing(VSLDialogsEnum::rebuy) || dialogs->IsShowing(VSLDialogsEnum::store)) return true;
  return popups && popups->IsPopupActive("out_of_chips");
}

}  // namespace

void RebuyOffer::Describe(Description<RebuyOffer>& d) { d.Base<Component>(); }

void RebuyOffer::OnStart() {
  Table().GotState.Add(this, &RebuyOffer::OnState);
  OnState();
}

void RebuyOffer::OnState() {
  const auto& game = Table().gameData;
  if (!game || game->hand > GameEnum::GAME_HAND_DEAL_PLAYERS_CARDS) return;
  const bool isBroke = TableConnection::Instance()->NeedsMoreChipsToPlay();
  // The exchange stores the new state and yields the old one. A shortage in game 7 followed by
  // chips in game 7 shows the purchase; chips found after a move to game 8 don't.
  if (std::exchange(_brokeAt, isBroke ? game->gameID : 0) == game->gameID && !isBroke) ShowBought();
  const std::pair hand(game->gameID, game->gameNo);
  // isBroke is tested first, so _offeredIn changes only when an offer is due; a later state of the
  // same hand finds an equal pair and stops.
  if (!isBroke || std::exchange(_offeredIn, hand) == hand) return;
  Tween::Call(kOfferDelay, [] {
    if (TableConnection::Instance()->NeedsMoreChipsToPlay()) Show();  // chips may have come meanwhile
  }).Target(*this);
}

// Shows the chips going from the balance to the seat, as an automatic rebuy would go unnoticed otherwise.
void RebuyOffer::ShowBought() {
  const auto& player = *Models().playerModel;
  const auto table = Hud().CurrentScreen();
  Hud().ConsumeCurrencyInGame(
      VSLCurrency::chips, player.potOnTable + player.lbet,
      {.textIndicator = true, .end = table ? table->LocalPlayerPosition() : std::nullopt, .updateCurrencyModel = false});
}

void RebuyOffer::Show() {
  if (IsOffered()) return;
  const auto* table = Models().GetCurrentTableData();
  // Without the table's limits there is no buy-in to offer, so the player leaves.
  if (!table) {
    AppManager::Instance()->CloseAllPopupsAndDialogs();
    return TableConnection::Instance()->Leave();
  }
  VSLRebuyItemData rebuy{VSLDialogPurchaseType::REBUY, *table, VSLPurchaseTrigger::poker_table};
  rebuy.tData.gameId = Models().curGameId;
  const auto& player = Models().playerModel;
  const auto chips = VSLCurrenciesService::Instance()->Balance(VSLCurrency::chips);
  // The balance must exceed tablelow: with a low of 1000, 1001 goes this way and exactly 1000 goes
  // on to the dialogs.
  if (Models().settingsData.autoRebuyEnabled && chips > table->tablelow) {
    if (const auto request = TableEntryDialog::RequestFor(rebuy, table->tablelimit)) {
      JoinTableManager::Instance()->SendJoinTable(*request);
    }
    return;
  }
  DialogsManager::Instance()->CloseAllDialogsBesides({}, true);
  // Chips at the seat count as well: 600 on the balance and 300 at the table stay under a low of
  // 1000, which leads to the purchase if its service is there.
  const bool isTooPoor = chips + (player ? player->potOnTable : 0) < table->tablelow;
  if (isTooPoor && IVSLOutOfCurrencyService::Current) return AppManager::Instance()->OpenPurchaseRebuy(rebuy);
  DialogsManager::Instance()->ShowDialog(VSLDialogsEnum::rebuy, rebuy);
}

}  // namespace Vostrel
