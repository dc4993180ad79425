#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Data/Serializer.h"

namespace Vostrel {

// The program's own JSON: wire names, unknown members ignored, nulls left out, dates as numbers. Older messages are
// read by FieldNameJson and EnumNameJson instead; each message says which.
class VSLJsonParsers {
 public:
  static JsonSerializer& Default();
  // Writes like Default, but enumerations by name, for bodies of HTTP requests.
  static JsonSerializer& HttpWriter();

  // Adds converters to Default. Whatever is read before that is read without them.
  static void AddConvertersToDefaults(const JsonSerializer::Converters& converters);
};

// Writes a list of texts as a list of numbers, for one field: d.Field<&T::ids>({.converter = &...::Instance()}).
class VSLCollectionStringToIntConverter : public JsonConverter {
 public:
  static const VSLCollectionStringToIntConverter& Instance();
  bool CanConvert(const ValueType& type) const override { return type.type == typeid(std::vector<std::string>); }
  bool CanRead() const override { return false; }
  Json Write(const ValueType& type, const void* value, const JsonSerializer& serializer) const override;
};

}  // namespace Vostrel
