/*
 * Draws the fill bars: the base class decides when and how far a bar fills, and these classes turn
 * that part into an image's fill amount or a node's width.
 */
#include "Core/Motion/VSLFillTween.h"

#include "Core/Base/VSLLogger.h"

namespace Vostrel {

const Registered<VSLFillTween, VSLNineSliceFillTween> registered;

void VSLFillTween::SetBar(Bar bar, float part) {
  if (Image* image = Of(bar)) image->fillAmount = part;
}

Tween VSLFillTween::FillBar(Bar bar, float part, float seconds) {
  Image* image = Of(bar);
  // An empty tween tells FillTo that there is no under bar, so it adds neither the delay nor the
  // tween.
  return image ? Tween::Fill(*image, part, seconds) : Tween();
}

void VSLFillTween::Describe(Description<VSLFillTween>& d) {
  d.Base<VSLFillTweenBase>().Fields<&VSLFillTween::topFill>().Optional<&VSLFillTween::underFill>();
}

void VSLNineSliceFillTween::SetBar(Bar bar, float part) {
  // Only the width changes: in a container 200 wide, a part of 0.25 makes the bar 50 wide.
  if (Node* node = Of(bar)) node->SetSize(SizeAt(*node, part));
}

Tween VSLNineSliceFillTween::FillBar(Bar bar, float part, float seconds) {
  Node* node = Of(bar);
  return node ? Tween::Size(*node, SizeAt(*node, part), seconds) : Tween();
}

void VSLNineSliceFillTween::PrepareChildren() {
  if (!fill || !fillContainer) return VSLLogger::LogWarning("Fill or FillContainer is null");
  // Both sizes are read before the anchors change and set again after it, so the layout keeps its
  // measures.
  const Vector2 room = fillContainer->Size(), size = fill->Size();
  fillContainer->SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
  fillContainer->SetSize(room);
  fill->SetAnchors({0, 0.5f}, {0, 0.5f});
  fill->SetPivot({0, 0.5f});
  fill->SetSize(size);
  VSLLogger::Log("9-Slice fill tween children are ready..");
}

void VSLNineSliceFillTween::Describe(Description<VSLNineSliceFillTween>& d) {
  d.Base<VSLFillTweenBase>()
      .Fields<&VSLNineSliceFillTween::fill, &VSLNineSliceFillTween::fillContainer>()
      .Optional<&VSLNineSliceFillTween::underFill>();
}

}  // namespace Vostrel
