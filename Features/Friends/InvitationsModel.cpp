/*
 * Turns the server's table invitations into the model that the lobby reads. Each response is first
 * built into a new model, which then clears the held one, goes in front of it or takes its place.
 * Logging out drops what is held.
 */
#include "Features/Friends/InvitationsModel.h"

#include "App/Session/ModelsManager.h"
#include "Engine/Data/Format.h"

namespace Vostrel {

void InvitationsModel::Describe(Description<InvitationsModel>& d) { d.Base<VSLSingleton<InvitationsModel>>(); }

void InvitationsModel::Init() {
  World::SurviveScenes(GetNode());
  Models().LoggedOut.Add(this, &InvitationsModel::Forget);
}

void InvitationsModel::CreatePrivateGameInvites(const PrivateGameInvitesResponse& response) {
  auto invites = std::make_shared<PrivateGameInvitesModel>();
  invites->isFake = response.fake;
  for (const auto& data : response.invites_data) {
    auto& invite = invites->invites_data.emplace_back(PrivateGameInvitesModel::InvitesData{
        data.isPrivate == 1, data.gameId, data.senderId, data.senderName, data.senderAvatar, data.tableId});
    for (const auto& player : data.GetPlayers()) {
      // An entry reads "id|name": "7|Ann" gives Ann, unless 7 is the sender. Without a bar the
      // whole entry serves as both.
      const auto bar = player.find('|');
      if (player.substr(0, bar) == data.senderId) continue;
      const auto name = bar == player.npos ? player : player.substr(bar + 1);
      if (!Trimmed(name).empty()) invite.players.push_back(name);
    }
  }
  if (invites->invites_data.empty()) return privateGameInvitesData.reset();
  // An empty response has returned above, so front() exists here.
  if (privateGameInvitesData && response.invites_data.front().is_direct_invite) {
    auto& held = privateGameInvitesData->invites_data;
    held.insert(held.begin(), invites->invites_data.front());
  } else {
    privateGameInvitesData = std::move(invites);
  }
}

}  // namespace Vostrel
