/*
 * Gets the id of a phone without an account, and keeps it as JSON under one preference that the
 * whole code shares. There are two ways to it: RequestTempId asks over HTTP during the boot and
 * tries again for a while, and LoadTemporaryIdAsync sends a message over the game's connection.
 * Both store a new id before their caller goes on, so TryLoadTemporaryId finds it from then on.
 */
#include "App/Session/TemporaryIdHandler.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/Boot/GeoManager.h"
#include "App/Server/GameApi.h"
#include "App/Session/AuthenticationDataService.h"
#include "App/Session/ConfigModel.h"
#include "Core/Helpers/GrowingPause.h"
#include "Core/Helpers/Platform.h"
#include "Core/Server/ServerCommunicationService.h"
#include "Engine/Data/Format.h"
#include "Engine/Data/Preferences.h"
#include "Engine/Data/Serializer.h"
#include "Engine/Kits/Kits.h"
#include "Engine/Kits/Phone.h"
#include "Engine/Kits/Reports.h"

namespace Vostrel {
namespace {

constexpr std::string_view TEMP_ID_PREF_KEY = "TEMP_ID_STORAGE";
constexpr std::size_t TEMP_ID_MIN_CHARS = 30;  // an id is longer than this
constexpr double kLongestForBoot = 10;

// The whole answer is the id, so it has to be told from an error's text and from the login page of a network.
bool IsId(std::string_view text) {
  // At least 31 characters, none of them a space or control character. The parameter is an
  // unsigned char because isgraph is undefined for negative values.
  return text.size() > TEMP_ID_MIN_CHARS && std::ranges::all_of(text, [](unsigned char c) { return std::isgraph(c); }) &&
         text.find_first_of("<{\"") == text.npos;
}

void Save(const TemporaryId& id) { Preferences::SetString(TEMP_ID_PREF_KEY, FieldNameJson().Text(id)); }

Task<> Fetch(float timeout) {
  auto about = GameApi::DeviceId();
  about[std::string(ConfigModel::PARAMETER_KEY_APPSFLYERID)] = Kits::Attribution().InstallId();
  about[std::string(ConfigModel::PARAMETER_KEY_CONNECTIONTYPE)] = VSLGeneralUtils::GetConnectionType();
  about[std::string(ConfigModel::PARAMETER_KEY_DEVICENAME)] = Kits::Phone().DeviceModel();
  const auto& carrier = GeoManager::Instance()->GeoData.isp;
  if (!carrier.empty()) about[std::string(ConfigModel::PARAMETER_KEY_CARRIER)] = carrier;
  // Remembered before the wait, as the raw text, to notice afterwards whether someone else has
  // saved in the meantime.
  const auto before = Preferences::GetString(TEMP_ID_PREF_KEY);
  const auto answer = co_await GameApi::Get("init", {about, timeout});
  const std::string id(Trimmed(answer.value_or("")));
  // A failed request becomes an empty text, which is no id either, so the stored one stays as it
  // was.
  if (!IsId(id)) co_return;
  // The sign-in screen may have got a newer one meanwhile.
  if (Preferences::GetString(TEMP_ID_PREF_KEY) != before) co_return;
  // This answer carries the id alone, so a registration_flow_type that is already stored has to be
  // kept.
  auto stored = TemporaryIdHandler::TryLoadTemporaryId().value_or(TemporaryId());
  stored.temp_id = id;
  Save(stored);
}

}  // namespace

FIELDS(TemporaryId, &T::temp_id, &T::registration_flow_type)

std::optional<TemporaryId> TemporaryIdHandler::TryLoadTemporaryId() {
  TemporaryId stored;
  Guarded([&] { FieldNameJson().Read(Preferences::GetString(TEMP_ID_PREF_KEY), stored); });
  // A record with a blank id counts as none, even if it has a flow type.
  return Trimmed(stored.temp_id).empty() ? std::nullopt : std::optional(stored);
}

std::optional<std::string> TemporaryIdHandler::TryFetchTempId() {
  const auto stored = TryLoadTemporaryId();
  return stored ? std::optional(stored->temp_id) : std::nullopt;
}

Task<> TemporaryIdHandler::RequestTempId(float timeout) {
  auto fetching = Fetch(timeout);
  const double end = Clock::RealTime() + kLongestForBoot;
  // With a stored id the loop isn't entered, and the request begun above goes on without being
  // awaited. The time is checked only between attempts, so a slow request or a pause can carry the
  // wait beyond 10 seconds.
  for (GrowingPause pause; !TryFetchTempId() && Clock::RealTime() < end;) {
    co_await fetching;
    // Leaves before the pause, so that success doesn't hold up the boot.
    if (TryFetchTempId()) break;
    co_await RealSeconds(pause.Next());
    fetching = Fetch(timeout);
  }
}

Task<TemporaryIdHandler::Answer> TemporaryIdHandler::LoadTemporaryIdAsync(bool forceSendToServer) {
  if (const auto stored = TryLoadTemporaryId(); stored && !forceSendToServer) co_return Answer{stored, {}};
  const TaskSource<Answer> answer;
  const auto message = std::make_shared<VSLServerMessage<TemporaryId>>(
      "user_init",
      [answer](const TemporaryId& id) {
        // A blank id, or one with the '<' of a web page, is answered as an error and never reaches
        // the preference.
        if (Trimmed(id.temp_id).empty() || id.temp_id.find('<') != std::string::npos) {
          return answer.Complete(Answer{std::nullopt, {VSLServerMessageError::NotReadable, "The server gave no id"}});
        }
        // Replaces the whole record, flow type included, unlike Fetch. It comes before Complete so
        // that the waiting caller already finds the id stored.
        Save(id);
        AnalyticsManager::LogEvent(VSLEventNames::temporary_cid_created, {{VSLDataKey::temp_id, Boxed(id.temp_id)}});
        answer.Complete(Answer{id, {}});
      },
      [answer](const VSLServerMessageError& error) { answer.Complete(Answer{std::nullopt, error}); }, FieldNameJson());
  const auto add = [&](std::string_view name, const std::string& value) {
    // Blank values are left out of the message instead of being sent empty.
    if (!Trimmed(value).empty()) message->AddParameter(name, Boxed(value));
  };
  add("appsflyerId", Kits::Attribution().InstallId());
  add("countryCode", GeoManager::Instance()->countryIPSearchCode);
  if (const auto saved = AuthenticationDataService::TryLoadCredentials()) {
    add("facebookId", saved->facebookId);
    add("appleId", saved->appleId);
    add("phoneId", saved->phoneId);
  }
  AnalyticsManager::LogEvent(VSLEventNames::request_user_init);
  ServerCommunicationService::Instance()->SendMessage(message, true);
  co_return co_await answer.Get();
}

}  // namespace Vostrel
