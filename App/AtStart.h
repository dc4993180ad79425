#pragma once

#include <vector>

namespace Vostrel {

// What a feature begins with as soon as the game's services are up:
//
//   const AtStart start{[] { ContactsManager::Instance(); }};
class AtStart {
 public:
  using Function = void (*)();

  explicit AtStart(Function function) { All().push_back(function); }
  static std::vector<Function>& All() {
    static std::vector<Function> all;
    return all;
  }
};

}  // namespace Vostrel
