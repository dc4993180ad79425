#pragma once

#include <memory>

#include "Core/Services/AssetFactory/VSLAssetConfigData.h"
#include "Engine/Data/Boxed.h"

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
  std::shared_ptr<VSLAssetConfigData> GraphicData;  // its picture; none: that of its type
  Boxed ExtraData;                                  // more about it, a class for each type of item
  static void Describe(Description<VSLItemBaseData>& d) {
    d.Wire<&VSLItemBaseData::ItemType>("type").Wire<&VSLItemBaseData::ItemAmount>("amount");
    d.Wire<&VSLItemBaseData::GraphicData>("graphic_data");
  }
};

// An item of a type whose extra data is known.
template <class T>
struct VSLItemBaseDataOf {
  VSLItemType ItemType = VSLItemType::Chips;
  std::int64_t ItemAmount = 0;
  T ExtraData{};
};

}  // namespace Vostrel
