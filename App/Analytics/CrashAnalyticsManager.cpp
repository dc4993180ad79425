/*
 * Turns events into calls of the analytics kit. LogEvent sends straight away once the dependency
 * check from Init has reported the kit available; until then events pile up in _waiting, which
 * OnUpdate empties.
 */
#include "App/Analytics/CrashAnalyticsManager.h"

#include "Core/Base/VSLLogger.h"
#include "Engine/Kits/Kits.h"
#include "Engine/Kits/Reports.h"

namespace Vostrel {
namespace {

void Send(const std::string& name, const CrashAnalyticsManager::Parameters& parameters) {
  const bool isPurchase = name == "purchase_verified";
  OrderedMap<std::string, Boxed> sent;
  for (const auto& [key, text] : parameters) {
    // A verified purchase's price goes out as a number under value, so "4.99" becomes 4.99 and a
    // text that can't be read becomes 0. Other values stay texts.
    if (isPurchase && key == "price") sent["value"] = ParseNumber<double>(text).value_or(0);
    else sent[isPurchase && key == "iso_code" ? "currency" : key] = Boxed(text);
  }
  Guarded([&] { Kits::Analytics().LogEvent(name, sent); });
}

}  // namespace

void CrashAnalyticsManager::Describe(Description<CrashAnalyticsManager>& d) { d.Base<VSLSingleton<CrashAnalyticsManager>>(); }

void CrashAnalyticsManager::Init() {
  World::SurviveScenes(GetNode());
  Callback<const std::string&> checked;
  checked.Add(this, [this](const std::string& status) {
    // With any other status the flag is false, so events keep waiting in memory and are not sent.
    _isReady = status == "available";
    if (!_isReady) VSLLogger::LogException("The crash-reporting kit can't be used: " + status);
  });
  Kits::CrashReports().CheckDependencies(checked);
}

void CrashAnalyticsManager::LogEvent(const std::string& name, const Parameters& parameters) {
  const auto manager = Instance();
  if (!manager) return;
  if (manager->_isReady) Send(name, parameters);
  else manager->_waiting.emplace_back(name, parameters);
}

// Events that waited for the kit go one in each frame, the latest first.
void CrashAnalyticsManager::OnUpdate() {
  if (!_isReady || _waiting.empty()) return;
  Send(_waiting.back().first, _waiting.back().second);
  _waiting.pop_back();
}

}  // namespace Vostrel
