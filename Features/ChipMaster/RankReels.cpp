/*
 * Shows a rank on a row of reels, one digit each, and rolls them to another rank. At rest only the
 * first line of each strip has text; Roll fills all the lines, moves the strips, and ends in Show,
 * which puts them back to rest.
 */
#include "Features/ChipMaster/RankReels.h"

#include "Core/Helpers/Numbers.h"

namespace Vostrel {
namespace {

const Registered<RankReels> registered;

// Whether that digit is a zero before the number, which isn't shown.
bool IsBefore(std::span<const std::int32_t> digits, std::size_t place) {
  // In 0 0 7 the first two places count as before the number; in 1 0 5 the zero doesn't, as a 1
  // precedes it.
  return std::ranges::all_of(digits.first(place + 1), [](std::int32_t digit) { return digit == 0; });
}

}  // namespace

FIELDS_OF(Component, RankReels, &T::reels, &T::lines, &T::seconds)

void RankReels::OnCreated() {
  for (const auto& reel : reels) {
    Node& strip = reel->Child(0);
    while (static_cast<std::int32_t>(strip.ChildCount()) < lines) strip.Child(0).Copy(&strip);
  }
}

std::vector<std::int32_t> RankReels::DigitsOf(std::int32_t rank) {
  auto digits = VSLGeneralUtils::GetIntArray(rank);
  if (reels.empty()) return {};
  // New reels are copies of the first and go to its left, their strips already filled with lines.
  // They are never removed: a shorter rank gets leading zeros, whose reels Show hides.
  while (digits.size() > reels.size()) {
    Node& reel = reels.front()->Copy(reels.front()->Parent());
    reel.SetAsFirstSibling();
    reels.insert(reels.begin(), &reel);
  }
  digits.insert(digits.begin(), reels.size() - digits.size(), 0);
  return digits;
}

Text& RankReels::Line(std::size_t reel, std::size_t line) const { return *reels[reel]->Child(0).Child(line).Get<Text>(); }

void RankReels::Show(std::int32_t rank) {
  // A roll still under way would go on moving the strips, and would show its own rank at the end.
  _rolling.Kill();
  const auto digits = DigitsOf(rank);
  GetNode().SetActive(rank > 0 && !digits.empty());
  for (std::size_t reel = 0; reel < digits.size(); ++reel) {
    reels[reel]->SetActive(!IsBefore(digits, reel));
    reels[reel]->Child(0).SetAnchoredPosition({});
    for (std::int32_t line = 0; line < lines; ++line) Line(reel, line).text = line == 0 ? std::to_string(digits[reel]) : "";
  }
}

void RankReels::Roll(std::int32_t from, std::int32_t to) {
  // Rank 0 means none, so there is nothing to roll from or to.
  if (from <= 0 || to <= 0 || from == to || !IsActiveAndEnabled()) return Show(to);
  // Also makes the missing reels, so that both lists of digits below have the same length.
  Show(std::max(from, to));  // as many digits as the longer one has
  const auto first = DigitsOf(from), last = DigitsOf(to);
  // From 12 to 9 is a rise: the lines hang below each other and the strip moves up. For a fall
  // both are reversed.
  const float direction = to < from ? 1 : -1;
  const auto rolling = Sequence::New();
  for (std::size_t reel = 0; reel < reels.size(); ++reel) {
    const float height = reels[reel]->Size().y;
    for (std::int32_t line = 0; line < lines; ++line) {
      const auto digit = line == 0 ? first[reel] : (last[reel] + 10 - (lines - 1 - line)) % 10;
      const bool isBefore = (line == 0 && IsBefore(first, reel)) || (line == lines - 1 && IsBefore(last, reel));
      auto& text = Line(reel, line);
      text.text = isBefore ? "" : std::to_string(digit);
      text.GetNode().SetAnchoredPosition({0, -direction * height * static_cast<float>(line)});
    }
    const float way = direction * height * static_cast<float>(lines - 1);
    // The reels stop from left to right. Of three reels at 0.9 seconds, the first takes 0.72, the
    // second 0.81 and the last the full time.
    const float length = seconds * (0.7f + 0.3f * static_cast<float>(reel + 1) / static_cast<float>(reels.size()));
    rolling.Insert(0, Tween::MoveY(reels[reel]->Child(0), way, length).Ease(Ease::OutCubic));
  }
  _rolling = rolling;
  _rolling.OnComplete(this, [this, to] { Show(to); });
}

}  // namespace Vostrel
