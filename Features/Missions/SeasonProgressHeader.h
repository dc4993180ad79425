#pragma once

#include "App/Flights/MovementData.h"
#include "Core/Items/VSLBaseItemView.h"
#include "Core/Views/VSLTimerView.h"
#include "Engine/UI/Image.h"
#include "Features/Missions/IVSLSeasonPassService.h"
#include "Features/Missions/VSLSeasonPassProgressIndicatorComponent.h"

namespace Vostrel {

// How far it is to the season's next milestone. Hidden without a season.
class SeasonProgressHeader : public VSLBaseMono {
 public:
  void Init() override;
  void RefreshPass();
  // Lets the tokens of a collected mission fly to the bar.
  Task<> Receive(std::int64_t tokens, Vector3 from);
  // Fills the bar up to what the player has now, milestone after milestone, also when he gets more on the way.
  void CatchUp();
  static void Describe(Description<SeasonProgressHeader>& d);

 private:
  Routine FollowSeason();
  Routine FillTo(std::int64_t tokens);
  void ShowGoal();
  void ShowPrize();
  void Show(std::int64_t tokens);
  void ShowTime(std::int64_t secondsLeft);

  Ref<IVSLSeasonPassService> _seasonPassService;
  Ref<VSLSeasonPassProgressIndicatorComponent> _seasonMilestoneIndicator;
  Ref<Image> _progressBarImage;
  Ref<Text> _progressBarText;
  Ref<VSLTimerView> _seasonPassTimer;
  Ref<Animator> goal;  // turns to the next milestone with its states Hide and Show
  Ref<VSLBaseItemView> nextPrize;
  Ref<Node> seasonPassCollectTarget, purchasePassButton;
  Ref<Sprite> standardBar, premiumBar;
  Ref<MovementData> tokensFlight;
  float secondsToFill = 0.45f;
  std::string formatForTokenAmount = "{0:N0} / {1:N0}";

  std::int32_t _shownMilestone = 0;
  std::int64_t _shownTokens = 0, _required = 0;
  RoutineHandle _following;
};

}  // namespace Vostrel
