#include "App/Session/TemporaryIdHandler.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/Boot/GeoManager.h"
#include "App/Server/GameApi.h"
#include "App/Session/AuthenticationDataService.h"
#include "App/Session/ConfigModel.h"
#include "Core/Helpers/Platform.h"
#include "Core/Server/ServerCommunicationService.h"
#include "Engine/Data/Format.h"
#include "Engine/Data/Preferences.h"
#include "Engine/Data/Serializer.h"
#include "Engine/Kits/Kits.h"
#include "Engine/Kits/Reports.h"

namespace Vostrel {
namespace {

constexpr std::string_view TEMP_ID_PREF_KEY = "TEMP_ID_STORAGE";
constexpr std::size_t TEMP_ID_MIN_CHARS = 30;  // and one more; anything shorter is a complaint
constexpr double kRetryPause = 0.15;

void Save(const TemporaryId& id) { Preferences::SetString(TEMP_ID_PREF_KEY, FieldNameJson().Text(id)); }

Task<> Fetch(float timeout) {
  auto about = GameApi::DeviceId();
  about[std::string(ConfigModel::PARAMETER_KEY_APPSFLYERID)] = Kits::Attribution().InstallId();
  about[std::string(ConfigModel::PARAMETER_KEY_CONNECTIONTYPE)] = VSLGeneralUtils::GetConnectionType();
  const auto& carrier = GeoManager::Instance()->GeoData.isp;
  if (!carrier.empty()) about[std::string(ConfigModel::PARAMETER_KEY_CARRIER)] = carrier;
  const auto before = Preferences::GetString(TEMP_ID_PREF_KEY);
  const auto asking = GameApi::Get("init", {about, timeout});
  const auto id = co_await asking;
  if (!id || id->size() <= TEMP_ID_MIN_CHARS) co_return;
  // The sign-in screen may have got a newer one meanwhile.
  if (Preferences::GetString(TEMP_ID_PREF_KEY) == before) Save({*id});
}

}  // namespace

std::optional<TemporaryId> TemporaryIdHandler::TryLoadTemporaryId() {
  TemporaryId stored;
  Guarded([&] { FieldNameJson().Read(Preferences::GetString(TEMP_ID_PREF_KEY), stored); });
  return stored.temp_id.empty() ? std::nullopt : std::optional(stored);
}

std::optional<std::string> TemporaryIdHandler::TryFetchTempId() {
  const auto stored = TryLoadTemporaryId();
  return stored ? std::optional(stored->temp_id) : std::nullopt;
}

Task<> TemporaryIdHandler::RequestTempId(float timeout) {
  auto fetching = Fetch(timeout);
  while (!TryFetchTempId()) {
    co_await fetching;
    if (TryFetchTempId()) break;
    co_await Seconds(kRetryPause);
    fetching = Fetch(timeout);
  }
}

Task<TemporaryIdHandler::Answer> TemporaryIdHandler::LoadTemporaryIdAsync(bool forceSendToServer,
                                                                          bool enableTimeout) {
  if (const auto stored = TryLoadTemporaryId(); stored && !forceSendToServer) co_return Answer{stored, {}};
  const TaskSource<Answer> answer;
  const auto message = std::make_shared<VSLServerMessage<TemporaryId>>(
      "user_init",
      [answer](const TemporaryId& id) {
        Save(id);
        AnalyticsManager::LogEvent(VSLEventNames::temporary_cid_created, {{VSLDataKey::temp_id, Boxed(id.temp_id)}});
        answer.Complete(Answer{id, {}});
      },
      [answer](const VSLServerMessageError& error) { answer.Complete(Answer{std::nullopt, error}); }, false);
  const auto add = [&](std::string_view name, const std::string& value) {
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
  ServerCommunicationService::Instance()->SendMessage(message, enableTimeout);
  const auto answered = answer.Get();
  co_return co_await answered;
}

}  // namespace Vostrel
