/*
 * Turns an action given as text into a message for the bottom bar and publishes it. Text that
 * yields no action ends the call before anything is published.
 */
#include "App/Lobby/VSLBottomBarPubSub.h"

#include "Engine/Data/Format.h"

namespace Vostrel {
namespace {

std::optional<VSLBottomBarButtonActionType> ActionOf(std::string_view text) {
  if (text.empty()) return {};
  // Numbers are tried before names, so digits become the enum's value directly and aren't looked
  // up as a name.
  if (const auto number = ParseNumber<std::int32_t>(text)) return VSLBottomBarButtonActionType(*number);
  return EnumFrom<VSLBottomBarButtonActionType>(text);
}

}  // namespace

void VSLBottomBarPubSub::UpdateWidgetInBottomBar(std::string_view actionToUpdate, VSLReactiveObject<bool> notificationBadge,
                                                 std::int64_t timeLeft) {
  const auto action = ActionOf(actionToUpdate);
  if (!action) return;
  VSLBottomBarButtonUpdateMessage message;
  message.ActionToUpdate = *action;
  message.NotificationBadgeAction = std::move(notificationBadge);
  message.TimeLeft = timeLeft;
  Publish(message, true);
}

void VSLBottomBarPubSub::RemoveWidgetFromBottomBar(std::string_view actionToRemove) {
  const auto action = ActionOf(actionToRemove);
  if (!action) return;
  VSLBottomBarButtonModifyMessage message;
  message.ButtonAction = *action;
  // The action alone tells which button goes, so Index keeps its default of -1.
  message.ModifyType = VSLBottomBarButtonModifyMessage::Modify::DeleteByAction;
  Publish(message, true);
}

}  // namespace Vostrel
