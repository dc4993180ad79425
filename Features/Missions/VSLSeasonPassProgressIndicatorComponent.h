#pragma once

#include "Core/Base/VSLBaseMono.h"
#include "Engine/UI/Text.h"

namespace Vostrel {

// The disc with a milestone's number: gold with the pass, dimmed until it is reached, a box after the last milestone.
class VSLSeasonPassProgressIndicatorComponent : public VSLBaseMono {
 public:
  using VSLBaseMono::Init;
  void Init(std::int32_t milestoneNumber) { milestoneNumberText->text = std::to_string(milestoneNumber); }
  void SetIndicatorState(bool isPremium);
  void SetLastIndicator(bool isLast);
  void SetReachedIndicator(bool isReached);
  static void Describe(Description<VSLSeasonPassProgressIndicatorComponent>& d);

 private:
  Ref<Node> standardIndicatorHolder, freeIndicatorImage, premiumIndicatorImage, notReachedIndicatorObject, finalIndicatorImage;
  Ref<Text> milestoneNumberText;
};

}  // namespace Vostrel
