/*
 * Shows one table as a card: its texts and picture, a lock, a button, and its depth in the row.
 * Initialize stores the settings that the other methods read, so it comes before them. A table
 * that is new but open starts out looking locked; OnEnabled then runs the unlock routine, which
 * waits, plays the animation and clears IsNew. OnDisabled finishes that change at once if the card
 * is hidden before.
 */
#include "Features/Lobby/TablesCarouselItem.h"

#include "App/Dialogs/DialogsManager.h"
#include "App/Dialogs/InfoToaster.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Helpers/AnimationUtilities.h"
#include "Engine/Data/Format.h"

namespace Vostrel {
namespace {

const Registered<TablesCarouselItem> registered;

constexpr float ANIMATION_TARGET_SCALE = 0.9f, ANIMATION_DURATION = 0.1f;
constexpr const char* SATURATION_FIELD_NAME = "_Saturation";
constexpr float kSaturationDuration = 0.9f;
constexpr double kBeforeUnlocking = 1.5;  // the player has just arrived
constexpr float kStepBack = 0.1f, kDarker = 0.5f, kParallax = 46;

}  // namespace

void TablesCarouselItem::Initialize(TablesCarouselItemSettings settings, bool showsName) {
  _settings = std::move(settings);
  // Refers to the stored settings, as the parameter has been moved from.
  const auto& looks = _settings.Looks;
  tableName->GetNode().SetActive(showsName && !looks.tableName.empty());
  tableName->text = looks.tableName;
  tableName->color = looks.tableNameColor;
  stakesLabel->text = _settings.StakesLabel;
  buyInLabel->text = _settings.BuyInLabel;
  tableImage->GetNode().SetActive(bool(looks.tableSprite));
  tableImage->sprite = looks.tableSprite;
  if (!looks.tableSprite) VSLLogger::LogException(Format("Table {0} has no picture", Table().tableId));
  recommendedGlow->SetActive(Table().isRecommended && !_settings.IsLocked);
  UpdateButton(_settings.ActionButtonText, _settings.IsPlayButton);
  missionBadge->SetTable(Table().tableId);
  SetLock(_settings.IsLocked || _settings.IsNew);
  // A card that is already visible was enabled before it had its settings, so the unlocking is
  // started here. A hidden one gets OnEnabled when it appears.
  if (GetNode().IsActiveInHierarchy()) OnEnabled();
}

// The lobby may still be hidden when its cards are made.
void TablesCarouselItem::OnEnabled() {
  if (_settings.IsNew && !_settings.IsLocked) StartRoutine(StartUnlockAnimation());
}

void TablesCarouselItem::UpdateButton(const std::string& text, bool isPlayButton) {
  // Both texts are set, and SetLock decides which of them can be seen.
  actionButtonText->text = lockText->text = text;
  _blueButtonBackground->SetActive(isPlayButton);
  _greenButtonBackground->SetActive(!isPlayButton);
}

void TablesCarouselItem::SetDistance(float cards) {
  // Half a card away gives scale 0.95, veil 0.25 and a picture moved by 23 against the side it is
  // on. From one card on it stays at 0.9, 0.5 and 46.
  const float away = std::min(std::abs(cards), 1.f), scale = 1 - kStepBack * away;
  GetNode().SetScale({scale, scale, 1});
  veil->SetAlpha(kDarker * away);
  tableImage->GetNode().SetAnchoredPosition({-kParallax * std::clamp(cards, -1.f, 1.f), 0});
}

// ---- Locked tables

void TablesCarouselItem::SetLock(bool isLocked) {
  _lockImage->SetActive(isLocked);
  // isLocked is how the card looks, _settings.IsLocked what the table is. A new table waiting to
  // open shows the lock but no level.
  lockText->GetNode().SetActive(_settings.IsLocked);
  numbers->SetActive(!isLocked);
  actionButton->SetActive(!isLocked && _settings.OnClickCallback);
  // Null takes away the grey material, and also the copy that StartSaturationAnimation put in its
  // place.
  tableImage->material = isLocked ? _desaturationMaterial : nullptr;
}

Routine TablesCarouselItem::StartUnlockAnimation() {
  // Waits at least once, then again for as long as something covers the screen. If that goes away
  // after 4 seconds, the check at 4.5 lets the lock open.
  do co_await Seconds(kBeforeUnlocking);
  while (DialogsManager::Instance()->IsScreenCovered());
  co_await PlayState(_lockAnimator, "Unlock");
  // Cleared after the animation, so that enabling the card again doesn't replay it.
  _settings.IsNew = false;
  SetLock(false);
}

// A lock that is about to open doesn't stay shut when something covers the lobby meanwhile.
void TablesCarouselItem::OnDisabled() {
  // IsNew is cleared in any case, but a table that is really locked keeps its lock.
  if (std::exchange(_settings.IsNew, false) && !_settings.IsLocked) SetLock(false);
}

void TablesCarouselItem::StartSaturationAnimation() {
  const auto material = _desaturationMaterial->Copy();  // the others stay grey
  tableImage->material = material;
  // The callback holds the material itself, so it stays valid even if the picture has changed to
  // another one.
  Tween::Value(0.f, 1.f, kSaturationDuration, [material](float now) { material->SetNumber(SATURATION_FIELD_NAME, now); }).Target(*this);
}

// ---- Touches

void TablesCarouselItem::OnButtonClicked() {
  // Touches during a running press are ignored, so one press makes one choice.
  if (!_settings.OnClickCallback || _settings.IsLocked || _press.IsAlive()) return;
  _press = Sequence::New();
  _press.Append(Tween::Scale(*animationTarget, ANIMATION_TARGET_SCALE, ANIMATION_DURATION));
  _press.Append(Tween::Scale(*animationTarget, 1, ANIMATION_DURATION));
  // The choice goes out when the card has shrunk and grown back, 0.2 seconds after the touch.
  _press.OnComplete(this, [this] { _settings.OnClickCallback.SafeInvoke(Table()); });
}

void TablesCarouselItem::OnLockClicked() {
  // A new table whose lock is still opening is no longer locked, so it says nothing.
  if (_settings.IsLocked) ShowInfo(Format("{0} opens at level {1}", Table().tablename, Table().unlock_level));
}

void TablesCarouselItem::Describe(Description<TablesCarouselItem>& d) {
  using T = TablesCarouselItem;
  d.Base<Component>().Methods<&T::OnButtonClicked, &T::OnLockClicked, &T::StartSaturationAnimation, &T::OnAnimationSetUnlocked>();
  d.Fields<&T::recommendedGlow, &T::actionButton, &T::animationTarget, &T::_blueButtonBackground, &T::_greenButtonBackground,
           &T::_lockImage, &T::numbers, &T::tableImage, &T::veil, &T::tableName, &T::stakesLabel, &T::buyInLabel, &T::actionButtonText,
           &T::lockText, &T::missionBadge, &T::_lockAnimator, &T::_desaturationMaterial>();
}

}  // namespace Vostrel
