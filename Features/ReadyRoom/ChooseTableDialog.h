#pragma once

#include "App/Session/LobbyModel.h"
#include "Core/Dialogs/VSLBaseDialog.h"
#include "Engine/UI/Slider.h"
#include "Engine/UI/Text.h"
#include "Engine/UI/Toggle.h"

namespace Vostrel {

// The lobby's tables by their stakes. Its data is the type of game: "s" for a table with others, "f" for one with
// friends, "t" for a tournament; without it is the last one again.
class ChooseTableDialog : public VSLBaseDialog {
 public:
  static void Describe(Description<ChooseTableDialog>& d);
  void Initialize(const Boxed& data = {}) override;
  void PerformBackAction() override { OnCloseClick(); }

  void OnSlider(float value);
  void OnIncrease() { betSlider->SetValue(betSlider->Value() + 1); }
  void OnDecrease() { betSlider->SetValue(betSlider->Value() - 1); }
  void OnPlayButtonClick();

  std::string Source = "none";  // of the next join, for analytics

 private:
  void SetBuyInMode();
  void UpdateLabels();
  bool CanPlay() const;

  Ref<Text> title, subTitle, stakesLabel, buyInLabel, playLabel, playerBalanceLabel;
  Ref<Slider> betSlider;
  Ref<Toggle> buyInMaxToggle;
  Ref<Node> maxBuyIn;
  Ref<Button> playButton;

  std::string gameType = "s";
  std::vector<VSLTableData> tables;
  std::size_t curIndex = 1;
};

}  // namespace Vostrel
