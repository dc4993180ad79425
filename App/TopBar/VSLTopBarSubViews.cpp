/*
 * Shows the single elements of a bar: a currency with icon, amount and tooltip, or the player's
 * level and progress. Amounts come in as finished text, and clicks go out through the callback
 * given to Initialize, with the currency as argument. Initialize therefore has to run before a
 * click can arrive.
 */
#include "App/TopBar/VSLTopBarSubViews.h"

#include "Engine/Animation/Tween.h"

namespace Vostrel {

const Registered<VSLTopBarSubView, VSLTopBarProfileSubView> registered;

void VSLTopBarSubView::Initialize(VSLCurrency type, Callback<VSLCurrency> onClick) {
  _subViewType = type;
  _clickEvent = std::move(onClick);
}

void VSLTopBarSubView::SetIcon(Ref<Sprite> icon) {
  if (_currencyIconImage) _currencyIconImage->sprite = std::move(icon);
}

void VSLTopBarSubView::SetPlusIconActive(bool isActive) {
  if (_plusIconObject) _plusIconObject->SetActive(isActive);
}

void VSLTopBarSubView::ShowTooltip(const std::string& message) {
  if (!_tooltipView) return;
  _tooltipText->text = message;
  // An earlier Close may still be playing, and its end hides the tooltip, so it is cancelled
  // before Open.
  _tooltipView->Cancel();
  _tooltipView->GetNode().SetActive(true);
  _tooltipView->Play("Open");
}

void VSLTopBarSubView::CloseTooltip(const Callback<>& closed) {
  // With nothing to close, `closed` is still called, at once: a caller may be waiting to open the
  // next tooltip.
  if (!_tooltipView || !_tooltipView->GetNode().IsActiveInHierarchy()) return closed.SafeInvoke();
  Callback<> done = closed;
  done.Add(this, [this] { HideTooltip(); });
  _tooltipView->Cancel();
  _tooltipView->Play("Close", done);
}

void VSLTopBarSubView::HideTooltip() {
  if (_tooltipView) _tooltipView->GetNode().SetActive(false);
}

void VSLTopBarSubView::Bounce() {
  if (!_currencyIconImage) return;
  Node& icon = _currencyIconImage->GetNode();
  // Icons can land less than 0.3 s apart; each restarts the jump from 1.3 instead of competing
  // with the previous tween.
  Tween::KillAll(icon);
  icon.SetScale({1.3f, 1.3f, 1});
  Tween::Scale(icon, 1, 0.3f).Ease(Ease::OutBack);
}

void VSLTopBarSubView::Describe(Description<VSLTopBarSubView>& d) {
  using V = VSLTopBarSubView;
  d.Base<Component>().Fields<&V::_currencyAmountText>().Methods<&V::OnSubViewClicked>();
  d.Optional<&V::_animationAPoint, &V::_animationBPoint, &V::_plusIconObject, &V::_currencyIconImage, &V::_tooltipText, &V::_tooltipView>();
}

void VSLTopBarProfileSubView::SetProgression(std::int64_t level, float progress) {
  _levelText->text = std::to_string(level);
  // fillAmount is a fraction: 1.2 is drawn as full, -0.1 as empty.
  _progressionSliderImage->fillAmount = std::clamp(progress, 0.f, 1.f);
}

void VSLTopBarProfileSubView::Describe(Description<VSLTopBarProfileSubView>& d) {
  using V = VSLTopBarProfileSubView;
  d.Base<Component>().Fields<&V::_levelText, &V::_progressionSliderImage>().Methods<&V::OnSubViewClicked>();
  d.Optional<&V::_animationBPoint>();
}

}  // namespace Vostrel
