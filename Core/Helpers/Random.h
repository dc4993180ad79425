#pragma once

#include <random>

#include "Core/Base/Vostrel.h"

// Chance for what the player sees; the server decides what he wins.
namespace Vostrel {

namespace VSLGeneralUtils {

// The shared generator, seeded differently each time the program runs.
std::mt19937& RandomGenerator();

// A random number from min up to but not including max; min when both are equal.
std::int32_t GetRandom(std::int32_t min, std::int32_t max);
std::string GetRandomAlphaNumericString(std::size_t length);
// "0f8fad5b-d9cb-469f-a165-70867728950e"
std::string NewGuid();

template <class List>
void Shuffle(std::mt19937& generator, List& list) {
  std::ranges::shuffle(list, generator);
}
template <class List>
void ShuffleList(List& list, std::mt19937& generator) {
  std::ranges::shuffle(list, generator);
}

}  // namespace VSLGeneralUtils

namespace VSLCollectionsExtensions {

template <class List>
const auto& GetRandom(const List& list) {
  if (std::ranges::empty(list)) throw std::out_of_range("There is nothing to choose from");
  return list[VSLGeneralUtils::GetRandom(0, static_cast<std::int32_t>(std::ranges::size(list)))];
}

// A random element that isn't among the exceptions; any element when all are. A default value when the list is empty.
template <class List>
std::ranges::range_value_t<List> GetRandom(const List& list, const List& exceptions) {
  std::vector<std::ranges::range_value_t<List>> allowed;
  std::ranges::copy_if(list, std::back_inserter(allowed),
                       [&](const auto& item) { return std::ranges::find(exceptions, item) == std::ranges::end(exceptions); });
  if (!allowed.empty()) return GetRandom(allowed);
  return std::ranges::empty(list) ? std::ranges::range_value_t<List>() : GetRandom(list);
}

}  // namespace VSLCollectionsExtensions

}  // namespace Vostrel
