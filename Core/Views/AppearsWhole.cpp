/*
 * Hides a Group at its start while textures are still coming, and fades it in when none are left.
 */
#include "Core/Views/AppearsWhole.h"

#include "Engine/Animation/Tween.h"
#include "Engine/Render/Texture.h"
#include "Engine/UI/Canvas.h"

namespace Vostrel {
namespace {

const Registered<AppearsWhole> registered;

constexpr float kAppearing = 0.15f;

}  // namespace

void AppearsWhole::Describe(Description<AppearsWhole>& d) { d.Base<Component>(); }

void AppearsWhole::OnStart() {
  // With nothing to wait for, the Group is left as it is and does not fade.
  if (!TexturesAreComing()) return;
  GetNode().Get<Group>()->alpha = 0;
  StartRoutine(Appear());
}

Routine AppearsWhole::Appear() {
  while (TexturesAreComing()) co_await NextFrame();
  Tween::Fade(*GetNode().Get<Group>(), 1, kAppearing);
}

}  // namespace Vostrel
