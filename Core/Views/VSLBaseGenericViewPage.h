#pragma once

#include "Core/Scrolling/PageInterfaces.h"
#include "Core/Views/VSLBaseGenericView.h"

namespace Vostrel {

// A generic view as a page of a pager; it shows itself when it first comes into view.
class VSLBaseGenericViewPage : public VSLBaseGenericView, public IVSLPageFocusable, public IVSLBasePageComponent {
 public:
  using VSLBaseGenericView::Init;
  void Init(VSLGeneralPanelInfoData data) override;
  void OnPageFocusStart() override { TryShow(); }
  Node& Rect() override { return GetNode(); }
  static void Describe(Description<VSLBaseGenericViewPage>& d);
};

}  // namespace Vostrel
