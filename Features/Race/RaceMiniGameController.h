#pragma once

#include "Core/Economy/HeldBack.h"
#include "Engine/Loop/Task.h"
#include "Features/Race/RaceMiniGameData.h"
#include "Features/Race/RaceMiniGameMainView.h"

namespace Vostrel {

// The player bets on one of the contestants; the server says at once who wins and what it pays, and the race shows it. The race
// goes on while the dialog is closed; opened again, the dialog shows how far it is, or how it ended.
class RaceMiniGameController : public IBaseMiniGameController {
 public:
  void Initialize(std::shared_ptr<BaseMiniGameModel> model, Ref<BaseMiniGameDefinitions> definitions) override;
  bool IsDialogEnabled() const override;
  bool TrySetMiniGameDialogEnabled(bool isEnabled, const std::string& closeSource = {}) override;

 private:
  enum class Round { Betting, Asking, Racing, Over };

  // ---- The dialog
  void Listen();
  void ShowRound();
  void ShowBetControls();
  void ShowAsking();
  void ShowOutcome();
  void ShowRaceMoment();
  void ShowEnd(bool isAnimated);
  void SetHeaderState(RaceMiniGameHeaderState state);
  void OnInfoClicked();
  void ShowWallet(bool isShown);
  void OnDialogClosed();

  // ---- A round
  void OnBetIndexChanged(bool isIncrease);
  void OnBetPlaced(std::size_t contestant);
  Task<> Bet(std::size_t contestant);
  void OnAnswered(const RaceMiniGameOutcomeResponse& outcome, bool isFree);
  void OfferChips();
  void OnRefused(const std::string& message);
  Task<> Race();
  void OnTrackTapped();
  void OnNewRoundClicked();
  std::vector<MiniGameMultiplier> Described(const RaceMultipliers& multipliers) const;

  std::shared_ptr<RaceMiniGameModel> _model;
  Ref<RaceMiniGameDefinitions> _definitions;
  Ref<RaceMiniGameMainView> _view;  // null while the dialog is closed

  Round _round = Round::Betting;
  std::size_t _contestant = 0;  // the one that the player has bet on
  std::int64_t _bet = 0;
  RaceMiniGameOutcomeResponse _outcome;
  HeldBack _prize;  // until the race has shown it
  RaceFinalRun _finalRun;
  float _seconds = 0, _length = 0, _speed = 1;  // of the race

  RaceMiniGameHeaderState _header = RaceMiniGameHeaderState::title;  // comes back when the info header ends
  Tween _infoEnds;
  bool _isWalletShown = false;
};

}  // namespace Vostrel
