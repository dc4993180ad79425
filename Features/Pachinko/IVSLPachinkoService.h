#pragma once

#include "Core/Base/VSLReactiveObject.h"
#include "Core/Items/IVSLRewardsClaimer.h"
#include "Core/Items/VSLItemsDataAggregated.h"
#include "Features/Pachinko/VSLPachinkoData.h"

namespace Vostrel {

// Balls for a board full of pegs. The server decides where each one lands.
class IVSLPachinkoService : public IVSLRewardsClaimer {
 public:
  // Lets the ball fall, and ends when it has landed: without a clip at once. The server may refuse the drop meanwhile.
  using Play = std::function<Task<>(VSLPachinkoSeedKey key, std::optional<VSLPachinkoBallAnimationData> clip, Task<bool> isGranted)>;

  // ---- For the board
  virtual bool IsBallRunning() const = 0;
  virtual void TryRunPachinko(std::int32_t buttonIndex, std::int32_t multiplier, Play play) = 0;
  virtual void CheckOutOfBallsScenario() = 0;  // offers balls to a player who has none
  virtual const VSLPachinkoFeatureResponseBody& GetFeatureData() const = 0;
  Callback<> OnFeatureDataFetched;  // the state was read anew, as after a failed drop
  virtual VSLReactiveObject<VSLMilestonesProgressBarData> GetPachinkoRewardProgressBar() const = 0;
  virtual VSLGeneralPanelInfoData GetPachinkoHowToGetBallsData() const = 0;
  virtual std::vector<std::int32_t> GetPachinkoDenominations() const = 0;  // the multipliers that his balls allow
  virtual VSLReactiveObject<std::int64_t> GetPachinkoBallsAmount() const = 0;
  virtual bool IsShowFtue() const = 0;

  // ---- What was won since the board was opened
  virtual void ResetPachinkoSession() = 0;
  virtual std::shared_ptr<VSLItemsDataAggregated> GetPachinkoSessionRewardsAggregating() const = 0;
  virtual bool IsAnythingToCollect() const = 0;  // also the prize of a drop whose answer was lost
  virtual Task<> SendCollectedRewardsUpdate() = 0;
  Callback<> OnGotRewards;  // the claim was answered, or has failed

  virtual void OpenPachinkoScreen(std::string pageID = {}) = 0;
};

}  // namespace Vostrel
