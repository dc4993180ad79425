/*
 * Draws one seat: name and picture, cards, the clock of a turn and the marks of a winner. What to
 * show comes in through calls, except the time, which is read from the table's game. Fold mode
 * locks the card images: UpdateCards and ClearCards leave them alone until CleanFoldMode. A turn's
 * clock starts in StartTimer, is set again from the game by SetTimerFiller and ends in ClearTimer,
 * which also stops the ticking.
 */
#include "Features/Table/PlayerView.h"

#include "App/Session/ModelsManager.h"
#include "App/SoundsManager.h"
#include "Core/Data/IVSLPlayerPictures.h"
#include "Core/Data/VSLSoundsEnum.h"
#include "Core/Helpers/Strings.h"
#include "Core/Helpers/TextHelper.h"
#include "Engine/Kits/Kits.h"
#include "Engine/Kits/Phone.h"
#include "Features/Table/TableModel.h"

namespace Vostrel {
namespace {

const Registered<PlayerView> registered;

constexpr float _turnScale = 1.04f, _turnDuration = 0.3f;

// Returned by value, so the caller's copy keeps the game alive while it is read.
std::shared_ptr<GameModel> Game() { return Table().gameData; }

void ShowWinning(CardBuilder2D& card, Node& outline, const std::string& code, const std::string& winning) {
  // The test for an empty code is needed because find("") succeeds in any string, and an unknown
  // card would count as winning.
  const bool isWinning = !code.empty() && winning.find(code) != std::string::npos;
  outline.SetActive(isWinning);
  card.SetColor(isWinning ? Color::White() : kDimmed);
}

}  // namespace

void PlayerView::SetPlayer(const std::string& name, const std::string& avatarId) {
  playerName->text = TextHelper::FirstName(name);
  const auto pictures = IVSLPlayerPictures::Current;
  // The default picture goes in first and stays if no photograph arrives.
  if (const auto picture = pictures ? pictures->GetDefaultAvatar(avatarId) : nullptr) avatar->sprite = picture;
  if (!pictures || !VSLGeneralUtils::IsValidFacebookID(avatarId)) return;
  Callback<const Ref<Sprite>&> loaded;
  loaded.Add(this, [this](const Ref<Sprite>& photograph) {
    if (photograph) avatar->sprite = photograph;
  });
  pictures->LoadSocialPicture(avatarId, loaded);
}

void PlayerView::SetPlace(int place) {
  // Places 1 and 2 use "Left", 3 and 4 "Right".
  const auto* side = places->Find(place == 0 ? "Own" : place <= 2 ? "Left" : "Right");
  if (!side) return;
  ClipRun run;
  run.Start(*side, GetNode());
  run.Show(0, 0);
}

void PlayerView::SetAllIn(bool isAllIn) {
  // This is called with each update of the amount; returning when nothing changes keeps the sound
  // to once per all-in.
  if (isAllIn == allInGlow->IsActive()) return;
  allInGlow->SetActive(isAllIn);
  if (isAllIn) SoundsManager::Instance()->PlayOneSound(VSLSoundsEnum::ALL_IN);
}

void PlayerView::SetWaiting(bool isWaiting) { waiting->SetActive(isWaiting); }

// ---- Cards

void PlayerView::UpdateCards(const std::string& card1, const std::string& card2) {
  // Kept even when nothing is drawn below, because SetWinner compares these codes with the winning
  // cards.
  _card1 = card1;
  _card2 = card2;
  if (card1.empty() || card2.empty()) return ClearCards();
  if (isLocalPlayer || isFoldMode) return;
  // The code "fd" stands for a face-down card, and the first card decides for both.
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
  // A repeated fold changes nothing. The own seat gets no picture of folded cards, only the
  // dimming.
  if (std::exchange(isFoldMode, true)) return;
  backCardsImage->SetActive(false);
  cardsObj->SetActive(false);
  foldCardsImage->SetActive(!isLocal);
  totalAmountLabel->SetAlpha(0.5f);
  video->SetDimmed(true);
}

// Doesn't bring the cards back; the next UpdateCards does that.
void PlayerView::CleanFoldMode() {
  isFoldMode = false;
  foldCardsImage->SetActive(false);
  totalAmountLabel->SetAlpha(1);
  video->SetDimmed(false);
}

void PlayerView::ShowCards(const std::string& card1, const std::string& card2, float seconds) {
  _showCard1->BuildCard(card1);
  _showCard2->BuildCard(card2);
  _showCardsContainer->SetActive(true);
  // Fold mode has to end first, since ClearCards returns at once while it lasts.
  CleanFoldMode();
  ClearCards();
  // A second showing gets its full time; the earlier call would hide it too soon.
  _hideCards.Kill();
  _hideCards = Tween::Call(seconds, this, &PlayerView::HideShownCards).InRealTime();
}

void PlayerView::HideShownCards() {
  _hideCards.Kill();
  _showCardsContainer->SetActive(false);
}

// ---- His turn

void PlayerView::SetTurn(bool isTurn) {
  turnGlow->GetNode().SetActive(isTurn);
  timerTrack->SetActive(isTurn);
  timeLeft->SetActive(isTurn);
  if (isTurn) CleanFoldMode();
  // Ends the scaling of the previous change of turn, which would compete with the new one.
  Tween::KillAll(*main);
  Tween::Scale(*main, isTurn ? _turnScale : 1, _turnDuration);
}

void PlayerView::StartTimer(Callback<> done) {
  // Has to come before the flag below, which ClearTimer resets.
  ClearTimer();
  _timerDone = std::move(done);
  isLastVibrate = true;
  SetTimerFiller();
}

// Can be called again during a turn: it drops the running fill and starts from the time that is
// left. Without a game or a positive speed no clock runs and _timerDone isn't raised; with no time
// left it is raised at once.
void PlayerView::SetTimerFiller() {
  timerFiller.Kill();
  const auto game = Game();
  if (!game || game->speed <= 0) return;
  const auto left = static_cast<float>(game->turn.SecondsLeft());
  if (left <= 0) return _timerDone();
  // With speed 20 and 5 s left the image starts at 0.25 and empties in those 5 s.
  timerImage->fillAmount = left / static_cast<float>(game->speed);
  SetTimerColor();
  timerFiller = Tween::Fill(*timerImage, 0, left).Ease(Ease::Linear).OnUpdate(this, &PlayerView::SetTimerColor).OnComplete(this, [this] {
    _timerDone();
  });
}

void PlayerView::SetTimerColor() {
  const float left = timerImage->fillAmount;
  // Over a half takes colour 2, over a quarter colour 1, the rest colour 0, so the list needs
  // three entries.
  timerImage->color = timersColors.at(left > 0.5f ? 2 : left > 0.25f ? 1 : 0);
  timeLeftLabel->color = turnGlow->color = timerImage->color;
  if (const auto game = Game()) timeLeftLabel->text = std::to_string(std::lround(game->turn.SecondsLeft()));
  // The exchange stands last, so the flag is used up only when the own clock reaches its last
  // quarter. Vibration and ticking thus start once per turn, although this runs on each step of
  // the fill.
  if (left > 0.25f || !isLocalPlayer || !std::exchange(isLastVibrate, false)) return;
  if (Models().settingsData.vibrationEnabled) Engine::Kits::Phone().Vibrate();
  isTicking = true;
  SoundsManager::Instance()->PlaySound(VSLSoundsEnum::TIMER_LOOP, true);
}

void PlayerView::ClearTimer() {
  timerFiller.Kill();
  // Only the view that started the loop stops it; another seat's ClearTimer leaves it playing.
  if (std::exchange(isTicking, false)) SoundsManager::Instance()->StopSound(VSLSoundsEnum::TIMER_LOOP);
  isLastVibrate = false;
  timerImage->fillAmount = 0;
}

// ---- The end of a hand

void PlayerView::SetWinner(const std::string& cards, const std::string& amount) {
  // A second call, perhaps with other cards or another amount, doesn't repeat the sound.
  if (!winnerGameObject->IsActive()) SoundsManager::Instance()->PlayOneSound(VSLSoundsEnum::WINNER);
  winnerGameObject->SetActive(true);
  winnerGlow->SetActive(true);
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
  // Undoes the dimming that ShowWinning gives to cards outside the winning ones.
  card1Image->SetColor(Color::White());
  card2Image->SetColor(Color::White());
}

void PlayerView::ResetView() {
  // Comes before ClearCards, which does nothing in fold mode.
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
      .Fields<&C::mainButton, &C::content, &C::ownSeat, &C::betLabel, &C::video, &C::places, &C::main, &C::plate, &C::turnGlow,
              &C::winnerGlow, &C::allInGlow, &C::waiting, &C::timerTrack, &C::timerImage, &C::timeLeft, &C::timeLeftLabel, &C::avatar,
              &C::playerName, &C::totalAmountLabel, &C::_chipLeaderCrownObject, &C::winnerGameObject, &C::winnerLabel, &C::cardsObj,
              &C::card1Image, &C::card2Image, &C::CardImageOutline1, &C::CardImageOutline2, &C::backCardsImage, &C::foldCardsImage,
              &C::_showCardsContainer, &C::_showCard1, &C::_showCard2, &C::timersColors>();
}

}  // namespace Vostrel
