#pragma once

#include <unordered_map>

#include "Engine/Base/Describe.h"

namespace Engine {

// References inside a copy that are to point at copies too: from the old object to the new one.
using CopiedObjects = std::unordered_map<const Object*, Object*>;

// Copies what the descriptions list, also what is held by shared pointers, each in its own class.
void DeepCopy(const ValueType& type, void* to, const void* from, const CopiedObjects& objects = {});
void DeepCopyFields(const TypeInfo& type, void* to, const void* from, const CopiedObjects& objects = {});

template <class T>
T DeepCopy(const T& value) {
  T copy{};
  DeepCopy(ValueTypeOf<T>(), &copy, &value);
  return copy;
}

// Whether both are of one class and hold the same data, as JSON would show it.
bool SameData(const ValueType& type, const void* a, const void* b);

template <class T>
bool SameData(const T& a, const T& b) {
  return SameData(ValueTypeOf<T>(), &a, &b);
}

}  // namespace Engine
