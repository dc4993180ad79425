#pragma once

#include <string>
#include <string_view>

namespace Engine {

namespace Detail {
template <class T>
constexpr std::string_view RawTypeName() {
  constexpr std::string_view function = __PRETTY_FUNCTION__;
  constexpr auto start = function.find("T = ") + 4;
  constexpr auto end = function.find_first_of(";]", start);
  return function.substr(start, end - start);
}
std::string Dotted(std::string_view cppName);
}  // namespace Detail

// The name without its namespaces: "VSLPopupService".
template <class T>
constexpr std::string_view ShortTypeName() {
  constexpr auto raw = Detail::RawTypeName<T>();
  constexpr auto head = raw.substr(0, raw.find('<'));
  constexpr auto colon = head.rfind(':');
  return colon == std::string_view::npos ? raw : raw.substr(colon + 1);
}

// The name with its namespaces, joined by dots: "Vostrel.IVSLPopupService".
template <class T>
std::string FullTypeName() {
  return Detail::Dotted(Detail::RawTypeName<T>());
}

}  // namespace Engine
