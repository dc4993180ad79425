#pragma once

#include "Core/Events/VSLScreenEvents.h"
#include "Engine/Base/Json.h"

// What goes with AppManager::Send for those requests that need more than an id. ToUserData gives the members
// that they add to the message.
namespace Vostrel {

struct JoinTableRequest {
  std::int32_t tableId = 0, gameId = 0;
  std::int64_t buyin = 0;
  std::string joinType;

  JsonObject ToUserData() const;
};

// Asks for the gifts that lie on the table.
struct TableGiftInfoRequest {
  std::int32_t gameID = 0;

  JsonObject ToUserData() const;
};

struct BuyGiftRequest {
  std::int32_t gameID = 0, gameNo = 0, giftId = 0, fromPos = 0, toPos = 0;
  std::string toName;

  JsonObject ToUserData() const;
};

struct UpdateContactsRequest {
  std::string type, id, contacts;

  JsonObject ToUserData() const;
};

struct SendHelloRequest {
  std::string playerId, senderName, senderAvatar;

  JsonObject ToUserData() const;
};

// Tells the server the player's invite link: the part of it that follows the separator.
struct InviteLinkSuffixRequest {
  std::string _link, _code;

  InviteLinkSuffixRequest(std::string code, std::string_view fullUrl, std::string_view separator);
  JsonObject ToUserData() const { return {{"link_suffix", _link}, {"code", _code}}; }
};

// Where the player's installation came from.
ENUMERATION(DeepLinkSource, none, pushnotification, appsflyer, firebase, facebook)
struct ConversionDataRequest {
  DeepLinkSource Source = DeepLinkSource::none;
  VSLScreensEnum CurrentVslScreen = VSLScreensEnum::EMPTY;
  std::string RawData;

  JsonObject ToUserData() const;
};

}  // namespace Vostrel
