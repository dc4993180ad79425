#pragma once

#include <array>

#include "Core/Base/Vostrel.h"
#include "Engine/Scene/Node.h"

namespace Vostrel {

// A spot of colour where a player's picture will be.
class AvatarController : public Component {
 public:
  static void Describe(Description<AvatarController>& d);

  std::int32_t id = 0;  // the place where it was put

  void SetAvatarPosition(std::int32_t pos, Node& parent);
  void Clear() { Destroy(&GetNode()); }

  void OnStart() override;

 private:
  std::array<Color, 6> avatarColors{
      {{1, 0, 0, 1}, {0, 0, 1, 1}, {0, 1, 1, 1}, {1, 0.921568632f, 0.0156862754f, 1}, {1, 0, 1, 1}, {0, 1, 0, 1}}};
};

}  // namespace Vostrel
