#pragma once

#include "Features/Table/Hud/HudPanel.h"

namespace Vostrel {

class MovesPanel;
class PotPanel;
class PromptsPanel;

// What lies around the table: a list of panels, which all draw the same state. To add one, derive it from HudPanel and
// place it anywhere in the table's template.
class UIManager : public Component {
 public:
  static void Describe(Description<UIManager>& d);

  void UpdateData();  // redraws all panels from the models
  void BeginHand();
  void ShowTurn(bool isMine);
  void EndRound();
  void EndHand();
  void Hide();  // hides the panels while no hand is played

  void SetMode(HandMode mode);  // the mode lasts until the next hand
  // Ends the hand for a player who gets chips from the pot; `mode` is Won or PaidBack.
  void SetWinnerMode(HandMode mode, const std::string& winningCards);

  PotPanel& Pot() const { return *potPanel; }
  PromptsPanel& Prompts() const { return *promptsPanel; }

  void OnCreated() override;

 private:
  Ref<MovesPanel> movesPanel;
  Ref<PotPanel> potPanel;
  Ref<PromptsPanel> promptsPanel;
  std::vector<Ref<HudPanel>> _panels;

  HandMode _mode = HandMode::Playing;
  bool _isOwnTurn = false, _isOver = false;
  std::string _winningCards;
};

}  // namespace Vostrel
