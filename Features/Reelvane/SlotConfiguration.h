#pragma once

#include "Core/Server/VSLBaseResponse.h"

namespace Vostrel {

struct SlotData {
  std::string slot_id, slot_bundle_name;
  std::int32_t slot_bundle_ver = 0;
  std::string button_text, button_free_spins_text;
  float spin_length = 2, paytable_auto_close = 0;  // seconds
  std::string latest_win_text, good_luck_text, free_spins_text, total_bet_text;
  std::int32_t win_frame_blinks = 0;
  float win_frame_blink_frequency = 0, quick_close_delay = 0, slot_pre_animation_delay = 0,
        slot_request_timeout = 0;  // seconds
  std::string paytable_text;       // "... {0} ... {1}", with the table's name and the free bet
  static void Describe(Description<SlotData>& d);
};

struct PaytableItem {
  std::string hand;  // the sprite that shows it
  float multiplier = 0;
  std::string display_name;
  static void Describe(Description<PaytableItem>& d);
};

struct SlotTableData {
  std::int32_t tableId = 0;
  std::int64_t bet = 0, free_bet = 0;
  std::vector<float> multipliers;  // of the bet, to choose from
  static void Describe(Description<SlotTableData>& d);
};

struct ConfigData {
  SlotData metadata;
  std::vector<PaytableItem> paytable;
  std::vector<SlotTableData> tables;
  std::string hash;  // empty when the phone has the latest settings already

  // Null when that table has no slot machine.
  const SlotTableData* GetSlotTableDataFromId(std::int32_t id) const;
  static void Describe(Description<ConfigData>& d);
};

struct SlotSpinData {
  std::int64_t bet = 0;
  std::string id;  // a spin that is repeated with the same id is paid once
  static void Describe(Description<SlotSpinData>& d);
};

struct ReelVaneSpinResponse : VSLBaseResponse {
  struct HandData {
    std::vector<std::string> hand;  // the paying cards first
    std::int32_t highlighted = 0;   // how many cards pay
    static void Describe(Description<HandData>& d);
  };
  std::int32_t free_spins = 0;  // that are left
  std::int64_t win = 0;
  std::string winText;
  HandData hand_data;
  static void Describe(Description<ReelVaneSpinResponse>& d);
};

// The slot machine at the tables: "reelvane", and in the answer to the login.
struct SlotConfiguration : VSLBaseResponse {
  struct ReelvaneUserData {
    std::int32_t free_spins = 1;
    std::int64_t latest_win = 0;
    static void Describe(Description<ReelvaneUserData>& d);
  };
  std::optional<ReelvaneUserData> user_data;
  std::optional<ConfigData> config_data;
  bool enabled = false;
  static void Describe(Description<SlotConfiguration>& d);
};

}  // namespace Vostrel
