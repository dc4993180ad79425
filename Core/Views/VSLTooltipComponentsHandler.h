#pragma once

#include "Core/Views/VSLTooltipComponent.h"

namespace Vostrel {

// The rules of a family of tooltips, whatever their data.
class VSLTooltipsRules : public Object {
 public:
  void CloseAllTooltips(bool instantly);
  void Clear() { CloseAllTooltips(true); }

  // Places a tooltip beside `parent`: under it when it lies above the break point, else at its height.
  static void AdjustPosition(VSLTooltipComponentBase& tooltip, const Node& parent, const Node& breakPoint);

 protected:
  // Opens a tooltip. False when it was open and closes now, or can't be shown.
  bool Handle(VSLTooltipComponentBase& tooltip, std::int64_t type, Node* parent, Node* breakPoint);

 private:
  void OnDeselected(VSLTooltipComponentBase& tooltip);
  void Hide(VSLTooltipComponentBase& tooltip, bool instantly);

  struct Shown {
    Ref<VSLTooltipComponentBase> tooltip;
    std::int64_t type;
  };
  std::vector<Shown> _currentVisibleTooltips;
  bool _isOpening = false;
};

template <class T, class TData>
struct VSLTooltipComponentRequest {
  Ref<VSLTooltipComponent<TData>> TooltipComponent;
  T Type{};
  std::shared_ptr<TData> Data;
  // Where both are given, the tooltip is moved under the break point while it is open.
  Ref<Node> TooltipParentTransform, BreakPointTransform;
};

// Opens the tooltips of a view, each with a request; the view keeps the handler. A second request closes the tooltip,
// a press elsewhere and time do so too, and of each type there is one at a time.
//
//   enum class VaultTooltip { Prize, Timer };
//   VSLTooltipComponentsHandler<VaultTooltip, BaseTooltipData> _tooltips;
//   _tooltips.HandleTooltip({prizeTooltip, VaultTooltip::Prize});
template <class T, class TData>
class VSLTooltipComponentsHandler : public VSLTooltipsRules {
 public:
  void HandleTooltip(const VSLTooltipComponentRequest<T, TData>& request) {
    auto& tooltip = *request.TooltipComponent;
    if (Handle(tooltip, static_cast<std::int64_t>(request.Type), request.TooltipParentTransform.Get(), request.BreakPointTransform.Get())) {
      tooltip.SetData(request.Data);
    }
  }
};

}  // namespace Vostrel
