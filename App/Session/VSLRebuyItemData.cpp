#include "App/Session/VSLRebuyItemData.h"

#include "App/Session/ModelsManager.h"

namespace Vostrel {

bool MustBuyToStay(const VSLRebuyItemData& rebuy) { return Models().isInsideGame && rebuy.actionType == VSLDialogPurchaseType::REBUY; }

}  // namespace Vostrel
