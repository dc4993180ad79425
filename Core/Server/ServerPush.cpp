/*
 * Keeps one table of handlers by event name, filled as ServerPushes objects are constructed, and
 * passes each push to the handlers of its audience.
 */
#include "Core/Server/ServerPush.h"

namespace Vostrel {
namespace {

struct Listener {
  void (*handle)(const Json& message);
  PushAudience audience;
};

std::multimap<std::string_view, Listener>& Listeners() {
  // Made on first use, because tables in other files may be constructed before this file's own
  // globals.
  static std::multimap<std::string_view, Listener> all;
  return all;
}

}  // namespace

ServerPushes::ServerPushes(std::initializer_list<ServerPush> pushes, PushAudience audience) {
  // The key is only a view, so the event's text must outlive the table, as a literal does.
  for (const auto& [event, handle] : pushes) Listeners().emplace(event, Listener{handle, audience});
}

void ServerPushes::Tell(std::string_view event, const Json& message, PushAudience audience) {
  const auto [first, last] = Listeners().equal_range(event);
  for (auto one = first; one != last; ++one) {
    const auto meant = one->second.audience;
    // Player doesn't reach AtTable handlers, and Anybody handlers hear only Anybody.
    const bool isMeant = meant == audience || (meant == PushAudience::Player && audience == PushAudience::AtTable);
    if (isMeant) Guarded([&] { one->second.handle(message); });
  }
}

}  // namespace Vostrel
