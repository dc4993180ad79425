#pragma once

#include "Engine/Data/Boxed.h"
#include "Engine/Data/OrderedMap.h"
#include "Engine/Kits/Kit.h"

namespace Engine {

// Crash reports. Lines travel with them by the CrashLog.
class CrashReportKit : public Kit {
 public:
  CrashReportKit() : Kit("crashReports") {}

  // "available" when reports and analytics can be sent, else what is wrong.
  void CheckDependencies(Callback<const std::string&> done) { Ask<std::string>("checkDependencies", {}, std::move(done)); }
  // A failure that the program survived.
  void Record(const std::exception& error) { Tell("record", {{"message", error.what()}}); }
  void SetUserId(const std::string& id) { Tell("setUserId", {{"id", id}}); }
  void SetCustomKey(const std::string& key, const std::string& value) { Tell("setCustomKey", {{"key", key}, {"value", value}}); }
};

class AnalyticsKit : public Kit {
 public:
  AnalyticsKit() : Kit("analytics") {}

  // Parameters may be whole numbers, decimals and texts.
  void LogEvent(const std::string& name, const OrderedMap<std::string, Boxed>& parameters) {
    Tell("logEvent", {{"name", name}, {"parameters", Write(parameters)}});
  }
  void SetUserProperty(const std::string& name, const std::string& value) { Tell("setUserProperty", {{"name", name}, {"value", value}}); }
};

// Tells where an install came from, and brings the links that open the game.
class AttributionKit : public Kit {
 public:
  using Parameters = OrderedMap<std::string, std::string>;

  AttributionKit() : Kit("attribution") {
    Connect("deepLink", deepLink);
    Connect("conversionData", conversionData);
    Connect("rawConversionData", rawConversionData);
    Connect("conversionDataFailed", conversionDataFailed);
  }

  // No events come before this call.
  void Start() { Tell("start"); }
  std::string Version() { return Get<std::string>("version"); }  // of the kit
  std::string InstallId() { return Get<std::string>("installId"); }
  void SetCustomerUserId(const std::string& id) { Tell("setCustomerUserId", {{"id", id}}); }
  void SetUninstallToken(const std::string& token) { Tell("setUninstallToken", {{"token", token}}); }
  void LogEvent(const std::string& name, const Parameters& parameters) {
    Tell("logEvent", {{"name", name}, {"parameters", Write(parameters)}});
  }
  void Log(const std::string& tag, const std::string& text) { Tell("log", {{"tag", tag}, {"text", text}}); }
  // Ends in inviteLinkGenerated or inviteLinkFailed.
  void GenerateInviteLink(const Parameters& parameters);

  Callback<const JsonObject&> deepLink, conversionData;
  Callback<const std::string&> rawConversionData, conversionDataFailed, inviteLinkGenerated, inviteLinkFailed;
};

}  // namespace Engine
