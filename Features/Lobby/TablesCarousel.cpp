/*
 * Lays out table cards in a scroll view, marks the pages with toggles and glides to the nearest
 * page when a drag ends. Initialize first removes what an earlier call built, then makes cards,
 * indicators and page centres, in that order. OnDragEnd depends on _pageCenters and
 * _pageIndicators, which stay empty when everything fits on one page. Starting a new drag
 * completes the running tween, so the two don't both move the content.
 */
#include "Features/Lobby/TablesCarousel.h"

#include "Core/Helpers/Numbers.h"

namespace Vostrel {
namespace {

const Registered<TablesCarousel> registered;

constexpr float SNAP_TWEEN_DURATION = 0.2f, kPageStep = 1.5f;

}  // namespace

void TablesCarousel::Initialize(const UIComponentSettings& given) {
  // Settings of another type change nothing, and the cards already there stay.
  const auto settings = std::dynamic_pointer_cast<TablesCarouselSettings>(given);
  if (!settings) return;
  RemoveAll();
  ToggleComponent(settings->IsEnabled);
  if (!settings->CarouselTitle.empty()) carouselTitle->text = settings->CarouselTitle;
  const auto& items = settings->CarouselItems;
  const int count = static_cast<int>(items.size()), perPage = std::max(1, settings->ItemsPerPage);
  // Rounds up, so 7 cards at 3 to a page make 3 pages. perPage is at least 1, which keeps the
  // division valid.
  const int pages = (count + perPage - 1) / perPage;
  int recommended = 0, opened = -1;
  for (int i = 0; i < count; ++i) {
    Node& card = cardTemplate->Copy(scrollRect->content.Get());
    card.SetActive(true);
    _carouselItems.emplace_back(card.Get<TablesCarouselItem>());
    _carouselItems.back()->Initialize(items[i], settings->DisplayTableNames);
    // Card 4 at 3 to a page lies on page 1. If several cards qualify, the last one counts.
    if (items[i].TableData.isRecommended) recommended = i / perPage;
    if (items[i].IsNew) opened = i / perPage;
  }
  scrollRect->horizontal = pages > 1;
  // The new cards are laid out at once, before a position within the content is set below.
  Layouts::RebuildNow(*scrollRect->content);
  if (pages <= 1) return;
  for (int i = 0; i < pages; ++i) {
    Node& indicator = indicatorPrefab->Copy(pageIndicatorsContainer.Get());
    indicator.SetActive(true);
    _pageIndicators.emplace_back(indicator.Get<Toggle>());
  }
  _pageCenters = CreateLinearPageCenters(count, perPage, cardTemplate->Size().x, layoutGroup->spacing);
  const int first = opened >= 0 ? opened : recommended;
  SetPageIndicator(first);
  scrollRect->SetNormalizedPosition(_pageCenters[first], Axis::X);
}

std::vector<float> TablesCarousel::CreateLinearPageCenters(int cards, int perPage, float cardWidth, float spacing) {
  const float content = static_cast<float>(cards) * (cardWidth + spacing) - spacing;
  // For 6 cards, 2 to a page, 100 wide with 10 between them, content is 650 and step 345, which
  // gives 0, 0.53 and 1. The clamp holds later pages at 1, and the last one is set to 1 whatever
  // the sum says. No cards give an empty list.
  const float step = (static_cast<float>(perPage) * (cardWidth + spacing) + spacing) * kPageStep;
  std::vector<float> centers(static_cast<std::size_t>((cards + perPage - 1) / perPage));
  for (std::size_t i = 0; i < centers.size(); ++i) {
    centers[i] = content > 0 ? std::clamp(step * static_cast<float>(i) / content, 0.f, 1.f) : 0;
  }
  if (!centers.empty()) centers.back() = 1;
  return centers;
}

void TablesCarousel::OnDragEnd() {
  const float now = scrollRect->NormalizedPosition(Axis::X);
  std::int32_t page = 0;
  // Without centres the target is the present position, so the content stays where it is.
  const float nearest = _pageCenters.empty() ? now : VSLGeneralUtils::GetNearest(_pageCenters, now, page);
  _tweener = Tween::Value(now, nearest, SNAP_TWEEN_DURATION, [this](float position) {
               scrollRect->SetNormalizedPosition(position, Axis::X);
             }).Target(*this);
  SetPageIndicator(page);
}

void TablesCarousel::SetPageIndicator(int page) {
  // Sets the toggles without telling their listeners, since the scroll has already moved.
  for (int i = 0; i < std::ssize(_pageIndicators); ++i) _pageIndicators[i]->SetOnWithoutNotify(i == page);
}

void TablesCarousel::RemoveAll() {
  // The tween goes first, because its callback still moves the scroll view. The nodes are
  // destroyed before the lists that lead to them are emptied.
  _tweener.Kill();
  for (const auto& card : _carouselItems) DestroyNow(&card->GetNode());
  for (const auto& indicator : _pageIndicators) DestroyNow(&indicator->GetNode());
  _carouselItems.clear();
  _pageIndicators.clear();
  _pageCenters.clear();
}

void TablesCarousel::Clear() {
  VSLUIComponentBase::Clear();
  RemoveAll();
}

void TablesCarousel::Describe(Description<TablesCarousel>& d) {
  using T = TablesCarousel;
  d.Base<VSLUIComponentBase>().Methods<&T::OnDragStart, &T::OnDragEnd>();
  d.Fields<&T::scrollRect, &T::pageIndicatorsContainer, &T::cardTemplate, &T::indicatorPrefab, &T::layoutGroup, &T::carouselTitle>();
}

}  // namespace Vostrel
