#pragma once

namespace Vostrel {

// Gets ready what the lobby begins with. Called once the features know their player.
void RunPostLoginSteps();

}  // namespace Vostrel
