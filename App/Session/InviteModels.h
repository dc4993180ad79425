#pragma once

#include "Core/Base/Vostrel.h"

namespace Vostrel {

// Invitations to private tables, which the lobby shows.
struct PrivateGameInvitesModel {
  struct InvitesData {
    bool isPrivate = false;
    std::int32_t gameId = 0;
    std::string senderId, senderName, senderAvatar;
    std::int32_t tableId = 0;
    std::vector<std::string> players;  // names of those who sit there
  };
  std::vector<InvitesData> invites_data;
  bool isFake = false;
};
using GameInvitationModel = PrivateGameInvitesModel::InvitesData;

// Friends whom the player called to his table.
struct GameInvitesStatusModel {
  struct PlayerData {
    std::string username, avatar;
    bool isOnline = false;
  };
  std::vector<PlayerData> players;
};

// The link that brought the player to install the game.
struct InviteModel {
  std::string invite_code, referrer_id;
};

}  // namespace Vostrel
