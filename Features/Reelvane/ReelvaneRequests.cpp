/*
 * Sets the server commands and the values sent with them for a spin and for fetching the slot
 * settings.
 */
#include "App/Server/GameRequests.h"

#include "App/Dialogs/OpenInTurn.h"
#include "App/Session/ModelsManager.h"
#include "Features/Reelvane/SlotSettings.h"

namespace Vostrel {
namespace {

using enum VSLNetworkEnum;

// Tells the server which settings are stored here; empty when there are none.
Json SlotHash(const Boxed&) { return Json(SlotSettings::Hash()); }

// The player's table and his chips there, while he sits at one.
Json Wallet(const Boxed&) {
  // Away from a table the object has neither wallet nor table_id.
  if (!Models().isInsideGame || !Models().playerModel) return JsonObject();
  return JsonObject{{"wallet", Models().playerModel->potOnTable}, {"table_id", Models().curTableId}};
}

const GameRequests requests{
    {SLOT_SPIN, {"reelvane_do_spin", {{"cid", Tell::OwnId}, Tell::Members, Wallet}}},
    {GET_SLOT_CONFIG, {"get_reelvane", {{"sp_hash", SlotHash}, {"country", Tell::OwnCountry}, {"level", Tell::OwnLevel}}}},
};
const OpenInTurn openInTurn{{VSLDialogsEnum::reelvane}, OpenInTurn::Alone::Closes};

}  // namespace
}  // namespace Vostrel
