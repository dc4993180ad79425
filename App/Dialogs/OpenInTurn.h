#pragma once

#include <vector>

#include "Core/Dialogs/VSLDialogsEnum.h"

namespace Vostrel {

// The player's turn at the table closes all dialogs but those that he may keep open while he plays, and so does a table
// that everybody else has left. A feature lists its own:
//
//   const OpenInTurn open{VSLDialogsEnum::store};
//   const OpenInTurn game{{VSLDialogsEnum::reelvane}, OpenInTurn::Alone::Closes};  // stays open in a turn, closes at an empty table
class OpenInTurn {
 public:
  enum class Alone { Stays, Closes };

  OpenInTurn(std::initializer_list<VSLDialogsEnum> dialogs, Alone alone = Alone::Stays) {
    All().insert(All().end(), dialogs);
    if (alone == Alone::Stays) StayingAlone().insert(StayingAlone().end(), dialogs);
  }
  static std::vector<VSLDialogsEnum>& All() {
    static std::vector<VSLDialogsEnum> all;
    return all;
  }
  static std::vector<VSLDialogsEnum>& StayingAlone() {
    static std::vector<VSLDialogsEnum> all;
    return all;
  }
};

}  // namespace Vostrel
