/*
 * Gives an avatar a random colour from its list when it starts, and moves it under a given parent
 * on request.
 */
#include "Features/Table/AvatarController.h"

#include "Core/Helpers/Random.h"
#include "Engine/UI/Graphic.h"

namespace Vostrel {
namespace {

const Registered<AvatarController> registeredAvatar;

}  // namespace

void AvatarController::Describe(Description<AvatarController>& d) { d.Base<Component>().Fields<&AvatarController::id>(); }

void AvatarController::OnStart() {
  if (auto* picture = GetNode().Get<Graphic>()) picture->color = VSLCollectionsExtensions::GetRandom(avatarColors);
}

void AvatarController::SetAvatarPosition(std::int32_t pos, Node& parent) {
  id = pos;
  auto& node = GetNode();
  // The resets below wipe out whatever placement it had, so it ends at the parent's origin,
  // unscaled and unturned.
  node.SetParent(&parent, Keep::LocalPlacement);
  node.SetLocalPosition({});
  node.SetScale({1, 1, 1});
  node.SetRotation({});
}

}  // namespace Vostrel
