/*
 * Tests code that notifies, waits or crosses threads, where the order of events matters as much as
 * their result. Callbacks append marks to the shared list seen, which is then compared as a whole,
 * while Frames moves time on between the steps. A recurring rule is that one throwing listener,
 * task or action must not stop the others; its error is reported or logged instead.
 */
#include <thread>

#include "App/Lobby/VSLBottomBarPubSub.h"
#include "Core/Base/MainThreadDispatcher.h"
#include "Core/Base/VSLPromise.h"
#include "Core/Base/VSLReactiveObject.h"
#include "Core/Helpers/VSLWaits.h"
#include "Engine/Data/Copy.h"
#include "Engine/Data/Serializer.h"
#include "Tests/Core/Program.h"

namespace Vostrel {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

struct Utils : ProgramTest {
  std::vector<std::string> seen;
  // The returned callback takes any arguments, so it fits listeners, routines and message handlers
  // alike. It holds this, so it must not be called after the test object is gone.
  auto Note(std::string text) {
    return [this, text](auto&&...) { seen.push_back(text); };
  }
};

// ---- Reactive values

TEST_F(Utils, AReactiveValueTellsEverySetButSilentOnes) {
  VSLReactiveObject<int> points(5, [&](int now) { seen.push_back(std::to_string(now)); });
  // A copy shares the value and the listeners of the original, so a view can hold one by value and
  // still hear changes. That is why it later reads the 7 that was set through points.
  const auto shownByAView = points;
  shownByAView.OnChange().Add([](int) { throw std::runtime_error("blind"); });
  shownByAView.OnChange().Add([&](int now) { seen.push_back("view" + std::to_string(now)); });
  EXPECT_THAT(seen, IsEmpty());
  // Setting the same value again still notifies; there is no check for a change. The listener that
  // throws is reported both times, and the one added after it still runs.
  points = 5;
  points.SetValueSilent(7);
  EXPECT_EQ(shownByAView.ReactiveValue(), 7);
  points.ForceInvoke();
  EXPECT_THAT(seen, ElementsAre("5", "view5", "7", "view7"));
  EXPECT_THAT(Reported(), ElementsAre("blind", "blind"));
}

TEST_F(Utils, ReactiveValuesCompareWithPlainOnes) {
  // Made from nullptr, the object holds no value: it differs from every number, and each ordering
  // with one is false.
  const VSLReactiveObject<int> three(3), absent(nullptr);
  EXPECT_TRUE(three == 3 && 3 == three && three != 4 && three >= 3 && three <= 3 && 4 > three && three < 4);
  EXPECT_FALSE(three > 3 || three < 3 || 3 < three);
  EXPECT_TRUE(absent != 3);
  EXPECT_FALSE(absent == 3 || absent < 3 || absent >= 3 || 3 > absent);
  EXPECT_TRUE(VSLReactiveObject<std::string>("main_page") == "main_page");
  const VSLReactiveObject<float> nan(NAN);
  // NaN equals itself and sorts below other numbers here, unlike with plain floats, where all
  // these comparisons would be false.
  EXPECT_TRUE(nan == NAN && nan < 1.f);
  EXPECT_FALSE(nan > 1.f);
  EXPECT_EQ(VSLReactiveObject<bool>(true).ToString(), "True");
}

struct Progress {
  VSLReactiveObject<float> current{0};
  VSLReactiveObject<std::string> page = nullptr;
  static void Describe(Description<Progress>& d) { d.Wire<&Progress::current>("progress").Fields<&Progress::page>(); }
};

TEST_F(Utils, InJsonAReactiveValueIsBareAndCopiesAreValuesOfTheirOwn) {
  const JsonSerializer json;
  Progress progress;
  json.Read(R"({"progress":0.5})", progress);
  EXPECT_EQ(progress.current, 0.5f);
  // The value stands bare under its wire name, without an object around it, and the page without a
  // value is left out.
  EXPECT_EQ(json.Text(progress), R"({"progress":0.5})");
  Progress copy;
  // Assignment would share the value between both records; DeepCopy gives the copy its own, so
  // setting it leaves the source at 0.5.
  DeepCopy(ValueTypeOf<Progress>(), &copy, &progress);
  copy.current = 1;
  EXPECT_EQ(progress.current, 0.5f);
}

// ---- Waiting

struct Host : Component {};

TEST_F(Utils, RetriesAreCountedAndSpaced) {
  struct Case {
    int retries;
    float delay;
    int holdsAfter;  // attempts
    std::vector<double> attempts;
    double failed;
  };
  // Two retries make three attempts, at 0, 3 and 6 seconds, and failure is called one more delay
  // later, at 9. Negative retries count as none, and a delay of 0 still waits about 0.1. Where the
  // condition holds in time, failed stays at -1.
  const Case cases[] = {{2, 3, 99, {0, 3, 6}, 9}, {-5, 0, 99, {0}, 0.1}, {2, 3, 2, {0, 3}, -1}, {0, 1, 1, {0}, -1}, {1, 1, 1, {0}, -1}};
  for (const auto& one : cases) {
    auto& host = Node::New("host").Add<Host>();
    const double start = Clock::Time();
    std::vector<double> attempts;
    double failed = -1;
    // Rounded to tenths, so the frame steps of 0.0125 don't blur the expected times.
    const auto now = [&] { return std::round((Clock::Time() - start) * 10) / 10; };
    const auto handle = host.StartRoutine(VSLGeneralUtils::RunWithRetry([&] { attempts.push_back(now()); },
                                                                        [&] { return int(attempts.size()) >= one.holdsAfter; }, one.retries,
                                                                        one.delay, [&] { failed = now(); }));
    // Covers 12.5 seconds, more than the 9 the longest case needs.
    Frames(1000, 0.0125);
    EXPECT_FALSE(handle.IsRunning());
    EXPECT_EQ(attempts, one.attempts);
    EXPECT_EQ(failed, one.failed);
  }
}

TEST_F(Utils, WaitsEndByConditionOrTime) {
  auto& host = Node::New("host").Add<Host>();
  bool open = false;
  int checks = 0;
  host.StartRoutine(VSLGeneralUtils::Wait(0, Note("wait")));
  host.StartRoutine(VSLGeneralUtils::InvokeWhenTrue([&] { return open; }, Note("open")));
  // With a limit of 0 the routine finishes inside StartRoutine although its condition is false,
  // whereas Wait(0) still takes a frame.
  host.StartRoutine(VSLGeneralUtils::WaitUntilTrue([] { return false; }, Note("no time"), 0));
  host.StartRoutine(VSLGeneralUtils::WaitUntilTrue([&] { return ++checks, false; }, Note("time is up"), 2, 5));
  EXPECT_THAT(seen, ElementsAre("no time"));
  Frames(1);
  EXPECT_THAT(seen, ElementsAre("no time", "wait"));
  open = true;
  Frames(1);
  EXPECT_EQ(seen.back(), "open");
  Frames(20);
  EXPECT_EQ(seen.back(), "time is up");
  // Some twenty frames have passed, so the condition is asked at intervals and not in each frame,
  // and the limit ends the wait between two checks.
  EXPECT_LE(checks, 2);
}

TEST_F(Utils, AWaitCanLastAsLongAsAnAnimation) {
  auto& animator = Node::New("box").Add<Animator>();
  animator.animations = Animations::Read(R"(<animator start="Shake"><state name="Shake" length="0.5"/></animator>)");
  Frames(1);
  // The length comes from the playing state, 0.5 here, so the mark is missing after five frames
  // and there within five more.
  animator.StartRoutine(VSLGeneralUtils::Wait(Ref(&animator), Note("shaken")));
  Frames(5);
  EXPECT_THAT(seen, IsEmpty());
  Frames(5);
  EXPECT_THAT(seen, ElementsAre("shaken"));
}

Task<> FailLater() {
  co_await NextFrame();
  throw std::runtime_error("lost");
}
Routine ThreeSteps() {
  for (int i = 0; i < 3; ++i) co_await NextFrame();
}

TEST_F(Utils, APromiseCompletesOnceAfterItsLastElement) {
  const TaskSource<int> source;
  // The promise object dies when the lambda returns, yet the task goes on, so what it waits for
  // must not live in the object itself.
  Task<> waiting = [&] {
    VSLPromise promise;
    promise.AddTask(source.Get()).AddTask(FailLater()).AddRoutine(ThreeSteps());
    promise.OnComplete().Add(Note("complete"));
    return promise.AwaitCompletion();
  }();
  // Enough frames for the routine and the failing task; just the source is still open. A failed
  // task counts as finished, and its error is reported.
  Frames(5);
  EXPECT_THAT(seen, IsEmpty());
  source.Complete(1);
  EXPECT_TRUE(waiting.IsDone());
  EXPECT_THAT(seen, ElementsAre("complete"));
  EXPECT_THAT(Reported(), ElementsAre("lost"));

  VSLPromise empty;
  empty.OnComplete().Add(Note("empty"));
  empty.AwaitCompletion();
  // Awaiting again does not notify a second time, and with no elements completion comes at once.
  empty.AwaitCompletion();
  EXPECT_THAT(seen, ElementsAre("complete", "empty"));
}

// ---- Messages

struct Widget : Object, IVSLSubscriber {
  // Subscribing comes last, when the callback is already in place. There is no matching call to
  // UnSubscribe on destruction.
  explicit Widget(std::function<void(const IVSLMessage&)> onMessage) : onMessage(std::move(onMessage)) {
    VSLBottomBarPubSub::Subscribe(this);
  }
  void OnGotMessage(const IVSLMessage& message) override { onMessage(message); }
  std::function<void(const IVSLMessage&)> onMessage;
};

TEST_F(Utils, TheLastSubscriberHearsFirstAndTheGoneHearNothing) {
  Widget a(Note("a"));
  auto b = std::make_unique<Widget>(Note("b"));
  Widget c([&](const IVSLMessage&) {
    seen.push_back("c");
    // Removing a subscriber during delivery takes effect at once: b comes after c in the order and
    // must not hear this message.
    VSLBottomBarPubSub::UnSubscribe(b.get());
    throw std::runtime_error("torn");
  });
  VSLBottomBarPubSub::Subscribe(&a);
  EXPECT_EQ(Logged().back(), "Subscriber Widget is already subscribed");
  VSLBottomBarPubSub::Publish(IVSLMessage());
  EXPECT_THAT(seen, ElementsAre("c", "a"));
  EXPECT_THAT(Reported(), ElementsAre("torn"));
  VSLBottomBarPubSub::Subscribe(b.get());
  // Destroyed while still subscribed, so the next message has to pass over it.
  b.reset();
  VSLBottomBarPubSub::Publish(IVSLMessage());
  EXPECT_THAT(seen, ElementsAre("c", "a", "c", "a"));
}

TEST_F(Utils, BottomBarActionsComeByNameOrNumber) {
  using enum VSLBottomBarButtonActionType;
  std::vector<VSLBottomBarButtonActionType> updated, deleted;
  const Widget bar([&](const IVSLMessage& message) {
    if (auto* update = dynamic_cast<const VSLBottomBarButtonUpdateMessage*>(&message)) updated.push_back(update->ActionToUpdate);
    if (auto* modify = dynamic_cast<const VSLBottomBarButtonModifyMessage*>(&message)) deleted.push_back(modify->ButtonAction);
  });
  // Names are matched with their case, and a number works as well: 7 is Album. The other three
  // texts publish no update.
  for (const auto* action : {"7", "Album", "album", "Casino", ""}) {
    VSLBottomBarPubSub::UpdateWidgetInBottomBar(action, false, 60);
  }
  VSLBottomBarPubSub::RemoveWidgetFromBottomBar("OpenDailyMissions");
  EXPECT_THAT(updated, ElementsAre(Album, Album));
  EXPECT_THAT(deleted, ElementsAre(OpenDailyMissions));
}

// ---- Threads

TEST_F(Utils, ActionsOfOtherThreadsRunInOrderInTheNextFrame) {
  std::ostringstream console;
  // Kept so that clog can be given back its own buffer before the local console is destroyed.
  auto* before = std::clog.rdbuf(console.rdbuf());
  std::thread([&] {
    // The queue must not stay locked while an action runs, or the inner thread could not enqueue
    // and join would hang. Its action joins the end of the queue and still runs in the same frame,
    // after 3.
    MainThreadDispatcher::Enqueue([&] {
      seen.push_back("1");
      // An action may wait for a thread that enqueues.
      std::thread([&] { MainThreadDispatcher::Enqueue(Note("4")); }).join();
    });
    MainThreadDispatcher::Enqueue([] { throw std::runtime_error("slip"); });
    MainThreadDispatcher::Enqueue(Note("3"));
  }).join();
  MainThreadDispatcher::Enqueue(nullptr);
  EXPECT_THAT(seen, IsEmpty());
  Frames(1);
  EXPECT_THAT(seen, ElementsAre("1", "3", "4"));

  Node& second = Node::New("second");
  // A second dispatcher retires its node, so one instance remains in charge of the queue.
  second.Add<MainThreadDispatcher>();
  EXPECT_TRUE(second.IsRetired());
  std::clog.rdbuf(before);
  EXPECT_THAT(console.str(), HasSubstr("[MainThreadDispatcher] Attempted to enqueue null Action\n"));
  EXPECT_THAT(console.str(), HasSubstr("Error executing queued action: slip"));
  EXPECT_THAT(console.str(), HasSubstr("Duplicate instance detected, destroying..."));
}

}  // namespace
}  // namespace Vostrel
