#pragma once

#include "Core/Base/Vostrel.h"

namespace Vostrel::VSLGeneralUtils {

// A null pointer, a reference to something that is gone, an empty holder or a callback without targets.
template <class T>
  requires(std::constructible_from<bool, const T&> && !std::is_arithmetic_v<T>)
bool IsNull(const T& item) {
  if constexpr (std::is_pointer_v<T> && std::derived_from<std::remove_pointer_t<T>, Object>) {
    return !item || item->IsRetired();
  } else {
    return !item;
  }
}

// The guard before work begins: true when something that it needs is missing, and for no items at all.
template <class... T>
bool IsAnyNull(const T&... items) {
  return sizeof...(T) == 0 || (IsNull(items) || ...);
}

}  // namespace Vostrel::VSLGeneralUtils
