/*
 * Keeps a map from game type to the functions that make the game's model and controller, and to
 * its dialog. Constructing a MiniGame fills an entry, and MiniGameManager reads it through Find
 * when the server offers that game. For a dialog the path runs the other way: MakeDialog finds the
 * type that owns the dialog and has the manager copy it from the loaded bundle.
 */
#include "Features/MiniGames/MiniGame.h"

#include "App/AppManager.h"
#include "Engine/Data/Format.h"
#include "Features/MiniGames/MiniGameManager.h"

namespace Vostrel {
namespace {

const Registered<BaseMiniGameDefinitions> registered;

struct Known {
  MiniGame::Factory factory;
  VSLDialogsEnum dialog;
};
// The map is built on the first call, so a MiniGame constant in another file can register during
// static initialization, whatever order the files start in.
auto& All() {
  static std::map<MiniGameType, Known> all;
  return all;
}

Node* MakeDialog(VSLDialogsEnum dialog, Node& parent) {
  for (const auto& [type, game] : All()) {
    if (game.dialog == dialog) return MiniGameManager::Instance()->GetMainDialogByMiniGameType(type, parent);
  }
  return nullptr;
}

}  // namespace

MiniGame::MiniGame(MiniGameType type, VSLDialogsEnum dialog, Factory factory) {
  All()[type] = {factory, dialog};
  const DialogSource source{{dialog, MakeDialog}};
}

const MiniGame::Factory* MiniGame::Find(MiniGameType type) {
  const auto found = All().find(type);
  // The pointer stays good while further games register, because a std::map doesn't move its
  // entries.
  return found == All().end() ? nullptr : &found->second.factory;
}

void AskForBalance() {
  if (const auto app = AppManager::Instance()) app->Send(VSLNetworkEnum::GET_BALANCE);
}

FIELDS(BaseMiniGameTableResponse, &T::enabled, &T::bundle_id, &T::bundle_version, &T::configuration_id, &T::enabled_in_empty_table,
       &T::mini_game_type)

void BaseMiniGameDefinitions::Describe(Description<BaseMiniGameDefinitions>& d) {
  using T = BaseMiniGameDefinitions;
  d.Base<Asset>().Fields<&T::_mainMiniGameDialogName>().Field<&T::_mainMiniGameButton>({.optional = true});
}

BaseMiniGameModel::BaseMiniGameModel(const BaseMiniGameTableResponse& data)
    : Enabled(data.enabled),
      EnabledInEmptyTable(data.enabled_in_empty_table),
      Type(data.mini_game_type),
      BundleId(data.bundle_id),
      BundleVersion(data.bundle_version),
      ConfigurationId(data.configuration_id) {}

// A bundle id of blanks or a version of 0 fails here, before a download is tried.
bool BaseMiniGameModel::IsValid() const { return !Trimmed(BundleId).empty() && BundleVersion >= 1 && Type != MiniGameType::none; }

}  // namespace Vostrel
