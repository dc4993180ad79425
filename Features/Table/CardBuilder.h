#pragma once

#include <array>

#include "Core/Base/VSLBaseMono.h"
#include "Engine/Animation/Animator.h"
#include "Engine/UI/Image.h"

namespace Vostrel {

constexpr Color kDimmed{0.46f, 0.5f, 0.68f, 1};  // of cards and faces that are out of the hand

// A card on the screen. Cards travel as codes of rank and suit, "TH".
class CardBuilderBase : public VSLBaseMono {
 public:
  static void Describe(Description<CardBuilderBase>& d);
  static constexpr std::string_view suits = "SHDC", ranks = "23456789TJQKA";

  // False for what the server sends in place of a hidden or missing card.
  static bool IsCard(std::string_view code) { return !code.empty() && code != "fd" && code != "na"; }
  static std::vector<std::string> CardsIn(std::string_view text);  // "AS,KD" or "AS|KD"
  // Random cards that all differ, 52 at most.
  static std::vector<std::string> GetRandomCards(std::size_t count);

  // Shows a card; an invalid code leaves the picture as it was.
  void BuildCard(std::string_view code);
  Color GetColor() const { return face->tint; }
  void SetColor(Color color) { face->tint = color; }

  Ref<Node> cardFace;

 protected:
  Ref<Image> face;
};

// A card in a seat, the footer or a dialog.
class CardBuilder2D : public CardBuilderBase {
 public:
  static void Describe(Description<CardBuilder2D>& d);
};

// A card on the felt, which can move and turn.
class CardBuilder3D : public CardBuilderBase {
 public:
  static void Describe(Description<CardBuilder3D>& d);

  // The back that covers the card until the rabbit hunt reveals it.
  void SetRabbitBack(Node& back);
  void SetRabbitHuntActive(bool isActive);
  void PlayRabbitHuntBeatAnimation() { TriggerRabbit("Beat"); }
  void PlayRabbitHuntRevealAnimation() { TriggerRabbit("Reveal"); }

  Ref<Node> cardGlow, rabbitHuntHolder;
  Ref<Image> cardDynamicGlow;
  Ref<Animator> animator;

 private:
  void TriggerRabbit(std::string_view trigger);
  Ref<Node> _rabbitBack;
};

}  // namespace Vostrel
