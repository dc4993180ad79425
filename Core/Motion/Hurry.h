#pragma once

#include "Engine/Loop/Clock.h"

namespace Vostrel {

// While it lives, a show that the player has seen before runs faster. A tap makes one:  if (!_hurry) _hurry.emplace();
struct Hurry {
  Hurry() { Engine::Clock::SetScale(3); }
  ~Hurry() { Engine::Clock::SetScale(1); }
  Hurry(const Hurry&) = delete;
  Hurry& operator=(const Hurry&) = delete;
};

}  // namespace Vostrel
