/*
 * Builds the two serializers that the program shares, both starting with the same kinds of
 * converters for booleans and dates. Each serializer is made at its first use and then stays, so
 * converters added later change the very object that callers already hold. A further converter,
 * which writes texts as numbers, is not among them and has to be named by the field that wants it.
 */
#include "Core/Data/VSLJsonParsers.h"

#include "Core/Services/ServerTimeService.h"
#include "Engine/Data/Format.h"

namespace Vostrel {
namespace {

// The server has only 0, 1, "0" and "1" for some of its booleans.
class VSLBooleanConverter : public ConverterOf<bool> {
  bool Read(const Json& token, bool& value, const JsonSerializer&) const override {
    if (token.is_string()) {
      const std::string_view text = token.get_string();
      if (text != "1" && text != "0") throw JsonError::Misfit("The text " + JsonText(token) + " is no boolean");
      value = text == "1";
    } else if (token.is_bool()) {
      value = token.get_bool();
    } else if (token.is_int64() || token.is_uint64()) {
      // Only 1 is true; 0 is false, and so is 2.
      value = token.to_number<double>() == 1;
    } else {
      // Null, a fraction, a list or an object leaves the value as it was.
      return false;
    }
    return true;
  }
  Json Write(const bool& value, const JsonSerializer&) const override { return value; }
};

// The server sends milliseconds and takes seconds.
class VSLUnixDateTimeConverter : public ConverterOf<DateTime> {
  bool Read(const Json& token, DateTime& value, const JsonSerializer&) const override {
    if (!token.is_int64()) throw JsonError::Misfit("Expected integer value.");
    value = ServerTimeService::GetDateTime(token.get_int64());
    return true;
  }
  Json Write(const DateTime& value, const JsonSerializer&) const override { return value.UnixMs() / 1000; }
};

JsonSerializer::Converters OwnConverters() {
  return {std::make_shared<VSLBooleanConverter>(), std::make_shared<VSLUnixDateTimeConverter>()};
}

}  // namespace

JsonSerializer& VSLJsonParsers::Default() {
  static JsonSerializer serializer({}, OwnConverters());
  return serializer;
}

JsonSerializer& VSLJsonParsers::HttpWriter() {
  static JsonSerializer serializer({.enumNames = true}, OwnConverters());
  return serializer;
}

// Both serializers get them, so a type with a converter of its own is handled alike in HTTP bodies
// and elsewhere.
void VSLJsonParsers::AddConvertersToDefaults(const JsonSerializer::Converters& converters) {
  Default().AddConverters(converters);
  HttpWriter().AddConverters(converters);
}

const VSLCollectionStringToIntConverter& VSLCollectionStringToIntConverter::Instance() {
  static const VSLCollectionStringToIntConverter instance;
  return instance;
}

Json VSLCollectionStringToIntConverter::Write(const ValueType&, const void* value, const JsonSerializer&) const {
  JsonArray numbers;
  for (const auto& text : *static_cast<const std::vector<std::string>*>(value)) {
    const auto number = ParseNumber<std::int32_t>(text);
    // A text that is no number becomes null instead of being dropped, so the others keep their
    // places: "7", "x", "9" gives 7, null, 9.
    numbers.push_back(number ? Json(*number) : Json());
  }
  return numbers;
}

}  // namespace Vostrel
