#pragma once

#include "Features/Builder/BuilderRecords.h"

namespace Vostrel {

ENUMERATION(ChapterState, completed = 1, in_progress, locked, coming_soon)

// A place, as far as the player has built it.
struct ChapterModel {
  ChapterState State = ChapterState::coming_soon;
  ChapterData Data;
  std::size_t Arena = 0;
  std::string ArenaName;
  bool IsLastOfArena = false;  // the arena's name stands above this chapter in the book
  std::int32_t Number = 0;     // in the whole book, from 1
  std::int32_t CurrentItemGroup = 0;
  std::vector<std::string> BuiltItems;

  std::int32_t ItemsCount() const;
  bool IsBuilt(const std::string& item) const;
  // The items that can be built next, and how many of them the player can afford.
  std::vector<ItemData> GetNonBuiltItemsInCurrentItemGroup() const;
  std::int32_t GetCurrentPurchasableItemsCount() const;
  static bool IsAffordable(const ItemData& item);
};

// The book of all places, in the order in which they are built.
class BuilderModel {
 public:
  explicit BuilderModel(const BuilderResponse& response);
  void UpdateUserStats(BuilderUserStats stats);

  const std::vector<ChapterModel>& Chapters() const { return _chapters; }
  const std::vector<ArenaData>& Arenas() const { return _arenas; }
  bool HasCompletedAllArenas() const { return _stats.HasCompletedAllArenas(); }
  // Where the player stands once this item of the current group is built.
  BuilderUserStats StatsAfter(const std::string& item) const;
  // `offset` counts from the chapter that the player builds, or has built last. Null when there is no such chapter.
  const ChapterModel* GetChapter(std::int32_t offset = 0) const;

 private:
  std::vector<ArenaData> _arenas;
  std::vector<ChapterModel> _chapters;
  BuilderUserStats _stats;
  std::ptrdiff_t _current = -1;
};

}  // namespace Vostrel
