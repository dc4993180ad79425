#pragma once

#include "Core/Data/VSLJsonParsers.h"
#include "Core/Services/IVSLBaseService.h"
#include "Engine/Data/Boxed.h"

namespace Vostrel {

struct VSLErrorData {
  std::int32_t Code = 0;
  std::string Error, Message, Title, Data, Name;
  static void Describe(Description<VSLErrorData>& d);
};

// The base of all answers. One with an error has nothing else.
struct VSLHttpResponseBody {
  std::optional<VSLErrorData> ErrorData;
  std::string UserID;
  bool Enabled = false;
  static void Describe(Description<VSLHttpResponseBody>& d);
};

struct VSLHttpRequest {
  std::vector<std::string> Path;  // {"album", "packs"}
  std::string HttpMethod = "GET";
  Boxed Body;  // a described record; none: nothing is uploaded
  std::map<std::string, std::string> Headers;
  float ConnectTimeout = 60, ReadTimeout = 60;  // seconds
  std::int32_t MaxRetries = 3;
  bool MayBeMissing = false;  // 404 is no failure here: it means that there is no such thing now
};

struct VSLHttpResponse {
  std::int32_t StatusCode = 0;  // 0: there was no answer
  std::string StatusMessage, Body;
};

// The features' way to the REST services of the game:
//
//   const auto packs = co_await _httpService->SendHttpRequestAsync<VSLPacksResponse>({.Path = {"album", "packs"}});
//   if (!packs || packs->ErrorData) co_return;
class IVSLHttpService : public virtual IVSLBaseService {
 public:
  // Sends a request. An answer that can't be read is none; all else that goes wrong is told by its ErrorData.
  template <std::derived_from<VSLHttpResponseBody> T>
  Task<std::optional<T>> SendHttpRequestAsync(VSLHttpRequest request) {
    const VSLHttpResponse response = co_await Exchange(std::move(request));
    T reply;
    if (response.StatusCode != 200) {
      reply.ErrorData = {response.StatusCode, "", response.StatusMessage};
      co_return reply;
    }
    bool isRead = false;
    Guarded([&] { isRead = VSLJsonParsers::Default().Read(response.Body, reply); });
    co_return isRead ? std::optional(reply) : std::nullopt;
  }

 protected:
  virtual Task<VSLHttpResponse> Exchange(VSLHttpRequest request) = 0;
};

}  // namespace Vostrel
