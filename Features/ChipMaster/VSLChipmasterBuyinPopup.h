#pragma once

#include "Core/Items/VSLBaseItemView.h"
#include "Core/Motion/VSLFillTween.h"
#include "Core/Popups/VSLBasePopup.h"
#include "Core/Views/VSLTimerComponent.h"
#include "Features/ChipMaster/IVSLChipmasterService.h"

namespace Vostrel {

// For a player who isn't ranked yet: how to join, how much he has won so far, and the first prize.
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
