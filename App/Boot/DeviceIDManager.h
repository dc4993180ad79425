#pragma once

#include "Core/Base/Vostrel.h"

namespace Vostrel {

// What the server knows this phone by.
class DeviceIDManager {
 public:
  static constexpr const char* DeviceType = "Handheld";
  static inline std::string DeviceId;  // empty until the boot has stored it

  // Reads the id from the phone and tells the listeners.
  static std::string GetDeviceID();
  static inline Callback<const std::string&> deviceIDHandler;
};

}  // namespace Vostrel
