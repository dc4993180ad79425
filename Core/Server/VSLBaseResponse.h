#pragma once

#include <memory>

#include "Core/Data/VSLProfileData.h"
#include "Core/Items/VSLItemBaseData.h"

namespace Vostrel {

// What every answer of the game server may hold. The members of answers are called as the fields here.
struct VSLBaseResponse {
  struct VSLErrorData {
    std::int32_t code = 0;
    std::string error, message, title, data, name;

    std::string ToString() const;
    static void Describe(Description<VSLErrorData>& d);
  };

  std::shared_ptr<VSLErrorData> error;
  std::string message;
  std::int64_t server_ts = 0, client_request_ts = 0;  // Unix ms of the answer, and of the request as it was sent

  bool IsError() const;

  static void Describe(Description<VSLBaseResponse>& d);
};

struct VSLProfileResponse : VSLBaseResponse {
  VSLProfileData profile_data;
  static void Describe(Description<VSLProfileResponse>& d);
};

struct VSLFreePurchaseResponse : VSLBaseResponse {
  std::vector<std::shared_ptr<VSLItemBaseData>> claimed_rewards;
  static void Describe(Description<VSLFreePurchaseResponse>& d);
};

}  // namespace Vostrel
