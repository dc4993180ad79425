#pragma once

#include <vector>

#include "Core/Services/IVSLBaseService.h"
#include "Engine/Base/Json.h"

namespace Vostrel {

ENUMERATION(VSLDynamicActionType, open_popup, close_popup, open_popup_page, close_popup_page, change_canvas_order, trigger_animation,
            play_animation_clip, set_active, set_interactable, destroy, set_text)

// A small change to the screen, described by data: {set_active, {"lobby_store", true}}.
struct VSLDynamicActionData {
  VSLDynamicActionType ActionType = VSLDynamicActionType::open_popup;
  std::vector<Json> ActionParameters;
  bool IsReversible = false;

  static void Describe(Description<VSLDynamicActionData>& d);
};

class IVSLDynamicActionsService : public virtual IVSLBaseService {
 public:
  virtual void DoDynamicActions(const std::vector<VSLDynamicActionData>& actions) = 0;
  // Arguments that don't fit the action are an exception.
  virtual void DoDynamicAction(VSLDynamicActionType type, const std::vector<Json>& arguments) = 0;
  // Undoes those that are marked as reversible.
  virtual void ReversDynamicActions(const std::vector<VSLDynamicActionData>& actions) = 0;
  virtual void ReverseDynamicAction(VSLDynamicActionType type, std::vector<Json> arguments) = 0;
};

}  // namespace Vostrel
