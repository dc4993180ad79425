/*
 * Lists the fields of the inbox message and of its two replies for the JSON reader, the replies on
 * top of those of VSLBaseResponse.
 */
#include "App/Server/InboxResponses.h"

namespace Vostrel {

FIELDS(InboxData, &T::sender, &T::id, &T::reward, &T::type, &T::data, &T::displayName, &T::avatar)
FIELDS_OF(VSLBaseResponse, InboxResponse, &T::inbox_data)
FIELDS_OF(VSLBaseResponse, InboxClaimRewardResponse, &T::success, &T::id)

}  // namespace Vostrel
