#pragma once

#include "Core/Views/VSLUIComponentBase.h"
#include "Engine/UI/LayoutGroup.h"
#include "Engine/UI/ScrollView.h"
#include "Engine/UI/Toggle.h"
#include "Features/Lobby/TablesCarouselItem.h"

namespace Vostrel {

struct TablesCarouselSettings : VSLUIComponentSettingsBase {
  std::int32_t ItemsPerPage = 1;
  std::string CarouselTitle;
  bool DisplayTableNames = true;
  std::vector<TablesCarouselItemSettings> CarouselItems;
};

// Table cards in pages, several on each. It begins at a new table, else at the recommended one.
class TablesCarousel : public VSLUIComponentBase {
 public:
  void Initialize(const UIComponentSettings& settings) override;
  void Clear() override;
  // The scroll view calls these.
  void OnDragStart() { _tweener.Complete(); }
  void OnDragEnd();

  // Where the pages stand, from 0 to 1 as the scroll view counts.
  static std::vector<float> CreateLinearPageCenters(int cards, int perPage, float cardWidth, float spacing);
  static void Describe(Description<TablesCarousel>& d);

 private:
  void RemoveAll();
  void SetPageIndicator(int page);

  Ref<ScrollView> scrollRect;
  Ref<Node> pageIndicatorsContainer, cardTemplate, indicatorPrefab;
  Ref<BoxLayout> layoutGroup;
  Ref<Text> carouselTitle;
  std::vector<Ref<TablesCarouselItem>> _carouselItems;
  std::vector<Ref<Toggle>> _pageIndicators;
  std::vector<float> _pageCenters;
  Tween _tweener;
};

}  // namespace Vostrel
