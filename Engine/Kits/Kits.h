#pragma once

namespace Engine {

// The outside kits, each with a header of its own or one it shares: Store.h, Social.h, Notifications.h, Reports.h,
// Phone.h, RemoteFiles.h, VideoCall.h.
struct Kits {
  static class StoreKit& Store();
  static class FacebookKit& Facebook();
  static class GoogleKit& Google();
  static class PushKit& Push();
  static class LocalNotificationKit& LocalNotifications();
  static class CrashReportKit& CrashReports();
  static class AnalyticsKit& Analytics();
  static class AttributionKit& Attribution();
  static class PhoneKit& Phone();
  static class PermissionKit& Permissions();
  static class AddressBookKit& AddressBook();
  static class RemoteFileKit& RemoteFiles();
  static class VideoCallKit& VideoCall();
};

}  // namespace Engine
