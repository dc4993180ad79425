/*
 * Fills in and animates the pieces of the season's track: prizes, bar parts, milestone steps and
 * the mystery boxes. A step's Init hands the milestone's two reward lists to its prize components
 * and resets its indicator. Prize states, locks and fills are set by separate calls, so Init alone
 * doesn't show how far the player is.
 */
#include "Features/SeasonPass/SeasonPassSteps.h"

#include "Core/Helpers/AnimationUtilities.h"

namespace Vostrel {
namespace {

const Registered<VSLSeasonPassRewardComponent, SeasonBarPart, VSLSeasonPassRewardStepComponent, VSLSeasonPassMysteryStepComponent>
    registered;

}  // namespace

// ---- A prize

void VSLSeasonPassRewardComponent::Describe(Description<VSLSeasonPassRewardComponent>& d) {
  using T = VSLSeasonPassRewardComponent;
  d.Base<VSLBaseMono>().Fields<&T::content, &T::suitcaseIcon, &T::lockImage, &T::currencyView, &T::animator, &T::lockAnimator>();
  d.Methods<&T::OnToolTipButtonClicked>();
}

// The number of rewards picks the look: none hides the content, one goes to the currency view, and
// two or more show the suitcase instead. With three rewards the currency view is switched off and
// not filled.
void VSLSeasonPassRewardComponent::Init(std::vector<VSLItemBaseData> rewards) {
  VSLBaseMono::Init();
  _rewards = std::move(rewards);
  content->SetActive(!_rewards.empty());
  suitcaseIcon->SetActive(_rewards.size() > 1);
  currencyView->GetNode().SetActive(_rewards.size() == 1);
  if (_rewards.size() == 1) currencyView->Init(_rewards.front());
}

void VSLSeasonPassRewardComponent::SetState(SeasonPrizeState state, bool animate) {
  // The exchange stores the new state and returns the old one, so repeating a state doesn't
  // restart its animation. A new component is already Ahead, and setting that plays nothing.
  if (std::exchange(_state, state) != state) animator->Play(EnumName(state), animate ? 0 : 1);
}

Routine VSLSeasonPassRewardComponent::UnlockReward() {
  co_await PlayState(lockAnimator, "Unlock");
  // The lock goes only after the animation has been awaited; hiding it first would take it away at
  // once.
  SetLockActive(false);
}

// ---- The bar

FIELDS_OF(Component, SeasonBarPart, &T::standardFill, &T::premiumFill)

void SeasonBarPart::Show(float standard, float premium) {
  standardFill->fillAmount = std::clamp(standard, 0.f, 1.f);
  premiumFill->fillAmount = std::clamp(premium, 0.f, 1.f);
}

// ---- Steps

FIELDS_OF(VSLBaseMono, VSLSeasonPassRewardStepComponent, &T::standardReward, &T::premiumReward, &T::stepIndicator, &T::highlighter,
          &T::startIcon, &T::animator)

void VSLSeasonPassRewardStepComponent::Init(const VSLSeasonPassMilestoneData& milestone, std::int32_t number) {
  VSLBaseMono::Init();
  standardReward->Init(milestone.free_rewards);
  premiumReward->Init(milestone.premium_rewards);
  stepIndicator->Init(number);
  // Init makes the step an ordinary one, so SetLastIndicator(true) has to come after it.
  stepIndicator->SetLastIndicator(false);
  startIcon->SetActive(number == 0);
}

void VSLSeasonPassRewardStepComponent::SetReached(bool isReached, bool animate) {
  stepIndicator->SetReachedIndicator(isReached);
  // No earlier value is remembered here: each call with both flags set fires the trigger again.
  if (isReached && animate) animator->SetTrigger("Play");
}

void VSLSeasonPassMysteryStepComponent::Describe(Description<VSLSeasonPassMysteryStepComponent>& d) {
  using T = VSLSeasonPassMysteryStepComponent;
  d.Base<VSLBaseMono>().Fields<&T::freeRewardAnimator, &T::premiumRewardAnimator, &T::lockImage>().Methods<&T::OnToolTipButtonClicked>();
}

void VSLSeasonPassMysteryStepComponent::SetReached(bool isNext, bool isOpen, bool hasPass) {
  freeRewardAnimator->SetBool("IsNext", isNext);
  freeRewardAnimator->SetBool("IsOpen", isOpen);
  // Without the pass a box that is next sets IsNext on the free animator only, and the lock stays
  // on.
  premiumRewardAnimator->SetBool("IsNext", isNext && hasPass);
  premiumRewardAnimator->SetBool("IsOpen", isOpen && hasPass);
  lockImage->SetActive(!hasPass);
}

}  // namespace Vostrel
