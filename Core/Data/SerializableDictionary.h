#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Data/OrderedMap.h"

namespace Vostrel {

// A map for settings and JSON. One whose keys may be listed twice is a UDictionary.
template <class K, class V>
using SerializableDictionary = OrderedMap<K, V>;

}  // namespace Vostrel
