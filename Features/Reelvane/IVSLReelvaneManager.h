#pragma once

#include "Core/Services/IVSLBaseService.h"

namespace Vostrel {

// The slot machine at the tables.
class IVSLReelvaneManager : public virtual IVSLBaseService {
 public:
  virtual void Initialize() = 0;  // takes up new settings
  // False outside a table, without its content, or while the machine is switched off.
  virtual bool ShowSlotDialog() = 0;
  // Closes the machine, as for the player's turn; a spin that is under way is settled.
  virtual void CloseSlotDialog() = 0;

  // The player has chosen "Auto open", hasn't closed the machine since his last turn, and nothing else is open.
  virtual bool OpensByItself() const = 0;
  virtual void ForgetClosedByHand() = 0;
};

}  // namespace Vostrel
