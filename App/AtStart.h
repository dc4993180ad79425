#pragma once

#include <vector>

namespace Vostrel {

// What a feature begins with as soon as the main scene is there:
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

// The same, but at the boot, once its services are up: for what mustn't miss anything.
class AtBoot {
 public:
  explicit AtBoot(AtStart::Function function) { All().push_back(function); }
  static std::vector<AtStart::Function>& All() {
    static std::vector<AtStart::Function> all;
    return all;
  }
};

}  // namespace Vostrel
