/*
 * Describes the fields of the canvas, group and mask components and registers the three types
 * together; the components hold settings and do no work themselves.
 */
#include "Engine/UI/Canvas.h"

#include "Engine/Base/Describe.h"

namespace Engine {

void Canvas::Describe(Description<Canvas>& d) { d.Base<Component>().Fields<&Canvas::ownOrder, &Canvas::order>(); }

void Group::Describe(Description<Group>& d) {
  d.Base<Component>().Fields<&Group::alpha, &Group::interactable, &Group::blocksTouches, &Group::ignoresParentGroups>();
}

void Mask::Describe(Description<Mask>& d) { d.Base<Component>().Fields<&Mask::radius>(); }

const Registered<Canvas, Group, Mask> registered;

}  // namespace Engine
