#include "Core/Server/ServerPush.h"

namespace Vostrel {
namespace {

struct Listener {
  void (*handle)(const Json& message);
  bool isOfTable;
};

std::multimap<std::string_view, Listener>& Listeners() {
  static std::multimap<std::string_view, Listener> all;
  return all;
}

}  // namespace

ServerPushes::ServerPushes(std::initializer_list<ServerPush> pushes, bool isOfTable) {
  for (const auto& [event, handle] : pushes) Listeners().emplace(event, Listener{handle, isOfTable});
}

void ServerPushes::Tell(std::string_view event, const Json& message, bool isAtTable) {
  const auto [first, last] = Listeners().equal_range(event);
  for (auto one = first; one != last; ++one) {
    if (isAtTable || !one->second.isOfTable) Guarded([&] { one->second.handle(message); });
  }
}

}  // namespace Vostrel
