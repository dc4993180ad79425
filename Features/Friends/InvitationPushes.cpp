// Private tables, and invitations to them.

#include "App/AppManager.h"
#include "App/Screens/HUDManager.h"
#include "App/Server/SocialResponses.h"
#include "App/Session/ModelsManager.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Events/VSLAlertEvents.h"
#include "Core/Server/ServerPush.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Features/Table/JoinTableManager.h"
#include "Features/Table/TableConnection.h"

namespace Vostrel {
namespace {

void OnGotPrivateTable(const CreateGameResponse& response) {
  if (const auto hud = HUDManager::Instance()) hud->ClearLoader();
  const auto& table = response.table_data;
  if (response.IsError() || table.gameId == 0) {
    return GetService<IVSLEventsService>()->InvokeVSLEvent(VSLOnAlertEvent(
        {.MessageText = response.error ? response.error->message : "", .CloseButtonText = "Ok"}));
  }
  const auto models = ModelsManager::Instance();
  models->curGameId = table.gameId;
  if (!models->configData.isShowMaxBuyin || models->buyIn == 0) models->buyIn = table.tablelimit;
  JoinTableManager::Instance()->SendJoinTable(
      {.gameId = table.gameId, .buyin = models->buyIn, .joinType = models->joinType});
}

void ShowInvites(const PrivateGameInvitesResponse& response, bool isShownInGame) {
  const auto models = ModelsManager::Instance();
  models->CreatePrivateGameInvites(response);
  const auto hud = HUDManager::Instance();
  if (!hud) return;
  const auto& invites = models->privateGameInvitesData;
  if (!invites || invites->invites_data.empty()) return hud->UpdateScreen(VSLScreensEnum::LOBBY, "clear_invitations");
  if (!TableConnection::Instance()->IsGameOn()) hud->UpdateScreen(VSLScreensEnum::LOBBY, "update_invitations");
  else if (isShownInGame) hud->UpdateScreen(VSLScreensEnum::GAME, *invites);
}

void OnGotPrivateTableInvites(const PrivateGameInvitesResponse& response) { ShowInvites(response, false); }

void OnGotDirectInvite(const PrivateGameInvitesResponse::InvitesData& invite) {
  PrivateGameInvitesResponse response;
  response.invites_data = {invite};
  ShowInvites(response, true);
}

void OnGotJoinGameInvitesStatus(const JoinGameInvitesStatusResponse& response) {
  if (!response.IsError()) ModelsManager::Instance()->CreateGameInvites(response);
}

// The server knows the player's contacts now, and may have paid for them.
void OnPostedContacts(const PostedContactsResponse& response) {
  if (response.post_data.success && response.post_data.balance > 0) {
    VSLCurrenciesService::Instance()->TrySetCurrencyAmount(VSLCurrency::chips, response.post_data.balance);
    if (const auto hud = HUDManager::Instance()) hud->UpdateScreen(VSLScreensEnum::LOBBY, "update_balance");
  }
  AppManager::Instance()->Send(VSLNetworkEnum::GET_CONTACTS);
}

const ServerPushes pushes{
    {"create_table", Push<OnGotPrivateTable>},
    {"table_invites", Push<OnGotPrivateTableInvites>},
    {"direct_invite", Push<OnGotDirectInvite>},
    {"gotJoinGameInvitesStatus", WirePush<OnGotJoinGameInvitesStatus>},
    {"postedContacts", Push<OnPostedContacts>},
};

}  // namespace
}  // namespace Vostrel
