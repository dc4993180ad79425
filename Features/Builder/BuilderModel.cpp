/*
 * Turns the server's arenas and the player's stats into one flat list of chapters, each completed,
 * in progress or locked. UpdateUserStats rebuilds that list from scratch, so pointers from
 * GetChapter must not be kept across it. Stats count arenas, chapters and groups from 1, while the
 * vectors count from 0. StatsAfter works out the next stats without the server, for a build whose
 * answer was lost.
 */
#include "Features/Builder/BuilderModel.h"

#include <cmath>

#include "Core/Base/VSLLogger.h"
#include "Core/Economy/VSLCurrenciesService.h"

namespace Vostrel {

FIELDS(ItemData, &T::name, &T::price)
FIELDS(ItemsGroup, &T::items)
FIELDS(ChapterData, &T::name, &T::item_groups, &T::bundle_name, &T::bundle_version)
FIELDS(ArenaData, &T::name, &T::chapters, &T::arena_book_preview_bundle_name, &T::arena_book_preview_bundle_version)
FIELDS(BuilderUserStats, &T::current_arena, &T::current_chapter, &T::current_item_group, &T::finished_in_current_item_group)
FIELDS(ChapterRewardData, &T::type, &T::amount)
FIELDS_OF(VSLBaseResponse, BuilderResponse, &T::is_active, &T::arenas, &T::user_state)
FIELDS_OF(VSLBaseResponse, BuilderBuildResponse, &T::next_state, &T::built_item_id, &T::buildable_items_count, &T::reward)

// ---- A chapter

std::int32_t ChapterModel::ItemsCount() const {
  std::size_t count = 0;
  for (const auto& group : Data.item_groups) count += group.items.size();
  return static_cast<std::int32_t>(count);
}

bool ChapterModel::IsBuilt(const std::string& item) const { return std::ranges::count(BuiltItems, item) != 0; }

std::vector<ItemData> ChapterModel::GetNonBuiltItemsInCurrentItemGroup() const {
  // Groups count from 1, so group 2 is item_groups[1]. Completed and locked chapters keep 0 here
  // and thus have nothing to build.
  if (CurrentItemGroup < 1 || CurrentItemGroup > std::ssize(Data.item_groups)) return {};
  auto items = Data.item_groups[CurrentItemGroup - 1].items;
  std::erase_if(items, [this](const auto& item) { return IsBuilt(item.name); });
  return items;
}

std::int32_t ChapterModel::GetCurrentPurchasableItemsCount() const {
  return static_cast<std::int32_t>(std::ranges::count_if(GetNonBuiltItemsInCurrentItemGroup(), &IsAffordable));
}

bool ChapterModel::IsAffordable(const ItemData& item) {
  const auto& price = item.price;
  // An item without a currency is free. Amounts are rounded to whole units, so 99.6 asks for 100.
  return price.type == VSLCurrency::none || VSLCurrenciesService::Instance()->HasEnoughCurrency(price.type, std::llrint(price.amount));
}

// ---- The book

BuilderModel::BuilderModel(const BuilderResponse& response) : _arenas(response.arenas) { UpdateUserStats(response.user_state); }

void BuilderModel::UpdateUserStats(BuilderUserStats stats) {
  _stats = std::move(stats);
  _chapters.clear();
  _current = -1;
  // A player who has built everything stays in the last arena.
  const auto arenaNow = _stats.HasCompletedAllArenas() ? std::ssize(_arenas) : _stats.current_arena;
  for (std::size_t arena = 0; arena < _arenas.size(); ++arena) {
    const auto& chapters = _arenas[arena].chapters;
    for (std::size_t i = 0; i < chapters.size(); ++i) {
      // Number runs on through all arenas: after a first arena with 3 chapters, the second one
      // begins with 4.
      ChapterModel chapter{.Data = chapters[i],
                           .Arena = arena,
                           .ArenaName = _arenas[arena].name,
                           .IsLastOfArena = i + 1 == chapters.size(),
                           .Number = static_cast<std::int32_t>(_chapters.size() + 1)};
      const std::pair place(std::ptrdiff_t(arena + 1), std::int32_t(i + 1)), now(arenaNow, _stats.current_chapter);
      if (place == now) _current = std::ssize(_chapters);
      using enum ChapterState;
      // Pairs compare by arena, then by chapter. For a player at (2, 1), chapter (1, 3) is
      // completed, (2, 1) in progress and (2, 2) locked.
      chapter.State = _stats.HasCompletedAllArenas() || place < now ? completed : place == now ? in_progress : locked;
      if (chapter.State == in_progress) {
        chapter.CurrentItemGroup = _stats.current_item_group;
        chapter.BuiltItems = _stats.finished_in_current_item_group;
      }
      std::int32_t number = 0;
      for (const auto& group : chapter.Data.item_groups) {
        // The stats name only what is finished in the current group, so earlier groups are added
        // whole: in group 3, all items of groups 1 and 2 join the list. A completed chapter adds
        // every group, a locked one stops at the first.
        if (++number >= chapter.CurrentItemGroup && chapter.State != completed) break;
        for (const auto& item : group.items) chapter.BuiltItems.push_back(item.name);
      }
      _chapters.push_back(std::move(chapter));
    }
  }
  // With all arenas completed, the stats' chapter number may match nothing in the last arena; the
  // book's last chapter then stands in.
  if (_current < 0 && _stats.HasCompletedAllArenas()) _current = std::ssize(_chapters) - 1;
  if (_current >= 0) return;
  VSLLogger::LogError(Format("There is no chapter {0} of arena {1} to build", _stats.current_chapter, _stats.current_arena));
}

BuilderUserStats BuilderModel::StatsAfter(const std::string& item) const {
  const auto& chapter = *GetChapter();
  auto stats = _stats;
  // More than one item left means that the group stays open after this one. Otherwise this was its
  // last, and the finished list starts empty again.
  if (chapter.GetNonBuiltItemsInCurrentItemGroup().size() > 1) {
    stats.finished_in_current_item_group.push_back(item);
    return stats;
  }
  if (stats.current_item_group < std::ssize(chapter.Data.item_groups))
    return {stats.current_arena, stats.current_chapter, stats.current_item_group + 1};
  const auto* next = GetChapter(1);
  // The chapter number is kept, so that UpdateUserStats finds the same last chapter again.
  if (!next) return {BuilderUserStats::kAllCompleted, stats.current_chapter};
  // Arena is an index and becomes a number by adding 1. From the last chapter of arena 1 this
  // gives {2, 1}.
  return {static_cast<std::int32_t>(next->Arena + 1), next->Arena == chapter.Arena ? stats.current_chapter + 1 : 1};
}

const ChapterModel* BuilderModel::GetChapter(std::int32_t offset) const {
  const auto index = _current + offset;
  // _current is tested by itself, because -1 with an offset of 1 would otherwise pass as the first
  // chapter.
  return _current < 0 || index < 0 || index >= std::ssize(_chapters) ? nullptr : &_chapters[index];
}

}  // namespace Vostrel
