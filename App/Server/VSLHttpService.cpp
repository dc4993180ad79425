/*
 * Carries out one HTTP exchange for the game's services: it builds the address and headers from
 * the request and the session's models, waits for the answer and logs how it went. A failed
 * exchange is not thrown from here but comes back as a response whose text can be shown to the
 * player. The configuration must hold RestApiUrl before the first request, since each address
 * starts with it.
 */
#include "App/Server/VSLHttpService.h"

#include "App/Session/ModelsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Engine/Net/Http.h"

namespace Vostrel {
namespace {

constexpr std::string_view kConnectionIssues = "Connection Issues\nPlease Check Your Internet";

// Multiplies before the cast, so 2.5 seconds give 2500 ms; what is left below a millisecond is cut
// off.
std::chrono::milliseconds Milliseconds(float seconds) { return std::chrono::milliseconds(static_cast<std::int64_t>(seconds * 1000)); }

}  // namespace

void VSLHttpService::Describe(Description<VSLHttpService>& d) { d.Base<VSLBaseService>().Implements<IVSLHttpService>(); }

// Takes the request by value, so that the coroutine owns it while it waits for the answer.
Task<VSLHttpResponse> VSLHttpService::Exchange(VSLHttpRequest request) {
  std::string url = Models().configData.RestApiUrl;
  // Each part gets a slash in front and is otherwise added as it stands: "a" and "b" give
  // RestApiUrl + "/a/b".
  for (const auto& part : request.Path) url += "/" + part;

  HttpRequest call(request.HttpMethod, url);
  for (const auto& [name, value] : request.Headers) call.Header(name, value);
  call.Header("cid", Models().PlayerId()).Header("Content-Type", "application/json");
  // A request without a body sends none, rather than an empty JSON value.
  if (!request.Body.IsNone()) call.Body(VSLJsonParsers::HttpWriter().Text(request.Body));
  call.Timeout(Milliseconds(request.ReadTimeout)).ConnectTimeout(Milliseconds(request.ConnectTimeout));
  call.Retries(request.MaxRetries);

  VSLLogger::Log(Format("Sending: {0} || {1}", request.HttpMethod, url));
  const HttpAnswer answer = co_await call.Answer();
  if (answer.failure) {
    VSLLogger::LogException(url + " gave no answer: " + answer.failure->message);
  } else {
    VSLLogger::Log(Format("Received: {0} || {1}", url, answer.status));
    // MayBeMissing only keeps a 404 from being logged as an exception; status and body go back to
    // the caller either way.
    if (answer.status != 200 && !(request.MayBeMissing && answer.status == 404)) {
      VSLLogger::LogException(Format("{0} answered {1}, {2} bytes", url, answer.status, answer.body.size()));
    }
  }
  // Callers get the status line on success and the connection message otherwise, so they must tell
  // failures apart by the status, not by this text.
  const auto text = answer.IsSuccess() ? answer.statusText : std::string(kConnectionIssues);
  co_return VSLHttpResponse{answer.status, text, answer.body};
}

}  // namespace Vostrel
