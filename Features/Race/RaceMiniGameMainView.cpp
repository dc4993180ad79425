/*
 * Draws the race mini game inside a table dialog and passes the player's taps on as callbacks,
 * without deciding anything about bets or results. Its driver calls the state setters for bets,
 * race, win and loss, which go through ShowScreen so that one screen is up at a time. The race is
 * a clip shown at the seconds given to SetSequenceTime, while the contestants are moved
 * separately. UpdateBetHeaderView stores the reward that SetWinState shows, so it has to come
 * first. Show takes over the board and starts a looping sound, and OnDisabled gives back the one
 * and stops the other.
 */
#include "Features/Race/RaceMiniGameMainView.h"

#include "Core/Helpers/TextHelper.h"
#include "Engine/Data/Format.h"
#include "Features/Table/GameManager.h"

namespace Vostrel {
namespace {

const Registered<RaceMiniGameMainView> registered;

constexpr std::string_view kRace = "Race";  // of the timeline
constexpr double kJump = 0.5;               // seconds; a longer step of the timeline skips the sounds on its way
// Both in seconds: how long the reward counts up from zero, and how long a message stands before
// the hint returns.
constexpr float kRewardCounts = 0.8f, kMessageStays = 5;

}  // namespace

void RaceMiniGameMainView::Describe(Description<RaceMiniGameMainView>& d) {
  using T = RaceMiniGameMainView;
  d.Base<TableDialog>()
      .Fields<&T::headers, &T::infoMultipliers, &T::trackMultipliers, &T::betMultiplier, &T::betContestantImage,
              &T::_winScreenContestantImage, &T::_contestantImage, &T::betHeaderText, &T::_betText, &T::hint, &T::stakeText, &T::stakePanel,
              &T::_winBetAmount, &T::_winRewardAmount, &T::_betStateContestants, &T::_betsPanel, &T::_raceStateContestants, &T::_winScreen,
              &T::_loseScreen, &T::newRound, &T::_betSlider, &T::_betButtonInc, &T::_betButtonDec, &T::_contestantsBetButtons,
              &T::raceContestants, &T::raceContestantsFlags, &T::_winParticleSystem, &T::_timeline>();
  d.Methods<&T::OnCloseButtonClicked, &T::OnBetIndexChanged, &T::OnInfoClicked, &T::OnNewRoundClicked, &T::OnTrackTapped, &T::OnCountdown,
            &T::OnStartSignal>();
}

void RaceMiniGameMainView::OnCreated() {
  TableDialog::OnCreated();
  // Kept before any message can overwrite the label, since ShowMessage restores the hint from this
  // copy.
  _hint = hint->text;
  for (std::size_t i = 0; i < _contestantsBetButtons.size(); ++i) {
    // The index is captured by value, because each button has to report its own contestant long
    // after the loop has ended.
    _contestantsBetButtons[i]->onClick.Add(this, [this, i] { OnBetPlacedEvent.SafeInvoke(i); });
  }
  // Without a clip of that name the run is not started, and RaceSequenceLength answers 0.
  if (const auto* race = _timeline->Find(kRace)) _sequence.Start(*race, GetNode());
}

void RaceMiniGameMainView::Show(const RaceMiniGameDialogData& data) {
  infoMultipliers->SetMultipliers(data.Multipliers);
  Cover(true);
  // Replacing a voice does not silence it, so a second Show would leave two loops running without
  // this stop.
  _ambience.Stop();
  _ambience = Sound::Play("race_water", {.loops = true});
}

// The dialog covers the board and the events' icons, which make way.
void RaceMiniGameMainView::Cover(bool isCovered) {
  // A repeated request changes nothing: two calls of Show and one OnDisabled take the board once
  // and give it back once.
  if (std::exchange(_covers, isCovered) == isCovered) return;
  const auto table = GameManager::Instance();
  if (!table) return;
  table->TakeBoard(GetNode(), isCovered);
  table->UseHead(isCovered);
}

void RaceMiniGameMainView::OnDisabled() {
  TableDialog::OnDisabled();
  Cover(false);
  _ambience.Stop();
  _raceSound.Stop();
  // Raised last, after board and sounds are released, and on whatever way the dialog was disabled;
  // OnCloseClickEvent tells only of a click.
  OnDialogClosedEvent.SafeInvoke();
}

// Nothing is closed here; the source of the click is handed to whoever listens.
void RaceMiniGameMainView::OnCloseButtonClicked(bool isXButton) { OnCloseClickEvent.SafeInvoke(isXButton ? "X Button" : "Screen tap"); }

// Countdown, run and result share one voice, so the result cuts off the run. OnStartSignal assigns
// the voice without this stop, which lets the countdown ring out.
void RaceMiniGameMainView::PlayOnTheWay(std::string_view sound) {
  _raceSound.Stop();
  _raceSound = Sound::Play(sound);
}

// Shows one of the screens (bets, race, win, loss) and hides the others.
void RaceMiniGameMainView::ShowScreen(const Node* shown) {
  // Screens are matched by the node's address, and the panels below are switched by the same
  // pointer, so they cannot disagree with the screen.
  for (const auto& screen : {_betStateContestants, _raceStateContestants, _winScreen, _loseScreen}) screen->SetActive(screen == shown);
  _betsPanel->SetActive(shown == _betStateContestants.Get());
  stakePanel->SetActive(shown == _raceStateContestants.Get());
  newRound->SetActive(_isNewRoundEnabled && (shown == _winScreen.Get() || shown == _loseScreen.Get()));
}

// ---- Between races

void RaceMiniGameMainView::SetBetState() {
  ShowScreen(_betStateContestants.Get());
  // The count is one past the last index: with 4 flags it passes 4, which no flag has, and the
  // highlight goes out.
  HighlightChosenContestant(raceContestantsFlags.size());
  SetSequenceTime(0);
  SetBetButtonsInteractableState(true);
  // Passing the hint itself puts it back at once and replaces the timer of an earlier message.
  ShowMessage(_hint);
}

void RaceMiniGameMainView::SetBetButtonsInteractableState(bool isInteractable) {
  for (const auto& button : _contestantsBetButtons) button->interactable = isInteractable;
}

void RaceMiniGameMainView::UpdateBetAmountText(const std::string& text, std::size_t step, std::size_t steps) {
  _betText->text = text;
  // Set before the value, so that the step is placed on the new range and not on the one left from
  // the last update.
  _betSlider->maxValue = static_cast<float>(steps);
  _betSlider->SetValueWithoutNotify(static_cast<float>(step));
}

void RaceMiniGameMainView::SetBetAmountButtonsEnabled(bool canIncrease, bool canDecrease) {
  _betButtonInc->interactable = canIncrease;
  _betButtonDec->interactable = canDecrease;
}

void RaceMiniGameMainView::ShowMessage(const std::string& text) {
  hint->text = text;
  // The timer of an earlier message must go first. With messages at 0 s and 3 s, it would
  // otherwise wipe the second one at 5 s instead of 8 s.
  Tween::KillAll(*hint);
  Tween::Call(kMessageStays, [this] { hint->text = _hint; }).Target(*hint);
}

// ---- The race

void RaceMiniGameMainView::SetRaceState() { ShowScreen(_raceStateContestants.Get()); }

float RaceMiniGameMainView::RaceSequenceLength() const {
  const auto* race = _timeline->Find(kRace);
  return race ? race->length : 0;
}

void RaceMiniGameMainView::SetSequenceTime(float seconds) {
  const double last = std::exchange(_sequenceTime, seconds);
  // The second argument is where the step begins. From 2.0 to 2.1 it is 2.0, so the sounds between
  // are met; from 2.0 to 9.0 the step of 7 exceeds kJump, so begin and end are both 9.0 and
  // nothing lies between. A step back is negative and also begins at the old time.
  _sequence.Show(seconds, seconds - last > kJump ? seconds : last);
}

void RaceMiniGameMainView::MoveContestant(std::size_t contestant, float x) {
  // at() throws for an index of ContestantsCount() or more. The height is read back below, so a
  // contestant stays in its lane.
  Node& node = *raceContestants.at(contestant);
  node.SetAnchoredPosition({x, node.AnchoredPosition().y});
}

void RaceMiniGameMainView::HighlightChosenContestant(std::size_t contestant) {
  for (std::size_t i = 0; i < raceContestantsFlags.size(); ++i) raceContestantsFlags[i]->SetActive(i == contestant);
}

void RaceMiniGameMainView::UpdateInGameMultipliers(const std::vector<MiniGameMultiplier>& multipliers) {
  trackMultipliers->SetMultipliers(multipliers);
}

// Fills the win screen along with the header, before that screen appears, and keeps the reward
// because SetWinState is given no amount.
void RaceMiniGameMainView::UpdateBetHeaderView(const RaceMiniGameBetHeaderData& bet) {
  const auto money = TextHelper::CurrencyString(bet.BetAmount);
  for (const auto& image : {betContestantImage, _winScreenContestantImage, _contestantImage}) image->sprite = bet.ChosenContestantSprite;
  betMultiplier->SetData(bet.Multiplier);
  betHeaderText->text = Format("{0} X {1}", money, bet.Multiplier.Amount);
  _winBetAmount->text = betHeaderText->text;
  stakeText->text = TextHelper::CurrencyString(bet.TotalReward, false);
  _reward = bet.TotalReward;
}

void RaceMiniGameMainView::SetHeaderState(RaceMiniGameHeaderState state) {
  for (std::size_t i = 0; i < headers.size(); ++i) headers[i]->SetActive(i == static_cast<std::size_t>(state));
}

// ---- The race's end

void RaceMiniGameMainView::ShowEnd(Node& screen, std::string_view sound, bool isAnimated) {
  ShowScreen(&screen);
  // Without animation there is neither sound nor pop, and the scale stays as it is.
  if (!isAnimated) return;
  PlayOnTheWay(sound);
  // Starts at 60 % and grows to full size in 0.35 s; OutBack overshoots a little before it
  // settles.
  screen.SetScale({0.6f, 0.6f, 1});
  Tween::Scale(screen, 1, 0.35f).Ease(Ease::OutBack);
}

void RaceMiniGameMainView::SetWinState(bool isAnimated) {
  ShowEnd(*_winScreen, "winner", isAnimated);
  const auto show = [this](std::int64_t amount) { _winRewardAmount->text = TextHelper::CurrencyString(amount, false); };
  // The final amount is written directly here, as no tween will do it.
  if (!isAnimated) return show(_reward);
  _winParticleSystem->Play();
  // Counts in whole amounts, so no fraction reaches CurrencyString on the way from 0 to the
  // reward.
  Tween::Value<std::int64_t>(0, _reward, kRewardCounts, show).Target(*_winScreen);
}

void RaceMiniGameMainView::SetLoseState(bool isAnimated) { ShowEnd(*_loseScreen, "race_lost", isAnimated); }

}  // namespace Vostrel
