/*
 * Feeds presses, drags, taps and SDL events into the static Input, runs frames and compares what
 * comes out. Handler components on the nodes append their callbacks to one shared journal, so a
 * single string shows both who was called and in which order. Reading the journal also empties it,
 * so an expectation covers just the events since the last reading. Hit testing and touch phases
 * are asked from Input directly, without the journal.
 */
#include <SDL.h>

#include "Engine/UI/Canvas.h"
#include "Tests/Engine/UI/Stage.h"

namespace {

using namespace Engine;

std::string journal;

// Writes "name:event " with a trailing space, which the expected strings have to repeat. With
// leaves set it destroys its own node inside the down callback, the hardest moment for the code
// that is still delivering the press.
struct Feeler : Component, IPointerDown, IPointerUp, IPointerClick, IDrop, ISelectHandler, IDeselectHandler {
  bool leaves = false;
  void Note(std::string what) { journal += Name() + ":" + what + " "; }
  void OnPointerDown(const PointerEvent&) override {
    Note("down");
    if (leaves) Destroy(&GetNode());
  }
  void OnPointerUp(const PointerEvent&) override { Note("up"); }
  void OnPointerClick(const PointerEvent&) override { Note("click"); }
  void OnDrop(const PointerEvent& event) override { Note("drop of " + event.dragged->name); }
  void OnSelect() override { Note("select"); }
  void OnDeselect() override { Note("deselect"); }
};

struct Mover : Component, IDrag {
  bool onlyAcross = false;
  void OnBeginDrag(const PointerEvent&) override { journal += Name() + ":begin "; }
  void OnDrag(const PointerEvent&) override { journal += Name() + ":drag "; }
  void OnEndDrag(const PointerEvent&) override { journal += Name() + ":end "; }
  // The comparison is strict: with onlyAcross, a movement of (5, 5) is refused and (6, 5)
  // accepted. Without it any direction will do.
  bool WantsDrag(Vector2 movement) const override { return !onlyAcross || std::abs(movement.x) > std::abs(movement.y); }
};

struct InputTest : StageTest {
  InputTest() { journal.clear(); }
  // The exchange leaves an empty journal behind, so events can't be counted twice.
  static std::string Take() { return std::exchange(journal, {}); }
  static std::string HitAt(Vector2 point) {
    const Node* hit = Input::NodeAt(point);
    return hit ? hit->name : "";
  }
};

TEST_F(InputTest, ATouchGoesThroughItsPhases) {
  // The -1 stands for an empty list and keeps the lambda from reading element 0 of it.
  const auto phase = [] { return Input::Touches().empty() ? -1 : int(Input::Touches()[0].phase); };
  Input::Press({10, 10});
  Frames(1);
  EXPECT_EQ(phase(), int(TouchPhase::Began));
  Frames(1);
  EXPECT_EQ(phase(), int(TouchPhase::Stationary));
  // Two moves within one frame add up: from 10 over 15 to 18 gives a delta of 8, not 3.
  Input::Drag({15, 10});
  Input::Drag({18, 10});
  Frames(1);
  EXPECT_EQ(phase(), int(TouchPhase::Moved));
  EXPECT_EQ(Input::Touches()[0].delta, (Vector2{8, 0}));
  // The released touch stays in the list for one more frame as Ended, but TouchCount leaves it out
  // and counts just the new touch 1.
  Input::Press({50, 50}, 1);
  Input::Release();
  Frames(1);
  EXPECT_EQ(phase(), int(TouchPhase::Ended));
  EXPECT_EQ(Input::TouchCount(), 1);
  Input::Cancel(1);
  Frames(2);
  EXPECT_EQ(phase(), -1);

  // Press and release both arrive before the next frame, so the phases are spread over two frames
  // and neither is lost.
  Input::Tap(Vector2{10, 10});
  Frames(1);
  EXPECT_EQ(phase(), int(TouchPhase::Began)) << "a tap between two frames is seen to begin";
  Frames(1);
  EXPECT_EQ(phase(), int(TouchPhase::Ended)) << "and to end";
  Frames(1);
  EXPECT_EQ(phase(), -1);
}

TEST_F(InputTest, TheTopmostNodeIsHit) {
  Node& below = Box("below", {0, 0, 100, 100});
  Node& above = Box("above", {50, 0, 100, 100});
  // The area is relative to the parent, so the child covers x 50 to 70 and y 50 to 150. The point
  // (60, 120) is inside it but above its parent, which ends at 100.
  Box("child", {0, 50, 20, 100}, &above);
  EXPECT_EQ(HitAt({10, 10}), "below");
  EXPECT_EQ(HitAt({60, 10}), "above");
  EXPECT_EQ(HitAt({60, 120}), "child");
  EXPECT_EQ(HitAt({500, 10}), "");

  // The mask cuts the child off where its parent ends, for touches too.
  auto& mask = above.Add<Mask>();
  EXPECT_EQ(HitAt({60, 120}), "") << "masked away";
  mask.SetEnabled(false);

  // An order of its own lifts the earlier sibling over the later one. With -1 it falls behind
  // again.
  auto& canvas = below.Add<Canvas>();
  canvas.ownOrder = true;
  canvas.order = 1;
  EXPECT_EQ(HitAt({60, 10}), "below");
  canvas.order = -1;
  EXPECT_EQ(HitAt({60, 10}), "above");

  auto& group = above.Add<Group>();
  group.blocksTouches = false;
  EXPECT_EQ(HitAt({60, 10}), "below");
  // A group on the child changes nothing by itself, as the one on the parent still counts. It has
  // to ignore the parent groups first.
  auto& inner = above.Child(0).Add<Group>();
  EXPECT_EQ(HitAt({60, 70}), "below");
  inner.ignoresParentGroups = true;
  EXPECT_EQ(HitAt({60, 70}), "child");
  group.blocksTouches = true;

  // This takes just the node itself out of the hit test. The child needs SetActive, and with the
  // lower box destroyed nothing is left at the point.
  above.Get<TouchArea>()->touchable = false;
  EXPECT_EQ(HitAt({60, 10}), "below");
  above.Child(0).SetActive(false);
  Destroy(&below);
  EXPECT_EQ(HitAt({60, 70}), "");
}

TEST_F(InputTest, AClickNeedsPressAndReleaseOnTheSameHandler) {
  Node& button = Box("button", {0, 0, 100, 100});
  button.Add<Feeler>();
  // The icon has no handler, so its touches go up to the button.
  Node& icon = Box("icon", {0, 0, 50, 50}, &button);
  Tap(icon);
  EXPECT_EQ(Take(), "button:down button:up button:click ");

  Input::Press({10, 10});
  // The release happens outside the button, which ends at 100. The pressed handler still gets its
  // up, but no click.
  Input::Drag({200, 10});
  Input::Release();
  Frames(1);
  EXPECT_EQ(Take(), "button:down button:up ");

  Input::Press({10, 10});
  Input::Cancel();
  Frames(1);
  EXPECT_EQ(Take(), "button:down button:up ");

  // The node is gone after the down, so neither up nor click may reach it.
  button.Get<Feeler>()->leaves = true;
  Tap(icon);
  EXPECT_EQ(Take(), "button:down ");
}

TEST_F(InputTest, APressTurnsIntoADragPastAThreshold) {
  Node& list = Box("list", {0, 0, 400, 400});
  list.Add<Mover>();
  Node& row = Box("row", {0, 0, 200, 100}, &list);
  row.Add<Feeler>();
  Box("target", {0, 300, 100, 100}).Add<Feeler>();

  Input::Press({50, 50});
  // A move of 10 is still within the threshold, so nothing but the down is noted.
  Input::Drag({50, 60});
  Frames(1);
  EXPECT_EQ(Take(), "row:down ");
  // At 30 from the press the drag begins: the row loses its press without a click, and the list
  // above it in the tree takes over. Both moves are then reported, even within one frame.
  Input::Drag({50, 80});
  Input::Drag({50, 350});
  Frames(1);
  EXPECT_EQ(Take(), "row:up list:begin list:drag list:drag ");
  Input::Release();
  Frames(1);
  // The drop comes before the end of the drag, and it names the dragged node, not the pressed one.
  EXPECT_EQ(Take(), "target:drop of list list:end ");
}

TEST_F(InputTest, ADragGoesToWhoWantsThatDirection) {
  Node& outer = Box("outer", {0, 0, 400, 400});
  outer.Add<Mover>();
  Node& inner = Box("inner", {0, 0, 400, 400}, &outer);
  inner.Add<Mover>().onlyAcross = true;
  // The movement is (0, 90), which the inner node refuses, so the search goes on to its parent.
  // The swipe across is taken by the inner node, which is asked first.
  Swipe({10, 10}, {10, 100}, 1);
  EXPECT_EQ(Take(), "outer:begin outer:drag outer:end ");
  Swipe({10, 10}, {100, 10}, 1);
  EXPECT_EQ(Take(), "inner:begin inner:drag inner:end ");
}

TEST_F(InputTest, APressElsewhereDeselectsFirst) {
  Node& field = Box("field", {0, 0, 100, 100});
  field.Add<Feeler>();
  Node& button = Box("button", {200, 0, 100, 100});
  button.Add<Feeler>();
  Input::Select(&field);
  // Selecting the selected node again is silent.
  Input::Select(&field);
  EXPECT_EQ(Take(), "field:select ");
  // A press on the selected node itself keeps the selection, so no deselect appears.
  Tap(field);
  EXPECT_EQ(Take(), "field:down field:up field:click ");
  Tap(button);
  EXPECT_EQ(Take(), "field:deselect button:down button:up button:click ");
  Input::Select(&field);
  Take();
  // Nothing lies at this point, and that is enough to end the selection.
  Input::Tap(Vector2{900, 900});
  Frames(1);
  EXPECT_EQ(Take(), "field:deselect ");
  EXPECT_EQ(Input::Selected(), nullptr);
}

TEST_F(InputTest, EventsOfTheSystemBecomeTouches) {
  World::SetScreenSize({1000, 2000});
  const auto finger = [](Uint32 type, SDL_FingerID id, float x, float y) {
    SDL_Event event{};
    event.type = type;
    event.tfinger.fingerId = id;
    event.tfinger.x = x;
    event.tfinger.y = y;
    return Input::Take(event);
  };
  finger(SDL_FINGERDOWN, 77, 0.5f, 0.25f);
  finger(SDL_FINGERDOWN, 78, 0, 0);
  // Finger 77 goes up and 79 comes down within one frame. The list then holds three touches, the
  // ended one included, and the number 0 appears twice in it.
  finger(SDL_FINGERUP, 77, 0.5f, 0.25f);
  finger(SDL_FINGERDOWN, 79, 1, 1);
  Frames(1);
  ASSERT_EQ(Input::Touches().size(), 3u);
  // SDL gives positions as fractions from the upper left, while Input counts pixels from the lower
  // left: 0.5 * 1000 = 500 and (1 - 0.25) * 2000 = 1500.
  EXPECT_EQ(Input::Touches()[0].position, (Vector2{500, 1500}));
  EXPECT_EQ(Input::Touches()[1].id, 1);
  EXPECT_EQ(Input::Touches()[2].id, 0) << "numbers are used again";
  EXPECT_EQ(Input::TouchCount(), 2);

  SDL_Event pause{};
  pause.type = SDL_APP_WILLENTERBACKGROUND;
  // Going to the background drops the fingers still held, though no up event comes for them.
  Input::Take(pause);
  SDL_Event key{};
  key.type = SDL_KEYDOWN;
  key.key.keysym.sym = SDLK_ESCAPE;
  Input::Take(key);
  Frames(1);
  EXPECT_EQ(Input::TouchCount(), 0);
  // Escape counts as going back, for one frame.
  EXPECT_TRUE(Input::WentBack());
  Frames(1);
  EXPECT_FALSE(Input::WentBack());
  World::SetScreenSize({1080, 1920});
}

}  // namespace
