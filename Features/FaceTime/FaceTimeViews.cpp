/*
 * Draws face time's icon and its tooltip, and looks up their pictures in the bundle. The icon
 * shows just what its caller passes in. The tooltip gets its texts and pictures as data, but reads
 * the key count and state from the model's `shown` when it appears, because these can change while
 * it waits. It closes through an outro that runs as a routine, which a new showing or a disabling
 * stops.
 */
#include "Features/FaceTime/FaceTimeViews.h"

#include "Core/Helpers/AnimationUtilities.h"
#include "Core/Helpers/Numbers.h"
#include "Engine/Data/Format.h"
#include "Features/FaceTime/FaceTimeModel.h"

namespace Vostrel {
namespace {

const Registered<FaceTimeIconView, FaceTimeTooltipView, FaceTimeAssetReferences> registered;

constexpr float kBelowBoard = -166;  // the tooltip's height on the screen while the board has cards

std::string KeysEarned(std::int32_t keys, std::int32_t total) { return Format("{0}/{1}", keys, total); }

// Gives null for a missing key; the views then leave the picture they have.
template <class K>
Ref<Sprite> Find(const std::map<K, Ref<Sprite>>& sprites, const K& key) {
  const auto found = sprites.find(key);
  return found == sprites.end() ? nullptr : found->second;
}

}  // namespace

// ---- The icon

void FaceTimeIconView::SetProgressing(bool isProgressing) {
  // The bar's end switches at once, while the coloured images fade to their new tint over
  // `_colorChangeDuration`.
  _progressBarEnd->SetActive(isProgressing);
  for (const auto& image : _fillBarColoredImages) {
    Tween::Tint(*image, isProgressing ? _activeColor : _inactiveColor, _colorChangeDuration);
  }
}

// The text counts whole keys, and `fill` goes to the ring as it is, without a range check.
void FaceTimeIconView::UpdateData(std::int32_t keysEarned, std::int32_t totalKeys, float fill) {
  _keysEarnedText->text = KeysEarned(keysEarned, totalKeys);
  _fillBarImage->UpdateProgress(fill);
}

void FaceTimeIconView::SetGiftIcon(const Ref<Sprite>& gift) {
  if (gift) _giftIconImage->sprite = gift;
}

// Hands the tween back so the caller can follow or stop the slide. `OutBack` runs a little past
// the shown position and settles; `InBack` draws back slightly before leaving.
Tween FaceTimeIconView::SetVisualState(bool isVisible) {
  return Tween::MoveX(*_animatableTransform, isVisible ? _shownXValue : _hiddenXValue, _visibilityTweenDuration)
      .Ease(isVisible ? Ease::OutBack : Ease::InBack);
}

float FaceTimeIconView::KeyGainAnimation() {
  _keyGainAnimation->GetNode().SetActive(true);
  // A key gained while the clip still plays starts it again from the beginning.
  _keyGainAnimation->Rewind();
  _keyGainAnimation->Play();
  return _keyGainAnimation->Length();
}

void FaceTimeIconView::Describe(Description<FaceTimeIconView>& d) {
  using C = FaceTimeIconView;
  d.Base<Component>()
      .Fields<&C::_fillBarImage, &C::_fillBarColoredImages, &C::_activeColor, &C::_inactiveColor, &C::_progressBarEnd, &C::_claimButton,
              &C::_animatableTransform, &C::_giftIconImage, &C::_keysEarnedText, &C::_keyGainAnimation, &C::_colorChangeDuration,
              &C::_hiddenXValue, &C::_shownXValue, &C::_visibilityTweenDuration>();
  d.Methods<&C::OnIconClick>();
}

// ---- The tooltip

FIELDS(FaceTimeTooltipDialogData, &T::TitleText, &T::DescriptionText, &T::RewardText, &T::AutoCloseDuration, &T::TotalKeys, &T::GiftIcon,
       &T::RewardTypeIcon)

void FaceTimeTooltipView::Show(const FaceTimeTooltipDialogData& data) {
  // An outro left from the last showing would otherwise run on and close this one.
  _closing.Stop();
  if (FaceTime().shown.state == FaceTimeEventState::claimable) return FadeOutComplete();  // the gift was earned while the tooltip waited
  _titleText->text = data.TitleText;
  _descriptionText->text = data.DescriptionText;
  _rewardText->text = data.RewardText;
  const auto keys = FaceTime().shown.key;  // one more may have come while the tooltip waited
  _keysEarnedText->text = KeysEarned(keys, data.TotalKeys);
  // Slider and text use the same count, so they agree: 2 keys of 5 read "2/5". The part already
  // earned of the next key isn't shown here.
  _fillBarSlider->SetValue(VSLGeneralUtils::PartOf(keys, data.TotalKeys));
  if (data.GiftIcon) _giftIconImage->sprite = data.GiftIcon;
  if (data.RewardTypeIcon) _rewardTypeIcon->sprite = data.RewardTypeIcon;
  // The fixed position applies only when no `place` was given.
  if (!place) GetNode().SetAnchoredPosition({0, kBelowBoard});
  CloseAfter(data.AutoCloseDuration);
  _animator->Play("Intro", 0);
}

void FaceTimeTooltipView::OnCloseClick() {
  // Further clicks during the outro are ignored, so it doesn't start over.
  if (!_closing.IsRunning()) _closing = StartRoutine(Close());
}

Routine FaceTimeTooltipView::Close() {
  co_await PlayState(_animator, "Outro", 0);
  // Closes for real only once the outro has ended. The base must be named, since a plain call
  // would land in the override above, which only starts this routine.
  VSLBaseToaster::OnCloseClick();
}

void FaceTimeTooltipView::OnDisabled() {
  VSLBaseToaster::OnDisabled();
  // Keeps a half-played outro from closing a later showing.
  _closing.Stop();
}

void FaceTimeTooltipView::Describe(Description<FaceTimeTooltipView>& d) {
  using C = FaceTimeTooltipView;
  d.Base<VSLBaseToaster>()
      .Fields<&C::_giftIconImage, &C::_rewardTypeIcon, &C::_fillBarSlider, &C::_keysEarnedText, &C::_descriptionText, &C::_titleText,
              &C::_rewardText, &C::_animator>();
}

// ---- The content

Ref<Sprite> FaceTimeAssetReferences::GetGiftIcon(const std::string& id) const { return Find(_gifts, id); }
Ref<Sprite> FaceTimeAssetReferences::GetRewardIcon(VSLCurrency currency) const { return Find(_rewardIcons, currency); }

void FaceTimeAssetReferences::Describe(Description<FaceTimeAssetReferences>& d) {
  using C = FaceTimeAssetReferences;
  d.Fields<&C::_gifts, &C::_rewardIcons, &C::_iconPrefab, &C::_tooltipDialog>();
}

}  // namespace Vostrel
