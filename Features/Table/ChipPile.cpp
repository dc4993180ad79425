/*
 * Turns the amount written on a label into heaps of chip sprites. When the text changes it is
 * parsed into a number and broken into chips; those that match the chips already lying there,
 * counted from the first, stay, and the rest are replaced. A chip's age alone tells the drawing
 * how far it has fallen and whether it can be seen.
 */
#include "Features/Table/ChipPile.h"

#include "App/SoundsManager.h"
#include "Engine/Assets/Assets.h"
#include "Engine/Loop/Clock.h"
#include "Engine/Render/Painter.h"

namespace Vostrel {
namespace {

const Registered<ChipPile> registered;

struct ChipValue {
  std::int64_t worth;
  std::string_view name;
};
// Must stay in falling order, as chips are taken from the top down.
constexpr ChipValue _values[] = {{100'000'000, "100M"},
                                 {10'000'000, "10M"},
                                 {1'000'000, "1M"},
                                 {500'000, "500K"},
                                 {100'000, "100K"},
                                 {50'000, "50K"},
                                 {25'000, "25K"},
                                 {10'000, "10K"},
                                 {5'000, "5K"},
                                 {1'000, "1K"},
                                 {500, "500"},
                                 {100, "100"},
                                 {50, "50"},
                                 {25, "25"},
                                 {10, "10"},
                                 {5, "5"},
                                 {1, "1"}};

constexpr std::size_t _heapHeight = 5;
constexpr float _chipStep = 15.f / 96, _heapDistance = 0.72f;  // of a chip's width
constexpr float _fallDuration = 0.16f, _fallDelay = 0.045f, _fallHeight = 0.9f;

}  // namespace

// Greedy: 1,200 gives 1K, 100, 100. What is left once `most` chips are taken is dropped, and zero
// or less gives no chips.
std::vector<std::string_view> ChipPile::ChipsFor(std::int64_t amount, std::size_t most) {
  std::vector<std::string_view> chips;
  for (const auto& [worth, name] : _values) {
    for (; amount >= worth && chips.size() < most; amount -= worth) chips.push_back(name);
  }
  return chips;
}

// Reads "$1.2K" as 1, then 1.2, then 1,200 at the K; signs and commas are skipped. The cap keeps
// the result within 64 bits.
std::int64_t ChipPile::AmountOf(std::string_view text) {
  double amount = 0, place = 0;
  for (const char c : text) {
    if (c >= '0' && c <= '9') {
      amount = place > 0 ? amount + (c - '0') * place : amount * 10 + (c - '0');
      place /= 10;
    }
    if (c == '.') place = 0.1;
    if (c == 'K') amount *= 1e3;
    if (c == 'M') amount *= 1e6;
    if (c == 'B') amount *= 1e9;
  }
  return std::llround(std::min(amount, 1e18));
}

// The next chips to lie here fall as well, also if they are as many.
void ChipPile::OnDisabled() {
  _text.clear();
  _chips.clear();
}

void ChipPile::OnUpdate() {
  // Ages grow before the early return, or chips would hang in the air while the text stays the
  // same.
  for (auto& chip : _chips) chip.age += Clock::Delta();
  if (!label || label->text == _text) return;
  _text = label->text;
  const auto wanted = ChipsFor(AmountOf(_text), static_cast<std::size_t>(std::max(most, 0)));
  std::size_t same = 0;
  while (same < std::min(wanted.size(), _chips.size()) && wanted[same] == _chips[same].value) ++same;
  _chips.resize(same);
  if (same < wanted.size() && !sound.empty()) SoundsManager::Instance()->PlayOneSound(sound);
  for (auto i = same; i < wanted.size(); ++i) {
    // A negative age delays the fall: the third new chip starts at -0.09 seconds.
    _chips.push_back(
        {wanted[i], Ref<Sprite>(Assets::Load<Sprite>("table/pile_" + std::string(wanted[i]))), -_fallDelay * static_cast<float>(i - same)});
  }
}

void ChipPile::Draw(Painter& painter) {
  const Rect area = GetNode().GetRect();
  const auto heaps = (_chips.size() + _heapHeight - 1) / _heapHeight;
  // Heaps overlap: in a node 172 wide, two heaps give chips of 100, the second beginning at 72.
  const float width = heaps > 1 ? area.width / (1 + _heapDistance * static_cast<float>(heaps - 1)) : area.width;
  for (std::size_t i = 0; i < _chips.size(); ++i) {
    const auto& chip = _chips[i];
    if (chip.age < 0 || !chip.sprite) continue;
    const float part = std::min(chip.age / _fallDuration, 1.f);
    const float above = (1 - part * part) * _fallHeight + _chipStep * static_cast<float>(i % _heapHeight);
    const Rect place{area.x + width * _heapDistance * static_cast<float>(i / _heapHeight), area.y + above * width, width, width};
    painter.Draw(*chip.sprite, place, color * Color{1, 1, 1, std::min(1.f, part * 3)});
  }
}

void ChipPile::Describe(Description<ChipPile>& d) { d.Base<Graphic>().Fields<&ChipPile::label, &ChipPile::most, &ChipPile::sound>(); }

}  // namespace Vostrel
