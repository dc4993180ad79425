/*
 * Lays the configuration over a bar's template and passes amounts, levels, clicks and tooltips
 * between the bar's owner and its parts. Initialize decides which currency parts are on, and
 * SubView then keeps the others out of later calls. One tooltip at a time is marked in
 * _currentlyVisibleTooltip; opening another closes it first and goes on from the callback. The
 * animated bar differs only in SetVisible.
 */
#include "App/TopBar/VSLTopBarViews.h"

#include "Core/Base/VSLLogger.h"

namespace Vostrel {

const Registered<VSLBaseTopBarView, VSLAnimatedTopBarView> registered;

namespace {

std::optional<Vector3> PlaceOf(const Ref<Node>& node) { return node ? std::optional(node->Position()) : std::nullopt; }

}  // namespace

void VSLBaseTopBarView::Initialize(VSLTopBarType type, const VSLTopBarConfig::Items& elements) {
  _topBarType = type;
  if (elements.empty() || _currenciesSubViews.empty()) {
    VSLLogger::LogWarning("Topbar Error (Bundle Or Configs): Either missing references in the prefab, or config for top bar type " +
                          EnumName(type) + " are missing.");
    return;
  }
  const Callback<VSLCurrency> onClick(this, &VSLBaseTopBarView::OnSubViewClicked);
  // Goes through the template's parts, not the settings: parts without settings are switched off,
  // and settings without a part are ignored. With parts for chips and diamonds and settings for
  // chips alone, diamonds disappears.
  for (const auto& [currency, view] : _currenciesSubViews) {
    const auto element = elements.find(currency);
    view->SetActive(element != elements.end());
    if (element == elements.end()) continue;
    view->Initialize(currency, onClick);
    view->SetPlusIconActive(element->second.show_store_button);
  }
  if (!_profileSubView) return;
  _profileSubView->SetActive(elements.contains(VSLCurrency::xp));
  _profileSubView->Initialize(onClick);
}

VSLTopBarSubView* VSLBaseTopBarView::SubView(VSLCurrency currency) const {
  const auto view = _currenciesSubViews.find(currency);
  // Asks for the part's own flag, not the hierarchy's, so that a bar which is itself hidden can
  // still be filled.
  return view != _currenciesSubViews.end() && view->second->GetNode().IsActive() ? view->second.Get() : nullptr;
}

void VSLBaseTopBarView::OnDisabled() {
  // The parts hide their tooltips when disabled; without this reset the next click on that
  // currency would count as closing one.
  _currentlyVisibleTooltip = VSLCurrency::none;
  Hidden.SafeInvoke();
}

void VSLBaseTopBarView::UpdateCurrency(VSLCurrency currency, const std::string& text) {
  if (auto* view = SubView(currency)) view->SetBalance(text);
}

void VSLBaseTopBarView::UpdateProgression(std::int64_t level, float progress) {
  if (_profileSubView) _profileSubView->SetProgression(level, progress);
}

void VSLBaseTopBarView::SetVisible(bool isVisible, const Callback<>& done) {
  GetNode().SetActive(isVisible);
  done.SafeInvoke();
}

void VSLBaseTopBarView::ShowTooltip(VSLCurrency currency, const std::string& message, float timeout) {
  if (_currentlyVisibleTooltip == currency) return CloseTooltipOfType(currency);
  if (_currentlyVisibleTooltip != VSLCurrency::none) {
    // With chips open, a call for diamonds closes chips first; the callback then calls again,
    // finds none marked and opens diamonds.
    Callback<> show;
    show.Add(this, [this, currency, message, timeout] { ShowTooltip(currency, message, timeout); });
    return CloseTooltipOfType(_currentlyVisibleTooltip, show);
  }
  auto* view = SubView(currency);
  if (!view) return;
  view->ShowTooltip(message);
  _currentlyVisibleTooltip = currency;
  _tooltipTimerRoutine = StartRoutine(HideTooltipLater(currency, timeout));
}

void VSLBaseTopBarView::CloseTooltipOfType(VSLCurrency currency, const Callback<>& closed) {
  auto* view = SubView(currency);
  if (!view) return;
  // Otherwise a tooltip closed after 2 of 5 seconds and opened again at 3 would be shut by the old
  // timer at 5.
  _tooltipTimerRoutine.Stop();
  Callback<> done;
  // Added ahead of `closed`, which may be a ShowTooltip that has to find no tooltip marked.
  done.Add(this, [this] { _currentlyVisibleTooltip = VSLCurrency::none; });
  done.Add(closed);
  view->CloseTooltip(done);
}

Routine VSLBaseTopBarView::HideTooltipLater(VSLCurrency currency, float timeout) {
  co_await Seconds(timeout);
  CloseTooltipOfType(currency);
}

std::optional<Vector3> VSLBaseTopBarView::GetSubViewAPoint(VSLCurrency currency) const {
  const auto* view = SubView(currency);
  return view ? PlaceOf(view->AnimationAPoint()) : std::nullopt;
}

std::optional<Vector3> VSLBaseTopBarView::GetSubViewBPoint(VSLCurrency currency) const {
  if (currency == VSLCurrency::xp) {
    return _profileSubView ? PlaceOf(_profileSubView->AnimationBPoint()) : std::nullopt;
  }
  const auto* view = SubView(currency);
  return view ? PlaceOf(view->AnimationBPoint()) : std::nullopt;
}

void VSLBaseTopBarView::Describe(Description<VSLBaseTopBarView>& d) {
  using V = VSLBaseTopBarView;
  d.Base<Component>().Fields<&V::_currenciesSubViews>().Optional<&V::_profileSubView>();
}

void VSLAnimatedTopBarView::SetVisible(bool isVisible, const Callback<>& done) {
  // Unlike the base class, this doesn't activate the node: an inactive bar stays so even for true,
  // and `done` runs at once.
  if (!GetNode().IsActiveInHierarchy()) return done.SafeInvoke();
  _animationView->Play(isVisible ? _showAnimationName : _hideAnimationName, done);
}

FIELDS_OF(VSLBaseTopBarView, VSLAnimatedTopBarView, &T::_animationView, &T::_showAnimationName, &T::_hideAnimationName)

}  // namespace Vostrel
