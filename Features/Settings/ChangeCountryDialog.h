#pragma once

#include "App/Boot/GeoManager.h"
#include "Core/Dialogs/VSLBaseDialog.h"
#include "Core/Scrolling/VSLLoopScrollRect.h"
#include "Core/Scrolling/VSLLoopScrollRectItem.h"
#include "Engine/UI/Text.h"

namespace Vostrel {

// Lets the player choose the country that the profile shows. A chosen row sends its code here through the manager.
class ChangeCountryDialog : public VSLBaseDialog {
 public:
  static void Describe(Description<ChangeCountryDialog>& d);

  void Initialize(const Boxed& data = {}) override;
  void UpdateScrollRect();
  void UpdateData(const Boxed& data = {}) override;
  void PerformBackAction() override { OnCloseClick(); }

  static inline std::vector<CountryCodeData> countries;  // in the order of the list

 private:
  Ref<VSLLoopVerticalScrollRect> scrollRect;
};

class ChangeCountryDialogItem : public VSLLoopScrollRectItem {
 public:
  static void Describe(Description<ChangeCountryDialogItem>& d);

  void OnCreated() override;
  void ScrollCellIndex(int index) override;
  void UpdateData(const CountryCodeData& country);
  Vector2 Size() const override { return GetNode().Size(); }
  void SetSize(Vector2 size) override { GetNode().SetSize(size); }

 private:
  void OnActionClick();

  Ref<Image> flagIcon, selectedMark;
  Ref<Text> title;
  Ref<Button> actionButton;
  std::string countryCode;
};

}  // namespace Vostrel
