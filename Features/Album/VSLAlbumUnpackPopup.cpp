/*
 * Drives the popup that opens packs, from the first press to the closing. CreatePack puts a pack
 * on show and makes it ready. OnPressed then starts Unpack, which asks the server once for the
 * contents of all packs, reveals the cards of the current one, sends them off, and either calls
 * CreatePack for the next pack or ends in Finish. The steps share _currentPackIndex,
 * _cardsComponents and _isHurried. A press sets _isHurried, which cuts short every Pause until a
 * step clears it, so a step that shouldn't inherit an earlier press has to clear it first.
 */
#include "Features/Album/VSLAlbumUnpackPopup.h"

#include "App/Dialogs/InfoToaster.h"
#include "Core/Events/VSLAnalyticEvents.h"
#include "Core/Items/IVSLRewardsClaimer.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Loop/Clock.h"
#include "Engine/Sound/Sound.h"

namespace Vostrel {
namespace {

const Registered<VSLPackAnimationsComponent, VSLAlbumUnpackPopup> registered;

constexpr Vector2 kCardPlace{338, 480};
constexpr Vector2 kOpening{0, 180};  // where the cards leave the torn pack
constexpr double kForPachinko = 10;  // seconds
constexpr float kDealing = 0.38f, kBetweenCards = 0.09f, kTurning = 0.3f, kBeforeRare = 0.65f, kAfterRare = 0.8f, kLeaving = 0.42f;

// Rows hold up to three cards, but four cards go two by two. Each row is centred by its own number
// of cards. Five cards make two rows: x is -338, 0 and 338 at y 240, then -169 and 169 at y -240.
// index must be below count.
Vector2 PlaceOf(std::size_t index, std::size_t count) {
  const std::size_t most = count == 4 ? 2 : 3, rows = (count + most - 1) / most, row = index / most;
  const auto inRow = std::min(most, count - row * most);
  return {kCardPlace.x * (static_cast<float>(index % most) - static_cast<float>(inRow - 1) / 2),
          kCardPlace.y * (static_cast<float>(rows - 1) / 2 - static_cast<float>(row))};
}

}  // namespace

FIELDS_OF(VSLBaseMono, VSLPackAnimationsComponent, &T::packAnimator)

void VSLAlbumUnpackPopup::Describe(Description<VSLAlbumUnpackPopup>& d) {
  using T = VSLAlbumUnpackPopup;
  d.Base<VSLBasePopupOf>().Injected<&T::_albumService, &T::_poolService, &T::_factoryService>().Methods<&T::OnPressed>();
  d.Fields<&T::backdropAnimator, &T::packHolder, &T::plainPack, &T::cardsHolder, &T::tapHint, &T::waiting, &T::newCardsExitPoint,
           &T::duplicatedCardsExitPoint, &T::packsCountText, &T::duplicatesText, &T::hintText, &T::delayBeforePackOpen,
           &T::delayAfterPackOpen, &T::delayBeforeClosing>();
}

void VSLAlbumUnpackPopup::Init(std::shared_ptr<VSLBasePopupData> data) {
  IsSupportingBackButton = false;
  VSLBasePopupOf::Init(std::move(data));
  newCardsExitPoint->SetActive(false);
  duplicatedCardsExitPoint->SetActive(false);
  CreatePack();
  SetPacksCountText();
}

void VSLAlbumUnpackPopup::SetPacksCountText() {
  // Counts the packs asked for until the server has answered, then the packs it sent.
  const auto packs = _packsResults ? _packsResults->size() : Data().PacksData.size();
  packsCountText->GetNode().Parent()->SetActive(packs > 1);
  packsCountText->text = Format("Pack {0} of {1}", _currentPackIndex + 1, packs);
}

// A pack whose art can't be loaded is shown as a plain one.
Task<> VSLAlbumUnpackPopup::CreatePack() {
  co_await EndWith(this);
  // Neither Init nor Unpack waits for this task, so a press while the art loads must not start
  // Unpack.
  _isReadyToUnpack = false;
  if (_packAnimations) Engine::Destroy(&_packAnimations->GetNode());
  // Cleared before the loading suspends this task, so that no press meets the destroyed pack
  // meanwhile.
  _packAnimations = nullptr;
  plainPack->SetActive(false);
  const auto& packs = Data().PacksData;
  // Should the answer hold more packs than were asked for, those past the end of PacksData look
  // plain.
  const auto* graphics = _currentPackIndex < packs.size() ? _albumService->GetPackGraphicsData(packs[_currentPackIndex]) : nullptr;
  if (graphics && graphics->UnpackGraphics) {
    _packAnimations = co_await _factoryService->RequestAssetCreate<VSLPackAnimationsComponent>(*graphics->UnpackGraphics);
  }
  if (_packAnimations) {
    Node& pack = _packAnimations->GetNode();
    pack.SetParent(packHolder.Get(), Keep::LocalPlacement);
    pack.SetAnchoredPosition({});
    pack.SetActive(true);
  }
  plainPack->SetActive(!_packAnimations);
  hintText->text = "Tap to open";
  tapHint->SetActive(true);
  _isReadyToUnpack = true;
}

void VSLAlbumUnpackPopup::OnPressed() {
  _isHurried = true;
  // The exchange lets a single press start Unpack; later ones just hurry it until CreatePack is
  // done again. IsInitialized is tested first, so an early press doesn't use up the readiness.
  if (IsInitialized && std::exchange(_isReadyToUnpack, false)) StartRoutine(Unpack());
}

Routine VSLAlbumUnpackPopup::Pause(float seconds) {
  // There is no wait if a press came before the call, or if seconds is zero or less. The flag
  // stays set, so one press skips the following pauses too.
  const double end = Clock::Time() + seconds;
  co_await Until([this, end] { return _isHurried || Clock::Time() >= end; });
}

// ---- A pack

Routine VSLAlbumUnpackPopup::Unpack() {
  tapHint->SetActive(false);
  if (_packAnimations) _packAnimations->OnUnpackClicked();
  backdropAnimator->SetTrigger("Click");
  Sound::Play("gift");
  const double clicked = Clock::Time();
  // The first answer covers all packs, so from the second pack on there is no request and no
  // waiting.
  waiting->SetActive(!_packsResults);
  if (!_packsResults) {
    // Packs won at the pachinko board are the player's once the server has heard that he collected them.
    const auto pachinko = FindService<IVSLRewardsClaimer>();
    // Without a claimer there is nothing to wait for, and after ten seconds the request goes out
    // anyway.
    const auto isTold = [pachinko, clicked] { return !pachinko || !pachinko->IsAwaitingRewards || Clock::Time() > clicked + kForPachinko; };
    co_await Until(isTold);
    const auto reply = co_await _albumService->RequestUnpack(Data().PacksData);
    waiting->SetActive(false);
    if (!reply || reply->Packs.empty()) {
      VSLLogger::LogException("RequestUnpack failed, closing popup");
      ShowInfo("The pack can’t be shown just now. Whatever is in it stays yours.");
      ClosePopup();
      co_return;
    }
    _points = reply->PointsReceived;
    _packsResults = _albumService->GetCardsDataForUnpack(reply->Packs);
    SetPacksCountText();
  }
  // Forgets the press that tore the pack and those made during the request.
  _isHurried = false;
  // Time spent on the request counts towards the delay. Of 0.55 seconds, 0.35 remain after a
  // request of 0.2; after one of 2 seconds the rest is negative and the pack opens at once.
  co_await Pause(delayBeforePackOpen - static_cast<float>(Clock::Time() - clicked));
  if (_packAnimations) _packAnimations->OnPackOpen();
  Sound::Play("Pack_tears");
  plainPack->SetActive(false);
  co_await RevealCards();

  hintText->text = "Tap to continue";
  tapHint->SetActive(true);
  _isHurried = false;
  co_await Pause(delayAfterPackOpen);
  tapHint->SetActive(false);
  co_await SendCardsOff();

  if (++_currentPackIndex >= _packsResults->size()) {
    co_await Finish();
    co_return;
  }
  backdropAnimator->SetTrigger("NextPack");
  SetPacksCountText();
  // Not awaited: this routine ends here, and a press starts another once the pack is ready.
  CreatePack();
}

void VSLAlbumUnpackPopup::LayOut() {
  const auto& cards = _packsResults->at(_currentPackIndex).Cards;
  _cardsComponents = _poolService->GetPoolables<VSLUnpackAlbumCardComponent>(_albumService->GetPrefabsData().UnpackCardPrefabData,
                                                                             static_cast<std::int32_t>(cards.size()));
  InitComponentsWithData(_cardsComponents, cards);
  for (std::size_t i = 0; i < _cardsComponents.size(); ++i) {
    Node& card = _cardsComponents[i]->GetNode();
    card.SetParent(cardsHolder.Get(), Keep::LocalPlacement);
    card.SetActive(true);
    card.SetAnchoredPosition(kOpening);
    card.SetScale({0.3f, 0.3f, 1});
    card.SetRotation({0, 0, i % 2 ? 40.f : -40.f});
    // The card at index 2 sets out after 0.18 seconds and arrives at 0.56.
    const float delay = kBetweenCards * static_cast<float>(i);
    Tween::Move(card, PlaceOf(i, _cardsComponents.size()), kDealing).Ease(Ease::OutBack).Delay(delay);
    Tween::Scale(card, 1, kDealing).Ease(Ease::OutCubic).Delay(delay);
    Tween::Rotate(card, {}, kDealing).Ease(Ease::OutCubic).Delay(delay);
  }
}

Routine VSLAlbumUnpackPopup::RevealCards() {
  LayOut();
  // Ends 0.09 seconds after the last arrival: with five cards, at 0.83 against 0.74. If a press
  // cuts it short, the tweens are completed below, so that cards turn over in their places.
  co_await Pause(kDealing + kBetweenCards * static_cast<float>(_cardsComponents.size()));
  for (const auto& card : _cardsComponents) Tween::CompleteAll(card->GetNode());
  for (const auto& card : _cardsComponents) {
    if (card->IsRare() && !_isHurried) {
      card->GetNode().SetAsLastSibling();
      card->Tremble(kBeforeRare);
      co_await Pause(kBeforeRare);
    }
    card->TurnOver(_isHurried ? 0 : kTurning);
    // An ordinary card gets 0.21 of its 0.3 seconds before the next one starts, so turns overlap.
    // A rare one has 0.8 to itself.
    co_await Pause(card->IsRare() ? kAfterRare : kTurning * 0.7f);
  }
  if (!_isHurried) co_await Seconds(kTurning);
  for (const auto& card : _cardsComponents) Tween::CompleteAll(*card);
}

// ---- Where the cards go

Routine VSLAlbumUnpackPopup::SendCardsOff() {
  _isHurried = false;
  for (const bool isNew : {true, false}) {
    const Ref target = isNew ? newCardsExitPoint : duplicatedCardsExitPoint;
    for (const auto& card : _cardsComponents) {
      // The first cards can land, and be back in the pool, while later ones are still leaving.
      if (!card || card->IsInPool || card->IsNewCard() != isNew) continue;
      target->SetActive(true);
      Node& node = card->GetNode();
      node.SetAsLastSibling();
      Tween::MoveWorld(node, target->Position(), kLeaving).Ease(Ease::InCubic);
      Tween::Scale(node, 0.18f, kLeaving).Ease(Ease::InQuad).OnComplete(this, [this, card] { Land(*card); });
      if (!_isHurried) co_await Seconds(kBetweenCards);
    }
  }
  // Outlasts the last flight, 0.52 seconds against 0.42. After a press some cards may still be in
  // the air; the loop below lands them.
  co_await Pause(kLeaving + 0.1f);
  for (const auto& card : _cardsComponents) {
    if (card && !card->IsInPool) Land(*card);
  }
  _cardsComponents.clear();
}

void VSLAlbumUnpackPopup::Land(VSLUnpackAlbumCardComponent& card) {
  // A card can get here from its tween and from the loop in SendCardsOff. This keeps a duplicate
  // from being counted and returned twice.
  if (card.IsInPool) return;
  Node& place = *(card.IsNewCard() ? newCardsExitPoint : duplicatedCardsExitPoint);
  // Cards land about 0.09 seconds apart but a shake takes 0.25, so the running one is ended before
  // the next begins.
  Tween::CompleteAll(place);
  Tween::ShakeScale(place, 0.25f, {.strength = {0.25f, 0.25f, 0}});
  // The count runs on through all packs of the popup.
  if (!card.IsNewCard()) duplicatesText->text = Format("x{0}", ++_duplicates);
  Sound::Play("DrawingCard04");
  _poolService->ReturnPoolable(card);
}

Routine VSLAlbumUnpackPopup::Finish() {
  if (_points > 0) {
    // The points from the server's one answer, for all packs, replace the count of duplicates.
    duplicatesText->text = Format("+{0}", _points);
    Tween::ShakeScale(*duplicatedCardsExitPoint, 0.4f, {.strength = {0.35f, 0.35f, 0}});
    Sound::Play("Chips_collect");
  }
  _isHurried = false;
  co_await Pause(_points > 0 ? delayBeforeClosing : 0.3f);
  ClosePopup();
}

void VSLAlbumUnpackPopup::ReturnCards() {
  // Cards are left here if the popup closes in the middle of a pack. Emptying the member first
  // means a second call finds nothing to return.
  for (const auto& card : std::exchange(_cardsComponents, {})) {
    if (card && !card->IsInPool) _poolService->ReturnPoolable(*card);
  }
}

void VSLAlbumUnpackPopup::OnPopupClosed() {
  ReturnCards();
  VSLBasePopupOf::OnPopupClosed();
}

void VSLAlbumUnpackPopup::InvokeImpressionEvent(const std::string& impressionName, const std::string& action, bool isView) {
  // The last value is the number of packs the popup was opened with, even if the server sent
  // another number.
  InvokeImpressionEvent(VSLOnBaseImpressionEvent(isView, FeatureName(), impressionName, action, InjectedData->PopupAssetName,
                                                 CurrentPageID.ReactiveValue(), Boxed(std::to_string(Data().PacksData.size()))));
}

}  // namespace Vostrel
