#pragma once

#include "Engine/Kits/StandIn.h"

namespace Engine {

// Plays the others of a video call. They come one after another; now and then somebody turns his microphone or camera
// off, or drops out for a moment. The player's own face comes and goes, too. `users` has the numbers of those who take part in every call.
void PractiseVideoCalls(StandIn& kits, const Json& users);

}  // namespace Engine
