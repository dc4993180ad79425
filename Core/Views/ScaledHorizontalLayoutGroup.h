#pragma once

#include "Core/Views/CustomHorizontalOrVerticalLayoutGroup.h"

namespace Vostrel {

// A row that shrinks as a whole where it would be wider than its parent.
class ScaledHorizontalLayoutGroup : public CustomHorizontalOrVerticalLayoutGroup {
 public:
  static void Describe(Description<ScaledHorizontalLayoutGroup>& d);

 protected:
  bool IsVertical() const override { return false; }
  void Place(Axis axis) override;
  Settings CurrentSettings() const override;

 private:
  Node* FittingNode() const;
  void ClampScaleToScreen();

  Ref<Node> _parentTransform;  // to fit into; none: the parent
  bool _fitToScreen = false;
};

}  // namespace Vostrel
