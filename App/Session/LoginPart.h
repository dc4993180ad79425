#pragma once

#include "App/Server/LoginResponse.h"
#include "Core/Data/VSLJsonParsers.h"

namespace Vostrel {

// What a feature finds in the answer to a login, by the name that it has there:
//
//   void OnLogin(const VaultResponse& vault) { ... }
//   const LoginPart<VaultResponse> part{"vault", OnLogin};
//
// It is called before the lobby opens, when the player and his balances are known and all services are up, those that
// start after a login included. It isn't called when the answer lacks that member.
class LoginParts {
 public:
  static void Tell(const LoginResponse& reply);

 protected:
  static void Add(std::string_view name, std::function<void(const Json&)> take);
};

template <class T>
class LoginPart : LoginParts {
 public:
  LoginPart(std::string_view name, void (*handle)(const T&)) {
    Add(name, [handle](const Json& json) {
      if (T part; VSLJsonParsers::Default().ReadJson(json, part)) handle(part);
    });
  }
};

}  // namespace Vostrel
