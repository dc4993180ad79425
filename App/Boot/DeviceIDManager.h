#pragma once

#include "Core/Base/Vostrel.h"

namespace Vostrel {

// What the server knows this phone by.
class DeviceIDManager {
 public:
  static constexpr const char* DeviceType = "Handheld";
  static inline std::string DeviceId;  // empty until the boot has stored it

  // Asks the phone, and tells those who wait for it.
  static std::string GetDeviceID();
  static inline Callback<const std::string&> deviceIDHandler;
};

}  // namespace Vostrel
