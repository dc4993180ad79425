#pragma once

#include "Core/Views/VSLPlayerPicture.h"
#include "Engine/UI/Slider.h"
#include "Features/Table/Panels/TableEntryDialog.h"

namespace Vostrel {

// Lets the player choose with how many chips he sits down.
class BuyInDialog : public TableEntryDialog {
 public:
  static void Describe(Description<BuyInDialog>& d);

 private:
  void Show(const VSLRebuyItemData& entry) override;
  void UpdateLabels() override;
  void OnIncrease() { Step(1); }
  void OnDecrease() { Step(-1); }
  void Step(float by);

  Ref<Slider> betSlider;
  Ref<Button> incButton, decButton;
  Ref<Text> sliderHandelLabel, lowLabel, highLabel;
  Color enableColor, disableColor;
  Ref<Node> title, host;  // only one of the two is shown
  Ref<Text> hostName, tableLabel;
  Ref<Image> hostImage, hostDisc;
  VSLPlayerPicture _picture;
};

// Fills the player's chips up when he has lost them.
class RebuyDialog : public TableEntryDialog {
 public:
  static void Describe(Description<RebuyDialog>& d);

 private:
  void UpdateLabels() override;

  Ref<Text> messageLabel, buyinAmountLabel;
  Ref<Node> amount;
};

}  // namespace Vostrel
