/*
 * Lets the base class lay out the row, then scales the whole node down when it is wider than the
 * node it has to fit into. The scaling follows the X pass only, since it needs the width.
 */
#include "Core/Views/ScaledHorizontalLayoutGroup.h"

namespace Vostrel {

const Registered<ScaledHorizontalLayoutGroup> registered;

void ScaledHorizontalLayoutGroup::Describe(Description<ScaledHorizontalLayoutGroup>& d) {
  d.Base<CustomHorizontalOrVerticalLayoutGroup>()
      .Fields<&ScaledHorizontalLayoutGroup::_fitToScreen>()
      .Optional<&ScaledHorizontalLayoutGroup::_parentTransform>();
}

Node* ScaledHorizontalLayoutGroup::FittingNode() const { return _parentTransform ? _parentTransform.Get() : GetNode().Parent(); }

LayoutGroup::Settings ScaledHorizontalLayoutGroup::CurrentSettings() const {
  auto settings = CustomHorizontalOrVerticalLayoutGroup::CurrentSettings();
  const Node* fitting = FittingNode();
  // The last slot carries the width to fit into, or -1 when fitting is off, so the settings differ
  // whenever that width does.
  settings.end()[-1] = _fitToScreen && fitting ? fitting->Size().x : -1;
  return settings;
}

void ScaledHorizontalLayoutGroup::Place(Axis axis) {
  CustomHorizontalOrVerticalLayoutGroup::Place(axis);
  if (axis == Axis::X && _fitToScreen) ClampScaleToScreen();
}

void ScaledHorizontalLayoutGroup::ClampScaleToScreen() {
  if (!GetNode().Parent()) return;
  const float width = GetNode().Size().x, room = FittingNode()->Size().x;
  // A row 1200 wide in a room of 900 gets 0.75; one that fits gets 1, which also undoes an earlier
  // shrink.
  const float factor = width > room ? room / width : 1;
  GetNode().SetScale({factor, factor, factor});
}

}  // namespace Vostrel
