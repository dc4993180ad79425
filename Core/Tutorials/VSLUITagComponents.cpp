/*
 * Components that enter themselves in the user interface tags service when enabled and leave it
 * when disabled. The two derived kinds also offer an animator or a canvas, which they look up on
 * their own node at creation if none was set.
 */
#include "Core/Tutorials/VSLUITagComponents.h"

namespace Vostrel {
namespace {

const Registered<VSLBaseUITagComponent, VSLUIAnimationTag, VSLUIChangeCanvasTagComponent> registered;

}  // namespace

void VSLBaseUITagComponent::OnEnabled() {
  Init();
  if (_userInterfaceTagsService) _userInterfaceTagsService->RegisterTag(*this);
}

// The service finds the entry by the tag's text, so the text must not change between enabling and
// disabling.
void VSLBaseUITagComponent::OnDisabled() {
  if (_userInterfaceTagsService) _userInterfaceTagsService->UnregisterTag(*this);
}

void VSLBaseUITagComponent::Describe(Description<VSLBaseUITagComponent>& d) {
  using T = VSLBaseUITagComponent;
  d.Base<VSLBaseMono>().Implements<IVSLUserInterfaceTag>().Injected<&T::_userInterfaceTagsService>();
  d.Fields<&T::tag>().Optional<&T::taggedObject>();
}

void VSLUIAnimationTag::OnCreated() {
  // TaggedAnimator dereferences this without a check, so it has to be filled before the service
  // can use the tag.
  if (!animator) animator = GetNode().Get<Animator>();
}

void VSLUIAnimationTag::Describe(Description<VSLUIAnimationTag>& d) {
  d.Base<VSLBaseUITagComponent>().Implements<IVSLUserInterfaceTagAnimation>().Optional<&VSLUIAnimationTag::animator>();
}

void VSLUIChangeCanvasTagComponent::OnCreated() {
  if (!canvas) canvas = GetNode().Get<Canvas>();
}

void VSLUIChangeCanvasTagComponent::Describe(Description<VSLUIChangeCanvasTagComponent>& d) {
  d.Base<VSLBaseUITagComponent>().Implements<IVSLUserInterfaceTagChangeCanvas>();
  d.Optional<&VSLUIChangeCanvasTagComponent::canvas>();
}

}  // namespace Vostrel
