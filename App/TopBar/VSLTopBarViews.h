#pragma once

#include "App/TopBar/VSLTopBarConfig.h"
#include "App/TopBar/VSLTopBarSubViews.h"
#include "Core/Motion/VSLAnimationView.h"
#include "Engine/Data/OrderedMap.h"

namespace Vostrel {

// A row of what the player has. Its template holds every element that there may be, in the order in which they are
// shown; the configuration switches them on.
class VSLBaseTopBarView : public Component {
 public:
  void Initialize(VSLTopBarType type, const VSLTopBarConfig::Items& elements);
  void UpdateCurrency(VSLCurrency currency, const std::string& text);
  void UpdateProgression(std::int64_t level, float progress);
  virtual void SetVisible(bool isVisible, const Callback<>& done = {});

  // Shows a text below a currency for some seconds. A second call for that currency closes it.
  void ShowTooltip(VSLCurrency currency, const std::string& message, float timeout);
  void CloseTooltipOfType(VSLCurrency currency, const Callback<>& closed = {});

  // Where icons start and land, in the world; none when the bar has no such place.
  std::optional<Vector3> GetSubViewAPoint(VSLCurrency currency) const;
  std::optional<Vector3> GetSubViewBPoint(VSLCurrency currency) const;
  // The part of a currency; null when the bar doesn't show it.
  VSLTopBarSubView* SubView(VSLCurrency currency) const;

  Callback<VSLTopBarType, VSLCurrency> OnTopBarElementClickedEvent;
  Callback<> Hidden;

  void OnDisabled() override;
  static void Describe(Description<VSLBaseTopBarView>& d);

 private:
  void OnSubViewClicked(VSLCurrency currency) { OnTopBarElementClickedEvent(_topBarType, currency); }
  Routine HideTooltipLater(VSLCurrency currency, float timeout);

  Ref<VSLTopBarProfileSubView> _profileSubView;
  OrderedMap<VSLCurrency, Ref<VSLTopBarSubView>> _currenciesSubViews;  // all that the template has

  VSLTopBarType _topBarType{};
  VSLCurrency _currentlyVisibleTooltip = VSLCurrency::none;
  RoutineHandle _tooltipTimerRoutine;
};

// Comes and goes with animations.
class VSLAnimatedTopBarView : public VSLBaseTopBarView {
 public:
  void SetVisible(bool isVisible, const Callback<>& done = {}) override;
  static void Describe(Description<VSLAnimatedTopBarView>& d);

 private:
  Ref<VSLAnimationView> _animationView;
  std::string _showAnimationName = "Show", _hideAnimationName = "Hide";
};

}  // namespace Vostrel
