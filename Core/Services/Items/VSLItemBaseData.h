#pragma once

#include "Core/Vostrel.h"

namespace Vostrel {

enum class VSLItemType : std::int32_t {
  Chips = 1, Xp, Shield, Spins, ConvertedShield, ConvertedChips, Reboosts, Tickets, Chests, Diamonds, GoldenWheel,
  Btf = 13, ElevatorTokens, SeasonPass, PachinkoBalls, AlbumPack, MultiItem
};

inline auto Members(VSLItemType) {
  using enum VSLItemType;
  return Enumerate<Chips, Xp, Shield, Spins, ConvertedShield, ConvertedChips, Reboosts, Tickets, Chests, Diamonds,
                   GoldenWheel, Btf, ElevatorTokens, SeasonPass, PachinkoBalls, AlbumPack, MultiItem>();
}

// Something to win or to buy, and how much of it.
struct VSLItemBaseData {
  VSLItemType ItemType = VSLItemType::Chips;
  std::int64_t ItemAmount = 0;
  static void Describe(Description<VSLItemBaseData>& d) {
    d.Wire<&VSLItemBaseData::ItemType>("type").Wire<&VSLItemBaseData::ItemAmount>("amount");
  }
};

}  // namespace Vostrel
