#pragma once

#include "Features/Table/Hud/HudPanel.h"

namespace Vostrel {

// Has the games of the table that the player sits at, and shows their buttons while he has nothing else to do there.
// Private tables have none.
class MiniGameButtons : public HudPanel {
 public:
  static void Describe(Description<MiniGameButtons>& d);

  void Draw(const HudState& state) override;
  void Hide() override;
  void OnCreated() override;
  void OnDestroyed() override;

 private:
  void OnReconnected() { _isAsked = false; }
  void Refresh();

  std::int32_t _game = 0;  // at the table
  bool _isAsked = false;   // for its mini games
  bool _isIdle = false;    // the player
};

// Where the buttons stand while its node is there: a dialog may take them from the table for as long as it covers it.
class MiniGameButtonsPlace : public Component {
 public:
  static void Describe(Description<MiniGameButtonsPlace>& d) { d.Base<Component>(); }
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  static inline std::vector<Ref<MiniGameButtonsPlace>> _places;
  static void UseLatest();
};

// Makes room for a mini game: its node is away while one shows.
class BehindMiniGames : public Component {
 public:
  static void Describe(Description<BehindMiniGames>& d);
  void OnCreated() override;

 private:
  void Refresh();
};

}  // namespace Vostrel
