#include "Engine/Loop/Frame.h"

#include "Engine/Loop/Clock.h"
#include "Engine/Loop/MainThread.h"
#include "Engine/Loop/Routine.h"
#include "Engine/Render/Screen.h"
#include "Engine/Scene/Node.h"

namespace Engine {

void RunFrame(double elapsed) {
  Clock::Advance(elapsed);
  RunPosted();
  World::Start();
  World::Update();
  Routines::Run(Phase::Physics);
  Routines::Run(Phase::Frame);
  World::LateUpdate();
  Screen::Draw();
  Routines::Run(Phase::EndOfFrame);
  World::RemoveDestroyed();
  Screen::Present();
}

}  // namespace Engine
