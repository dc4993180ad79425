/*
 * Shows the current page as a fill on an indicator or as one lit dot in a row, where DotScrollView
 * copies the dots from a template and tells each DotViewItem whether it is on.
 */
#include "Core/Scrolling/VSLPageIndicators.h"

namespace Vostrel {
namespace {

const Registered<VSLPageIndicator, DotViewItem, DotScrollView> registered;

}  // namespace

FIELDS_OF(VSLBaseMono, VSLPageIndicator, &T::fill)
FIELDS_OF(Component, DotViewItem, &T::on, &T::off)

void DotViewItem::OnCreated() {
  Node& dot = on->GetNode();
  _tweener = Sequence::New().Append(Tween::Scale(dot, 2, 0.15f)).Append(Tween::Scale(dot, 1, 0.15f)).Keep();
  _tweener.Rewind();
  SetIsOn(false);
}

// Lighting a dot that is already lit plays the pulse again.
void DotViewItem::SetIsOn(bool value) {
  on->SetEnabled(value);
  off->SetEnabled(!value);
  if (value) _tweener.Restart();
}

void DotScrollView::OnCreated() {
  // Dots come first, as SetDotSelected walks _dots. An index chosen before that was only stored,
  // and is shown now.
  UpdateVisuals(numberOfDots);
  SetDotSelected(_currentDotIndex);
}

void DotScrollView::UpdateVisuals(std::int32_t count) {
  // Any other count rebuilds the whole row: going from 3 to 5 destroys three dots and copies five.
  if (DotsCount() == count) return;
  for (const auto& dot : std::exchange(_dots, {})) {
    if (dot) Engine::Destroy(&dot->GetNode());
  }
  for (std::int32_t i = 0; i < count; ++i) {
    Node& dot = dotTemplate->GetNode().Copy(dotRoot.Get());
    dot.SetActive(true);
    _dots.push_back(dot.Get<DotViewItem>());
  }
}

void DotScrollView::SetDotSelected(std::int32_t index) {
  _currentDotIndex = index;
  for (std::int32_t i = 0; i < DotsCount(); ++i) _dots[i]->SetIsOn(i == index);
}

FIELDS_OF(Component, DotScrollView, &T::numberOfDots, &T::dotTemplate, &T::dotRoot)

}  // namespace Vostrel
