#include "Features/Reelvane/SlotConfiguration.h"

namespace Vostrel {

void SlotData::Describe(Description<SlotData>& d) {
  using T = SlotData;
  d.Fields<&T::slot_id, &T::slot_bundle_name, &T::slot_bundle_ver, &T::button_text,
           &T::button_free_spins_text, &T::spin_length, &T::paytable_auto_close, &T::latest_win_text,
           &T::good_luck_text, &T::free_spins_text, &T::total_bet_text, &T::win_frame_blinks,
           &T::win_frame_blink_frequency, &T::quick_close_delay, &T::slot_pre_animation_delay,
           &T::slot_request_timeout, &T::paytable_text>();
}

void PaytableItem::Describe(Description<PaytableItem>& d) {
  using T = PaytableItem;
  d.Fields<&T::hand, &T::multiplier, &T::display_name>();
}

void SlotTableData::Describe(Description<SlotTableData>& d) {
  using T = SlotTableData;
  d.Fields<&T::tableId, &T::bet, &T::free_bet, &T::multipliers>();
}

void ConfigData::Describe(Description<ConfigData>& d) {
  using T = ConfigData;
  d.Fields<&T::metadata, &T::paytable, &T::tables, &T::hash>();
}

void SlotConfiguration::ReelvaneUserData::Describe(Description<ReelvaneUserData>& d) {
  using T = ReelvaneUserData;
  d.Fields<&T::free_spins, &T::latest_win>();
}

void SlotConfiguration::Describe(Description<SlotConfiguration>& d) {
  using T = SlotConfiguration;
  d.Base<VSLBaseResponse>();
  d.Fields<&T::user_data, &T::config_data, &T::enabled>();
}

const SlotTableData* ConfigData::GetSlotTableDataFromId(std::int32_t id) const {
  const auto found = std::ranges::find(tables, id, &SlotTableData::tableId);
  return found == tables.end() ? nullptr : &*found;
}

}  // namespace Vostrel
