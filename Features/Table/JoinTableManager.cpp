#include "Features/Table/JoinTableManager.h"

#include "App/AppManager.h"
#include "App/Screens/HUDManager.h"
#include "App/Session/ModelsManager.h"
#include "Core/Events/VSLAlertEvents.h"
#include "Core/Events/VSLTableEvents.h"
#include "Core/Server/ServerPush.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Features/Table/TableConnection.h"

namespace Vostrel {
namespace {

void OnGotJoinTable(const JoinGameResponse& response) {
  const auto models = ModelsManager::Instance();
  const auto events = GetService<IVSLEventsService>();
  if (response.IsError()) {
    models->IsJoiningTable = false;
    if (const auto hud = HUDManager::Instance()) hud->ClearLoader();
    return events->InvokeVSLEvent(VSLOnAlertEvent({.MessageText = response.error->message}, VSLAlertPopupType::Error));
  }
  if (response.video_settings) models->video_settings_game = *response.video_settings;
  models->CreateJoinedTableData(response.join_data);
  if (response.mini_game_race) models->CreateMiniGameData(*response.mini_game_race);
  models->bet_status = response.bet_status;
  if (response.got_poker) models->CreateGameData(*response.got_poker, false);
  TableConnection::Instance()->OnTableJoined(response);
  events->InvokeVSLEvent(VSLOnJoinTableEvent());
}

const ServerPushes pushes{{"gotJoinTable", WirePush<OnGotJoinTable>}};

}  // namespace

void JoinTableManager::SendJoinTable(const JoinTableRequest& request) {
  const auto models = ModelsManager::Instance();
  if (std::exchange(models->IsJoiningTable, true)) return;
  models->joinType = request.joinType;
  AppManager::Instance()->Send(VSLNetworkEnum::JOIN_TABLE, request);
}

}  // namespace Vostrel
