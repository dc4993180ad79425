#pragma once

#include "Core/Views/IVSLTooltipsService.h"
#include "Core/Views/VSLBaseGenericView.h"

namespace Vostrel {

// A panel that a button opens and closes, and of which only one is open at a time.
class VSLBaseTooltip : public VSLBaseGenericView, public IVSLTooltip {
 public:
  void Init() override;
  void Init(VSLGeneralPanelInfoData data) override { VSLBaseGenericView::Init(std::move(data)); }
  void TryShow() override;
  void ForceHide() override;

  void ToggleState();  // for the button
  void OnClicked();    // for a press on the tooltip itself

  bool IsInitialized = false;
  float autoHideSeconds = 0;  // 0: stays
  static void Describe(Description<VSLBaseTooltip>& d);

 protected:
  void OnShowComplete() override;
  void OnHideComplete() override;

 private:
  Ref<IVSLTooltipsService> _tooltipsService;
  bool isClosedWhenPressed = true;
};

}  // namespace Vostrel
