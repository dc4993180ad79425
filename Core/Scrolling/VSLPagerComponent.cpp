/*
 * Keeps pages in a row and brings one into view by moving their container the opposite way. A move
 * picks the target index, slides or jumps there, and passes through OnPagerStartMove and
 * OnPagerMovedComplete, which tell the old page, the new page and the listeners. _pages holds the
 * pages by index, while _orderedPages holds them as laid out, which differs in an infinite loop.
 * After the set of pages changes, OnPagesChanged must run before OrderPages, which fills the
 * emptied _orderedPages.
 */
#include "Core/Scrolling/VSLPagerComponent.h"

#include "Core/Helpers/Collections.h"

namespace Vostrel {

using VSLCollectionsExtensions::IsOutOfBounds;

// ---- Pages

Node& VSLPager::Container() const { return pagesContainer ? *pagesContainer : GetNode().Child(0); }

// A page that is already there is ignored. With isInit false the counts stay as they were, so
// several pages can be added before one InitPages call.
void VSLPager::AddPage(Ref<IVSLBasePageComponent> page, bool isInit) {
  if (std::ranges::find(_pages, page) != _pages.end()) return;
  Node& rect = page->Rect();
  if (rect.Parent() != &Container()) rect.SetParent(&Container(), Keep::LocalPlacement);
  rect.SetActive(true);
  _pages.push_back(std::move(page));
  if (isInit) OnPagesChanged();
}

void VSLPager::RemovePage(const Ref<IVSLBasePageComponent>& page) {
  if (std::erase(_pages, page)) OnPagesChanged();
}

void VSLPager::OnPagesChanged() {
  _totalPages = static_cast<std::int32_t>(_pages.size());
  _orderedPages.assign(_pages.size(), nullptr);
  // These are positions in _orderedPages, not page indices. With 7 pages and 2 buffer pages the
  // near ones start at 3 - 2 = 1 and number 5, so positions 1 to 5. A negative start is fine for
  // short rows.
  _startBufferCount = _totalPages / 2 - bufferPages;
  _inBufferAmount = 2 * bufferPages + 1;
}

void VSLPager::OrderPages() {
  if (_pages.empty()) return;
  const std::int32_t count = _totalPages;
  // In a loop the current page lands at position count / 2, with neighbours on both sides. With 5
  // pages and page 0 current, first is (5 + 0 - 2) % 5 = 3, which gives the order 3, 4, 0, 1, 2.
  const std::int32_t first = isInfiniteLoop ? (count + _currentPageIndex - count / 2) % count : 0;
  float x = 0;
  for (std::int32_t i = 0; i < count; ++i) {
    const auto& page = _orderedPages[i] = _pages[(first + i) % count];
    if (!page) continue;
    page->Rect().SetAnchoredPosition({x, 0});
    x += page->Rect().Size().x + pagesSpacing;
  }
  // The current page has a new place in the row, so the container jumps with it to keep that page
  // in view.
  Container().SetAnchoredPosition({-CurrentPageX(), 0});
}

float VSLPager::CurrentPageX() const {
  if (IsOutOfBounds(_pages, _currentPageIndex) || !_pages[_currentPageIndex]) return 0;
  return _pages[_currentPageIndex]->Rect().AnchoredPosition().x;
}

// ---- Moving

void VSLPager::MovePagerByAmount(std::int32_t amount) {
  if (_totalPages < 2) return;
  const std::int32_t wanted = _currentPageIndex + amount;
  // The remainder of a negative number is negative in C++, hence the second step: from page 0 of 5
  // by -1 gives -1, then 4. Without a loop the index stops at the ends, and a move that changes
  // nothing tells nobody.
  const std::int32_t target = isInfiniteLoop ? (wanted % _totalPages + _totalPages) % _totalPages : std::clamp(wanted, 0, _totalPages - 1);
  if (target == _currentPageIndex) return;
  _prevPageIndex = std::exchange(_currentPageIndex, target);
  MovePages();
}

void VSLPager::MovePages() {
  // The slide before must end first, or two tweens would move the same container.
  _slide.Kill();
  _slide = Tween::Move(Container(), {-CurrentPageX(), 0}, 1 / moveSpeed).Ease(movementEase).OnComplete(this, [this] {
    OnPagerMovedComplete(false);
  });
  OnPagerStartMove(false);
}

// Both phases run within this call. The index is neither wrapped nor clamped; without a page there
// the container goes to 0.
void VSLPager::ImmediateSetPagerToIndex(std::int32_t index, bool isSilent) {
  _slide.Kill();
  _prevPageIndex = std::exchange(_currentPageIndex, index);
  Container().SetAnchoredPosition({-CurrentPageX(), 0});
  OnPagerStartMove(isSilent);
  OnPagerMovedComplete(isSilent);
}

void VSLPager::OnPagerStartMove(bool isSilent) {
  TellPage(_prevPageIndex, &IVSLPageFocusable::OnPageUnFocusStart);
  TellPage(_currentPageIndex, &IVSLPageFocusable::OnPageFocusStart);
  if (!isSilent) PagerData().OnPageChangedStart.SafeInvoke(_currentPageIndex);
  // The pager may have had more pages before.
  if (!IsOutOfBounds(pageIndicators, _prevPageIndex)) pageIndicators[_prevPageIndex]->UnFocus();
  // Comes after UnFocus, so that an indicator stays lit when the old and new index are the same.
  if (!IsOutOfBounds(pageIndicators, _currentPageIndex)) pageIndicators[_currentPageIndex]->Focus();
}

void VSLPager::OnPagerMovedComplete(bool isSilent) {
  // Must come before PreparePages, which picks the near pages by their place in the new order.
  if (isInfiniteLoop) OrderPages();
  if (!isSilent) PagerData().OnPageChangedEnd.SafeInvoke(_currentPageIndex);
  if (isSupportPrep) PreparePages();
  TellPage(_prevPageIndex, &IVSLPageFocusable::OnPageUnFocusEnd);
  TellPage(_currentPageIndex, &IVSLPageFocusable::OnPageFocusEnd);
}

void VSLPager::TellPage(std::int32_t index, void (IVSLPageFocusable::*moment)()) const {
  if (IsOutOfBounds(_pages, index)) return;
  // A copy, because the page's callback may change _pages and leave a reference into it dangling.
  const auto page = _pages[index];
  if (auto* focusable = dynamic_cast<IVSLPageFocusable*>(page.Get())) (focusable->*moment)();
}

void VSLPager::PreparePages() {
  // A copy, as preparing a page may change the order while it is being walked.
  const auto pages = _orderedPages;
  // Far pages return their views first, so that the near ones can reuse them.
  for (const bool isNear : {false, true}) {
    for (std::int32_t i = 0; i < std::ssize(pages); ++i) {
      auto* page = dynamic_cast<IVSLPagePrepable*>(pages[i].Get());
      if (!page || isNear != (i >= _startBufferCount && i < _startBufferCount + _inBufferAmount)) continue;
      if (isNear) page->PrepPage();
      else page->UnPrepPage();
    }
  }
}

void VSLPager::Dispose() {
  _slide.Kill();
  _pages.clear();
  _orderedPages.clear();
  // Listeners hear the last index once more, when the pages are already gone.
  PagerData().OnPageChangedEnd.SafeInvoke(_currentPageIndex);
  _totalPages = 0;
}

void VSLPager::Describe(Description<VSLPager>& d) {
  using T = VSLPager;
  d.Base<VSLBaseMono>().Optional<&T::pagesContainer, &T::pageIndicators>();
  d.Fields<&T::isInfiniteLoop, &T::pagesSpacing, &T::moveSpeed, &T::movementEase, &T::isSupportPrep, &T::bufferPages>();
  d.Methods<&T::OnSwipe, &T::MovePagerByAmount, &T::MovePagerToIndex>();
}

}  // namespace Vostrel
