/*
 * Ties each switch of the settings to its id through one table of member pointers, so that saving
 * by id needs no branch for each switch.
 */
#include "App/Session/SettingsModel.h"

namespace Vostrel {

std::span<const SettingsModel::Toggle> SettingsModel::Toggles() {
  using T = SettingsModel;
  // The ids are preference keys too, so respelling one would lose what players have saved under
  // it.
  static constexpr std::array toggles{Toggle{"MUSIC_SETTINGS", &T::musicEnabled}, Toggle{"SOUND_FX_SETTINGS", &T::soundFxEnabled},
                                      Toggle{"VIBRATE_SEETINGS", &T::vibrationEnabled},
                                      Toggle{"AUTO_REBUY_SEETINGS", &T::autoRebuyEnabled}};
  return toggles;
}

void SettingsModel::SaveToggleDataById(std::string_view id, bool isOn) {
  for (const auto& toggle : Toggles()) {
    if (toggle.id == id) this->*toggle.enabled = isOn;
  }
}

}  // namespace Vostrel
