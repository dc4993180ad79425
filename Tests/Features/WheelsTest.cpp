/*
 * Plays the lucky and the golden wheel through their buttons, puts server answers straight into
 * the wheel model and steps time by hand, then checks angles, labels, balances and closings. For
 * the lucky wheel, Open brings up the module and its data, Press starts a spin, Answer delivers
 * the win, and frames must pass before the disc rests and the prize can be collected. The golden
 * wheel reuses these helpers, but there the end of a purchase decides whether the disc turns. Both
 * kinds of test share the wheel model behind Wheels(), so data has to be told before a screen can
 * show it.
 */
#include "Core/Base/VSLTimeManager.h"
#include "Core/Server/ServerPush.h"
#include "Engine/Input/Input.h"
#include "Engine/UI/LayoutGroup.h"
#include "Features/Wheels/LuckyWheelModule.h"
#include "Tests/App/Player.h"
#include "Tests/Engine/Data/ScratchData.h"

namespace Vostrel {
namespace {

// Ten slices make 36 degrees each, the step behind the angles expected below: slice 4 rests at
// -144.
constexpr int kSlices = 10;

struct WheelsTest : PlayerTest {
  ScratchData data;

  WheelsTest() { Player().CurrenciesModel[VSLCurrency::spins] = 10; }

  // Slice i holds 1000 * (i + 1) coins, except slice 2, which holds 3 spins. The event is raised
  // by hand once the model is filled, because listeners react to the event and read the model.
  // nextSpin is in seconds from now.
  static void TellWheel(std::int32_t spins = 10, std::int64_t nextSpin = 0) {
    WheelData wheel{.spins = spins, .enabled = true, .nextSpin = nextSpin, .spinDuration = 1, .spinsMultipliers = {1, 2, 5}};
    for (int i = 0; i < kSlices; ++i) wheel.slices.push_back({"coins", 1000 * (i + 1)});
    wheel.slices[2] = {"spins", 3};
    Wheels().CreateLuckyWheelData(wheel);
    Wheels().OnCreatedWheelData.SafeInvoke();
  }
  // The module is opened first and gets its data afterwards, as with an answer that takes a while.
  // The 20 frames are one second, enough for the buttons to become usable.
  LuckyWheelScreen& Open() {
    module = &Make<LuckyWheelModule>("Wheels/module");
    module->Initialize([this] {
      ++closed;
      module->CloseWheel();
    });
    module->OpenWheel(true);
    TellWheel();
    Frames(20, 0.05);
    return *module->LuckyWheelScreen;
  }
  // False means the button is missing, hidden or locked, so tests also use it to show that
  // something can't be pressed. The click goes straight to the button and doesn't pass through the
  // input system.
  static bool Press(const Component& screen, std::string_view name) {
    const Node* button = screen.GetNode().FindDescendant(name);
    if (!button || !button->IsActiveInHierarchy() || !button->Get<Button>()->IsInteractable()) return false;
    button->Get<Button>()->Click();
    return true;
  }
  // The assignment through the base class fills only the win part of the response, so the
  // multipliers are set on their own. The model is updated before the event, since the screen
  // takes the win from it.
  static void Answer(const WheelWinData& win) {
    SpinWheelResponse::SpinData spin;
    static_cast<WheelWinData&>(spin) = win;
    spin.spinsMultipliers = {1, 2, 5};
    Wheels().UpdateWheelData(spin);
    Wheels().onSpinWheel.SafeInvoke();
  }
  static float Angle(const Component& screen) { return screen.GetNode().GetInChildren<WheelOfFortune>()->GetNode().Rotation().z; }

  // Set by Open; a test that doesn't call Open has to make the module itself before using it.
  Ref<LuckyWheelModule> module;
  int closed = 0;
};

TEST_F(WheelsTest, ASpinTurnsWholeRoundsAndEndsOnItsSlice) {
  TellWheel();
  auto& wheel = Make<WheelOfFortune>("Wheels/lucky_disc");
  int stopped = 0;
  wheel.WheelStopped.Add([&] { ++stopped; });
  const struct {
    float duration;
    int slice;
    double frame;
    int rounds;
  } cases[] = {{2.5f, 3, 0.05, 2}, {3.5f, 0, 0.033, 4}, {0, 9, 0.016, 3}, {1, 5, 0.7, 1}};
  // The angle runs downwards: 2.5 seconds to slice 3 takes two rounds and 108 degrees, so the
  // lowest angle seen is near -828, while the disc comes to rest at -108. Even a duration of 0
  // turns three rounds.
  for (const auto& [duration, slice, frame, rounds] : cases) {
    Wheels().luckyWheelData->spinDuration = duration;
    wheel.GetNode().SetRotation({});
    stopped = 0;
    wheel.SpinWheel(slice);
    float least = 0;
    while (wheel.IsSpinning()) {
      least = std::min(least, wheel.GetNode().Rotation().z);
      Frames(1, frame);
    }
    EXPECT_FLOAT_EQ(wheel.GetNode().Rotation().z, -36.f * static_cast<float>(slice));
    EXPECT_EQ(stopped, 1);
    // Frames of 0.7 seconds are too coarse to catch the disc near its lowest angle, so only the
    // resting place is checked there.
    if (frame < 0.1) {
      EXPECT_NEAR(least, -360 * rounds - 36 * slice, 4) << duration;
    }
  }
  // A new spin replaces the one under way. The count stands at 1 from the last case, and only the
  // spin to slice 7 adds to it, ending at 7 * -36 = -252.
  wheel.SpinWheel(1);
  Frames(3, 0.05);
  wheel.SpinWheel(7);
  Frames(100, 0.05);
  EXPECT_FLOAT_EQ(wheel.GetNode().Rotation().z, -252);
  EXPECT_EQ(stopped, 2) << "the spin that was given up doesn't end";
}

TEST_F(WheelsTest, EveryPrizeIsWhatTheServerSays) {
  auto& screen = Open();
  // The multiplier stays as it was between rounds: one click makes it 2, the click in the third
  // round makes it 5. Hence 3 spins on slice 2 show as "+15", and no chips are added.
  const struct {
    WheelWinData win;
    int multiplierClicks;
    const char *label, *text;
    std::int64_t chips;
  } cases[] = {{{.win = 5000, .extraSpins = 9, .index = 4}, 0, "winSumLabel2", "5,000", 5000},
               {{.win = 20000, .extraSpins = 7, .index = 9}, 1, "winSumLabel2", "20,000", 20000},
               {{.win = 0, .extraSpins = 11, .index = 2}, 1, "spinsWinLabel", "+15", 0}};
  for (const auto& [win, clicks, label, text, chips] : cases) {
    const auto before = Balance(VSLCurrency::chips);
    for (int i = 0; i < clicks; ++i) EXPECT_TRUE(Press(screen, "multiplierButton"));
    EXPECT_TRUE(Press(screen, "spinButton"));
    EXPECT_FALSE(Press(screen, "spinButton"));
    Answer(win);
    Frames(30, 0.05);
    EXPECT_FLOAT_EQ(Angle(screen), -36.f * static_cast<float>(win.index));
    EXPECT_EQ(Label(screen, label).text, text);
    EXPECT_TRUE(Press(screen, "collectButton"));
    Frames(60, 0.05);
    EXPECT_EQ(Balance(VSLCurrency::chips) - before, chips);
    EXPECT_EQ(Label(screen, "spinsLeftLabel").text, std::to_string(win.extraSpins) + " Spins Left");
  }
}

TEST_F(WheelsTest, APrizeIsSeenBeforeItIsCollected) {
  auto& screen = Open();
  EXPECT_TRUE(Press(screen, "spinButton"));
  Answer({.win = 5000, .extraSpins = 9, .index = 4});
  const auto& collect = *screen.GetNode().FindDescendant("collectButton");
  const auto& prize = *screen.GetNode().FindDescendant("winPanel");
  // Stops at the first frame in which the button is active; the limit of 60 keeps a button that
  // never comes from hanging the test.
  for (int i = 0; i < 60 && !collect.IsActive(); ++i) Frames(1, 0.05);
  // The first tap comes 0.05 seconds after that and must leave the prize open; the second, 1.5
  // seconds later, must close it. Input::Tap is used because Press would skip the hit test.
  for (const bool isSeen : {false, true}) {  // who taps in haste hits a button that isn't there yet
    Frames(1, 0.05);
    Input::Tap(collect);
    Frames(30, 0.05);
    EXPECT_EQ(prize.IsActive(), !isSeen);
  }
}

TEST_F(WheelsTest, AnAnswerWithoutAPrizeIsNone) {
  Open();
  int turned = 0, refused = 0;
  Wheels().onSpinWheel.Add([&] { ++turned; });
  Wheels().onSpinRefused.Add([&] { ++refused; });
  // The golden model has to exist before the loop below can put a win into it and read it back.
  Wheels().CreateGoldenWheelData({});
  const auto tell = [](std::string_view event, const char* text) { ServerPushes::Tell(event, ParseJson(text), PushAudience::Player); };
  // These go through the real push handling, unlike Answer. Each of the four texts must count as a
  // refusal and none as a spin.
  for (const auto* text : {"{}", R"({"spin_data": null})", R"({"spin_data": {}})", R"({"error": {"code": 5}})"}) tell("gotWheel", text);
  EXPECT_EQ(turned, 0);
  EXPECT_EQ(refused, 4);
  for (const auto* text : {R"({"golden_spin_results": null})", R"({"golden_spin_results": {}})"}) {
    // An old win is put in first, so the check fails if an empty result merely leaves the model
    // alone.
    Wheels().UpdateGoldenWheelData({.win = 5, .index = 1});
    tell("verify_purchase_v2", text);
    EXPECT_FALSE(Wheels().GoldenWheelModel->winData) << text;
  }
}

TEST_F(WheelsTest, AWheelWithoutAnAnswerCanBeSpunAgain) {
  auto& screen = Open();
  EXPECT_TRUE(Press(screen, "spinButton"));
  // After 14 seconds the button is still locked, after 15.2 it is free again: the wait for an
  // answer ends in between.
  Frames(140, 0.1);
  EXPECT_FALSE(Press(screen, "spinButton"));
  Frames(12, 0.1);
  EXPECT_TRUE(Press(screen, "spinButton"));
  EXPECT_FALSE(closed);
  Wheels().onSpinRefused.SafeInvoke();
  Frames(30, 0.05);
  EXPECT_EQ(closed, 1) << "a refusal leads to the lobby";
}

TEST_F(WheelsTest, ALastSpinIsShownHoweverLateItsAnswerComes) {
  auto& screen = Open();
  EXPECT_TRUE(Press(screen, "spinButton"));
  // 15.2 seconds is past the wait for an answer. With no spins left the wheel could close, but it
  // has to stay until the prize is collected.
  Frames(152, 0.1);
  Answer({.win = 700, .extraSpins = 0, .nextSpin = 60, .index = 1});
  Frames(35, 0.1);
  EXPECT_EQ(closed, 0);
  EXPECT_TRUE(Press(screen, "collectButton"));
}

TEST_F(WheelsTest, AWheelThatComesTooLateDoesNotOpen) {
  module = &Make<LuckyWheelModule>("Wheels/module");
  module->Initialize({});
  module->OpenWheel(true);
  // Six seconds without data and the module gives up, so data that comes later must not bring the
  // wheel up. A fresh opening has to work all the same.
  Frames(120, 0.05);
  TellWheel();
  Frames(5, 0.05);
  EXPECT_FALSE(module->IsWheelShowing);
  module->OpenWheel(true);
  TellWheel();
  EXPECT_TRUE(module->IsWheelShowing);
}

TEST_F(WheelsTest, ThePrizeOfAClosedWheelIsNotLost) {
  auto& screen = Open();
  const auto before = Balance(VSLCurrency::chips);
  EXPECT_TRUE(Press(screen, "spinButton"));
  Answer({.win = 700, .extraSpins = 9, .index = 1});
  // After 0.15 seconds the disc is still turning. Hiding the screen must credit the prize at once,
  // as no frame runs before the balance is read.
  Frames(3, 0.05);
  screen.GetNode().SetActive(false);
  EXPECT_EQ(Balance(VSLCurrency::chips) - before, 700);
}

TEST_F(WheelsTest, ItClosesAfterTheLastSpinAndCanBeOpenedAgainAtOnce) {
  auto& screen = Open();
  EXPECT_TRUE(Press(screen, "spinButton"));
  Answer({.win = 700, .extraSpins = 0, .nextSpin = 60, .index = 1});
  Frames(30, 0.05);
  EXPECT_TRUE(Press(screen, "collectButton"));
  Frames(80, 0.05);
  EXPECT_EQ(closed, 1);
  // The close callback has run, but the wheel still counts as showing, so the next opening falls
  // into the closing. Whatever is left of that must not hide the new one.
  EXPECT_TRUE(module->IsWheelShowing);
  module->OpenWheel(true);
  TellWheel(1);
  Frames(60, 0.05);
  EXPECT_TRUE(screen.GetNode().IsActive()) << "what was to close the last opening";
  EXPECT_EQ(Label(screen, "spinsLeftLabel").text, "1 Spin Left");
  EXPECT_TRUE(Press(screen, "closeButton"));
  Frames(60, 0.05);
  EXPECT_FALSE(screen.GetNode().IsActive());
  EXPECT_FALSE(module->IsWheelShowing);
}

TEST_F(WheelsTest, TheIconCountsDownToTheNextSpin) {
  Open();
  auto& icon = *module->GetLuckyWheelIcon();
  int opened = 0;
  icon.Click.Add([&] { ++opened; });
  // Hours run on past a day: 90000 seconds are 25:00:00. Until a spin is there, clicks on the icon
  // open nothing.
  for (const auto& [seconds, text] : {std::pair{3600, "01:00:00"}, {90000, "25:00:00"}}) {
    TellWheel(0, seconds);
    EXPECT_EQ(Label(icon, "luckBonusReadyInLabel").text, text);
    EXPECT_TRUE(icon.GetNode().FindDescendant("luckBonusReadyInLabel")->IsActiveInHierarchy());
    icon.GetNode().Get<Button>()->Click();
  }
  EXPECT_EQ(opened, 0);
  VSLCurrenciesService::Instance()->TryAddCurrencyAmount(VSLCurrency::spins, 2);  // a gift
  icon.GetNode().Get<Button>()->Click();
  EXPECT_EQ(opened, 1);
  EXPECT_EQ(Label(icon, "luckSpinIndicatorlabel").text, "2");
  // Switching the icon off and on shows whether the sparkle comes back by the number of spins, and
  // not just because it was playing before.
  const auto isSparkling = [&] {
    icon.GetNode().SetActive(false);  // under a window
    icon.GetNode().SetActive(true);
    return icon.GetNode().FindDescendant("luckyWheelParticleOn")->Get<Particles>()->IsPlaying();
  };
  EXPECT_TRUE(isSparkling());
  Answer({.win = 700, .extraSpins = 0, .nextSpin = 60, .index = 1});
  EXPECT_EQ(Label(icon, "luckBonusReadyInLabel").text, "00:01:00");
  EXPECT_FALSE(isSparkling());
  // Added to the present time, the largest value would overflow, yet the time left must stay
  // positive.
  TellWheel(0, std::numeric_limits<std::int64_t>::max());
  EXPECT_GT(Wheels().SecondsToFreeSpin(), 0);
}

TEST_F(WheelsTest, AWheelThatIsOffLeavesNoGapAmongTheIcons) {
  Open();
  Node& row = Node::New("row");
  // With forced expansion even an empty place would get a width, and the check below would prove
  // nothing.
  row.Add<RowLayout>().childForceExpandWidth = false;
  auto& icon = *module->GetLuckyWheelIcon(&row);
  for (const bool isOn : {true, false, true}) {
    Wheels().luckyWheelData->enabled = isOn;
    icon.Refresh();
    Frames(2);
    EXPECT_EQ(row.Child(0).GetRect().width > 0, isOn);
    EXPECT_EQ(icon.GetNode().IsActiveInHierarchy(), isOn);
  }
}

TEST_F(WheelsTest, AnOpenWheelFollowsTheSpins) {
  auto& screen = Open();
  // No frame runs between the change and the reading, so the label has to follow at once.
  const auto have = [&](std::int64_t spins) {
    VSLCurrenciesService::Instance()->TrySetCurrencyAmount(VSLCurrency::spins, spins);
    return Label(screen, "spinsLeftLabel").text;
  };
  EXPECT_EQ(have(12), "12 Spins Left");
  EXPECT_EQ(have(0), "0 Spins Left");
  EXPECT_FALSE(Press(screen, "spinButton"));
  // With 0 spins the wheel gets ready to close; a spin that arrives one second later must call
  // that off.
  Frames(20, 0.05);
  EXPECT_EQ(have(1), "1 Spin Left");
  Frames(60, 0.05);
  EXPECT_EQ(closed, 0) << "it was about to close";
  EXPECT_TRUE(Press(screen, "spinButton"));
  EXPECT_EQ(have(0), "1 Spin Left") << "during a spin the label waits for its end";
}

// ---- The golden wheel

struct GoldenWheelTest : WheelsTest {
  // The model is filled before the screen is made. The amounts differ by one coin, with the
  // highest, 5,000,000, on slice 0, which the jackpot label shortens to "5M".
  GoldenWheelScreen& Offer() {
    GoldenWheelResponse response;
    response.wheel_data = {.goldenMultiplier = 3, .cashier = {.id = 9, .offers = {{.id = 1, .price = {.amount = 2.5f}}}}};
    for (int i = 0; i < kSlices; ++i) response.wheel_data.slices.push_back({"coins", 5'000'000 - i});
    Wheels().CreateGoldenWheelData(response);
    auto& screen = Make<GoldenWheelScreen>("Wheels/golden_wheel");
    screen.Initialize();
    Frames(30, 0.05);
    return screen;
  }
};

TEST_F(GoldenWheelTest, ItSpinsOnlyForWhatWasPaid) {
  TellWheel();
  ShowTopBar(VSLTopBarType::store);
  auto& screen = Offer();
  EXPECT_EQ(Label(screen, "multiplierText").text, "Now X3!");
  EXPECT_EQ(Label(screen, "_jackPotTextHolder").text, "5M");
  // While the purchase runs, the screen can't be closed and the shown balance stands still. When
  // it ends without success, the 500 chips appear and the button works again, as the second round
  // shows.
  for (const auto status : {VSLPurchaseStatus::Cancelled, VSLPurchaseStatus::Failed}) {
    EXPECT_TRUE(Press(screen, "spinButton"));
    EXPECT_FALSE(Press(screen, "closeButton"));
    const auto before = Balance(VSLCurrency::chips);
    Player().CurrenciesModel[VSLCurrency::chips] += 500;
    EXPECT_EQ(VSLCurrenciesUpdateRegistry::Instance()->Shown(VSLCurrency::chips), before) << "it may be the prize";
    screen.OnPurchaseEnded(status);
    Frames(1);
    EXPECT_EQ(VSLCurrenciesUpdateRegistry::Instance()->Shown(VSLCurrency::chips), before + 500);
  }
  EXPECT_TRUE(Press(screen, "spinButton"));
  // The prize has to be in the model before the purchase is reported as verified, because that
  // report starts the turn. Slice 6 rests at 6 * -36 = -216.
  Wheels().UpdateGoldenWheelData({.win = 12345, .index = 6});
  screen.OnPurchaseEnded(VSLPurchaseStatus::Verified);
  Frames(30, 0.05);
  EXPECT_FLOAT_EQ(Angle(screen), -216);
  EXPECT_EQ(Label(screen, "winSumLabel2").text, "12,345");
  int closed = 0;
  screen.OnGOldenClosed.Add([&] { ++closed; });
  EXPECT_TRUE(Press(screen, "collectButton"));
  Frames(100, 0.05);
  EXPECT_EQ(closed, 1);
}

TEST_F(GoldenWheelTest, APurchaseWithoutAPrizeLetsThePlayerGo) {
  TellWheel();
  auto& bar = ShowTopBar(VSLTopBarType::store);
  auto& screen = Offer();
  int closed = 0;
  screen.OnGOldenClosed.Add([&] { ++closed; });
  EXPECT_TRUE(Press(screen, "spinButton"));
  // Only the balance changes and no win is told, so there is nothing to spin for: the screen
  // closes by itself and the top bar shows the new amount.
  Models().UpdateBalance(7000);
  screen.OnPurchaseEnded(VSLPurchaseStatus::Verified);
  Frames(30, 0.05);
  EXPECT_EQ(closed, 1);
  EXPECT_EQ(Shown(bar, VSLCurrency::chips), "$7,000");
}

}  // namespace
}  // namespace Vostrel
