#pragma once

#include "Core/Items/VSLItemBaseData.h"

namespace Vostrel {

// What the server just gave the player.
struct VSLItemsPushData {
  std::string source, title, subtitle;
  std::vector<VSLItemBaseData> items;
  static void Describe(Description<VSLItemsPushData>& d);
};

}  // namespace Vostrel
