/*
 * Shows the state of a milestone by switching nodes on and off. Each setter touches only its own
 * nodes, so they can be called in any order.
 */
#include "Features/Missions/VSLSeasonPassProgressIndicatorComponent.h"

namespace Vostrel {
namespace {

const Registered<VSLSeasonPassProgressIndicatorComponent> registered;

}  // namespace

FIELDS_OF(VSLBaseMono, VSLSeasonPassProgressIndicatorComponent, &T::standardIndicatorHolder, &T::freeIndicatorImage,
          &T::premiumIndicatorImage, &T::notReachedIndicatorObject, &T::finalIndicatorImage, &T::milestoneNumberText)

void VSLSeasonPassProgressIndicatorComponent::SetIndicatorState(bool isPremium) {
  freeIndicatorImage->SetActive(!isPremium);
  premiumIndicatorImage->SetActive(isPremium);
}

void VSLSeasonPassProgressIndicatorComponent::SetLastIndicator(bool isLast) {
  finalIndicatorImage->SetActive(isLast);
  standardIndicatorHolder->SetActive(!isLast);
}

// The flag is inverted, because the node stands for the state of not being reached.
void VSLSeasonPassProgressIndicatorComponent::SetReachedIndicator(bool isReached) { notReachedIndicatorObject->SetActive(!isReached); }

}  // namespace Vostrel
