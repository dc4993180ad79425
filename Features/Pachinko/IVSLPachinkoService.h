#pragma once

#include "Core/Base/VSLReactiveObject.h"
#include "Core/Items/VSLItemsDataAggregated.h"
#include "Core/Services/IVSLBaseService.h"
#include "Features/Pachinko/VSLPachinkoData.h"

namespace Vostrel {

// Balls for a board full of pegs. The server decides where each one lands.
class IVSLPachinkoService : public virtual IVSLBaseService {
 public:
  // Lets the ball fall, without a recording to its end at once, until it has landed.
  using Play = std::function<Task<>(VSLPachinkoSeedKey key, std::optional<VSLPachinkoBallAnimationData> clip)>;

  // ---- For the board
  virtual bool IsBallRunning() const = 0;
  virtual void TryRunPachinko(std::int32_t buttonIndex, std::int32_t multiplier, Play play) = 0;
  virtual void CheckOutOfBallsScenario() = 0;  // offers some to who has none
  virtual const VSLPachinkoFeatureResponseBody& GetFeatureData() const = 0;
  virtual VSLReactiveObject<VSLMilestonesProgressBarData> GetPachinkoRewardProgressBar() const = 0;
  virtual VSLGeneralPanelInfoData GetPachinkoHowToGetBallsData() const = 0;
  virtual std::vector<std::int32_t> GetPachinkoDenominations() const = 0;  // that the player has balls for
  virtual VSLReactiveObject<std::int64_t> GetPachinkoBallsAmount() const = 0;
  virtual bool IsShowFtue() const = 0;

  // ---- What it gave since the board was opened
  virtual void ResetPachinkoSession() = 0;
  virtual std::shared_ptr<VSLItemsDataAggregated> GetPachinkoSessionRewardsAggregating() const = 0;
  virtual bool IsAnythingToCollect() const = 0;  // also what the client never heard of
  virtual Task<> SendCollectedRewardsUpdate() = 0;
  bool IsAwaitingRewards = false;  // the server hasn't heard yet that they were collected
  Callback<> OnGotRewards;

  virtual void OpenPachinkoScreen(std::string pageID = {}) = 0;
};

}  // namespace Vostrel
