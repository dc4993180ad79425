/*
 * Takes a player from the wish for a table to a seat at it. SendJoinTable keeps the request in
 * _pending and starts AskForSeat, which loads the art, sends JOIN_TABLE and then waits for the
 * time-out. The server's push arrives in OnGotJoinTable, which ends that routine and goes on to
 * OnSeated or OnRefused; the time-out ends in OnRefused too. A private table is created first,
 * under its own timer in _creating, and then joined in the same way. _askedAt tells the answer to
 * the latest join from older ones.
 */
#include "Features/Table/JoinTableManager.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/AppManager.h"
#include "App/Content/DownloadManager.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Dialogs/ErrorNotice.h"
#include "App/Screens/HUDManager.h"
#include "App/Session/ModelsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Events/VSLTableEvents.h"
#include "Core/Server/ServerPush.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Data/Format.h"
#include "Features/Friends/ContactsManager.h"
#include "Features/ReadyRoom/ReadyRoomManager.h"
#include "Features/Table/GameEnum.h"
#include "Features/Table/TableConnection.h"
#include "Features/Table/TableModel.h"
#include "Features/VideoChat/VideoCallManager.h"

namespace Vostrel {
namespace {

// In seconds, counted from the sending of JOIN_TABLE or CREATE_PRIVATE_GAME; the time for loading
// art isn't part of it.
constexpr double kAnswerTimeout = 15;

enum JoinError { tableFull = 3, noMoney = 6, tableFullOnReturn = 36, duplicateSession = 54 };

// Whether the request is for the table that is on the screen, which then needs neither loader nor art.
bool IsAtTable(const JoinTableRequest& request) {
  // A gameId of 0 leaves the choice of the game open. It has to be ruled out first, because
  // curGameId is 0 as well when the player has no table.
  return request.gameId != 0 && request.gameId == Models().curGameId && Hud().IsInsideGame();
}

}  // namespace

void JoinTableManager::Describe(Description<JoinTableManager>& d) { d.Base<VSLSingleton<JoinTableManager>>(); }

void JoinTableManager::Init() {
  // A join begins in one scene and ends in another, so its routines and its loader have to outlive
  // the change.
  World::SurviveScenes(GetNode());
  // A cut connection ends the join without a notice, as StopJoining only clears up.
  VSLSocketIOHandler::Instance()->On("disconnect", this, &JoinTableManager::StopJoining);
}

// ---- From the lobby

void JoinTableManager::JoinTable(const VSLTableData& table) {
  if (!VSLCurrenciesService::Instance()->HasEnoughCurrency(VSLCurrency::chips, table.tablelow)) {
    return DialogsManager::Instance()->ShowNoChipsDialog(table, VSLDialogPurchaseType::JOIN_TABLE, VSLPurchaseTrigger::join_table);
  }
  JoinTableFromBanner(VSLPurchaseTrigger::join_table, table);
}

void JoinTableManager::JoinTableFromBanner(VSLPurchaseTrigger trigger, const VSLTableData& table) {
  ReadyRoomManager::Instance()->StartReadyRoomFlow(
      {.GameType = "y", .TableData = table, .IsJoinByTableId = true, .PurchaseTrigger = trigger});
}

bool JoinTableManager::TryQuickJoinTable() {
  if (const auto popups = FindService<IVSLPopupService>(); popups && popups->IsShowingPopups()) return false;
  QuickJoinTable();
  return true;
}

void JoinTableManager::QuickJoinTable() { ReadyRoomManager::Instance()->StartReadyRoomFlow({.GameType = "y"}); }

void JoinTableManager::CreatePrivateGame(const PrivateGameRequest& game, std::int64_t buyIn) {
  // Kept for OnGotPrivateTable, which joins the new table with this amount.
  Table().buyIn = buyIn;
  _loading.emplace();
  AppManager::Instance()->Send(VSLNetworkEnum::CREATE_PRIVATE_GAME, game);
  ContactsManager::Instance()->contactsModel.ClearSelectedContacts();
  // An earlier request's timer would otherwise report a time-out while the new request is still
  // waiting.
  _creating.Stop();
  _creating = StartRoutine(GiveUp(""));
}

// ---- One join

void JoinTableManager::SendJoinTable(const JoinTableRequest& request, bool joiningFriends, const std::string& trigger) {
  // A second request is dropped, not queued.
  if (_pending) return;
  _pending = {request, joiningFriends, trigger};
  // Until the request is sent, every answer that carries a time is older than this and counts as
  // too late. So a late answer to a join that was given up can't pass for this one while the art
  // is loading.
  _askedAt = std::numeric_limits<std::int64_t>::max();
  Table().joinType = request.joinType;
  if (!IsAtTable(request)) _loading.emplace();  // a rebuy doesn't cover the table
  _asking = StartRoutine(AskForSeat(*_pending));
}

Routine JoinTableManager::AskForSeat(Join join) {
  const auto& request = join.request;
  if (!IsAtTable(request)) {
    // The bundle itself isn't used here. The wait gives the art a chance to be there before the
    // table opens, and the join goes on without it when the time is up.
    co_await LoadTableArt(request.tableId);
  }
  using enum VSLDataKey;
  const AnalyticsManager::Parameters told{{join_type, Boxed(request.joinType.empty() ? "none" : request.joinType)},
                                          {table_id, Boxed(std::to_string(request.tableId))},
                                          {game_id, Boxed(std::to_string(request.gameId))},
                                          {trigger, Boxed(join.trigger)}};
  // Without a connection nothing would answer; the player tries again once it is back.
  if (!VSLSocketIOHandler::IsSocketConnected) co_return StopJoining();
  AnalyticsManager::LogEvent(VSLEventNames::request_game_join, told);
  // Taken before sending, so that a time stamped on the request while it is sent doesn't come out
  // lower. If this is 9000, an answer stamped 9000 is accepted and one stamped 5000 is ignored.
  _askedAt = Clock::UtcMs();
  AppManager::Instance()->Send(VSLNetworkEnum::JOIN_TABLE, request);
  // Stays set until the player is seated or TakeUnanswered clears it, even if the join is stopped
  // meanwhile.
  _isUnanswered = true;
  if (join.joiningFriends) AnalyticsManager::LogEvent(VSLEventNames::request_game_join_friends_in_table, told);
  // Awaited as part of _asking, so stopping that routine when the answer comes calls off the
  // time-out too.
  co_await GiveUp(request.joinType);
}

Routine JoinTableManager::GiveUp(std::string joinType) {
  co_await Seconds(kAnswerTimeout);
  VSLLogger::LogException("The server didn't answer a join");
  // The empty error has no message, which makes OnRefused say that the table doesn't answer.
  OnRefused({}, joinType);
}

Task<Ref<Bundle>> JoinTableManager::LoadTableArt(std::int32_t tableId) {
  const auto lobby = Models().lobbyData;
  if (!lobby || !lobby->isTableArtEnabled()) co_return nullptr;
  // One deadline for whichever of the two waits below is used. All downloads of the second one
  // share it.
  const double end = Clock::Time() + static_cast<double>(lobby->tableArtData->timeout);
  const auto downloads = DownloadManager::Instance();
  if (const auto* table = lobby->GetTableData(tableId); table && !table->bundle.empty()) {
    const auto loading = downloads->RequestAssetBundle(table->bundle, table->bundle_version);
    while (!loading.IsDone() && Clock::Time() < end) co_await NextFrame();
    co_return loading.IsDone() ? loading.Result() : nullptr;
  }
  // The server will choose the table, so the art of all of them is fetched.
  std::vector<Task<>> fetching;
  for (const auto& table : lobby->tables) {
    if (table.bundle.empty() || downloads->BundleDownloadedLocally(table.bundle, table.bundle_version)) continue;
    fetching.push_back(downloads->FetchAssetBundle(table.bundle, table.bundle_version));
  }
  // With nothing to fetch, all_of is true for the empty list and the wait ends at once.
  const auto isDone = [](const Task<>& task) { return task.IsDone(); };
  while (!std::ranges::all_of(fetching, isDone) && Clock::Time() < end) co_await NextFrame();
  co_return nullptr;
}

// _next isn't touched, so a join kept for after leaving survives this. The preview stops only if a
// join was pending.
void JoinTableManager::StopJoining() {
  _asking.Stop();
  _creating.Stop();
  _loading.reset();
  if (!std::exchange(_pending, std::nullopt)) return;
  VideoCallManager::Instance()->StopLocalPlayerPreview();
}

void JoinTableManager::JoinAfterLeaving(const JoinTableRequest& request) {
  _next = request;
  // The loader goes up now and covers the time between the two tables.
  _loading.emplace();
}

bool JoinTableManager::JoinNext() {
  // _next stays set until the answer or the time-out. A second call meanwhile still returns true,
  // and SendJoinTable drops the repeated request.
  if (_next) SendJoinTable(*_next);
  return _next.has_value();
}

// ---- The answer

bool JoinTableManager::IsTooLate(const JoinGameResponse& response) const {
  // With no join pending and no current game, nobody waits for this seat. With a current game the
  // answer may still pass, subject to its time.
  if (!_pending && Models().curGameId == 0) return true;
  // An answer without a time, which reads as 0, can't be judged and is let through.
  return response.client_request_ts > 0 && response.client_request_ts < _askedAt;
}

void JoinTableManager::OnGotJoinTable(const Json& message) {
  JoinGameResponse response;
  const bool isRead = VSLJsonParsers::Default().ReadJson(message, response);
  if (IsTooLate(response)) return;
  // Read before _pending is cleared. If no join is pending, the type of the last one started
  // stands in.
  const std::string joinType = _pending ? _pending->request.joinType : Table().joinType;
  _asking.Stop();
  _pending.reset();
  _next.reset();
  _loading.reset();

  const auto* members = message.if_object();
  const auto* error = members ? members->if_contains("error") : nullptr;
  // Seating takes a message that could be read, a response without an error, and no "error" entry
  // in the raw message other than null. The last check also catches errors that didn't reach the
  // parsed response.
  if (isRead && !response.IsError() && (!error || error->is_null())) return OnSeated(response);
  OnRefused(response.error ? *response.error : VSLBaseResponse::VSLErrorData{}, joinType);
}

void JoinTableManager::OnSeated(const JoinGameResponse& response) {
  _isUnanswered = false;
  Table().video_settings_game = response.video_settings.value_or(JoinGameResponse::VideoSettings{});
  // True after a rebuy or a rejoin. The game data and the open dialogs below are then left as they
  // are.
  const bool isSameTable = response.join_data.gameId == Models().curGameId;
  if (!isSameTable) {
    Table().gameData.reset();                                              // tells only of the other table
    ContactsManager::Instance()->contactsModel.ClearSelectedContacts();    // friends are chosen anew
    DialogsManager::Instance()->CloseDialogByType(VSLDialogsEnum::store);  // where he bought the chips for it
  }
  Table().CreateJoinedTableData(response.join_data);
  Table().bet_status = response.bet_status;
  if (response.got_poker) Table().CreateGameData(*response.got_poker, true);
  const auto& player = Models().playerModel;
  // With invite_last the friends dialog stays open over the new table, so that the player can
  // still invite.
  if (!player || player->createPrivateTableStrategy != PrivateTableStrategy::invite_last) {
    DialogsManager::Instance()->SendFriendsDialogAction(FriendListDialogAction::CLOSE_DIALOG);
  }
  // Comes after the table's model has been filled, so that TableConnection and the listeners of
  // the event find the new table there.
  TableConnection::Instance()->OnTableJoined(response, isSameTable);
  EventsService->InvokeVSLEvent(VSLOnJoinTableEvent());
}

void JoinTableManager::OnRefused(const VSLBaseResponse::VSLErrorData& error, const std::string& joinType) {
  VSLLogger::Log(Format("OnGotJoinTable ERROR error code : {0} : error data : {1}", error.code, error.data));
  StopJoining();
  _next.reset();
  const auto table = TableConnection::Instance();
  // TakeUnanswered stands first so that the flag is cleared whatever the other conditions say.
  // Without an answer the server may hold a seat for a player who has no table here, and that seat
  // is given up.
  if (TakeUnanswered() && error.code == 0 && Models().curGameId == 0) table->LeaveUnheard();
  VideoCallManager::Instance()->StopLocalPlayerPreview();
  if (const auto gameId = ParseNumber<std::int32_t>(error.data); gameId && error.code != tableFull) {
    Table().gameIdError = *gameId;
  }
  // Without data of the current table there is nothing to base the chips offer on, and the
  // ordinary notice below is shown.
  if (const auto* stakes = Models().GetCurrentTableData(); stakes && error.code == noMoney) {
    const auto purpose = joinType == GameEnum::JOIN_GAME_TYPE_REBUY ? VSLDialogPurchaseType::REBUY : VSLDialogPurchaseType::JOIN_TABLE;
    return DialogsManager::Instance()->ShowNoChipsDialog(*stakes, purpose, VSLPurchaseTrigger::poker_table);
  }
  if (error.message == "Maintenance Break") {
    DialogsManager::Instance()->ShowDialog(VSLDialogsEnum::maintenance);
    return;
  }
  // A player out of chips whose rebuy timed out has code 0 and keeps his table, so he is offered
  // the rebuy again. If the server refused it with a code, the table counts as lost.
  const bool isBroke = joinType == GameEnum::JOIN_GAME_TYPE_REBUY && table->NeedsMoreChipsToPlay();
  // The player has no table after a refused rejoin, nor while he hears none: he has left it, or the connection was cut.
  const bool isTableLost =
      error.code == tableFullOnReturn || joinType == GameEnum::JOIN_GAME_TYPE_REJOIN || !table->IsGameOn() || (isBroke && error.code != 0);
  Callback<> close;
  // What was decided here happens when the player closes the notice, not before.
  if (isTableLost && Hud().IsInsideGame()) close.Add(this, [] { TableConnection::Instance()->Leave(); });
  else close.Add(this, [] { AppManager::Instance()->Send(VSLNetworkEnum::GET_BALANCE); });
  // He may sit at either table now.
  if (joinType == GameEnum::JOIN_GAME_TYPE_JUMP && error.code == 0 && !isTableLost) {
    close.Add(this, [this] { SendJoinTable({.gameId = Models().curGameId, .joinType = std::string(GameEnum::JOIN_GAME_TYPE_REJOIN)}); });
  }
  // Against one opponent no next hand would bring the offer again.
  if (isBroke && !isTableLost) close.Add(this, [table] { table->OfferRebuy(); });
  ShowError({.message = error.message.empty() ? "The table doesn't answer. Please try again." : error.message,
             .closed = close,
             .mustRestart = error.code == duplicateSession});
}

void JoinTableManager::OnGotPrivateTable(const CreateGameResponse& response) {
  // Read before Stop, after which the routine no longer counts as running.
  const bool isAwaited = _creating.IsRunning();
  _creating.Stop();
  _loading.reset();
  const auto& table = response.table_data;
  if (response.IsError() || table.gameId == 0) return ShowError({response.error ? response.error->message : ""});
  if (!isAwaited) return;  // too late: the player has been shown the time-out
  // The limit is taken when the choice of a buy-in is switched off or no amount was given.
  if (!Models().configData.isShowMaxBuyin || Table().buyIn == 0) Table().buyIn = table.tablelimit;
  SendJoinTable({.gameId = table.gameId, .buyin = Table().buyIn});
}

namespace {

void OnGotJoinTable(const Json& message) { JoinTableManager::Instance()->OnGotJoinTable(message); }
void OnGotPrivateTable(const CreateGameResponse& response) { JoinTableManager::Instance()->OnGotPrivateTable(response); }

// The first answers JOIN_TABLE, the second CREATE_PRIVATE_GAME.
const ServerPushes joinPushes{
    {"gotJoinTable", Push<OnGotJoinTable>},
    {"create_table", Push<OnGotPrivateTable>},
};

}  // namespace
}  // namespace Vostrel
