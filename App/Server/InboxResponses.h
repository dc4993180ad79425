/*
 * Plain records for two answers about the inbox: the messages that lie in it, and the outcome of
 * claiming rewards. A field that the reader doesn't fill keeps the default given here.
 */
#pragma once

#include "Core/Server/VSLBaseResponse.h"
#include "Engine/Base/Json.h"

// What the game server tells of the inbox.
namespace Vostrel {

struct InboxData {
  std::string sender;
  std::int32_t id = 0;
  std::int64_t reward = 0;
  std::string type;
  // Held as raw JSON, so this record doesn't fix its shape.
  Json data;
  std::string displayName, avatar;
  static void Describe(Description<InboxData>& d);
};

struct InboxResponse : VSLBaseResponse {
  std::vector<InboxData> inbox_data;
  static void Describe(Description<InboxResponse>& d);
};

struct InboxClaimRewardResponse : VSLBaseResponse {
  bool success = false;
  std::vector<std::int32_t> id;
  static void Describe(Description<InboxClaimRewardResponse>& d);
};

}  // namespace Vostrel
