/*
 * Hands reminders to the phone's notification kit and cancels them again. Init registers the one
 * channel that the reminders are scheduled on, so it has to run before the first of them is sent.
 */
#include "App/Notifications/VSLLocalNotificationManager.h"

#include "Engine/Kits/Kits.h"
#include "Engine/Kits/Notifications.h"

namespace Vostrel {

namespace {

const std::string channel = "LOCAL_PUSH";

}  // namespace

void VSLLocalNotificationManager::Init() {
  constexpr std::int32_t everywhere = 15;  // as alert, badge, sound and in the list
  Guarded([] {
    Kits::LocalNotifications().Initialize({channel, channel, "Generic Channel For Local Pushes"}, everywhere);
    Kits::LocalNotifications().RequestPermission();
  });
}

void VSLLocalNotificationManager::SendNotification(VSLLocalNotificationEnum id, std::int64_t delayMs, const std::string& title,
                                                   const std::string& text) {
  Guarded([&] {
    // The kit wants a point in time, not a delay: 60000 ms becomes one minute from now, in UTC.
    // The id is the enum's number, 1 for LUCKY_BONUS and 2 for BACK_TO_GAME, and
    // CancelNotification has to pass the same one.
    Kits::LocalNotifications().Schedule({.id = static_cast<std::int32_t>(id),
                                         .title = title,
                                         .text = text,
                                         .largeIcon = "app_icon",
                                         .channel = channel,
                                         .time = DateTime::UtcNow() + TimeSpan::FromMilliseconds(delayMs)});
  });
}

void VSLLocalNotificationManager::CancelNotification(VSLLocalNotificationEnum id) {
  Guarded([id] { Kits::LocalNotifications().Cancel(static_cast<std::int32_t>(id)); });
}

}  // namespace Vostrel
