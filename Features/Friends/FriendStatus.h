#pragma once

#include "Core/Base/Vostrel.h"

namespace Vostrel {

// How another player stands to this one, as the server counts it.
ENUMERATION(FriendStatus, NotFriend, Friend, PendingRequest, PendingResponse)

// Where the player did something about a friendship, for analytics.
ENUMERATION(FriendSource, friend_list, table, lobby, friend_list_in_table)

}  // namespace Vostrel
