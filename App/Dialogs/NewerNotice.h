#pragma once

#include <map>

#include "Core/Dialogs/VSLBaseDialog.h"

namespace Vostrel {

// For toasters whose news goes stale while they wait: a newer one is taken into the waiting one instead of queueing behind it.
//
//   const NewerNotice newerProgress{VSLDialogsEnum::daily_missions_progress_toaster, &TakeNewerProgress, &IsFinished};
//
// They let all others pass, until the last news has come.
class NewerNotice {
 public:
  // Brings the waiting toaster's data up to date. False when the two tell of different things.
  using Function = bool (*)(Boxed& waiting, const Boxed& newer);
  // Whether nothing newer will follow.
  using Test = bool (*)(const Boxed& news);

  NewerNotice(VSLDialogsEnum type, Function take, Test isLast) { All().emplace(type, std::pair(take, isLast)); }
  static bool Take(VSLDialogsEnum type, Boxed& waiting, const Boxed& newer) {
    const auto rule = All().find(type);
    return rule != All().end() && rule->second.first(waiting, newer);
  }
  static bool IsLast(VSLDialogsEnum type, const Boxed& news) {
    const auto rule = All().find(type);
    return rule != All().end() && rule->second.second(news);
  }

 private:
  static std::map<VSLDialogsEnum, std::pair<Function, Test>>& All() {
    static std::map<VSLDialogsEnum, std::pair<Function, Test>> all;
    return all;
  }
};

}  // namespace Vostrel
