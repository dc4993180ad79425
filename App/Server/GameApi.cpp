/*
 * Builds the link for a named call and fetches it. Get adds what tells which client asks and
 * leaves the rest to GetUrl, which can also be used alone with a finished link.
 */
#include "App/Server/GameApi.h"

#include "App/Boot/DeviceIDManager.h"
#include "App/Boot/GlobalEnumSettings.h"
#include "App/Session/ModelsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Engine/Data/Settings.h"
#include "Engine/Net/Http.h"

namespace Vostrel {

Task<std::optional<std::string>> GameApi::Get(std::string name, Question question) {
  LinkParameters all{
      {std::string(ConfigModel::PARAMETER_KEY_VERSION), std::to_string(GlobalEnumSettings::Instance().GetMustUpdateVersion())},
      {std::string(ConfigModel::PARAMETER_KEY_OS), GlobalEnumSettings::GetClientOS()},
      {std::string(ConfigModel::PARAMETER_KEY_IDENTIFIER), Settings::Get("identifier", "")},
  };
  // These come last, so a question can replace a standard parameter by using its key.
  for (const auto& [key, value] : question.parameters) all[key] = value;
  const auto& type = Models().configData.gameServerType;
  return GetUrl(ConfigModel::GetGameServerAPIPath(name, type, all, true), question.timeout);
}

// The url is taken by value because the coroutine can outlive the caller's string. It is moved
// into the request, so it has to be logged before that. The timeout goes over in whole
// milliseconds: 2.5 becomes 2500.
Task<std::optional<std::string>> GameApi::GetUrl(std::string url, float timeout) {
  // Parameters and answers tell who the player is.
  VSLLogger::Log("GET " + url.substr(0, url.find('?')));
  const HttpAnswer answer =
      co_await Http::Get(std::move(url)).Timeout(std::chrono::milliseconds(static_cast<int>(timeout * 1000))).Answer();
  VSLLogger::Log(answer.failure ? "No answer: " + answer.failure->message : Format("{0}, {1} bytes", answer.status, answer.body.size()));
  co_return answer.IsSuccess() ? std::optional(answer.body) : std::nullopt;
}

LinkParameters GameApi::DeviceId() { return {{std::string(ConfigModel::PARAMETER_KEY_DEVICEID), DeviceIDManager::GetDeviceID()}}; }

}  // namespace Vostrel
