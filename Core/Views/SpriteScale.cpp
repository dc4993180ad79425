/*
 * Rescales the node on each update from the scale it had at the start, so the factors do not pile
 * up.
 */
#include "Core/Views/SpriteScale.h"

namespace Vostrel {
namespace {

const Registered<SpriteScale> registered;

}  // namespace

FIELDS_OF(Component, SpriteScale, &T::designScreen)

void SpriteScale::OnStart() { _designScale = GetNode().Scale(); }

void SpriteScale::OnUpdate() {
  const auto screen = World::ScreenSize();
  const float designWidth = screen.y * designScreen.x / designScreen.y;
  // With a design of 1080x1920 and a screen of 1080x2400, designWidth is 1350, so a design scale
  // of 1 becomes 0.8.
  const float scale = _designScale.x * screen.x / designWidth;
  // Height keeps its difference from width, not its ratio: a design scale of (1, 1.5) becomes
  // (0.8, 1.3).
  GetNode().SetScale({scale, scale + _designScale.y - _designScale.x, 1});
}

}  // namespace Vostrel
