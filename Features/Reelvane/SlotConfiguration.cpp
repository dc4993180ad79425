/*
 * Lists the fields by which slot settings, spin requests and answers are read and written, and
 * looks up a table's settings by its id.
 */
#include "Features/Reelvane/SlotConfiguration.h"

namespace Vostrel {

FIELDS(SlotData, &T::slot_id, &T::slot_bundle_name, &T::slot_bundle_ver, &T::button_text, &T::button_free_spins_text, &T::spin_length,
       &T::paytable_auto_close, &T::latest_win_text, &T::good_luck_text, &T::free_spins_text, &T::total_bet_text, &T::win_frame_blinks,
       &T::win_frame_blink_frequency, &T::quick_close_delay, &T::slot_pre_animation_delay, &T::slot_request_timeout, &T::paytable_text)
FIELDS(PaytableItem, &T::hand, &T::multiplier, &T::display_name)
FIELDS(SlotTableData, &T::tableId, &T::bet, &T::free_bet, &T::multipliers)
FIELDS(ConfigData, &T::metadata, &T::paytable, &T::tables, &T::hash)
FIELDS(SlotConfiguration::ReelvaneUserData, &T::free_spins, &T::latest_win)
FIELDS(ReelVaneSpinResponse::HandData, &T::hand, &T::highlighted)
FIELDS_OF(VSLBaseResponse, ReelVaneSpinResponse, &T::free_spins, &T::win, &T::winText, &T::hand_data)
void SlotSpinData::Describe(Description<SlotSpinData>& d) { d.Fields<&SlotSpinData::bet>().Wire<&SlotSpinData::id>("spin_id"); }
// Both data members are optional: without config_data SlotSettings::Take turns to the stored
// settings, and without user_data the button shows its plain text.
FIELDS_OF(VSLBaseResponse, SlotConfiguration, &T::user_data, &T::config_data, &T::enabled)

const SlotTableData* ConfigData::GetSlotTableDataFromId(std::int32_t id) const {
  const auto found = std::ranges::find(tables, id, &SlotTableData::tableId);
  // Points into tables, so it must not be kept beyond the next SlotSettings::Take, which may
  // replace them. If an id occurs twice, the first entry counts.
  return found == tables.end() ? nullptr : &*found;
}

}  // namespace Vostrel
