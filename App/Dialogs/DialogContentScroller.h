#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Animation/Tween.h"
#include "Engine/UI/ScrollView.h"

namespace Vostrel {

// The content of a dialog that is closed by pulling it down. Let go, it snaps to its place or closes everything.
class DialogContentScroller : public ScrollView {
 public:
  static void Describe(Description<DialogContentScroller>& d);

  void Init();
  void snapToTop();
  void OnEndDrag(const PointerEvent& event) override;

  float topLimit = 330, buttomLimit = -330;
  float speed = 0.2f;  // seconds

 private:
  void snapToButtom();
  Tween MoveContent(float y);

  Tween _move;
};

}  // namespace Vostrel
