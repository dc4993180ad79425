/*
 * Keeps the one set of kits, the bridge they call through and the listeners for events from
 * outside. The first use of a kit makes them all, and their constructors may register listeners by
 * event name. Raise makes the kits too if need be, then looks the event up. A change of bridge
 * drops the set, and the next use builds it again.
 */
#include "Engine/Kits/Kits.h"

#include "Engine/Kits/Notifications.h"
#include "Engine/Kits/Phone.h"
#include "Engine/Kits/RemoteFiles.h"
#include "Engine/Kits/Reports.h"
#include "Engine/Kits/Social.h"
#include "Engine/Kits/StandIn.h"
#include "Engine/Kits/Store.h"
#include "Engine/Kits/VideoCall.h"
#include "Engine/Loop/MainThread.h"

namespace Engine {
namespace {

struct Table {
  StoreKit store;
  FacebookKit facebook;
  GoogleKit google;
  PushKit push;
  LocalNotificationKit localNotifications;
  CrashReportKit crashReports;
  AnalyticsKit analytics;
  AttributionKit attribution;
  PhoneKit phone;
  PermissionKit permissions;
  AddressBookKit addressBook;
  RemoteFileKit remoteFiles;
  VideoCallKit videoCall;
};

std::unique_ptr<Table>& Made() {
  static std::unique_ptr<Table> table;
  return table;
}

Table& All() {
  // Creates the default bridge, when none is set, before the first kit exists.
  KitBridge::Current();
  if (!Made()) Made() = std::make_unique<Table>();
  return *Made();
}

KitBridge*& Used() {
  static KitBridge* bridge = nullptr;
  return bridge;
}

std::map<std::string, std::function<void(const Json&)>>& Listeners() {
  static std::map<std::string, std::function<void(const Json&)>> listeners;
  return listeners;
}

}  // namespace

StoreKit& Kits::Store() { return All().store; }
FacebookKit& Kits::Facebook() { return All().facebook; }
GoogleKit& Kits::Google() { return All().google; }
PushKit& Kits::Push() { return All().push; }
LocalNotificationKit& Kits::LocalNotifications() { return All().localNotifications; }
CrashReportKit& Kits::CrashReports() { return All().crashReports; }
AnalyticsKit& Kits::Analytics() { return All().analytics; }
AttributionKit& Kits::Attribution() { return All().attribution; }
PhoneKit& Kits::Phone() { return All().phone; }
PermissionKit& Kits::Permissions() { return All().permissions; }
AddressBookKit& Kits::AddressBook() { return All().addressBook; }
RemoteFileKit& Kits::RemoteFiles() { return All().remoteFiles; }
VideoCallKit& Kits::VideoCall() { return All().videoCall; }

KitBridge& KitBridge::Current() {
  if (Used()) return *Used();
  static StandIn common(StandIn::FileScript());
  return common;
}

KitBridge* KitBridge::Use(KitBridge* bridge) {
  // Destroying the kits lets their answers still under way lapse, as Ask checks that its kit is
  // alive.
  Made().reset();
  return std::exchange(Used(), bridge);
}

void Later(std::function<void()> function) { PostToMainThread(std::move(function)); }

void Kit::Raise(const std::string& event, const Json& data) {
  // The kits must exist first, as their constructors register the listeners: a "push.clicked" at
  // the start finds its callback even if nobody has used PushKit yet.
  All();
  const auto found = Listeners().find(event);
  if (found != Listeners().end()) found->second(data);
  else ReportError("No kit has an event " + event);
}

// An event has one listener. After a change of bridge the rebuilt kits overwrite the entries that
// refer to callbacks of the destroyed ones.
void Kit::Listen(const std::string& event, std::function<void(const Json&)> listener) { Listeners()[event] = std::move(listener); }

}  // namespace Engine
