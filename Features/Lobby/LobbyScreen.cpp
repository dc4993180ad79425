/*
 * Takes the lobby from its creation to the moment another screen replaces it. Initialize resets
 * the state left by a table and starts StartLobbyFlow, which goes through the values of LobbyStart
 * in their declared order: first the screen's own part of a step, from Take, then the parts that
 * features added with LobbyStep. The view is almost invisible while the widgets are built, and
 * OnReady follows that step. Commands from the rest of the game come in through UpdateData,
 * presses on the bottom bar through OnGotMessage, and requests for a table through ChooseTable.
 * The controllers of the reward and the tour are members, so that PassOver can clear them when
 * their step is stopped.
 */
#include "Features/Lobby/LobbyScreen.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/Analytics/AppsFlyerManager.h"
#include "App/AppManager.h"
#include "App/AtStart.h"
#include "App/Content/DownloadManager.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Lobby/LobbyActions.h"
#include "App/Screens/HUDManager.h"
#include "App/Session/ModelsManager.h"
#include "App/TopBar/VSLTopBarManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Data/VSLSoundsEnum.h"
#include "Core/Economy/IVSLPendingRewardsService.h"
#include "Core/Events/VSLAnalyticEvents.h"
#include "Core/Popups/IVSLPopupService.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Core/Views/VSLPlayerAvatarView.h"
#include "Engine/Assets/Assets.h"
#include "Engine/Data/Serializer.h"
#include "Engine/Render/Texture.h"
#include "Engine/Sound/Sound.h"
#include "Engine/UI/Canvas.h"
#include "Features/Friends/ContactsManager.h"
#include "Features/Friends/InvitationsModel.h"
#include "Features/Friends/InviteSharing.h"
#include "Features/Friends/JoinFriend.h"
#include "Features/Inbox/InboxManager.h"
#include "Features/ReadyRoom/ReadyRoomManager.h"
#include "Features/SignIn/AuthenticationSequencer.h"
#include "Features/SignIn/FacebookManager.h"
#include "Features/Store/StoreManager.h"
#include "Features/Table/JoinTableManager.h"
#include "Features/Wheels/LuckyWheelIconItem.h"

namespace Vostrel {
namespace {

const Registered<LobbyScreen> registered;

const std::string kTablesBundle = "lobby_table_carousel", kTourBundle = "lobby_ftue";
constexpr double kLongestForContent = 20, kLongestForPictures = 5;
constexpr float ENABLE_UI_ANIMATION_DURATION = 1;
// Textures load only for what is drawn, so the lobby is drawn, almost invisibly, while it is put together.
constexpr float kUnseen = 0.004f;

// In these steps the player may simply take a long time over a dialog or the tour, so running out
// of time is logged as a plain message and not as an exception.
bool WaitsForPlayer(LobbyStart step) {
  constexpr std::array steps{LobbyStart::RegistrationReward, LobbyStart::FriendsRewards, LobbyStart::Tutorial, LobbyStart::BuilderTutorial};
  return std::ranges::count(steps, step) > 0;
}

// The limit holds for one part of a step, not for the whole step: under FriendsRewards, the
// collecting of rewards and the Facebook offer get 60 each. Widgets gets 2 * 20 = 40, because
// ShowWidgets waits for two bundles one after the other, each for up to 20.
double LongestFor(LobbyStart step) {
  switch (step) {
    case LobbyStart::RegistrationReward:
    case LobbyStart::FriendsRewards: return 60;
    case LobbyStart::Tutorial:
    case LobbyStart::BuilderTutorial: return 300;
    case LobbyStart::Widgets: return 2 * kLongestForContent;
    default: return 15;
  }
}

void SendPlayerProfile() {
  if (const auto id = Models().PlayerId(); !id.empty()) AppManager::Instance()->Send(VSLNetworkEnum::PROFILE, Boxed(id));
  else VSLLogger::LogException("SendPlayerProfile ERROR - playerId is NULL");
}

// Without lobby data the bonus counts as none, and the link is shared directly. The chips popup
// needs both a bonus above 0 and the switch in the configuration.
void ShareInvite() {
  const bool earnsChips = Models().lobbyData && Models().lobbyData->inviteBonus > 0;
  if (earnsChips && Models().configData.show_external_share_reward) {
    return StoreManager::Instance()->ShowNeedMoreChipsPopup(InviteNewPlayerSource::lobby);
  }
  InviteSharing::Instance()->GenerateShareDeeplink(Models().mostRecentInviteLink, Models().shareMessage, InviteNewPlayerSource::lobby);
}

// The friends list gets the type of game that its button starts with the chosen friends.
void ShowFriends(const std::string& gameType) { ShowFriendsList(Boxed(gameType), "lobby"); }

// OnGotMessage looks up the pressed button here. These functions have no screen at hand, so the
// one for a private table raises an event instead, which comes back to the lobby through
// OnChooseTable with type "f" and takes the same path as a choice made in a dialog.
const LobbyActions actions{
    {VSLBottomBarButtonActionType::OpenFriends, [] { ShowFriends(""); }},
    {VSLBottomBarButtonActionType::OpenShareInvite, &ShareInvite},
    {VSLBottomBarButtonActionType::CreatePrivateTable,
     [] { GetService<IVSLEventsService>()->InvokeVSLEvent(VSLOnChooseTableFromDialogEvent("f", false)); }},
};

std::int32_t lobbyOpenCount = 0;  // since the player signed in
// Initialize raises the count before it asks, so the first visit sees 1 and the second sees 2,
// which is no longer below the limit.
bool IsFirstLobbyOpen() { return lobbyOpenCount < 2; }

void ForgetPlayer() {
  lobbyOpenCount = 0;
  FtueModuleController::ForgetLastStep();
}

// Added once for the program and not by each screen, otherwise every new lobby would add
// ForgetPlayer again. The next player to sign in then counts as a first visitor.
const AtStart lobbyStart{[] { Models().LoggedOut.Add(&ForgetPlayer); }};

}  // namespace

// Removes what the last screen left open. The thanks for a purchase stay, so that a player who has
// just paid still sees them.
void LobbyScreen::OnCreated() {
  constexpr std::array kept{VSLDialogsEnum::purchase_thanks};
  if (const auto popups = FindService<IVSLPopupService>(); popups && popups->MainCanvas()) {
    popups->MainCanvas()->CleanMainCanvas();
  }
  DialogsManager::Instance()->CloseAllDialogsBesides(kept);
  Hud().SetScreen(*this);
}

void LobbyScreen::Initialize(const Boxed& data) {
  const auto topBars = VSLTopBarManager::Instance();
  if (auto* bar = topBars->TryGetOrCreateTopBarOfType(VSLTopBarType::lobby, *_topBarHolder)) {
    bar->GetNode().SetActive(true);
    topBars->SendTopBarViewedAnalytics(VSLTopBarType::lobby);
  }
  viewUI->Get<Group>()->alpha = kUnseen;
  // Has to come before IsFirstLobbyOpen is asked, here and in OnStart.
  ++lobbyOpenCount;
  if (Models().lobbyData) Models().lobbyData->firstTimeInLobby = IsFirstLobbyOpen();
  BaseScreen::Initialize(data);
  Models().isInsideGame = false;
  Models().configData.SetMicMute(false);
  Models().configData.SetCamMute(false);
  Models().tempUsername.clear();
  FtueModuleController::ExpectAgain();
  SendPlayerProfile();
  ContactsManager::Instance()->SortFriendsContacts();
  ContactsManager::Instance()->LoadAllContacts();
  AppManager::Instance()->Send(VSLNetworkEnum::GET_INBOX);
  // Comes last, so that the flow finds the state of this visit already reset, including what the
  // tour remembers from ExpectAgain.
  _start = StartRoutine(StartLobbyFlow());
}

void LobbyScreen::OnStart() {
  GetService<IVSLEventsService>()->AddEventListener(this, &LobbyScreen::OnChooseTable);
  VSLLobbyPubSub::Subscribe(this);
  if (const auto popups = FindService<IVSLPopupService>()) popups->OnLobbyStarted();
  if (const auto rewards = FindService<IVSLPendingRewardsService>()) rewards->OnLobbyReady(IsFirstLobbyOpen());
  AppsFlyerManager::Instance()->OnLobbyReady();
  _cameraOverlayRoot->SetActive(Models().configData.camera_overlay_active);
  if (_cameraOverlayRoot->IsActive()) Assets::Load<Node>("Prefabs/temporary/winter_overlay")->Copy(_cameraOverlayRoot.Get());
  AnalyticsManager::LogEvent(VSLEventNames::lobby_opened);
}

void LobbyScreen::Clear() {
  BaseScreen::Clear();
  VSLLobbyPubSub::UnSubscribe(this);
  widgetsController->Clear();
}

// isEnableUI changes at once, even if the fade takes longer, so ChooseTable turns requests down
// while the view is still fading out. Without animation the alpha becomes 1 also when hiding:
// SetActive alone hides the view, and it is fully visible when it is next activated.
void LobbyScreen::EnableUI(bool value, bool animate, Callback<> onCompletion) {
  isEnableUI = value;
  // Two fades would otherwise work on the same alpha, and an old one that hides could switch the
  // view off after it was shown again.
  _fade.Kill();
  auto& group = *viewUI->Get<Group>();
  if (!animate) {
    group.alpha = 1;
    viewUI->SetActive(value);
    return onCompletion.SafeInvoke();
  }
  if (value) {
    group.alpha = 0;
    viewUI->SetActive(true);
  }
  _fade = Tween::Fade(group, value ? 1 : 0, ENABLE_UI_ANIMATION_DURATION).OnComplete(this, [this, value, onCompletion] {
    viewUI->SetActive(value);
    onCompletion.SafeInvoke();
  });
}

// ---- The start

Routine LobbyScreen::StartLobbyFlow() {
  co_await NextFrame();  // popups learn in OnStart that they have to wait for it
  co_await NextFrame();
  // The order of the enum is the order of the start; moving a value there moves its step here.
  for (const auto& member : EnumOf<LobbyStart>().members) {
    const auto step = static_cast<LobbyStart>(member.value);
    std::vector<std::function<Routine()>> parts{[this, step] { return Take(step); }};
    for (const auto part : LobbyStep::Of(step)) parts.emplace_back(part);
    for (const auto& part : parts) {
      const auto running = StartRoutine(part());
      // Taken anew for each part, so a slow one doesn't use up the time of the next.
      const double end = Clock::Time() + LongestFor(step);
      while (running.IsRunning() && Clock::Time() < end) co_await NextFrame();
      if (!running.IsRunning()) continue;
      const auto text = "The lobby goes on without " + EnumName(step);
      if (WaitsForPlayer(step)) VSLLogger::Log(text);
      else VSLLogger::LogException(text);
      // A stopped routine never reaches the lines after its wait, so whatever it would have tidied
      // up at its end has to be done by PassOver.
      running.Stop();
      PassOver(step);
    }
    // Whether the widgets were finished or passed over, the lobby becomes ready here. Pictures
    // still loading can hold it back for 5 more at most, so a texture that never arrives doesn't
    // keep the player out.
    if (step != LobbyStart::Widgets || isReady) continue;
    const double latest = Clock::Time() + kLongestForPictures;
    while (TexturesAreComing() && Clock::Time() < latest) co_await NextFrame();
    OnReady();
  }
}

Routine LobbyScreen::Take(LobbyStart step) {
  switch (step) {
    case LobbyStart::Widgets: co_await ShowWidgets(); break;
    case LobbyStart::Invitations: CheckInvitations(); break;
    case LobbyStart::RegistrationReward: co_await GiveRegistrationReward(); break;
    // LobbyWidgetsController listens for this message and makes the quick join button pressable,
    // which it isn't from InitQuickJoin until now.
    case LobbyStart::QuickJoin: VSLWidgetsPubSub::Publish(VSLWidgetsLobbyActionMessage()); break;
    case LobbyStart::Tutorial: co_await ShowAround(); break;
    case LobbyStart::Popups:
      if (const auto popups = FindService<IVSLPopupService>()) popups->OnStartLobyyFlow();
      break;
    case LobbyStart::Ready: GetService<IVSLEventsService>()->InvokeVSLEvent(VSLOnLobbyReadyEvent()); break;
    default: break;  // the other steps belong to features (LobbyStep)
  }
}

// Does what GiveRegistrationReward and ShowAround would have done after their waits. Without it an
// unfinished tour would keep its controller, and the player would go on counting as new.
void LobbyScreen::PassOver(LobbyStart step) {
  if (step == LobbyStart::RegistrationReward) EndRegistrationReward();
  if (step != LobbyStart::Tutorial) return;
  if (_ftueController) _ftueController->ClearModule();
  _ftueController = nullptr;
  Models().ResetNewUserState();
}

// Runs behind the loader. If the server's bottom bar isn't on the device yet, the basic one is used.
Routine LobbyScreen::ShowWidgets() {
  const auto downloads = DownloadManager::Instance();
  co_await downloads->WaitForAssetBundle(kTablesBundle, kLongestForContent);
  BottomBarResponse bar;
  Guarded([&] { FieldNameJson().ReadJson(Models().configData.bottomBarResponse, bar); });
  // The name and version come from the player's configuration. If it can't be read, bar keeps its
  // default values and this check decides with those.
  const bool isThere = downloads->BundleDownloadedLocally(bar.bundle_name, bar.bundle_version, true);
  co_await downloads->WaitForAssetBundle(isThere ? bar.bundle_name : "bottom_bar_basic", kLongestForContent);
  Guarded([this] { widgetsController->InitBottomBar(); });
  co_await NextFrame();
  Guarded([this] {
    // The surroundings follow the carousel: whichever table it reports as shown decides what the
    // ambience displays.
    Callback<const CarouselTableData&> shown;
    shown.Add(this, [this](const CarouselTableData& table) { _ambience->Show(table.surroundings); });
    widgetsController->InitTables(shown);
  });
  Guarded([this] { widgetsController->InitInvitations(); });
  Guarded([this] { widgetsController->InitQuickJoin(); });
  // Needs all the containers, so it comes after the last Init. It also takes the invitations,
  // still hidden at this point, out of the column.
  widgetsController->ResortWidgetsOrder();
}

// Invitations that came with the login are shown at once; otherwise the server is asked.
void LobbyScreen::CheckInvitations() {
  const auto& known = InvitationsModel::Instance()->privateGameInvitesData;
  if (known && known->isFake && !known->invites_data.empty()) return ShowInvitations();
  AppManager::Instance()->Send(VSLNetworkEnum::PRIVATE_GAME_INVITES);
}

void LobbyScreen::OnReady() {
  BaseScreen::OnReady();
  InboxManager::Instance()->TellLobby();
  if (Models().isNewVersion) VSLLogger::Log("NEW VERSION INSTALLED");
  if (const auto& coupon = Models().facebookDeepLinkCoupon; !coupon.empty()) AppsFlyerManager::Instance()->ClaimCoupon(coupon);
}

Routine LobbyScreen::GiveRegistrationReward() {
  if (!Models().ShouldUserGetRegistrationReward(_registrationReward)) co_return;
  // On the heap, because the callback may come after this routine was stopped and its locals are
  // gone. ShowAround does the same.
  const auto isOver = std::make_shared<bool>(false);
  _registrationRewardController = std::make_unique<RegistrationRewardController>();
  _registrationRewardController->StartBehaviour({_registrationReward, AuthenticationSequencer::RegistrationRewardPrefab},
                                                [this, isOver](const RegistrationRewardOutput& output) {
                                                  // A result other than Fail leaves nothing to pay.
                                                  // With a reward of 500, a failed show keeps the 500
                                                  // for EndRegistrationReward to give, while a
                                                  // successful one sets it to 0 and nothing is added
                                                  // there.
                                                  if (output.Result != ControllerResult::Fail) _registrationReward = 0;
                                                  *isOver = true;
                                                });
  co_await Until([isOver] { return *isOver; });
  EndRegistrationReward();
}

// The registration reward arrives even if its show failed.
void LobbyScreen::EndRegistrationReward() {
  if (_registrationRewardController) _registrationRewardController->ClearModule();
  _registrationRewardController = nullptr;
  AuthenticationSequencer::RegistrationRewardPrefab = nullptr;
  // The amount is set to 0 as it is read, so a second call pays nothing, whether this one came
  // from the end of the show or from PassOver.
  if (const auto reward = std::exchange(_registrationReward, 0); reward > 0)
    Hud().RewardCurrency(VSLCurrency::chips, reward, {.updateCurrencyModel = false});
  RegistrationRewardController::Reward = nullptr;
}

Routine LobbyScreen::ShowAround() {
  if (!FtueModuleController::ShouldShowFTUE()) co_return Models().ResetNewUserState();
  const auto downloads = DownloadManager::Instance();
  const auto isLoaded = co_await downloads->WaitForAssetBundle(kTourBundle, kLongestForContent);
  auto* wheel = view->GetInChildren<LuckyWheelIconItem>();
  FtueModuleInput input;
  input.FtueParent = view;
  input.ParticipantByStates = {{LobbyFtueState::TablesCarousel, widgetsController->TableCarousel()},
                               {LobbyFtueState::QuickJoin, widgetsController->QuickJoinButton()},
                               {LobbyFtueState::BottomBar, widgetsController->BottomBar()},
                               {LobbyFtueState::Wheel, wheel ? &wheel->GetNode() : nullptr}};
  // Invitations join the tour only while they are on the screen; otherwise FriendInvite has no
  // entry and IsSkipped passes it over.
  if (auto* invitations = widgetsController->Invitations(); invitations && invitations->IsShowing()) {
    input.ParticipantByStates[LobbyFtueState::FriendInvite] = &invitations->GetNode();
  }
  input.Prefab = isLoaded ? downloads->GetAssetFromBundle<Node>("FTUE", kTourBundle) : nullptr;
  Guarded([&] { FieldNameJson().ReadJson(Models().configData.ftue_config, input.Response); });
  // Keeps its own copy of the map, since input is moved away below. It looks at the element when
  // the tour asks, not now, so one that was hidden in the meantime is skipped as well, like one
  // that is null or has no entry.
  input.IsSkipped = [elements = input.ParticipantByStates](LobbyFtueState state) {
    const auto found = elements.find(state);
    return found == elements.end() || !found->second || !found->second->IsActiveInHierarchy();
  };
  const auto isOver = std::make_shared<bool>(false);
  _ftueController = std::make_unique<FtueModuleController>();
  _ftueController->StartBehaviour(std::move(input), [isOver](const FtueModuleOutput&) { *isOver = true; });
  co_await Until([isOver] { return *isOver; });
  // The callback only sets the flag. The controller is destroyed here, outside its own call.
  _ftueController = nullptr;
  Models().ResetNewUserState();
}

// ---- Its use

void LobbyScreen::UpdateData(const Boxed& data) {
  if (const auto* coupon = data.As<ClaimCouponData>()) {
    // ShowCoupon takes its coupon by value, because it may wait for the whole start, longer than
    // data lives.
    StartRoutine(ShowCoupon(*coupon));
    return;
  }
  const auto* command = data.As<std::string>();
  if (!command) return;
  if (*command == "login") SendPlayerProfile();
  if (*command == "reconnected") AppManager::Instance()->Send(VSLNetworkEnum::PRIVATE_GAME_INVITES);  // friends may have called
  if (*command == "update_facebook_friends") FacebookManager::Instance()->GetFriends();
  if (*command == "refresh_profile_image") {
    for (auto* picture : GetNode().GetAllInChildren<VSLPlayerAvatarView>()) picture->SetPlayerImage();
  }
  if (*command == "update_invitations") ShowInvitations();
  if (*command == "clear_invitations") HideInvitations();
  if (*command == "rewards" || *command == "no_rewards") ShowFriendsRewards(*command == "rewards");
}

// Unless something keeps them apart, a notice comes below the invitations, whose buttons it would hide.
std::optional<Vector3> LobbyScreen::NoticePlace() const {
  Vector3 place = _noticePlace->Position();
  const auto* pager = widgetsController->Invitations();
  if (!pager || !pager->IsShowing()) return place;
  const Node& node = pager->GetNode();
  const auto rect = node.GetRect();
  const float middle = node.ToWorld()(rect.Center()).y, half = middle - node.ToWorld()({rect.x, rect.y}).y;
  // With the middle of the invitations at 500 and a half height of 120, a notice at 700 is only
  // 200 above it, less than 240, and goes to 260, which is 120 below their lower edge at 380. One
  // at 800 stays.
  if (place.y - middle < 2 * half) place.y = middle - 2 * half;
  return place;
}

// It mustn't cover the tour.
Routine LobbyScreen::ShowCoupon(ClaimCouponData coupon) {
  co_await Until([this] { return !_start.IsRunning(); });
  DialogsManager::Instance()->ShowDialog(VSLDialogsEnum::claim_coupon, coupon);
}

// ---- Invitations

void LobbyScreen::ShowInvitations() {
  const auto model = InvitationsModel::Instance();
  auto* pager = widgetsController->Invitations();
  if (!pager || !model->privateGameInvitesData) return;
  pager->Clear();
  pager->UpdateData(model->privateGameInvitesData->invites_data);
  // Has to come before ResortWidgetsOrder, which asks IsShowing whether the invitations get a
  // place in the column. HideInvitations keeps the same order.
  pager->Show(true);
  widgetsController->ResortWidgetsOrder();
  Sound::Play(VSLSoundsEnum::ALERT);
}

void LobbyScreen::HideInvitations() {
  auto* pager = widgetsController->Invitations();
  if (!pager) return;
  pager->Clear();
  pager->Show(false);
  widgetsController->ResortWidgetsOrder();
}

void LobbyScreen::ShowFriendsRewards(bool areThere) {
  VSLBottomBarPubSub::UpdateWidgetInBottomBar("OpenFriends", _friendsRewards, 0);
  _friendsRewards = areThere;
}

// Messages of other types are passed over silently. A button without an action makes no click and
// leaves only a warning.
void LobbyScreen::OnGotMessage(const IVSLMessage& message) {
  const auto* button = dynamic_cast<const BottomBarLobbyActionMessage*>(&message);
  if (!button) return;
  if (const auto action = LobbyActions::Find(button->ButtonAction)) {
    Sound::Play(VSLSoundsEnum::CLICK_BUTTON);
    return action();
  }
  VSLLogger::LogWarning("Unhandled bottom bar action " + EnumName(button->ButtonAction));
}

// Type "t" is treated like "s", and isQuick matters for these two alone. Type "f" goes straight to
// the ready room if the player's strategy is invite_last; otherwise, or without a player model, it
// opens the friends list, as "y" does. Other types do nothing.
void LobbyScreen::ChooseTable(const std::string& gameType, bool isQuick) {
  if (!isEnableUI) return;
  const bool isAnyTable = gameType == "s" || gameType == "t";
  if (isAnyTable && isQuick) return JoinTableManager::Instance()->QuickJoinTable();  // the popup that asks for it is still open
  if (isAnyTable) return ReadyRoomManager::Instance()->StartReadyRoomFlow({.GameType = "s"});
  const bool invitesLast = Models().playerModel && Models().playerModel->createPrivateTableStrategy == PrivateTableStrategy::invite_last;
  if (gameType == "f" && invitesLast) return ReadyRoomManager::Instance()->StartReadyRoomFlow({.GameType = "f"});
  if (gameType == "f" || gameType == "y") ShowFriends(gameType);
}

// Lists the Ref members only. What is made while the lobby runs, such as the fade, the controllers
// and the reward still owed, stays out.
FIELDS_OF(BaseScreen, LobbyScreen, &T::view, &T::viewUI, &T::_touchOverlay, &T::_cameraOverlayRoot, &T::_topBarHolder, &T::_noticePlace,
          &T::_ambience, &T::widgetsController)

}  // namespace Vostrel
