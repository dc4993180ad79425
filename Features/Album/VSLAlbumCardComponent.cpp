/*
 * Draws one album card in two settings: on the page of its set, and as it comes out of a pack. The
 * shared base fills in name, stars, materials and picture and switches between back and front,
 * while the derived cards decide which side shows and which marks go with it. An unpacked card is
 * set up face down, may tremble, and is then turned over with its face swapped in halfway. Cards
 * are pooled, so what one use leaves behind is cleared on return or by the next Init.
 */
#include "Features/Album/VSLAlbumCardComponent.h"

#include "Engine/Animation/Tween.h"
#include "Engine/Sound/Sound.h"

namespace Vostrel {
namespace {

const Registered<VSLInAlbumCardComponent, VSLUnpackAlbumCardComponent> registered;

}  // namespace

void VSLAlbumCardComponent::SetView(const VSLBaseCardComponentData& card, bool isFront) {
  nameText->text = card.CardArt.CardName;
  for (int i = 0; i < std::ssize(stars); ++i) stars[i]->SetActive(i < card.CardArt.StarsAmount);
  // Must come before ShowFront, which reads _isRare to decide on the frame.
  _isRare = IsRare(card.CardArt);
  if (!card.FrameMaterial.AssetName.empty()) spriteMaterialsLoader->Init(card.FrameMaterial);
  if (textMaterialsLoader && !card.FontMaterial.AssetName.empty()) textMaterialsLoader->Init(card.FontMaterial);
  cardImageLoader->Init(card.CardArt.CardConfigData);
  ShowFront(isFront);
}

void VSLAlbumCardComponent::ShowFront(bool isFront) {
  cardBack->SetActive(!isFront);
  rareFrame->SetActive(isFront && _isRare);
}

void VSLAlbumCardComponent::OnReturnedToPool() {
  // Kill first, then reset: a tween still running would write its own scale or rotation over these
  // values.
  Tween::KillAll(GetNode());
  GetNode().SetScale({1, 1, 1});
  GetNode().SetRotation({});
}

void VSLAlbumCardComponent::Describe(Description<VSLAlbumCardComponent>& d) {
  using T = VSLAlbumCardComponent;
  d.Base<VSLBaseMono>().Implements<IVSLPoolable>();
  d.Fields<&T::cardImageLoader, &T::spriteMaterialsLoader, &T::nameText, &T::stars, &T::newRibbon, &T::cardBack, &T::rareFrame>();
  d.Optional<&T::textMaterialsLoader>();
}

// ---- In the album

void VSLInAlbumCardComponent::Init(std::shared_ptr<VSLInAlbumCardComponentData> card) {
  VSLBaseMono::Init();
  _card = std::move(card);
  SetView(*_card, _card->IsCollected);
  ToggleNewRibbon(_card->IsCollected && !_card->WasWatched);
}

void VSLInAlbumCardComponent::SetWatched() {
  if (!_card) return;
  // The data is shared, so a later Init with the same card brings no ribbon back.
  _card->WasWatched = true;
  ToggleNewRibbon(false);
}

void VSLInAlbumCardComponent::OnCardClicked() {
  if (_card && _card->IsCollected) _card->OnCardClicked.SafeInvoke(_card, GetNode());
}

void VSLInAlbumCardComponent::Describe(Description<VSLInAlbumCardComponent>& d) {
  d.Base<VSLAlbumCardComponent>().Methods<&VSLInAlbumCardComponent::OnCardClicked>();
}

// ---- Out of a pack

void VSLUnpackAlbumCardComponent::Init(VSLUnpackCardComponentData card) {
  VSLBaseMono::Init();
  _card = std::move(card);
  _isFaceUp = false;
  SetView(_card, false);
  ToggleNewRibbon(false);
  duplicateMark->SetActive(false);
  rareGlow->SetActive(false);
}

void VSLUnpackAlbumCardComponent::ShowFace() {
  ShowFront(true);
  ToggleNewRibbon(IsNewCard());
  duplicateMark->SetActive(!IsNewCard());
  // Also puts out the glow that Tremble lit if the card turns out not to be rare.
  rareGlow->SetActive(IsRare());
}

void VSLUnpackAlbumCardComponent::Tremble(float seconds) {
  rareGlow->SetActive(true);
  Sound::Play("Card_trembles");
  Tween::ShakeRotation(GetNode(), seconds, {.strength = {0, 0, 7}, .vibrato = 22});
  Tween::Scale(GetNode(), 1.12f, seconds).Ease(Ease::InQuad);
}

void VSLUnpackAlbumCardComponent::TurnOver(float seconds) {
  // The card turns once per Init; a second call is ignored, even one with zero seconds during a
  // running flip.
  if (std::exchange(_isFaceUp, true)) return;
  Node& node = GetNode();
  Tween::CompleteAll(node);
  node.SetRotation({});
  if (seconds <= 0) {
    node.SetScale({1, 1, 1});
    return ShowFace();
  }
  Sound::Play(IsRare() ? "Win" : "DrawingCard03");
  // Tremble leaves the card at 1.12. With seconds = 0.4 the flip is over at 0.4, and a rare card
  // stays large until 0.8 and is back to normal size at 1.2.
  if (IsRare()) Tween::Scale(node, 1, seconds).Ease(Ease::InOutQuad).Delay(2 * seconds).Target(*this);
  // At 90 degrees the card is seen edge-on, so the change from back to face doesn't show.
  Sequence::New()
      .Append(Tween::Rotate(node, {0, 90, 0}, seconds / 2).Ease(Ease::InQuad))
      .Call(this, &VSLUnpackAlbumCardComponent::ShowFace)
      .Append(Tween::Rotate(node, {}, seconds / 2).Ease(Ease::OutBack))
      .Target(*this);
}

void VSLUnpackAlbumCardComponent::OnReturnedToPool() {
  // The flip and the delayed shrinking have this component as their target, not the node, so the
  // base class's KillAll on the node would miss them.
  Tween::KillAll(*this);
  VSLAlbumCardComponent::OnReturnedToPool();
}

void VSLUnpackAlbumCardComponent::Describe(Description<VSLUnpackAlbumCardComponent>& d) {
  d.Base<VSLAlbumCardComponent>().Fields<&VSLUnpackAlbumCardComponent::duplicateMark, &VSLUnpackAlbumCardComponent::rareGlow>();
}

}  // namespace Vostrel
