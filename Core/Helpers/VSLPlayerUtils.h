#pragma once

#include "Core/Base/VSLLogger.h"
#include "Core/Data/IVSLPlayerState.h"

namespace Vostrel::VSLPlayerUtils {

inline bool HasPlayer() { return IVSLPlayerState::Current && !IVSLPlayerState::Current->PlayerId().empty(); }

// Before the login it is a text for logs: what goes to the server asks HasPlayer first.
inline std::string GetCID() {
  if (HasPlayer()) return IVSLPlayerState::Current->PlayerId();
  VSLLogger::LogError("No Player Model");
  return "No Player Model";
}

}  // namespace Vostrel::VSLPlayerUtils
