/*
 * Checks how dialogs and toasters are opened, stacked, queued, closed and destroyed, and what
 * several of them do with their data. The fixture starts the HUD and the manager with a purchase
 * service but without popups, so alerts are collected as events and tests call their button
 * actions themselves. Coming in and going out takes some frames. Tests therefore run a few before
 * they tap or before they expect a dialog to be gone. The last test brings up the popup service as
 * well and covers how the two share the back button.
 */
#include "App/AppManager.h"
#include "App/Boot/GeoManager.h"
#include "App/Dialogs/ConfirmPopupDialog.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Dialogs/InfoToaster.h"
#include "App/Dialogs/RewardToastDialog.h"
#include "App/Screens/HUDManager.h"
#include "App/Screens/NavigationManager.h"
#include "App/Session/ModelsManager.h"
#include "App/Session/RewardData.h"
#include "App/Session/VSLRebuyItemData.h"
#include "Core/Content/VSLAssetFactoryService.h"
#include "Core/Economy/IVSLPurchaseService.h"
#include "Core/Events/VSLAlertEvents.h"
#include "Core/Events/VSLScreenEvents.h"
#include "Core/Popups/VSLPopupService.h"
#include "Engine/Assets/Assets.h"
#include "Engine/Input/Input.h"
#include "Engine/Kits/StandIn.h"
#include "Features/Profile/FallbackReportDialog.h"
#include "Features/Settings/AccountsDialog.h"
#include "Features/Table/MaintenancePanelController.h"
#include "Tests/Core/Program.h"

namespace Vostrel::Dialogs {
namespace {

using enum VSLDialogsEnum;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

// A purchase service that sells nothing. It reports itself started at once, while the store behind
// it stays not ready until a test sets isReady and calls ready.
struct Store : VSLBaseService, IVSLPurchaseService {
  static void Describe(Description<Store>& d) { d.Base<VSLBaseService>().Implements<IVSLPurchaseService>(); }
  void Start() override { OnInitComplete(); }
  bool IsStoreControllerInitialized() const override { return isReady; }
  Callback<>& OnStoreControllerInitialized() override { return ready; }
  void SetStoreConfig(const std::vector<std::string>&) override {}
  std::string GetOfferPrice(const std::string&, float) const override { return {}; }
  void BuyConsumable(const std::string&, const std::string&, std::shared_ptr<const VSLAfterPurchaseData>) override {}
  bool ConsumeProductById(const std::string&) override { return true; }
  std::string GetInitializedPurchaseData(const std::string&) const override { return {}; }
  void RestoreNonConsumedPurchases() override {}
  bool isReady = false;
  Callback<> ready;
};

struct Offers : Object, IVSLOutOfCurrencyService {
  // Becomes the current service when made; it keeps the last offer asked for instead of showing
  // one.
  Offers() { Current = this; }
  void ShowOutOfCurrecnyOfferDialog(const VSLRebuyItemData& rebuy) override { asked = rebuy; }
  VSLRebuyItemData asked;
};

struct DialogsTest : ProgramTest {
  StandIn kits;
  Ref<HUDManager> hud;
  Ref<DialogsManager> dialogs;
  int closed = 0;
  std::vector<VSLOnAlertEvent> alerts;

  DialogsTest() {
    Assets::Open(std::filesystem::path(SOURCE_DIR) / "build/assets/Resources");
    Boot<Store>();
    hud = &Node::New("hud").Add<HUDManager>();
    dialogs = DialogsManager::Instance();
    events->AddEventListener<VSLOnDialogClosedEvent>([this](const auto&) { ++closed; });
    events->AddEventListener<VSLOnAlertEvent>([this](const VSLOnAlertEvent& alert) { alerts.push_back(alert); });
  }
  // What was copied from the assets leaves the world before the assets are closed.
  ~DialogsTest() override {
    Input::Clear();
    World::Clear();
    Assets::Close();
  }

  static ConfirmDialogInfo Question(std::string title = "Sure?") {
    return {.TitleMessage = std::move(title), .Message = "Really", .ConfirmButtonText = "Yes"};
  }
  static InfoToasterData Notice(std::string text, float seconds = 1) { return {.message = std::move(text), .autoCloseTimer = seconds}; }
  // The dialog must be showing, since the manager's answer is used unchecked. The frame afterwards
  // lets the tap take effect.
  void Tap(std::string_view name, VSLDialogsEnum in) {
    Node* node = dialogs->GetDialogIfShowing(in)->GetNode().FindDescendant(name);
    ASSERT_TRUE(node) << name;
    Input::Tap(*node);
    Frames(1);
  }
  // Reads the first text at or below the named node, so for a list it gives the first row's.
  std::string TextOf(std::string_view name, VSLDialogsEnum in) {
    return dialogs->GetDialogIfShowing(in)->GetNode().FindDescendant(name)->GetInChildren<Text>()->text;
  }
  // A node that is itself active but lies under a hidden parent counts as not shown.
  bool IsShown(std::string_view name, VSLDialogsEnum in) {
    return dialogs->GetDialogIfShowing(in)->GetNode().FindDescendant(name)->IsActiveInHierarchy();
  }
  // The text of the notice on screen, or an empty one when there is none.
  std::string Notice() { return dialogs->IsShowing(information) ? TextOf("_text", information) : ""; }
};

TEST_F(DialogsTest, TheLatestOpenOneIsInFrontAndBackClosesItAlone) {
  dialogs->ShowDialog(confirm, Question());
  dialogs->ShowDialog(delete_account_final);
  dialogs->AddToasterToQueue(information, Notice("Hello"));
  // The notice was opened last, but toasters don't count as the visible dialog.
  EXPECT_EQ(dialogs->VisibleDialogType(), delete_account_final);
  EXPECT_FALSE(hud->UIEnabled());
  // Asked for so that it exists: it handles the back button.
  NavigationManager::Instance();
  hud->curScreenType = VSLScreensEnum::LOBBY;
  Input::Back();
  Frames(1);
  EXPECT_EQ(dialogs->VisibleDialogType(), confirm);
  // One dialog is still open, so the HUD must stay blocked.
  EXPECT_FALSE(hud->UIEnabled());
  EXPECT_EQ(closed, 1);
  dialogs->ShowDialog(confirm, Question("Again?"));  // while open: new data, still one dialog
  EXPECT_EQ(TextOf("_title", confirm), "Again?");
  dialogs->CloseDialogByType(confirm);
  // Closing takes between four and six frames, and until then the dialog counts as showing.
  Frames(4);
  EXPECT_TRUE(dialogs->IsShowing(confirm));  // on its way out
  Frames(2);
  EXPECT_EQ(dialogs->VisibleDialogType(), none);
  EXPECT_TRUE(hud->UIEnabled());
  EXPECT_EQ(closed, 2);
  // An unknown name without a node must be ignored and leave nothing open.
  dialogs->ShowDialogue("no such dialog", nullptr);
  EXPECT_FALSE(dialogs->IsAnyDialogShowing(false));
  Input::Back();  // only a notice is there
  Frames(1);
  EXPECT_TRUE(alerts.empty());
  // With the notice gone too, going back leaves nothing to close, so the player is asked whether
  // he wants to quit.
  dialogs->CloseAllDialogs();
  Input::Back();
  Frames(1);
  ASSERT_EQ(alerts.size(), 1u);
  EXPECT_EQ(alerts[0].AlertTextData.TitleText, "Leaving already?");
}

TEST_F(DialogsTest, ClosedOnesBeyondFiveAreDestroyedAndOpenOnesStay) {
  // The reference turns empty when the dialog is destroyed, which is how the test notices it.
  const Ref<VSLBaseDialog> oldest = dialogs->ShowDialog(report_fallback);
  dialogs->CloseDialogByType(report_fallback, true);
  const Ref<VSLBaseDialog> open = dialogs->ShowDialog(delete_account_final);
  for (const auto type : {change_country, accounts, confirm}) {
    dialogs->ShowDialog(type);
    dialogs->CloseDialogByType(type, true);
  }
  // Five dialogs exist now, four closed and one open. The notice below is the sixth, so the one
  // closed longest ago has to go.
  EXPECT_TRUE(oldest);
  dialogs->AddToasterToQueue(information, Notice("Hello"));
  EXPECT_FALSE(oldest);
  // Made anew, this pushes out another one. The open dialog is older than the rest but must be
  // passed over.
  dialogs->ShowDialog(report_fallback);
  EXPECT_TRUE(open);
  EXPECT_TRUE(dialogs->IsShowing(delete_account_final));
}

TEST_F(DialogsTest, AThousandOpeningsLeaveNothingBehind) {
  const auto count = [] { return World::FindAll<Component>(Inactive::Included).size(); };
  const auto openAndClose = [&] {
    dialogs->ShowDialog(confirm, Question());
    dialogs->CloseDialogByType(confirm, true);
    dialogs->AddToasterToQueue(information, Notice("Hello"));
    dialogs->CloseDialogByType(information, true);
    dialogs->ShowDialogue("currency_reward_toast", &Assets::Load<Node>("Prefabs/dialogs/toaster/information")->Copy(), Notice("Gift"),
                          true);
    // Three long frames instead of many short ones give the toast time to run out and go.
    Frames(1, 2);
    Frames(1, 2);
    Frames(1, 2);
  };
  // Closed dialogs are kept for reuse, so the first round leaves some behind. Counting starts
  // after it, and a thousand more rounds must add nothing.
  openAndClose();
  const auto components = count(), routines = Routines::Count();
  for (int i = 0; i < 1000; ++i) openAndClose();
  EXPECT_EQ(count(), components);
  EXPECT_EQ(Routines::Count(), routines);
}

TEST_F(DialogsTest, ToastersWaitForOneAnother) {
  std::vector<VSLDialogsEnum> toasters;
  dialogs->ToasterClosedEvent.Add([&](VSLDialogsEnum type) { toasters.push_back(type); });
  dialogs->AddToasterToQueue(information, Notice("one", 0.2f));  // at least a second
  dialogs->AddToasterToQueue(facetime_tooltip);                  // can't be made, which holds up nobody
  dialogs->AddToasterToQueue(information, Notice("two", 3));
  EXPECT_TRUE(dialogs->IsSpecificDialogueInQueueOrDisplayed(information, Notice("one", 0.2f)));
  // The notice asked for 0.2 seconds but still stands after nine frames, because of the minimum.
  // Eight more and the next one has taken over.
  Frames(9);
  EXPECT_EQ(Notice(), "one");
  Frames(8);
  EXPECT_EQ(Notice(), "two");
  // The tooltip that couldn't be made isn't reported as closed, since it never opened.
  EXPECT_THAT(toasters, ElementsAre(information));

  dialogs->AddToasterToQueue(information, Notice("three"));
  dialogs->CloseAllDialogs();  // hides "two" without telling anybody
  EXPECT_EQ(Notice(), "three");
  dialogs->AddToasterToQueue(information, Notice("dropped"));
  // Empties the queue but leaves the notice on screen alone: "three" stays, "dropped" never shows,
  // and "four" can still follow.
  dialogs->ClearToastersQueue();
  dialogs->AddToasterToQueue(information, Notice("four"));
  EXPECT_EQ(Notice(), "three");
  Frames(17);
  EXPECT_EQ(Notice(), "four");
  Destroy(&dialogs->GetDialogIfShowing(information)->GetNode());  // as a new lobby does
  // The queue has to notice that its toaster was destroyed from outside, or "five" would wait for
  // a closing that never comes.
  Frames(2);
  dialogs->AddToasterToQueue(information, Notice("five"));
  EXPECT_EQ(Notice(), "five");
  Frames(17);
  EXPECT_EQ(Notice(), "");
}

TEST_F(DialogsTest, NewsWaitForAFreeScreenAndAnswersLieBelowTheTitle) {
  // Tells whether the notice lies in the upper half of the screen.
  const auto top = [&] {
    const Node& part = *dialogs->GetDialogIfShowing(information)->GetNode().FindDescendant("toasterRectTransform");
    return part.Position().y > World::ScreenSize().y / 2;
  };
  dialogs->AddToasterToQueue(level_up, LevelUpData{.level = 12});
  EXPECT_TRUE(dialogs->IsShowing(level_up));
  dialogs->ShowDialog(confirm, Question());
  Frames(8);
  // An opened dialog sends the news away. They aren't lost: they return below, once the screen is
  // free.
  EXPECT_FALSE(dialogs->IsShowing(level_up));
  ShowInfo("Sent");
  Frames(6);
  EXPECT_EQ(Notice(), "Sent");
  EXPECT_FALSE(top());
  ShowInfo("Sent again");
  // A second notice of this kind replaces the first at once and doesn't queue behind it.
  EXPECT_EQ(Notice(), "Sent again");
  Frames(40);
  // Neither the notice nor the news may be left; just the dialog itself is excepted.
  EXPECT_FALSE(dialogs->IsAnyDialogShowing(true, std::array{confirm}));
  dialogs->CloseDialogByType(confirm);
  Frames(12);
  EXPECT_TRUE(dialogs->IsShowing(level_up));  // there was hardly time to read it
  ShowInfo("Free");
  Frames(8);
  EXPECT_EQ(Notice(), "Free");
  EXPECT_TRUE(top());

  dialogs->ClearToastersQueue();
  dialogs->CloseAllDialogs();
  dialogs->ShowDialog(empty_table);  // may stay for an hour
  Frames(8);
  // This dialog doesn't hold the news back, but they come from below so as not to cover its title.
  dialogs->AddToasterToQueue(level_up, LevelUpData{.level = 13});
  // Asked anew each time, since the toaster may have been replaced. It is null when the news
  // aren't showing.
  const auto lies = [&] { return dynamic_cast<VSLBaseToaster*>(dialogs->GetDialogIfShowing(level_up)); };
  ASSERT_TRUE(lies());
  EXPECT_TRUE(lies()->IsFromBelow());
  dialogs->CloseDialogByType(empty_table, true);
  Frames(12);
  ASSERT_TRUE(lies());
  EXPECT_FALSE(lies()->IsFromBelow()) << "the buttons of his moves are there";
  dialogs->ShowDialog(confirm, Question());
  Frames(8);
  EXPECT_FALSE(dialogs->IsShowing(level_up));
}

TEST_F(DialogsTest, OneClickOnACloseButtonClosesOnce) {
  dialogs->ShowDialog(change_country);
  // The false closes the dialogs quietly: the HUD stays blocked and no closing is told.
  dialogs->CloseAllDialogs(false);
  EXPECT_FALSE(hud->UIEnabled());
  EXPECT_EQ(closed, 0);
  dialogs->ShowDialog(change_country);
  // Shown twice on purpose. If the button were connected each time, one click would be counted as
  // two closings.
  dialogs->ShowDialog(change_country);
  Frames(1);
  Tap("_closeButton", change_country);
  EXPECT_EQ(closed, 1);
  EXPECT_TRUE(hud->UIEnabled());

  dialogs->ShowDialog(change_country);
  // With no exceptions named this closes everything, and it has to free the HUD as well.
  dialogs->CloseAllDialogsBesides({});
  EXPECT_TRUE(hud->UIEnabled());
}

TEST_F(DialogsTest, ConfirmDialogCallsBackAndNeverTraps) {
  std::string answers;
  auto question = Question();
  question.ConfirmAction = [&] { answers += "yes "; };
  question.BackAction = [&] { answers += "back "; };
  dialogs->ShowDialog(confirm, question);
  // Lets the dialog come in before it is tapped.
  Frames(6);
  Tap("_confirmButton", confirm);
  Tap("_backButton", confirm);
  EXPECT_EQ(answers, "yes back ");
  // Still on its way out after the two taps. The next question catches it there and must bring it
  // back with the new action, without calling the old ones again.
  EXPECT_TRUE(dialogs->IsShowing(confirm));
  question.ConfirmAction = [&] { answers += "another "; };
  dialogs->ShowDialog(confirm, question);
  Frames(6);
  Tap("_confirmButton", confirm);
  EXPECT_EQ(answers, "yes back another ") << "the first question has been answered";

  // A number isn't a question. The dialog reports it and closes by itself, because without its
  // data it would block the player with nothing to answer.
  dialogs->ShowDialog(confirm, Boxed(5));
  EXPECT_THAT(Reported(), Contains(HasSubstr("without its data")));
  Frames(7);
  EXPECT_FALSE(dialogs->IsShowing(confirm));
}

TEST_F(DialogsTest, AccountsShowWhatIsLinkedAndLeadToDeletion) {
  AccountsDialogSettings settings{.IsFacebookLinked = true, .IsGoogleLinked = true, .PhoneLinkRewardText = "+20K"};
  bool addsPhone = false;
  settings.OnAddPhoneButtonClick = [&] { addsPhone = true; };
  settings.ShouldShowDeleteButton = true;
  dialogs->ShowDialog(accounts, settings);
  // A linked account shows the grey sign instead of its button. The phone isn't linked, so its
  // button is there to be tapped.
  EXPECT_FALSE(IsShown("fbSignInButton", accounts));
  EXPECT_TRUE(IsShown("fbSignInGreyedOut", accounts));
  EXPECT_TRUE(IsShown("mobileSignInButton", accounts));
  EXPECT_FALSE(IsShown("appleButtonHolder", accounts));
  EXPECT_FALSE(IsShown("logoutButton", accounts));
  EXPECT_EQ(TextOf("phoneLinkRewardText", accounts), "+20K");
  Frames(1);
  Tap("mobileSignInButton", accounts);
  EXPECT_TRUE(addsPhone);

  Tap("deleteButton", accounts);
  EXPECT_FALSE(dialogs->IsShowing(accounts));
  // Deleting goes through two questions: an alert first, then the final dialog.
  ASSERT_EQ(alerts.size(), 1u);
  // Declining the alert leads back to the accounts, with the same settings as before.
  alerts[0].CloseButtonAction();
  EXPECT_TRUE(IsShown("fbSignInGreyedOut", accounts));
  alerts[0].NextButtonAction();
  Frames(1);
  Tap("confirm", delete_account_final);
  const auto url = std::string(kits.Last("phone.openUrl")["url"].as_string());
  EXPECT_THAT(url, testing::StartsWith("mailto:support@dravik.example?subject=Please%20delete%20my%20Dravik%20account&"));
  // The text is escaped for a link: a colon, a space, a line break and a space become
  // %3A%20%0D%20.
  EXPECT_THAT(url, HasSubstr("is%3A%20%0D%20I%20understand"));
  EXPECT_THAT(url, testing::EndsWith("deleted.&"));

  // Data of the wrong type must not leave the dialog open.
  dialogs->ShowDialog(accounts, Boxed(1));
  EXPECT_FALSE(dialogs->IsShowing(accounts));
}

TEST_F(DialogsTest, WhoLogsOutReadsWhetherHeCanComeBack) {
  bool addsPhone = false;
  // A verified phone or a linked account brings the player back to his chips. With neither, the
  // message has to warn that they are lost.
  const struct {
    AccountsDialogSettings settings;
    const char* message;
  } cases[] = {{{.IsPhoneVerified = true}, "will be here when you come back"},
               {{.IsGoogleLinked = true}, "will be here"},
               {{}, "your chips and friends are lost"}};
  // Taken by value, because the settings are completed for each round.
  for (auto [settings, message] : cases) {
    settings.OnAddPhoneButtonClick = [&] { addsPhone = true; };
    settings.ShouldShowLogoutButton = true;
    dialogs->ShowDialog(accounts, settings);
    Frames(1);
    Tap("logoutButton", accounts);
    EXPECT_THAT(alerts.back().AlertTextData.MessageText, HasSubstr(message));
    EXPECT_EQ(alerts.back().PopupType, VSLAlertPopupType::Danger);  // its close button is the green one
  }
  // The last case has nothing linked. Its alert's close button offers the way out, adding a phone
  // number.
  alerts.back().CloseButtonAction();
  EXPECT_TRUE(addsPhone);
}

TEST_F(DialogsTest, WhatWasOpenedFromTheSettingsLeadsBackThere) {
  for (const auto type : {change_country, poker_rules}) {
    // The data names the dialog to return to. The second half opens the same one without it and
    // must end with no dialog open.
    dialogs->ShowDialog(type, OpenedFrom{settings});
    dialogs->CloseDialogByType(type);
    Frames(20, 0.05);
    EXPECT_TRUE(dialogs->IsShowing(settings));
    dialogs->CloseAllDialogs();
    dialogs->ShowDialog(type);
    dialogs->CloseDialogByType(type);
    Frames(20, 0.05);
    EXPECT_FALSE(dialogs->IsShowing(settings));
  }
}

TEST_F(DialogsTest, AChosenCountryIsSentAndTheDialogCloses) {
  const auto geo = GeoManager::Instance();
  geo->countryCode = "AT";
  geo->selectedCountries = geo->countries;
  // Drops the names before "Australia", which leaves that in the first row and Austria, the
  // current country, in the second.
  std::erase_if(geo->selectedCountries, [](const auto& country) { return country.name < "Australia"; });
  dialogs->ShowDialog(change_country);
  Frames(2);
  EXPECT_EQ(TextOf("rows", change_country), "Australia");
  // An unknown code must neither close the dialog nor move the mark.
  dialogs->UpdateDialog(change_country, "XX");
  EXPECT_TRUE(dialogs->IsShowing(change_country));
  Node& rows = *dialogs->GetDialogIfShowing(change_country)->GetNode().FindDescendant("rows");
  ASSERT_GT(rows.ChildCount(), 5u);
  EXPECT_TRUE(rows.Child(1).FindDescendant("selectedMark")->IsActive());
  EXPECT_FALSE(rows.Child(0).FindDescendant("selectedMark")->IsActive());
  // The row tapped is the one already marked; choosing it again still sends the request and closes
  // the dialog.
  Input::Tap(rows.Child(1));
  Frames(1);
  EXPECT_THAT(Logged(), Contains("Request type: CHANGE_COUNTRY"));
  EXPECT_FALSE(dialogs->IsShowing(change_country));
}

TEST_F(DialogsTest, DataCanWaitForADialog) {
  const auto lines = [] { return std::ranges::count(Logged(), "ChangeCountryDialog UpdateData XX"); };
  dialogs->UpdateDialog(change_country, "XX");
  dialogs->PrepareDialog(change_country, "XX");
  // The dialog isn't there, so nothing has reached it so far. The first showing hands the prepared
  // data over and the second must not do it again, which makes one line in the log.
  EXPECT_EQ(lines(), 0);
  dialogs->ShowDialog(change_country);
  dialogs->ShowDialog(change_country);
  EXPECT_EQ(lines(), 1);
}

TEST_F(DialogsTest, ARewardWithoutItemsStillShowsItsText) {
  Bundle* rewards = Bundle::OpenFolder(std::filesystem::path(SOURCE_DIR) / "Assets/Bundles/general_rewards");
  ASSERT_TRUE(rewards);
  const auto show = [&](const Boxed& data) -> Node& {
    Node& toast = rewards->Load<Node>("InGameCurrencyRewardToast")->Copy();
    dialogs->ShowDialogue("currency_reward_toast", &toast, data, true);
    return toast;
  };
  // Without items the view for them is hidden, but the texts have to appear all the same.
  const Ref<Node> empty = &show(VSLItemsPushData{.title = "Gift", .subtitle = "For you"});
  EXPECT_EQ(empty->FindDescendant("titleText")->Get<Text>()->text, "Gift");
  EXPECT_FALSE(empty->FindDescendant("rewardView")->IsActive());
  const Ref<Node> full = &show(VSLItemsPushData{.title = "More", .items = {{VSLItemType::Diamonds, 15'000}}});
  Frames(57);
  // By now the first toast has run its time and is destroyed, while the second still stands and
  // shows 15000 in its short form.
  EXPECT_FALSE(empty);
  EXPECT_EQ(full->FindDescendant("amountText")->Get<Text>()->text, "15K");
  // The copies go before the bundle they were loaded from.
  World::Clear();
  rewards->Close();
}

TEST_F(DialogsTest, AReportNeedsAReason) {
  dialogs->ShowDialog(report_fallback, ReportModel{.gameId = 7, .playerSender = "me", .playerId = "you"});
  EXPECT_FALSE(IsShown("blockButton", report_fallback));
  Frames(1);
  Tap("submitButton", report_fallback);
  EXPECT_EQ(kits.Count("phone.openUrl"), 0u);
  Tap("Cheating", report_fallback);
  // The second tap takes the reason back, so submitting must still do nothing.
  Tap("Cheating", report_fallback);  // off again
  Tap("submitButton", report_fallback);
  EXPECT_EQ(kits.Count("phone.openUrl"), 0u);
  Tap("Other", report_fallback);
  Tap("submitButton", report_fallback);
  const auto url = std::string(kits.Last("phone.openUrl")["url"].as_string());
  EXPECT_THAT(url, HasSubstr("report%20about%20Other&body=playerSender%3A%20me%2C%20gameId%3A%207%2C"));
  EXPECT_FALSE(dialogs->IsShowing(report_fallback));
}

TEST_F(DialogsTest, WhatNeedsTheStoreWaitsForIt) {
  std::string done;
  const auto ask = [&](std::string name) {
    // The last argument is true until something has been done, so for "a" and "b" but not for "c".
    dialogs->ShowDialogAfterPurchaseManagerInitialized(*hud, Callback<>([&, name] { done += name; }), done.empty());
  };
  ask("a");
  ask("b");
  EXPECT_EQ(alerts.size(), 2u);
  auto& store = dynamic_cast<Store&>(*GetService<IVSLPurchaseService>());
  store.isReady = true;
  // Just the latest request waits: "b" has replaced "a". The second call must not run it again.
  store.ready();
  store.ready();
  EXPECT_EQ(done, "b");
  // The store is ready now, so this runs at once.
  ask("c");
  EXPECT_EQ(done, "bc");
  AppManager::Instance();  // features begin with it
  Offers offers;
  dialogs->ShowNoChipsDialog({.tableId = 7}, VSLDialogPurchaseType::JOIN_TABLE, VSLPurchaseTrigger::friend_invite);
  EXPECT_EQ(offers.asked.tData.tableId, 7);
  EXPECT_EQ(offers.asked.Source, VSLPurchaseSource::out_of_currency);
  dialogs->ShowPurchaseError(PurchaseFailureReason::UserCancelled);
  EXPECT_EQ(alerts.back().AlertTextData.TitleText, "PURCHASE CANCELED");
  EXPECT_EQ(alerts.back().PopupType, VSLAlertPopupType::Error);
}

TEST_F(DialogsTest, AReadyScreenTellsOfMaintenance) {
  auto& screen = Node::New("lobby").Add<BaseScreen>();
  hud->SetScreen(screen);
  EXPECT_TRUE(screen.IsInit());
  // The HUD is blocked by hand to show that a screen which is ready frees it.
  hud->EnableUI(false);
  screen.OnReady();
  EXPECT_TRUE(screen.IsEnableUI());
  EXPECT_THAT(Logged(), testing::Not(Contains("Getting dialog of type maintenance")));
  Models().configData.isMaintenanceBreak = true;
  screen.OnReady();
  // Reset at once, so that the break doesn't reach whatever uses the configuration later.
  Models().configData = {};
  EXPECT_THAT(Logged(), Contains("Getting dialog of type maintenance"));

  auto& panel = *Assets::Load<Node>("Prefabs/game/maintenance_panel")->Copy().Get<MaintenancePanelController>();
  panel.Initialize();
  // The panel starts hidden and appears with its first data. A later update replaces the minutes,
  // so 10 stands and not 30.
  EXPECT_FALSE(panel.GetNode().IsActive());
  panel.UpdateData(30);
  panel.UpdateData(10);
  EXPECT_THAT(panel.GetNode().FindDescendant("title")->Get<Text>()->text, HasSubstr("in 10 minutes"));
  EXPECT_TRUE(panel.GetNode().IsActive());
}

// Needs the popup service and its canvas, unlike the tests above.
TEST_F(ProgramTest, BackGoesToAPopupBeforeTheDialogBelowIt) {
  const StandIn kits;
  Assets::Open(std::filesystem::path(SOURCE_DIR) / "build/assets/Resources");
  // The canvas must be in the world before the first dialog is made, which is then placed in it.
  Node& canvas = Assets::Load<Node>("Prefabs/MainCanvas")->Copy();
  Boot<VSLAssetFactoryService, VSLPopupService>();
  const auto popups = GetService<IVSLPopupService>();
  AppManager::Instance();
  Hud().curScreenType = VSLScreensEnum::LOBBY;
  const auto dialogs = DialogsManager::Instance();
  dialogs->ShowDialog(delete_account_final);
  EXPECT_TRUE(dialogs->VisibleDialog()->GetNode().IsChildOf(canvas));

  popups->OnStartLobyyFlow();
  dialogs->ShowAppExit();
  Frames(100);
  ASSERT_TRUE(popups->IsPopupActive("general"));
  // The first press closes the popup and must leave the dialog below alone; the second one closes
  // that.
  Input::Back();
  Frames(20);
  EXPECT_FALSE(popups->IsShowingPopups());
  EXPECT_EQ(dialogs->VisibleDialogType(), delete_account_final);
  Input::Back();
  Frames(1);
  EXPECT_FALSE(dialogs->IsAnyDialogShowing());

  dialogs->ShowDialog(delete_account_final);
  // Closes the dialog directly, without the frames that going back needs.
  AppManager::Instance()->CloseAllPopupsAndDialogs();
  EXPECT_FALSE(dialogs->IsAnyDialogShowing());
  // This test doesn't use the fixture above, so it tidies up itself, in the same order.
  Input::Clear();
  World::Clear();
  Assets::Close();
}

}  // namespace
}  // namespace Vostrel::Dialogs
