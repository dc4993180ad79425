#pragma once

#include "Engine/Animation/Tween.h"
#include "Engine/UI/Image.h"
#include "Engine/UI/Text.h"
#include "Features/Table/CardBuilder.h"
#include "Features/Table/Hud/HudPanel.h"

namespace Vostrel {

// The player's cards and what they are worth.
class OwnHandPanel : public HudPanel {
 public:
  static void Describe(Description<OwnHandPanel>& d);
  void Draw(const HudState& state) override;
  void Hide() override;
  void ShowHandRank(std::int64_t value, const std::string& name);
  void ShowCardsLocal(float seconds);  // marks the cards as shown to the others

 private:
  void DrawCard(CardBuilder2D& card, Node& outline, const std::string& code, const HudState& state);

  Ref<Node> cardsObj, CardImageOutline1, CardImageOutline2, handRank, _showCardsLocalContainer;
  Ref<CardBuilder2D> card1Image, card2Image;
  Ref<Text> handRankLabel;
  Ref<Image> handRankFill;
  std::vector<Color> handRankColors;  // of weak, fair and strong hands
  Tween _hideCards, _boardOpens;
  std::int64_t _rank = 0;
  std::string _rankName;
  std::ptrdiff_t _boardSize = 0;
};

}  // namespace Vostrel
