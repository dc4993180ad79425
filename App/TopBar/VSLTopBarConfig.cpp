/*
 * Checks the settings of the top bars and arranges them for lookup. The configuration holds one
 * list of elements for each bar, and GetItemsConfig turns these into a map by bar and then by
 * currency. It doesn't call IsValid itself, so that check is up to the caller.
 */
#include "App/TopBar/VSLTopBarConfig.h"

#include "Engine/Data/Format.h"

namespace Vostrel {

bool VSLTopBarTooltipConfig::IsValid() const { return !Trimmed(tooltip_message).empty() && tooltip_timeout > 0; }

bool VSLTopBarItemConfig::IsShortText(std::int64_t amount) const {
  // A limit of 0 means none. The digits are counted without separators, and a minus sign counts
  // too: 1234567 has 7 characters, so it is short text at a limit of 6 but not at 7.
  return character_limit != 0 && std::cmp_greater(std::to_string(amount).size(), character_limit);
}

bool VSLTopBarConfig::IsValid() const {
  // The lists of the poker table, arena book, elevator and daily missions may be empty.
  return !top_bars_type.empty() && !lobby_topbar_elements.empty() && !store_topbar_elements.empty() && !lucky_wheel_topbar_elements.empty();
}

std::map<VSLTopBarType, VSLTopBarConfig::Items> VSLTopBarConfig::GetItemsConfig() const {
  using enum VSLTopBarType;
  // A bar missing from this table never reaches the result, even if its list is filled.
  const std::pair<VSLTopBarType, const std::vector<VSLTopBarItemConfig>*> lists[] = {{lobby, &lobby_topbar_elements},
                                                                                     {store, &store_topbar_elements},
                                                                                     {lucky_wheel, &lucky_wheel_topbar_elements},
                                                                                     {poker_table, &poker_table_topbar_elements},
                                                                                     {arena_book, &arena_book_topbar_elements},
                                                                                     {elevator, &elevator_topbar_elements},
                                                                                     {daily_missions, &daily_missions_topbar_elements}};
  std::map<VSLTopBarType, Items> bars;
  for (const auto& [type, elements] : lists) {
    // A bar gets its entry with its first element, so one with an empty list is absent from the
    // map. If a list names a currency twice, the later element wins.
    for (const auto& element : *elements) bars[type][element.currency_type] = element;
  }
  return bars;
}

FIELDS(VSLTopBarTooltipConfig, &T::tooltip_message, &T::tooltip_timeout)
FIELDS(VSLTopBarItemConfig, &T::currency_type, &T::show_store_button, &T::click_action, &T::tooltip_config, &T::popup_type,
       &T::character_limit)
FIELDS(VSLTopBarConfig, &T::top_bars_type, &T::force_fallback, &T::lobby_topbar_elements, &T::store_topbar_elements,
       &T::lucky_wheel_topbar_elements, &T::arena_book_topbar_elements, &T::poker_table_topbar_elements, &T::elevator_topbar_elements,
       &T::daily_missions_topbar_elements)

}  // namespace Vostrel
