#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Scene/Component.h"

namespace Vostrel {

// Shows a part of the scene. Base cameras fill the screen; overlay cameras are drawn on top of those whose stack they
// are in.
class EngineCamera : public Component {
 public:
  enum class Type : std::int32_t { Base, Overlay };
  friend auto Members(Type) { return Enumerate<Type::Base, Type::Overlay>(); }

  static void Describe(Description<EngineCamera>& d) { d.Base<Component>().Fields<&EngineCamera::type>(); }

  Type type = Type::Base;
  std::vector<Ref<EngineCamera>> stack;
};

}  // namespace Vostrel
