/*
 * Keeps a table that says, for each kind of request, which event is sent and where its data comes
 * from. GameRequests objects fill the table when they are constructed, and Make looks up a row and
 * builds the request from it. The functions in Tell are the sources that rows name; they read the
 * player, the game or the argument at the moment of the call.
 */
#include "App/Server/GameRequests.h"

#include "App/Boot/GeoManager.h"
#include "App/Server/Requests.h"
#include "App/Session/ModelsManager.h"
#include "Core/Helpers/Platform.h"
#include "Core/Services/VSLPermissionsService.h"
#include "Engine/Data/Preferences.h"
#include "Engine/Kits/Kits.h"
#include "Engine/Kits/Notifications.h"

namespace Vostrel {
namespace {

using Rows = std::map<VSLNetworkEnum, RequestRow>;
// The table is created on first use, as GameRequests objects at namespace scope may be constructed
// in any order across files.
Rows& AllRows() {
  static Rows rows;
  return rows;
}

// Before there is a player, an empty one stands in, so the sources needn't check.
const PlayerModel& Own() {
  static const PlayerModel nobody;
  const auto& player = Models().playerModel;
  return player ? *player : nobody;
}

Json DeviceToken(const Boxed& token) { return Kits::Push().HasPermission() ? Tell::Text(token) : Json(""); }
Json ReportHash(const Boxed&) { return Json(Preferences::GetString("report_user_data_hash")); }
// This gives an object rather than a value, as its row has no key. For an unknown country the
// object is empty, and the request then has no such member at all.
Json KnownCountry(const Boxed& none) {
  const auto country = Tell::Country(none);
  return country.get_string().empty() ? JsonObject() : JsonObject{{"country", country}};
}

}  // namespace

namespace Tell {
Json Text(const Boxed& argument) { return argument.IsNone() ? Json() : Json(argument.ToString()); }
Json Members(const Boxed& argument) { return JsonSerializer().Write(argument); }
Json OwnId(const Boxed&) { return Json(Own().playerId); }
Json OwnName(const Boxed&) { return Json(Own().playerDisplay); }
Json OwnAvatar(const Boxed&) { return Json(Own().playerAvatar); }
Json OwnRank(const Boxed&) { return Json(Own().playerRank); }
Json OwnLevel(const Boxed&) { return Own().playerLevel; }
Json OwnCountry(const Boxed&) { return Json(Own().country); }
Json Country(const Boxed&) { return Json(GeoManager::Instance()->countryCode); }
Json GameId(const Boxed&) { return Models().curGameId; }
Json GameIdText(const Boxed&) { return Json(std::to_string(Models().curGameId)); }
Json Camera(const Boxed&) { return VSLPermissionsService::IsCameraAllowed(); }
Json Microphone(const Boxed&) { return VSLPermissionsService::IsMicrophoneAllowed(); }
}  // namespace Tell

// insert keeps the row that is already there, so a second one for the same type is ignored.
GameRequests::GameRequests(std::initializer_list<std::pair<const VSLNetworkEnum, RequestRow>> requests) { AllRows().insert(requests); }

// A type without a row is a programming error and throws; a row whose condition isn't met gives
// nothing.
std::optional<GameRequest> GameRequests::Make(VSLNetworkEnum type, const Boxed& argument) {
  const auto found = AllRows().find(type);
  if (found == AllRows().end()) throw std::invalid_argument("There is no request " + EnumName(type));
  const auto& row = found->second;
  if (row.isPossible && !row.isPossible()) return std::nullopt;
  GameRequest request{row.event, {}, row.onSent};
  // A member is a fixed text, a source with a key, or a source without one, whose object is spread
  // into the data. PROFILE with the argument "42" gives {"friend": "42"}.
  for (const auto& member : row.members) {
    if (member.text) {
      request.data[member.key] = member.text;
    } else if (const Json value = member.source(argument); !member.key.empty()) {
      request.data[member.key] = value;
    } else {
      // A key that is already there is overwritten, so the order in the row matters. A source
      // without a key must give an object, else as_object throws.
      for (const auto& [key, one] : value.as_object()) request.data[key] = one;
    }
  }
  return request;
}

namespace {

using enum VSLNetworkEnum;

// Logins, name changes and purchases are messages (VSLServerMessage) and therefore missing here.
const GameRequests requests{
    {CONFIG, {"get_config", {KnownCountry, {"rp_hash", ReportHash}}}},
    {LOGOUT, {"get_loginOut"}},
    {GET_MAINTENANCE, {"get_maintenance"}},
    {UPDATE_DEVICE_TOKEN, {"update_device_token", {{"deviceToken", DeviceToken}}}},
    {CONVERSION_DATA, {"conversion_data", {Tell::Record<ConversionDataRequest>}}},
    {PROFILE, {"get_profile", {{"friend", Tell::Text}}}},
    {CHANGE_COUNTRY, {"get_change_country", {{"country", Tell::Text}}}},
    {GET_BALANCE, {"get_balance"}},
    {SET_PLAYER_ATTRIBUTES, {"set_player_attribute", {{"cid", Tell::OwnId}, Tell::Members}}},
    {FTUE_STATE_COMPLETE, {"ftue_stage_complete", {{"stage", Tell::Text}}}},
};

}  // namespace
}  // namespace Vostrel
