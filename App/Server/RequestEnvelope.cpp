/*
 * Builds the JSON members that go with messages to the game server. RequestEnvelope gives the
 * common ones and asks KnownPlayerId for the player; AddLoginFields adds more to an object that
 * the caller already has, for the events that IsLoginOrRegisterEvent picks out. Nothing is sent or
 * stored here: the values are read afresh on each call from the models, the preferences and the
 * platform.
 */
#include "App/Server/RequestEnvelope.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/Boot/DeviceIDManager.h"
#include "App/Boot/GlobalEnumSettings.h"
#include "App/Session/ModelsManager.h"
#include "App/Session/TemporaryIdHandler.h"
#include "Core/Helpers/Platform.h"
#include "Core/Helpers/TextHelper.h"
#include "Core/Server/VSLSocketIOHandler.h"
#include "Core/Services/VSLPermissionsService.h"
#include "Engine/Data/Format.h"
#include "Engine/Data/Preferences.h"

namespace Vostrel {
// Works before there is a connection or a player: without a socket handler `socketId` is empty,
// and without a temporary id `temp_id` is the word "none".
JsonObject RequestEnvelope() {
  const auto handler = VSLSocketIOHandler::Instance();
  JsonObject data{{"uid", TextHelper::EscapeURL(DeviceIDManager::DeviceId)},
                  {"socketId", handler ? handler->SocketID() : ""},
                  {"os", GlobalEnumSettings::GetClientOS()},
                  {"version", std::to_string(GlobalEnumSettings::Instance().GetMustUpdateVersion())},
                  {"flow_id", AnalyticsManager::flowUID()},
                  {"temp_id", TemporaryIdHandler::TryFetchTempId().value_or("none")}};
  // The same id goes under both keys. For a new player the two are left out altogether, not sent
  // empty.
  if (const auto id = KnownPlayerId(); !id.empty()) {
    data["username"] = id;
    data["cid"] = id;
  }
  return data;
}

bool IsLoginOrRegisterEvent(std::string_view eventName) {
  return eventName == "register_v2" || eventName == "login_v2" || eventName == "link_v2";
}

void AddLoginFields(std::string_view eventName, JsonObject& data) {
  // Trimming serves only the test: a code of mere blanks is left out, any other is sent as it
  // came.
  if (const auto& invite = Models().appsFlyerInviteData; invite && !Trimmed(invite->invite_code).empty()) {
    data["referralCode"] = invite->invite_code;
  }
  if (!Models().campaign_id.empty()) data["campaign_id"] = Models().campaign_id;
  // Linking an account sends no permissions, and the locale goes only with a registration.
  if (eventName != "link_v2") {
    data["camera_permission"] = VSLPermissionsService::IsCameraAllowed();
    data["mic_permission"] = VSLPermissionsService::IsMicrophoneAllowed();
  }
  if (eventName == "register_v2") data["device_locale"] = VSLGeneralUtils::GetSystemLanguage();
  data["opt_in_player_selection"] = Models().GetPlayerOptInSelection();
  data["os_version"] = VSLGeneralUtils::FetchOsVersion();
  // Hashes of the settings that the phone has cached, so that the server needn't send them again.
  data["sp_hash"] = Preferences::GetString("reelvane_data_hash");
  data["rc_hash"] = Preferences::GetString("daily_bonus_data_hash");
  data["cm_hash"] = Preferences::GetString("chipmaster_metadata_hash");
}

// An id of "0" counts as no id, just like an empty one. So if the models hold "0" and the
// preferences "4711", the result is "4711". The check of the instance lets this be called before
// ModelsManager exists.
std::string KnownPlayerId() {
  const auto id = ModelsManager::Instance() ? Models().PlayerId() : "";
  return id.empty() || id == "0" ? Preferences::GetString("playerId") : id;
}

}  // namespace Vostrel
