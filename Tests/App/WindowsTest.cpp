// All windows that can open over the screens, on their real templates and canvas.

#include "App/AppManager.h"
#include "App/Dialogs/ConfirmPopupDialog.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Dialogs/InfoToaster.h"
#include "App/Screens/HUDManager.h"
#include "App/Screens/LoaderController.h"
#include "App/Screens/NavigationManager.h"
#include "App/Session/RewardData.h"
#include "Core/Content/VSLAssetFactoryService.h"
#include "Core/Items/VSLItemsPushData.h"
#include "Core/Popups/VSLPopupService.h"
#include "Engine/Assets/Assets.h"
#include "Engine/Input/Input.h"
#include "Engine/Kits/StandIn.h"
#include "Engine/Render/Font.h"
#include "Engine/Render/Screen.h"
#include "Features/Friends/FriendResponses.h"
#include "Features/Profile/FallbackReportDialog.h"
#include "Features/Settings/AccountsDialog.h"
#include "Features/Store/NeedMoreChipsDialog.h"
#include "Tests/Core/Program.h"

namespace Vostrel::Windows {
namespace {

using enum VSLDialogsEnum;

// Opened by the fixture's constructor and closed by its destructor. It stands outside the fixture
// because the openers in kWindows capture nothing, and may be read only while a fixture lives.
Ref<Bundle> rewards;

void Show(VSLDialogsEnum type, const Boxed& data = {}) { DialogsManager::Instance()->ShowDialog(type, data); }
void Queue(VSLDialogsEnum type, const Boxed& data) { DialogsManager::Instance()->AddToasterToQueue(type, data); }

FriendNoticeResponse Amelia() { return {.from = "7", .avatar = "3", .name = "Amelia"}; }

// One window and how to open it. A time above zero marks a toaster, which closes by itself and has
// no button. The name serves twice, to find the copy in the world and to name the test, so it must
// be unique and hold only letters, digits and underscores.
struct Window {
  std::string name;  // of its template
  std::function<void()> open;
  std::string button = {};  // one that closes it
  float seconds = 0;        // a toaster's time
};
// GoogleTest calls this to print a parameter, which would otherwise show up as raw bytes.
void PrintTo(const Window& window, std::ostream* out) { *out << window.name; }

// Both tests below walk this table, and the second runs each opener many times, so an opener must
// work again after its window has closed.
const Window kWindows[] = {
    {"confirm",
     [] {
       const auto close = [] { DialogsManager::Instance()->CloseDialogByType(confirm); };
       Show(confirm, ConfirmDialogInfo{close, close, "Remove friend?", "Amelia will not see you any more.", "Remove"});
     },
     "_backButton"},
    {"accounts", [] { Show(accounts, AccountsDialogSettings{.ShouldShowLogoutButton = true}); }, "logoutButton"},
    {"delete_account_final", [] { Show(delete_account_final); }, "stay"},
    {"change_country", [] { Show(change_country); }, "_closeButton"},
    {"profile", [] { Show(profile); }, "quickProfileButton"},
    {"report_fallback", [] { Show(report_fallback, ReportModel{.playerId = "7"}); }, "_closeButton"},
    {"general", [] { DialogsManager::Instance()->ShowAppExit(); }, "actionButton"},
    {"error_popup", [] { DialogsManager::Instance()->ShowPurchaseError(PurchaseFailureReason::PaymentDeclined); }, "alertCloseButton"},
    {"need_more_chips",
     [] {
       // This one goes through the popup service and not the dialogs manager, which is why
       // IsAnythingOpen asks both.
       const auto popup = std::make_shared<VSLNeedMoreChipsPopupData>();
       popup->Texts = {"10K"};
       GetService<IVSLPopupService>()->AddPopupToDisplayQueue(popup);
     },
     "closeButton"},
    {"information", [] { Queue(information, InfoToasterData{.message = "Your seat is ready", .autoCloseTimer = 2}); }, "", 2},
    {"friend_request_received", [] { Queue(friend_request_received, Amelia()); }, "", 5},
    {"friend_request_accepted", [] { Queue(friend_request_accepted, Amelia()); }, "", 5},
    {"friend_request_expired", [] { Queue(friend_request_expired, GeneralNoticeResponse{}); }, "", 5},
    {"send_hello", [] { Queue(send_hello, GeneralNoticeResponse{.notice_data = {"hello", Amelia()}}); }, "", 5},
    {"level_up", [] { Queue(level_up, LevelUpData{.level = 12, .coins = 25'000}); }, "", 10},
    {"InGameCurrencyRewardToast",
     [] {
       Node& toast = rewards->Load<Node>("InGameCurrencyRewardToast")->Copy();
       const VSLItemsPushData push{.title = "A gift", .subtitle = "For you", .items = {{VSLItemType::Diamonds, 15}}};
       DialogsManager::Instance()->ShowDialogue("currency_reward_toast", &toast, push, true);
     },
     "", 5},
};

// Builds the canvas and the managers that the openers use. The order matters: assets are opened
// before the canvas is loaded from them, and services are booted before the managers are asked
// for, since managers that come earlier miss their services.
struct Windows : ProgramTest, testing::WithParamInterface<Window> {
  StandIn kits;

  Windows() {
    kits.Answer("crashReports.checkDependencies", "available");
    Assets::Open(std::filesystem::path(SOURCE_DIR) / "build/assets/Resources");
    rewards = Bundle::OpenFolder(std::filesystem::path(SOURCE_DIR) / "Assets/Bundles/general_rewards");
    Assets::Load<Node>("Prefabs/MainCanvas")->Copy();
    Boot<VSLAssetFactoryService, VSLPopupService>();
    Hud().curScreenType = VSLScreensEnum::LOBBY;
    AppManager::Instance();
    DialogsManager::Instance();
    LoaderController::Instance();
  }
  // The nodes go first, while the bundle and the assets they were copied from are still open.
  ~Windows() override {
    Input::Clear();
    World::Clear();
    Screen::Close();
    rewards->Close();
    Assets::Close();
  }

  // Looks for the copy by its template's name with "(Clone)" added. A copy that is still there but
  // inactive counts as closed.
  static Node* Find(const Window& window) {
    for (const auto& root : World::Roots()) {
      Node* node = root->FindDescendant(window.name + "(Clone)");
      if (node && node->IsActiveInHierarchy()) return node;
    }
    return nullptr;
  }
  // The reports, without those about services and a content server that this test doesn't have.
  static std::vector<std::string> Reports() {
    auto reports = Reported();
    std::erase_if(reports, [](const std::string& line) {
      return std::ranges::any_of(std::array{"layering_system_1", "DownloadFile", "is not registered"},
                                 [&](const char* missing) { return line.find(missing) != line.npos; });
    });
    return reports;
  }
  static bool IsAnythingOpen() { return AppManager::Instance()->IsAnyDialogShowing() || GetService<IVSLPopupService>()->IsShowingPopups(); }
};
using Openings = Windows;

// A dialog is opened twice, to be closed once by its button and once by Back. A toaster is opened
// once and left to run out of time.
TEST_P(Windows, OpenInFrontAndCloseInEachWay) {
  const Window& window = GetParam();
  const bool isToaster = window.seconds > 0;
  const auto open = [&] {
    // Taken before opening, so that only reports caused by this window fail the test.
    const auto reports = Reports();
    window.open();
    Frames(10);
    EXPECT_EQ(Reports(), reports);
    Node* node = Find(window);
    ASSERT_TRUE(node);
    const Node* touched = Input::NodeAt(World::ScreenSize() / 2);
    // A dialog must take the touch in the middle of the screen, while a toaster must leave it to
    // what lies below.
    EXPECT_EQ(touched && touched->IsChildOf(*node), !isToaster);
  };
  const auto closed = [&] {
    Frames(10);
    EXPECT_FALSE(Find(window));
    EXPECT_TRUE(Hud().UIEnabled());
    AppManager::Instance()->CloseAllPopupsAndDialogs();  // what came in its place
  };
  open();
  if (isToaster) {
    // Counts ten frames to a second and stops two short of the end. For 2 seconds that is 20 - 12
    // = 8 frames, 18 with the 10 spent in open(), and the toaster must still be there. The 10
    // frames in closed() then make 28, by which it must be gone.
    Frames(static_cast<int>(window.seconds * 10) - 12);
    EXPECT_TRUE(Find(window));
    return closed();
  }
  Input::Tap(*Find(window)->FindDescendant(window.button));
  closed();
  open();
  Input::Back();
  Input::Back();
  closed();
}

INSTANTIATE_TEST_SUITE_P(All, Windows, testing::ValuesIn(kWindows), [](const auto& info) { return info.param.name; });

// The alias gives this test a suite of its own that runs once and has no parameter, so GetParam()
// must not be called here.
TEST_F(Openings, AThousandLeaveNothingBehind) {
  ASSERT_TRUE(Screen::Open({Screen::Kind::Measured, 270, 480, ""}));
  Font::LoadUsual("build/assets/Resources/Fonts");
  // Inactive nodes are counted too, or windows that were hidden and not destroyed would go
  // unnoticed.
  const auto count = [] {
    std::size_t nodes = 0;
    for (const auto& root : World::Roots()) root->ForEach([&](Node&) { ++nodes; }, Inactive::Included);
    return std::array{nodes, Routines::Count(), LivingTextures()};
  };
  int opened = 0;
  const auto openAll = [&] {
    for (const auto& window : kWindows) {
      window.open();
      Frames(2, 0.5);
      opened += Find(window) != nullptr;
      if (window.seconds == 0) Input::Back();
      // A toaster gets 4 frames of 4 seconds, 16 in all, which outlasts the longest time in the
      // table, 10 seconds. A dialog has been told to go back and gets 2 seconds.
      Frames(4, window.seconds == 0 ? 0.5 : 4);
      EXPECT_FALSE(IsAnythingOpen()) << window.name;
    }
  };
  openAll();
  // Counted after a full round, so that what is made once and then kept doesn't pass for a leak.
  // With all 16 windows found in each round, the loop ends after round 63, at 1008.
  const auto before = count();
  while (opened < 1000 && !HasFailure()) openAll();
  EXPECT_EQ(count(), before);
}

}  // namespace
}  // namespace Vostrel::Windows
