/*
 * Declares a pager whose pages, arrows and swipe detector are described fields, while the content
 * of the pages arrives with the data given to Init.
 */
#pragma once

#include "Core/Scrolling/VSLPagerComponent.h"
#include "Core/Views/VSLBaseGenericViewPage.h"
#include "Core/Views/VSLSwipeDetectors.h"
#include "Engine/UI/Button.h"

namespace Vostrel {

struct VSLBaseInfoPagerData : VSLBasePagerData {
  std::vector<VSLGeneralPanelInfoData> PagesData;
};

// Pages of information that the server describes.
class VSLBaseInfoPager : public VSLPagerComponent<VSLBaseInfoPagerData> {
 public:
  using VSLPagerComponent::Init;
  void Init(VSLBaseInfoPagerData data) override;
  void InitPages() override;
  void AddPage(Ref<IVSLBasePageComponent> page, bool isInit) override;
  void Dispose() override;
  static void Describe(Description<VSLBaseInfoPager>& d);

 protected:
  void OnPagerStartMove(bool isSilent) override;

 private:
  void SetArrows();

  // InitPages adds these to the base pager and fills them from PagesData; Dispose hides them and
  // skips null ones.
  std::vector<Ref<VSLBaseGenericViewPage>> pages;
  Ref<VSLSwipeDetectorComponent> swipeDetector;
  Ref<Button> rightArrowButton, leftArrowButton;
};

}  // namespace Vostrel
