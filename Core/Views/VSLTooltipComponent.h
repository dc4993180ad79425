#pragma once

#include "Core/Base/VSLBaseMono.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Input/Handlers.h"
#include "Engine/Loop/Task.h"

namespace Vostrel {

struct BaseTooltipData {
  virtual ~BaseTooltipData() = default;
};

// A panel beside what it explains. A VSLTooltipComponentsHandler opens and closes it.
class VSLTooltipComponentBase : public VSLBaseMono, public IDeselectHandler {
 public:
  // Whether the tooltip is there, from the start of its opening to the end of its closing.
  bool IsPanelActive() const { return _isPanelActive; }
  bool IsHidingAnimationOn() const { return _isHiding; }
  bool IsAvailable() const { return _isAvailable; }
  void ToggleState(bool isAvailable) { _isAvailable = isAvailable; }

  // Shows the tooltip, and calls back when it has been open long enough, unless it was closed before.
  void Show(Callback<> timeIsUp);
  Task<> Hide(bool instantly);

  // Moves the tooltip to another parent until it is hidden.
  void ChangeInitialParent(Node* parent, bool keepPosition);

  // Called when something other than the tooltip was pressed.
  Callback<VSLTooltipComponentBase&> OnDeselected;
  void OnDeselect() override { OnDeselected.SafeInvoke(*this); }

  std::int32_t BottomDisplayOffset = 250;
  std::int32_t VisibilityDurationMilli = 3000;
  float HideAnimationDurationSec = 0.33f;

  static void Describe(Description<VSLTooltipComponentBase>& d);

 private:
  void Play(const std::string& clip);
  Task<> CallWhenTimeIsUp(Callback<> timeIsUp);

  Ref<Animator> animator;
  std::string showAnimationClipName = "Intro", hideAnimationClipName = "Outro";
  Ref<Node> parentTransform;
  Vector3 _initialLocalPosition;
  bool _isPanelActive = false, _isHiding = false, _isAvailable = true, _initialParentChanged = false;
  int _timesClosed = 0;
};

template <class TData>
class VSLTooltipComponent : public VSLTooltipComponentBase {
 public:
  static void Describe(Description<VSLTooltipComponent>& d) { d.template Base<VSLTooltipComponentBase>(); }
  virtual void SetData(const std::shared_ptr<TData>& data) {}
};

// A tooltip with a fixed text.
class VSLGenericTooltipComponent : public VSLTooltipComponent<BaseTooltipData> {
 public:
  static void Describe(Description<VSLGenericTooltipComponent>& d);
};

}  // namespace Vostrel
