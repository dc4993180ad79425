/*
 * Gets a temporary id from the server and keeps it in the preferences. Fetch returns nothing: it
 * stores the id, and TryFetchTempId reads it back from there. RequestTempId repeats the fetch
 * until that entry can be read.
 */
#include "Dravik/Scripts/TemporaryIdHandler.h"

#include "Core/GeneralUtils/Platform.h"
#include "Dravik/Scripts/GeoManager.h"
#include "Dravik/Scripts/Models/ConfigModel.h"
#include "Dravik/Scripts/Network/GameApi.h"
#include "Engine/Data/Preferences.h"
#include "Engine/Data/Serializer.h"
#include "Engine/Kits/Kits.h"
#include "Engine/Kits/Reports.h"

namespace Vostrel {
namespace {

constexpr std::string_view TEMP_ID_PREF_KEY = "TEMP_ID_STORAGE";
constexpr std::size_t TEMP_ID_MIN_CHARS = 30;  // and one more; anything shorter is a complaint
constexpr double kRetryPause = 0.15;

struct Storage {
  std::string temp_id;
  std::int32_t registration_flow_type = 0;
  static void Describe(Description<Storage>& d) { d.Fields<&Storage::temp_id, &Storage::registration_flow_type>(); }
};

Task<> Fetch(float timeout) {
  auto about = GameApi::DeviceId();
  about[std::string(ConfigModel::PARAMETER_KEY_APPSFLYERID)] = Kits::Attribution().InstallId();
  about[std::string(ConfigModel::PARAMETER_KEY_CONNECTIONTYPE)] = VSLGeneralUtils::GetConnectionType();
  const auto& carrier = GeoManager::Instance()->GeoData.isp;
  if (!carrier.empty()) about[std::string(ConfigModel::PARAMETER_KEY_CARRIER)] = carrier;
  const auto asking = GameApi::Get("init", {about, timeout});
  const auto id = co_await asking;
  // An answer of 30 characters is dropped, one of 31 is kept.
  if (!id || id->size() <= TEMP_ID_MIN_CHARS) co_return;
  Preferences::SetString(TEMP_ID_PREF_KEY, FieldNameJson().Text(Storage{*id}));
}

}  // namespace

std::optional<std::string> TemporaryIdHandler::TryFetchTempId() {
  Storage stored;
  Guarded([&] { FieldNameJson().Read(Preferences::GetString(TEMP_ID_PREF_KEY), stored); });
  // temp_id starts empty, so a read that sets nothing counts as having no id.
  return stored.temp_id.empty() ? std::nullopt : std::optional(stored.temp_id);
}

Task<> TemporaryIdHandler::RequestTempId(float timeout) {
  // Begun before the first check, so a phone with a stored id still asks for a new one.
  auto fetching = Fetch(timeout);
  while (!TryFetchTempId()) {
    co_await fetching;
    if (TryFetchTempId()) break;
    // Keeps quick failures from becoming a tight loop of requests, as the number of tries has no
    // limit.
    co_await Seconds(kRetryPause);
    fetching = Fetch(timeout);
  }
}

}  // namespace Vostrel
