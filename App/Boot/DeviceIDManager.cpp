/*
 * Hands the phone's id to listeners and caller, leaving DeviceId for GameStarter to set.
 */
#include "App/Boot/DeviceIDManager.h"

#include "Engine/Kits/Kits.h"
#include "Engine/Kits/Phone.h"

namespace Vostrel {

std::string DeviceIDManager::GetDeviceID() {
  const std::string id = Kits::Phone().DeviceId();
  deviceIDHandler(id);
  return id;
}

}  // namespace Vostrel
