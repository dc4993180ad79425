#pragma once

#include <optional>

#include "Core/Vostrel.h"
#include "Engine/Loop/Task.h"

namespace Vostrel {

// The id by which the server knows a phone that has no account yet.
class TemporaryIdHandler {
 public:
  // None until the server has given one.
  static std::optional<std::string> TryFetchTempId();
  // Ends when there is one. A phone that has one already doesn't wait for the new one.
  static Task<> RequestTempId(float timeout);
};

}  // namespace Vostrel
