#pragma once

#include "Core/Base/Vostrel.h"

namespace Vostrel {

// The player's last move at the table, kept until the server has answered it.
struct VSLLastGameActionRequestData {
  std::string gameAction = "bet";
  std::int64_t betAmount = 0;
  std::int32_t lastMoveRequestId = 0;  // counts the moves sent from this record
  std::int32_t handId = 0;
  std::int32_t gameNumber = 0;

  static void Describe(Description<VSLLastGameActionRequestData>& d);
};

}  // namespace Vostrel
