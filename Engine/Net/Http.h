#pragma once

// HTTP requests. They run beside the main thread, several at once, and answer on it:
//
//   Http::Get(url).Header("cid", id).Timeout(std::chrono::seconds(10))
//       .OnDone(this, &Boot::OnStatus)                                    // any answer, whatever its status
//       .OnFailed(this, [this](const HttpFailure& failure) { Retry(); })  // no answer
//       .Send();
//
// Targets are added as to a Callback, so those given with an owner are skipped once it is gone. Tasks and
// routines wait for the answer instead, whatever it is:
//
//   const HttpAnswer answer = co_await Http::Get(url).Timeout(patience).Answer();
//   if (!answer.IsSuccess()) VSLLogger::Log(answer.Problem());
//
// Main thread only.

#include <chrono>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "Engine/Base/Callback.h"
#include "Engine/Loop/Task.h"

namespace Engine {

struct HttpResponse {
  int status = 0;
  std::string statusText;  // empty over HTTP/2
  std::vector<std::pair<std::string, std::string>> headers;
  std::string body;

  bool IsSuccess() const { return status >= 200 && status < 300; }
  // The first header of that name, ignoring case; empty when there is none.
  std::string_view Header(std::string_view name) const;
};

struct HttpFailure {
  enum class Kind {
    BadRequest,   // nothing was sent: no http or https address, a line break in a header
    Unreachable,  // no such host, or it refused
    Untrusted,    // its certificate is not valid for it
    TimedOut,
    Cut,  // the connection broke before the whole answer was there
    TooLarge,
  };
  Kind kind;
  std::string message;
};

// The response, or why there is none; its status is 0 then.
struct HttpAnswer : HttpResponse {
  std::optional<HttpFailure> failure;
  // What went wrong, for the log; empty when nothing did.
  std::string Problem() const;
};

struct HttpProgress {
  std::uint64_t received = 0;
  std::uint64_t total = 0;  // 0 while unknown
};

// A handle of a request on its way. Dropping it doesn't cancel the request.
class HttpCall {
 public:
  HttpCall() = default;
  // Gives the request up: nothing is called any more.
  void Cancel();
  bool IsRunning() const;

 private:
  friend class HttpRequest;
  explicit HttpCall(std::uint64_t id) : _id(id) {}
  std::uint64_t _id = 0;
};

namespace Detail {
struct HttpOrder {
  std::string method, url, body;
  std::vector<std::pair<std::string, std::string>> headers;
  std::chrono::milliseconds timeout{60'000}, connectTimeout{20'000};
  std::chrono::seconds silence{0};
  int retries = 0;
  std::uint64_t maxBytes = 1 << 20;
  bool wantsProgress = false;
};
}  // namespace Detail

class HttpRequest {
 public:
  HttpRequest(std::string method, std::string url) {
    _order.method = std::move(method);
    _order.url = std::move(url);
  }

  // Sets a header, replacing an earlier one of that name.
  HttpRequest& Header(std::string_view name, std::string value);
  HttpRequest& Body(std::string bytes) {
    _order.body = std::move(bytes);
    return *this;
  }
  // The time limit of each try; 0 waits for ever.
  HttpRequest& Timeout(std::chrono::milliseconds time) {
    _order.timeout = time;
    return *this;
  }
  HttpRequest& ConnectTimeout(std::chrono::milliseconds time) {
    _order.connectTimeout = time;
    return *this;
  }
  // The longest time in which nothing may arrive, so that a big download can take long as long as it flows. 0 waits for ever.
  HttpRequest& LongestSilence(std::chrono::seconds time) {
    _order.silence = time;
    return *this;
  }
  // How often to try again when no answer came. A POST that may have reached the server is not sent twice.
  HttpRequest& Retries(int count) {
    _order.retries = count;
    return *this;
  }
  // Fails the request when the answer is longer. For downloads, which know what to expect.
  HttpRequest& MaxBytes(std::uint64_t count) {
    _order.maxBytes = count;
    return *this;
  }

  template <class... T>
  HttpRequest& OnDone(T&&... target) {
    _targets.done.Add(std::forward<T>(target)...);
    return *this;
  }
  template <class... T>
  HttpRequest& OnFailed(T&&... target) {
    _targets.failed.Add(std::forward<T>(target)...);
    return *this;
  }
  // Called now and then while the body arrives.
  template <class... T>
  HttpRequest& OnProgress(T&&... target) {
    _targets.progress.Add(std::forward<T>(target)...);
    _order.wantsProgress = true;
    return *this;
  }

  HttpCall Send() const;
  // Sends the request and waits for its answer.
  Task<HttpAnswer> Answer() const;

  struct Targets {
    Callback<const HttpResponse&> done;
    Callback<const HttpFailure&> failed;
    Callback<const HttpProgress&> progress;
  };

 private:
  Detail::HttpOrder _order;
  Targets _targets;
};

struct Http {
  static HttpRequest Get(std::string url) { return {"GET", std::move(url)}; }
  static HttpRequest Post(std::string url, std::string body = {}) { return HttpRequest("POST", std::move(url)).Body(std::move(body)); }
  static HttpRequest Put(std::string url, std::string body = {}) { return HttpRequest("PUT", std::move(url)).Body(std::move(body)); }
  static HttpRequest Delete(std::string url) { return {"DELETE", std::move(url)}; }
};

}  // namespace Engine
