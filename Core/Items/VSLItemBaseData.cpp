/*
 * Describes items for the exchange of data and defines when two are the same. Types travel as
 * names, which Members pairs with the enum and a converter applies.
 */
#include "Core/Items/VSLItemBaseData.h"

#include "Core/Items/VSLItemDataConverter.h"

namespace Vostrel {

void VSLItemIdExtraData::Describe(Description<VSLItemIdExtraData>& d) { d.Wire<&VSLItemIdExtraData::ItemID>("item_id"); }

void VSLMultiItemExtraData::Describe(Description<VSLMultiItemExtraData>& d) { d.Wire<&VSLMultiItemExtraData::Items>("items"); }

std::vector<EnumMember> Members(VSLItemType) {
  using enum VSLItemType;
  auto members = Enumerate<Chips, Xp, Shield, Spins, ConvertedShield, ConvertedChips, Reboosts, Tickets, Chests, Diamonds, GoldenWheel, Btf,
                           ElevatorTokens, SeasonPass, PachinkoBalls, AlbumPack, MultiItem>();
  constexpr std::string_view wire[] = {
      "chips",     "xp",       "shields",      "spins", "converted_shields", "converted_chips",    "reboosts", "tickets",
      "chests",    "diamonds", "golden_wheel", "btf",   "elevator_tokens",   "season_pass_tokens", "balls",    "album_packs",
      "multi_item"};
  // Names are matched by position, not by enum number: Btf is 13 but has index 11. A new member
  // needs its name at the same place in both lists, or the loop reads a wrong one or past the end.
  for (std::size_t i = 0; i < members.size(); ++i) members[i].wire = wire[i];
  return members;
}

void VSLItemBaseData::Describe(Description<VSLItemBaseData>& d) {
  // Static, because the description is given its address.
  static const VSLItemTypeConverter types;
  d.Field<&VSLItemBaseData::ItemType>({.wire = "type", .converter = &types});
  d.Wire<&VSLItemBaseData::ItemAmount>("amount").Wire<&VSLItemBaseData::GraphicData>("graphic_data");
  d.Wire<&VSLItemBaseData::ExtraData>("extra_data").Wire<&VSLItemBaseData::ConvertItemData>("converted_item");
}

bool VSLItemBaseData::Equals(const VSLItemBaseData& other) const {
  if (ItemType != other.ItemType) return false;
  // Two items without extra data match, one with and one without don't; otherwise their JSON texts
  // decide.
  if (ExtraData.IsNone() || other.ExtraData.IsNone()) return ExtraData.IsNone() && other.ExtraData.IsNone();
  return EnumNameJson().Text(ExtraData) == EnumNameJson().Text(other.ExtraData);
}

// ConvertItemData also stays that of this item.
void VSLItemBaseData::OverrideData(const VSLItemBaseData& other) {
  ItemType = other.ItemType;
  ItemAmount = other.ItemAmount;
  ExtraData = other.ExtraData;
}

}  // namespace Vostrel
