#include "Core/Views/VSLBaseGenericViewPage.h"

namespace Vostrel {
namespace {

const Registered<VSLBaseGenericViewPage> registered;

}  // namespace

void VSLBaseGenericViewPage::Init(VSLGeneralPanelInfoData data) {
  VSLBaseGenericView::Init(std::move(data));
  pageDisplayComponent->IsInTransition = false;  // a page that is used again can always be shown
}

void VSLBaseGenericViewPage::Describe(Description<VSLBaseGenericViewPage>& d) {
  d.Base<VSLBaseGenericView>().Implements<IVSLPageFocusable, IVSLBasePageComponent>();
}

}  // namespace Vostrel
