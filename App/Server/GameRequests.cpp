#include "App/Server/GameRequests.h"

#include "Core/Data/VSLLastGameActionRequestData.h"
#include "Core/Helpers/Platform.h"
#include "App/Boot/GeoManager.h"
#include "App/Session/ModelsManager.h"
#include "App/Server/Requests.h"
#include "App/Server/RequestEnvelope.h"
#include "Core/Services/VSLPermissionsService.h"
#include "Engine/Data/Preferences.h"
#include "Engine/Kits/Kits.h"
#include "Engine/Kits/Notifications.h"

namespace Vostrel {
namespace {

ModelsManager& Models() { return *ModelsManager::Instance(); }
const PlayerModel& Own() {
  static const PlayerModel nobody;
  const auto& player = Models().playerModel;
  return player ? *player : nobody;
}

// ---- Where the value of a member comes from

Json Text(const Boxed& argument) { return argument.IsNone() ? Json() : Json(argument.ToString()); }
Json OwnId(const Boxed&) { return Json(Own().playerId); }
Json OwnName(const Boxed&) { return Json(Own().playerDisplay); }
Json OwnAvatar(const Boxed&) { return Json(Own().playerAvatar); }
Json OwnRank(const Boxed&) { return Json(Own().playerRank); }
Json OwnLevel(const Boxed&) { return Own().playerLevel; }
Json OwnCountry(const Boxed&) { return Json(Own().country); }
Json Country(const Boxed&) { return Json(GeoManager::Instance()->countryCode); }
Json Language(const Boxed&) { return Json(VSLGeneralUtils::GetSystemLanguage()); }
Json GameId(const Boxed&) { return Models().curGameId; }
Json GameIdText(const Boxed&) { return Json(std::to_string(Models().curGameId)); }
Json TableIdText(const Boxed&) { return Json(std::to_string(Models().curTableId)); }
Json GameNoText(const Boxed&) { return Json(std::to_string(Models().gameData ? Models().gameData->gameNo : 0)); }
Json Camera(const Boxed&) { return VSLPermissionsService::IsCameraAllowed(); }
Json Microphone(const Boxed&) { return VSLPermissionsService::IsMicrophoneAllowed(); }
Json DeviceToken(const Boxed& token) { return Kits::Push().HasPermission() ? Text(token) : Json(""); }
Json SlotHash(const Boxed&) { return Json(Models().GetSlotHash()); }
Json ReportHash(const Boxed&) { return Json(Preferences::GetString("report_user_data_hash")); }
Json SpinsMultiplier(const Boxed&) {
  return Models().luckyWheelData ? Models().luckyWheelData->currentSpinMultiplier : 1;
}
Json AutoReboost(const Boxed&) { return Models().lobbyData && Models().lobbyData->reboostData.playerAutoUseState; }

// ---- Several members at once

// Those of the argument itself: a record or a dictionary.
Json Members(const Boxed& argument) { return JsonSerializer().Write(argument); }

template <class Request>
Json Record(const Boxed& argument) {
  const auto* request = argument.As<Request>();
  if (!request) throw std::invalid_argument("A request needs a " + std::string(ShortTypeName<Request>()));
  return request->ToUserData();
}

template <bool IsFacebook>
Json Contacts(const Boxed& argument) {
  const std::string contacts = argument.IsNone() ? "" : argument.ToString();
  if (IsFacebook) return UpdateContactsRequest{"facebook", Own().facebookId, contacts}.ToUserData();
  return UpdateContactsRequest{"phone", Own().playerPhone, contacts}.ToUserData();
}

Json KnownCountry(const Boxed& none) {
  const auto country = Country(none);
  return country.get_string().empty() ? JsonObject() : JsonObject{{"country", country}};
}

Json TableGifts(const Boxed&) { return TableGiftInfoRequest{Models().curGameId}.ToUserData(); }

Json LastMove(const Boxed&) {
  const auto& move = *Models().gameData->lastGameAction;
  JsonObject data{{"action", move.gameAction},
                  {"request_id", move.lastMoveRequestId},
                  {"hand_id", move.handId},
                  {"game_no", move.gameNumber}};
  if (move.betAmount) data["betamount"] = move.betAmount;
  if (Models().curGameId) data["gameID"] = Models().curGameId;
  return data;
}

Json PrivateGame(const Boxed& argument) {
  const auto* game = argument.As<PrivateGameRequest>();
  if (!game) throw std::invalid_argument("A private game needs a PrivateGameRequest");
  return JsonObject{{"tableId", std::to_string(game->tableId)},
                    {"invites", game->invites},
                    {"isPrivate", game->isPrivate ? "true" : "false"},
                    {"privateTableStrategy", EnumName(Own().createPrivateTableStrategy)}};
}

// What a bet beside the table is paid from while the player sits at one.
Json Wallet(const Boxed&) {
  if (!Models().isInsideGame) return JsonObject();
  return JsonObject{{"wallet", Own().potOnTable}, {"table_id", Models().curTableId}};
}

// ---- The requests

using Source = Json (*)(const Boxed& argument);

struct Member {
  Member(Source several) : source(several) {}
  Member(const char* key, Source source) : key(key), source(source) {}
  Member(const char* key, const char* text) : key(key), text(text) {}

  std::string_view key;  // empty: the source gives several members with their names
  Source source = nullptr;
  const char* text = nullptr;
};

struct Row {
  const char* event;
  std::vector<Member> members;
  bool (*isPossible)() = nullptr;
};

bool HasGame() { return Models().curGameId != 0; }
bool HasMove() { return Models().gameData && Models().gameData->lastGameAction; }

// Logins, name changes and purchases are messages (VSLServerMessage) and therefore missing here.
const std::map<VSLNetworkEnum, Row>& Rows() {
  using enum VSLNetworkEnum;
  static const std::map<VSLNetworkEnum, Row> rows{
      {CONFIG, {"get_config", {KnownCountry, {"rp_hash", ReportHash}}}},
      {LOGOUT, {"get_loginOut"}},
      {GET_MAINTENANCE, {"get_maintenance"}},
      {UPDATE_DEVICE_TOKEN, {"update_device_token", {{"deviceToken", DeviceToken}}}},
      {CONVERSION_DATA, {"conversion_data", {Record<ConversionDataRequest>}}},

      // The player
      {PROFILE, {"get_profile", {{"friend", Text}}}},
      {CHANGE_COUNTRY, {"get_change_country", {{"country", Text}}}},
      {GET_BALANCE, {"get_balance"}},
      {SET_PLAYER_ATTRIBUTES, {"set_player_attribute", {{"cid", OwnId}, Members}}},
      {FTUE_STATE_COMPLETE, {"ftue_stage_complete", {{"stage", Text}}}},

      // The table
      {JOIN_TABLE,
       {"get_jointable", {Record<JoinTableRequest>, {"camera_permission", Camera}, {"mic_permission", Microphone}}}},
      {POKER, {"get_poker", {{"gameID", GameId}}, HasGame}},
      {PLAYER_MOVE, {"get_playermove", {LastMove}, HasMove}},
      {HEARTBEAT, {"get_heartbeat"}},
      {RESET_MOVE_CLOCK, {"reset_move_clock"}},
      {ACTIVE_TABLE, {"get_active_table"}},
      {SYNC, {"get_sync", {{"gameID", GameId}}}},
      {SITOUT,
       {"sitout",
        {{"leavegame", "True"}, {"gameID", GameId}, {"camera_permission", Camera}, {"mic_permission", Microphone}}}},
      {GIFTS, {"get_gifts", {TableGifts}}},
      {BUY_GIFT, {"get_gifts", {Record<BuyGiftRequest>}}},
      {REBOOST, {"reboost", {{"cid", OwnId}}}},
      {REBOOST_AMOUNT, {"reboost_amount"}},
      {IS_REBOOST_AVAILABLE, {"is_reboost_available"}},
      {SET_AUTO_REBOOST, {"set_auto_reboost", {{"cid", OwnId}, {"autoReboost", AutoReboost}}}},
      {FACE_SCORE, {"update_face_score", {{"score", Text}}}},
      {FACETIME_UPDATE, {"facetime_update", {Members}}},
      {FACETIME_CLAIM, {"facetime_claim", {Members}}},

      // Invitations
      {CREATE_PRIVATE_GAME, {"create_table", {{"sender", OwnName}, {"avatar", OwnAvatar}, PrivateGame}}},
      {INVITE_TO_GAME,
       {"send_table_invites",
        {{"sender", OwnName}, {"avatar", OwnAvatar}, {"gameId", GameIdText}, {"tableId", TableIdText},
         {"gameNo", GameNoText}, {"invites", Text}}}},
      {PRIVATE_GAME_INVITES, {"table_invites"}},
      {INVITE, {"invite", {{"cid", OwnId}, {"device_locale", Language}}}},
      {INVITE_LINK_SUFFIX, {"invite_link_suffix", {Record<InviteLinkSuffixRequest>}}},
      {REFERRAL_CODE, {"referral_code", {{"referralCode", Text}}}},

      // Friends
      {ADD_FRIEND, {"friends", {{"action", "add"}, {"friend", Text}}}},
      {ACCEPT_FRIENDSHIP, {"friends", {{"action", "accept"}, {"friend", Text}}}},
      {CANCEL_FRIENDSHIP_REQUEST, {"friends", {{"action", "cancel"}, {"friend", Text}}}},
      {DECLINE_FRIENDSHIP_REQUEST, {"friends", {{"action", "reject"}, {"friend", Text}}}},
      {REMOVE_FRIEND, {"friends", {{"action", "remove"}, {"friend", Text}}}},
      {BLOCK_USER, {"block_user", {{"target", Text}, {"source", OwnId}}}},
      {REPORT_USER, {"report_player", {Members}}},
      {SEND_HELLO, {"send_hello", {Record<SendHelloRequest>}}},
      {GET_CONTACTS, {"get_contacts"}},
      {GET_ONLINE_USERS, {"online_users"}},
      {UPDATE_FACEBOOK_CONTACTS, {"post_contacts", {Contacts<true>}}},
      {UPDATE_PHONE_CONTACTS, {"post_contacts", {Contacts<false>}}},
      {GET_INBOX, {"get_inbox"}},
      {INBOX_MESSAGE_CLAIM, {"get_inbox_claim_reward", {{"inbox_id", Text}}}},

      // Wheels, offers and games beside the table
      {GET_WHEEL, {"get_wheel_data", {{"country", Country}, {"rank", OwnRank}, {"level", OwnLevel}}}},
      {SPIN_WHEEL, {"get_spin_wheel", {{"spinsMultiplier", SpinsMultiplier}}}},
      {GET_GOLDEN_WHEEL_DATA, {"get_golden_wheel_data"}},
      {SPIN_GOLDEN_WHEEL, {"spin_golden_wheel"}},
      {VAULT, {"vault"}},
      {CLAIM_COUPON, {"claim_coupon", {{"couponId", Text}}}},
      {CONSUME_FREE_OFFER, {"claim_free_offer"}},
      {PURCHASE_STARTED, {"purchase_started"}},
      {GET_BANNERS, {"banners"}},
      {BANNERS_REFRESH, {"banners_refresh"}},
      {BANNER_VIEW, {"banner_view", {Members}}},
      {BANNER_CLAIM, {"banner_claim", {Members}}},
      {BANNER_ACTIVATE, {"banner_activate", {Members}}},
      {BET_MINI_GAME_RACE, {"get_race", {{"bet", Text}}}},
      {SEND_BTF_BETS, {"bet_on_flop_v2", {Members}}},
      {SLOT_SPIN, {"reelvane_do_spin", {{"cid", OwnId}, Members, Wallet}}},
      {GET_SLOT_CONFIG, {"get_reelvane", {{"sp_hash", SlotHash}, {"country", OwnCountry}, {"level", OwnLevel}}}},
      {DAILY_BONUS_CLAIM, {"reward_calendar_claim"}},
      {LIVE_OPS, {"live_ops", {{"country", OwnCountry}, {"m_hash", Text}}}},
      {CHIPMASTER_LEADERBOARD, {"chipmaster_leaderboard", {Members}}},
      {CHIPMASTER_STATUS,
       {"chipmaster", {{"displayName", OwnName}, {"country", OwnCountry}, {"level", OwnLevel}}}},
      {CHIPMASTER_CLAIM, {"chipmaster_claim_reward"}},
  };
  return rows;
}

}  // namespace

std::optional<GameRequest> MakeGameRequest(VSLNetworkEnum type, const Boxed& argument) {
  const auto found = Rows().find(type);
  if (found == Rows().end()) throw std::invalid_argument("There is no request " + EnumName(type));
  const auto& row = found->second;
  if (row.isPossible && !row.isPossible()) return std::nullopt;
  GameRequest request{row.event, {}};
  for (const auto& member : row.members) {
    if (member.text) {
      request.data[member.key] = member.text;
    } else if (const Json value = member.source(argument); !member.key.empty()) {
      request.data[member.key] = value;
    } else {
      for (const auto& [key, one] : value.as_object()) request.data[key] = one;
    }
  }
  return request;
}

}  // namespace Vostrel
