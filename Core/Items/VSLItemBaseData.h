#pragma once

#include <memory>

#include "Core/Content/VSLAssetConfigData.h"
#include "Core/Economy/VSLCurrency.h"
#include "Engine/Data/Boxed.h"

namespace Vostrel {

// What an item is. Those that are currencies have the currency's number.
enum class VSLItemType : std::int32_t {
  Chips = 1,
  Xp,
  Shield,
  Spins,
  ConvertedShield,
  ConvertedChips,
  Reboosts,
  Tickets,
  Chests,
  Diamonds,
  GoldenWheel,
  Btf = 13,
  ElevatorTokens,
  SeasonPass,
  PachinkoBalls,
  AlbumPack,
  MultiItem
};
std::vector<EnumMember> Members(VSLItemType);

inline VSLCurrency CurrencyOf(VSLItemType type) { return static_cast<VSLCurrency>(type); }

// Something to win or to buy, and how much of it.
struct VSLItemBaseData {
  VSLItemType ItemType{};
  std::int64_t ItemAmount = 0;
  std::shared_ptr<VSLAssetConfigData> GraphicData;  // its picture; none: that of its type
  // More about it: a VSLItemIdExtraData for album packs, a VSLMultiItemExtraData for multi items, else any JSON.
  Boxed ExtraData;
  std::shared_ptr<VSLItemBaseData> ConvertItemData;  // shown in its place once it has been exchanged

  // The extra data; null when there is none of that class.
  template <class T>
  const T* GetExtraData() const {
    return ExtraData.As<T>();
  }
  // Whether both are the same item, whatever their amounts.
  bool Equals(const VSLItemBaseData& other) const;
  // Copies the other item's kind and amount, but not its picture.
  void OverrideData(const VSLItemBaseData& other);

  static void Describe(Description<VSLItemBaseData>& d);
};

struct VSLItemIdExtraData {
  std::string ItemID;
  static void Describe(Description<VSLItemIdExtraData>& d);
};

// What a multi item stands for.
struct VSLMultiItemExtraData {
  std::vector<VSLItemBaseData> Items;
  static void Describe(Description<VSLMultiItemExtraData>& d);
};

// An item of a type whose extra data is known.
template <class T>
struct VSLItemBaseDataOf {
  VSLItemType ItemType{};
  std::int64_t ItemAmount = 0;
  T ExtraData{};
};

}  // namespace Vostrel
