/*
 * Keeps the tagged parts of the interface in lists by tag text and applies animation and canvas
 * changes to them. Several parts may share a tag; the Try methods act on the first in its list
 * that offers the needed interface, and return false when none does.
 */
#include "Core/Tutorials/VSLUserInterfaceTagsService.h"

#include "Engine/Animation/Animator.h"
#include "Engine/UI/Canvas.h"

namespace Vostrel {

void VSLUserInterfaceTagsService::Describe(Description<VSLUserInterfaceTagsService>& d) {
  d.Base<VSLBaseService>().Implements<IVSLUserInterfaceTagsService>();
}

void VSLUserInterfaceTagsService::RegisterTag(IVSLUserInterfaceTag& tag) { _uiTags[tag.Tag()].push_back(&tag); }

void VSLUserInterfaceTagsService::UnregisterTag(IVSLUserInterfaceTag& tag) {
  const auto found = _uiTags.find(tag.Tag());
  if (found == _uiTags.end()) return;
  auto& tagged = found->second;
  // Matches by address, so other parts registered under the same tag stay.
  if (const auto own = std::ranges::find(tagged, &tag); own != tagged.end()) tagged.erase(own);
  if (tagged.empty()) _uiTags.erase(found);
}

// The list is returned by value, so parts may register or leave while a caller walks through it.
std::vector<Ref<IVSLUserInterfaceTag>> VSLUserInterfaceTagsService::GetTags(const std::string& tag) const {
  const auto found = _uiTags.find(tag);
  return found == _uiTags.end() ? std::vector<Ref<IVSLUserInterfaceTag>>() : found->second;
}

bool VSLUserInterfaceTagsService::TryTriggerAnimation(const std::string& tag, const std::string& trigger) {
  const auto* found = TryGetTag<IVSLUserInterfaceTagAnimation>(tag);
  if (found) found->TaggedAnimator().SetTrigger(trigger);
  return found;
}

bool VSLUserInterfaceTagsService::TryPlayAnimationClip(const std::string& tag, const std::string& clip) {
  const auto* found = TryGetTag<IVSLUserInterfaceTagAnimation>(tag);
  if (!found) return false;
  // Switched on first, so that a clip can also start on an animator that was disabled;
  // TryTriggerAnimation leaves that setting alone.
  found->TaggedAnimator().SetEnabled(true);
  found->TaggedAnimator().Play(clip);
  return true;
}

bool VSLUserInterfaceTagsService::TryChangeCanvasOrder(const std::string& tag, bool inFront) {
  const auto* found = TryGetTag<IVSLUserInterfaceTagChangeCanvas>(tag);
  if (found) found->TaggedCanvas().ownOrder = inFront;
  return found;
}

}  // namespace Vostrel
