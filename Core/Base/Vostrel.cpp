/*
 * Turns a runtime type into a bare class name, using the raw name when demangling fails.
 */
#include "Core/Base/Vostrel.h"

#include <cxxabi.h>

namespace Vostrel {

std::string ShortNameOf(const std::type_info& type) {
  const std::unique_ptr<char, void (*)(void*)> demangled(abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr), std::free);
  const std::string_view full = demangled ? demangled.get() : type.name();
  // Cutting at '<' first hides any \"::\" in template arguments: A::B<C::D> gives B<C::D>.
  const auto head = full.substr(0, full.find('<'));
  const auto colon = head.rfind("::");
  return std::string(colon == std::string_view::npos ? full : full.substr(colon + 2));
}

}  // namespace Vostrel
