/*
 * Reads keys, curves and single values from text and evaluates keys at a time. Parse splits the
 * text at white space into items and each item at colons, and ParseNumbers reads the value between
 * them. Curves are read through the same parser, with the second number of a value taken as the
 * slope. At relies on the order by time that Parse enforces.
 */
#include "Engine/Animation/Keys.h"

#include <algorithm>
#include <charconv>
#include <stdexcept>
#include <string>

#include "Engine/Assets/Values.h"

namespace Engine {
namespace {

const TextForm<Keys> keysForm([](std::string_view text, Keys& keys) {
  keys = Keys::Parse(text);
  return true;
});
// "0:0 1:1" begins and ends level; slopes follow the value: "0:0,2 1:1".
const TextForm<AnimationCurve> curveForm([](std::string_view text, AnimationCurve& curve) {
  const Keys keys = Keys::Parse(text);
  curve.keys.clear();
  for (const auto& [time, value, ease] : keys.List()) {
    // ParseNumbers zeroes the parts that aren't written, so a key without a slope is level.
    const auto slope = static_cast<float>(value[1]);
    curve.keys.push_back({time, static_cast<float>(value[0]), slope, slope});
  }
  return !curve.keys.empty();
});

template <class T>
bool Read(std::string_view text, T& number, int base = 10) {
  std::from_chars_result result;
  if constexpr (std::is_integral_v<T>) result = std::from_chars(text.data(), text.data() + text.size(), number, base);
  else result = std::from_chars(text.data(), text.data() + text.size(), number);
  // The whole text has to be used up, so "1.5x" fails instead of reading as 1.5.
  return !text.empty() && result.ec == std::errc() && result.ptr == text.data() + text.size();
}

// Cuts off what lies before the next separator.
std::string_view Take(std::string_view& text, std::string_view separators) {
  // Without a separator the whole rest is taken and text ends up empty, which is what ends the
  // loops of the callers.
  const auto end = std::min(text.find_first_of(separators), text.size());
  const auto taken = text.substr(0, end);
  text.remove_prefix(std::min(end + 1, text.size()));
  return taken;
}

}  // namespace

int ParseNumbers(std::string_view text, Numbers& parts) {
  parts = {};
  if (text == "true" || text == "false") {
    parts[0] = text == "true";
    return 1;
  }
  if (text.starts_with('#')) {
    text.remove_prefix(1);
    if (text.size() != 6 && text.size() != 8) return 0;
    // Six digits leave the alpha at 1, eight overwrite it: "#ffcc00" gives 1, 0.8, 0, 1.
    parts[3] = 1;
    for (std::size_t i = 0; i * 2 < text.size(); ++i) {
      unsigned part = 0;
      if (!Read(text.substr(i * 2, 2), part, 16)) return 0;
      parts[i] = part / 255.0;
    }
    return 4;
  }
  int count = 0;
  while (!text.empty()) {
    // A fifth part makes the text invalid. After a failure, parts may already be partly filled.
    if (count == 4 || !Read(Take(text, ","), parts[static_cast<std::size_t>(count++)])) return 0;
  }
  return count;
}

Keys Keys::Parse(std::string_view text, Ease ease, int spread) {
  Keys keys;
  while (!text.empty()) {
    std::string_view item = Take(text, " \n\t");
    if (item.empty()) continue;
    const std::string whole(item);
    Key key{0, {}, ease};
    if (!Read(Take(item, ":"), key.time)) throw std::runtime_error("Bad time of key " + whole);
    const int count = ParseNumbers(Take(item, ":"), key.value);
    if (count == 0) throw std::runtime_error("Bad value of key " + whole);
    // With a spread of 3, "0:2" becomes 2, 2, 2, 0. The spread must not exceed the four parts.
    if (count == 1) std::fill_n(key.value.begin(), spread, key.value[0]);
    if (!item.empty()) {
      const auto own = EnumFrom<Ease>(item);
      if (!own) throw std::runtime_error("Unknown ease of key " + whole);
      key.ease = *own;
    }
    // Equal times are allowed and make a jump: "0:0 1:0 1:5" is 5 from 1 on. Length() is 0 before
    // the first key, so that one can't be negative.
    if (key.time < keys.Length()) throw std::runtime_error("Key " + whole + " is earlier than the one before");
    keys._keys.push_back(key);
  }
  return keys;
}

Numbers Keys::At(float time) const {
  if (_keys.empty()) return {};
  const auto next = std::ranges::upper_bound(_keys, time, {}, &Key::time);
  if (next == _keys.begin()) return next->value;
  if (next == _keys.end()) return _keys.back().value;
  const Key& last = next[-1];
  return Mix(last.value, next->value, Eased(next->ease, (time - last.time) / (next->time - last.time)));
}

}  // namespace Engine
