#pragma once

#include "Engine/Animation/Tween.h"
#include "Engine/UI/Text.h"
#include "Features/Table/Hud/CoinEffect.h"
#include "Features/Table/Hud/HudPanel.h"
#include "Features/Table/TableNotices.h"

namespace Vostrel {

// Chips that a seat was given, rising from its plate.
class ReboostSign : public Component {
 public:
  static void Describe(Description<ReboostSign>& d);
  void Show(std::int64_t chips);

 private:
  Ref<Text> amount;
};

// A reboost fills up the player's chips after the hand. A player who is low on chips gets a button for it, with a hint
// until he has used one.
class ReboostPanel : public HudPanel {
 public:
  static void Describe(Description<ReboostPanel>& d);
  static Ref<ReboostPanel> Instance() { return _instance; }

  struct Purse {
    std::int64_t reboosts = 0, chips = 0, limit = 0;  // `limit`: the table's highest buy-in
  };
  static bool IsOffered(std::int64_t chipsOnTable, const Purse& purse);

  void ShowReboosts(const ReboostNoticeResponse& notice);  // shows at each seat the chips that it got
  void ShowReboostFTUE();
  void ShowWhetherActive();  // shows the button, or the sign that a reboost is coming

  void Draw(const HudState& state) override;
  void Hide() override;
  void OnCreated() override { _instance = this; }

 private:
  void OnReboostPressed();
  void HideHint();

  static inline Ref<ReboostPanel> _instance;

  Ref<Node> offer, active, hint;
  std::vector<Ref<ReboostSign>> signs;  // by place
  Ref<CoinEffect> coins;
  Tween _hiding;
  std::int32_t _gameNo = -1, _hintedAt = 0;  // `_hintedAt`: the game in which the hint was shown
  bool _isOffered = false;                   // decided when the hand begins, so that bets don't bring the button
  bool _isDrawn = false;
};

}  // namespace Vostrel
