#include "Features/Table/BetController.h"

#include "App/SoundsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Data/VSLSoundsEnum.h"
#include "Core/Helpers/TextHelper.h"

namespace Vostrel {
namespace {

const Registered<BetController> registered;

constexpr float _stopDuration = 1, _flightDuration = 2;

bool IsNothing(const std::string& amount) { return amount.empty() || amount == "0"; }

std::string WithSign(const std::string& amount) {
  if (IsNothing(amount)) return "";
  return amount.find(TextHelper::currencySign) != std::string::npos ? amount : TextHelper::currencySign + amount;
}

}  // namespace

struct BetController::Look {
  Color color;
  Ref<Sprite> sprite;
  std::string_view sound;
};

void BetController::SetBetType(const std::string& action, const std::string& amount) {
  if (action == "bb") wasBigBlind = true;
  if (action.empty() || (action == curType && amount == curAmount)) return;
  curType = action;
  curAmount = amount;
  isGotBet = true;

  const Look check{callColor, checkSprite, VSLSoundsEnum::CHECK};
  const Look call{callColor, callSprite, VSLSoundsEnum::BET_AND_CALL};
  if (action == "fold") {
    isGotBet = false;
    Show({foldColor, foldSprite, VSLSoundsEnum::FOLD}, "Fold");
  } else if (action == "check") {
    isGotBet = wasBigBlind;  // the blind's chips still lie there
    Show(check, "Check");
  } else if (action == "call" && IsNothing(amount)) {
    Show(check, "Check");
  } else if (action == "sb" || action == "bb" || action == "call") {
    Show(IsNothing(amount) ? check : call, WithSign(amount));
  } else if (action == "raise" || action == "bet" || action == "allin") {
    Show({raiseColor, raiseSprite, VSLSoundsEnum::BET_AND_CALL}, WithSign(amount));
  }
}

void BetController::Show(const Look& look, const std::string& label) {
  betAmount->color = look.color;
  betAmount->text = label;
  betImage->sprite = look.sprite;
  betImage->SetEnabled(look.sprite != nullptr);
  SoundsManager::Instance()->PlayOneSound(look.sound);
  if (!label.empty()) animator->SetBool("isShow", true);
}

void BetController::Forget() {
  animator->SetBool("isShow", false);
  animator->SetBool("isClose", false);
  curType.clear();
  curAmount.clear();
  wasBigBlind = isGotBet = false;
}

void BetController::ClearBetType() {
  if (!isAnimationPlaying) Forget();
}

void BetController::StopBet() {
  isAnimationPlaying = false;
  Forget();
  animator->SetBool("isStop", true);
  _end.Kill();
  _end = Tween::Call(_stopDuration, [this] { animator->SetBool("isStop", false); }).Target(*this);
}

void BetController::MoveBetToTablepot() {
  VSLLogger::Log("MoveBetToTablepot spriteType: " + curType + " isGotBet: " + (isGotBet ? "True" : "False"));
  if (!isGotBet || curType.empty() || betAmount->text.empty()) return ClearBetType();
  if (std::exchange(isAnimationPlaying, true)) return;
  animator->SetBool("isShow", true);
  animator->SetBool("isClose", true);
  _end.Kill();
  _end = Tween::Call(_flightDuration, [this] {
           isAnimationPlaying = false;
           ClearBetType();
         }).Target(*this);
}

void BetController::Describe(Description<BetController>& d) {
  using C = BetController;
  d.Base<Component>().Fields<&C::animator, &C::betImage, &C::betAmount, &C::foldColor, &C::callColor, &C::raiseColor,
                             &C::checkSprite, &C::callSprite, &C::raiseSprite, &C::foldSprite>();
}

}  // namespace Vostrel
