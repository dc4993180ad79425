#include "App/Server/VSLHttpService.h"

#include "App/Session/ModelsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Engine/Net/Http.h"

namespace Vostrel {
namespace {

constexpr std::string_view kConnectionIssues = "Connection Issues\nPlease Check Your Internet";

std::chrono::milliseconds Milliseconds(float seconds) {
  return std::chrono::milliseconds(static_cast<std::int64_t>(seconds * 1000));
}

}  // namespace

void VSLHttpService::Describe(Description<VSLHttpService>& d) { d.Base<VSLBaseService>().Implements<IVSLHttpService>(); }

Task<VSLHttpResponse> VSLHttpService::Exchange(VSLHttpRequest request) {
  std::string url = Models().configData.RestApiUrl;
  for (const auto& part : request.Path) url += "/" + part;

  HttpRequest call(request.HttpMethod, url);
  for (const auto& [name, value] : request.Headers) call.Header(name, value);
  call.Header("cid", Models().PlayerId()).Header("Content-Type", "application/json");
  if (!request.Body.IsNone()) call.Body(VSLJsonParsers::HttpWriter().Text(request.Body));
  call.Timeout(Milliseconds(request.ReadTimeout)).ConnectTimeout(Milliseconds(request.ConnectTimeout));
  call.Retries(request.MaxRetries);

  const TaskSource<VSLHttpResponse> answer;
  call.OnDone([=](const HttpResponse& response) {
    VSLLogger::Log(Format("Received: {0} || {1}", url, response.status));
    if (response.status != 200) {
      VSLLogger::LogException(Format("{0} answered {1}, {2} bytes", url, response.status, response.body.size()));
    }
    answer.Complete(VSLHttpResponse{
        response.status, response.IsSuccess() ? response.statusText : std::string(kConnectionIssues), response.body});
  });
  call.OnFailed([=](const HttpFailure& failure) {
    VSLLogger::LogException(url + " gave no answer: " + failure.message);
    answer.Complete(VSLHttpResponse{0, std::string(kConnectionIssues), ""});
  });
  VSLLogger::Log(Format("Sending: {0} || {1}", request.HttpMethod, url));
  call.Send();
  return answer.Get();
}

}  // namespace Vostrel
