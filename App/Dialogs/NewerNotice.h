#pragma once

#include <map>

#include "Core/Dialogs/VSLBaseDialog.h"

namespace Vostrel {

// For toasters whose news goes stale while they wait: a newer one is taken into the waiting one instead of queueing behind it.
//
//   const NewerNotice newerProgress{VSLDialogsEnum::daily_missions_progress_toaster, &TakeNewerProgress};
class NewerNotice {
 public:
  // Brings the waiting toaster's data up to date. False when the two tell of different things.
  using Function = bool (*)(Boxed& waiting, const Boxed& newer);

  NewerNotice(VSLDialogsEnum type, Function take) { All().emplace(type, take); }
  static bool Take(VSLDialogsEnum type, Boxed& waiting, const Boxed& newer) {
    const auto rule = All().find(type);
    return rule != All().end() && rule->second(waiting, newer);
  }

 private:
  static std::map<VSLDialogsEnum, Function>& All() {
    static std::map<VSLDialogsEnum, Function> all;
    return all;
  }
};

}  // namespace Vostrel
