#pragma once

#include <map>

#include "App/Lobby/VSLBottomBarPubSub.h"

namespace Vostrel {

// What the buttons of the lobby's bottom bar do. A button for which nobody has listed an action does nothing.
//
//   const LobbyActions actions{{VSLBottomBarButtonActionType::OpenStore, &ShowStore}};
class LobbyActions {
 public:
  using Function = void (*)();

  LobbyActions(std::initializer_list<std::pair<const VSLBottomBarButtonActionType, Function>> actions) { All().insert(actions); }
  // Null when there is none.
  static Function Find(VSLBottomBarButtonActionType action) {
    const auto found = All().find(action);
    return found == All().end() ? nullptr : found->second;
  }

 private:
  static std::map<VSLBottomBarButtonActionType, Function>& All() {
    static std::map<VSLBottomBarButtonActionType, Function> all;
    return all;
  }
};

}  // namespace Vostrel
