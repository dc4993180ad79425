#pragma once

#include "Core/Data/VSLProfileData.h"
#include "Engine/Loop/Task.h"

namespace Vostrel {

// The name and picture of somebody in the ranking; none when they don't come. Those that aren't known yet are asked for one
// after the other.
Task<std::shared_ptr<VSLProfileData>> FetchProfileData(std::string playerId);
// Whether the avatar is a social network's picture; otherwise it is the number of a built-in one.
inline bool HasOwnPicture(const VSLProfileData& player) { return player.avatar.size() > 2; }

}  // namespace Vostrel
