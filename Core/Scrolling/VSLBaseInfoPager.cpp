/*
 * Runs a pager over a fixed set of information pages. Init hands the data to the base and then
 * relies on its order: the pages are added and filled, the pager is set to index 0, and only then
 * are the arrows matched to it. Later moves update the arrows through OnPagerStartMove.
 */
#include "Core/Scrolling/VSLBaseInfoPager.h"

#include "Core/Base/Impressions.h"

namespace Vostrel {
namespace {

const Registered<VSLBaseInfoPager> registered;

}  // namespace

void VSLBaseInfoPager::Init(VSLBaseInfoPagerData data) {
  VSLPagerComponent::Init(std::move(data));
  InitPages();
  ImmediateSetPagerToIndex(0, false);
  OrderPages();
  SetArrows();
  swipeDetector->OnSwipeDetected.AddOnce(this, &VSLBaseInfoPager::OnSwipe);
  ReportImpression(*this);
}

void VSLBaseInfoPager::InitPages() {
  for (const auto& page : pages) AddPage(page, false);
  InitComponentsWithData(pages, InjectedData.PagesData);
  VSLPagerComponent::InitPages();
}

void VSLBaseInfoPager::AddPage(Ref<IVSLBasePageComponent> page, bool isInit) {
  VSLPagerComponent::AddPage(page, isInit);
  page->Rect().SetActive(false);  // a page shows itself once it comes into view
}

void VSLBaseInfoPager::OnPagerStartMove(bool isSilent) {
  VSLPagerComponent::OnPagerStartMove(isSilent);
  SetArrows();
}

// At either end the arrow that leads nowhere is hidden; a single page hides both, as 0 > 0 and 0 <
// 0 are false.
void VSLBaseInfoPager::SetArrows() {
  leftArrowButton->GetNode().SetActive(_currentPageIndex > 0);
  rightArrowButton->GetNode().SetActive(_currentPageIndex < _totalPages - 1);
}

void VSLBaseInfoPager::Dispose() {
  for (const auto& page : pages) {
    if (page) page->Hide(true);
  }
  VSLPagerComponent::Dispose();
  if (swipeDetector) swipeDetector->OnSwipeDetected.Remove(this, &VSLBaseInfoPager::OnSwipe);
}

FIELDS_OF(VSLPagerComponent, VSLBaseInfoPager, &T::pages, &T::swipeDetector, &T::rightArrowButton, &T::leftArrowButton)

}  // namespace Vostrel
