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
      {std::string(ConfigModel::PARAMETER_KEY_VERSION),
       std::to_string(GlobalEnumSettings::Instance().GetMustUpdateVersion())},
      {std::string(ConfigModel::PARAMETER_KEY_OS), GlobalEnumSettings::GetClientOS()},
      {std::string(ConfigModel::PARAMETER_KEY_IDENTIFIER), Settings::Get("identifier", "")},
  };
  for (const auto& [key, value] : question.parameters) all[key] = value;
  const auto& type = Models().configData.gameServerType;
  return GetUrl(ConfigModel::GetGameServerAPIPath(name, type, all, true), question.timeout);
}

Task<std::optional<std::string>> GameApi::GetUrl(std::string url, float timeout) {
  VSLLogger::Log("GET " + url);
  const TaskSource<std::optional<std::string>> answer;
  Http::Get(std::move(url))
      .Timeout(std::chrono::milliseconds(static_cast<int>(timeout * 1000)))
      .OnDone([answer](const HttpResponse& response) {
        VSLLogger::Log(std::to_string(response.status) + " " + response.body);
        answer.Complete(response.IsSuccess() ? std::optional(response.body) : std::nullopt);
      })
      .OnFailed([answer](const HttpFailure& failure) {
        VSLLogger::Log("No answer: " + failure.message);
        answer.Complete(std::nullopt);
      })
      .Send();
  return answer.Get();
}

LinkParameters GameApi::DeviceId() {
  return {{std::string(ConfigModel::PARAMETER_KEY_DEVICEID), DeviceIDManager::GetDeviceID()}};
}

}  // namespace Vostrel
