/*
 * Tells whether a player who ran short of chips must buy to keep his seat, and turns his situation
 * into a purchase.
 */
#include "App/Session/VSLRebuyItemData.h"

#include "App/Session/ModelsManager.h"

namespace Vostrel {

bool MustBuyToStay(const VSLRebuyItemData& rebuy) { return Models().isInsideGame && rebuy.actionType == VSLDialogPurchaseType::REBUY; }

VSLAfterPurchaseData PurchaseFor(const VSLRebuyItemData& rebuy) {
  // InsideGame is read at this moment, not when the rebuy data was filled in, so call this while
  // he is still where he ran short.
  return {.Source = rebuy.Source,
          .Trigger = rebuy.Trigger,
          .BuyInAction = rebuy.actionType,
          .InsideGame = Models().isInsideGame,
          .GameId = rebuy.tData.gameId,
          .TableId = rebuy.tData.tableId,
          .TableLimit = rebuy.tData.tablelimit,
          .Invites = rebuy.Invites};
}

}  // namespace Vostrel
