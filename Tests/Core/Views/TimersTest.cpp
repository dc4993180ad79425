/*
 * Checks countdown labels by moving time in steps of a second and reading the text. The fixture
 * holds one node with a label, to which each test adds the timer it needs. Some tests also shift
 * the device clock or the server time, to see that the count stays right.
 */
#include "Core/Services/ServerTimeService.h"
#include "Core/Views/VSLTextComponent.h"
#include "Core/Views/VSLTimerComponent.h"
#include "Core/Views/VSLTimerRoundedComponent.h"
#include "Tests/Core/Program.h"

namespace Vostrel {
namespace {

using testing::ElementsAre;

struct Timers : ProgramTest {
  Timers() {
    ServerTimeService::Reset();
    node.Add<VSLTextComponent>();
  }
  static DateTime In(double seconds) { return DateTime::UtcNow() + TimeSpan::FromSeconds(seconds); }
  // What the label shows in each of the next seconds.
  std::vector<std::string> Shown(int seconds) {
    // The label is read before time moves, so the first entry is what it shows now.
    std::vector<std::string> shown;
    for (int i = 0; i < seconds; ++i) {
      shown.push_back(text.text);
      Frames(1, 1);
    }
    return shown;
  }

  Node& node = Node::New("timer");
  Text& text = node.Add<Text>();
  int ended = 0;
};

TEST_F(Timers, ShowTheTimeLeftAndTheEnd) {
  auto& timer = node.Add<VSLTimerComponent>();
  timer.OnEnabled();  // before there is anything to count
  timer.Init(VSLTimerComponentData{.TimeToEndUtc = In(63),
                                   .TimerEndedAction = [&] { text.text += "+"; },
                                   .ColorData = VSLTimerColorData{61, {1, 0, 0, 1}},
                                   .TimerEndedText = "over"});
  EXPECT_EQ(text.text, "1m 3s");
  EXPECT_EQ(text.color, Color::White());
  // 63 - 2 = 61 seconds are left, which reaches the limit in ColorData, so the text turns red.
  Frames(2, 1);
  EXPECT_EQ(text.color, Color(1, 0, 0, 1));
  Frames(59, 1);
  // The action adds "+" to the label, yet only "over" is seen, so the end text is written after
  // the action has run.
  EXPECT_THAT(Shown(4), ElementsAre("2s", "1s", "over", "over"));

  timer.Init(In(-1));
  EXPECT_EQ(text.text, "over");
  // An end that is already past shows its text at once but does not call the action.
  timer.Init(VSLTimerComponentData{.TimeToEndUtc = In(-1), .TimerEndedAction = [&] { ++ended; }, .TimerEndedText = "too late"});
  EXPECT_EQ(text.text, "too late");
  Frames(2, 1);
  EXPECT_EQ(ended, 0);
}

TEST_F(Timers, ShowTheWholeTimeWhenTheyAreUsedAgain) {
  auto& timer = node.Add<VSLTimerComponent>();
  timer.CountDown(TimeSpan::FromSeconds(15));
  Frames(8, 1);
  node.SetActive(false);
  node.SetActive(true);
  // 8 of the 15 seconds were used up, and nothing of that may carry over into the new count.
  timer.CountDown(TimeSpan::FromSeconds(15));
  EXPECT_EQ(text.text, "15s");
}

TEST_F(Timers, CountTheSameOnAPhoneWhoseClockIsWrong) {
  auto& timer = node.Add<VSLTimerComponent>();
  for (const std::int64_t ahead : {0, 600'000, -600'000}) {
    ServerTimeService::Reset();
    // The device clock is 0 or 600 seconds ahead of the server or 600 behind it, and the label
    // must be the same each time.
    ServerTimeService::UpdateServerTime(Clock::UtcMs() - ahead, Clock::UtcMs());
    timer.CountDown(TimeSpan::FromSeconds(14));
    EXPECT_EQ(text.text, "14s") << ahead;
  }
}

TEST_F(Timers, GoOnWhenTheClockWasSetBackOrTheEndBeginsAnew) {
  auto& timer = node.Add<VSLTimerComponent>();
  timer.Init(VSLTimerComponentData{.TimeToEndUtc = In(2), .TimerEndedAction = [&] {
                                     ++ended;
                                     timer.Init(VSLTimerComponentData{.TimeToEndUtc = In(3), .TimerEndedText = "over"});
                                   }});
  Frames(1, 1);
  // One second was left, so five seconds back make it six. The label changes only with the next
  // second, which is why "1s" is followed by "5s".
  Clock::SetUtcMs(Clock::UtcMs() - 5000);
  EXPECT_THAT(Shown(6), ElementsAre("1s", "5s", "4s", "3s", "2s", "1s"));
  EXPECT_EQ(ended, 1);
  // The action started a new count from inside the old one's end, and that end must not overwrite
  // it. The new count has no action, so ended stays at 1.
  EXPECT_THAT(Shown(4), ElementsAre("3s", "2s", "1s", "over"));
  EXPECT_EQ(ended, 1);
}

TEST_F(Timers, RestWhileTheyAreHidden) {
  auto& timer = node.Add<VSLTimerComponent>();
  timer.Init(In(5));
  node.SetActive(false);
  Frames(3, 1);
  node.SetActive(true);
  // The label still has its old text after the hidden seconds, but the time remaining is 5 - 3 =
  // 2.
  EXPECT_EQ(text.text, "5s");
  World::Pause(false);
  EXPECT_EQ(timer.TimeRemaining(), TimeSpan::FromSeconds(2));
}

TEST_F(Timers, RoundedOnesShowZeroForASecond) {
  auto& timer = node.Add<VSLTimerRoundedComponent>();
  bool again = false;
  const VSLTimerRoundedComponentData data{3,
                                          [&] {
                                            ++ended;
                                            // The exchange clears the flag, so the timer is
                                            // restarted from its own action only once.
                                            if (std::exchange(again, false)) timer.Init(VSLTimerRoundedComponentData{1});
                                          },
                                          true};
  // A count of zero leaves the label empty and does not call its action.
  timer.Init(VSLTimerRoundedComponentData{0, [&] { ++ended; }});
  EXPECT_EQ(text.text, "");
  again = true;
  timer.Init(data);
  EXPECT_THAT(Shown(4), ElementsAre("3", "2", "1", "0"));
  EXPECT_EQ(ended, 1);
  EXPECT_THAT(Shown(3), ElementsAre("1", "0", "0"));
  EXPECT_EQ(ended, 1);

  timer.Init(data);
  World::Pause(true);
  // The clock jumps past the end during the pause. After resuming, the next second shows "0" and
  // the action runs once.
  Clock::SetUtcMs(Clock::UtcMs() + 10'600);
  World::Pause(false);
  EXPECT_THAT(Shown(2), ElementsAre("3", "0"));
  EXPECT_EQ(ended, 2);
}

}  // namespace
}  // namespace Vostrel
