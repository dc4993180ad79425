/*
 * Carries out actions that arrive as data: a type and a list of JSON arguments whose meaning
 * depends on the type. A list of actions is taken apart and each goes through one switch, which
 * passes it to the popup service or the UI tags service, or acts on the tagged objects itself.
 * Undoing uses the same switch, after the arguments and, for one type, the type itself have been
 * turned round.
 */
#include "Core/Services/VSLDynamicActionsService.h"

#include "Core/Base/VSLLogger.h"
#include "Engine/Scene/Node.h"

namespace Vostrel {
namespace {

// Throws when the argument is missing or isn't a string. Cases that don't check the length of the
// list first rely on their actions being complete.
std::string TextAt(const std::vector<Json>& arguments, std::size_t index) { return std::string(arguments.at(index).as_string()); }

}  // namespace

void VSLDynamicActionsService::Describe(Description<VSLDynamicActionsService>& d) {
  d.Base<VSLBaseService>().Implements<IVSLDynamicActionsService>();
  d.Injected<&VSLDynamicActionsService::_popupService, &VSLDynamicActionsService::_uiTagsService>();
}

void VSLDynamicActionsService::DoDynamicActions(const std::vector<VSLDynamicActionData>& actions) {
  for (const auto& action : actions) DoDynamicAction(action.ActionType, action.ActionParameters);
}

void VSLDynamicActionsService::ReversDynamicActions(const std::vector<VSLDynamicActionData>& actions) {
  for (const auto& action : actions) {
    if (action.IsReversible) ReverseDynamicAction(action.ActionType, action.ActionParameters);
  }
}

void VSLDynamicActionsService::DoDynamicAction(VSLDynamicActionType type, const std::vector<Json>& arguments) {
  using enum VSLDynamicActionType;
  // The three actions that check this ignore a list of any other length without a report.
  const bool isPair = arguments.size() == 2;
  switch (type) {
    case open_popup:
      if (!arguments.empty()) OpenPopup(arguments);
      return;
    case open_popup_page:
    case close_popup_page:
      // Two arguments are expected here, the popup's ID and the page's. The loop doesn't stop at
      // the first match, so each active popup with that ID is told.
      for (const auto& popup : _popupService->ActivePopups()) {
        if (!popup || popup->GetPopupID() != TextAt(arguments, 0)) continue;
        if (type == open_popup_page) popup->OpenToDirectPage(TextAt(arguments, 1));
        else popup->ClosePage(TextAt(arguments, 1));
      }
      return;
    case change_canvas_order:
      if (isPair) _uiTagsService->TryChangeCanvasOrder(TextAt(arguments, 0), arguments[1].as_bool());
      return;
    case trigger_animation:
      if (isPair) _uiTagsService->TryTriggerAnimation(TextAt(arguments, 0), TextAt(arguments, 1));
      return;
    case play_animation_clip:
      if (isPair) _uiTagsService->TryPlayAnimationClip(TextAt(arguments, 0), TextAt(arguments, 1));
      return;
    case set_active:
      for (const auto& tag : _uiTagsService->GetTags(TextAt(arguments, 0))) {
        if (tag) tag->TaggedObject()->SetActive(arguments.at(1).as_bool());
      }
      return;
    case destroy:
      for (const auto& tag : _uiTagsService->GetTags(TextAt(arguments, 0))) {
        if (tag) Destroy(tag->TaggedObject());
      }
      return;
    case close_popup:
    case set_interactable:
    case set_text: return;
  }
  // Each case above returns, so only a type without a case gets here. It is logged rather than
  // thrown, and the remaining actions of a list still run.
  VSLLogger::LogException(std::out_of_range("actionType " + EnumName(type)));
}

// Expects the popup's asset name and its ID, in that order. A third argument, the page to open at,
// may be left out.
void VSLDynamicActionsService::OpenPopup(const std::vector<Json>& arguments) {
  const auto popup = std::make_shared<VSLBasePopupData>();
  popup->PopupAssetName = TextAt(arguments, 0);
  popup->PopupID = TextAt(arguments, 1);
  if (arguments.size() > 2) popup->ToDirectPageID = TextAt(arguments, 2);
  popup->DisplayPriority = _popupService->GetCategoryPriority(VSLPopupPriorityCategory::ActionBanner);
  _popupService->AddPopupToDisplayQueue(popup);
}

// The arguments are taken by value, so inverting them leaves the caller's action as it was and it
// can be done again later. For example, set_active with "shop" and true becomes "shop" and false,
// while strings and numbers stay the same.
void VSLDynamicActionsService::ReverseDynamicAction(VSLDynamicActionType type, std::vector<Json> arguments) {
  for (auto& argument : arguments) {
    if (auto* flag = argument.if_bool()) *flag = !*flag;
  }
  // To undo, an opened page is closed; any other action is repeated with its flags inverted.
  if (type == VSLDynamicActionType::open_popup_page) type = VSLDynamicActionType::close_popup_page;
  DoDynamicAction(type, arguments);
}

}  // namespace Vostrel
