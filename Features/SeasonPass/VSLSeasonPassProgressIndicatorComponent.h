#pragma once

#include "Core/Base/VSLBaseMono.h"
#include "Engine/Animation/Animator.h"
#include "Engine/UI/Text.h"

namespace Vostrel {

// The number of a milestone: of one that is reached or not, with or without the pass, or the end of the season.
class VSLSeasonPassProgressIndicatorComponent : public VSLBaseMono {
 public:
  using VSLBaseMono::Init;
  void Init(std::int32_t milestoneNumber) { milestoneNumberText->text = std::to_string(milestoneNumber); }
  void SetIndicatorState(bool isPremium);
  void SetLastIndicator(bool isLast);
  void SetReachedIndicator(bool isReached);
  // Turns to the next one, with the animator's states Hide and Show.
  Routine TurnTo(std::int32_t milestoneNumber, bool isLast);
  static void Describe(Description<VSLSeasonPassProgressIndicatorComponent>& d);

 private:
  Ref<Animator> animator;
  Ref<Node> standardIndicatorHolder, freeIndicatorImage, premiumIndicatorImage, notReachedIndicatorObject, finalIndicatorImage;
  Ref<Text> milestoneNumberText;
};

}  // namespace Vostrel
