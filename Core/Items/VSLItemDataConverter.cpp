/*
 * Turns JSON from the server into items and item types. An item is first filled from its plain
 * fields, and its type then decides which class its extra data is read as. Unknown types and
 * unreadable extra data are logged and the item is kept, while a token of the wrong kind throws.
 */
#include "Core/Items/VSLItemDataConverter.h"

#include "Core/Base/VSLLogger.h"

namespace Vostrel {
namespace {

// A string gives its bare characters, any other token its JSON text, so the number 7 and the
// string "7" reach ParseItemType alike.
std::string TextOf(const Json& token) { return token.is_string() ? std::string(token.get_string()) : JsonText(token); }

template <class T>
void ReadExtra(const JsonObject& object, VSLItemBaseData& item, const JsonSerializer& serializer) {
  // Absent or null extra data is normal and leaves the item without any, unreported.
  const auto* extra = object.if_contains("extra_data");
  if (!extra || extra->is_null()) return;
  try {
    // Read into a local first, so a failure halfway leaves nothing half-filled in the item.
    T typed;
    if (serializer.ReadJson(*extra, typed)) item.ExtraData = std::move(typed);
  } catch (const JsonError& error) {
    VSLLogger::LogException(error.what());
  }
}

}  // namespace

VSLItemType VSLItemDataConverter::ParseItemType(std::string_view text) {
  VSLItemType type{};
  try {
    // A refusal by return value and one by exception both end at the report below.
    if (EnumNameJson().ReadJson(Json(text), type)) return type;
  } catch (const JsonError&) {
  }
  VSLLogger::LogException("Failed to parse item type from value " + std::string(text));
  return {};
}

bool VSLItemTypeConverter::Read(const Json& token, VSLItemType& type, const JsonSerializer&) const {
  // Returns true even for an unknown type, which then arrives as 0, so the message around it goes
  // on being read.
  type = VSLItemDataConverter::ParseItemType(TextOf(token));
  return true;
}

bool VSLItemDataConverter::Read(const Json& token, VSLItemBaseData& item, const JsonSerializer& serializer) const {
  if (token.is_null()) return false;
  if (!token.is_object()) throw JsonError::Misfit("Unexpected token type: " + std::string(TokenName(token)));
  const auto& object = token.get_object();
  if (!object.contains("type")) {
    VSLLogger::LogException("VSLBaseItemConverter ReadJson type is null, jObject: " + JsonText(token));
    return false;
  }
  // Must come before the checks below, since it is what sets ItemType.
  serializer.Fill(object, item);
  if (item.ItemType == VSLItemType::AlbumPack) ReadExtra<VSLItemIdExtraData>(object, item, serializer);
  if (item.ItemType == VSLItemType::MultiItem) ReadExtra<VSLMultiItemExtraData>(object, item, serializer);
  return true;
}

}  // namespace Vostrel
