#pragma once

#include "Core/Base/Vostrel.h"

namespace Vostrel {

// A player's public profile, as the server sends it.
struct VSLProfileData {
  std::string player_id, full_name;
  std::int64_t balance_chip = 0;
  std::string avatar;  // a number or a picture
  std::string hands_pct;
  std::int64_t hands_played = 0;
  std::string country;
  std::int64_t balance_rec = 0, pot_rec = 0;  // the highest ever
  std::string best_cards;
  std::int32_t fold_pf = 0, fold_f = 0, fold_t = 0, fold_r = 0;  // before the flop, and at flop, turn and river
  float level = 0;
  std::int32_t mutual_friends = 0;
  std::int32_t status = 0;  // the relation to this player
  bool friends_feature = false;
  std::string avatar_type;

  static void Describe(Description<VSLProfileData>& d);
};

}  // namespace Vostrel
