#include "Features/Table/JoinTableManager.h"

#include "App/AppManager.h"
#include "App/Screens/HUDManager.h"
#include "App/Session/ModelsManager.h"
#include "Core/Events/VSLAlertEvents.h"
#include "Core/Events/VSLTableEvents.h"
#include "Core/Server/ServerPush.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Features/Table/TableConnection.h"
#include "Features/Table/TableModel.h"

namespace Vostrel {
namespace {

void OnGotJoinTable(const JoinGameResponse& response) {
  const auto events = GetService<IVSLEventsService>();
  if (response.IsError()) {
    Table().IsJoiningTable = false;
    Hud().ClearLoader();
    return events->InvokeVSLEvent(VSLOnAlertEvent({.MessageText = response.error->message}, VSLAlertPopupType::Error));
  }
  if (response.video_settings) Table().video_settings_game = *response.video_settings;
  Table().CreateJoinedTableData(response.join_data);
  if (response.mini_game_race) Table().CreateMiniGameData(*response.mini_game_race);
  Table().bet_status = response.bet_status;
  if (response.got_poker) Table().CreateGameData(*response.got_poker, false);
  TableConnection::Instance()->OnTableJoined(response);
  events->InvokeVSLEvent(VSLOnJoinTableEvent());
}

void OnGotPrivateTable(const CreateGameResponse& response) {
  Hud().ClearLoader();
  const auto& table = response.table_data;
  if (response.IsError() || table.gameId == 0) {
    return GetService<IVSLEventsService>()->InvokeVSLEvent(VSLOnAlertEvent(
        {.MessageText = response.error ? response.error->message : "", .CloseButtonText = "Ok"}));
  }
  Models().curGameId = table.gameId;
  if (!Models().configData.isShowMaxBuyin || Table().buyIn == 0) Table().buyIn = table.tablelimit;
  JoinTableManager::Instance()->SendJoinTable(
      {.gameId = table.gameId, .buyin = Table().buyIn, .joinType = Table().joinType});
}

const ServerPushes joinPushes{
    {"gotJoinTable", WirePush<OnGotJoinTable>},
    {"create_table", Push<OnGotPrivateTable>},
};

}  // namespace

void JoinTableManager::SendJoinTable(const JoinTableRequest& request) {
  if (std::exchange(Table().IsJoiningTable, true)) return;
  Table().joinType = request.joinType;
  AppManager::Instance()->Send(VSLNetworkEnum::JOIN_TABLE, request);
}

void JoinTableManager::CreatePrivateGame(const PrivateGameRequest& game, std::int64_t buyIn) {
  Table().buyIn = buyIn;
  Hud().ShowLoader();
  AppManager::Instance()->Send(VSLNetworkEnum::CREATE_PRIVATE_GAME, game);
}

}  // namespace Vostrel
