#pragma once

#include "Core/Items/VSLBaseItemView.h"
#include "Features/Missions/VSLSeasonPassProgressIndicatorComponent.h"
#include "Features/SeasonPass/VSLSeasonPassModel.h"

// What the season's track is made of.
namespace Vostrel {

// States of a prize's animator.
ENUMERATION(SeasonPrizeState, Ahead, Waiting, Collected)

// A milestone's free or premium prize. Several rewards are shown as one parcel, whose tooltip lists them.
class VSLSeasonPassRewardComponent : public VSLBaseMono {
 public:
  using VSLBaseMono::Init;
  void Init(std::vector<VSLItemBaseData> rewards);
  void SetState(SeasonPrizeState state, bool animate);
  void SetLockActive(bool isLocked) { lockImage->SetActive(isLocked); }
  Routine UnlockReward();
  const std::vector<VSLItemBaseData>& Rewards() const { return _rewards; }

  Callback<VSLSeasonPassRewardComponent&> Pressed;
  static void Describe(Description<VSLSeasonPassRewardComponent>& d);

 private:
  void OnToolTipButtonClicked() {
    if (_rewards.size() > 1) Pressed.SafeInvoke(*this);
  }

  Ref<Node> content, suitcaseIcon, lockImage;
  Ref<VSLBaseItemView> currencyView;
  Ref<Animator> animator, lockAnimator;
  std::vector<VSLItemBaseData> _rewards;
  SeasonPrizeState _state = SeasonPrizeState::Ahead;
};

// A step's part of the bar.
class SeasonBarPart : public Component {
 public:
  // How far the free bar and the premium bar over it are filled, 0 to 1.
  void Show(float standard, float premium);
  static void Describe(Description<SeasonBarPart>& d);

 private:
  Ref<Image> standardFill, premiumFill;
};

// A milestone with both of its prizes.
class VSLSeasonPassRewardStepComponent : public VSLBaseMono {
 public:
  using VSLBaseMono::Init;
  void Init(const VSLSeasonPassMilestoneData& milestone, std::int32_t number);
  void SetReached(bool isReached, bool animate);
  void SetHighlight(bool isNext) { highlighter->SetActive(isNext); }

  Ref<VSLSeasonPassRewardComponent> standardReward, premiumReward;
  Ref<VSLSeasonPassProgressIndicatorComponent> stepIndicator;
  static void Describe(Description<VSLSeasonPassRewardStepComponent>& d);

 private:
  Ref<Node> highlighter, startIcon;
  Ref<Animator> animator;
};

// The two boxes at the end of the track. They shake when they come next; the pass's stays still while it is locked.
class VSLSeasonPassMysteryStepComponent : public VSLBaseMono {
 public:
  void SetReached(bool isNext, bool isOpen, bool hasPass);
  void OnToolTipButtonClicked() { Pressed.SafeInvoke(); }

  Callback<> Pressed;
  static void Describe(Description<VSLSeasonPassMysteryStepComponent>& d);

 private:
  Ref<Animator> freeRewardAnimator, premiumRewardAnimator;
  Ref<Node> lockImage;
};

}  // namespace Vostrel
