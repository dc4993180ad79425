/*
 * Shows a milestone's number or the mark of the season's end by switching nodes on and off, with
 * the pass, reached and last looks set independently of each other.
 */
#include "Features/SeasonPass/VSLSeasonPassProgressIndicatorComponent.h"

#include "Core/Helpers/AnimationUtilities.h"

namespace Vostrel {
namespace {

const Registered<VSLSeasonPassProgressIndicatorComponent> registered;

}  // namespace

FIELDS_OF(VSLBaseMono, VSLSeasonPassProgressIndicatorComponent, &T::animator, &T::standardIndicatorHolder,
          &T::freeIndicatorImage, &T::premiumIndicatorImage, &T::notReachedIndicatorObject, &T::finalIndicatorImage,
          &T::milestoneNumberText)

void VSLSeasonPassProgressIndicatorComponent::SetIndicatorState(bool isPremium) {
  freeIndicatorImage->SetActive(!isPremium);
  premiumIndicatorImage->SetActive(isPremium);
}

void VSLSeasonPassProgressIndicatorComponent::SetLastIndicator(bool isLast) {
  // The final image and the number's holder exclude each other, so the number isn't seen on the
  // last one.
  finalIndicatorImage->SetActive(isLast);
  standardIndicatorHolder->SetActive(!isLast);
}

void VSLSeasonPassProgressIndicatorComponent::SetReachedIndicator(bool isReached) {
  notReachedIndicatorObject->SetActive(!isReached);
}

Routine VSLSeasonPassProgressIndicatorComponent::TurnTo(std::int32_t milestoneNumber, bool isLast) {
  // The number and the look change between the two awaited animations, while the indicator is
  // hidden.
  co_await PlayState(animator, "Hide");
  Init(milestoneNumber);
  SetLastIndicator(isLast);
  co_await PlayState(animator, "Show");
}

}  // namespace Vostrel
