/*
 * Carries presses, moves, typing and the wheel to the components that handle them. The feeding
 * methods only queue closures in one static state; Dispatch, meant for once a frame, first moves
 * the touch phases on, then runs the queue in order and copies the touches for the frame. A press
 * remembers which nodes wait for its click and its release, a move may turn it into a drag, and
 * its end settles what is left. Select is the exception: it calls its handlers at once.
 */
#include "Engine/Input/Input.h"

#include <SDL.h>

#include <algorithm>
#include <deque>

namespace Engine {
namespace {

// Design units that a finger may move and still click.
constexpr float kDragThreshold = 20;

struct Finger {
  Touch touch;
  PointerEvent event;
  Ref<Node> clicking;   // gets the click if the finger leaves over it
  Ref<Node> releasing;  // waits for the end of the press
  bool isDown = true;
  bool endsLater = false;  // began and ended between two frames
};

struct State {
  std::vector<std::function<void()>> queue;
  std::deque<Finger> fingers;
  std::vector<Touch> touches;
  Ref<Node> selected;
  Keyboard keyboard = Keyboard::None;
  bool wentBack = false;
};

State& Current() {
  static State state;
  return state;
}

void Feed(std::function<void()> event) { Current().queue.push_back(std::move(event)); }

// ---- Finding and calling handlers

template <class I>
std::vector<Ref<I>> HandlersOn(const Node& node) {
  // Gathered as Refs before any call, so a handler may add or remove components without disturbing
  // the loop that calls them.
  std::vector<Ref<I>> found;
  for (const auto& component : node.Components()) {
    if (component->IsRetired() || !component->IsActiveAndEnabled()) continue;
    if (auto* handler = dynamic_cast<I*>(component.get())) found.push_back(handler);
  }
  return found;
}

template <class I>
Node* HandlerAbove(Node* node) {
  while (node && HandlersOn<I>(*node).empty()) node = node->Parent();
  return node;
}

// Calls a node's handlers; each is tested first, since one may destroy the others.
template <class I, class... Args>
void Call(const Node* node, void (I::*method)(Args...), const std::type_identity_t<Args>&... args) {
  if (!node) return;
  for (const auto& handler : HandlersOn<I>(*node)) {
    if (handler) Guarded([&] { (handler.Get()->*method)(args...); });
  }
}

// ---- A finger's life

Finger* FindDown(int touch) {
  auto& fingers = Current().fingers;
  // A finger that has ended stays in the list until the next frame, so a number can be there
  // twice, but only once as down.
  const auto found = std::ranges::find_if(fingers, [&](const Finger& finger) { return finger.isDown && finger.touch.id == touch; });
  return found == fingers.end() ? nullptr : &*found;
}

void End(int touch, TouchPhase phase) {
  Finger* finger = FindDown(touch);
  if (!finger) return;
  finger->isDown = false;
  // A tap within one dispatch must still be seen by those who read Touches: it shows as Began in
  // this frame, as Ended in the next, and is gone in the one after.
  if (finger->touch.phase == TouchPhase::Began) finger->endsLater = true;
  else finger->touch.phase = phase;

  const auto& event = finger->event;
  // A cancelled press is over nothing, so it neither clicks nor drops; release and end of drag are
  // still told.
  Node* over = phase == TouchPhase::Ended ? Input::NodeAt(event.position) : nullptr;
  // Decided before any handler runs, since OnPointerUp may move or destroy the nodes.
  const bool clicks = finger->clicking && finger->clicking == HandlerAbove<IPointerClick>(over);
  Call(finger->releasing.Get(), &IPointerUp::OnPointerUp, event);
  if (clicks) Call(finger->clicking.Get(), &IPointerClick::OnPointerClick, event);
  if (event.dragged) {
    Call(HandlerAbove<IDrop>(over), &IDrop::OnDrop, event);
    Call(event.dragged.Get(), &IDrag::OnEndDrag, event);
  }
}

void StartDragging(Finger& finger, Node* node) {
  finger.event.dragged = node;
  // Once a drag begins, the press can't click any more, even if it ends where it started.
  finger.clicking = nullptr;
  // If the dragged node is also the one that waits for the release, it keeps waiting and is told
  // at the end.
  if (finger.releasing != node) {
    Call(finger.releasing.Get(), &IPointerUp::OnPointerUp, finger.event);
    finger.releasing = nullptr;
  }
  Call(finger.event.dragged.Get(), &IDrag::OnBeginDrag, finger.event);
}

void Begin(Vector2 point, int touch) {
  // Ends a press of the same number that never got its release, so that FindDown has one answer.
  End(touch, TouchPhase::Cancelled);
  const Ref<Node> hit = Input::NodeAt(point);
  // A press outside the selected node takes the selection away. Selecting the new node is left to
  // its own handlers.
  if (Current().selected != HandlerAbove<ISelectHandler>(hit.Get())) Input::Select(nullptr);

  Finger& finger = Current().fingers.emplace_back();
  finger.touch = {touch, TouchPhase::Began, point, {}, point};
  finger.event = {.touch = touch, .position = point, .start = point, .pressed = hit};
  finger.clicking = HandlerAbove<IPointerClick>(hit.Get());
  finger.releasing = HandlerAbove<IPointerUp>(hit.Get());
  for (Ref<Node> node = hit; node; node = node->Parent()) {
    Call(node.Get(), &IPotentialDrag::OnPotentialDrag, finger.event);
    // A handler may have destroyed the node, and then there is no parent to go on to.
    if (!node) break;
  }
  Call(HandlerAbove<IPointerDown>(hit.Get()), &IPointerDown::OnPointerDown, finger.event);
}

// The nearest node that wants to follow this movement, or else the nearest one that can.
Node* WhoFollows(Node* from, Vector2 movement) {
  Node* const nearest = HandlerAbove<IDrag>(from);
  for (Node* node = nearest; node; node = HandlerAbove<IDrag>(node->Parent())) {
    for (const auto& handler : HandlersOn<IDrag>(*node)) {
      if (handler->WantsDrag(movement)) return node;
    }
  }
  // Since the nearest is taken even if it declined, a far movement starts a drag wherever there is
  // a drag handler above the press.
  return nearest;
}

bool FollowsAtOnce(Node* node) {
  return node && std::ranges::any_of(HandlersOn<IDrag>(*node), [](const auto& one) { return one->DragsAtOnce(); });
}

void Move(Vector2 point, int touch) {
  Finger* finger = FindDown(touch);
  if (!finger || point == finger->touch.position) return;
  auto& event = finger->event;
  event.delta = point - event.position;
  event.position = finger->touch.position = point;
  // The event has the latest step, the touch the sum of the frame: steps of 3 and 4 in one
  // direction are told as 3 and 4, and Touches shows 7.
  finger->touch.delta += event.delta;
  // A finger that came down in this frame stays Began, or readers of Touches would miss the start.
  if (finger->touch.phase != TouchPhase::Began) finger->touch.phase = TouchPhase::Moved;

  if (!event.dragged) {
    const Vector2 movement = point - event.start;
    // Measured from the start, not from the last step: 12 and then 10 the same way make 22, which
    // is over 20. Exactly 20 is not yet far.
    const bool isFar = movement.Length() > kDragThreshold;
    Node* follower = isFar ? WhoFollows(event.pressed.Get(), movement) : HandlerAbove<IDrag>(event.pressed.Get());
    if (!isFar && !FollowsAtOnce(follower)) return;
    // Without a follower nothing is dragged, and the press can still click however far it went.
    if (follower) StartDragging(*finger, follower);
  }
  Call(event.dragged.Get(), &IDrag::OnDrag, event);
}

void NextPhases() {
  auto& state = Current();
  // Runs before the frame's events, so a finger that ends in a frame is still shown there and goes
  // in the next.
  std::erase_if(state.fingers, [](const Finger& finger) { return !finger.isDown && !finger.endsLater; });
  for (auto& finger : state.fingers) {
    finger.touch.phase = finger.endsLater ? TouchPhase::Ended : TouchPhase::Stationary;
    finger.touch.delta = {};
    finger.endsLater = false;
  }
}

}  // namespace

// ---- This frame

std::span<const Touch> Input::Touches() { return Current().touches; }

// Counts the fingers as they are now, also in the middle of a dispatch, while Touches holds the
// copy made at the end of the last one.
int Input::TouchCount() { return static_cast<int>(std::ranges::count_if(Current().fingers, &Finger::isDown)); }

bool Input::WentBack() { return Current().wentBack; }

Node* Input::Selected() { return Current().selected.Get(); }

void Input::Select(Node* node) {
  auto& selected = Current().selected;
  if (selected == node) return;
  // The new node is in place before the old one is told, so a handler that asks for the selection
  // gets the new one.
  const Ref<Node> left = std::exchange(selected, node);
  Call(left.Get(), &IDeselectHandler::OnDeselect);
  // OnDeselect may have selected yet another node, which was told by its own call.
  if (node && selected == node) Call(selected.Get(), &ISelectHandler::OnSelect);
}

void Input::ShowKeyboard(Keyboard keyboard) {
  if (Current().keyboard == keyboard) return;
  Current().keyboard = keyboard;
  // Without SDL's video the wish is only remembered, and ShownKeyboard still answers.
  if (!SDL_WasInit(SDL_INIT_VIDEO)) return;
  if (keyboard == Keyboard::None) SDL_StopTextInput();
  else SDL_StartTextInput();
}

Keyboard Input::ShownKeyboard() { return Current().keyboard; }

// ---- Feeding

void Input::Press(Vector2 point, int touch) {
  Feed([=] { Begin(point, touch); });
}
void Input::Drag(Vector2 point, int touch) {
  Feed([=] { Move(point, touch); });
}
void Input::Release(int touch) {
  Feed([=] { End(touch, TouchPhase::Ended); });
}
void Input::Cancel(int touch) {
  Feed([=] { End(touch, TouchPhase::Cancelled); });
}

void Input::Tap(Vector2 point) {
  Press(point);
  Release();
}

// The point is worked out now, not at the dispatch. The tap goes to whatever is topmost there,
// which may be another node.
void Input::Tap(const Node& node) { Tap(node.ToWorld()(node.GetRect().Center())); }

void Input::Turn(Vector2 point, Vector2 wheel) {
  Feed([=] {
    Node* over = NodeAt(point);
    Call(HandlerAbove<IWheel>(over), &IWheel::OnWheel, {.position = point, .start = point, .wheel = wheel, .pressed = over});
  });
}

void Input::Back() {
  Feed([] { Current().wentBack = true; });
}

void Input::Type(std::string text) {
  // The text is moved into the closure, as it must last until the dispatch. The selected node is
  // looked up only then, so text queued after a tap goes to what the tap selected.
  Feed([text = std::move(text)] { Call(HandlerAbove<ITyping>(Selected()), &ITyping::OnTyped, text); });
}

void Input::Push(Key key) {
  Feed([=] { Call(HandlerAbove<ITyping>(Selected()), &ITyping::OnKey, key); });
}

// ---- Frame

void Input::Dispatch() {
  auto& state = Current();
  NextPhases();
  state.wentBack = false;
  // The queue is taken out first: what handlers feed while it runs waits for the next frame, and
  // the loop's own list doesn't change.
  for (const auto& event : std::exchange(state.queue, {})) event();
  state.touches.clear();
  for (const auto& finger : state.fingers) state.touches.push_back(finger.touch);
}

// Drops queued events, fingers and selection without telling any handler.
void Input::Clear() { Current() = {}; }

}  // namespace Engine
