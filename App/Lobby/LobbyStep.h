#pragma once

#include <vector>

#include "Core/Base/Vostrel.h"
#include "Engine/Loop/Routine.h"

namespace Vostrel {

// In this order the lobby starts.
ENUMERATION(LobbyStart, Widgets, Missions, Invitations, RegistrationReward, QuickJoin, Tutorial, BuilderTutorial, FriendsRewards,
            DailyBonus, Popups, Ready, ChipMaster, Banners)

// What a feature does when its turn has come. The next step waits for it, but not for ever.
//
//   Routine ShowDailyBonus() { ... }
//   const LobbyStep step{LobbyStart::DailyBonus, &ShowDailyBonus};
class LobbyStep {
 public:
  using Function = Routine (*)();

  LobbyStep(LobbyStart when, Function function) { All().push_back({when, function}); }
  static std::vector<Function> Of(LobbyStart when) {
    std::vector<Function> functions;
    for (const auto& [turn, function] : All()) {
      if (turn == when) functions.push_back(function);
    }
    return functions;
  }

 private:
  static std::vector<std::pair<LobbyStart, Function>>& All() {
    static std::vector<std::pair<LobbyStart, Function>> all;
    return all;
  }
};

}  // namespace Vostrel
