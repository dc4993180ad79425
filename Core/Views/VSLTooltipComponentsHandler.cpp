/*
 * Decides which tooltips stay open together. Handle records each one it opens with its type; a
 * repeated request, a deselection, the time limit and CloseAllTooltips all end in the private
 * Hide, which drops the entry and starts the closing.
 */
#include "Core/Views/VSLTooltipComponentsHandler.h"

namespace Vostrel {

bool VSLTooltipsRules::Handle(VSLTooltipComponentBase& tooltip, std::int64_t type, Node* parent, Node* breakPoint) {
  if (tooltip.IsPanelActive()) {
    Hide(tooltip, false);
    return false;
  }
  // An open tooltip of the same type closes while the new one opens.
  const auto same = std::ranges::find_if(_currentVisibleTooltips, [type](const Shown& shown) {
    return shown.type == type && shown.tooltip && shown.tooltip->IsPanelActive();
  });
  // Hide erases from the list, so `same` is invalid after this call.
  if (same != _currentVisibleTooltips.end()) Hide(*same->tooltip, false);

  if (!tooltip.IsAvailable()) return false;
  if (parent && breakPoint) tooltip.ChangeInitialParent(breakPoint, true);
  _currentVisibleTooltips.push_back({&tooltip, type});
  tooltip.OnDeselected.AddOnce(this, &VSLTooltipsRules::OnDeselected);
  Callback<> timeIsUp;
  timeIsUp.Add(this, [this, shown = Ref(&tooltip)] { Hide(*shown, false); });
  // Show moves the selection, and a deselection reported while it runs must not close the tooltip
  // that lost it.
  _isOpening = true;
  tooltip.Show(timeIsUp);
  _isOpening = false;
  return true;
}

void VSLTooltipsRules::OnDeselected(VSLTooltipComponentBase& tooltip) {
  if (!_isOpening) Hide(tooltip, false);  // those of other types may stay beside a new one
}

void VSLTooltipsRules::Hide(VSLTooltipComponentBase& tooltip, bool instantly) {
  // A closing tooltip still counts as active, so the second test is what prevents a second
  // closing.
  if (!tooltip.IsPanelActive() || tooltip.IsHidingAnimationOn()) return;
  std::erase_if(_currentVisibleTooltips, [&](const Shown& shown) { return !shown.tooltip || shown.tooltip == &tooltip; });
  tooltip.Hide(instantly);
}

void VSLTooltipsRules::CloseAllTooltips(bool instantly) {
  // Walks a copy, as Hide erases from the list itself.
  for (const auto& shown : std::vector(_currentVisibleTooltips)) {
    if (shown.tooltip) Hide(*shown.tooltip, instantly);
  }
}

void VSLTooltipsRules::AdjustPosition(VSLTooltipComponentBase& tooltip, const Node& parent, const Node& breakPoint) {
  Vector3 position = tooltip.GetNode().Position();
  position.y = parent.Position().y;
  // With the break point at 600 and an offset of 250, a parent at 900 gives 650, while one at 500
  // leaves the tooltip at 500.
  if (position.y > breakPoint.Position().y) position.y -= static_cast<float>(tooltip.BottomDisplayOffset);
  tooltip.GetNode().SetPosition(position);
}

}  // namespace Vostrel
