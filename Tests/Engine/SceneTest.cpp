/*
 * Follows components, routines and tasks through their lives in a world without a picture. Hooks
 * write their names into one journal, which the Scene fixture empties before each test, so the
 * order of calls can be compared as text. Frames moves the world on; what a test expects without
 * calling it must happen at once. The last tests copy a tree of nodes and follow rectangles
 * through their parents.
 */
#include "Engine/Loop/Task.h"
#include "Tests/Engine/World.h"

namespace {

using namespace Engine;

std::string journal;

struct Scribe : Component {
  bool leavesAtOnce = false;
  void OnCreated() override {
    journal += "created ";
    // Leaves before the component is enabled, so no enabled follows created.
    if (leavesAtOnce) GetNode().SetActive(false);
  }
  void OnEnabled() override { journal += "enabled "; }
  void OnStart() override { journal += "start "; }
  void OnUpdate() override { journal += "update "; }
  void OnDisabled() override { journal += "disabled "; }
  void OnDestroyed() override { journal += "destroyed "; }
};

struct Scene : WorldTest {
  Scene() { journal.clear(); }
};

TEST_F(Scene, HooksRunInOrder) {
  Node& node = Node::New("a");
  node.Add<Scribe>();
  EXPECT_EQ(journal, "created enabled ");
  // Start waits for the first frame and comes right before its update.
  Frames(2);
  EXPECT_EQ(journal, "created enabled start update update ");
  journal.clear();
  const Ref<Node> ref = &node;
  Destroy(&node);
  // References turn empty at once, but the node stays among the roots until the next frame.
  EXPECT_FALSE(ref);
  EXPECT_EQ(World::Roots().size(), 1u);
  Frames(1);
  EXPECT_EQ(journal, "disabled destroyed ");
  EXPECT_TRUE(World::Roots().empty());
}

TEST_F(Scene, AnInactiveNodeWakesWithItsAncestorAndMayLeaveAtOnce) {
  Node& top = Node::New("top", nullptr, false);
  Node& below = Node::New("below", &top);
  below.Add<Scribe>().leavesAtOnce = true;
  EXPECT_EQ(journal, "");
  top.SetActive(true);
  EXPECT_EQ(journal, "created ");
  // Created is written just once; the second waking goes straight to enabled.
  below.SetActive(true);
  Frames(1);
  EXPECT_EQ(journal, "created enabled start update ");
}

TEST_F(Scene, WhatIsDestroyedDoesNotWakeAnyMore) {
  Node& top = Node::New("top", nullptr, false);
  Node& below = Node::New("below", &top);
  below.Add<Scribe>();
  Destroy(&below);
  top.SetActive(true);
  Frames(1);
  // Not even destroyed is written, as it was never created.
  EXPECT_EQ(journal, "");
}

struct Walker : Component {
  int steps = 0;
  bool ended = false;
  Routine Inner() {
    ++steps;
    co_await NextFrame();
    ++steps;
  }
  Routine Walk(double seconds) {
    co_await Inner();
    co_await Seconds(seconds);
    ended = true;
  }
  Routine Fail() {
    co_await NextFrame();
    throw std::runtime_error("stumbled");
  }
  Routine StopSelf() {
    co_await NextFrame();
    GetNode().SetActive(false);
    ++steps;
    co_await NextFrame();
    ++steps;
  }
};

TEST_F(Scene, RoutinesRunWithTheirComponent) {
  Walker& walker = Node::New("w").Add<Walker>();
  const auto handle = walker.StartRoutine(walker.Walk(0.25));
  // A routine runs up to its first wait as soon as it is started. The first frame then ends Inner
  // and begins the 0.25 seconds; two more frames are too short for them, the third is enough.
  EXPECT_EQ(walker.steps, 1);
  Frames(1);
  EXPECT_EQ(walker.steps, 2);
  Frames(2);
  EXPECT_TRUE(handle.IsRunning());
  Frames(1);
  EXPECT_TRUE(walker.ended);
  EXPECT_FALSE(handle.IsRunning());
  EXPECT_TRUE(handle);

  walker.steps = 0;
  walker.StartRoutine(walker.StopSelf());
  Frames(3);
  EXPECT_EQ(walker.steps, 1) << "the running step finishes, the next never comes";
  EXPECT_FALSE(walker.StartRoutine(walker.Walk(0))) << "nothing starts on an inactive node";
  EXPECT_EQ(Routines::Count(), 0u);
}

TEST_F(Scene, WhatIsDestroyedTakesNoFurtherStep) {
  auto& walker = Node::New("a").Add<Walker>();
  walker.StartRoutine(walker.Inner());
  Destroy(&walker.GetNode());
  // Runs the routines while the destroyed node is still waiting to be cleared away.
  Routines::Run(Phase::Frame);  // of the same frame
  EXPECT_EQ(walker.steps, 1);
  Frames(1);
  EXPECT_EQ(Routines::Count(), 0u);
}

TEST_F(Scene, AFailingRoutineEndsAloneAndIsReported) {
  std::string reported;
  SetReportSink({{}, [&](const std::exception& error, const auto&) { reported = error.what(); }});
  Walker& walker = Node::New("w").Add<Walker>();
  walker.StartRoutine(walker.Fail());
  const auto other = walker.StartRoutine(walker.Walk(10));
  Frames(2);
  EXPECT_EQ(reported, "stumbled");
  EXPECT_TRUE(other.IsRunning());
  SetReportSink({});
}

Task<int> Answer(int value) {
  co_await NextFrame();
  if (value < 0) throw std::runtime_error("negative");
  co_return value * 2;
}
// The number must outlive the task, which keeps just a reference to it.
Task<> Sum(int& sum) {
  sum += co_await Answer(4);
  try {
    sum += co_await Answer(-1);
  } catch (const std::runtime_error&) {
    sum += 100;
  }
}
struct Asker : Component {
  int got = 0;
  Routine Ask() { got = co_await Answer(5); }
};

TEST_F(Scene, TasksResumeAndFailWhereTheyAreAwaited) {
  int sum = 0;
  const auto task = Sum(sum);
  auto& asker = Node::New("a").Add<Asker>();
  asker.StartRoutine(asker.Ask());
  // The first frame gives 4 * 2 = 8. In the second, Answer(-1) throws out of the co_await in Sum,
  // and the 100 added there makes 108.
  Frames(3);
  EXPECT_TRUE(task.IsDone());
  EXPECT_EQ(sum, 108);
  EXPECT_EQ(asker.got, 10);
}

Task<> WaitFor(TaskSource<> source, std::shared_ptr<int> held) {
  co_await source.Get();
  ++*held;
}
Task<> WaitThrough(TaskSource<> source, std::shared_ptr<int> held) { co_await WaitFor(source, held); }

TEST_F(Scene, ClearingEndsTasksThatStillWait) {
  const auto held = std::make_shared<int>(0);
  const TaskSource<> late;
  // The task goes on though its Task is dropped, and both waiting coroutines hold copies of the
  // pointer. A count of 1 after Clear proves that they are gone.
  WaitThrough(late, held);
  EXPECT_GT(held.use_count(), 1);
  World::Clear();
  EXPECT_EQ(held.use_count(), 1);
  // Completing afterwards resumes nobody.
  late.Complete();
  EXPECT_EQ(*held, 0);
}

struct Clerk : Object {
  int done = 0;
  Task<> Work(std::shared_ptr<int> held) {
    // Ties the task to the clerk, so that nothing below uses the clerk once it is gone.
    co_await EndWith(this);
    co_await NextFrame();
    done = ++*held;
    co_await Until([this] { return done < 0; });  // never, and not to be asked without the clerk
    ++*held;
  }
};
Task<> AwaitClerk(Task<> work, bool& isCancelled) {
  try {
    co_await work;
  } catch (const Cancelled&) {
    isCancelled = true;
  }
}

TEST_F(Scene, ATaskCanEndWithItsOwner) {
  int reports = 0;
  SetReportSink({[&](auto, auto&) { ++reports; }, [&](auto&, auto&) { ++reports; }});
  const auto held = std::make_shared<int>(0);
  bool isCancelled = false;
  auto clerk = std::make_unique<Clerk>();
  // Two tasks of one clerk, one dropped and one awaited. In the first frame each adds 1, so done
  // is 2.
  clerk->Work(held);
  AwaitClerk(clerk->Work(held), isCancelled);
  Frames(1);
  EXPECT_EQ(clerk->done, 2);
  clerk.reset();
  Frames(2);
  EXPECT_EQ(*held, 2);
  EXPECT_EQ(held.use_count(), 1);
  // The one who awaits gets Cancelled thrown at the co_await; the end of the dropped task is not
  // reported either.
  EXPECT_TRUE(isCancelled);
  EXPECT_EQ(reports, 0);
  SetReportSink({});
}

struct Pointer : Component {
  Ref<Node> inside, outside;
  std::vector<Ref<Pointer>> list;
  int number = 0;
  static void Describe(Description<Pointer>& d) {
    d.Base<Component>().Fields<&Pointer::inside, &Pointer::outside, &Pointer::list, &Pointer::number>();
  }
};

TEST_F(Scene, ACopyPointsInsideItself) {
  Node& other = Node::New("other");
  Node& source = Node::New("source");
  Node& child = Node::New("child", &source);
  child.SetAnchoredPosition({3, 4});
  auto& pointer = source.Add<Pointer>();
  pointer.inside = &child;
  pointer.outside = &other;
  pointer.list = {&pointer};
  pointer.number = 7;

  Node& copy = source.Copy();
  auto& copied = *copy.Get<Pointer>();
  EXPECT_EQ(copy.name, "source(Clone)");
  // What points into the copied tree, a child or the component itself, is turned to its
  // counterpart in the copy; other references stay.
  EXPECT_EQ(copied.inside, &copy.Child(0));
  EXPECT_EQ(copied.outside, &other);
  EXPECT_EQ(copied.list.at(0), &copied);
  EXPECT_EQ(copied.number, 7);
  EXPECT_EQ(copy.Child(0).AnchoredPosition(), (Vector2{3, 4}));
}

TEST_F(Scene, RectanglesFollowTheirParent) {
  World::SetScreenSize({1000, 2000});
  Node& panel = Node::New("panel");
  panel.SetAnchors({0, 0}, {1, 1});
  panel.SetOffsets({10, 20}, {-10, -20});
  EXPECT_EQ(panel.Size(), (Vector2{980, 1960}));
  Node& corner = Node::New("corner", &panel);
  corner.SetAnchors({1, 1}, {1, 1});
  corner.SetPivot({1, 1});
  EXPECT_EQ(corner.Position(), (Vector3{990, 1980}));
  panel.SetRotation({0, 0, 90});
  // The panel turns about its middle at 500, 1000: the corner, 490 to the right and 980 up, goes
  // 980 to the left.
  EXPECT_NEAR(corner.Position().x, 500 - 980, 0.01);

  Node& far = Node::New("far");
  far.SetScale({2, 2, 1});
  const Vector3 before = corner.Position();
  // A new parent leaves place and size in the world as they were, so under a scale of 2 the node's
  // own scale becomes 0.5.
  corner.SetParent(&far);
  EXPECT_NEAR(corner.Position().x, before.x, 0.01);
  EXPECT_NEAR(corner.Position().y, before.y, 0.01);
  EXPECT_NEAR(corner.Scale().x, 0.5, 0.001);
  World::SetScreenSize({1080, 1920});
}

}  // namespace
