#pragma once

#include "Core/Events/VSLPlayerEvents.h"
#include "Engine/UI/Pager.h"
#include "Features/Lobby/TablesCarouselItem.h"

namespace Vostrel {

// The lobby's tables as cards to swipe through, open ones first. It begins at the recommended one, or at one that has
// just opened.
class TableCarouselView : public Component {
 public:
  // The callback takes the player to the table that he chose.
  void Initialize(Ref<TablesCarouselData> content, Callback<const VSLTableData&> onTableChosen = {});

  Callback<const CarouselTableData&> onTableShown;  // it is in the middle now
  const std::vector<Ref<TablesCarouselItem>>& Cards() const { return _carouselItems; }
  int CurrentPage() const { return _currentPageIndex; }

  void OnRectChanged() override;
  void OnLateUpdate() override;
  static void Describe(Description<TableCarouselView>& d);

 private:
  std::string ActionButtonText(const VSLTableData& table) const;
  void AddCard(const VSLTableData& table, bool isNew);
  void UpdateCurrentPageIndex(int page);
  void UpdateButtons();
  void OnTablesCarouselButtonClicked(const VSLTableData& table);

  Ref<Pager> _scrollSnap;
  Ref<Text> _carouselTitle;
  Ref<Node> _carouselItemPrefab, _indicatorPrefab;
  Ref<TablesCarouselData> _content;
  Callback<const VSLTableData&> _onTableChosen;
  std::vector<Ref<TablesCarouselItem>> _carouselItems;
  int _currentPageIndex = 0;
  float _seenAt = 0;  // where the first card was when the cards last took their distances
};

}  // namespace Vostrel
