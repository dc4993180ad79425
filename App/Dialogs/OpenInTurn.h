#pragma once

#include <vector>

#include "Core/Dialogs/VSLDialogsEnum.h"

namespace Vostrel {

// The player's turn at the table closes all dialogs but those that he may keep open while he plays. A feature lists its
// own:
//
//   const OpenInTurn open{VSLDialogsEnum::store};
class OpenInTurn {
 public:
  OpenInTurn(std::initializer_list<VSLDialogsEnum> dialogs) { All().insert(All().end(), dialogs); }
  static std::vector<VSLDialogsEnum>& All() {
    static std::vector<VSLDialogsEnum> all;
    return all;
  }
};

}  // namespace Vostrel
