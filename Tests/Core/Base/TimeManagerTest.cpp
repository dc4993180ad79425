/*
 * Checks countdowns, callbacks at a fixed rate and delayed calls, all driven by frames of a chosen
 * length. The fixture's two callbacks write what they hear into one list, "a2" for an update with
 * 2 seconds left and "a!" for an expiry, so a single comparison covers both order and values.
 */
#include "Core/Base/VSLCoroutineRunner.h"
#include "Core/Base/VSLTimeManager.h"
#include "Tests/Core/Program.h"

namespace Vostrel {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct TimeManager : ProgramTest {
  // The target frame rate is global and would carry over into later tests.
  ~TimeManager() override { FrameRate::target = -1; }

  void Start(std::int64_t seconds, const std::string& id) { manager.StartTimer(seconds, id, onUpdate, onExpire); }
  // Empties the list, so that each check sees only what came since the last one.
  std::vector<std::string> Seen() { return std::exchange(seen, {}); }

  VSLTimeManager& manager = *VSLTimeManager::Instance();
  std::vector<std::string> seen;
  std::function<void(std::string)> expired;
  const VSLTimeManager::OnUpdateTimer onUpdate{[this](std::string id, std::int64_t left) { seen.push_back(id + std::to_string(left)); }};
  const VSLTimeManager::OnExpireTimer onExpire{[this](std::string id) {
    seen.push_back(id + "!");
    if (expired) expired(id);
  }};
};

// Restarting "a" keeps its first place, so it is still served last. "b" with 0 seconds expires at
// the next tick and not within Start. An expiry replaces the update for 0, and an unknown id reads
// as -1.
TEST_F(TimeManager, CountsDownFromLastToFirstInWholeSeconds) {
  Start(3, "a");
  Start(0, "b");
  Start(2, "c");
  Start(3, "a");
  EXPECT_THAT(Seen(), IsEmpty());
  Frames(1, 1);
  EXPECT_THAT(Seen(), ElementsAre("c1", "b!", "a2"));
  EXPECT_EQ(manager.GetTimerValue("b"), -1);
  Frames(1, 0.5);
  // All countdowns share one tick. This one starts half a second before it and still loses a whole
  // second, from 5 to 4.
  Start(5, "a");
  Frames(1, 0.5);
  EXPECT_THAT(Seen(), ElementsAre("c!", "a4"));
  manager.StopTimer("a");
  Frames(3, 1);
  EXPECT_THAT(Seen(), IsEmpty());
  Start(1, "main");
  Frames(1, 1);
  EXPECT_THAT(Seen(), ElementsAre("main!"));
}

// "c" expires before "b" and "a". Its callback stops "a", which is then never heard of, and its
// exception is reported without keeping "b" from expiring. The new start of "c" from its own
// expiry doesn't last, as its value of -1 shows.
TEST_F(TimeManager, CallbacksMayFailStopAndRestartCountdowns) {
  for (const auto* id : {"a", "b", "c"}) Start(1, id);
  Start(9, "d");
  expired = [&](const std::string& id) {
    if (id == "c") {
      manager.StopTimer("a");
      Start(7, "c");
      throw std::runtime_error("torn");
    }
  };
  Frames(1, 1);
  EXPECT_THAT(Seen(), ElementsAre("d8", "c!", "b!"));
  EXPECT_THAT(Reported(), testing::Contains("torn"));
  EXPECT_EQ(manager.GetTimerValue("c"), -1);
  Frames(1, 1);
  EXPECT_THAT(Seen(), ElementsAre("d7"));
}

// Of the 10.7 seconds, 10 whole ones are taken off: "b" goes from 20 to 10 without an update. "a"
// is overdue by then, but expires only at the next tick.
TEST_F(TimeManager, TimeGoesOnWhileTheProgramIsPaused) {
  Start(5, "a");
  Start(20, "b");
  World::Pause(true);
  Clock::SetScale(0);
  Frames(1, 10.7);
  Clock::SetScale(1);
  World::Pause(false);
  EXPECT_THAT(Seen(), IsEmpty());
  EXPECT_EQ(manager.GetTimerValue("b"), 10);
  Frames(1, 1);
  EXPECT_THAT(Seen(), ElementsAre("b9", "a!"));
}

struct Listener : Component {};

// The rate is reached by skipping frames: 30 calls at a target of 60 means every second frame, 20
// every third. A rate above the target, or a target of -1, gives a call in every frame.
TEST_F(TimeManager, FixedRatesSkipFrames) {
  const struct {
    int target, fps;
    int calls;  // in 60 frames
  } cases[] = {{60, 30, 30}, {60, 20, 20}, {20, 30, 60}, {-1, 1, 60}};
  for (const auto& one : cases) {
    FrameRate::target = one.target;
    auto& listener = Node::New("listener").Add<Listener>();
    int calls = 0;
    manager.RegisterFixedFPS(one.fps, &listener, [&] { ADD_FAILURE() << "replaced"; });
    // The same rate and listener again replace the first callback.
    manager.RegisterFixedFPS(one.fps, &listener, [&] { ++calls; });
    Frames(60, 1.0 / 60);
    EXPECT_NEAR(calls, one.calls, 1) << one.target << " " << one.fps;
    calls = 0;
    // Both ways to end the calls are tried, unregistering and destroying the listener.
    if (one.fps == 30) manager.UnregisterFixedFPS(30, &listener);
    else DestroyNow(&listener);
    Frames(60, 1.0 / 60);
    EXPECT_EQ(calls, 0);
  }
}

struct CoroutineRunner : ProgramTest {};

// Stopping an empty handle makes no runner, and a delay of 0 calls at once without a frame. The
// guard is asked when the time is up, so changing it later still prevents the call. The unguarded
// call survives the change of scene.
TEST_F(CoroutineRunner, CallsLaterUnlessItsGuardObjects) {
  VSLCoroutineRunner::StopCoroutine({});
  EXPECT_FALSE(World::Find<VSLCoroutineRunner>());
  std::vector<std::string> seen;
  const auto note = [&](std::string text) { return [&seen, text] { seen.push_back(text); }; };
  VSLCoroutineRunner::RunTimerThenMethod(0, note("now"));
  EXPECT_THAT(seen, ElementsAre("now"));
  bool isAllowed = true;
  VSLCoroutineRunner::RunTimerThenMethod(0.5f, note("never"), [&] { return isAllowed; });
  VSLCoroutineRunner::RunTimerThenMethod(0.5f, note("later"));
  World::BeginScene("next");
  isAllowed = false;
  Frames(4);
  EXPECT_THAT(seen, ElementsAre("now"));
  Frames(2);
  EXPECT_THAT(seen, ElementsAre("now", "later"));
}

}  // namespace
}  // namespace Vostrel
