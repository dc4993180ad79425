#pragma once

#include <map>

#include "Core/Base/VSLSingletonNonMono.h"
#include "Engine/Loop/Task.h"
#include "Engine/UI/Button.h"
#include "Features/MiniGames/IBaseMiniGameController.h"

namespace Vostrel {

// The games beside the player's table: fetches those that the server offers there, and opens and closes them. Each has a
// button in the place that MiniGameButtons gives them.
class MiniGameManager : public VSLSingletonNonMono<MiniGameManager> {
 public:
  static void Describe(Description<MiniGameManager>& d) { d.Plain(); }

  // ---- The table
  void RequestMiniGamesData();  // once more is fine: what is there stays
  void UnloadMiniGames();       // he leaves

  // ---- What there is
  bool IsActive() const { return !_miniGameDependencies.empty(); }
  bool IsAnyMiniGameShowing() const;

  // ---- Games
  void ShowMiniGame(MiniGameType type);
  void HideActiveMiniGame(const std::string& closeSource);
  void HideActiveMiniGame(const std::string& closeSource, MiniGameType type);
  // For a game that opens by itself: the others go.
  void DisableExternalMiniGames(const std::string& closeSource, MiniGameType besides = MiniGameType::bet_on_flop);
  void MinimizeActiveMiniGame(MiniGameType type);
  void SetMiniGameModelEnabled(MiniGameType type, bool isEnabled);
  // A new one below `parent`; none, with a report, when its bundle has none.
  Node* GetMainDialogByMiniGameType(MiniGameType type, Node& parent);

  // ---- Buttons
  void SetButtonsController(Node& holder);  // they move there
  void TryEnableMiniGameButtons();          // those of games that may be played now
  void DisableMiniGameButtons();

  Callback<> Changed;  // a game has come, opened or closed

 private:
  struct MiniGameDependencyContainer {
    std::shared_ptr<IBaseMiniGameController> Controller;
    std::shared_ptr<BaseMiniGameModel> Model;
    Ref<BaseMiniGameDefinitions> Definitions;
    Ref<Button> button;
  };

  MiniGameDependencyContainer* Find(MiniGameType type);
  bool MayPlay(const BaseMiniGameModel& model) const;
  Task<> Load(int table);
  Task<> LoadGame(MiniGameType type, std::string tableData, int table);
  void MakeButton(MiniGameType type, MiniGameDependencyContainer& game);
  void Close(MiniGameType type, const std::string& closeSource);
  void OnDialogHidden();

  std::map<MiniGameType, MiniGameDependencyContainer> _miniGameDependencies;
  MiniGameType _currentlyActiveMiniGame = MiniGameType::none;
  Ref<Node> _buttonsController;
  int _table = 0;  // what was asked for an earlier one is dropped
};

}  // namespace Vostrel
