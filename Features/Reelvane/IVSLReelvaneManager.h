#pragma once

#include "Core/Services/IVSLBaseService.h"

namespace Vostrel {

// The slot machine at the tables. Without it nobody offers one.
class IVSLReelvaneManager : public virtual IVSLBaseService {
 public:
  virtual void Initialize() = 0;  // there are new settings
  // False where there is none to be had.
  virtual bool ShowSlotDialog() = 0;
  // For the player's turn: it is gone at once, and a spin that is under way is settled.
  virtual void CloseSlotDialog() = 0;

  // The player likes to have it open while he waits, and hasn't sent it away since his last turn.
  virtual bool OpensByItself() const = 0;
  virtual void ForgetClosedByHand() = 0;
};

}  // namespace Vostrel
