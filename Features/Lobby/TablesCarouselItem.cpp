#include "Features/Lobby/TablesCarouselItem.h"

#include "Core/Base/VSLLogger.h"
#include "Engine/Data/Format.h"

namespace Vostrel {
namespace {

const Registered<TablesCarouselItem> registered;

constexpr float ANIMATION_TARGET_SCALE = 0.9f, ANIMATION_DURATION = 0.1f;
constexpr float kAsideScale = 0.88f, kTurnDuration = 0.2f;

}  // namespace

void TablesCarouselItem::Initialize(TablesCarouselItemSettings settings, bool showsName) {
  _settings = std::move(settings);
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
  _lockImage->SetActive(_settings.IsLocked);
  actionButton->SetActive(!_settings.IsLocked && _settings.OnClickCallback);
  UpdateButton(_settings.ActionButtonText, _settings.IsPlayButton);
}

void TablesCarouselItem::UpdateButton(const std::string& text, bool isPlayButton) {
  actionButtonText->text = lockText->text = text;
  _blueButtonBackground->SetActive(isPlayButton);
  _greenButtonBackground->SetActive(!isPlayButton);
}

void TablesCarouselItem::SetVisualState(bool isCurrent) {
  _emphasis.Kill();
  _emphasis = Tween::Scale(GetNode(), isCurrent ? 1 : kAsideScale, kTurnDuration).Ease(Ease::OutQuad);
}

void TablesCarouselItem::OnButtonClicked() {
  if (!_settings.OnClickCallback || _settings.IsLocked || _press.IsAlive()) return;
  _press = Sequence::New();
  _press.Append(Tween::Scale(*animationTarget, ANIMATION_TARGET_SCALE, ANIMATION_DURATION));
  _press.Append(Tween::Scale(*animationTarget, 1, ANIMATION_DURATION));
  _press.OnComplete(this, [this] { _settings.OnClickCallback.SafeInvoke(Table()); });
}

void TablesCarouselItem::Describe(Description<TablesCarouselItem>& d) {
  using T = TablesCarouselItem;
  d.Base<Component>().Methods<&T::OnButtonClicked>();
  d.Fields<&T::recommendedGlow, &T::actionButton, &T::animationTarget, &T::_blueButtonBackground,
           &T::_greenButtonBackground, &T::_lockImage, &T::tableImage, &T::tableName, &T::stakesLabel, &T::buyInLabel,
           &T::actionButtonText, &T::lockText>();
}

}  // namespace Vostrel
