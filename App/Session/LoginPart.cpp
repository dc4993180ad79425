/*
 * Keeps the handlers that features register by name and hands each the member of that name from a
 * login reply.
 */
#include "App/Session/LoginPart.h"

namespace Vostrel {
namespace {

// Built on first use, so a LoginPart constructed during static initialization finds it ready. The
// multimap lets several features take the same part.
auto& Parts() {
  static std::multimap<std::string_view, std::function<void(const Json&)>> parts;
  return parts;
}

// A feature's part stands at the top of the reply, in "login_data" or in "lobby_data".
const Json* Find(const Json& reply, std::string_view name) {
  if (!reply.is_object()) return nullptr;
  // The top level wins over a group's member of the same name.
  if (const auto* beside = reply.get_object().if_contains(name)) return beside;
  for (const auto* group : {"login_data", "lobby_data"}) {
    const auto* members = reply.get_object().if_contains(group);
    if (!members || !members->is_object()) continue;
    if (const auto* member = members->get_object().if_contains(name)) return member;
  }
  return nullptr;
}

}  // namespace

void LoginParts::Add(std::string_view name, std::function<void(const Json&)> take) { Parts().emplace(name, std::move(take)); }

void LoginParts::Tell(const LoginResponse& reply) {
  for (const auto& [name, take] : Parts()) {
    if (const auto* part = Find(reply.whole, name)) Guarded([&] { take(*part); });
  }
}

}  // namespace Vostrel
