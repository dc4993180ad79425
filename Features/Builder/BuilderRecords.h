#pragma once

#include "Core/Economy/VSLPricingData.h"
#include "Core/Server/VSLBaseResponse.h"

// What the server tells of the places that players build.
namespace Vostrel {

struct ItemData {
  std::string name;    // its picture and its node in the scene have the same name
  VSLPriceData price;  // without a currency it is free

  std::int64_t Cost() const { return static_cast<std::int64_t>(std::clamp<double>(price.amount, 0, 1e18)); }
  static void Describe(Description<ItemData>& d);
};

// Items that can be built in any order. The next group opens when all of them stand.
struct ItemsGroup {
  std::vector<ItemData> items;
  static void Describe(Description<ItemsGroup>& d);
};

struct ChapterData {
  std::string name;
  std::vector<ItemsGroup> item_groups;
  std::string bundle_name;  // its scene and the items' pictures
  std::int32_t bundle_version = 0;
  static void Describe(Description<ChapterData>& d);
};

struct ArenaData {
  std::string name;
  std::vector<ChapterData> chapters;
  std::string arena_book_preview_bundle_name;  // pictures of its chapters
  std::int32_t arena_book_preview_bundle_version = 0;
  static void Describe(Description<ArenaData>& d);
};

// Where the player is. Numbers begin with 1.
struct BuilderUserStats {
  static constexpr std::int32_t kAllCompleted = -1;

  std::int32_t current_arena = 1, current_chapter = 1, current_item_group = 1;
  std::vector<std::string> finished_in_current_item_group;

  bool HasCompletedAllArenas() const { return current_arena == kAllCompleted; }
  static void Describe(Description<BuilderUserStats>& d);
};

struct BuilderResponse : VSLBaseResponse {
  bool is_active = false;
  std::vector<ArenaData> arenas;
  BuilderUserStats user_state;
  static void Describe(Description<BuilderResponse>& d);
};

struct ChapterRewardData {
  VSLCurrency type = VSLCurrency::none;
  std::int64_t amount = 0;
  static void Describe(Description<ChapterRewardData>& d);
};

struct BuilderBuildResponse : VSLBaseResponse {
  BuilderUserStats next_state;
  std::string built_item_id;
  std::int32_t buildable_items_count = 0;
  std::vector<ChapterRewardData> reward;  // only when this item has completed its chapter
  static void Describe(Description<BuilderBuildResponse>& d);
};

}  // namespace Vostrel
