#pragma once

#include "Features/Table/Hud/HudPanel.h"
#include "Features/Table/Panels/TablePanel.h"

namespace Vostrel {

// Asks for the mini games of the player's table, and shows their buttons while he is out of the hand. Private tables have
// no mini games.
class MiniGameButtons : public HudPanel {
 public:
  static void Describe(Description<MiniGameButtons>& d);

  void Draw(const HudState& state) override;
  void Hide() override;
  void OnCreated() override;
  void OnDestroyed() override;

 private:
  void OnReconnected() { _isAsked = false; }
  void OnPanelOpened(const TablePanel& panel);
  void Refresh();

  std::int32_t _game = 0;  // the id of the game at the player's table
  bool _isAsked = false;   // that game's mini games were asked for
  bool _isIdle = false;    // the player has folded, waits, or sits alone
};

// A holder for the mini games' buttons. The one enabled last has them, so a dialog can take them while it covers the table.
class MiniGameButtonsPlace : public Component {
 public:
  static void Describe(Description<MiniGameButtonsPlace>& d) { d.Base<Component>(); }
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  static inline std::vector<Ref<MiniGameButtonsPlace>> _places;
  static void UseLatest();
};

// Hides its node while a mini game shows.
class BehindMiniGames : public Component {
 public:
  static void Describe(Description<BehindMiniGames>& d);
  void OnCreated() override;

 private:
  void Refresh();
};

}  // namespace Vostrel
