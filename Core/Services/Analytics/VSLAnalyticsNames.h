/*
 * Names the analytics events and the keys of their data, each enum paired with a Members function
 * that lists its entries.
 */
#pragma once

#include "Core/Vostrel.h"

namespace Vostrel {

// The members' names are sent; the numbers stand in the server's configuration.
enum class VSLEventNames : std::int32_t { impression = 161, technical_event = 173, hand_end_status = 185 };

inline auto Members(VSLEventNames) {
  using enum VSLEventNames;
  // The list is kept by hand: an entry added to the enum must be added here too.
  return Enumerate<impression, technical_event, hand_end_status>();
}

// The numbers have gaps and are written out, so a new entry doesn't shift the others: hand_phase
// stays 154 whatever is put before it.
enum class VSLDataKey : std::int32_t {
  action = 0,
  game_id = 9,
  table_id = 35,
  trigger = 39,
  bundle_id = 106,
  event_type = 109,
  feature_name = 112,
  impression_name = 113,
  game_no = 124,
  data = 139,
  manager_name = 144,
  event_name = 145,
  page_name = 147,
  asset_name = 148,
  hand_phase = 154,
};

inline auto Members(VSLDataKey) {
  using enum VSLDataKey;
  return Enumerate<action, game_id, table_id, trigger, bundle_id, event_type, feature_name, impression_name, game_no, data,
                   manager_name, event_name, page_name, asset_name, hand_phase>();
}

}  // namespace Vostrel
