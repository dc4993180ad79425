#pragma once

#include "Core/Base/VSLLogger.h"
#include "Core/Server/IVSLHttpService.h"
#include "Core/Services/VSLServiceLocator.h"

namespace Vostrel {

// Asks the album's server; its path begins below "album". None when there was no good answer, which is logged.
template <class T>
Task<std::optional<T>> AskAlbum(VSLHttpRequest request) {
  request.Path.insert(request.Path.begin(), "album");
  request.ReadTimeout = 15;  // a player may be waiting in front of an unopened pack
  auto reply = co_await GetService<IVSLHttpService>()->SendHttpRequestAsync<T>(std::move(request));
  if (!reply) {
    VSLLogger::LogError(FullTypeName<T>() + " is null");
  } else if (const auto error = reply->ErrorData) {
    VSLLogger::LogError(Format("{0} HttpRequest error {1} error code : {2}", FullTypeName<T>(), error->Message, error->Code));
    reply.reset();
  }
  co_return reply;
}

}  // namespace Vostrel
