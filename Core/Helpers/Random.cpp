/*
 * Draws random numbers and texts from the system's random device: NewGuid directly, the others
 * through one generator that is seeded on first use.
 */
#include "Core/Helpers/Random.h"

namespace Vostrel {

std::mt19937& VSLGeneralUtils::RandomGenerator() {
  static std::mt19937 generator{std::random_device()()};
  return generator;
}

std::int32_t VSLGeneralUtils::GetRandom(std::int32_t min, std::int32_t max) {
  if (min > max) throw std::out_of_range("The lowest random number is above the highest");
  // The distribution includes both of its ends, hence max - 1. Equal bounds would turn its range
  // upside down, so they are answered first.
  return min == max ? min : std::uniform_int_distribution(min, max - 1)(RandomGenerator());
}

std::string VSLGeneralUtils::GetRandomAlphaNumericString(std::size_t length) {
  constexpr std::string_view alphabet = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789";
  std::string text(length, ' ');
  for (char& c : text) c = alphabet[GetRandom(0, alphabet.size())];
  return text;
}

std::string VSLGeneralUtils::NewGuid() {
  std::random_device random;
  std::string text = "xxxxxxxx-xxxx-4xxx-yxxx-xxxxxxxxxxxx";
  for (char& c : text) {
    const unsigned digit = random() % 16;
    if (c == 'x') c = "0123456789abcdef"[digit];
    // This digit, from 8 to b, and the fixed 4 mark a random UUID of version 4.
    if (c == 'y') c = "89ab"[digit % 4];
  }
  return text;
}

}  // namespace Vostrel
