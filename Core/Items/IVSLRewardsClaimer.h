#pragma once

#include "Core/Services/IVSLBaseService.h"

namespace Vostrel {

// A service whose rewards are shown as collected before the server has heard of that. Whoever wants to use such a reward
// at once, like a pack of cards that opens, waits for it.
class IVSLRewardsClaimer : public virtual IVSLBaseService {
 public:
  bool IsAwaitingRewards = false;  // the claim is on its way to the server
};

}  // namespace Vostrel
