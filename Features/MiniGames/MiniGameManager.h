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
  void RequestMiniGamesData();  // asks until there is an answer; games that are loaded already stay
  void UnloadMiniGames();       // when the player leaves the table

  // ---- What there is
  bool IsActive() const { return !_miniGameDependencies.empty(); }
  bool IsAnyMiniGameShowing() const;

  // ---- Games
  void ShowMiniGame(MiniGameType type);
  void HideActiveMiniGame(const std::string& closeSource);
  void HideActiveMiniGame(const std::string& closeSource, MiniGameType type);
  // Closes the open game, unless it is `besides`.
  void DisableExternalMiniGames(const std::string& closeSource, MiniGameType besides = MiniGameType::bet_on_flop);
  void MinimizeActiveMiniGame(MiniGameType type);
  void SetMiniGameModelEnabled(MiniGameType type, bool isEnabled);
  // A new copy of the game's dialog below `parent`; null, with a report, when its bundle has none.
  Node* GetMainDialogByMiniGameType(MiniGameType type, Node& parent);

  // ---- Buttons
  void SetButtonsController(Node& holder);  // the buttons move to this holder
  void TryEnableMiniGameButtons();          // shows the buttons of the games that may be played now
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
  Task<> Load(int table, int request);
  Task<> LoadGame(MiniGameType type, std::string tableData, int table);
  void MakeButton(MiniGameType type, MiniGameDependencyContainer& game);
  void Close(MiniGameType type, const std::string& closeSource);
  void OnDialogHidden();

  std::map<MiniGameType, MiniGameDependencyContainer> _miniGameDependencies;
  MiniGameType _currentlyActiveMiniGame = MiniGameType::none;
  Ref<Node> _buttonsController;
  int _table = 0;    // counts the tables, so that answers for an earlier one are dropped
  int _request = 0;  // counts the requests, so that only the latest is repeated
};

}  // namespace Vostrel
