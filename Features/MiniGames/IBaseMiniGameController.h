#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Assets/Asset.h"
#include "Engine/Scene/Node.h"

namespace Vostrel {

ENUMERATION(MiniGameType, none, race, bet_on_flop)

// What the server says of a game at the player's table. Each game's own record derives from it.
struct BaseMiniGameTableResponse {
  bool enabled = false;
  std::string bundle_id;
  std::int32_t bundle_version = 0, configuration_id = 0;
  bool enabled_in_empty_table = false;  // the game is also offered to a player who sits alone
  MiniGameType mini_game_type = MiniGameType::none;
  static void Describe(Description<BaseMiniGameTableResponse>& d);
};

// A game that the table offers.
struct BaseMiniGameModel {
  explicit BaseMiniGameModel(const BaseMiniGameTableResponse& data);
  virtual ~BaseMiniGameModel() = default;
  virtual bool IsValid() const;

  bool Enabled = false;  // until the server switches the game off
  bool EnabledInEmptyTable = false;
  MiniGameType Type = MiniGameType::none;
  std::string BundleId;
  std::int32_t BundleVersion = 0, ConfigurationId = 0;
};

// "MiniGameDefinitions" in the game's bundle. A game with more to define derives from it.
class BaseMiniGameDefinitions : public Asset {
 public:
  static void Describe(Description<BaseMiniGameDefinitions>& d);
  std::string _mainMiniGameDialogName;  // a template of the same bundle
  Ref<Node> _mainMiniGameButton;        // opens the game; none for one that opens by itself
};

// A game beside the table, as MiniGameManager sees it. It lives as long as the player stays at the table.
class IBaseMiniGameController : public Object {
 public:
  virtual void Initialize(std::shared_ptr<BaseMiniGameModel> model, Ref<BaseMiniGameDefinitions> definitions) = 0;
  virtual bool IsDialogEnabled() const = 0;  // its dialog is showing
  // Opens or closes the dialog; false when it can't be done. The source tells who closes it: with kTableIsLeft the dialog
  // goes at once, without animation.
  virtual bool TrySetMiniGameDialogEnabled(bool isEnabled, const std::string& closeSource = {}) = 0;
  virtual bool TryMinimizeMiniGameDialog() { return false; }

  Callback<> OnDialogClosedEvent;                        // the dialog has gone
  Callback<const std::string&> OnDialogCloseClickEvent;  // the player asks to close the dialog, by this source
  Callback<MiniGameType> OnMiniGameKillswitchEvent;      // the server has switched the game off

  static constexpr const char* kTableIsLeft = "UnloadMiniGames";
};

}  // namespace Vostrel
