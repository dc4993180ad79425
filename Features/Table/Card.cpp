/*
 * Translates playing cards between their text and a suit and face. One table of suits serves both
 * directions, and TextOf supplies the face texts for printing and for reading.
 */
#include "Features/Table/Card.h"

#include <array>

namespace Vostrel {

FIELDS(Card, &T::m_suit, &T::m_face)

namespace {

struct SuitTexts {
  Suit suit;
  std::string_view letter, symbol;
};
constexpr std::array suits{SuitTexts{Suit::Hearts, "H", "♥"}, SuitTexts{Suit::Diamonds, "D", "♦"}, SuitTexts{Suit::Spades, "S", "♠"},
                           SuitTexts{Suit::Clubs, "C", "♣"}};

const SuitTexts& TextsOf(Suit suit) {
  for (const auto& texts : suits) {
    if (texts.suit == suit) return texts;
  }
  // A suit outside the table is shown as spades.
  return suits[2];
}

std::string TextOf(Face face) {
  switch (face) {
    case Face::Jack: return "J";
    case Face::Queen: return "Q";
    case Face::King: return "K";
    case Face::Ace: return "A";
    // Number cards print their own value, as the enum starts at 2; a value outside the range gives
    // an empty text.
    default: return face >= Face::_2 && face <= Face::_10 ? std::to_string(static_cast<int>(face)) : "";
  }
}

}  // namespace

Card::Card(std::string_view text) {
  std::string upper(text);
  for (char& c : upper) c = c >= 'a' && c <= 'z' ? static_cast<char>(c - 'a' + 'A') : c;
  // The letter may stand anywhere in the text, and the first suit of the table that is found wins.
  for (const auto& [suit, letter, symbol] : suits) {
    if (upper.find(letter) == std::string::npos) continue;
    m_suit = suit;
    break;
  }
  for (int face = static_cast<int>(Face::Ace); face >= static_cast<int>(Face::_2); --face) {
    // In "10H" the letters from ace down to jack are missing, so the search stops at "10". If no
    // face matches, the default ace remains.
    if (upper.find(TextOf(static_cast<Face>(face))) == std::string::npos) continue;
    m_face = static_cast<Face>(face);
    break;
  }
}

std::string Card::StrFace() const { return TextOf(m_face); }
std::string_view Card::StrSuit() const { return TextsOf(m_suit).letter; }
std::string_view Card::AsciiSuit() const { return TextsOf(m_suit).symbol; }
std::string Card::ToString() const { return StrFace() + std::string(StrSuit()); }

}  // namespace Vostrel
