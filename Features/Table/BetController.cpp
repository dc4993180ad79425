/*
 * Shows a player's last action as a ribbon with a sound, and the chips he has bet until they go to
 * the pot. SetBetType stores the action and amount and picks the ribbon; MoveBetToTablepot starts
 * the flight and a timer that clears the seat afterwards. While isAnimationPlaying is set,
 * ClearBetType does nothing, so that a reset cannot cut the flight short, whereas StopBet and a
 * new action do end it. The _end tween serves both the closing and the stop timer, so it is killed
 * before it is set again.
 */
#include "Features/Table/BetController.h"

#include "App/SoundsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Data/VSLSoundsEnum.h"
#include "Core/Helpers/TextHelper.h"
#include "Features/Table/GameEnum.h"

namespace Vostrel {
namespace {

const Registered<BetController> registered;

constexpr float _stopDuration = 1, _closeDuration = 2, _flightDelay = 0.1f, _flightDuration = 0.5f;
constexpr float _ownWidth = 214;  // of a ribbon beside the chips; above them it would lie among the neighbours' bets

bool IsNothing(const std::string& amount) { return amount.empty() || amount == "0"; }

std::string WithSign(const std::string& amount) {
  if (IsNothing(amount)) return "";
  return amount.find(TextHelper::currencySign) != std::string::npos ? amount : TextHelper::currencySign + amount;
}

// A call that costs nothing is treated as a check, in the ribbon as well as in the sound.
bool IsCheck(const std::string& action, const std::string& amount) {
  return action == GameEnum::GAME_ACTION_CHECK || (action == GameEnum::GAME_ACTION_CALL && IsNothing(amount));
}

std::string_view SoundOf(const std::string& action, const std::string& amount) {
  if (action == GameEnum::GAME_ACTION_FOLD) return VSLSoundsEnum::FOLD;
  return IsCheck(action, amount) ? VSLSoundsEnum::CHECK : VSLSoundsEnum::BET_AND_CALL;
}

}  // namespace

void BetController::SetBetType(const std::string& action, const std::string& amount) {
  // Repeated news of the same action is ignored, except during a flight, when it belongs to the
  // next round.
  if (action.empty() || (!isAnimationPlaying && action == curType && amount == curAmount)) return;
  if (std::exchange(isAnimationPlaying, false)) {  // the last round's chips are still on their way
    // Without this the old timer would fire later and clear the new action.
    _end.Kill();
    Forget();
  }
  // The server tells the player's own move once more, perhaps by another name or with the chips that lay there before.
  auto sound = SoundOf(action, amount);
  const bool isSame = !curType.empty() && sound == SoundOf(curType, curAmount);
  // Folds and checks stay silent when repeated, whatever the amount. Bets and calls stay silent
  // only for an equal amount: "bet" and then "raise" with "50" sounds once, while a raise to "100"
  // sounds again.
  if (isSame && (amount == curAmount || sound != VSLSoundsEnum::BET_AND_CALL)) sound = {};
  curType = action;
  curAmount = amount;
  // An action without an amount keeps the earlier text, so the chips stay in view. A blind of "10"
  // followed by a check with "0" still shows 10.
  if (!IsNothing(amount)) betAmount->text = WithSign(amount);
  isGotBet = !betAmount->text.empty();
  chips->SetActive(isGotBet);
  if (_isOwn) {
    // On the player's own seat the ribbon and the chips share the row, 107 to either side of the
    // middle. Without chips the ribbon is centred.
    ribbon->SetAnchoredPosition({isGotBet ? -_ownWidth / 2 : 0, 0});
    chips->SetAnchoredPosition({_ownWidth / 2, 0});
  }

  using namespace GameEnum;
  if (action == GAME_ACTION_FOLD) Show("Fold", foldSprite, foldColor, sound);
  else if (IsCheck(action, amount)) Show("Check", checkSprite, callColor, sound);
  else if (action == GAME_ACTION_SB || action == GAME_ACTION_BB) Show("Blind", callSprite, callColor, sound);
  else if (action == GAME_ACTION_CALL) Show("Call", callSprite, callColor, sound);
  else if (action == GAME_ACTION_BET) Show("Bet", raiseSprite, raiseColor, sound);
  else if (action == GAME_ACTION_RAISE) Show("Raise", raiseSprite, raiseColor, sound);
  else if (action == GAME_ACTION_ALLIN) Show("All in", allInSprite, raiseColor, sound);
}

void BetController::Show(const std::string& word, const Ref<Sprite>& ribbon, Color color, std::string_view sound) {
  actionLabel->text = word;
  betAmount->color = color;
  betImage->sprite = ribbon;
  if (!sound.empty()) SoundsManager::Instance()->PlayOneSound(sound);
  animator->SetBool("isShow", true);
}

void BetController::UpdatePosition(int place) {
  // Place 0 is the player's own seat, which SetBetType lays out differently.
  _isOwn = place == 0;
  animator->SetInteger("playerBet", place);
}

void BetController::Forget() {
  _flight.Kill();
  animator->SetBool("isShow", false);
  animator->SetBool("isClose", false);
  curType.clear();
  curAmount.clear();
  betAmount->text.clear();
  isGotBet = false;
}

void BetController::ClearBetType() {
  if (!isAnimationPlaying) Forget();
}

void BetController::StopBet() {
  // Calls Forget directly, since ClearBetType would refuse if the flag were still set.
  isAnimationPlaying = false;
  Forget();
  animator->SetBool("isStop", true);
  _end.Kill();
  _end = Tween::Call(_stopDuration, [this] { animator->SetBool("isStop", false); }).Target(*this);
}

bool BetController::MoveBetToTablepot(Vector3 pot) {
  VSLLogger::Log("MoveBetToTablepot spriteType: " + curType + " isGotBet: " + (isGotBet ? "True" : "False"));
  // Without chips there is nothing to fly, so the ribbon is cleared at once and the caller learns
  // that no chips are coming.
  if (!isGotBet || curType.empty()) return ClearBetType(), false;
  // A second call during the flight neither restarts it nor reports the chips again.
  if (std::exchange(isAnimationPlaying, true)) return false;
  animator->SetBool("isShow", true);
  animator->SetBool("isClose", true);
  // The whole node moves, but by the distance from the chips to the pot, so that it is the chips
  // that arrive there.
  const Vector3 way = pot - chips->Position();
  // The flight is over after 0.1 + 0.5 = 0.6 seconds, well before the seat is cleared at 2
  // seconds.
  _flight = Tween::MoveWorld(GetNode(), GetNode().Position() + way, _flightDuration).Ease(Ease::InOutCubic).Delay(_flightDelay);
  _end.Kill();
  _end = Tween::Call(_closeDuration, [this] {
           // The flag has to fall first, or ClearBetType would leave everything as it is.
           isAnimationPlaying = false;
           ClearBetType();
         }).Target(*this);
  return true;
}

void BetController::Describe(Description<BetController>& d) {
  using C = BetController;
  d.Base<Component>()
      .Fields<&C::animator, &C::betImage, &C::betAmount, &C::actionLabel, &C::ribbon, &C::chips, &C::foldColor, &C::callColor,
              &C::raiseColor, &C::checkSprite, &C::callSprite, &C::raiseSprite, &C::allInSprite, &C::foldSprite>();
}

}  // namespace Vostrel
