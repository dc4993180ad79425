/*
 * Turns the table's limits into a bet that the player can confirm. UpdateData takes the limits
 * from the game, words the action button, sets the slider's range and then fills the multiplier
 * buttons, which also picks the starting bet. Slider moves pass through UpdateCurrentBet, which
 * derives the amount and its texts from the slider's position. Multipliers, the confirm button and
 * all in each report through ONConfirm. The limits have to be set before that, since confirmed
 * amounts are clamped to them.
 */
#include "Features/Table/BetControl.h"

#include <cmath>
#include <sstream>

#include "App/Language/LanguagesManager.h"
#include "App/Session/ModelsManager.h"
#include "App/SoundsManager.h"
#include "Core/Data/VSLSoundsEnum.h"
#include "Core/Events/VSLTableEvents.h"
#include "Core/Helpers/TextHelper.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Data/Format.h"
#include "Engine/Data/Serializer.h"
#include "Features/Table/GameEnum.h"
#include "Features/Table/TableModel.h"

namespace Vostrel {
namespace {

const Registered<BetControl, BetMultiplier> registered;

// What the multipliers are at each stage of the betting; comes with the table.
struct BetStatusData {
  std::int32_t status = 0;
  std::string multiplier_prefix;
  float bar_default_multiplier = 0;
  std::vector<float> multipliers;

  static void Describe(Description<BetStatusData>& d) {
    using T = BetStatusData;
    d.Fields<&T::status, &T::multiplier_prefix, &T::bar_default_multiplier, &T::multipliers>();
  }
};

BetStatusData StatusOf(const GameModel& game) {
  const auto& known = Table().bet_status;
  std::vector<BetStatusData> all;
  // Anything but an array leaves the list empty, and the search below then finds nothing.
  if (known.is_array()) FieldNameJson().ReadJson(known, all);
  const auto found = std::ranges::find(all, static_cast<std::int32_t>(game.bet_status), &BetStatusData::status);
  // An unknown stage gets the defaults: no multipliers, so no buttons, and a default multiplier of
  // 0, which SetBet lifts to the minimum bet.
  return found == all.end() ? BetStatusData{} : *found;
}

// The amount that is multiplied: the last bet for a re-raise, winpot for a first bet, otherwise
// the big blind. With a winpot of 300, a multiplier of 0.5 on a first bet gives 150 before
// rounding. It reads tableData without a check, so UpdateData has to return early when there is
// none.
std::int64_t BaseOf(const GameModel& game) {
  if (game.bet_status == GameModel::BetStatus::ReRaise) return game.last_bet;
  return game.bet_status == GameModel::BetStatus::FirstBet ? game.tableData->winpot : game.tableData->bb;
}

}  // namespace

// ---- BetMultiplier

void BetMultiplier::SetMultiplier(float multiplier, const std::string& prefix, std::int64_t amount) {
  _bet = amount;
  std::ostringstream number;
  number << multiplier;
  // A prefix of nothing but spaces counts as none: a multiplier of 2.5 reads "x2.5", and with the
  // prefix "Pot" it reads "Pot x2.5".
  const bool isBlank = Trimmed(prefix).empty();
  textDisplay->text = Format(textFormat, (isBlank ? "x" : prefix + " x") + number.str(), TextHelper::CurrencyString(amount));
}

void BetMultiplier::Describe(Description<BetMultiplier>& d) {
  d.Base<Component>().Fields<&BetMultiplier::textDisplay, &BetMultiplier::textFormat>().Methods<&BetMultiplier::OnPressed>();
}

// ---- BetControl

void BetControl::OnStart() {
  for (const auto& button : btnMultipliers) {
    // The button's amount was worked out at the last update. PerformConfirm clamps it once more to
    // the limits that hold when it is pressed.
    button->ONPressed.Add(this, [this](BetMultiplier* pressed) { PerformConfirm(pressed->actualBet()); });
  }
}

void BetControl::UpdateData(const GameModel& game, std::int64_t chipsBehind) {
  if (!game.tableData) return;
  const auto& table = *game.tableData;
  const auto joined = Table().joinedGameData;
  maxBet = table.maxraise;
  // The big blind stands in when the table names no minimum raise. Capping it at the maximum keeps
  // minBet from exceeding maxBet, which std::clamp requires: with a minimum raise of 40 and a
  // maximum of 25, both limits become 25.
  minBet = std::min(table.mraise ? table.mraise : table.bb, maxBet);
  _bb = table.bb;
  // Bets are totals for the round, so what the player has already put in counts along with the
  // chips behind.
  _wholeStack = chipsBehind + (Models().playerModel ? Models().playerModel->lbet : 0);
  // All in is the one choice when the limits meet and the chips do not cover the minimum raise, or
  // when the joined game is of the all-in-or-fold type.
  _hasAllInOption = (maxBet == minBet && chipsBehind < table.mraise) || (joined && joined->gameType == VSLTableData::GameType::AllInFold);
  // The big blind is a bet that can be raised only once everybody had the chance to.
  const bool isRaise = table.cardbet > table.bb || (table.cardbet == table.bb && game.hand > GameEnum::GAME_HAND_FIRST_BETS);
  using enum LocalizationEnum;
  textActionButtonLocalize->text = LanguagesManager::GetText(_hasAllInOption ? GAME_SCREEN_GAME_ACTION_ALLIN
                                                             : isRaise       ? GAME_SCREEN_GAME_ACTION_RAISE
                                                                             : GAME_SCREEN_GAME_ACTION_BET);
  if (_hasAllInOption) {
    // The hidden state still shows the action button, and OnActionPressed goes all in directly
    // while this option holds. The slider and the multipliers are not needed, so their setup is
    // skipped.
    bet = maxBet;
    return SetVisualState(VisualState::hidden);
  }
  betSlider->minValue = 1;
  // One step for each big blind, with the last position kept for the maximum. From 40 to 130 with
  // a big blind of 20 the slider runs from 1 to 5: positions 1 to 4 give 40, 60, 80 and 100, and 5
  // gives 130. Without a big blind there is a single position, which also avoids dividing by zero.
  betSlider->maxValue = static_cast<float>(_bb ? (maxBet - minBet) / _bb + 1 : 1);
  // While he was away he may have missed the turn for which he was choosing.
  const bool isSameTurn = std::exchange(_turn, game.turn).IsSameAs(game.turn);
  if (_currentState == VisualState::extended && isSameTurn) {  // the player is choosing
    // An update in the middle of a choice leaves the slider alone unless the new limits rule the
    // chosen bet out. Going on to the code below would close the slider under the player's finger.
    if (bet < minBet || bet > maxBet) SetBet(bet);
    return;
  }
  SetVisualState(VisualState::minimal);
  UpdateMultipliers(game);
}

void BetControl::UpdateMultipliers(const GameModel& game) {
  auto status = StatusOf(game);
  const auto base = static_cast<float>(BaseOf(game));
  // Multiples beyond the maximum are dropped rather than clamped, so that no two buttons end up
  // offering the same maximum. With a base of 100 and a maximum of 250, 2 stays and 3 goes.
  std::erase_if(status.multipliers, [&](float one) { return one * base > static_cast<float>(maxBet); });
  for (std::size_t i = 0; i < btnMultipliers.size(); ++i) {
    // The remaining multipliers fill the buttons from the first one on, and buttons without a
    // multiplier are switched off.
    const bool isOffered = i < status.multipliers.size();
    btnMultipliers[i]->GetNode().SetActive(isOffered);
    if (!isOffered) continue;
    const float multiplier = status.multipliers[i];
    btnMultipliers[i]->SetMultiplier(
        multiplier, status.multiplier_prefix,
        std::clamp(TextHelper::MoneyRaiseBarRound(static_cast<std::int64_t>(multiplier * base)), minBet, maxBet));
  }

  SetBet(static_cast<std::int64_t>(status.bar_default_multiplier * base));
}

void BetControl::SetBet(std::int64_t amount) {
  const auto start = std::clamp(amount, minBet, maxBet);
  // When the limits are equal there is no range to divide by, and the slider goes to its end.
  const float part = maxBet > minBet ? static_cast<float>(start - minBet) / static_cast<float>(maxBet - minBet) : 1;
  // The slider may come to rest between two steps, and UpdateCurrentBet rounds to the nearest.
  // With limits of 40 and 130 and a big blind of 20, asking for 85 puts the slider at 3, which
  // makes the bet 80.
  betSlider->SetValueWithoutNotify(Lerp(betSlider->minValue, betSlider->maxValue, part));
  UpdateCurrentBet();
}

void BetControl::UpdateCurrentBet() {
  const float value = betSlider->Value();
  // Both ends give the exact limits. Counting in big blinds alone would miss a maximum that is not
  // a whole number of steps above the minimum.
  if (value <= betSlider->minValue) {
    bet = minBet;
  } else {
    bet = value >= betSlider->maxValue ? maxBet : minBet + _bb * std::llround(value - betSlider->minValue);
  }
  const float range = betSlider->maxValue - betSlider->minValue;
  const float part = range > 0 ? (value - betSlider->minValue) / range : 1;
  particleAllIn->effect->rate = Lerp(particleAllInMinEmission, particleAllInMaxEmission, part);
  // The particles stretch from the left edge to the slider's relative position, and their rate
  // grows with the same share.
  particleAllIn->GetNode().SetAnchors({0, 0}, {part, 1});
  textCurrentBet->text = TextHelper::CurrencyString(bet);
  textConfirm->text = bet < _wholeStack ? "Confirm" : LanguagesManager::GetText(LocalizationEnum::GAME_SCREEN_GAME_ACTION_ALLIN);
}

void BetControl::OnBetSliderValueChanged() {
  UpdateCurrentBet();
  // The slider can report a change on many frames in a row, so the sound plays only on frames
  // whose number divides by five.
  if (Clock::Frame() % 5 == 0) SoundsManager::Instance()->PlayOneSound(VSLSoundsEnum::LEVERS_SLIDERS);
}

void BetControl::OnActionPressed() {
  if (_hasAllInOption) return PerformAllIn();
  SetVisualState(VisualState::extended);
}

void BetControl::OnConfirmPressed() {
  // The slider closes before the listeners hear of the bet, so a state that they set in response
  // is not overwritten.
  SetVisualState(VisualState::hidden);
  PerformConfirm(bet);
}

void BetControl::OnBackPressed() {
  SetVisualState(VisualState::minimal);
  ONCancel(this);
}

void BetControl::PerformAllIn() {
  ONConfirm(this, maxBet);
  GetService<IVSLEventsService>()->InvokeVSLEvent(VSLOnBetAllInPerformedEvent());
}

// Extended shows the slider with confirm and back, and takes away the action button and what lies
// aside. Minimal and hidden both show the action button, but only minimal shows the multipliers.
void BetControl::SetVisualState(VisualState state) {
  _currentState = state;
  const bool isExtended = state == VisualState::extended;
  btnConfirm->GetNode().SetActive(isExtended);
  btnBack->GetNode().SetActive(isExtended);
  rootProgress->SetActive(isExtended);
  btnAction->GetNode().SetActive(!isExtended);
  rootMultipliers->SetActive(state == VisualState::minimal);
  particleAllIn->GetNode().SetActive(isExtended);
  ShowAside(!isExtended);
}

void BetControl::TakeMiddle(bool isFree) {
  // The right edge stays at 1 and only the left one moves, so the button covers 66% of the width
  // when the middle is free and 32% otherwise.
  btnAction->GetNode().SetAnchors({isFree ? 0.34f : 0.68f, 0}, {1, btnAction->GetNode().AnchorMax().y});
}

void BetControl::ShowAside(bool isShown) {
  if (aside) aside->alpha = isShown ? 1 : 0;
}

void BetControl::Describe(Description<BetControl>& d) {
  using C = BetControl;
  d.Base<Component>()
      .Fields<&C::betSlider, &C::btnConfirm, &C::btnAction, &C::btnBack, &C::btnMultipliers, &C::textCurrentBet,
              &C::textActionButtonLocalize, &C::textConfirm, &C::rootMultipliers, &C::rootProgress, &C::particleAllIn,
              &C::particleAllInMinEmission, &C::particleAllInMaxEmission, &C::aside>();
  d.Methods<&C::OnActionPressed, &C::OnConfirmPressed, &C::OnBackPressed, &C::PerformAllIn, &C::OnBetSliderValueChanged>();
}

}  // namespace Vostrel
