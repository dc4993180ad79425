/*
 * Turns the request records into the JSON members that are added to a message. Many numbers are
 * written as text. Most requests write all their members, but joining a table and sending a hello
 * go through AddFilled, which drops the empty ones.
 */
#include "App/Server/Requests.h"

namespace Vostrel {

namespace {

// Members that are written only when there is something to write.
void AddFilled(JsonObject& data, std::initializer_list<std::pair<std::string_view, std::string>> texts) {
  for (const auto& [key, text] : texts) {
    if (!text.empty()) data[key] = text;
  }
}

// Makes 0 an empty text, which AddFilled then leaves out. A negative number is kept.
std::string Filled(std::int64_t number) { return number == 0 ? "" : std::to_string(number); }

}  // namespace

// With tableId 7, joinType "x" and the rest at 0, the result is tableId "7" and joinType "x",
// without gameId or buyin.
JsonObject JoinTableRequest::ToUserData() const {
  JsonObject data;
  AddFilled(data, {{"tableId", Filled(tableId)}, {"gameId", Filled(gameId)}, {"buyin", Filled(buyin)}, {"joinType", joinType}});
  return data;
}

JsonObject TableGiftInfoRequest::ToUserData() const { return {{"action", "tableGiftInfo"}, {"gameID", std::to_string(gameID)}}; }

// Shares the member `action` with TableGiftInfoRequest; its value tells the two apart. Here zeros
// are written too, as "0".
JsonObject BuyGiftRequest::ToUserData() const {
  return {{"action", "buyGift"},
          {"gameID", std::to_string(gameID)},
          {"gameNo", std::to_string(gameNo)},
          {"giftId", std::to_string(giftId)},
          {"fromPos", std::to_string(fromPos)},
          {"toPos", std::to_string(toPos)},
          {"toName", toName}};
}

JsonObject UpdateContactsRequest::ToUserData() const { return {{"type", type}, {"id", id}, {"contacts", contacts}}; }

JsonObject SendHelloRequest::ToUserData() const {
  JsonObject data;
  AddFilled(data, {{"playerId", playerId}, {"senderName", senderName}, {"senderAvatar", senderAvatar}});
  return data;
}

// Starts with the full link, which stays if the separator doesn't occur in it.
InviteLinkSuffixRequest::InviteLinkSuffixRequest(std::string code, std::string_view fullUrl, std::string_view separator)
    : _link(fullUrl), _code(std::move(code)) {
  // The last occurrence counts: "a/b/c" with "/" is found at 3, and the text from 4 on is "c". The
  // separator must not be empty, since rfind would then match at the very end and leave an empty
  // suffix.
  const auto last = fullUrl.rfind(separator);
  if (!separator.empty() && last != fullUrl.npos) _link = fullUrl.substr(last + separator.size());
}

// The enum values travel as their names, so renaming one changes what the server gets.
JsonObject ConversionDataRequest::ToUserData() const {
  return {{"source", EnumName(Source)}, {"current_screen", EnumName(CurrentVslScreen)}, {"conversion_data", RawData}};
}

}  // namespace Vostrel
