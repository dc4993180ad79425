#pragma once

#include "Engine/UI/Text.h"
#include "Features/Table/Hud/HudPanel.h"

namespace Vostrel {

// What there is to win, and the hand that has won it.
class PotPanel : public HudPanel {
 public:
  static void Describe(Description<PotPanel>& d);
  void Draw(const HudState&) override {}  // the pot grows when the bets have reached it
  void BeginHand() override { UpdateWinType(""); }
  void UpdatePotAmount(const std::string& amount);  // empty: none
  void UpdateWinType(const std::string& name);

 private:
  Ref<Node> pot, winType;
  Ref<Text> potLabel, winTypeLabel;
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
