// After a purchase made to afford a table, the player goes on to that table.

#include "App/Dialogs/DialogsManager.h"
#include "App/Purchases/AfterPurchases.h"
#include "App/Session/ModelsManager.h"
#include "Features/Table/GameEnum.h"
#include "Features/Table/JoinTableManager.h"

namespace Vostrel {
namespace {

// Closes the ready room before the private game is requested and the friends dialog after it. The
// table, the invites and the limit all come from the data kept with the purchase.
void CreateTableAfterPurchase(const VSLAfterPurchaseData& data) {
  const auto dialogs = DialogsManager::Instance();
  dialogs->CloseDialogByType(VSLDialogsEnum::ready_room);
  JoinTableManager::Instance()->CreatePrivateGame({data.TableId, true, data.Invites}, data.TableLimit);
  dialogs->CloseDialogByType(VSLDialogsEnum::friends);
}

void JoinAfterPurchase(const VSLAfterPurchaseData& data) {
  DialogsManager::Instance()->CloseDialogByType(VSLDialogsEnum::ready_room);
  const auto joining = JoinTableManager::Instance();
  // A game id of 0 means that only the table is known, so the request names nothing else.
  if (data.GameId == 0) return joining->SendJoinTable({.tableId = data.TableId});
  JoinTableRequest request{.tableId = data.TableId, .gameId = data.GameId, .buyin = data.TableLimit};
  // Someone already inside a game jumps instead. The whole request is replaced, so the table id
  // set above is dropped and the game, the buy-in and the join type remain.
  if (Models().isInsideGame) request = {.gameId = data.GameId, .buyin = data.TableLimit, .joinType = "jump"};
  joining->SendJoinTable(request, true);
}

// Whoever has bought something else than chips still needs the store.
Task<> CloseStoreOnceSeatHasChips() {
  const auto dialogs = DialogsManager::Instance();
  co_await Until([=] {
    const auto& player = Models().playerModel;
    // Either the store has been closed already or the seat has chips. A player model that is not
    // there yet counts as a seat without chips, so the wait goes on.
    return !dialogs->IsShowing(VSLDialogsEnum::store) || (player && player->HasChipsAtTable());
  });
  dialogs->CloseDialogByType(VSLDialogsEnum::store);
}

void RejoinAfterPurchase(const VSLAfterPurchaseData& data) {
  DialogsManager::Instance()->CloseDialogByType(VSLDialogsEnum::ready_room);
  JoinTableManager::Instance()->SendJoinTable({.gameId = data.GameId, .joinType = std::string(GameEnum::JOIN_GAME_TYPE_REJOIN)});
  // The wait starts only after the rejoin request has been sent, and only for purchases made in
  // the store.
  if (data.Source == VSLPurchaseSource::store) CloseStoreOnceSeatHasChips();
}

const AfterPurchases afterPurchases{{VSLDialogPurchaseType::CREATE_TABLE, &CreateTableAfterPurchase},
                                    {VSLDialogPurchaseType::JOIN_TABLE, &JoinAfterPurchase},
                                    {VSLDialogPurchaseType::REBUY, &RejoinAfterPurchase}};

}  // namespace
}  // namespace Vostrel
