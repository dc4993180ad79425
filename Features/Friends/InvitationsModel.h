#pragma once

#include "Core/Base/VSLSingleton.h"
#include "Features/Friends/FriendResponses.h"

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

class InvitationsModel : public VSLSingleton<InvitationsModel> {
 public:
  static void Describe(Description<InvitationsModel>& d);

  std::shared_ptr<PrivateGameInvitesModel> privateGameInvitesData;  // none: nobody invites him

  // A direct invitation comes before those that are there, all others replace them.
  void CreatePrivateGameInvites(const PrivateGameInvitesResponse& response);

  void Init() override;

 private:
  void Forget() { privateGameInvitesData.reset(); }
};

}  // namespace Vostrel
