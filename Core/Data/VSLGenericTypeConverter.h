#pragma once

#include "Core/Base/VSLLogger.h"
#include "Engine/Data/Serializer.h"

namespace Vostrel {

// Reads records whose class depends on a member "type". It serves every std::shared_ptr to a T or a class derived from
// it; the classes are registered.
template <class T>
class VSLGenericTypeConverter : public JsonConverter {
 public:
  bool CanConvert(const ValueType& type) const override {
    const auto* shared = SharedClass(type);
    return shared && shared->Is(TypeOf<T>());
  }
  bool CanWrite() const override { return false; }

  bool Read(const Json& token, const ValueType& type, void* value, const JsonSerializer& serializer) const override {
    if (token.is_null()) return false;
    if (!token.is_object()) throw JsonError::Misfit("Unexpected token type: " + std::string(TokenName(token)));
    const auto& object = token.get_object();
    const auto* key = object.if_contains(GetTypeKey());
    if (!key) {
      VSLLogger::LogException("VSLBaseItemConverter ReadJson type is null, jObject: " + JsonText(token));
      return false;
    }
    const std::string name = key->is_string() ? std::string(key->get_string()) : JsonText(*key);
    const std::shared_ptr<T> instance = CreateInstanceByType(name);
    if (!instance) {
      VSLLogger::LogException("VSLBaseItemConverter ReadJson instanceType is null, type: " + name);
      return false;
    }
    serializer.Fill(object, *instance);
    PopulateExtraData(object, *instance, serializer);
    return Share(type, value, instance);
  }

 protected:
  virtual std::string_view GetTypeKey() const { return "type"; }
  // A new, empty record of the class that the text stands for; none for an unknown one.
  virtual std::shared_ptr<T> CreateInstanceByType(const std::string& type) const = 0;

  // Fills the field ExtraData of the record's own class, if it has one. Extra data that doesn't fit is reported and
  // spoils nothing else.
  virtual void PopulateExtraData(const JsonObject& object, T& instance, const JsonSerializer& serializer) const {
    const auto* extra = object.if_contains("extra_data");
    if (!extra) return;
    auto [type, record] = WholeOf(TypeOf<T>(), &instance);
    const auto* field = type->FindField("ExtraData", record);
    if (field) Guarded([&] { serializer.ReadJson(*extra, *field->type, field->In(record)); });
  }
};

}  // namespace Vostrel
