#pragma once

#include <string_view>
#include <vector>

#include "Engine/Animation/Ease.h"
#include "Engine/Animation/Numbers.h"

namespace Engine {

// Numbers, vectors and colours: "1.5", "0,80", "#ffcc00", "#ffcc0080", "true". The count of parts, 0 for a text
// that is none of these.
int ParseNumbers(std::string_view text, Numbers& parts);

// A value that changes over time, written as "time:value" keys: "0:0 0.2:1.1:OutCubic 0.3:1". The ease leads to its
// key from the one before.
class Keys {
 public:
  struct Key {
    float time = 0;
    Numbers value{};
    Ease ease = Ease::Linear;
  };

  Keys() = default;
  explicit Keys(std::vector<Key> keys) : _keys(std::move(keys)) {}
  // Throws what is wrong with the text. A single number stands for `spread` equal parts.
  static Keys Parse(std::string_view text, Ease ease = Ease::Linear, int spread = 1);

  bool IsEmpty() const { return _keys.empty(); }
  const std::vector<Key>& List() const { return _keys; }
  float Length() const { return _keys.empty() ? 0 : _keys.back().time; }
  Numbers At(float time) const;

 private:
  std::vector<Key> _keys;
};

}  // namespace Engine
