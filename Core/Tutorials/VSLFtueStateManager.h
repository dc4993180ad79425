#pragma once

#include "Core/Base/Vostrel.h"

namespace Vostrel {

// How far the player is in the features' tutorials. The server keeps it.
class VSLFtueStateManager {
 public:
  // Sends the steps that features raise on the bus to the server from now on. Every other call does this too.
  static void Listen();

  // Whether any of these steps is done.
  static bool HasFlag(const std::string& feature, std::int32_t bits);
  // A feature's tutorial step; false, and the step is -1, when nothing is known of the feature.
  static bool GetFtueStateByFeature(const std::string& feature, std::int32_t& step);
  static void RequestFTUEStateUpdate(const std::string& feature, std::int32_t changeFTUEState);
};

}  // namespace Vostrel
