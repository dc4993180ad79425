#include "Features/Lobby/LobbyScreen.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/AppManager.h"
#include "App/Content/DownloadManager.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Screens/HUDManager.h"
#include "App/Session/ModelsManager.h"
#include "App/TopBar/VSLTopBarManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Economy/IVSLPendingRewardsService.h"
#include "Core/Events/VSLAnalyticEvents.h"
#include "Core/Popups/IVSLPopupService.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Data/Serializer.h"
#include "Features/Friends/InviteSharing.h"
#include "Features/SignIn/AuthenticationSequencer.h"
#include "Features/Table/JoinTableManager.h"

namespace Vostrel {
namespace {

const Registered<LobbyScreen> registered;

const std::string LOBBY_TABLE_CAROUSEL_BUNDLE_NAME = "lobby_table_carousel", kBasicBottomBar = "bottom_bar_basic";

void SendPlayerProfile() {
  if (const auto id = Models().PlayerId(); !id.empty())
    AppManager::Instance()->Send(VSLNetworkEnum::PROFILE, Boxed(id));
  else
    VSLLogger::LogException("SendPlayerProfile ERROR - playerId is NULL");
}

void ShareInvite() {
  InviteSharing::Instance()->GenerateShareDeeplink(Models().mostRecentInviteLink, Models().shareMessage,
                                                   InviteNewPlayerSource::lobby);
}

}  // namespace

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
  ++lobbyOpenCount;
  if (Models().lobbyData) Models().lobbyData->firstTimeInLobby = IsFirstLobbyOpen();
  BaseScreen::Initialize(data);
  Models().isInsideGame = false;
  Models().tempUsername.clear();
  SendPlayerProfile();
  StartRoutine(StartLobbyFlow());
}

void LobbyScreen::UpdateData(const Boxed& data) {
  if (data.ToString() == "login") SendPlayerProfile();
}

void LobbyScreen::EnableUI(bool value, bool animate, Callback<> onCompletion) {
  isEnableUI = value;
  viewUI->SetActive(value);
  onCompletion.SafeInvoke();
}

// ---- The start

Routine LobbyScreen::StartLobbyFlow() {
  const auto popups = FindService<IVSLPopupService>();
  if (popups) popups->OnLobbyStarted();
  AnalyticsManager::LogEvent(VSLEventNames::lobby_opened);
  co_await LoadContent();
  Guarded([this] { ShowTables(); });
  Guarded([this] { ShowBottomBar(); });
  OnReady();
  co_await GiveRegistrationReward();
  Models().ResetNewUserState();
  if (popups) popups->OnStartLobyyFlow();
  if (const auto rewards = FindService<IVSLPendingRewardsService>()) rewards->OnLobbyReady(IsFirstLobbyOpen());
  GetService<IVSLEventsService>()->InvokeVSLEvent(VSLOnLobbyReadyEvent());
}

// Without tables there is no lobby; it waits for them. The bar may be an older one.
Routine LobbyScreen::LoadContent() {
  const auto downloads = DownloadManager::Instance();
  const auto loading = downloads->WaitForAssetBundle(LOBBY_TABLE_CAROUSEL_BUNDLE_NAME);
  co_await loading;
  const auto& configuration = Models().configData.bottomBarResponse;
  if (!configuration.is_object()) co_return;
  FieldNameJson().ReadJson(configuration, _bottomBar);
  auto& name = _bottomBar.bundle_name;
  if (name.empty() || !downloads->BundleDownloadedLocally(name, _bottomBar.bundle_version, true)) name = kBasicBottomBar;
  VSLLogger::Log("Using bottom bar bundle " + name);
  const auto loadingBar = downloads->RequestAssetBundle(name);
  co_await loadingBar;
}

void LobbyScreen::ShowTables() {
  const auto downloads = DownloadManager::Instance();
  const auto content =
      downloads->GetAssetFromBundle<TablesCarouselData>("TablesCarouselData", LOBBY_TABLE_CAROUSEL_BUNDLE_NAME);
  const auto carousel =
      downloads->CopyFromBundle("TableCarouselView", LOBBY_TABLE_CAROUSEL_BUNDLE_NAME, _carouselHolder.Get());
  if (!content || !carousel) return;
  carousel->SetActive(true);
  carousel->Get<TableCarouselView>()->Initialize(
      content, [](const VSLTableData& table) { JoinTableManager::Instance()->JoinTable(table); });
}

void LobbyScreen::ShowBottomBar() {
  if (_bottomBar.buttons.empty()) return;
  const auto settings =
      DownloadManager::Instance()->GetAssetFromBundle<BottomBarSettings>("BottomBarSettings", _bottomBar.bundle_name);
  if (!settings) return VSLLogger::LogException("Could not load bottom bar settings.");
  Node& bar = settings->MainViewPrefab->Copy(_bottomBarHolder.Get());
  bar.SetActive(true);
  bar.Get<BottomBarView>()->Initialize(_bottomBar, *settings,
                                       {{VSLBottomBarButtonActionType::OpenShareInvite, Callback<>(&ShareInvite)}});
}

Routine LobbyScreen::GiveRegistrationReward() {
  std::int64_t amount = 0;
  if (!Models().ShouldUserGetRegistrationReward(amount)) co_return;
  const auto isOver = std::make_shared<bool>(false);
  _registrationRewardController = std::make_unique<RegistrationRewardController>();
  _registrationRewardController->StartBehaviour({amount, AuthenticationSequencer::RegistrationRewardPrefab},
                                                [isOver, amount](const RegistrationRewardOutput& output) {
    // The chips are the player's, with or without the show.
    if (output.Result == ControllerResult::Fail) Hud().CheckAndSetReward(amount);
    *isOver = true;
  });
  const auto hasEnded = [isOver] { return *isOver; };
  co_await Until(hasEnded);
  _registrationRewardController = nullptr;
  AuthenticationSequencer::RegistrationRewardPrefab = nullptr;
}

FIELDS_OF(BaseScreen, LobbyScreen, &T::view, &T::viewUI, &T::_touchOverlay, &T::_topBarHolder, &T::_carouselHolder,
          &T::_bottomBarHolder)

}  // namespace Vostrel
