#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/UI/Button.h"
#include "Engine/UI/Slider.h"
#include "Engine/UI/Text.h"

namespace Vostrel {

// A raise panel that stands for itself: amounts in steps of the big blind, and shortcuts by the pot.
class RaisePanelController : public Component {
 public:
  static void Describe(Description<RaisePanelController>& d);

  void Initialize();
  void Clear();
  void SetData(std::int64_t min, std::int64_t max);

  float CalculateClosestSliderIndex(std::int64_t amount) const;  // -1 when there is no step
  std::int64_t CalculateBetLevel() const { return LevelAt(sliderRasie->Value()); }

 private:
  std::int64_t LevelAt(float value) const;
  void UpdatePotButtons();
  void UpdateBetLabel();
  void Raise(std::int64_t amount);

  void OnCloseButtonClick();
  void OnRaiseButtonClick();
  void OnIncRaiseButtonClick();
  void OnDecRaiseButtonClick();
  void OnHalfPotRaiseButtonClick();
  void OnPotRaiseButtonClick();
  void OnAllInRaiseButtonClick() { Raise(raiseMaxBet); }
  void OnSliderRasieValueChanged(float);

  // Calls `visit` with each button and its handler.
  template <class Visit>
  void ForEachButton(const Visit& visit);

  Ref<Button> closeButton, raiseButton, incRaiseButton, devRaiseButton, halfPotRaiseButton, potRaiseButton, allInRaiseButton;
  Ref<Slider> sliderRasie;
  std::vector<Ref<Text>> betsLabels;
  Ref<Text> currentBetLabel;
  Ref<Node> rectBetLabel;
  std::int64_t raiseMinBet = 0, raiseMaxBet = 0, toBet = 0;
  float sliderSlices = 16;
};

}  // namespace Vostrel
