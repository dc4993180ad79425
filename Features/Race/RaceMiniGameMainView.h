#pragma once

#include "Core/Dialogs/VSLDialogOf.h"
#include "Engine/Animation/Animations.h"
#include "Engine/Animation/Particles.h"
#include "Engine/Sound/Sound.h"
#include "Engine/UI/Slider.h"
#include "Features/Race/RaceMultiplierViews.h"
#include "Features/Table/Panels/TableDialog.h"

namespace Vostrel {

struct RaceMiniGameDialogData {
  std::vector<MiniGameMultiplier> Multipliers;
};

// What the player has bet, and on whom.
struct RaceMiniGameBetHeaderData {
  Ref<Sprite> ChosenContestantSprite;
  std::int64_t BetAmount = 0, TotalReward = 0;  // the reward if the bet wins
  MiniGameMultiplier Multiplier;
};

ENUMERATION(RaceMiniGameHeaderState, title, info, bet, win)

// The race over the upper half of the table. It shows what the controller tells it, the race as a picture of each moment.
class RaceMiniGameMainView : public VSLDialogOf<RaceMiniGameDialogData, TableDialog> {
 public:
  static void Describe(Description<RaceMiniGameMainView>& d);

  // ---- Between races
  void SetBetState();
  void SetBetButtonsInteractableState(bool isInteractable);
  void UpdateBetAmountText(const std::string& text, std::size_t step, std::size_t steps);
  void SetBetAmountButtonsEnabled(bool canIncrease, bool canDecrease);
  void ShowMessage(const std::string& text);  // for some seconds, in place of the hint

  // ---- The race
  void SetRaceState();
  float RaceSequenceLength() const;  // seconds
  void SetSequenceTime(float seconds);
  void MoveContestant(std::size_t contestant, float x);
  std::size_t ContestantsCount() const { return raceContestants.size(); }
  void HighlightChosenContestant(std::size_t contestant);  // an index past the last highlights nobody
  void UpdateInGameMultipliers(const std::vector<MiniGameMultiplier>& multipliers);
  void UpdateBetHeaderView(const RaceMiniGameBetHeaderData& bet);
  void SetHeaderState(RaceMiniGameHeaderState state);

  // ---- The race's end; without animation when the dialog is opened after it
  void SetWinState(bool isAnimated);
  void SetLoseState(bool isAnimated);
  void SetEnabledNewRoundButton(bool isEnabled) { _isNewRoundEnabled = isEnabled; }  // takes effect when the race's end is shown

  // ---- What the player does
  Callback<const std::string&> OnCloseClickEvent;  // with the close source
  Callback<std::size_t> OnBetPlacedEvent;          // on this contestant
  Callback<bool> OnBetIndexChangedEvent;           // true for a higher bet
  Callback<> OnInfoClickEvent, OnNewRoundClickEvent, OnTrackTappedEvent;
  Callback<> OnDialogClosedEvent;  // whoever closed it

  void OnCreated() override;
  void OnDisabled() override;

 private:
  void Show(const RaceMiniGameDialogData& data) override;
  void Cover(bool isCovered);
  void ShowScreen(const Node* screen);
  void ShowEnd(Node& screen, std::string_view sound, bool isAnimated);
  void OnCloseButtonClicked(bool isXButton);
  void OnBetIndexChanged(bool isIncrease) { OnBetIndexChangedEvent.SafeInvoke(isIncrease); }
  void OnInfoClicked() { OnInfoClickEvent.SafeInvoke(); }
  void OnNewRoundClicked() { OnNewRoundClickEvent.SafeInvoke(); }
  void OnTrackTapped() { OnTrackTappedEvent.SafeInvoke(); }
  void OnCountdown() { PlayOnTheWay("race_countdown"); }
  void OnStartSignal() { _raceSound = Sound::Play("race_run"); }  // while the signal itself fades
  void PlayOnTheWay(std::string_view sound);

  std::vector<Ref<Node>> headers;  // in the order of RaceMiniGameHeaderState
  Ref<RaceMiniGameMultipliersView> infoMultipliers, trackMultipliers;
  Ref<MultiplierView> betMultiplier;
  Ref<Image> betContestantImage, _winScreenContestantImage, _contestantImage;
  Ref<Text> betHeaderText, _betText, hint, stakeText, _winBetAmount, _winRewardAmount;
  Ref<Node> _betStateContestants, _betsPanel, _raceStateContestants, stakePanel, _winScreen, _loseScreen, newRound;
  Ref<Slider> _betSlider;
  Ref<Button> _betButtonInc, _betButtonDec;
  std::vector<Ref<Button>> _contestantsBetButtons;
  std::vector<Ref<Node>> raceContestants, raceContestantsFlags;
  Ref<Particles> _winParticleSystem;

  Ref<Animations> _timeline;
  ClipRun _sequence;
  double _sequenceTime = 0;
  std::int64_t _reward = 0;
  std::string _hint;
  bool _isNewRoundEnabled = true, _covers = false;
  Voice _ambience, _raceSound;
};

}  // namespace Vostrel
