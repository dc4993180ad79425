// Invitations to private tables, and the address book.

#include "App/Dialogs/DialogsManager.h"
#include "App/Screens/HUDManager.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Server/ServerPush.h"
#include "Features/Friends/ContactsManager.h"
#include "Features/Friends/FriendResponses.h"
#include "Features/Friends/InvitationsModel.h"
#include "Features/Table/JoinTableManager.h"

namespace Vostrel {
namespace {

// Who is on his way to a table doesn't see the lobby's invitations: he hears of a new one there, if it still holds.
Task<> ShowAtTable(GameInvitationModel invite) {
  co_await Until([] {
    const bool seesLobby = !DialogsManager::Instance()->IsScreenCovered() && !JoinTableManager::Instance()->IsJoining();
    return Hud().CurrentScreen() && (Hud().IsInsideGame() || seesLobby);
  });
  const auto& known = InvitationsModel::Instance()->privateGameInvitesData;
  const auto isSame = [&](const GameInvitationModel& one) { return one.gameId == invite.gameId; };
  if (!known || std::ranges::none_of(known->invites_data, isSame)) co_return;
  Hud().UpdateScreen(VSLScreensEnum::GAME, PrivateGameInvitesModel{{invite}});
}

void ShowInvites(const PrivateGameInvitesResponse& response, bool isShownInGame) {
  const auto model = InvitationsModel::Instance();
  model->CreatePrivateGameInvites(response);
  const auto& invites = model->privateGameInvitesData;
  Hud().UpdateScreen(VSLScreensEnum::LOBBY, invites ? "update_invitations" : "clear_invitations");
  // The newest stands first; at the table the others have been shown.
  if (invites && isShownInGame) ShowAtTable(invites->invites_data.front());
}

void OnGotPrivateTableInvites(const PrivateGameInvitesResponse& response) { ShowInvites(response, false); }

void OnGotDirectInvite(const PrivateGameInvitesResponse::InvitesData& invite) {
  PrivateGameInvitesResponse response;
  response.invites_data = {invite};
  ShowInvites(response, true);
}

// The server knows the player's contacts now, and may have paid for them.
void OnPostedContacts(const PostedContactsResponse& response) {
  if (response.post_data.success && response.post_data.balance > 0) {
    VSLCurrenciesService::Instance()->TrySetCurrencyAmount(VSLCurrency::chips, response.post_data.balance);
  }
  ContactsManager::Instance()->OnContactsPosted(response.post_data.success);
}

const ServerPushes invitationPushes{
    {"table_invites", Push<OnGotPrivateTableInvites>},
    {"direct_invite", Push<OnGotDirectInvite>},
    {"postedContacts", Push<OnPostedContacts>},
};

}  // namespace
}  // namespace Vostrel
