/*
 * Checks tweens from the bottom up: easing functions, curves and paths as plain calculations, then
 * running tweens, sequences and code that waits for them. Running ones are advanced in frames of
 * 0.1 s or a stated length, and tests read the value, the node or a journal of callbacks. The
 * journal is a single string, so it shows the order of the callbacks as well as their number.
 */
#include "Engine/Animation/Tween.h"

#include "Engine/Assets/Values.h"
#include "Engine/Loop/Task.h"
#include "Engine/UI/Canvas.h"
#include "Tests/Engine/World.h"

namespace {

using namespace Engine;

struct Tweens : WorldTest {
  Node& node = Node::New("n");
  float value = 0;
  std::string journal;

  // Linear easing keeps the expected values simple shares of the way. The tween reads and writes a
  // member of the fixture, which lets a test change the value from outside while the tween waits
  // or after it has ended.
  Tween Run(float to, float seconds) {
    return Tween::To([this] { return value; }, [this](float now) { value = now; }, to, seconds).Ease(Ease::Linear);
  }
  auto Note(std::string text) {
    // The text is copied into the callback, which runs long after the call that made it.
    return [this, text] { journal += text; };
  }
};

TEST(Eases, RunFromStartToEndInTheirOwnWay) {
  struct {
    Ease ease;
    double quarter, half;
  } const cases[] = {
      {Ease::Linear, 0.25, 0.5},         {Ease::InQuad, 0.0625, 0.25},     {Ease::OutQuad, 0.4375, 0.75},
      {Ease::InOutCubic, 0.0625, 0.5},   {Ease::InSine, 0.07612, 0.29289}, {Ease::OutCirc, 0.66144, 0.86603},
      {Ease::InBack, -0.06414, -0.0877}, {Ease::OutBack, 0.81741, 1.0877}, {Ease::OutBounce, 0.47266, 0.76563},
      {Ease::InExpo, 0.00552, 0.03125},  {Ease::InOutQuint, 0.01563, 0.5}, {Ease::OutElastic, 0.91161, 1.01563},
  };
  for (const auto& one : cases) {
    EXPECT_NEAR(Eased(one.ease, 0.25), one.quarter, 1e-5) << EnumName(one.ease);
    EXPECT_NEAR(Eased(one.ease, 0.5), one.half, 1e-5) << EnumName(one.ease);
  }
  // Going through the enum's own members takes in easings the table above leaves out. Each must
  // start near 0, end near 1 and have no jump in the middle, where the InOut kinds change formula.
  // The exponential ones start at 2^-10, about 0.001, hence the wider tolerance at the ends.
  for (const auto& member : EnumOf<Ease>().members) {
    const auto ease = static_cast<Ease>(member.value);
    EXPECT_NEAR(Eased(ease, 1e-9), 0, 2e-3) << member.name;
    EXPECT_NEAR(Eased(ease, 1 - 1e-9), 1, 2e-3) << member.name;
    EXPECT_NEAR(Eased(ease, 0.5 - 1e-9), Eased(ease, 0.5 + 1e-9), 1e-3) << member.name;
  }
}

TEST(Curves, PassTheirKeysWithTheirSlopes) {
  EXPECT_FLOAT_EQ(AnimationCurve::Linear(0, 1, 2, 5)(0.5f), 2);
  // The smooth curve is 3t² - 2t³: 0.1875 - 0.03125 = 0.15625.
  EXPECT_FLOAT_EQ(AnimationCurve::EaseInOut()(0.25f), 0.15625f);
  EXPECT_FLOAT_EQ(AnimationCurve()(0.5f), 0);
  const AnimationCurve hill({{0, 0, 0, 0}, {0.5f, 2, 0, 0}, {1, 1, 0, 0}});
  // Outside its keys a curve holds the value of the nearest one. Between two keys with flat
  // slopes, the middle is their mean: 1.5 between 2 and 1.
  EXPECT_FLOAT_EQ(hill(-1), 0);
  EXPECT_FLOAT_EQ(hill(0.5f), 2);
  EXPECT_FLOAT_EQ(hill(0.75f), 1.5f);
  EXPECT_FLOAT_EQ(hill(3), 1);
  AnimationCurve written;
  // The written form is time:value,slope. From 1 at a slope of 2, half a second leads to 2.
  EXPECT_TRUE(TextForms::All().at(typeid(AnimationCurve))("0:1,2 2:5,2", &written));
  EXPECT_FLOAT_EQ(written(0.5f), 2);
}

TEST(Paths, AreTravelledEvenlyThroughTheirPoints) {
  const std::vector<Vector3> corner = {{0, 0}, {30, 0}, {30, 10}};
  // Half of the whole length of 40 is 20, still on the first leg. Counting points and not distance
  // would give the corner at 30.
  EXPECT_NEAR(Path(corner, PathType::Linear).At(0.5).x, 20, 1e-3);
  const Path round(corner, PathType::CatmullRom);
  EXPECT_EQ(round.At(0), corner[0]);
  EXPECT_EQ(round.At(1), corner[2]);
  const Path bezier({{0, 0}, {0, 10}, {10, 10}, {10, 0}}, PathType::CubicBezier);
  EXPECT_NEAR(bezier.At(0.5).x, 5, 1e-2);
  EXPECT_NEAR(bezier.At(0.5).y, 7.5f, 1e-2);
  for (const Path& path : {round, bezier}) {
    for (int i = 0; i < 20; ++i) {
      // Equal steps in time must cover equal distances, within a tenth of a step. A curve's own
      // parameter doesn't do that by itself.
      EXPECT_NEAR((path.At((i + 1) / 20.0) - path.At(i / 20.0)).Length(), path.Length() / 20, path.Length() / 200);
    }
  }
  EXPECT_EQ(Path({{4, 5}}, PathType::Linear).At(0.7), Vector3(4, 5));
}

TEST_F(Tweens, TakeTheirTimeAndTellInOrder) {
  const auto tween = Run(10, 0.3f).Delay(0.1f).OnStart(Note("start ")).OnUpdate(Note("u")).OnComplete(Note(" old"));
  // A second OnComplete replaces the first, so " old" is never heard, while AlsoOnComplete adds to
  // it. OnKill comes last, also for a tween that ended by itself.
  tween.OnComplete(Note(" done")).AlsoOnComplete(Note(" too")).OnKill(Note(" killed"));
  value = 4;
  Frames(1);
  EXPECT_EQ(value, 4) << "waits for its delay";
  Frames(2);
  // The start was read after the delay began, so the way is from 4 to 10, and two thirds of it
  // lead to 8.
  EXPECT_NEAR(value, 8, 1e-4) << "from where the value was when it began";
  EXPECT_NEAR(tween.Elapsed(), 2 / 3.0, 1e-4);
  EXPECT_TRUE(tween.IsPlaying());
  Frames(1);
  EXPECT_EQ(value, 10);
  EXPECT_EQ(journal, "start uuuu done too killed");
  EXPECT_FALSE(tween.IsAlive());
  value = 1;
  Frames(1);
  EXPECT_EQ(value, 1);
}

TEST_F(Tweens, MoveEveryKindOfThing) {
  auto& group = node.Add<Group>();
  std::int64_t chips = 0;
  Color color;
  node.SetAnchoredPosition({10, 20});
  node.SetRotation({0, 0, 350});
  Tween::MoveX(node, 0, 1);
  Tween::MoveY(node, 100, 1).Ease(Ease::Linear);
  Tween::Scale(node, 3, 1).Ease(Ease::Linear);
  Tween::Size(node, {200, 300}, 1).Ease(Ease::Linear);
  Tween::Rotate(node, {0, 0, 10}, 1).Ease(Ease::Linear);
  Tween::Fade(group, 0, 1).Ease(AnimationCurve::EaseInOut());
  // Seven billion doesn't fit into 32 bits, so the amount must stay a 64-bit integer all the way.
  Tween::Value<std::int64_t>(0, 7'000'000'000, 1, [&](std::int64_t now) { chips = now; }).Ease(Ease::Linear);
  Tween::Value(Color{0, 0, 0, 0}, {1, 1, 1, 1}, 1, [&](Color now) { color = now; }).Ease(Ease::Linear);
  Frames(1, 0.25);
  EXPECT_NEAR(node.AnchoredPosition().x, 10 * (1 - 0.4375), 1e-4) << "out-quad is the default";
  EXPECT_NEAR(node.AnchoredPosition().y, 40, 1e-4);
  EXPECT_NEAR(node.Scale().x, 1.5, 1e-4);
  EXPECT_EQ(node.Size(), Vector2(125, 150));
  EXPECT_NEAR(node.Rotation().z, 355, 1e-3) << "the short way round";
  EXPECT_NEAR(group.alpha, 1 - 0.15625, 1e-4);
  EXPECT_EQ(chips, 1'750'000'000);
  EXPECT_EQ(color, Color(0.25f, 0.25f, 0.25f, 0.25f));

  Tween::KillAll();
  Tween::Rotate(node, {0, 0, 720}, 1, Turn::Added).Ease(Ease::Linear);
  Tween::Move(node, {3, 3}, 1).Ease(Ease::Linear).Snap();
  // Both starting points are changed after the tweens were made. The results fit only if a tween
  // reads its start when it first runs.
  node.SetRotation({});
  node.SetAnchoredPosition({});
  Frames(1, 0.5);
  // An added turn keeps its full 720 degrees and doesn't take the short way. The move is at 1.5
  // and Snap makes that a whole 2.
  EXPECT_NEAR(node.Rotation().z, 360, 1e-3);
  EXPECT_EQ(node.AnchoredPosition(), Vector2(2, 2));
}

TEST_F(Tweens, ShakesStayWithinTheirStrengthAndReturn) {
  for (const auto mode : {Shake::Randomness::Full, Shake::Randomness::Harmonic}) {
    node.SetRotation({0, 0, 30});
    Tween::ShakeRotation(node, 1, {.strength = {0, 0, 20}, .mode = mode}).Ease(Ease::Linear);
    float widest = 0;
    // Nineteen steps of 0.05 s stay inside the second; the twentieth, after the loop, ends it and
    // must restore the rotation exactly.
    for (int i = 0; i < 19; ++i) {
      Frames(1, 0.05);
      widest = std::max(widest, std::abs(node.Rotation().z - 30));
    }
    EXPECT_GT(widest, 0);
    EXPECT_LE(widest, 20);
    Frames(1, 0.05);
    EXPECT_EQ(node.Rotation(), Vector3(0, 0, 30));
  }
}

TEST_F(Tweens, LoopAndTurnBack) {
  struct {
    int loops;
    Loop kind;
    std::vector<float> seen;
  } const cases[] = {
      {2, Loop::Restart, {5, 0, 5, 10, 10}},
      {3, Loop::YoYo, {5, 10, 5, 0, 5, 10, 10}},
      {-1, Loop::YoYo, {5, 10, 5, 0, 5, 10, 5}},
  };
  for (const auto& one : cases) {
    value = 0;
    const auto tween = Run(10, 0.2f).Loops(one.loops, one.kind);
    for (std::size_t i = 0; i < one.seen.size(); ++i) {
      Frames(1);
      EXPECT_NEAR(value, one.seen[i], 1e-3) << one.loops << " at " << i;
    }
    tween.Complete();
    EXPECT_FALSE(tween.IsAlive());
  }
}

TEST_F(Tweens, GameTimeMayStandStill) {
  float real = 0;
  // At double speed the 0.2 s after the pause count as 0.4 s, giving 4. The two in real time run
  // on during the pause.
  Run(10, 1).Speed(2);
  Tween::Value(0.f, 10, 1, [&](float now) { real = now; }).Ease(Ease::Linear).InRealTime();
  int called = 0;
  Tween::Call(0.2f, [&] { ++called; }).InRealTime();
  Clock::SetScale(0);
  Frames(2);
  Clock::SetScale(1);
  EXPECT_EQ(value, 0);
  EXPECT_NEAR(real, 2, 1e-3);
  EXPECT_EQ(called, 1);
  Frames(2);
  EXPECT_NEAR(value, 4, 1e-3);
}

TEST_F(Tweens, KeptOnesPlayAgainAndBackwards) {
  const auto tween = Run(10, 0.2f).Keep().OnComplete(Note("done "));
  Frames(3);
  EXPECT_TRUE(tween.IsAlive());
  EXPECT_FALSE(tween.IsPlaying());
  // Arriving back at the start doesn't call OnComplete: the journal holds one "done" from the
  // first run and one from the run after Restart.
  tween.PlayBackwards();
  Frames(1);
  EXPECT_NEAR(value, 5, 1e-3);
  Frames(2);
  EXPECT_EQ(value, 0);
  tween.Restart();
  Frames(1);
  tween.Pause();
  Frames(3);
  EXPECT_NEAR(value, 5, 1e-3);
  tween.Play();
  Frames(1);
  EXPECT_EQ(value, 10);
  tween.Rewind();
  Frames(2);
  EXPECT_EQ(value, 0);
  EXPECT_EQ(journal, "done done ");
}

TEST_F(Tweens, EndWhenKilledOrWhenTheirTargetIsGone) {
  const auto killed = Run(10, 1).OnComplete(Note("killed completed ")).OnKill(Note("killed "));
  const auto completed = Run(10, 1).Target(node).OnComplete(Note("completed "));
  const auto named = Run(10, 1).Id("drop").OnComplete(Note("named completed "));
  Node& doomed = Node::New("d");
  const auto orphan = Tween::Move(doomed, {5, 5}, 1).OnComplete(Note("orphan "));
  const auto sleeping = Tween::Move(node, {5, 5}, 0.2f);
  // The scaled node is destroyed halfway, but the sequence outlives that part and still makes its
  // call at the usual time.
  Sequence::New().Append(Tween::Scale(doomed, 2, 0.2f)).Call(Note("went on "));
  node.SetActive(false);
  Frames(1);
  killed.Kill();
  // Killing twice is allowed and tells OnKill once. OnComplete stays silent for a killed tween.
  killed.Kill();
  Tween::CompleteAll(node);
  Tween::KillAll("drop");
  DestroyNow(&doomed);
  Frames(2);
  EXPECT_EQ(journal, "killed completed went on ");
  EXPECT_EQ(node.AnchoredPosition(), Vector2(5, 5)) << "an inactive node moves on";
  for (const auto& tween : {killed, completed, named, orphan, sleeping, Tween()}) EXPECT_FALSE(tween.IsAlive());
}

TEST_F(Tweens, CallbacksMayKillStartAndFail) {
  SetReportSink({{}, [&](const std::exception& error, const auto&) { journal += error.what(); }});
  Tween self;
  // The value has already been written when OnUpdate runs, so the first step to 1 remains although
  // the tween ends itself there.
  self = Run(10, 1).OnUpdate([&] { self.Kill(); }).OnComplete(Note("never"));
  Tween::Call(0.1f, [&] { Tween::Call(0.1f, Note("second ")); });
  // An exception from a setter is reported and ends that tween alone; the others carry on in the
  // same frame and later.
  const auto failing = Tween::Value(0.f, 1, 1, [](float) { throw std::runtime_error("stumbled "); });
  Frames(1);
  EXPECT_NEAR(value, 1, 1e-3);
  EXPECT_FALSE(failing.IsAlive());
  Frames(2);
  EXPECT_EQ(journal, "stumbled second ");
  SetReportSink({});
}

TEST_F(Tweens, SequencesKeepTheirTimes) {
  Node& other = Node::New("o");
  const auto sequence = Sequence::New();
  // Join starts together with the part before it, and the call comes when that part ends.
  // WaitFirst shifts everything by 0.1 s, also the call placed at 0.1 s, which therefore comes at
  // 0.2 s. In all: 0.1 + 0.2 + 0.1 + 0.2 = 0.6 s.
  sequence.Append(Tween::Scale(node, 2, 0.2f).Ease(Ease::Linear).OnComplete(Note("grown ")))
      .Join(Tween::MoveX(other, 10, 0.1f).Ease(Ease::Linear))
      .Call(Note("between "))
      .Wait(0.1f)
      .Append(Tween::Scale(node, 1, 0.2f).Ease(Ease::Linear))
      .CallAt(0.1f, Note("early "))
      .WaitFirst(0.1f)
      .OnComplete(Note("done"));
  EXPECT_NEAR(sequence.Duration(), 0.6, 1e-6);
  const float scales[] = {1, 1.5, 2, 2, 1.5, 1, 1};
  const char* const told[] = {"", "early ", "early grown between "};
  for (int i = 0; i < 7; ++i) {
    Frames(1);
    EXPECT_NEAR(node.Scale().x, scales[i], 1e-3) << i;
    // The three expected notes are 20 characters long, so the cut leaves out the "done" that comes
    // with the sixth frame.
    EXPECT_EQ(journal.substr(0, 20), told[std::min(i, 2)]) << i;
    EXPECT_NEAR(other.AnchoredPosition().x, i == 0 ? 0 : 10, 1e-3) << i;
  }
  EXPECT_EQ(journal, "early grown between done");
  EXPECT_FALSE(sequence.IsAlive());
}

TEST_F(Tweens, SequencesLoopTurnBackAndNest) {
  const auto pulse = [&] {
    return Sequence::New().Append(Tween::Scale(node, 2, 0.1f)).Append(Tween::Scale(node, 3, 0.1f)).Call(Note("x"));
  };
  // Each part lasts exactly one frame. The second frame ends the first round and shows the start
  // of the next, so the scale reads 1 and never 3, but the call at the end of the round was still
  // made.
  const auto restarting = Sequence::New().Append(pulse()).Loops(2);
  Frames(1);
  EXPECT_NEAR(node.Scale().x, 2, 1e-3);
  Frames(1);
  EXPECT_NEAR(node.Scale().x, 1, 1e-3) << "the second loop begins where the first began";
  EXPECT_EQ(journal, "x");
  Frames(2);
  EXPECT_NEAR(node.Scale().x, 3, 1e-3);
  EXPECT_EQ(journal, "xx");
  EXPECT_FALSE(restarting.IsAlive());

  node.SetScale({1, 1, 1});
  pulse().Loops(-1, Loop::YoYo);
  for (const float scale : {2, 3, 2, 1, 2, 3}) {
    Frames(1);
    EXPECT_NEAR(node.Scale().x, scale, 1e-3);
  }
  // The sequence has no target of its own here; it ends because what it animates belongs to the
  // node.
  Tween::KillAll(node);
  Frames(1);
  EXPECT_NEAR(node.Scale().x, 3, 1e-3);

  journal.clear();
  const auto one = pulse().OnComplete(Note("end"));
  one.Complete();
  EXPECT_EQ(journal, "xend") << "a jump to the end passes all that lies between";
}

struct Waiter : Component {
  int woken = 0;
  // The handle is taken by value, so the coroutine keeps its own copy while it is suspended.
  Routine Await(Tween tween) {
    co_await tween;
    ++woken;
  }
};
Task<> Await(Tween tween, int& woken) {
  co_await tween;
  ++woken;
}

TEST_F(Tweens, EndTheWaitForThem) {
  auto& waiter = node.Add<Waiter>();
  int tasks = 0;
  const auto finishing = Run(1, 0.1f), killed = Run(1, 9), kept = Run(1, 0.1f).Keep();
  // Each tween is awaited by a routine and by a task. The finished one and the kept one wake both
  // after 0.1 s, though the kept one stays alive; the killed one wakes them only when it is
  // killed.
  for (const auto& tween : {finishing, killed, kept, Tween()}) {
    waiter.StartRoutine(waiter.Await(tween));
    Await(tween, tasks);
  }
  EXPECT_EQ(waiter.woken, 1) << "an empty one is over";
  Frames(2);
  EXPECT_EQ(waiter.woken, 3);
  EXPECT_EQ(tasks, 3);
  killed.Kill();
  Frames(1);
  EXPECT_EQ(waiter.woken, 4);
  EXPECT_EQ(tasks, 4);
}

}  // namespace
