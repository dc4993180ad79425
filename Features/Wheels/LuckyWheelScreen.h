#pragma once

#include "Features/Wheels/WheelScreenBase.h"

namespace Vostrel {

struct VSLOnCurrencyChangeEvent;

// The free wheel, over the lobby. The server's answer starts the spin and names the prize.
class LuckyWheelScreen : public WheelScreenBase {
 public:
  static void Describe(Description<LuckyWheelScreen>& d);

  void Initialize(bool closeButtonActive) override;
  void OnSpinClick() override;
  void StartSpin();
  void OnCollectClick() override;
  void OnCloseClick() override;
  void OnMultiplierClicked();
  void UpdateSlicesAfterMultiplierSelected() { CalculateSlices(); }

  // ---- The golden wheel comes in between
  void HideForGolden();
  void TakeBackFocus();
  // Ready for the next spin, or closing when there is none.
  void ContinueLuckyWheelCollect(bool isGolden);
  Callback<> NewWheelPopupAllowed;  // the golden wheel may be offered now

  void OnDisabled() override;

 private:
  static constexpr float kAnswerTime = 15;  // seconds; then the player may try again

  void GetReadyToSpin();
  void OnSpinRefused();
  void RefreshMultipliers();
  void ShowMultiplier();
  bool TryBumpMultiplierValue();
  void AdjustMultiplierAfterSpin();
  std::int64_t Multiplier() const override { return _currentMultiplierValue; }
  void UpdateSpinsLeftLabel();
  void OnPrizeGone();
  void AllowNewWheelPopup();
  void OfferNextSpin();
  void OnBalance(const VSLOnCurrencyChangeEvent& event);
  void CloseAfterLastSpin();
  void OnWheelClosed();

  Ref<Animator> spinLeftAnimator;
  Ref<Text> spinsLeftLabel, multiplierValueText;
  Ref<Button> multiplierButton;
  Ref<Node> multiplierContainer;
  float _topBarRollingTextDuration = 0.65f, _delayBeforeStopEmmision = 0.5f;

  std::vector<std::int32_t> _availableMultiplierValues;
  std::size_t _currentMultiplierIndex = 0;
  std::int32_t _currentMultiplierValue = 1;
  bool _isAfterGolden = false, _isBehindGolden = false;
  RoutineHandle _awaitingAnswer;
};

}  // namespace Vostrel
