#pragma once

#include "Core/Events/IVSLEventsService.h"
#include "Engine/Animation/Particles.h"
#include "Engine/UI/Button.h"
#include "Engine/UI/Canvas.h"
#include "Engine/UI/Slider.h"
#include "Engine/UI/Text.h"
#include "Features/Table/GameModel.h"

namespace Vostrel {

// Bets a multiple of what there is to match.
class BetMultiplier : public Component {
 public:
  static void Describe(Description<BetMultiplier>& d);

  void SetMultiplier(float multiplier, const std::string& prefix, std::int64_t amount);
  std::int64_t actualBet() const { return _bet; }
  void OnPressed() { ONPressed(this); }
  Callback<BetMultiplier*> ONPressed;

 private:
  Ref<Text> textDisplay;
  std::string textFormat;  // of the multiplier and the amount
  std::int64_t _bet = 0;
};

// How the player raises: at once by a multiple, or with a slider that the action button opens.
class BetControl : public Component {
 public:
  static void Describe(Description<BetControl>& d);
  enum class VisualState : std::int32_t { hidden, minimal, extended };

  void UpdateData(const GameModel& game, std::int64_t chipsBehind);
  void SetVisualState(VisualState state);
  void TakeMiddle(bool isFree);  // widens the action button when there is neither check nor call
  void Reset() { SetVisualState(VisualState::minimal); }

  Callback<BetControl*> ONCancel;
  Callback<BetControl*, std::int64_t> ONConfirm;  // with the player's total for the round

  void PerformAllIn();
  void PerformConfirm(std::int64_t amount) { ONConfirm(this, std::clamp(amount, minBet, maxBet)); }
  std::int64_t bet = 0, minBet = 0, maxBet = 0;

  void OnStart() override;
  void OnEnabled() override { Reset(); }
  void OnDisabled() override { ShowAside(true); }

 private:
  void ShowAside(bool isShown);
  void UpdateMultipliers(const GameModel& game);
  void SetBet(std::int64_t amount);  // as near as the limits and the slider's steps allow
  void UpdateCurrentBet();
  void OnActionPressed();
  void OnConfirmPressed();
  void OnBackPressed();
  void OnBetSliderValueChanged();

  Ref<Slider> betSlider;
  Ref<Button> btnConfirm, btnAction, btnBack;
  std::vector<Ref<BetMultiplier>> btnMultipliers;
  Ref<Text> textCurrentBet, textActionButtonLocalize, textConfirm;
  Ref<Node> rootMultipliers, rootProgress;
  Ref<Particles> particleAllIn;                                        // its effect is for this control alone, which sets the rate
  float particleAllInMinEmission = 10, particleAllInMaxEmission = 60;  // sparks a second at the ends of the slider
  Ref<Group> aside;                                                    // what is hidden while the slider is open

  std::int64_t _bb = 0;          // the slider's step
  std::int64_t _wholeStack = 0;  // the player's total for the round if he goes all in
  bool _hasAllInOption = false;
  GameModel::Turn _turn;  // the one that is being played
  VisualState _currentState = VisualState::minimal;
};

}  // namespace Vostrel
