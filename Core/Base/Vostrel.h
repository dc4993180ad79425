#pragma once

#include <string>
#include <typeinfo>

#include "Engine/Base/Callback.h"
#include "Engine/Base/Describe.h"

namespace Vostrel {

using namespace Engine;

// The class's name without its namespaces, for logs.
std::string ShortNameOf(const std::type_info& type);

// For the FillHooks of a base class: a class without a description of its own counts as its nearest described base,
// so that injection and templates reach the fields of that base.
template <class T>
void DescribeAsBase(TypeInfo& info) {
  if constexpr (requires { &T::Describe; }) {
    [&]<class B>(void (*)(Description<B>&)) {
      if constexpr (!std::is_same_v<B, T>) Description<T>(info).template Base<B>();
    }(&T::Describe);
  }
}

}  // namespace Vostrel
