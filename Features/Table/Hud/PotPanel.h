#pragma once

#include "Engine/UI/Text.h"
#include "Features/Table/Hud/HudPanel.h"

namespace Vostrel {

// What there is to win, and the hand that has won it.
class PotPanel : public HudPanel {
 public:
  static void Describe(Description<PotPanel>& d);
  // The pot itself grows when the bets have reached it; until then there is what they add up to.
  void Draw(const HudState& state) override;
  void BeginHand() override { UpdateWinType(""); }
  void Hide() override { total->SetActive(false); }
  void UpdatePotAmount(const std::string& amount);  // empty: none
  void UpdateWinType(const std::string& name);  // takes the pot's place when that has gone to its winner

 private:
  Ref<Node> pot, total, winType;
  Ref<Text> potLabel, totalLabel, winTypeLabel;
};

// Lets others see the player's cards after the hand.
class ShowCardsPanel : public HudPanel {
 public:
  static void Describe(Description<ShowCardsPanel>& d);
  void Draw(const HudState& state) override;
  void BeginHand() override { _isAsked = false; }
  void Hide() override { showCardsButton->SetActive(false); }

 private:
  void OnShowCardsButtonClicked();

  Ref<Node> showCardsButton;
  bool _isAsked = false;  // once in a hand
};

}  // namespace Vostrel
