#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Assets/Asset.h"

namespace Vostrel {

// Texts, animation states and timings of the chip master's views, from its bundle.
class VslChipmasterLocalSettings : public Asset {
 public:
  // ---- To join; {0} is an amount
  std::string BuyInContentText, EarnedCoinsText, BuyInButtonJoinGameText, BuyInButtonOkText;

  // ---- The ranking
  std::string CtaCollectText, CtaContinueText, ZeroRewardText, TimerFinishedText;
  std::int64_t ThresholdToShowEmptyValue = -1;  // amounts up to this one are told by ZeroRewardText
  std::vector<Ref<Sprite>> RankSprites;         // medals, from the first rank
  std::string LeaderboardDownloadFailTitleText = "Connection Failed", LeaderboardDownloadFailMessageText = "Please try again",
              LeaderboardDownloadFailButtonText = "Ok";
  std::int32_t LeaderboardDownloadRetryTimes = 3;
  float LeaderboardDownloadRetryDelay = 1;  // seconds

  // ---- The icon
  std::string IconChipGainPrefix, IconChipLosePrefix;
  std::int32_t DecimalPointsEarnedAmount = 0;
  std::string AnimationChipJumping = "chip jumping", AnimationPositionUp = "position_up", AnimationPositionDown = "position_down",
              AnimationTrophyAppear = "trophy appering", AnimationIdle = "Idle";

  float PrizeAnimationDuration = 0;   // seconds, for a prize of experience
  float PositionRequestTimeout = 30;  // seconds

  static void Describe(Description<VslChipmasterLocalSettings>& d);
};

}  // namespace Vostrel
