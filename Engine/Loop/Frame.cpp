#include "Engine/Loop/Frame.h"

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

void RunFrame(double elapsed) {
  Clock::Advance(elapsed);
  RunPosted();
  World::Start();
  Input::Dispatch();
  World::Start();  // what the touches brought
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
