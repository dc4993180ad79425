#pragma once

#include "App/Session/LobbyModel.h"

namespace Vostrel {

// A friend who sits at a table, or calls the player there.
struct FriendAtTable {
  std::string id, name, avatar;
  std::int32_t tableId = 0, gameId = 0;
};

// Whether the player is offered chips before he is asked how many to take along, or after.
enum class ChipsFirst : bool { No, Yes };

// Takes the player to his friend's table: he chooses what to take along, is offered chips if he has too few, and sits
// down. False when the lobby doesn't know the table.
bool JoinFriend(const FriendAtTable& player, ChipsFirst order);

// Opens a private table for those who are chosen in the friends list.
void PlayWithChosenFriends(const std::string& gameType);

// Opens the friends list with `data`. `source` tells analytics from where: "lobby" or "table".
void ShowFriendsList(const Boxed& data, const std::string& source);

// Tells analytics of an invitation to each friend who is chosen in the friends list.
void LogInvitationsToTable(const std::string& source);

}  // namespace Vostrel
