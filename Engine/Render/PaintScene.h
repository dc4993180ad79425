#pragma once

#include "Engine/Render/Painter.h"

namespace Engine {

// Everything visible of the loaded scene, parents first.
void PaintScene(Painter& painter);

}  // namespace Engine
