/*
 * Turns the allowed range of a raise into slider positions and sends the chosen amount as a bet.
 * SetData sets up the labels, the slider and the starting amount for a new range. After that the
 * slider sets toBet through LevelAt, while the pot and all-in shortcuts write it directly through
 * Raise. Both ways end in OnRaiseButtonClick, which closes the panel and hands the bet to the
 * GameManager together with the current turn.
 */
#include "Features/Table/RaisePanelController.h"

#include "App/Session/ModelsManager.h"
#include "App/SoundsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Data/VSLSoundsEnum.h"
#include "Core/Helpers/TextHelper.h"
#include "Core/Server/VSLSocketIOHandler.h"
#include "Features/Table/GameManager.h"
#include "Features/Table/TableModel.h"

namespace Vostrel {
namespace {

const Registered<RaisePanelController> registeredRaise;

constexpr float kUsualStart = 0.3f, kLabelAside = 40;

std::int64_t BigBlind() {
  const auto& game = Table().gameData;
  return game && game->tableData ? game->tableData->bb : 0;
}

std::int64_t Pot() {
  const auto& game = Table().gameData;
  return game && game->tableData ? game->tableData->winpot : 0;
}

}  // namespace

void RaisePanelController::Describe(Description<RaisePanelController>& d) {
  using C = RaisePanelController;
  d.Base<Component>()
      .Fields<&C::closeButton, &C::raiseButton, &C::incRaiseButton, &C::devRaiseButton, &C::halfPotRaiseButton, &C::potRaiseButton,
              &C::allInRaiseButton, &C::sliderRasie, &C::betsLabels, &C::currentBetLabel, &C::rectBetLabel>();
}

// Initialize and Clear both go through this list, so a button added here is hooked and unhooked
// alike.
template <class Visit>
void RaisePanelController::ForEachButton(const Visit& visit) {
  using C = RaisePanelController;
  visit(*closeButton, &C::OnCloseButtonClick);
  visit(*raiseButton, &C::OnRaiseButtonClick);
  visit(*incRaiseButton, &C::OnIncRaiseButtonClick);
  visit(*devRaiseButton, &C::OnDecRaiseButtonClick);
  visit(*halfPotRaiseButton, &C::OnHalfPotRaiseButtonClick);
  visit(*potRaiseButton, &C::OnPotRaiseButtonClick);
  visit(*allInRaiseButton, &C::OnAllInRaiseButtonClick);
}

void RaisePanelController::Initialize() {
  ForEachButton([this](Button& button, auto click) { button.onClick.AddOnce(this, click); });
  sliderRasie->onValueChanged.AddOnce(this, &RaisePanelController::OnSliderRasieValueChanged);
}

void RaisePanelController::Clear() {
  ForEachButton([this](Button& button, auto click) { button.onClick.Remove(this, click); });
  sliderRasie->onValueChanged.Remove(this, &RaisePanelController::OnSliderRasieValueChanged);
}

void RaisePanelController::SetData(std::int64_t min, std::int64_t max) {
  raiseMinBet = toBet = min;
  raiseMaxBet = max;
  const auto last = static_cast<std::int64_t>(betsLabels.size()) - 1;
  for (std::int64_t i = 0; i <= last; ++i) {
    // The division drops a remainder, so the last label takes max itself. With five labels, 100 to
    // 1001 gives steps of 225: 100, 325, 550, 775 and then 1001 instead of 1000. A single label is
    // the last one too, so nothing is divided by zero.
    const auto amount = i == last ? max : min + (max - min) / last * i;
    betsLabels[static_cast<std::size_t>(i)]->text = TextHelper::CurrencyString(amount);
  }
  const auto bb = BigBlind();
  // One position for each big blind in the range, plus the first. From 200 to 1050 with a big
  // blind of 100 that is 850 / 100 + 1 = 9. Without a big blind the slider has a single position.
  sliderSlices = static_cast<float>(bb ? (max - min) / bb + 1 : 1);
  sliderRasie->minValue = 1;
  sliderRasie->maxValue = sliderSlices;
  float start = 1;
  if (Models().configData.default_bet_active) {
    const auto* table = Models().GetCurrentTableData();
    const float part = table ? table->default_min_raise : kUsualStart;
    start = CalculateClosestSliderIndex(min + static_cast<std::int64_t>(double(part) * double(max - min)));
  }
  // The slider is set silently, so the amount and its label are worked out once, by the calls
  // below.
  sliderRasie->SetValueWithoutNotify(start);
  UpdatePotButtons();
  toBet = CalculateBetLevel();
  UpdateBetLabel();
}

// Tries the steps from position 2 on and keeps the nearest; of two equally near ones the lower
// wins. If rounding leaves the steps as they are, 455 in a range from 200 with a big blind of 100
// gives position 4, because 500 is nearer than 400.
float RaisePanelController::CalculateClosestSliderIndex(std::int64_t amount) const {
  if (amount < raiseMinBet) return 1;
  if (amount > raiseMaxBet) return std::nearbyint(sliderSlices);
  float best = -1;
  std::int64_t bestDistance = 0;
  for (std::int64_t i = 2; i <= static_cast<std::int64_t>(sliderSlices); ++i) {
    const auto distance = std::abs(TextHelper::MoneyRaiseBarRound(raiseMinBet + BigBlind() * (i - 1)) - amount);
    if (best >= 0 && distance >= bestDistance) continue;
    best = static_cast<float>(i);
    bestDistance = distance;
  }
  return best;
}

std::int64_t RaisePanelController::LevelAt(float value) const {
  if (value == 1) return raiseMinBet;
  // The range need not be a multiple of the big blind, so the last position stands for the maximum
  // itself. From 200 to 1050 in steps of 100, position 8 is 900 before rounding and position 9 is
  // 1050.
  if (value == sliderSlices) return raiseMaxBet;
  return TextHelper::MoneyRaiseBarRound(raiseMinBet + BigBlind() * (static_cast<std::int64_t>(value) - 1));
}

void RaisePanelController::UpdatePotButtons() {
  const auto& game = Table().gameData;
  const auto least = game && game->tableData ? game->tableData->mraise : 0;
  const auto pot = Pot(), chips = Models().playerModel ? Models().playerModel->potOnTable : 0;
  VSLLogger::Log("table pot: " + std::to_string(pot));
  VSLLogger::Log("player pot: " + std::to_string(chips));
  VSLLogger::Log("mraise: " + std::to_string(least));
  // With a pot of 300, a least raise of 200 and 1000 chips, the pot button works, but the half pot
  // button does not, since 150 is below 200.
  potRaiseButton->interactable = chips >= pot && pot >= least;
  halfPotRaiseButton->interactable = chips >= pot / 2 && pot / 2 >= least;
}

void RaisePanelController::UpdateBetLabel() {
  SoundsManager::Instance()->PlayOneSound(VSLSoundsEnum::LEVERS_SLIDERS);
  currentBetLabel->text = TextHelper::CurrencyString(toBet);
  auto place = rectBetLabel->LocalPosition();
  place.x = sliderRasie->Value() > sliderRasie->minValue * 1.1f ? 0 : kLabelAside;
  rectBetLabel->SetLocalPosition(place);
}

// ---- Buttons

void RaisePanelController::OnSliderRasieValueChanged(float) {
  toBet = CalculateBetLevel();
  UpdateBetLabel();
}

void RaisePanelController::OnIncRaiseButtonClick() {
  if (sliderRasie->Value() < sliderSlices) sliderRasie->SetValue(sliderRasie->Value() + 1);
}

void RaisePanelController::OnDecRaiseButtonClick() {
  if (sliderRasie->Value() > 1) sliderRasie->SetValue(sliderRasie->Value() - 1);
}

void RaisePanelController::OnHalfPotRaiseButtonClick() { Raise(Pot() / 2); }
void RaisePanelController::OnPotRaiseButtonClick() { Raise(Pot()); }

void RaisePanelController::Raise(std::int64_t amount) {
  toBet = amount;
  OnRaiseButtonClick();
}

void RaisePanelController::OnCloseButtonClick() {
  SoundsManager::Instance()->PlayOneSound(VSLSoundsEnum::CLICK_BUTTON);
  GetNode().SetActive(false);
}

void RaisePanelController::OnRaiseButtonClick() {
  if (!VSLSocketIOHandler::IsSocketConnected) return;
  // A shortcut can set less than the minimum, so 150 goes out as 200 when the minimum is 200.
  toBet = std::max(toBet, raiseMinBet);
  OnCloseButtonClick();
  const auto table = GameManager::Instance();
  if (const auto& game = Table().gameData; table && game) table->OnGameActions({Move::Bet, toBet}, game->turn);
}

}  // namespace Vostrel
