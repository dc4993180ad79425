#pragma once

#include <cstring>
#include <optional>

#include "Engine/Base/Describe.h"

namespace Engine {

namespace Detail {
template <class V>
struct BoxedAs {
  using Type = V;
};
template <class V>
  requires(std::is_integral_v<V> && !std::is_same_v<V, bool> && !std::is_same_v<V, char>)
struct BoxedAs<V> {
  using Wide = std::conditional_t<std::is_signed_v<V>, std::int64_t, std::uint64_t>;
  using Narrow = std::conditional_t<std::is_signed_v<V>, std::int32_t, std::uint32_t>;
  using Type = std::conditional_t<sizeof(V) == 8, Wide, std::conditional_t<sizeof(V) == 4, Narrow, std::int32_t>>;
};
template <class V>
constexpr bool IsOptional = false;
template <class V>
constexpr bool IsOptional<std::optional<V>> = true;
}  // namespace Detail

// One value of any type, or none, which knows its type: an argument of a text, a parameter of a request or of an
// analytics event. It never changes; copies share what is large.
class Boxed {
 public:
  Boxed() = default;
  Boxed(std::nullptr_t) {}
  Boxed(const char* text) {
    if (text) Hold(std::string(text));
  }
  Boxed(std::string_view text) { Hold(std::string(text)); }
  template <class V>
    requires(!std::same_as<std::remove_cvref_t<V>, Boxed> && !std::convertible_to<V, std::string_view>)
  Boxed(V&& value) {
    using Plain = std::remove_cvref_t<V>;
    if constexpr (Detail::IsOptional<Plain>) {
      if (value) *this = Boxed(*std::forward<V>(value));
    } else if constexpr (std::is_same_v<Plain, char>) Hold(std::string(1, value));
    else Hold(static_cast<typename Detail::BoxedAs<Plain>::Type>(std::forward<V>(value)));
  }

  // The value's type; null for none.
  const ValueType* Type() const { return _type; }
  const void* Data() const { return _large ? _large.get() : _small; }

  // None also stands for an empty holder and for a reference to something that is gone.
  bool IsNone() const;
  template <class V>
  const V* As() const {
    return _type && _type->type == typeid(V) ? static_cast<const V*>(Data()) : nullptr;
  }
  // The value as an integer if it is a whole number or enumeration; as a decimal if it is any number.
  std::optional<std::int64_t> Integer() const;
  std::optional<double> Number() const;

  // The text of the value alone, in the form that a placeholder asks for: "N0", "0.##"; see Format.h.
  std::string ToString(std::string_view format = {}) const;

 private:
  template <class V>
  void Hold(V value) {
    _type = &ValueTypeOf<V>();
    if constexpr (std::is_trivially_copyable_v<V> && sizeof(V) <= sizeof _small) {
      std::memcpy(_small, &value, sizeof value);
    } else {
      _large = std::make_shared<const V>(std::move(value));
    }
  }

  const ValueType* _type = nullptr;
  alignas(8) std::byte _small[8]{};
  std::shared_ptr<const void> _large;
};

}  // namespace Engine
