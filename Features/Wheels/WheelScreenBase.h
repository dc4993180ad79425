#pragma once

#include "App/TopBar/VSLTopBarManager.h"
#include "Engine/Animation/Particles.h"
#include "Engine/UI/Button.h"
#include "Engine/UI/Canvas.h"
#include "Features/Wheels/WheelOfFortune.h"
#include "Features/Wheels/WheelSlices.h"
#include "Features/Wheels/WheelsModel.h"

namespace Vostrel {

// What both wheels do: show their slices, and celebrate and collect what a spin won.
class WheelScreenBase : public Component {
 public:
  static void Describe(Description<WheelScreenBase>& d);

  virtual void Initialize(bool closeButtonActive);
  void ShowWin();
  virtual void InitSlices(std::size_t slice, std::int64_t maxReward);
  virtual void OnCollectClick();
  virtual void OnCloseClick() = 0;
  virtual void OnSpinClick();
  virtual void OnBackKey();

  void CalculateSlices();
  std::int64_t GetMaxReward() const;
  static std::string GetSliceText(bool isCoins, std::int64_t value);

  Callback<> WheelClosed, WheelStartSpin, SpinSequenceCompleted;

 protected:
  void SetSpecialWin(bool isShown);
  static void StartEmission(const Ref<Particles>& particles);
  static void StopEmission(const Ref<Particles>& particles);
  void SetTopBarTouchable(bool isTouchable);
  // The store's bar, which both wheels show in turn.
  void TakeTopBar();
  const Vostrel::WheelData::SliceData* WonSlice() const;  // none when the answer names none of the slices
  std::int64_t Won() const;
  std::int64_t Multiplied(std::int64_t value) const;
  virtual std::int64_t Multiplier() const { return 1; }
  // With timeFromCurrentAnimation it waits for the end of the screen's current animation instead.
  Routine WaitForSecondsWithCallBack(float seconds, Callback<> callback, bool timeFromCurrentAnimation = false);
  void AfterAnimation(Callback<> callback) { StartRoutine(WaitForSecondsWithCallBack(0, std::move(callback), true)); }
  void CollectLater();

  Ref<Button> spinButton, closeButton, collectButton;
  std::vector<Ref<WheelSliceBase>> slices;
  Ref<Animator> animator, spinButtonAnimator, winAnimator;
  Ref<WheelOfFortune> innerWheel;
  Ref<Node> _topBarHolder, _specialSliceFX, wheelShadow, winPanel, coinsWinPanel, spinsWinPanel;
  Ref<Group> _topBarCanvasGroup;
  Ref<Particles> bottomChips, neon, buttonSparks, winSparks, spiralChips;
  Ref<Text> winSumLabel1, winSumLabel2, spinsWinLabel;
  HeldBack _prize;  // kept out of the top bar until it is collected

  std::size_t _specialSliceId = 0;
  std::int64_t WinValue = 0;
  bool IsWinTypeCoins = false, IsInitialized = false;
  std::shared_ptr<WheelModelBase> WheelData;
  RoutineHandle CloseCoroutine, TapToCollectCoroutine;
};

}  // namespace Vostrel
