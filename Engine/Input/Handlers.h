#pragma once

#include <string_view>

#include "Engine/Base/Math.h"
#include "Engine/Scene/Node.h"

namespace Engine {

// One finger (or the mouse) from its press to its release. Points are of the world.
struct PointerEvent {
  int touch = 0;
  Vector2 position, delta, start;
  Vector2 wheel;      // design units, y up when turned away
  Ref<Node> pressed;  // the topmost node under the press
  Ref<Node> dragged;  // the node that follows the finger, once it does
};

// What components implement to be touched. An event goes to the nearest node, from the touched one up, that
// has an enabled component for it, and there to all such components.
struct IPointerDown {
  virtual ~IPointerDown() = default;
  virtual void OnPointerDown(const PointerEvent& event) = 0;
};
// The end of a press. Every press has one; it comes early when the press becomes a drag of another node.
struct IPointerUp {
  virtual ~IPointerUp() = default;
  virtual void OnPointerUp(const PointerEvent& event) = 0;
};
struct IPointerClick {
  virtual ~IPointerClick() = default;
  virtual void OnPointerClick(const PointerEvent& event) = 0;
};

// A press that may become a drag; told to all nodes above the touched one, so that gliding lists stop.
struct IPotentialDrag {
  virtual ~IPotentialDrag() = default;
  virtual void OnPotentialDrag(const PointerEvent& event) = 0;
};
struct IDrag {
  virtual ~IDrag() = default;
  virtual void OnBeginDrag(const PointerEvent& event) {}
  virtual void OnDrag(const PointerEvent& event) = 0;
  virtual void OnEndDrag(const PointerEvent& event) {}
  // False leaves a movement to an ancestor that wants it, as a list does in a pager.
  virtual bool WantsDrag(Vector2 movement) const { return true; }
  // True starts the drag with the first movement, without waiting to see whether it is a click.
  virtual bool DragsAtOnce() const { return false; }
};
// Something was dragged here and let go.
struct IDrop {
  virtual ~IDrop() = default;
  virtual void OnDrop(const PointerEvent& event) = 0;
};
struct IWheel {
  virtual ~IWheel() = default;
  virtual void OnWheel(const PointerEvent& event) = 0;
};

// One node at a time is selected; typing goes to the nearest from there up that takes it.
struct ISelectHandler {
  virtual ~ISelectHandler() = default;
  virtual void OnSelect() = 0;
};
struct IDeselectHandler {
  virtual ~IDeselectHandler() = default;
  virtual void OnDeselect() = 0;
};

enum class Key { Backspace, Delete, Left, Right, Home, End, Enter, SelectAll };
struct ITyping {
  virtual ~ITyping() = default;
  virtual void OnTyped(std::string_view text) = 0;  // UTF-8
  virtual void OnKey(Key key) = 0;
};

}  // namespace Engine
