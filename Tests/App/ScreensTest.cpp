/*
 * Boots the program on the built assets and checks the parts around its screens: which screen is
 * shown and told what, the loading bar, the return after a long pause, the country and the texts.
 * Work that ends some time later is awaited by running frames until a condition holds, within the
 * limit of the helper. Kits, data and servers are replaced by local ones, so replies can be set
 * per test.
 */
#include "App/Analytics/AnalyticsManager.h"
#include "App/AppManager.h"
#include "App/Boot/GeoManager.h"
#include "App/Language/LanguagesManager.h"
#include "App/Screens/HUDManager.h"
#include "Core/Views/ProgressBars.h"
#include "Engine/Assets/Assets.h"
#include "Engine/Data/Settings.h"
#include "Engine/Kits/StandIn.h"
#include "Tests/Core/Program.h"
#include "Tests/Engine/Data/ScratchData.h"
#include "Tests/Engine/Net/PracticeServer.h"

namespace Vostrel {
namespace {

using testing::Contains;
using testing::HasSubstr;

// The members are made before the constructor's body runs, so the scratch data and the kits are in
// place when the program boots.
struct ScreensTest : ProgramTest {
  ScratchData data;
  StandIn kits;

  ScreensTest() {
    // Boot needs the assets, so they are opened first.
    Assets::Open(std::filesystem::path(SOURCE_DIR) / "build/assets/Resources");
    Boot<>();
  }
  // Scenes are decoded aside.
  static bool Until(const std::function<bool()>& condition) {
    // A frame runs before each look at the condition, which gives finished scenes a chance to be
    // taken over.
    return Testing::RunUntil([&] {
      Frames(1);
      return condition();
    });
  }
  ~ScreensTest() override {
    // The world goes first, because its nodes may still use what the assets hold.
    World::Clear();
    Assets::Close();
  }
};

// A screen that writes what it is told into one string, so a test can compare content and order
// together.
struct TestScreen : BaseScreen {
  static void Describe(Description<TestScreen>& d) { d.Base<BaseScreen>(); }
  void Initialize(const Boxed& data) override {
    BaseScreen::Initialize(data);
    told += "init " + data.ToString() + " ";
  }
  void UpdateData(const Boxed& data) override { told += data.ToString() + " "; }
  std::string told;
};

// The data of the first call is kept until a screen is set, which then gets it as its start.
// Asking for the same screen again only updates it. An update for LOBBY doesn't reach it, one for
// ALL does.
TEST_F(ScreensTest, OneScreenAtATimeIsToldWhatConcernsIt) {
  const Ref<HUDManager> hud = &Node::New("hud").Add<HUDManager>();
  std::string changes;
  events->AddEventListener<VSLOnScreenChangedEvent>(
      [&](const VSLOnScreenChangedEvent& event) { changes += EnumName(event.PrevScreen) + ">" + EnumName(event.CurrentScreen) + " "; });
  hud->ShowScreen(VSLScreensEnum::AUTHENTICATION, "first");
  EXPECT_TRUE(Until([&] { return !changes.empty(); }));
  EXPECT_EQ(World::SceneName(), "Authentication");
  EXPECT_EQ(changes, "EMPTY>AUTHENTICATION ");

  auto& screen = Node::New("screen").Add<TestScreen>();
  hud->SetScreen(screen);
  hud->ShowScreen(VSLScreensEnum::AUTHENTICATION, "again");
  hud->UpdateScreen(VSLScreensEnum::LOBBY, "no");
  hud->UpdateScreen(VSLScreensEnum::ALL, "all");
  EXPECT_EQ(screen.told, "init first again all ");
}

// The old screen must not be started in place of the one that failed, and the loader has to go
// away, or the player would be left waiting behind it.
TEST_F(ScreensTest, AScreenThatCantBeShownIsReportedAndEndsItsWait) {
  auto& screen = Node::New("screen").Add<TestScreen>();
  Hud().SetScreen(screen);
  Hud().ShowScreen(VSLScreensEnum::LUCKY_WHEEL);  // there is no such scene yet
  EXPECT_FALSE(screen.IsInit());
  // Reports are read anew at each look, because the failure only shows after some frames.
  const auto isTold = [] { return testing::Matches(Contains(HasSubstr("LuckyWheel can't be shown")))(Reported()); };
  EXPECT_TRUE(Until(isTold));
  EXPECT_TRUE(Until([] { return !LoaderController::Instance()->GetNode().Find("view")->IsActive(); }));
}

// As when the player leaves a table while still on the way to it.
TEST_F(ScreensTest, TheScreenThatWasAskedForLastIsShown) {
  // The second request comes 0 to 11 frames after the first, up to 0.55 s, so it meets the loading
  // of the table at different stages.
  for (int frames = 0; frames < 12; ++frames) {
    SCOPED_TRACE(frames);
    Hud().ShowScreen(VSLScreensEnum::GAME);
    Frames(frames, 0.05);
    Hud().ShowScreen(VSLScreensEnum::AUTHENTICATION);
    ASSERT_TRUE(Until([] { return World::SceneName() == "Authentication"; }));
    // A table scene that finishes late would replace the right one during these frames.
    Frames(20);
    EXPECT_EQ(World::SceneName(), "Authentication");
    EXPECT_THAT(Reported(), testing::Not(Contains(HasSubstr("can't be shown"))));
  }
}

TEST_F(ScreensTest, TheLoadingBarFollowsItsRoutine) {
  // The bar is taken out of the boot scene as a copy, so the loaded scene itself stays as it is.
  Node& node = Assets::Load<Node>("Scenes/Boot")->FindDescendant("m_loadingProgress")->Copy();
  auto& bar = *node.Get<SimpleProgressBar>();
  const Node& icon = *node.FindDescendant("iconProgress");
  // 1.4 is cut to 1, and the icon then stands at the full width of its parent.
  bar.SetProgress(1.4f);
  EXPECT_EQ(bar.Progress(), 1);
  EXPECT_EQ(icon.AnchoredPosition().x, icon.Parent()->Size().x);

  // The routine goes from 0 to 0.05 within 1 s. Its text stays hidden at the very start and reads
  // 5% at the end.
  bar.StartProgressRoutine(0, 0.05f, 1, "Loading: ");
  Frames(2, 0.01);
  EXPECT_FALSE(bar.ProgressText().IsEnabled());
  Frames(12);
  EXPECT_TRUE(bar.ProgressText().IsEnabled());
  EXPECT_EQ(bar.ProgressText().text, "Loading: 5%");
  bar.SetDotsAnimationActive(true, 0.3f);
  std::set<std::string> seen;
  // The frame runs before the text is read. The set may also hold the text without dots, so it
  // only has to contain the three forms.
  for (int i = 0; i < 12; ++i) Frames(1), seen.insert(bar.ProgressText().text);
  EXPECT_THAT(seen, testing::IsSupersetOf({"Loading: 5%.", "Loading: 5%..", "Loading: 5%..."}));
  // A duration of 0 brings the bar to its target without steps in between.
  bar.StartProgressRoutine(0.5f, 0.7f, 0);
  Frames(3);
  EXPECT_EQ(bar.Progress(), 0.7f);
}

// A pause counts from the delay on, so 600 s are noted and 599 s aren't. The type None or a delay
// of -1 turns this off. Only AppRestart restarts the program; AppRelogin just notes the time.
TEST_F(ScreensTest, ALongAbsenceIsHandledAsTheServerWants) {
  const struct {
    RestartType type;
    int delay, pause;
    bool isNoted, isRestarted;
  } cases[] = {{RestartType::None, 600, 601, false, false},
               {RestartType::AppRelogin, 600, 599, false, false},
               {RestartType::AppRelogin, 600, 600, true, false},
               {RestartType::AppRelogin, -1, 601, false, false},
               {RestartType::AppRestart, 600, 601, true, true}};
  // The kit has to agree to the restart.
  kits.Answer("phone.restart", true);
  for (const auto& [type, delay, pause, isNoted, isRestarted] : cases) {
    RestartManager restarts;
    restarts.Init(LoginResponse::RestartConfig{delay, static_cast<std::int32_t>(type)});
    restarts.OnGameSuspend();
    // The clock counts in milliseconds: a pause of 600 becomes 600000.
    Clock::SetUtcMs(Clock::UtcMs() + pause * 1000);
    EXPECT_EQ(restarts.TryRestartOnGameResume(), isRestarted);
    std::string told;
    const auto analytics = AnalyticsManager::Instance();
    auto& channel = analytics->Channel(EventEndpoint::mixpanel);
    channel = [&](const std::string&, const AnalyticsManager::NamedTexts& texts) { told = texts.at("time_in_background"); };
    // The note outlives the manager that made it. A new one sends it when it starts, as after a
    // restart.
    RestartManager().Init({});
    Frames(2);
    // The channel refers to variables of this round, so it is emptied before they go.
    channel = {};
    EXPECT_EQ(told, isNoted ? std::to_string(pause) : "") << EnumName(type) << " " << delay;
  }
}

// The scenario changes only the reply of the first service. An empty countryCode gives way to
// country_code. A reply without a status or without JSON passes the question on, which gives US.
// With the connection cut nothing is found and the country set before stays.
TEST_F(ScreensTest, TheCountryComesFromTheFirstServiceThatKnowsIt) {
  Testing::PracticeServer server;
  Settings::Set("server", "DEV");
  Settings::Set("servers.DEV.port", Json(std::to_string(server.Port())));
  const auto geo = GeoManager::Instance();
  const struct {
    const char* name;
    JsonObject first;
    std::string country;
    bool isFound = true;
  } cases[] = {{"the other spelling", {{"merge", {{"countryCode", ""}, {"country_code", "DE"}}}}, "DE"},
               {"no status", {{"replace", {{"countryCode", "FR"}}}}, "US"},
               {"no JSON", {{"replace", "<html>"}}, "US"},
               {"no answer", {{"cut", true}}, "AT", false}};
  for (const auto& [name, first, country, isFound] : cases) {
    SCOPED_TRACE(name);
    server.Scenario({{"/geo/json/", first}});
    // AT is none of the countries in the replies, so a value left from an earlier case can't pass
    // for a found one.
    geo->SetCountryCode("AT");
    geo->RequestCountryCodeByIP();
    ASSERT_TRUE(Testing::RunUntil([&] { return !geo->geoIPQueryRunning; }));
    EXPECT_EQ(geo->countryCode, country);
    EXPECT_EQ(geo->geoIPResponseReceived, isFound);
    // Code, index and name are kept separately and must point to the same country.
    EXPECT_EQ(geo->GetCountryNameByIndex(geo->countryIndex), geo->GetCountryName());
  }
  geo->SetCountryCode("XX");  // unknown to the list, which keeps its place
  EXPECT_EQ(geo->GetCountryName(), "");
  // The dial code is still that of AT, from the last case.
  EXPECT_EQ(geo->countryDialCode, "+43");
  // The port belongs to a server that ends with this test.
  Settings::Reset();
}

// A term that isn't in the list comes back as its own text, and a language index out of range
// leaves the current one.
TEST_F(ScreensTest, TextsComeByTheirTerms) {
  EXPECT_EQ(LanguagesManager::GetText(LocalizationEnum::DIALOG_SETTINGS_MUSIC), "Music");
  EXPECT_EQ(LanguagesManager::GetText("NO_SUCH_TERM"), "NO_SUCH_TERM");
  LanguagesManager::SetLang(7);
  EXPECT_EQ(LanguagesManager::CurLangIndex(), 0);
}

}  // namespace
}  // namespace Vostrel
