/*
 * Fills the list of paying hands from the slot settings and writes the line about the table's
 * stakes. ReelvanePayTable::Init can be repeated: it refills the rows it has and copies the
 * template just for those that are lacking.
 */
#include "Features/Reelvane/ReelvanePayTable.h"

#include "App/Session/ModelsManager.h"
#include "Core/Helpers/TextHelper.h"
#include "Features/Reelvane/SlotSettings.h"

namespace Vostrel {
namespace {

const Registered<PayTableItemObject, ReelvanePayTable> registered;

std::string StakesLine(const ConfigData& config) {
  const auto* table = Models().GetCurrentTableData();
  const auto* slot = config.GetSlotTableDataFromId(Models().curTableId);
  // Empty when the table's data or its slot settings can't be found.
  return table && slot ? Format(config.metadata.paytable_text, table->tablename, TextHelper::CurrencyString(slot->free_bet)) : "";
}

}  // namespace

void PayTableItemObject::Describe(Description<PayTableItemObject>& d) {
  using T = PayTableItemObject;
  d.Base<Component>().Fields<&T::_suitNameLabel, &T::_multiplierLabel, &T::_suitSprite, &T::_handSprites>();
}

void PayTableItemObject::Init(const PaytableItem& item) {
  _suitNameLabel->text = item.display_name;
  std::array<char, 32> text{};
  const bool isWhole = item.multiplier == std::floor(item.multiplier);
  // A multiplier of 50 reads "x50", and one of 2.5 reads "x2.50".
  std::snprintf(text.data(), text.size(), isWhole ? "x%.0f" : "x%.2f", static_cast<double>(item.multiplier));
  _multiplierLabel->text = text.data();
  // The list may have empty entries, which are skipped. A hand without a sprite of its name hides
  // the image.
  const auto sprite = std::ranges::find_if(_handSprites, [&](const auto& one) { return one && one->name == item.hand; });
  _suitSprite->sprite = sprite == _handSprites.end() ? nullptr : *sprite;
  _suitSprite->GetNode().SetActive(sprite != _handSprites.end());
}

void ReelvanePayTable::Describe(Description<ReelvanePayTable>& d) {
  using T = ReelvanePayTable;
  d.Base<Component>().Fields<&T::_itemsContainer, &T::_item, &T::tableStakesText>();
}

void ReelvanePayTable::Init() {
  const auto& config = SlotSettings::Config();
  for (std::size_t i = 0; i < config.paytable.size(); ++i) {
    // With 3 rows and 5 paying hands, rows 3 and 4 are copied here.
    if (i == _items.size()) _items.push_back(_item->GetNode().Copy(_itemsContainer.Get()).Get<PayTableItemObject>());
    _items[i]->Init(config.paytable[i]);
  }
  // Rows left over from a longer table are hidden and kept for later.
  for (std::size_t i = 0; i < _items.size(); ++i) _items[i]->GetNode().SetActive(i < config.paytable.size());
  tableStakesText->text = StakesLine(config);
}

}  // namespace Vostrel
