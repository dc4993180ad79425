#pragma once

#include "Core/Items/VSLItemBaseData.h"

namespace Vostrel {

// What the server just gave the player.
struct VSLItemsPushData {
  std::string source, title, subtitle;
  std::vector<VSLItemBaseData> items;
  static void Describe(Description<VSLItemsPushData>& d) {
    d.Fields<&VSLItemsPushData::source, &VSLItemsPushData::title, &VSLItemsPushData::subtitle>();
    d.Wire<&VSLItemsPushData::items>("rewarded_items");
  }
};

}  // namespace Vostrel
