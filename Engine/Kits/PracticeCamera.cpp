/*
 * Puts a person's sprites on the images of a portrait and keeps its animator smiling or talking at
 * random intervals.
 */
#include "Engine/Kits/PracticeCamera.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Animation/Random.h"
#include "Engine/Assets/Assets.h"
#include "Engine/Scene/Node.h"
#include "Engine/UI/Image.h"

namespace Engine {
namespace {

const Registered<PracticeCamera> registered;

}  // namespace

void PracticeCamera::Show(const std::string& person) {
  if (person.empty()) return;
  for (auto* image : GetNode().GetAllInChildren<Image>(Inactive::Included)) {
    const auto& part = image->Name();
    // For person "7", the image named "room" takes "rooms/7", "figure" takes "portraits/7", and
    // one named "mouth" takes "portraits/7_mouth".
    const auto path = part == "room" ? "rooms/" + person : part == "figure" ? "portraits/" + person : "portraits/" + person + "_" + part;
    // An image without a matching sprite keeps the one it has.
    if (auto* sprite = Assets::Load<Sprite>(path)) image->sprite = sprite;
  }
}

void PracticeCamera::OnEnabled() {
  if (!animator) animator = GetNode().Get<Animator>();
  // Live uses the animator unchecked, so it starts only when there is one.
  if (animator) StartRoutine(Live());
}

// Every face moves in its own time, never in step with its neighbour.
Routine PracticeCamera::Live() {
  animator->speed = RandomBetween(0.85f, 1.15f);
  for (;;) {
    co_await Seconds(RandomBetween(3, 11));
    if (RandomBetween(0, 1) < 0.5f) {
      animator->SetTrigger("Smile");
      continue;
    }
    animator->SetBool("IsTalking", true);
    co_await Seconds(RandomBetween(1.5f, 5));
    animator->SetBool("IsTalking", false);
  }
}

void PracticeCamera::Describe(Description<PracticeCamera>& d) { d.Base<Component>(); }

}  // namespace Engine
