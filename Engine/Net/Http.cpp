/*
 * Sends HTTP requests on one worker thread and brings their outcomes back to the main thread.
 * Sending stores the callbacks under a new id and queues a Transfer, which the worker sets up and
 * runs with the others in one libcurl multi handle. What the transfer reports is posted to the
 * main thread with the id, and the callbacks are looked up only there. A cancelled call has lost
 * its entry by then, so a late result no longer reaches its callbacks.
 */
#include "Engine/Net/Http.h"

#include <curl/curl.h>

#include <algorithm>
#include <cctype>
#include <map>
#include <mutex>
#include <thread>

#include "Engine/Data/Format.h"
#include "Engine/Loop/MainThread.h"
#include "Engine/Net/Certificates.h"
#include "Engine/Net/NetworkTime.h"

namespace Engine {
namespace {

using Clock = std::chrono::steady_clock;

constexpr auto kProgressInterval = std::chrono::milliseconds(50);
// One redirection more than this fails the request; KindOf has no case for that code, so it counts
// as Cut.
constexpr long kMaxRedirects = 10;

// Ignores case, as header names and URL schemes do. The sizes are compared first because
// std::equal reads as much of b as a is long, and the bytes are unsigned because std::tolower is
// undefined for negative values.
bool SameName(std::string_view a, std::string_view b) {
  return a.size() == b.size() &&
         std::equal(a.begin(), a.end(), b.begin(), [](unsigned char x, unsigned char y) { return std::tolower(x) == std::tolower(y); });
}

// The kind also decides in Transfer::End whether a request is repeated. Codes not listed here
// become Cut, which is repeated for all methods but POST.
HttpFailure::Kind KindOf(CURLcode code) {
  using enum HttpFailure::Kind;
  switch (code) {
    case CURLE_URL_MALFORMAT:
    case CURLE_UNSUPPORTED_PROTOCOL: return BadRequest;
    case CURLE_COULDNT_RESOLVE_HOST:
    case CURLE_COULDNT_RESOLVE_PROXY:
    case CURLE_COULDNT_CONNECT: return Unreachable;
    case CURLE_PEER_FAILED_VERIFICATION:
    case CURLE_SSL_CACERT_BADFILE: return Untrusted;
    case CURLE_OPERATION_TIMEDOUT: return TimedOut;
    default: return Cut;
  }
}

void Progressed(std::uint64_t id, HttpProgress progress);
void Finished(std::uint64_t id, std::shared_ptr<const HttpResponse> response);
void Failed(std::uint64_t id, HttpFailure failure);
void TimeOut(std::uint64_t id);

// One request as the worker thread sees it. Callbacks and what they hold stay on the main thread.
class Transfer {
 public:
  Transfer(std::uint64_t id, Detail::HttpOrder order) : _id(id), _order(std::move(order)), _easy(curl_easy_init()) {}
  Transfer(const Transfer&) = delete;
  ~Transfer() {
    // The handle goes first, since it still refers to the header list.
    curl_easy_cleanup(_easy);
    curl_slist_free_all(_headers);
  }

  std::uint64_t Id() const { return _id; }
  CURL* Easy() const { return _easy; }

  // Sets the request up. False, and the failure is delivered, when it cannot be sent as it is.
  bool Prepare() {
    for (const auto& [name, value] : _order.headers) {
      // A line break would end the header and begin another one, and a zero byte would cut it
      // short as a C string. The length 3 is given because the literal would otherwise end at its
      // own zero byte.
      if ((name + value).find_first_of(std::string_view("\r\n\0", 3)) != std::string::npos) {
        Failed(_id, {HttpFailure::Kind::BadRequest, "A line break in the header " + name});
        return false;
      }
      // An empty value needs another form, or the header would be left out.
      _headers = curl_slist_append(_headers, (value.empty() ? name + ";" : name + ": " + value).c_str());
    }
    const auto has = [this](std::string_view wanted) {
      return std::any_of(_order.headers.begin(), _order.headers.end(), [&](const auto& header) { return SameName(header.first, wanted); });
    };
    // A name with nothing after the colon makes libcurl leave out the header that it would add by
    // itself: a form content type for bodies, and an Expect that can hold a larger body back until
    // the server agrees.
    if (!has("Content-Type")) _headers = curl_slist_append(_headers, "Content-Type:");
    if (!has("Expect")) _headers = curl_slist_append(_headers, "Expect:");

    // Worker::End gets from the easy handle back to its transfer through this pointer.
    Set(CURLOPT_PRIVATE, this);
    Set(CURLOPT_URL, _order.url.c_str());
    Set(CURLOPT_HTTPHEADER, _headers);
    // Without this, libcurl would also accept the other schemes it was built with, such as file.
    Set(CURLOPT_PROTOCOLS_STR, "http,https");
    // An https request is never redirected to plain http.
    const bool isPrivate = SameName(_order.url.substr(0, 6), "https:");
    Set(CURLOPT_REDIR_PROTOCOLS_STR, isPrivate ? "https" : "http,https");
    Set(CURLOPT_FOLLOWLOCATION, 1L);
    Set(CURLOPT_MAXREDIRS, kMaxRedirects);
    // Keeps libcurl from using signals for its time limits, which don't go well with several
    // threads.
    Set(CURLOPT_NOSIGNAL, 1L);
    Set(CURLOPT_ACCEPT_ENCODING, "");
    Set(CURLOPT_USERAGENT, "Dravik");
    Set(CURLOPT_CONNECTTIMEOUT_MS, static_cast<long>(_order.connectTimeout.count()));
    LimitTime();
    Set(CURLOPT_ERRORBUFFER, _error);
    if (!_certificates.empty()) Set(CURLOPT_CAINFO, _certificates.c_str());

    if (!_order.body.empty() || _order.method == "POST" || _order.method == "PUT") {
      // libcurl doesn't copy the body, so _order must stay unchanged while the transfer runs. The
      // size is set because a body may contain zero bytes. These options make the request a POST;
      // the custom method below then replaces the name for a PUT and others.
      Set(CURLOPT_POSTFIELDS, _order.body.data());
      Set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(_order.body.size()));
    }
    if (_order.method != "POST") Set(CURLOPT_CUSTOMREQUEST, _order.method.c_str());

    Set(CURLOPT_HEADERDATA, this);
    // The plus turns the lambda into a plain function pointer, which a variadic function such as
    // curl_easy_setopt needs.
    Set(
        CURLOPT_HEADERFUNCTION, +[](char* data, std::size_t, std::size_t size, void* self) {
          static_cast<Transfer*>(self)->AddHeader({data, size});
          return size;
        });
    Set(CURLOPT_WRITEDATA, this);
    Set(
        CURLOPT_WRITEFUNCTION, +[](char* data, std::size_t, std::size_t size, void* self) {
          // Taking fewer bytes than were offered makes libcurl abort with a write error; End then
          // finds _isTooLarge set and reports that instead.
          return static_cast<Transfer*>(self)->AddBody({data, size}) ? size : 0;
        });
    if (_order.wantsProgress) {
      Set(CURLOPT_NOPROGRESS, 0L);
      Set(CURLOPT_XFERINFODATA, this);
      Set(
          CURLOPT_XFERINFOFUNCTION, +[](void* self, curl_off_t total, curl_off_t received, curl_off_t, curl_off_t) {
            static_cast<Transfer*>(self)->Progress(static_cast<std::uint64_t>(received), static_cast<std::uint64_t>(total));
            return 0;
          });
    }
    return true;
  }

  // Ends a try; true when the request is to be sent once more.
  bool End(CURLcode code) {
    // An answer with any status counts as finished, a 404 too; failures are only those where no
    // complete answer came.
    if (code == CURLE_OK) {
      long status = 0;
      curl_easy_getinfo(_easy, CURLINFO_RESPONSE_CODE, &status);
      _response.status = static_cast<int>(status);
      Finished(_id, std::make_shared<const HttpResponse>(std::move(_response)));
      return false;
    }
    HttpFailure failure{_isTooLarge ? HttpFailure::Kind::TooLarge : KindOf(code), _isTooLarge ? "The answer is too large"
                                                                                  : _error[0] ? _error
                                                                                              : curl_easy_strerror(code)};
    // An unreachable server has received nothing, so even a POST may go again. After a time-out or
    // a cut it may already have acted on the request, so a POST isn't repeated. With retries at 2,
    // a GET that keeps timing out is sent three times, a POST once.
    const bool mayRepeat =
        failure.kind == HttpFailure::Kind::Unreachable ||
        (_order.method != "POST" && (failure.kind == HttpFailure::Kind::TimedOut || failure.kind == HttpFailure::Kind::Cut));
    if (mayRepeat && _order.retries-- > 0) {
      // What the failed try left behind must go, or the next answer would be appended to a partial
      // body and an old error text could be reported.
      _response = {};
      _error[0] = 0;
      LimitTime();
      return true;
    }
    Failed(_id, std::move(failure));
    return false;
  }

 private:
  // libcurl reads the value by the type that the option expects, without conversion, so numbers
  // must be passed as long or curl_off_t exactly.
  template <class T>
  void Set(CURLoption option, T value) {
    curl_easy_setopt(_easy, option, value);
  }

  // Sets the time limits for the next try.
  void LimitTime() {
    if (!NetworkTime::IsStepped()) {
      // The first limit covers the whole try, in milliseconds. The other two end it when less than
      // one byte a second arrives for that many seconds. Zero turns either limit off, as in the
      // loop below.
      Set(CURLOPT_TIMEOUT_MS, static_cast<long>(_order.timeout.count()));
      Set(CURLOPT_LOW_SPEED_LIMIT, 1L);
      Set(CURLOPT_LOW_SPEED_TIME, static_cast<long>(_order.silence.count()));
      return;
    }
    // In stepped time an answer comes all at once, so the silence limit counts from the start.
    _try = std::make_shared<std::uint64_t>(_id);
    // With a timeout of 30000 ms and a silence of 10 s, two timers start and the one at 10000 ms
    // ends the try. The timers hold _try weakly, so one left over from an earlier try or a
    // destroyed transfer does nothing.
    for (const std::chrono::milliseconds limit : {_order.timeout, std::chrono::milliseconds(_order.silence)}) {
      if (limit.count() == 0) continue;
      NetworkTime::After(limit, [running = std::weak_ptr(_try)] {
        if (const auto id = running.lock()) TimeOut(*id);
      });
    }
  }

  void AddHeader(std::string_view line) {
    // Redirections and interim answers come first, each with its own status line.
    if (line.starts_with("HTTP/")) {
      _response.headers.clear();
      line = Trimmed(line);
      // In "HTTP/1.1 404 Not Found" the spaces are found at 8 and 12, so the text is "Not Found".
      // "HTTP/2 200" has no second space and gives an empty text.
      const auto code = line.find(' ');
      const auto text = code == std::string_view::npos ? code : line.find(' ', code + 1);
      _response.statusText = text == std::string_view::npos ? "" : line.substr(text + 1);
      return;
    }
    const auto colon = line.find(':');
    // The blank line that ends the headers comes here too and is skipped.
    if (colon == std::string_view::npos) return;
    _response.headers.emplace_back(line.substr(0, colon), Trimmed(line.substr(colon + 1)));
  }

  bool AddBody(std::string_view bytes) {
    // Tested before appending, so the body never grows past the limit: with 900 bytes held and a
    // limit of 1000, 100 more are taken and 101 are refused.
    if (_response.body.size() + bytes.size() > _order.maxBytes) {
      _isTooLarge = true;
      return false;
    }
    _response.body += bytes;
    return true;
  }

  void Progress(std::uint64_t received, std::uint64_t total) {
    const auto now = Clock::now();
    // Tells of new amounts at most every 50 ms, but of the complete amount at once. While the
    // length is unknown libcurl gives a total of 0, so only the interval counts then.
    if (received == _told || (received != total && now - _toldAt < kProgressInterval)) return;
    _told = received;
    _toldAt = now;
    Progressed(_id, {received, total});
  }

  const NetworkTime::Counted _counted{NetworkTime::requests};
  std::uint64_t _id;
  std::shared_ptr<std::uint64_t> _try;  // the id, for stepped time-outs, which end with their try
  Detail::HttpOrder _order;
  // Copied when the transfer is created, in the thread that sends, so the worker never reads the
  // shared string.
  const std::string _certificates = TrustedCertificates();
  CURL* _easy;
  curl_slist* _headers = nullptr;
  char _error[CURL_ERROR_SIZE] = "";
  HttpResponse _response;
  bool _isTooLarge = false;
  std::uint64_t _told = 0;
  Clock::time_point _toldAt;
};

// The callbacks belong to the main thread and _transfers to the worker; the lists under _lock pass
// orders between them. Each new order is followed by a wakeup, or the worker could sleep on for up
// to a second.
class Worker {
 public:
  static Worker& Instance() {
    static Worker worker;
    return worker;
  }

  ~Worker() {
    {
      std::lock_guard hold(_lock);
      _isEnding = true;
    }
    curl_multi_wakeup(_multi);
    // The thread uses all members, so it must have ended before they are cleared. The transfers
    // then clean up their easy handles before the multi handle goes.
    _thread.join();
    _transfers.clear();
    curl_multi_cleanup(_multi);
  }

  std::uint64_t Add(const Detail::HttpOrder& order, const HttpRequest::Targets& targets) {
    NetworkTime::AboutToAct();
    const auto id = ++_lastId;
    calls.emplace(id, targets);
    {
      std::lock_guard hold(_lock);
      _added.push_back(std::make_unique<Transfer>(id, order));
    }
    curl_multi_wakeup(_multi);
    return id;
  }

  void Cancel(std::uint64_t id) {
    // A call that has ended or was cancelled before has no entry, so the worker isn't bothered.
    // Erasing it also silences a result that is already posted but hasn't run.
    if (!calls.erase(id)) return;
    NetworkTime::AboutToAct();
    {
      std::lock_guard hold(_lock);
      _cancelled.push_back(id);
    }
    curl_multi_wakeup(_multi);
  }

  void TimeOut(std::uint64_t id) {
    {
      std::lock_guard hold(_lock);
      // Both limits of a try can run out together; the second changes nothing. The Counted value
      // lives until TakeOrders has dealt with the time-out.
      _overdue.try_emplace(id, NetworkTime::changes);
    }
    curl_multi_wakeup(_multi);
  }

  // The callbacks of each request; main thread only.
  std::map<std::uint64_t, HttpRequest::Targets> calls;

 private:
  Worker() {
    // Creates the main thread's queue first, so that it outlives the worker thread.
    PostToMainThread([] {});
    curl_global_init(CURL_GLOBAL_DEFAULT);
    _multi = curl_multi_init();
    // Started last, since Run uses the multi handle and the lists at once.
    _thread = std::thread([this] { Run(); });
  }

  void Run() {
    while (TakeOrders()) {
      int running = 0;
      curl_multi_perform(_multi, &running);
      int left = 0;
      while (const CURLMsg* message = curl_multi_info_read(_multi, &left)) {
        // Both values are read before End removes the handle, which makes the message invalid.
        if (message->msg == CURLMSG_DONE) End(message->easy_handle, message->data.result);
      }
      curl_multi_poll(_multi, nullptr, 0, 1000, nullptr);
    }
    for (const auto& [id, transfer] : _transfers) curl_multi_remove_handle(_multi, transfer->Easy());
  }

  bool TakeOrders() {
    std::vector<std::unique_ptr<Transfer>> added;
    std::vector<std::uint64_t> cancelled;
    std::map<std::uint64_t, NetworkTime::Counted> overdue;
    {
      std::lock_guard hold(_lock);
      if (_isEnding) return false;
      // Swapped out so that the lock is held only briefly and the libcurl calls below run without
      // it.
      added.swap(_added);
      cancelled.swap(_cancelled);
      overdue.swap(_overdue);
    }
    // Added before the cancelled ones are looked up, so a request that was sent and cancelled in
    // the same round is found and removed. One that Prepare refuses has already reported its
    // failure and is dropped with the list.
    for (auto& transfer : added) {
      if (!transfer->Prepare()) continue;
      curl_multi_add_handle(_multi, transfer->Easy());
      _transfers.emplace(transfer->Id(), std::move(transfer));
    }
    for (const auto id : cancelled) {
      const auto found = _transfers.find(id);
      if (found == _transfers.end()) continue;
      curl_multi_remove_handle(_multi, found->second->Easy());
      _transfers.erase(found);
    }
    for (const auto& [id, counted] : overdue) {
      // Ends the try as if libcurl had reported the time-out, so the same rules for repeating
      // apply.
      if (const auto found = _transfers.find(id); found != _transfers.end()) End(found->second->Easy(), CURLE_OPERATION_TIMEDOUT);
    }
    return true;
  }

  void End(CURL* easy, CURLcode code) {
    Transfer* transfer = nullptr;
    curl_easy_getinfo(easy, CURLINFO_PRIVATE, &transfer);
    // A handle must leave the multi handle before it can be added again for another try or cleaned
    // up.
    curl_multi_remove_handle(_multi, easy);
    if (transfer->End(code)) {
      curl_multi_add_handle(_multi, easy);
      return;
    }
    _transfers.erase(transfer->Id());
  }

  CURLM* _multi = nullptr;
  std::map<std::uint64_t, std::unique_ptr<Transfer>> _transfers;  // worker thread only
  std::uint64_t _lastId = 0;
  std::mutex _lock;
  std::vector<std::unique_ptr<Transfer>> _added;
  std::vector<std::uint64_t> _cancelled;
  std::map<std::uint64_t, NetworkTime::Counted> _overdue;
  bool _isEnding = false;
  std::thread _thread;
};

// The call is over before its targets hear of it, so that they may send the next one or fail.
HttpRequest::Targets Take(std::uint64_t id) {
  auto node = Worker::Instance().calls.extract(id);
  return node ? std::move(node.mapped()) : HttpRequest::Targets();
}

void Progressed(std::uint64_t id, HttpProgress progress) {
  PostToMainThread([id, progress] {
    const auto& calls = Worker::Instance().calls;
    if (const auto call = calls.find(id); call != calls.end()) {
      // Copied because the callback may cancel its own call, which erases the entry that holds it.
      const auto target = call->second.progress;
      target(progress);
    }
  });
}

void Finished(std::uint64_t id, std::shared_ptr<const HttpResponse> response) {
  // The response is shared because a std::function must be copyable, and copies of it then don't
  // copy the body.
  PostToMainThread([id, response = std::move(response)] { Take(id).done(*response); });
}

void Failed(std::uint64_t id, HttpFailure failure) {
  PostToMainThread([id, failure = std::move(failure)] { Take(id).failed(failure); });
}

void TimeOut(std::uint64_t id) { Worker::Instance().TimeOut(id); }

}  // namespace

// Gives the first match. The view points into this response and must not outlive it; a missing
// header and one without a value look the same.
std::string_view HttpResponse::Header(std::string_view name) const {
  for (const auto& [key, value] : headers) {
    if (SameName(key, name)) return value;
  }
  return {};
}

std::string HttpAnswer::Problem() const {
  if (failure) return failure->message;
  return IsSuccess() ? "" : "The server answered " + std::to_string(status);
}

void HttpCall::Cancel() { Worker::Instance().Cancel(_id); }
bool HttpCall::IsRunning() const { return Worker::Instance().calls.contains(_id); }

HttpRequest& HttpRequest::Header(std::string_view name, std::string value) {
  std::erase_if(_order.headers, [&](const auto& header) { return SameName(header.first, name); });
  _order.headers.emplace_back(name, std::move(value));
  return *this;
}

// The order and the callbacks are copied, so one request can be sent several times, each with an
// id of its own.
HttpCall HttpRequest::Send() const { return HttpCall(Worker::Instance().Add(_order, _targets)); }

// Works on a copy, so this request keeps its own callbacks. A failure also completes the task, as
// an answer with failure set, so awaiting it doesn't throw for a failed request.
Task<HttpAnswer> HttpRequest::Answer() const {
  const TaskSource<HttpAnswer> source;
  HttpRequest request = *this;
  request.OnDone([source](const HttpResponse& response) { source.Complete(HttpAnswer{response, {}}); })
      .OnFailed([source](const HttpFailure& failure) { source.Complete(HttpAnswer{{}, failure}); })
      .Send();
  return source.Get();
}

}  // namespace Engine
