#pragma once

#include "Engine/Input/Handlers.h"
#include "Engine/UI/Graphic.h"

namespace Engine {

// Something to press. How it shows its state is data; changed fields show with the next frame.
class Selectable : public Component, public IPointerDown, public IPointerUp, public ISelectHandler, public IDeselectHandler {
 public:
  enum class Transition { None, Tint, Sprite, Scale };
  enum class State { Normal, Pressed, Selected, Disabled };

  struct Colors {
    Color normal, pressed{0.78f, 0.78f, 0.78f, 1}, selected, disabled{0.78f, 0.78f, 0.78f, 0.5f};
    float fadeTime = 0.1f;
    static void Describe(Description<Colors>& d);
  };
  // Pictures for the states; where there is none, the graphic keeps its own.
  struct Sprites {
    Ref<Sprite> pressed, selected, disabled;
    static void Describe(Description<Sprites>& d);
  };

  bool interactable = true;
  Transition transition = Transition::Tint;
  Ref<Graphic> target;  // none: the node's own
  Colors colors;
  Sprites sprites;
  float pressedScale = 0.95f;

  // Whether it can be used; a group above can forbid it too.
  bool IsInteractable() const;
  State CurrentState() const;

  void OnPointerDown(const PointerEvent& event) override;
  void OnPointerUp(const PointerEvent& event) override { _pressed = false; }
  void OnSelect() override { _selected = true; }
  void OnDeselect() override { _selected = false; }
  void OnEnabled() override;
  void OnDisabled() override;
  void OnLateUpdate() override;
  static void Describe(Description<Selectable>& d);

 private:
  Graphic* Target() const;
  void Show(State state, float seconds);
  void ShowSprite(const Ref<Sprite>& sprite);

  bool _pressed = false, _selected = false;
  Ref<Sprite> _ownSprite, _shownSprite;
  float _scale = 1;  // on top of the node's own
};

inline auto Members(Selectable::Transition) {
  using enum Selectable::Transition;
  return Enumerate<None, Tint, Sprite, Scale>();
}

}  // namespace Engine
