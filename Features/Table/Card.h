#pragma once

#include "Core/Base/Vostrel.h"

namespace Vostrel {

enum class Suit : std::int32_t { Hearts, Diamonds, Spades, Clubs };
inline auto Members(Suit) {
  using enum Suit;
  return Enumerate<Hearts, Diamonds, Spades, Clubs>();
}

enum class Face : std::int32_t { _2 = 2, _3, _4, _5, _6, _7, _8, _9, _10, Jack, Queen, King, Ace };
inline auto Members(Face) {
  using enum Face;
  return Enumerate<_2, _3, _4, _5, _6, _7, _8, _9, _10, Jack, Queen, King, Ace>();
}

struct Card {
  Suit m_suit = Suit::Diamonds;
  Face m_face = Face::Ace;

  Card() = default;
  Card(Suit suit, Face face) : m_suit(suit), m_face(face) {}
  // Reads a code like "10H" or "qs". A missing face counts as an ace, a missing suit as diamonds.
  explicit Card(std::string_view text);

  std::string StrFace() const;         // "10", "Q"
  std::string_view StrSuit() const;    // "H"
  std::string_view AsciiSuit() const;  // "♥"
  std::string ToString() const;        // "10H"

  friend bool operator==(const Card&, const Card&) = default;
  static void Describe(Description<Card>& d);
};

}  // namespace Vostrel
