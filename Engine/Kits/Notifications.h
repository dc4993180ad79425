/*
 * Gives types to notifications, both those that a server pushes and those that the phone plans
 * itself. Outgoing calls turn the structs into JSON, and events turn JSON back into them, by the
 * fields that each Describe lists. Calls sent with Tell drop their answer, while the permission
 * calls of PushKit bring one back. Its events reach the game through two public callbacks.
 */
#pragma once

#include "Engine/Data/DateTime.h"
#include "Engine/Kits/Kit.h"

namespace Engine {

struct PushSubscription {
  std::string id, token;
  bool optedIn = false;
  // A field added to the struct must be listed here as well to be part of the JSON.
  static void Describe(Description<PushSubscription>& d) {
    d.Fields<&PushSubscription::id, &PushSubscription::token, &PushSubscription::optedIn>();
  }
};

struct PushSubscriptionChange {
  PushSubscription previous, current;
  static void Describe(Description<PushSubscriptionChange>& d) {
    d.Fields<&PushSubscriptionChange::previous, &PushSubscriptionChange::current>();
  }
};

struct PushClick {
  std::string actionId, notificationId, title, body;
  static void Describe(Description<PushClick>& d) {
    d.Fields<&PushClick::actionId, &PushClick::notificationId, &PushClick::title, &PushClick::body>();
  }
};

// Notifications that the server sends.
class PushKit : public Kit {
 public:
  // Connect keeps references to the callbacks, not copies, so listeners added to them later are
  // heard too. Kits can't be copied, which keeps those references pointing at this one.
  PushKit() : Kit("push") {
    Connect("clicked", clicked);
    Connect("subscriptionChanged", subscriptionChanged);
  }

  void Initialize(const std::string& applicationId) { Tell("initialize", {{"applicationId", applicationId}}); }
  void ClearShown() { Tell("clearShown"); }
  // Has the answer on return, while RequestPermission answers through its callback in a later
  // frame.
  bool HasPermission() { return Get<bool>("hasPermission"); }
  // Once refused, the phone no longer asks; with `orSettings` the player is then sent to its settings instead.
  void RequestPermission(bool orSettings, Callback<bool> done) {
    Ask<bool>("requestPermission", {{"orSettings", orSettings}}, std::move(done));
  }
  void AddTag(const std::string& name, const std::string& value) { Tell("addTag", {{"name", name}, {"value", value}}); }
  void LogIn(const std::string& externalId) { Tell("logIn", {{"externalId", externalId}}); }

  Callback<const PushClick&> clicked;
  Callback<const PushSubscriptionChange&> subscriptionChanged;
};

struct NotificationChannel {
  std::string id, name, description;
  static void Describe(Description<NotificationChannel>& d) {
    d.Fields<&NotificationChannel::id, &NotificationChannel::name, &NotificationChannel::description>();
  }
};

struct LocalNotification {
  std::int32_t id = 0;  // replaces a waiting notification with the same id
  std::string title, text, smallIcon, largeIcon, channel;
  DateTime time;
  static void Describe(Description<LocalNotification>& d) {
    d.Fields<&LocalNotification::id, &LocalNotification::title, &LocalNotification::text, &LocalNotification::smallIcon,
             &LocalNotification::largeIcon, &LocalNotification::channel, &LocalNotification::time>();
  }
};

// Reminders that the phone itself shows later.
class LocalNotificationKit : public Kit {
 public:
  LocalNotificationKit() : Kit("localNotifications") {}

  void Initialize(const NotificationChannel& channel, std::int32_t presentation) {
    // The channel goes in as an object under a name of its own, beside the number.
    Tell("initialize", {{"channel", Write(channel)}, {"presentation", presentation}});
  }
  void RequestPermission() { Tell("requestPermission"); }
  // The notification's fields are themselves the arguments, so the call finds "id" and "time" at
  // the top level.
  void Schedule(const LocalNotification& notification) { Tell("schedule", Write(notification).as_object()); }
  // Takes a notification back, also one that is already shown.
  void Cancel(std::int32_t id) { Tell("cancel", {{"id", id}}); }
};

}  // namespace Engine
