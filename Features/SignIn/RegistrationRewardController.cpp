/*
 * Plays the gift of the first chips and reports when it is over. StartBehaviour copies the prefab
 * and starts the gift's animation, its end leads to OnGiftOpened, which sends the chips flying,
 * and their arrival leads to OnRewarded, which removes the copy and answers.
 */
#include "Features/SignIn/RegistrationRewardController.h"

#include "App/Screens/HUDManager.h"
#include "Core/Helpers/TextHelper.h"
#include "Engine/Render/Screen.h"

namespace Vostrel {

void RegistrationRewardController::StartBehaviour(RegistrationRewardInput input,
                                                  Callback<const RegistrationRewardOutput&> onModuleFinished) {
  ModuleControllerBase::StartBehaviour(std::move(input), std::move(onModuleFinished));
  if (_parameters.RewardAmount <= 0) return Fail("Received 0 reward amount, aborting.");
  if (!_parameters.RegistrationRewardPrefab) return Fail("Failed to load reward prefab");
  _rewardGo = &_parameters.RegistrationRewardPrefab->Copy();
  // Inactive nodes are searched too, since the copy is switched on only further below.
  _gift = _rewardGo->GetInChildren<GiftOpenEffectDisplay>(Inactive::Included);
  if (!_gift) {
    Destroy(_rewardGo.Get());
    return Fail("Failed to get view component of reward object");
  }
  _rewardGo->SetActive(true);
  const auto top = Screen::ToWorld({0.5f, 0});
  _gift->Initialize(top, {{.type = VSLCurrency::chips, .amountText = TextHelper::CurrencyString(_parameters.RewardAmount)}});
  _gift->RunStartAnimation({this, &RegistrationRewardController::OnGiftOpened});
}

void RegistrationRewardController::OnGiftOpened() {
  _gift->RunEndAnimation();
  const Callback<> done(this, &RegistrationRewardController::OnRewarded);
  // The balance in the model is left alone: this flight only shows chips that the labels have kept
  // out.
  Hud().RewardCurrency(VSLCurrency::chips, _parameters.RewardAmount, {.duration = 1.5f, .updateCurrencyModel = false}, done);
  // The hold ends after the flight has been ordered, not before, so the labels don't count the
  // chips too early.
  Reward = nullptr;
}

void RegistrationRewardController::OnRewarded() {
  if (_rewardGo) Destroy(_rewardGo.Get());
  RunCallback({});
}

}  // namespace Vostrel
