#pragma once

#include "Core/Views/VSLPageDisplayComponent.h"
#include "Features/Album/VSLAlbumCardComponent.h"

namespace Vostrel {

struct VSLCardPageComponentData : IVSLPopupPageActions {
  std::shared_ptr<VSLInAlbumCardComponentData> baseCardComponentData;
  Ref<Node> CardRectTransform;  // the card that was touched
};

// One card, large. It comes from its place on the page of its set.
class VSLCardPageView : public VSLBaseMonoOf<VSLCardPageComponentData> {
 public:
  using VSLBaseMonoOf::Init;
  void Init(VSLCardPageComponentData data) override;
  void OnCloseButtonClicked();
  static void Describe(Description<VSLCardPageView>& d);

 private:
  Ref<VSLInAlbumCardComponent> albumCardComponent;
  Ref<VSLPageDisplayComponent> pageDisplayComponent;
  Ref<Node> targetRectTransform;
  float flightSeconds = 0.35f;
};

}  // namespace Vostrel
