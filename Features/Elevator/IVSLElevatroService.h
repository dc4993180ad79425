#pragma once

#include "Core/Services/IVSLBaseService.h"
#include "Features/Elevator/VSLElevatorData.h"

namespace Vostrel {

// The elevator: on each floor the player opens a door and wins, or meets the ghost that takes all of it.
class IVSLElevatroService : public virtual IVSLBaseService {
 public:
  // ---- For its views
  virtual Ref<VSLElevatorData> GetData() const = 0;  // none when the elevator doesn't run
  virtual DateTime EndTimeUtc() const = 0;
  // Until the result is gone, the event doesn't end.
  [[nodiscard]] virtual Subscription Hold() = 0;
  virtual void PlaySound(ElevatorSoundEvent sound) = 0;
  Callback<> OnTableProgressAction;  // the bar at the table has news

  // ---- The ride. Each asks the server once and tells whether it has happened, also when the answer was lost; why not,
  // the player has been told by then.
  virtual Task<bool> StartPlay() = 0;  // pays the fee, for a new ride or to go on after a loss
  virtual Task<bool> SendGuessRequest() = 0;
  virtual Task<bool> SendQuitRequest() = 0;
  // Credits what the last ride has brought, once. The icons start from there.
  virtual void ClaimPrizes(Vector3 from) = 0;

  // ---- Its popups
  virtual void OnIconClick() = 0;
  virtual void ShowElevatorPopupFromBanner() = 0;
  virtual void ShowTokensInfoDialog() = 0;  // how tokens are won and what they are for
};

}  // namespace Vostrel
