/*
 * Runs one frame in a fixed order, from handed-over results through input, updates and routines to
 * drawing, and works out when the next frame begins.
 */
#include "Engine/Loop/Frame.h"

#include <algorithm>

#include "Engine/Animation/Animator.h"
#include "Engine/Animation/Tween.h"
#include "Engine/Input/Input.h"
#include "Engine/Loop/Clock.h"
#include "Engine/Loop/MainThread.h"
#include "Engine/Loop/Routine.h"
#include "Engine/Render/Screen.h"
#include "Engine/Scene/Node.h"
#include "Engine/UI/Layout.h"

namespace Engine {

double FramePacer::NextStart(double now, double rate, bool keepsStep) {
  constexpr double kGuard = 0.9;
  const double length = 1 / rate;
  // At 50 frames a second a step lasts 0.02 s. A kept step is due 0.018 s after the last start;
  // otherwise it is due 0.02 s after the last due time, so small delays don't add up.
  _due = keepsStep ? _started + kGuard * length : _due + length;
  // One late frame is made up for, a longer pause isn't.
  if (_due < now - length) _due = now;
  return _started = std::max(now, _due);
}

void RunFrame(double elapsed) {
  Clock::Advance(elapsed);
  RunPosted();
  World::Start();
  Input::Dispatch();
  World::Start();  // starts the components that the touches created
  World::Update();
  Routines::Run(Phase::Physics);
  Routines::Run(Phase::Frame);
  Tween::RunAll();
  AnimatedComponent::RunAll();
  World::LateUpdate();
  Layouts::Run();
  Screen::Draw();
  Routines::Run(Phase::EndOfFrame);
  World::RemoveDestroyed();
  Screen::Present();
}

}  // namespace Engine
