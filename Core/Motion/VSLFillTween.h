#pragma once

#include "Core/Motion/VSLFillTweenBase.h"
#include "Engine/UI/Image.h"

namespace Vostrel {

// Fills images, which may be rings.
class VSLFillTween : public VSLFillTweenBase {
 public:
  static void Describe(Description<VSLFillTween>& d);

 protected:
  void SetBar(Bar bar, float part) override;
  Tween FillBar(Bar bar, float part, float seconds) override;

 private:
  Image* Of(Bar bar) const { return (bar == Bar::Top ? topFill : underFill).Get(); }

  Ref<Image> topFill, underFill;
};

// Widens bars with round ends, up to the width of their container.
class VSLNineSliceFillTween : public VSLFillTweenBase {
 public:
  // Lets the bar grow from its left end, inside of a container of fixed size.
  void PrepareChildren();
  static void Describe(Description<VSLNineSliceFillTween>& d);

 protected:
  void SetBar(Bar bar, float part) override;
  Tween FillBar(Bar bar, float part, float seconds) override;

 private:
  Node* Of(Bar bar) const { return (bar == Bar::Top ? fill : underFill).Get(); }
  Vector2 SizeAt(const Node& bar, float part) const { return {fillContainer->Size().x * part, bar.Size().y}; }

  Ref<Node> fill, underFill, fillContainer;
};

}  // namespace Vostrel
