#pragma once

#include <map>

#include "App/Dialogs/DialogTemplates.h"
#include "Engine/Data/Serializer.h"
#include "Features/MiniGames/IBaseMiniGameController.h"

namespace Vostrel {

// A game adds itself from its own folder, by the server's record of it, its model and its controller:
//
//   const MiniGame race = MiniGame::Of<RaceMiniGameTableResponse, RaceMiniGameModel, RaceMiniGameController>(
//       MiniGameType::race, VSLDialogsEnum::race);
//
// The model is made of the record, the dialog comes from the game's bundle.
class MiniGame {
 public:
  template <class TableData, class Model, class Controller>
  static MiniGame Of(MiniGameType type, VSLDialogsEnum dialog) {
    return MiniGame(type, dialog,
                    {[](std::string_view json) -> std::shared_ptr<BaseMiniGameModel> {
                       return std::make_shared<Model>(FieldNameJson().Read<TableData>(json));
                     },
                     []() -> std::shared_ptr<IBaseMiniGameController> { return std::make_shared<Controller>(); }});
  }

  struct Factory {
    std::shared_ptr<BaseMiniGameModel> (*model)(std::string_view tableData);
    std::shared_ptr<IBaseMiniGameController> (*controller)();
  };
  // Null for a game that this client doesn't have.
  static const Factory* Find(MiniGameType type);

 private:
  MiniGame(MiniGameType type, VSLDialogsEnum dialog, Factory factory);
};

// Asks the server for the balances, unless the program is ending.
void AskForBalance();

}  // namespace Vostrel
