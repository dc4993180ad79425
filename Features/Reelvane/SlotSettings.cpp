/*
 * Holds the slot machine's state and settings, and stores the settings in the preferences for the
 * next time. The login and the "reelvane" push both lead to OnNews, which gives the news to Take
 * and then lets the manager load or close the machine.
 */
#include "Features/Reelvane/SlotSettings.h"

#include "App/Session/LoginPart.h"
#include "Core/Server/ServerPush.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Data/Preferences.h"
#include "Features/Reelvane/IVSLReelvaneManager.h"

namespace Vostrel {
namespace {

constexpr std::string_view slotHashKey = "reelvane_data_hash";

SlotConfiguration current;
ConfigData config;

// The part of a login's answer that has the machine. Without it there is none, whatever the last player had.
struct LobbyWithSlots {
  SlotConfiguration reelvane;
  static void Describe(Description<LobbyWithSlots>& d) { d.Fields<&LobbyWithSlots::reelvane>(); }
};

void OnNews(const SlotConfiguration& configuration) {
  if (configuration.IsError()) return;
  SlotSettings::Take(configuration);
  // Has to follow Take, because Initialize reads the settings that were just taken.
  if (const auto slots = FindService<IVSLReelvaneManager>()) slots->Initialize();
}
const ServerPushes pushes{{"reelvane", Push<OnNews>}};
const LoginPart<LobbyWithSlots> part{"lobby_data", [](const LobbyWithSlots& lobby) { OnNews(lobby.reelvane); }};

}  // namespace

const SlotConfiguration& SlotSettings::Current() { return current; }
const ConfigData& SlotSettings::Config() { return config; }

void SlotSettings::Take(const SlotConfiguration& configuration) {
  current = configuration;
  if (!current.enabled) return;
  // Read before the key is overwritten, as the old settings lie under the old hash.
  const auto savedHash = Hash();
  if (current.config_data && !current.config_data->hash.empty()) {
    // Deleting comes before writing: if the hash hasn't changed, the reverse order would remove
    // the new settings.
    if (!savedHash.empty()) Preferences::DeleteKey(savedHash);
    Preferences::SetString(slotHashKey, current.config_data->hash);
    Preferences::SetString(current.config_data->hash, FieldNameJson().Text(*current.config_data));
    Preferences::Save();
  } else {
    const auto saved = savedHash.empty() ? "" : Preferences::GetString(savedHash);
    // Without new settings the stored ones are used. If they are missing or can't be read, the
    // machine is switched off.
    current.enabled = !saved.empty() && Guarded([&] { current.config_data = FieldNameJson().Read<ConfigData>(saved); });
  }
  if (current.enabled) config = *current.config_data;
}

// Also creates user_data when the settings came without it.
void SlotSettings::TakeSpin(std::int32_t freeSpinsLeft, std::int64_t win) { current.user_data = {freeSpinsLeft, win}; }

std::string SlotSettings::Hash() { return Preferences::GetString(slotHashKey); }

}  // namespace Vostrel
