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
  // The event doesn't end while the returned subscription lives.
  [[nodiscard]] virtual Subscription Hold() = 0;
  virtual void PlaySound(ElevatorSoundEvent sound) = 0;
  Callback<> OnTableProgressAction;  // the bar at the table has news

  // ---- The ride. Each of these requests is sent once. It tells whether the server carried it out, also when the answer
  // was lost; a refusal has been shown to the player by then.
  virtual Task<bool> StartPlay() = 0;  // pays the fee, for a new ride or to go on after a loss
  virtual Task<bool> SendGuessRequest() = 0;
  virtual Task<bool> SendQuitRequest() = 0;
  virtual bool IsAsking() const = 0;  // one of them waits for the server
  // Lets the prizes of the last ride fly from there to their counters, once.
  virtual void ClaimPrizes(Vector3 from) = 0;

  // ---- Its popups
  virtual void OnIconClick() = 0;
  virtual void ShowElevatorPopupFromBanner() = 0;
  virtual void ShowTokensInfoDialog() = 0;  // how tokens are won and what they are for
};

}  // namespace Vostrel
