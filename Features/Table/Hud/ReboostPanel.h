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

// A reboost fills up the player's chips after the hand. Who is low on them has a button for it, and who has never used
// one is told.
class ReboostPanel : public HudPanel {
 public:
  static void Describe(Description<ReboostPanel>& d);
  static Ref<ReboostPanel> Instance() { return _instance; }

  struct Purse {
    std::int64_t reboosts = 0, chips = 0, limit = 0;  // `limit`: with how many one sits down at most
  };
  static bool IsOffered(std::int64_t chipsOnTable, const Purse& purse);

  void ShowReboosts(const ReboostNoticeResponse& notice);  // chips that have come
  void ShowReboostFTUE();
  void ShowWhetherActive();  // with the server's answer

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
  std::int32_t _gameNo = -1, _hintedAt = 0;  // the table where he was told
  bool _isOffered = false;  // in this hand; what he bets in it doesn't count
  bool _isDrawn = false;
};

}  // namespace Vostrel
