#pragma once

#include "Core/Economy/VSLCurrency.h"

namespace Vostrel {

// Whose bar it is. The names also stand in analytics.
ENUMERATION(VSLTopBarType, lobby, store, lucky_wheel, poker_table, arena_book, elevator, daily_missions)

ENUMERATION(VSLTopBarClickAction, none, open_popup, open_tooltip)

struct VSLTopBarTooltipConfig {
  std::string tooltip_message;
  float tooltip_timeout = 0;  // seconds

  bool IsValid() const;
  static void Describe(Description<VSLTopBarTooltipConfig>& d);
};

// One element of a bar: a currency, or the player's level as `xp`.
struct VSLTopBarItemConfig {
  VSLCurrency currency_type = VSLCurrency::none;
  bool show_store_button = false;
  VSLTopBarClickAction click_action = VSLTopBarClickAction::none;
  std::optional<VSLTopBarTooltipConfig> tooltip_config;
  std::string popup_type;            // the dialog that a click opens
  std::int32_t character_limit = 0;  // longer amounts are shortened; 0: none is

  bool IsShortText(std::int64_t amount) const;
  static void Describe(Description<VSLTopBarItemConfig>& d);
};

// Which bars there are and what they show, as the server wants it.
struct VSLTopBarConfig {
  using Items = std::map<VSLCurrency, VSLTopBarItemConfig>;

  std::string top_bars_type;    // which art they have: a VSLTopBarDefinitionsType
  bool force_fallback = false;  // use the built-in bars, whatever top_bars_type says
  std::vector<VSLTopBarItemConfig> lobby_topbar_elements, store_topbar_elements, lucky_wheel_topbar_elements, arena_book_topbar_elements,
      poker_table_topbar_elements, elevator_topbar_elements, daily_missions_topbar_elements;
  bool IsFallbackBundle = false;  // this is the built-in configuration, not the server's

  bool IsValid() const;
  // The elements of each bar that has any.
  std::map<VSLTopBarType, Items> GetItemsConfig() const;
  static void Describe(Description<VSLTopBarConfig>& d);
};

}  // namespace Vostrel
