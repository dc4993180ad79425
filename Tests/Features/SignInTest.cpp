/*
 * Signs players in, links, renames and logs them out in the whole game, and then checks the stored
 * credentials and some helpers by themselves. Start() clears the world and loads Boot, while the
 * practice server and the saved credentials remain, so a second Start() in a test works as a
 * restart of the app. Scenarios and the answers of the kits have to be set before the step that
 * asks for them. The tests go through the dialogs as a player would and compare Models(), the
 * stored credentials and the requests that the server received. StoredSignInTest does without the
 * server and works on scratch data.
 */
#include "App/AppManager.h"
#include "App/Screens/LoaderController.h"
#include "App/Session/AuthenticationDataService.h"
#include "App/Session/ModelsManager.h"
#include "Core/Popups/VSLGenericAlertPopup.h"
#include "Core/Server/VSLSocketIOHandler.h"
#include "Core/Services/IVSLFeaturesToggleService.h"
#include "Core/Services/VSLPermissionsService.h"
#include "Core/Views/VSLInputFields.h"
#include "Engine/Data/Preferences.h"
#include "Engine/Data/SecureStorage.h"
#include "Engine/UI/Text.h"
#include "Engine/UI/Toggle.h"
#include "Features/Profile/BlockedPlayersManager.h"
#include "Features/SignIn/AuthenticationSequencer.h"
#include "Features/SignIn/AuthenticationService.h"
#include "Features/SignIn/AuthenticatorPhone.h"
#include "Features/SignIn/LoginCompletion.h"
#include "Tests/App/WholeGame.h"

namespace Vostrel {
namespace {

using enum VSLDialogsEnum;
using testing::Contains;
using testing::HasSubstr;
using testing::Not;

struct SignInTest : WholeGameTest {
  static void Start() {
    World::Clear();
    Scenes::Load("Boot");
  }
  // Gives an empty name while nobody is signed in, since the player model can be null then.
  static std::string PlayerName() {
    const auto& player = Models().playerModel;
    return player ? player->playerDisplay : "";
  }
  static bool UntilPlaying() {
    // IsBooted() comes first, so that AppManager is not asked before the boot is done.
    return Until([] { return IsBooted() && AppManager::Instance()->loggedIn; });
  }
  // The flow_type of 1 makes this a guest's sign-in; GetAuthenticationType() is tested with the
  // same value further down.
  static void SaveGuest() { AuthenticationDataService::TrySaveCredentials({.flow_type = 1, .cid = "7001", .password = "s3cret"}); }
  static bool OpenPhoneDialog() {
    const bool isOpen = Press(landing, "login") && Press(authentication, "_phoneButton") && UntilShown(phone_verification);
    // Gives the opened dialog time to settle, as the callers type into it right away.
    Frames(10);
    return isOpen;
  }
  // Enter leads from the number to its confirmation, where the tap sends it. With empty digits the
  // number that is already in the dialog is confirmed as it stands, which several tests use to
  // send it once more. The phone dialog must be open, since the result of Find() is used
  // unchecked.
  static void EnterNumber(const std::string& digits) {
    Input::Type(digits);
    Frames(2);
    Input::Push(Key::Enter);
    Frames(10);
    Input::Tap(*Find(phone_verification, "_phoneConfirmation")->FindDescendant("send"));
  }
  // Goes back by one page: from the code to the number, and from the number out of the dialog.
  // Leaving it from the code page thus takes two calls.
  static void GoBackInPhoneDialog() {
    DialogsManager::Instance()->GetDialogIfShowing(phone_verification)->PerformBackAction();
    Frames(20);
  }
  bool SendNumber(const std::string& digits) {
    EnterNumber(digits);
    // Counts all registrations since the test began, so this helper suits the first one of a test.
    // Later ones go through EnterNumber() with a wait of their own.
    const bool isSent = Until([&] { return server.Received("register_v2").size() == 1; });
    Frames(10);
    return isSent;
  }
  static bool GiveName(const std::string& name) {
    if (!UntilShown(name_submit)) return false;
    Input::Type(name);
    Frames(2);
    return Press(name_submit, "_activeSaveButton");
  }
  // Taps the keys of the dialog's own keypad, in contrast to Input::Type(). It returns nothing
  // because ASSERT_TRUE needs a void function; a failed one ends this method but not the test that
  // called it.
  void TypeDigits(std::string_view digits, std::string_view panel) {
    for (const char digit : digits) {
      const auto* view = Find(phone_verification, panel);
      ASSERT_TRUE(view);
      Node* key = nullptr;
      for (const auto* text : view->GetAllInChildren<Text>()) {
        // The same digit may also stand in the number or in a code box, so the text counts only if
        // its parent is a "key".
        if (text->text == std::string(1, digit) && text->GetNode().Parent()->name == "key") key = text->GetNode().Parent();
      }
      ASSERT_TRUE(key) << digit;
      Input::Tap(*key);
      Frames(1);
    }
  }
};

TEST_F(SignInTest, ANewPlayerTakesASeatUnderHisNameAndComesBack) {
  Start();
  ASSERT_TRUE(Press(landing, "play")) << Story();
  ASSERT_TRUE(UntilShown(name_submit));
  EXPECT_FALSE(Find(name_submit, "_activeSaveButton")->IsActive());
  // The dollar sign must be dropped, while the accented letter, two bytes in UTF-8, must survive:
  // "Ann L\xC3\xA9" is what remains.
  Input::Type("An$n L\xC3\xA9");
  Frames(2);
  ASSERT_TRUE(Press(name_submit, "_activeSaveButton"));
  ASSERT_TRUE(UntilPlaying()) << Story();
  EXPECT_EQ(PlayerName(), "Ann L\xC3\xA9");
  EXPECT_EQ(Hud().curScreenType, VSLScreensEnum::LOBBY);
  EXPECT_EQ(Models().newUserState, NewUserState::QuickReadyRoom);
  const auto id = Models().PlayerId();
  const auto password = AuthenticationDataService::TryLoadCredentials()->password;
  EXPECT_FALSE(password.empty());
  // The password was made for this player during registration, and it must not appear in any line
  // of the log.
  EXPECT_THAT(Logged(), Not(Contains(HasSubstr(password))));

  Start();
  ASSERT_TRUE(UntilPlaying());
  EXPECT_EQ(Models().PlayerId(), id);
  EXPECT_EQ(PlayerName(), "Ann L\xC3\xA9");
  // The second start signed in with the saved credentials, so the one registration of the first
  // start is still the only one.
  EXPECT_EQ(server.Received("register_v2").size(), 1u);
}

TEST_F(SignInTest, TheGiftOfANewPlayerArrivesOnce) {
  // What the player sees, which may lag behind what he owns while a gift is on its way.
  const auto shown = [] { return VSLCurrenciesUpdateRegistry::Instance()->Shown(VSLCurrency::chips); };
  // Sends a profile with the full balance, gift included, as the server might at any time. The
  // wait lets the client take it in before the next check.
  const auto tellProfile = [&] {
    const JsonObject profile{{"player_id", Models().PlayerId()}, {"full_name", "Ann"}, {"balance_chip", OnTheServer()}};
    server.Push("gotProfile", JsonObject{{"profile_data", profile}});
    Wait(1);
  };
  Start();
  ASSERT_TRUE(Press(landing, "play"));
  ASSERT_TRUE(GiveName("Ann"));
  ASSERT_TRUE(UntilPlaying()) << Story();
  Frames(2);
  const auto owned = OnTheServer();
  // The server has already added the gift of 50000, but the display holds it back until it
  // arrives.
  EXPECT_EQ(shown(), owned - 50000);
  tellProfile();
  // The profile names the full balance, yet it must not reveal the gift early.
  EXPECT_EQ(shown(), owned - 50000);
  ASSERT_TRUE(Until([&] { return shown() == owned; })) << Story();
  tellProfile();
  // After the arrival another profile must not let the gift be added a second time.
  EXPECT_EQ(shown(), owned);
  EXPECT_EQ(VSLCurrenciesService::Instance()->Balance(VSLCurrency::chips), owned);
}

TEST_F(SignInTest, ByPhoneWithTheCodeThatWasSentThere) {
  kits.Answer("addressBook.load", ParseJson(R"({"contacts": [{"name": "Ann", "phones": ["+15550101"]}]})"));
  Start();
  ASSERT_TRUE(OpenPhoneDialog());
  EXPECT_FALSE(Find(phone_verification, "_nextButton")->IsActive());
  // The typed number keeps its first zero on the confirmation page as "+1-05550100", but goes to
  // the server as "+15550100".
  TypeDigits("05550100", "_phoneEnter");
  ASSERT_TRUE(Press(phone_verification, "_nextButton"));
  Frames(10);
  const auto* confirm = Find(phone_verification, "_phoneConfirmation");
  EXPECT_EQ(confirm->FindDescendant("_playerNumber")->Get<Text>()->text, "+1-05550100");
  Input::Tap(*confirm->FindDescendant("send"));
  // Nobody has this number yet: the player goes on to register with it.
  int answers = 0;
  // Waits for the reply and not just for the request, because the code can be entered only after
  // the server has answered.
  VSLSocketIOHandler::Instance()->OnGotReply.Add([&](const std::string& name, const Json&) { answers += name == "register_v2"; });
  ASSERT_TRUE(Until([&] { return answers == 1; })) << Story();
  EXPECT_EQ(server.Received("register_v2")[0].at("phoneId"), "+15550100");
  Frames(10);
  // A wrong code shows the error and leaves the page open, so that the right one can be typed in
  // the same place.
  TypeDigits("9999", "_phoneCodeVerification");
  ASSERT_TRUE(Until([&] { return Find(phone_verification, "_errorText")->IsActive(); }));
  Wait(1);  // the loader fades out
  TypeDigits("1234", "_phoneCodeVerification");
  ASSERT_TRUE(UntilShown(name_submit));
  EXPECT_TRUE(Until([] { return !DialogsManager::Instance()->IsShowing(phone_verification); }));
  const auto saved = AuthenticationDataService::TryLoadCredentials();
  EXPECT_EQ(saved->GetAuthTypes(), VSLAuthenticaionType::Phone);
  EXPECT_EQ(saved->phoneId, "+15550100");
  for (const auto& request : server.Received("register_v2")) {
    // Both fields have to come together: a request that carries the code also names its source,
    // and one without the code names none.
    EXPECT_EQ(request.as_object().contains("source"), request.as_object().contains("code"));
  }
  EXPECT_TRUE(Until([&] { return server.Received("post_contacts").size() == 1; })) << "his address book";
}

TEST_F(SignInTest, NothingOfWhoLogsOutIsLeftForTheNextPlayer) {
  Start();
  ASSERT_TRUE(OpenPhoneDialog());
  // Leaves a trace of the first player in the dialog, to be looked for after he has logged out.
  Find(phone_verification, "_optInToggle")->GetInChildren<Toggle>()->SetOn(true);
  ASSERT_TRUE(SendNumber("5550100"));
  // Set after the number was sent, so that it meets the registration with the code. The feature it
  // adds belongs to this player's login and must be gone for the next one.
  server.Scenario(
      ParseJson(R"({"register_v2": {"merge": {"login_data": {"login_data": {"features": [{"type": "parade", "state": "locked"}]}}}}})"));
  Input::Type("1234");
  ASSERT_TRUE(GiveName("Ann"));
  ASSERT_TRUE(UntilReady(VSLScreensEnum::LOBBY)) << Story();
  const auto toggles = GetService<IVSLFeaturesToggleService>();
  ASSERT_TRUE(toggles->GetFeatureData("parade"));
  Models().mostRecentInviteLink = "https://dravik.example/ann";
  BlockedPlayersManager::AddBlockedPlayer("900001");
  AppManager::Instance()->OnUserActionLogOut();
  ASSERT_TRUE(OpenPhoneDialog()) << Story();
  EXPECT_EQ(Find(phone_verification, "_numberInput")->Get<Text>()->text, "");
  EXPECT_FALSE(Find(phone_verification, "_optInToggle")->GetInChildren<Toggle>()->IsOn());
  // The next player is a guest who signs in without a restart, so whatever the game still held in
  // memory would reach him.
  SaveGuest();
  AuthenticationService::TryLogin([](const auto&, const auto* reply) { CompleteLogin(AuthenticationSuccessType::Login, *reply); },
                                  VSLAuthenticaionType::Guest);
  ASSERT_TRUE(UntilPlaying()) << Story();
  // The first player had opted in. His choice must not be sent along with the login of the second.
  EXPECT_EQ(server.Received("login_v2").back().at("opt_in_player_selection"), "False");
  EXPECT_FALSE(toggles->GetFeatureData("parade"));
  EXPECT_FALSE(Models().isFirstLaunch);
  EXPECT_FALSE(Models().IsNewUserFlow());
  EXPECT_EQ(Models().mostRecentInviteLink, "");
  EXPECT_FALSE(BlockedPlayersManager::IsBlocked("900001"));
}

// Here the number is typed while linking and is not sent. It has to be forgotten at the log-out
// all the same, just like one with which somebody registered.
TEST_F(SignInTest, ANumberThatWasTypedInTheLobbyGoesWithItsPlayer) {
  SaveGuest();
  Start();
  ASSERT_TRUE(UntilReady(VSLScreensEnum::LOBBY)) << Story();
  AuthenticationService::TryLink(VSLAuthenticaionType::Phone, [](const auto&, const auto*) {});
  ASSERT_TRUE(UntilShown(phone_verification));
  Frames(10);
  Find(phone_verification, "_optInToggle")->GetInChildren<Toggle>()->SetOn(true);
  Input::Type("5550177");
  Frames(2);
  GoBackInPhoneDialog();
  AppManager::Instance()->OnUserActionLogOut();
  ASSERT_TRUE(OpenPhoneDialog()) << Story();
  EXPECT_EQ(Find(phone_verification, "_numberInput")->Get<Text>()->text, "");
  EXPECT_FALSE(Find(phone_verification, "_optInToggle")->GetInChildren<Toggle>()->IsOn());
}

TEST_F(SignInTest, TheOptInLeadsToThePagesOfTheSettings) {
  Settings::Set("pages.privacy", "https://other.example/privacy");
  Settings::Set("pages.terms", "https://other.example/terms");
  Start();
  ASSERT_TRUE(OpenPhoneDialog());
  Frames(10);
  const Node& label = Find(phone_verification, "_optInHolder")->GetInChildren<VSLHyperlinkHandler>()->GetNode();
  // Taps go to points of the world, so the middle of the label is brought there from the label's
  // own space.
  const Vector3 middle = label.ToWorld()(label.GetRect().Center());
  // A set, because several taps may hit the same link. It is also sorted, which is why the privacy
  // page comes before the terms below.
  std::set<std::string> opened;
  kits.AnswerWith("phone.openUrl", [&](const JsonObject& call) { return opened.emplace(call.at("url").as_string()), Json(true); });
  // The test doesn't know where the links lie within the text, so it taps a grid: two rows, 18
  // above and below the middle, with 16 columns from -300 to 300.
  for (const float y : {-18.f, 18.f}) {
    for (float x = -300; x <= 300; x += 40) Input::Tap({middle.x + x, middle.y + y}), Frames(1);
  }
  EXPECT_THAT(opened, testing::ElementsAre("https://other.example/privacy", "https://other.example/terms"));
}

TEST_F(SignInTest, TheServerDecidesWhetherGuestsAreOffered) {
  // Changes just the flow type in the answer to user_init and leaves the rest as the server gives
  // it.
  const auto flow = [](int type) { return Json{{"merge", {{"registration_flow_type", type}}}}; };
  const std::pair<Json, VSLDialogsEnum> cases[] = {
      {flow(0), authentication}, {flow(1), authentication}, {flow(3), authentication}, {JsonObject{{"silent", true}}, landing}};
  for (const auto& [change, first] : cases) {
    SCOPED_TRACE(JsonText(change));
    server.Scenario(JsonObject{{"user_init", change}});
    Start();
    const auto shows = [](VSLDialogsEnum type) { return IsBooted() && DialogsManager::Instance()->IsShowing(type); };
    // Waits for either dialog, so that a wrong one fails in the comparison below instead of
    // running into the time limit.
    ASSERT_TRUE(Until([&] { return shows(landing) || shows(authentication); })) << Story();
    EXPECT_TRUE(shows(first));
  }
}

TEST_F(SignInTest, ANameThatIsGrantedWithoutBeingRepeatedCounts) {
  // The answer is replaced by a bare success without a name, so the client has to go on with the
  // one that was typed.
  server.Scenario(JsonObject{{"change_name", {{"replace", {{"success", true}}}}}});
  Start();
  ASSERT_TRUE(Press(landing, "play"));
  ASSERT_TRUE(GiveName("Ann"));
  ASSERT_TRUE(UntilPlaying()) << Story();
  EXPECT_EQ(PlayerName(), "Ann");
}

TEST_F(SignInTest, ANoticeThatComesBeforeTheLobbyIsShownThere) {
  SaveGuest();
  // The empty name makes the game stop at the name dialog before the lobby, which leaves a moment
  // for the notice. Banners and rewards are emptied, as they would show dialogs of their own in
  // the lobby.
  server.Scenario(ParseJson(R"({"login_v2": {"merge": {"login_data": {"login_data": {"playerDisplay": ""}}}},
      "banners": {"replace": {"banners": []}}, "get_pending_rewards": {"merge": {"rewards_per_source": []}}})"));
  Start();
  ASSERT_TRUE(UntilShown(name_submit));
  // Pushed while the name is still missing, so the game has to keep the notice until the lobby is
  // there.
  server.Push("generalNotice", ParseJson(R"({"notice_data": {"type": "accept_friend", "response": {"from": "900012", "name": "Maya"}}})"));
  ASSERT_TRUE(GiveName("Ann"));
  ASSERT_TRUE(UntilReady(VSLScreensEnum::LOBBY)) << Story();
  EXPECT_TRUE(UntilShown(friend_request_accepted)) << Story();
}

TEST_F(SignInTest, OldPicturesOfPlayersGoAtTheStart) {
  const auto old = Folders::Data() / "avatars/1", fresh = Folders::Data() / "avatars/2";
  for (const auto& file : {old, fresh}) WriteFile(file, "picture");
  // The file's time is set back by 25 hours instead of waiting. The other picture is new and must
  // stay, which shows that the folder isn't simply emptied.
  std::filesystem::last_write_time(old, std::filesystem::file_time_type::clock::now() - std::chrono::hours(25));
  Start();
  ASSERT_TRUE(UntilShown(landing));
  EXPECT_FALSE(std::filesystem::exists(old));
  EXPECT_TRUE(std::filesystem::exists(fresh));
}

TEST_F(SignInTest, WhatFacebookAnswersDecides) {
  // Giving up at Facebook leaves the player where he was, and nothing may be sent to the server.
  kits.Answer("facebook.logIn", {{"cancelled", true}});
  Start();
  ASSERT_TRUE(Press(landing, "login"));
  ASSERT_TRUE(Press(authentication, "_facebookButton"));
  Frames(5);
  EXPECT_TRUE(DialogsManager::Instance()->IsShowing(authentication));
  EXPECT_TRUE(server.Received("login_v2").empty());

  kits.Answer("facebook.logIn", {{"raw", R"({"user_id":"42","access_token":"fb-token"})"}});
  // Gives the new account a name at once, so that the game goes on without the name dialog.
  server.Scenario(JsonObject{{"register_v2", {{"merge", {{"login_data", {{"login_data", {{"playerDisplay", "Ann"}}}}}}}}}});
  ASSERT_TRUE(Press(authentication, "_facebookButton"));
  ASSERT_TRUE(UntilPlaying()) << Story();
  EXPECT_EQ(PlayerName(), "Ann");
  EXPECT_EQ(server.Received("register_v2")[0].at("facebookId"), "42");
  EXPECT_THAT(Logged(), Not(Contains(HasSubstr("fb-token"))));
}

TEST_F(SignInTest, OnlyWhoseAccountIsGoneHasToChooseAnew) {
  // After 404 and 502 the player is led to the choice. The other codes count as passing troubles:
  // the refusal holds once, and the next attempt signs him in.
  const std::pair<int, bool> cases[] = {{404, true}, {502, true}, {500, false}, {503, false}, {1, false}};
  for (const auto& [code, isGone] : cases) {
    SCOPED_TRACE(code);
    SaveGuest();
    server.Scenario(JsonObject{{"login_v2", {{"refuse", {{"code", code}, {"message", "No"}}}, {"times", 1}}}});
    Start();
    const auto isAtChoice = [] { return IsBooted() && DialogsManager::Instance()->IsShowing(landing); };
    EXPECT_TRUE(Until([&] { return isAtChoice() || (IsBooted() && AppManager::Instance()->loggedIn); })) << Story();
    EXPECT_EQ(isAtChoice(), isGone);
    // The credentials stay even when the player has to choose, so a refusal by itself doesn't
    // erase them.
    EXPECT_EQ(AuthenticationDataService::TryLoadCredentials()->password, "s3cret");
  }
}

TEST_F(SignInTest, AtTheNameOneCanStillComeBackAsWhoOneWas) {
  kits.Answer("facebook.logIn", {{"raw", R"({"user_id":"42","access_token":"fb-token"})"}});
  // The empty name keeps the new player at the name dialog, also after the restart.
  server.Scenario(JsonObject{{"register_v2", {{"merge", {{"login_data", {{"login_data", {{"playerDisplay", ""}}}}}}}}}});
  Start();
  ASSERT_TRUE(Press(landing, "play"));
  // The first round goes to the sign-in choice and back. The second does so after a restart and
  // stops at the choice, which must still be open for the Facebook button below.
  for (const bool isAfterRestart : {false, true}) {
    SCOPED_TRACE(isAfterRestart);
    if (isAfterRestart) Start();
    ASSERT_TRUE(Press(name_submit, "login")) << Story();
    ASSERT_TRUE(UntilShown(authentication));
    if (isAfterRestart) break;
    ASSERT_TRUE(Press(authentication, "back")) << Story();
    ASSERT_TRUE(UntilShown(name_submit)) << Story();
  }
  const auto nameless = Models().PlayerId();
  // Lifts the empty name, which would otherwise also be given to the Facebook account and hold him
  // at the name dialog again.
  server.Scenario(JsonObject());
  ASSERT_TRUE(Press(authentication, "_facebookButton"));
  ASSERT_TRUE(UntilPlaying()) << Story();
  EXPECT_NE(Models().PlayerId(), nameless);
  EXPECT_FALSE(PlayerName().empty());
}

TEST_F(SignInTest, TheNumberCanBeTypedOnAKeyboard) {
  Start();
  ASSERT_TRUE(OpenPhoneDialog());
  // The space is dropped and Backspace removes the 9, so "0555 01009" becomes "05550100".
  Input::Type("0555 01009");
  Input::Push(Key::Backspace);
  Frames(2);
  EXPECT_EQ(Find(phone_verification, "_numberInput")->Get<Text>()->text, "05550100");
  // Sends the number that was just typed, as empty digits add nothing to it.
  ASSERT_TRUE(SendNumber(""));
  Input::Type("1234");
  ASSERT_TRUE(UntilShown(name_submit)) << Story();
  Frames(20);
  Input::Type("Bea");
  Frames(2);
  EXPECT_EQ(Find(name_submit, "_visualText")->Get<Text>()->text, "Bea");
}

TEST_F(SignInTest, ANewCodeIsTypedIntoEmptyBoxes) {
  Start();
  ASSERT_TRUE(OpenPhoneDialog());
  ASSERT_TRUE(SendNumber("5550100"));
  // The first step leads from the code to the number, the second out of the dialog.
  for (int i = 0; i < 2; ++i) GoBackInPhoneDialog();
  ASSERT_TRUE(OpenPhoneDialog()) << Story();
  EnterNumber("");
  Frames(20);
  // Counted before the code is typed, so that the wait below notices the request that the code
  // sets off.
  const auto asked = server.Received("register_v2").size();
  Input::Type("1234");  // of the first message; as nobody has this number yet, he gets another
  ASSERT_TRUE(Until([&] { return server.Received("register_v2").size() > asked; })) << Story();
  Frames(20);
  // Works only if the boxes were emptied for the new message; otherwise they would still be full
  // with the four digits from before.
  Input::Type("1234");
  EXPECT_TRUE(UntilShown(name_submit)) << Story();
}

TEST_F(SignInTest, ACorrectedNumberOfAKnownPlayerLeadsIn) {
  Start();
  ASSERT_TRUE(OpenPhoneDialog());
  ASSERT_TRUE(SendNumber("5550100"));
  Input::Type("1234");
  ASSERT_TRUE(GiveName("Ann"));
  ASSERT_TRUE(UntilReady(VSLScreensEnum::LOBBY)) << Story();
  const auto id = Models().PlayerId();
  AppManager::Instance()->OnUserActionLogOut();

  ASSERT_TRUE(OpenPhoneDialog()) << Story();
  EnterNumber("5550199");  // nobody's
  Wait(2);
  GoBackInPhoneDialog();
  // Takes the 99 off "5550199". With the "00" that follows, the number is "5550100", which belongs
  // to the player who logged out.
  for (int i = 0; i < 2; ++i) Input::Push(Key::Backspace);
  EnterNumber("00");
  Wait(3);
  TypeDigits("1234", "_phoneCodeVerification");
  ASSERT_TRUE(UntilPlaying()) << Story();
  // The same id shows that the code was checked against the corrected number and that no new
  // player was registered with it.
  EXPECT_EQ(Models().PlayerId(), id);
}

TEST_F(SignInTest, TheLastMessageCountsAlsoAtTheNextTry) {
  SaveGuest();
  Start();
  ASSERT_TRUE(UntilReady(VSLScreensEnum::LOBBY)) << Story();
  std::vector<AuthenticationServiceResult> results;
  // The first attempt has a number sent and is then left. The second confirms the remembered
  // number with empty digits and types the code, which has to be accepted although the attempt
  // that asked for it is over.
  for (const std::string digits : {"5550100", ""}) {
    AuthenticationService::TryLink(VSLAuthenticaionType::Phone,
                                   [&](const VSLAuthenticationResult& result, const auto*) { results.push_back(result.Result); });
    ASSERT_TRUE(UntilShown(phone_verification));
    Frames(10);
    EnterNumber(digits);
    Wait(1);
    if (digits.empty()) TypeDigits("1234", "_phoneCodeVerification");
    else GoBackInPhoneDialog(), GoBackInPhoneDialog();
  }
  // An attempt that was left is answered as well, so two results are expected, and the last of
  // them must be the success.
  ASSERT_TRUE(Until([&] { return results.size() == 2; })) << Story();
  EXPECT_EQ(results.back(), AuthenticationServiceResult::Success);
  EXPECT_EQ(server.Received("link_v2").back().at("phoneId"), "+15550100");
  EXPECT_EQ(AuthenticationDataService::TryLoadCredentials()->phoneId, "+15550100");
}

TEST_F(SignInTest, NothingIsTakenWhileACodeIsChecked) {
  Start();
  ASSERT_TRUE(OpenPhoneDialog());
  ASSERT_TRUE(SendNumber("5550100"));
  // Set after the number was sent, so that the check of the code gets no answer and the dialog
  // stays busy.
  server.Scenario(JsonObject{{"register_v2", {{"silent", true}}}});
  Input::Type("1234");
  Wait(1);
  EXPECT_TRUE(LoaderController::IsShown());
  EXPECT_EQ(Find(phone_verification, "digit1")->GetInChildren<Text>()->text, "1");
  const auto sent = server.Received("register_v2").size();
  // Backspace, a digit and the way back are all tried during the check. None of them may change
  // the page or cause another request.
  Input::Push(Key::Backspace);
  Input::Type("5");
  GoBackInPhoneDialog();
  EXPECT_TRUE(Find(phone_verification, "_phoneCodeVerification")->IsActive());
  EXPECT_EQ(server.Received("register_v2").size(), sent);
  // The silence ends in a popup. By then the loader must be gone, as it would otherwise keep the
  // player from going on, and the phone dialog closes.
  ASSERT_TRUE(Until([] { return GetService<IVSLPopupService>()->IsShowingPopups(); })) << Story();
  EXPECT_FALSE(LoaderController::IsShown());
  EXPECT_TRUE(Until([] { return !DialogsManager::Instance()->IsShowing(phone_verification); }));
}

TEST_F(SignInTest, WhoseAccountWasRefusedMayBeginAnew) {
  SaveGuest();
  // Without a "times" the saved account is refused for good, so the game can go on only with a new
  // one.
  server.Scenario(JsonObject{{"login_v2", {{"refuse", {{"code", 502}, {"message", "No"}}}}}});
  Start();
  ASSERT_TRUE(Press(landing, "play")) << Story();
  ASSERT_TRUE(GiveName("Ann")) << Story();
  ASSERT_TRUE(UntilPlaying()) << Story();
  EXPECT_NE(Models().PlayerId(), "7001");
}

TEST_F(SignInTest, AFacebookNameBringsItsAccount) {
  kits.Answer("facebook.logIn", {{"raw", R"({"user_id":"42","access_token":"fb-token"})"}});
  Start();
  ASSERT_TRUE(Press(landing, "play"));
  // Signs in with Facebook from the name dialog, before a name was given.
  ASSERT_TRUE(Press(name_submit, "facebook")) << Story();
  ASSERT_TRUE(UntilPlaying()) << Story();
  EXPECT_EQ(Models().playerModel->facebookId, "42");
}

TEST_F(SignInTest, ALogOutEndsALink) {
  kits.Answer("facebook.logIn", {{"raw", R"({"user_id":"42","access_token":"fb-token"})"}});
  SaveGuest();
  for (const bool isCut : {false, true}) {
    SCOPED_TRACE(isCut);
    // Holds the answer for 3 seconds, so that the log-out after one second falls in between.
    server.Scenario(JsonObject{{"link_v2", {{"delay", 3000}}}});
    if (!Models().playerModel) Start();
    ASSERT_TRUE(UntilReady(VSLScreensEnum::LOBBY)) << Story();
    int answers = 0;
    AuthenticationService::TryLink(VSLAuthenticaionType::Facebook, [&](const auto&, const auto*) { ++answers; });
    Wait(1);
    // With a cut the request is still open when the connection returns. After the log-out it must
    // not be sent again for a player who has gone.
    if (isCut) server.CutConnections();
    AppManager::Instance()->OnUserActionLogOut();
    ASSERT_TRUE(UntilShown(landing)) << Story();
    const auto links = server.Received("link_v2").size();
    // Much longer than the delay, so a late answer, a repeated request or a loader that stays
    // would show up in the checks below.
    Wait(20);
    EXPECT_EQ(answers, 0);
    EXPECT_EQ(server.Received("link_v2").size(), links);
    EXPECT_FALSE(AuthenticationDataService::TryLoadCredentials());
    EXPECT_FALSE(LoaderController::IsShown());
    // The log-out has erased the credentials, and the next round needs a guest again for its
    // start.
    SaveGuest();
  }
}

TEST_F(SignInTest, AGuestMayHaveToLinkAnAccountFirst) {
  SaveGuest();
  // Builds a login answer that demands a linked account. The types say which ways are offered:
  // with 6 the Facebook button is hidden, 16 is used for Google and 1 for Facebook.
  const auto force = [](bool isSkippable, std::int32_t types = 6) {
    return JsonObject{{"login_v2",
                       {{"merge",
                         {{"login_data",
                           {{"force_account_connection_data",
                             {{"enabled", true},
                              {"skipable", isSkippable},
                              {"id", "spring"},
                              {"required_types", types},
                              {"bundle", {{"name", "force_account_connection"}, {"version", 1}}}}}}}}}}}};
  };
  server.Scenario(force(false));
  Start();
  ASSERT_TRUE(UntilShown(force_account_connection)) << Story();
  Frames(10);
  // The way back must not get round the demand, so the player is still not signed in afterwards.
  Input::Back();
  Frames(2);
  EXPECT_FALSE(AppManager::Instance()->loggedIn);
  EXPECT_FALSE(Find(force_account_connection, "_skipButton")->IsActive());
  EXPECT_FALSE(Find(force_account_connection, "_facebookButton")->IsActive());
  server.Scenario(force(true));
  Start();
  ASSERT_TRUE(Press(force_account_connection, "_skipButton"));
  EXPECT_TRUE(UntilPlaying());

  // The game goes on with what the link brought, and Facebook's token stays Facebook's.
  AuthenticationDataService::TrySaveCredentials(
      {.flow_type = 3, .cid = "7001", .password = "s3cret", .facebookId = "42", .accessToken = "fb-token"});
  kits.Answer("google.signIn", {{"status", "Success"}, {"userId", "g-1"}, {"serverAuthCode", "g-code"}});
  auto scenario = force(false, 16);
  // The answer to the link brings a new name, which shows that the game goes on with this answer
  // and not with that of the login before.
  scenario["link_v2"] = JsonObject{{"merge", {{"login_data", {{"login_data", {{"playerDisplay", "Linked"}}}}}}}};
  server.Scenario(scenario);
  Start();
  ASSERT_TRUE(Press(force_account_connection, "_googleButton")) << Story();
  ASSERT_TRUE(UntilPlaying()) << Story();
  EXPECT_EQ(PlayerName(), "Linked");
  EXPECT_EQ(Models().playerModel->googleId, "g-1");
  const auto saved = AuthenticationDataService::TryLoadCredentials();
  EXPECT_EQ(saved->googleId, "g-1");
  // Google's answer comes with a code of its own, which must not overwrite the token that belongs
  // to Facebook.
  EXPECT_EQ(saved->accessToken, "fb-token");

  // Whose Facebook account belongs to somebody else may take another one.
  SaveGuest();
  kits.Answer("facebook.logIn", {{"raw", R"({"user_id":"43","access_token":"a"})"}});
  scenario = force(false, 1);
  scenario["link_v2"] =
      JsonObject{{"refuse", {{"code", static_cast<std::int32_t>(VSLAuthenticationErrorCodes::AlreadyLinked)}, {"message", "Taken"}}}};
  server.Scenario(scenario);
  Start();
  // The count must grow with each press: Facebook is asked anew after the refusal, instead of the
  // rejected account being sent again.
  for (std::size_t times = 1; times <= 2; ++times) {
    ASSERT_TRUE(Press(force_account_connection, "_facebookButton")) << Story();
    ASSERT_TRUE(Until([] { return World::Find<VSLGenericAlertPopup>() != nullptr; })) << Story();
    EXPECT_EQ(kits.Count("facebook.logIn"), times);
    // Removes the alert, so that the wait of the next round can't be satisfied by the old one.
    GetService<IVSLPopupService>()->DestroyAll();
  }
}

TEST_F(SignInTest, ATypedNameStaysAndEnterSendsIt) {
  kits.Answer("facebook.logIn", {{"cancelled", true}});
  // The name is refused once, and the second attempt with a changed name gets through.
  server.Scenario(JsonObject{{"change_name", {{"refuse", {{"code", 9}, {"message", "This name is taken"}}}, {"times", 1}}}});
  Start();
  ASSERT_TRUE(Press(landing, "play"));
  ASSERT_TRUE(UntilShown(name_submit));
  const auto hint = [] { return Find(name_submit, "_nameValidationText")->Get<Text>()->text; };
  Input::Type("A");
  // One letter is too short, so Enter brings the hint and sends nothing that would use up the
  // single refusal.
  Input::Push(Key::Enter);
  Frames(2);
  EXPECT_THAT(hint(), HasSubstr("at least two letters"));
  Input::Tap(*Find(name_submit, "_nameInput"));
  // Added to the "A" that is still there, which makes "Ann" and takes the hint away.
  Input::Type("nn");
  Frames(2);
  EXPECT_THAT(hint(), Not(HasSubstr("at least two letters")));
  ASSERT_TRUE(Press(name_submit, "facebook"));
  // Facebook was cancelled, so the dialog has to come back with the typed name. The active button
  // shows that it's still valid.
  ASSERT_TRUE(Until([] {
    const auto* save = Find(name_submit, "_activeSaveButton");
    return save && save->IsActiveInHierarchy();
  })) << Story();
  Input::Push(Key::Enter);
  ASSERT_TRUE(Until([] { return World::Find<VSLGenericAlertPopup>() != nullptr; })) << Story();
  Frames(20, 0.05);
  Input::Back();
  ASSERT_TRUE(UntilShown(name_submit)) << Story();
  Frames(20, 0.05);
  // After the refusal "Ann" is still in the field: Backspace leaves "An", and the new letter makes
  // "Ana".
  Input::Push(Key::Backspace);
  Input::Type("a");
  Frames(2);
  Input::Push(Key::Enter);
  ASSERT_TRUE(UntilPlaying()) << Story();
  EXPECT_EQ(PlayerName(), "Ana") << "the refused name was changed";
}

// ---- Small parts

struct StoredSignInTest : ProgramTest {
  ScratchData data;
  StandIn kits;
  // The body runs after the members are set up, so the preferences are emptied with the scratch
  // data and the kits already in place.
  StoredSignInTest() { Preferences::DeleteAll(); }
};

TEST_F(StoredSignInTest, WhatOldVersionsStoredIsTakenOverAndItsSecretsGo) {
  Preferences::SetString("playerId", "55");
  Preferences::SetString("playerPass", "old pass");
  AuthenticationDataService::ConvertOldCredentials();
  EXPECT_TRUE(AuthenticationDataService::HasSavedCredentials());
  EXPECT_EQ(AuthenticationDataService::TryLoadCredentials()->password, "old pass");
  // The password must not stay behind in the preferences once it has been taken over.
  EXPECT_FALSE(Preferences::HasKey("playerPass"));

  // An even older form with another player. As credentials are already saved, it must not replace
  // them, but it has to disappear all the same.
  Preferences::SetString("CRD_SAVE", R"({"cid":"99","password":"older"})");
  AuthenticationDataService::ConvertOldCredentials();
  EXPECT_EQ(AuthenticationDataService::TryLoadCredentials()->cid, "55");
  EXPECT_FALSE(Preferences::HasKey("CRD_SAVE"));
}

TEST_F(StoredSignInTest, NotAllCredentialsSignInByThemselves) {
  // A guest needs a password that isn't blank, and Facebook an id with its token. Google's id and
  // token, or a phone number alone, are not enough. Each save has to replace the one before, or
  // the Facebook row would let those after it pass.
  const struct {
    AuthenticationCredentials credentials;
    bool isEnough;
  } cases[] = {{{.cid = "1", .password = "p"}, true},
               {{.cid = "1", .password = " "}, false},
               {{.facebookId = "1", .accessToken = "t"}, true},
               {{.googleId = "1", .accessToken = "t"}, false},
               {{.phoneId = "1"}, false}};
  for (const auto& [credentials, isEnough] : cases) {
    AuthenticationDataService::TrySaveCredentials(credentials);
    EXPECT_EQ(AuthenticationDataService::HasSavedCredentials(), isEnough);
  }
}

TEST_F(StoredSignInTest, TheWayInIsOneThatCanBeUsedHere) {
  using enum VSLAuthenticaionType;
  // The stored flow_type decides between several accounts. Without one, Facebook goes before
  // Google, and an Apple account falls back to the guest's password, or to the phone if there is a
  // number.
  const std::pair<AuthenticationCredentials, VSLAuthenticaionType> cases[] = {
      {{.cid = "1", .password = "p", .appleId = "a", .appleToken = "t"}, Guest},
      {{.cid = "1", .password = "p", .facebookId = "f", .googleId = "g"}, Facebook},
      {{.flow_type = 5, .cid = "1", .password = "p", .facebookId = "f", .googleId = "g"}, Google},
      {{.flow_type = 1, .cid = "1", .password = "p", .facebookId = "f"}, Guest},
      {{.flow_type = 4, .cid = "1", .password = "p", .appleId = "a", .phoneId = "+1"}, Phone}};
  for (const auto& [credentials, type] : cases) {
    EXPECT_EQ(AuthenticationService::GetAuthenticationType(credentials), type);
  }
}

TEST_F(StoredSignInTest, NothingOfAPlayerWhoLogsOutSignsHimInAgain) {
  // Credentials, secure storage and preferences are all filled, since a password left in any of
  // them could bring the player back.
  AuthenticationDataService::TrySaveCredentials({.cid = "1", .password = "p"});
  SecureStorage::Set("playerPass", "p");
  Preferences::SetString("playerPass", "p");
  Preferences::SetString("playerId", "1");
  AuthenticationDataService::ForgetPlayer();
  EXPECT_FALSE(SecureStorage::Get("playerPass"));
  EXPECT_FALSE(AuthenticationDataService::TryLoadCredentials());
  EXPECT_FALSE(Preferences::HasKey("playerPass") || Preferences::HasKey("playerId"));
  EXPECT_EQ(kits.Count("facebook.logOut"), 1u);
  EXPECT_EQ(kits.Count("google.signOut"), 1u);
}

TEST_F(StoredSignInTest, APermissionThatWasTakenBackIsToldFromOneNeverGiven) {
  EXPECT_FALSE(VSLPermissionsService::DidPlayerManuallyDisablePermissions());
  int answers = 0;
  VSLPermissionsService::RequestCamera([&](bool isAllowed) { answers += isAllowed; });
  // The answer must not come within the call itself but in one of the next frames.
  EXPECT_EQ(answers, 0);
  Frames(2);
  EXPECT_EQ(answers, 1);
  EXPECT_FALSE(VSLPermissionsService::DidPlayerManuallyDisablePermissions());
  // The permission was granted a moment ago, so its absence now means that the player took it
  // back. Before the request the same question had to be answered with no.
  kits.Answer("permissions.isGranted", false);
  EXPECT_TRUE(VSLPermissionsService::DidPlayerManuallyDisablePermissions());
}

TEST(PhoneNumbers, GoToTheServerWithoutTheirFirstZero) {
  // One zero after the dash is dropped, so "+1-00123" keeps its second one. Without a dash the
  // number stays as it is, and what follows a second dash is left out.
  const std::pair<const char*, const char*> cases[] = {
      {"+1-0555", "+1555"}, {"+1-00123", "+10123"}, {"+15550100", "+15550100"}, {"+44-20-7", "+4420"}, {"", ""}};
  for (const auto& [typed, sent] : cases) EXPECT_EQ(AuthenticatorPhone::FormatPhoneForServer(typed), sent);
}

struct Doubling : ModuleControllerBase<int, ModuleResponseBase> {
  // The base class keeps the input as _parameters and the callback for RunCallback(), and End()
  // relies on both.
  void StartBehaviour(int input, Callback<const ModuleResponseBase&> finished) override {
    ModuleControllerBase::StartBehaviour(input, std::move(finished));
  }
  void End() { RunCallback({ControllerResult::Back, 2 * _parameters, ""}); }
};

TEST(Modules, AnswerTheLastOneWhoStartedThem) {
  ModuleContainer modules;
  int first = 0, second = 0;
  // Without the module nothing starts, and the callback isn't called either.
  EXPECT_FALSE(modules.RunModule<Doubling>(1, [&](const ModuleResponseBase&) { ++first; }));
  modules.AddModule<Doubling>();
  EXPECT_TRUE(modules.RunModule<Doubling>(1, [&](const ModuleResponseBase&) { ++first; }));
  // The second start replaces the input and the callback of the first. End() then answers 2 * 4 =
  // 8 to the second caller, and the first one hears nothing.
  EXPECT_TRUE(modules.RunModule<Doubling>(4, [&](const ModuleResponseBase& output) { second = output.ResponseCode; }));
  modules.FetchModule<Doubling>()->End();
  EXPECT_EQ(first, 0);
  EXPECT_EQ(second, 8);
  second = 0;
  // Clearing drops the callback, so a late End() reaches nobody.
  modules.FetchModule<Doubling>()->ClearModule();
  modules.FetchModule<Doubling>()->End();
  EXPECT_EQ(second, 0);
}

}  // namespace
}  // namespace Vostrel
