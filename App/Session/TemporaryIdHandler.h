#pragma once

#include <optional>

#include "Core/Server/VSLServerMessage.h"
#include "Engine/Loop/Task.h"

namespace Vostrel {

// The id by which the server knows a phone that has no account yet, and how it wants new players to sign up there.
struct TemporaryId {
  std::string temp_id;
  std::int32_t registration_flow_type = 0;  // 0 when it isn't known
  static void Describe(Description<TemporaryId>& d);
};

class TemporaryIdHandler {
 public:
  // The id from an earlier run; none until the server has given one.
  static std::optional<TemporaryId> TryLoadTemporaryId();
  static std::optional<std::string> TryFetchTempId();
  // Over HTTP, for the boot: ends when there is one, or after a while without. A phone that has one already doesn't
  // wait for the new one.
  static Task<> RequestTempId(float timeout);

  struct Answer {
    std::optional<TemporaryId> id;
    VSLServerMessageError error;  // why there is none
  };
  // Gives the stored id, or asks for one over the game's connection if there is none or `forceSendToServer`.
  static Task<Answer> LoadTemporaryIdAsync(bool forceSendToServer = false);
};

}  // namespace Vostrel
