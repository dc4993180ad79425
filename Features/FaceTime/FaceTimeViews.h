/*
 * Declares the icon at the table, the tooltip that explains it, and the asset that holds the
 * templates and pictures for both. The icon reports clicks through a callback and leaves the
 * response to its listeners. The tooltip is filled from a data struct each time it is shown.
 */
#pragma once

#include "Core/Dialogs/VSLBaseToaster.h"
#include "Core/Dialogs/VSLDialogOf.h"
#include "Core/Economy/VSLCurrency.h"
#include "Core/Views/VSLRadialProgressBar.h"
#include "Engine/Animation/Animator.h"
#include "Engine/UI/Slider.h"
#include "Engine/UI/Text.h"

namespace Vostrel {

// The icon at the table: a gift in a ring that fills key by key. It slides in from the side.
class FaceTimeIconView : public Component {
 public:
  static void Describe(Description<FaceTimeIconView>& d);

  Callback<> OnIconClicked;
  void OnIconClick() { OnIconClicked.SafeInvoke(); }

  void SetProgressing(bool isProgressing);
  void UpdateData(std::int32_t keysEarned, std::int32_t totalKeys, float fill);
  // Switches the claim button only; the ring and the tint are set separately.
  void SetClaimable(bool isClaimable) { _claimButton->SetActive(isClaimable); }
  void SetGiftIcon(const Ref<Sprite>& gift);
  Tween SetVisualState(bool isVisible);
  // Returns at once with the clip's length, so a caller that wants to wait must do so itself.
  float KeyGainAnimation();  // seconds that it takes

 private:
  Ref<VSLRadialProgressBar> _fillBarImage;
  std::vector<Ref<Image>> _fillBarColoredImages;
  Color _activeColor, _inactiveColor;
  Ref<Node> _progressBarEnd, _claimButton, _animatableTransform;
  Ref<Image> _giftIconImage;
  Ref<Text> _keysEarnedText;
  Ref<ClipPlayer> _keyGainAnimation;
  // The slide runs between the two x values; while both are 0 it moves nothing.
  float _colorChangeDuration = 0.3f, _hiddenXValue = 0, _shownXValue = 0, _visibilityTweenDuration = 0.5f;
};

// Has the total but not the keys earned, which the tooltip reads from the model when it appears.
struct FaceTimeTooltipDialogData {
  std::string TitleText, DescriptionText, RewardText;
  float AutoCloseDuration = 0;  // seconds
  std::int32_t TotalKeys = 0;
  Ref<Sprite> GiftIcon, RewardTypeIcon;  // none: as in the template
  static void Describe(Description<FaceTimeTooltipDialogData>& d);
};

// Explains the icon.
class FaceTimeTooltipView : public VSLDialogOf<FaceTimeTooltipDialogData, VSLBaseToaster> {
 public:
  static void Describe(Description<FaceTimeTooltipView>& d);
  // Plays the outro first and lets the base close afterwards.
  void OnCloseClick() override;
  void OnDisabled() override;

 private:
  void Show(const FaceTimeTooltipDialogData& data) override;
  Routine Close();

  Ref<Image> _giftIconImage, _rewardTypeIcon;
  Ref<Slider> _fillBarSlider;
  Ref<Text> _keysEarnedText, _descriptionText, _titleText, _rewardText;
  Ref<Animator> _animator;
  // The outro under way, if any. `OnCloseClick` checks it; `Show` and `OnDisabled` stop it.
  RoutineHandle _closing;
};

// The templates and pictures in face time's bundle.
class FaceTimeAssetReferences : public Asset {
 public:
  static void Describe(Description<FaceTimeAssetReferences>& d);
  Ref<Sprite> GetGiftIcon(const std::string& id) const;  // none for an unknown id
  // Null for a currency without a picture, which leaves the template's own in place.
  Ref<Sprite> GetRewardIcon(VSLCurrency currency) const;
  Ref<FaceTimeIconView> IconPrefab() const { return _iconPrefab; }
  Ref<FaceTimeTooltipView> TooltipPrefab() const { return _tooltipDialog; }

 private:
  std::map<std::string, Ref<Sprite>> _gifts;
  std::map<VSLCurrency, Ref<Sprite>> _rewardIcons;
  Ref<FaceTimeIconView> _iconPrefab;
  Ref<FaceTimeTooltipView> _tooltipDialog;
};

}  // namespace Vostrel
