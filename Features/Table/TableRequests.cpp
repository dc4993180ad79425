/*
 * Describes the requests a table sends to the game server. The list at the end ties a
 * VSLNetworkEnum to the server's command, the members of its data and, where needed, a condition
 * and a callback that gets the data. The functions above it supply members whose values come from
 * the session's models or from the caller's argument. They read the models when they are called,
 * so a request carries the state of that moment.
 */
#include <sstream>

#include "App/Server/GameRequests.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/Server/Requests.h"
#include "App/Session/ModelsManager.h"
#include "Core/Data/VSLLastGameActionRequestData.h"
#include "Features/Table/JoinTableManager.h"
#include "Features/Table/TableModel.h"

namespace Vostrel {
namespace {

using enum VSLNetworkEnum;

// A curGameId of 0 stands for no game. POKER names this as its condition, as there is no hand to
// ask about without a game.
bool HasGame() { return Models().curGameId != 0; }

Json TableIdText(const Boxed&) { return Json(std::to_string(Models().curTableId)); }
// Sent as text, like the table's id. Without game data the number is "0".
Json GameNoText(const Boxed&) { return Json(std::to_string(Table().gameData ? Table().gameData->gameNo : 0)); }
// Without lobby data this is false, as the check stops before reboostData is read.
Json AutoReboost(const Boxed&) { return Models().lobbyData && Models().lobbyData->reboostData.playerAutoUseState; }
Json TableGifts(const Boxed&) { return TableGiftInfoRequest{Models().curGameId}.ToUserData(); }

// Used without a name in the list, since it yields several members at once. An argument of another
// type is the caller's mistake and throws.
Json MoveMembers(const Boxed& argument) {
  const auto* move = argument.As<VSLLastGameActionRequestData>();
  if (!move) throw std::invalid_argument("A move needs a VSLLastGameActionRequestData");
  JsonObject data{
      {"action", move->gameAction}, {"request_id", move->lastMoveRequestId}, {"hand_id", move->handId}, {"game_no", move->gameNumber}};
  // The bet and the game's id are optional: a move without a bet has no "betamount" member, and
  // outside a game "gameID" is left out.
  if (move->betAmount) data["betamount"] = move->betAmount;
  if (Models().curGameId) data["gameID"] = Models().curGameId;
  return data;
}

// Yields the members that depend on the caller's argument; the list adds the sender's name and
// avatar. The table's id and the private flag travel as text, so isPrivate becomes "true" or
// "false", not a JSON boolean.
Json PrivateGame(const Boxed& argument) {
  const auto* game = argument.As<PrivateGameRequest>();
  if (!game) throw std::invalid_argument("A private game needs a PrivateGameRequest");
  return JsonObject{{"tableId", std::to_string(game->tableId)},
                    {"invites", game->invites},
                    {"isPrivate", game->isPrivate ? "true" : "false"},
                    {"privateTableStrategy", EnumName(Models().playerModel->createPrivateTableStrategy)}};
}

// Logs one event per invited friend. The ids come joined by bars, so "12|34|56" gives three
// events. The request must have an "invites" member, as at() throws without it, but a value that
// isn't text counts as empty and logs nothing.
void LogInvitedFriends(const JsonObject& request, const std::string& action, const std::string& tableType) {
  const auto* invites = request.at("invites").if_string();
  std::istringstream ids(invites ? invites->c_str() : "");
  for (std::string id; std::getline(ids, id, '|');) {
    AnalyticsManager::LogTexts(VSLEventNames::invite_friends,
                               {{VSLDataKey::other_user_id, id}, {VSLDataKey::action, action}, {VSLDataKey::table_type, tableType}});
  }
}
void OnTableCreated(const JsonObject& request) { LogInvitedFriends(request, "create", "f"); }
void OnFriendsInvited(const JsonObject& request) {
  // The joined game may be absent, in which case the table's type is logged as empty text.
  const auto& joined = Table().joinedGameData;
  LogInvitedFriends(request, "invite_to_game", joined ? joined->GetTableBgType() : "");
}

// An entry's parts go by position: command, members, condition, callback. That is why the two
// entries with a callback put nullptr in the condition's place. GIFTS and BUY_GIFT share the
// command "get_gifts" and differ in the data they send.
const GameRequests requests{
    {JOIN_TABLE,
     {"get_jointable", {Tell::Record<JoinTableRequest>, {"camera_permission", Tell::Camera}, {"mic_permission", Tell::Microphone}}}},
    {POKER, {"get_poker", {{"gameID", Tell::GameId}}, HasGame}},
    {PLAYER_MOVE, {"get_playermove", {MoveMembers}}},
    {HEARTBEAT, {"get_heartbeat"}},
    {RESET_MOVE_CLOCK, {"reset_move_clock"}},
    {ACTIVE_TABLE, {"get_active_table"}},
    {SYNC, {"get_sync", {{"gameID", Tell::GameId}}}},
    {SITOUT,
     {"sitout",
      {{"leavegame", "True"}, {"gameID", Tell::GameId}, {"camera_permission", Tell::Camera}, {"mic_permission", Tell::Microphone}}}},
    {GIFTS, {"get_gifts", {TableGifts}}},
    {BUY_GIFT, {"get_gifts", {Tell::Record<BuyGiftRequest>}}},
    {REBOOST, {"reboost", {{"cid", Tell::OwnId}}}},
    {REBOOST_AMOUNT, {"reboost_amount"}},
    {IS_REBOOST_AVAILABLE, {"is_reboost_available"}},
    {SET_AUTO_REBOOST, {"set_auto_reboost", {{"cid", Tell::OwnId}, {"autoReboost", AutoReboost}}}},
    {CREATE_PRIVATE_GAME, {"create_table", {{"sender", Tell::OwnName}, {"avatar", Tell::OwnAvatar}, PrivateGame}, nullptr, OnTableCreated}},
    {INVITE_TO_GAME,
     {"send_table_invites",
      {{"sender", Tell::OwnName},
       {"avatar", Tell::OwnAvatar},
       {"gameId", Tell::GameIdText},
       {"tableId", TableIdText},
       {"gameNo", GameNoText},
       {"invites", Tell::Text}},
      nullptr,
      OnFriendsInvited}},
};

}  // namespace
}  // namespace Vostrel
