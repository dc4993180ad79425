#pragma once

#include "Core/Base/Vostrel.h"

namespace Vostrel {

struct VSLItemIDAmountPair {
  std::string ItemID;
  std::int32_t Amount = 0;

  friend bool operator==(const VSLItemIDAmountPair&, const VSLItemIDAmountPair&) = default;
  // Takes away the amount of the same item; another item takes nothing.
  VSLItemIDAmountPair& operator-=(const VSLItemIDAmountPair& other) {
    if (other.ItemID == ItemID) Amount -= other.Amount;
    return *this;
  }

  static void Describe(Description<VSLItemIDAmountPair>& d);
};

}  // namespace Vostrel
