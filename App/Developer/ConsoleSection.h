#pragma once

#include <set>
#include <string>

namespace Vostrel {

// A feature's own rows of the testers' panel, by the path of their template:
//
//   const ConsoleSection section{"Prefabs/developer/album"};
class ConsoleSection {
 public:
  explicit ConsoleSection(std::string path) { All().insert(std::move(path)); }
  static std::set<std::string>& All() {
    static std::set<std::string> all;
    return all;
  }
};

}  // namespace Vostrel
