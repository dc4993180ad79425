#pragma once

#include "Core/Items/VSLBaseItemView.h"
#include "Core/Motion/VSLFillTween.h"
#include "Core/Popups/VSLBasePopup.h"
#include "Core/Views/VSLTimerComponent.h"
#include "Features/ChipMaster/IVSLChipmasterService.h"

namespace Vostrel {

// Tells who isn't in the ranking yet how he gets there, how far he is, and what the first one wins.
class VSLChipmasterBuyinPopup : public VSLBasePopup {
 public:
  static void Describe(Description<VSLChipmasterBuyinPopup>& d);
  using VSLBasePopup::Init;
  void Init(std::shared_ptr<VSLBasePopupData> data) override;
  void OnTablePlayerTurn() override { CloseOnceOpen(); }
  void OnTableHost() override { CloseOnceOpen(); }
  void OnCtaButtonClicked();

 private:
  void ShowState();

  Ref<IVSLChipmasterService> _chipmasterService;
  Ref<Button> ctaButton;
  Ref<Text> ctaButtonLabel, contentTextLabel, earnedCoinsLabel;
  Ref<VSLBaseItemView> reward;
  Ref<VSLFillTween> earned;
  Ref<VSLTimerComponent> _timer;
};

}  // namespace Vostrel
