#pragma once

#include "Core/Base/Vostrel.h"

namespace Vostrel {

// What the player switched on in the settings.
struct SettingsModel {
  struct Toggle {
    std::string_view id;  // also its preference
    bool SettingsModel::* enabled;
  };

  bool musicEnabled = true, soundFxEnabled = true, vibrationEnabled = false, autoRebuyEnabled = true;

  static std::span<const Toggle> Toggles();
  // An unknown id changes nothing.
  void SaveToggleDataById(std::string_view id, bool isOn);
};

}  // namespace Vostrel
