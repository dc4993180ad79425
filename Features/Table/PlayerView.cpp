#include "Features/Table/PlayerView.h"

#include "App/Session/ModelsManager.h"
#include "App/SoundsManager.h"
#include "Core/Data/IVSLPlayerPictures.h"
#include "Core/Data/VSLSoundsEnum.h"
#include "Core/Helpers/TextHelper.h"
#include "Engine/Kits/Kits.h"
#include "Engine/Kits/Phone.h"
#include "Features/Table/TableModel.h"

namespace Vostrel {
namespace {

const Registered<PlayerView> registered;

constexpr float _turnScale = 1.04f, _turnDuration = 0.3f;

std::shared_ptr<GameModel> Game() { return Table().gameData; }

void ShowWinning(CardBuilder2D& card, Node& outline, const std::string& code, const std::string& winning) {
  const bool isWinning = !code.empty() && winning.find(code) != std::string::npos;
  outline.SetActive(isWinning);
  card.SetColor(isWinning ? Color::White() : kDimmed);
}

}  // namespace

void PlayerView::SetPlayer(const std::string& name, const std::string& avatarId) {
  playerName->leftToRight = true;
  playerName->text = TextHelper::GetFirstNameFromName(name);
  const auto pictures = IVSLPlayerPictures::Current;
  if (const auto picture = pictures ? pictures->GetDefaultAvatar(avatarId) : nullptr) avatar->sprite = picture;
}

void PlayerView::SetPlace(int place) {
  const auto* side = places->Find(place == 0 ? "Own" : place <= 2 ? "Left" : "Right");
  if (!side) return;
  ClipRun run;
  run.Start(*side, GetNode());
  run.Show(0, 0);
}

// ---- Cards

void PlayerView::UpdateCards(const std::string& card1, const std::string& card2) {
  _card1 = card1;
  _card2 = card2;
  if (card1.empty() || card2.empty()) return ClearCards();
  if (isLocalPlayer || isFoldMode) return;
  const bool isHidden = card1 == "fd";
  backCardsImage->SetActive(isHidden);
  cardsObj->SetActive(!isHidden && !IsShowingCards());
  card1Image->BuildCard(card1);
  card2Image->BuildCard(card2);
}

void PlayerView::ClearCards() {
  if (isFoldMode) return;
  backCardsImage->SetActive(false);
  cardsObj->SetActive(false);
}

void PlayerView::SetFoldMode(bool isLocal) {
  if (std::exchange(isFoldMode, true)) return;
  backCardsImage->SetActive(false);
  cardsObj->SetActive(false);
  foldCardsImage->SetActive(!isLocal);
  totalAmountLabel->SetAlpha(0.5f);
  avatar->color = kDimmed;
  video->SetDimmed(true);
}

void PlayerView::CleanFoldMode() {
  isFoldMode = false;
  foldCardsImage->SetActive(false);
  totalAmountLabel->SetAlpha(1);
  avatar->color = Color::White();
  video->SetDimmed(false);
}

void PlayerView::ShowCards(const std::string& card1, const std::string& card2, float seconds) {
  _showCard1->BuildCard(card1);
  _showCard2->BuildCard(card2);
  _showCardsContainer->SetActive(true);
  CleanFoldMode();
  ClearCards();
  _hideCards.Kill();
  _hideCards = Tween::Call(seconds, [this] { _showCardsContainer->SetActive(false); }).Target(*this).InRealTime();
}

// ---- His turn

void PlayerView::SetTurn(bool isTurn) {
  for (const auto& sign : {turnGlow, timerTrack, timeLeft}) sign->SetActive(isTurn);
  if (isTurn) CleanFoldMode();
  Tween::KillAll(*main);
  Tween::Scale(*main, isTurn ? _turnScale : 1, _turnDuration);
}

void PlayerView::StartTimer(Callback<> done) {
  ClearTimer();
  const auto game = Game();
  if (!game) return;
  _timerDone = std::move(done);
  isLastVibrate = true;
  game->OriginalStartTimer = game->Timer;
  if (game->Timer <= 0) return _timerDone();
  SetTimerFiller();
  talkTimerCoroutine = StartRoutine(TalkTimer());
}

void PlayerView::SetTimerFiller() {
  timerFiller.Kill();
  const auto game = Game();
  if (!game || game->speed <= 0) return;
  timerImage->fillAmount = static_cast<float>(game->Timer) / static_cast<float>(game->speed);
  SetTimerColor();
  timerFiller = Tween::Fill(*timerImage, 0, static_cast<float>(game->Timer))
                    .Ease(Ease::Linear)
                    .OnUpdate(this, &PlayerView::SetTimerColor)
                    .OnComplete(this, [this] { _timerDone(); });
}

void PlayerView::SetTimerColor() {
  const float left = timerImage->fillAmount;
  timerImage->color = timersColors.at(left > 0.5f ? 2 : left > 0.25f ? 1 : 0);
  timeLeftLabel->color = timerImage->color;
  if (const auto game = Game()) timeLeftLabel->text = std::to_string(std::max(game->Timer, 0));
  if (left > 0.25f || !isLocalPlayer || !std::exchange(isLastVibrate, false)) return;
  if (Models().settingsData.vibrationEnabled) Engine::Kits::Phone().Vibrate();
  SoundsManager::Instance()->PlaySound(VSLSoundsEnum::TIMER_LOOP);
}

Routine PlayerView::TalkTimer() {
  for (auto game = Game(); game && game->Timer > 0; game = Game()) {
    co_await Seconds(1);
    if (const auto now = Game()) now->DecreaseTimer(1);
  }
}

void PlayerView::ClearTimer() {
  timerFiller.Kill();
  talkTimerCoroutine.Stop();
  if (isLocalPlayer && talkTimerCoroutine) SoundsManager::Instance()->StopSound(VSLSoundsEnum::TIMER_LOOP);
  talkTimerCoroutine = {};
  isLastVibrate = false;
  timerImage->fillAmount = 0;
}

// ---- The end of a hand

void PlayerView::SetWinner(const std::string& cards, const std::string& amount) {
  if (!winnerGameObject->IsActive()) SoundsManager::Instance()->PlayOneSound(VSLSoundsEnum::WINNER);
  winnerGameObject->SetActive(true);
  winnerGlow->SetActive(true);
  allInGlow->SetActive(false);
  winnerLabel->text = amount.empty() ? "Winner" : "+" + amount;
  if (cards.empty()) return;
  ShowWinning(*card1Image, *CardImageOutline1, _card1, cards);
  ShowWinning(*card2Image, *CardImageOutline2, _card2, cards);
}

void PlayerView::ClearWinner() {
  winnerGameObject->SetActive(false);
  winnerGlow->SetActive(false);
  CardImageOutline1->SetActive(false);
  CardImageOutline2->SetActive(false);
  card1Image->SetColor(Color::White());
  card2Image->SetColor(Color::White());
}

void PlayerView::ResetView() {
  CleanFoldMode();
  ClearWinner();
  ClearCards();
  ClearTimer();
  SetTurn(false);
  SetAllIn(false);
  content->SetActive(true);
}

void PlayerView::Describe(Description<PlayerView>& d) {
  using C = PlayerView;
  d.Base<Component>()
      .Fields<&C::mainButton, &C::content, &C::betLabel, &C::video, &C::main, &C::places, &C::turnGlow, &C::winnerGlow, &C::allInGlow,
              &C::timerTrack, &C::timeLeft, &C::timeLeftLabel, &C::winnerLabel, &C::cardsObj, &C::backCardsImage,
              &C::foldCardsImage, &C::winnerGameObject, &C::_chipLeaderCrownObject, &C::CardImageOutline1, &C::CardImageOutline2, &C::_showCardsContainer,
              &C::timerImage, &C::avatar, &C::totalAmountLabel, &C::playerName, &C::card1Image, &C::card2Image,
              &C::_showCard1, &C::_showCard2, &C::timersColors>();
}

}  // namespace Vostrel
