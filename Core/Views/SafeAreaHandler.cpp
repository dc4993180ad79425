/*
 * Turns the screen's safe rectangle into anchors for the container, once at creation.
 */
#include "Core/Views/SafeAreaHandler.h"

#include "Engine/Render/Screen.h"

namespace Vostrel {
namespace {

const Registered<SafeAreaHandler> registered;

}  // namespace

FIELDS_OF(Component, SafeAreaHandler, &T::containerToFit)

void SafeAreaHandler::OnCreated() {
  if (!containerToFit) return;
  const auto safe = Screen::SafeArea();
  const auto screen = Screen::PixelSize();
  // With a safe area from y 100 to 1900 on a screen 2000 high, the vertical anchors are 0.05 and
  // 0.95.
  containerToFit->SetAnchors({safe.x / screen.x, safe.y / screen.y}, {safe.Right() / screen.x, safe.Top() / screen.y});
}

}  // namespace Vostrel
