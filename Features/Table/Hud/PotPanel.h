#pragma once

#include "Engine/UI/Text.h"
#include "Features/Table/Hud/HudPanel.h"

namespace Vostrel {

// What there is to win, and the hand that has won it.
class PotPanel : public HudPanel {
 public:
  static void Describe(Description<PotPanel>& d);
  // The pot itself grows when the bets have reached it; below it stands what it would come to with them.
  void Draw(const HudState& state) override;
  void BeginHand() override { UpdateWinType(""); }
  void Hide() override { total->SetActive(false); }
  Vector3 Place() const { return pot->Position(); }
  void UpdatePotAmount(const std::string& amount);  // an empty text hides the pot
  // The hand that has won takes the pot's place when that has gone. `which` names it when there are several.
  void UpdateWinType(const std::string& name, const std::string& which = {});

 private:
  void ShowTotal();

  Ref<Node> pot, total, winType, whichPot;
  Ref<Text> potLabel, totalLabel, winTypeLabel, whichPotLabel;
  std::string _total;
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
  bool _isAsked = false;  // the cards can be shown once in a hand
};

}  // namespace Vostrel
