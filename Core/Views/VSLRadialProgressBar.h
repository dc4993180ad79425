#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/UI/Image.h"

namespace Vostrel {

// A ring that fills, with something that rides on the end of the fill.
class VSLRadialProgressBar : public Component {
 public:
  static constexpr float DEGREES_IN_CIRCLE = 360;

  void UpdateProgress(float progress);  // from 0 to 1
  float CurrentFillAmount() const { return Bar()->fillAmount; }
  static void Describe(Description<VSLRadialProgressBar>& d);

 private:
  Ref<Image> Bar() const;

  Ref<Image> _progressBar;  // none: the node's own
  Ref<Node> _progressBarEndElementsHolder;
  float _startOffset = 0, _endOffset = 0;  // degrees that the end's elements leave out at start and end
  float _fillStartOffset = 0, _fillEndOffset = 1;
  float _circleRadius = 0;
};

}  // namespace Vostrel
