#pragma once

#include <numeric>
#include <set>

#include "Core/Base/Vostrel.h"
#include "Engine/Data/Boxed.h"

namespace Vostrel {

namespace VSLCollectionsExtensions {

template <class List>
bool IsOutOfBounds(const List& list, std::int64_t index) {
  return index < 0 || index >= std::ssize(list);
}
template <class Map>
std::vector<typename Map::key_type> ToKeysArray(const Map& map) {
  std::vector<typename Map::key_type> keys;
  for (const auto& [key, value] : map) keys.push_back(key);
  return keys;
}

}  // namespace VSLCollectionsExtensions

namespace VSLGeneralUtils {

// Copies all pairs, replacing the values of keys that are there already.
template <class Map>
void AddAllKVPSafelyFrom(Map& to, const Map& from) {
  for (const auto& [key, value] : from) to.insert_or_assign(key, value);
}

}  // namespace VSLGeneralUtils

namespace VSLGeneralExtensions {

// The first element of each key, in order.
template <class List, class KeyOf>
std::vector<std::ranges::range_value_t<List>> DistinctBy(const List& source, const KeyOf& keyOf) {
  std::set<std::decay_t<std::invoke_result_t<KeyOf, std::ranges::range_reference_t<const List>>>> seen;
  std::vector<std::ranges::range_value_t<List>> distinct;
  std::ranges::copy_if(source, std::back_inserter(distinct),
                       [&](const auto& item) { return seen.insert(std::invoke(keyOf, item)).second; });
  return distinct;
}

// The median. Of an even count it is the mean of the middle two, which loses its fraction for whole numbers.
template <class Number>
Number Median(std::vector<Number> numbers) {
  if (numbers.empty()) throw std::out_of_range("There is nothing to take the median of");
  std::ranges::sort(numbers);
  const auto middle = numbers.size() / 2;
  return numbers.size() % 2 ? numbers[middle] : std::midpoint(Number(), numbers[middle - 1] + numbers[middle]);
}

// "a,1, b,2", for logs.
template <class Map>
std::string ToStringCommaSeperated(const Map& map, bool separateLines = false) {
  std::string text;
  for (const auto& [key, value] : map) {
    if (!text.empty()) text += separateLines ? ", \n" : ", ";
    text += Boxed(key).ToString() + "," + Boxed(value).ToString();
  }
  return text.empty() ? "{}" : text;
}

}  // namespace VSLGeneralExtensions

namespace VSLTextsExtensions {

// Gives each setter the text with its index, up to the end of the shorter list.
template <class Setters, class Texts>
void SetTexts(const Setters& setters, const Texts& texts) {
  auto text = std::begin(texts);
  for (const auto& setter : setters) {
    if (text == std::end(texts)) return;
    setter->SetText(Boxed(*text++), false, nullptr);
  }
}

}  // namespace VSLTextsExtensions

}  // namespace Vostrel
