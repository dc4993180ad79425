#pragma once

#include "Core/Base/VSLLogger.h"
#include "Core/Data/IVSLPlayerState.h"

namespace Vostrel::VSLPlayerUtils {

inline bool HasPlayer() { return IVSLPlayerState::Current && !IVSLPlayerState::Current->PlayerId().empty(); }

// The player's id. Before the login it is a placeholder for logs, so requests must check HasPlayer first.
inline std::string GetCID() {
  if (HasPlayer()) return IVSLPlayerState::Current->PlayerId();
  VSLLogger::LogError("No Player Model");
  return "No Player Model";
}

}  // namespace Vostrel::VSLPlayerUtils
