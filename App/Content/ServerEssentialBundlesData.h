#pragma once

#include "App/Content/StorageManager.h"

namespace Vostrel {

// The bundles without which the game doesn't start; each also names a bundle.
ENUMERATION(AssetBundleName, daily_bonus_basic = 1, essential_prefabs = 2, registration_flow_basic = 3, store_basic = 6, currencies = 7,
            builder_basic = 8, builder_new_york_poker_table = 9, bottom_bar_basic = 10, lobby_table_carousel = 11, lobby_ftue = 12,
            gifts_basic = 13, out_of_chips_1 = 14, layering_system_1 = 15, album_packs = 16)

struct BundleData {
  std::string name;
  std::int32_t version = 0;
  static void Describe(Description<BundleData>& d) { d.Fields<&BundleData::name, &BundleData::version>(); }
};

// What the server says of the essential bundles.
struct ServerEssentialBundlesData {
  std::vector<BundleData> bundles;
  bool success = false;
  AssetDownloadRule rule;
  std::int32_t buttons_enabled = 0;  // ways to log in, as flags

  // 0 for one that isn't listed or is not essential.
  std::int32_t GetVersionForBundle(std::string_view name) const {
    const auto found = std::ranges::find(bundles, name, &BundleData::name);
    return found != bundles.end() && EnumFrom<AssetBundleName>(name) ? found->version : 0;
  }
  static void Describe(Description<ServerEssentialBundlesData>& d) {
    using T = ServerEssentialBundlesData;
    d.Fields<&T::bundles, &T::success, &T::rule, &T::buttons_enabled>();
  }
};

}  // namespace Vostrel
