/*
 * Makes and reads two-character card codes and puts the matching picture on a card. A 3D card also
 * carries a back for the rabbit hunt, which it can show, hide and animate; without a back those
 * calls do nothing.
 */
#include "Features/Table/CardBuilder.h"

#include "Core/Helpers/Random.h"
#include "Engine/Assets/Assets.h"

namespace Vostrel {

void CardBuilder2D::Describe(Description<CardBuilder2D>& d) { d.Base<CardBuilderBase>(); }

const Registered<CardBuilder2D, CardBuilder3D> registered;

std::vector<std::string> CardBuilderBase::GetRandomCards(std::size_t count) {
  std::vector<std::string> deck;
  for (const char rank : ranks) {
    // The braces build a text of two characters, rank first, such as "TH".
    for (const char suit : suits) deck.push_back({rank, suit});
  }
  VSLGeneralUtils::ShuffleList(deck, VSLGeneralUtils::RandomGenerator());
  // The whole deck is shuffled before it is cut, so the cards differ, and asking for more than 52
  // gives 52.
  deck.resize(std::min(count, deck.size()));
  return deck;
}

std::vector<std::string> CardBuilderBase::CardsIn(std::string_view text) {
  std::vector<std::string> cards;
  // Each step skips two characters and one separator, whichever it is. "AS,KD" is read at 0 and 3;
  // an incomplete code at the end is left out.
  for (std::size_t at = 0; at + 2 <= text.size(); at += 3) cards.emplace_back(text.substr(at, 2));
  return cards;
}

void CardBuilderBase::BuildCard(std::string_view code) {
  constexpr auto none = std::string_view::npos;
  // Codes have to be in upper case, so "fd" and "na" are turned away here as well.
  if (code.size() != 2 || ranks.find(code[0]) == none || suits.find(code[1]) == none) return;
  // Setting this bit makes a capital letter small, while digits lie below 'A' and stay: "TH" loads
  // "cards/th" and "9S" loads "cards/9s".
  const auto lower = [](char letter) { return letter >= 'A' ? static_cast<char>(letter | 0x20) : letter; };
  face->sprite = Assets::Load<Sprite>(std::string("cards/") + lower(code[0]) + lower(code[1]));
}

void CardBuilderBase::Describe(Description<CardBuilderBase>& d) {
  d.Base<VSLBaseMono>().Fields<&CardBuilderBase::cardFace, &CardBuilderBase::face>();
}

void CardBuilder3D::SetRabbitBack(Node& back) {
  // The card owns its back, so an earlier one is destroyed when a new one takes its place.
  if (_rabbitBack) Destroy(_rabbitBack.Get());
  _rabbitBack = &back;
}

void CardBuilder3D::SetRabbitHuntActive(bool isActive) {
  if (_rabbitBack) _rabbitBack->SetActive(isActive);
}

void CardBuilder3D::TriggerRabbit(std::string_view trigger) {
  if (!_rabbitBack) return;
  if (auto* rabbit = _rabbitBack->GetInChildren<Animator>()) rabbit->SetTrigger(trigger);
}

void CardBuilder3D::Describe(Description<CardBuilder3D>& d) {
  using C = CardBuilder3D;
  d.Base<CardBuilderBase>().Fields<&C::animator>();
  d.Optional<&C::cardGlow, &C::rabbitHuntHolder, &C::cardDynamicGlow>();
}

}  // namespace Vostrel
