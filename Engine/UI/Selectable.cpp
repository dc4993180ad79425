/*
 * Keeps the state of something that can be pressed and shows it as a tint, a sprite or a scale.
 * Pointer and selection events set only flags; CurrentState derives the state from them and from
 * the groups above, and Show moves the look towards it in every late update. Enabling and
 * disabling pass 0 seconds, which shows the state at once.
 */
#include "Engine/UI/Selectable.h"

#include "Engine/Input/Input.h"
#include "Engine/Loop/Clock.h"
#include "Engine/UI/Canvas.h"
#include "Engine/UI/Image.h"

namespace Engine {
namespace {

const Registered<Selectable> registered;

float Approach(float from, float to, float step) { return from < to ? std::min(from + step, to) : std::max(from - step, to); }

Color Approach(Color from, Color to, float step) {
  return {Approach(from.r, to.r, step), Approach(from.g, to.g, step), Approach(from.b, to.b, step), Approach(from.a, to.a, step)};
}

}  // namespace

void Selectable::Colors::Describe(Description<Colors>& d) {
  d.Fields<&Colors::normal, &Colors::pressed, &Colors::selected, &Colors::disabled, &Colors::fadeTime>();
}

void Selectable::Sprites::Describe(Description<Sprites>& d) { d.Optional<&Sprites::pressed, &Sprites::selected, &Sprites::disabled>(); }

void Selectable::Describe(Description<Selectable>& d) {
  d.Base<Component>()
      .Fields<&Selectable::interactable, &Selectable::transition, &Selectable::colors, &Selectable::sprites, &Selectable::pressedScale>()
      .Optional<&Selectable::target>();
}

bool Selectable::IsInteractable() const {
  if (!interactable) return false;
  // The climb begins at the own node. One enabled group that is not interactable is enough to
  // forbid use, unless a group further down ignores those above it. All groups of a node are heard
  // before the climb ends there.
  for (const Node* node = &GetNode(); node; node = node->Parent()) {
    bool ignoresAbove = false;
    for (const auto& component : node->Components()) {
      // Types are compared instead of cast, as this runs for every widget in every frame.
      if (&component->Type() != &TypeOf<Group>() || !component->IsEnabled()) continue;
      const auto& group = static_cast<const Group&>(*component);
      if (!group.interactable) return false;
      ignoresAbove |= group.ignoresParentGroups;
    }
    if (ignoresAbove) break;
  }
  return true;
}

Selectable::State Selectable::CurrentState() const {
  // The order is the precedence: disabled hides pressed, and pressed hides selected.
  if (!IsInteractable()) return State::Disabled;
  if (_pressed) return State::Pressed;
  return _selected ? State::Selected : State::Normal;
}

void Selectable::OnPointerDown(const PointerEvent&) {
  if (!IsInteractable()) return;
  _pressed = true;
  Input::Select(&GetNode());
}

void Selectable::OnEnabled() { Show(CurrentState(), 0); }

void Selectable::OnDisabled() {
  // The flags are cleared here, so that the widget does not come back pressed or selected.
  _pressed = false;
  if (Input::Selected() == &GetNode()) Input::Select(nullptr);
  _selected = false;
  Show(State::Normal, 0);
}

void Selectable::OnLateUpdate() { Show(CurrentState(), Clock::RealDelta()); }

// ---- Look

Graphic* Selectable::Target() const { return target ? target.Get() : GetNode().Get<Graphic>(); }

void Selectable::Show(State state, float seconds) {
  // The step is a share of the full range: 0.02 seconds of a fadeTime of 0.1 give 0.2. A channel
  // going from 1 to 0.78 thus passes 0.8 and arrives in the second frame.
  const float step = colors.fadeTime > 0 && seconds > 0 ? seconds / colors.fadeTime : 1;
  switch (transition) {
    case Transition::None: return;
    case Transition::Tint: {
      // The order must match the State enum, whose value is the index; the same goes for the
      // sprites below.
      const Color wanted[] = {colors.normal, colors.pressed, colors.selected, colors.disabled};
      if (Graphic* graphic = Target()) graphic->tint = Approach(graphic->tint, wanted[static_cast<int>(state)], step);
      return;
    }
    case Transition::Sprite: {
      const Ref<Sprite> wanted[] = {nullptr, sprites.pressed, sprites.selected, sprites.disabled};
      return ShowSprite(wanted[static_cast<int>(state)]);
    }
    case Transition::Scale: {
      const float wanted = state == State::Pressed ? pressedScale : 1;
      if (_scale == wanted) return;
      // Scaled to the whole way, so that it takes fadeTime too: with a pressedScale of 0.95 and a
      // step of 0.2, each frame moves by 0.01.
      const float before = std::exchange(_scale, Approach(_scale, wanted, step * std::abs(1 - pressedScale)));
      const Vector3 scale = GetNode().Scale();
      // Only the own factor is exchanged, so a node scaled to 2 goes to 1.98 and later back to 2.
      // Zero is left out, as it could not be divided away again.
      if (before != 0 && _scale != 0) GetNode().SetScale({scale.x / before * _scale, scale.y / before * _scale, scale.z});
      return;
    }
  }
}

void Selectable::ShowSprite(const Ref<Sprite>& sprite) {
  auto* image = dynamic_cast<Image*>(Target());
  if (!image) return;
  // If code has set another sprite meanwhile, that becomes the image's own.
  if (!_shownSprite || image->sprite != _shownSprite) _ownSprite = image->sprite;
  // With the image's own sprite A, pressing keeps A and shows B; releasing passes none, and A
  // returns. The own sprite must be settled before this line, as it is found by comparing with
  // what was shown last.
  _shownSprite = sprite;
  image->sprite = sprite ? sprite : _ownSprite;
}

}  // namespace Engine
