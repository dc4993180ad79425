/*
 * Ties the chip master's settings asset to the engine: a static registration makes the type known,
 * and one field list names each of the class's data members in the header's order. A member left
 * out of the list would keep its default.
 */
#include "Features/ChipMaster/VslChipmasterLocalSettings.h"

namespace Vostrel {
namespace {

const Registered<VslChipmasterLocalSettings> registered;

}  // namespace

FIELDS_OF(Asset, VslChipmasterLocalSettings, &T::BuyInContentText, &T::EarnedCoinsText, &T::BuyInButtonJoinGameText, &T::BuyInButtonOkText,
          &T::CtaCollectText, &T::CtaContinueText, &T::ZeroRewardText, &T::TimerFinishedText, &T::ThresholdToShowEmptyValue,
          &T::RankSprites, &T::LeaderboardDownloadFailTitleText, &T::LeaderboardDownloadFailMessageText,
          &T::LeaderboardDownloadFailButtonText, &T::LeaderboardDownloadRetryTimes, &T::LeaderboardDownloadRetryDelay,
          &T::IconChipGainPrefix, &T::IconChipLosePrefix, &T::DecimalPointsEarnedAmount, &T::AnimationChipJumping, &T::AnimationPositionUp,
          &T::AnimationPositionDown, &T::AnimationTrophyAppear, &T::AnimationIdle, &T::PrizeAnimationDuration, &T::PositionRequestTimeout)

}  // namespace Vostrel
