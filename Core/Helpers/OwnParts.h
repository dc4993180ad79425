#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Scene/Node.h"

namespace Vostrel {

// The component that a template named or, failing that, the one on the component's own node. May be null.
template <class T>
T* NamedOrOwn(const Ref<T>& named, const Component& component) {
  if (named) return named.Get();
  if constexpr (std::is_same_v<T, Node>) return &component.GetNode();
  else return component.GetNode().Get<T>();
}

}  // namespace Vostrel
