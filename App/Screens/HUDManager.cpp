/*
 * Changes screens by loading scenes, and forwards interface calls to the current screen.
 * ShowScreen clears the old screen, notes the new type and starts LoadScreen; the new screen then
 * reports to SetScreen, which initialises it with the data kept in _data. Between the two,
 * curScreen is empty although curScreenType already names the new screen, so UpdateScreen and
 * EnableTouch do nothing.
 */
#include "App/Screens/HUDManager.h"

#include "App/Dialogs/DialogsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Assets/Scenes.h"

namespace Vostrel {
namespace {

const Registered<HUDManager> registered;

constexpr float LOAD_READY_PERCENTAGE = 0.9f;

std::string SceneOf(VSLScreensEnum type) {
  switch (type) {
    case VSLScreensEnum::LOBBY: return "LobbyScreen";
    case VSLScreensEnum::LUCKY_WHEEL: return "LuckyWheel";
    case VSLScreensEnum::GAME: return "GameScreen";
    case VSLScreensEnum::AUTHENTICATION: return "Authentication";
    default: return "";
  }
}

}  // namespace

void HUDManager::Describe(Description<HUDManager>& d) { d.Base<HUDRewards>(); }

HUDManager& HUDManager::Instance() {
  // Relies on OnCreated having set _instance by the time Add returns.
  if (!_instance) Node::New("HUDManager").Add<HUDManager>();
  return *_instance;
}

void HUDManager::OnCreated() {
  // A second manager removes its own node, so the first one stays in charge.
  if (_instance) return Destroy(&GetNode());
  _instance = this;
  World::SurviveScenes(GetNode());
}

// ---- Screens

void HUDManager::ShowScreen(VSLScreensEnum type, const Boxed& data) {
  _data = data;
  VSLLogger::Log("ShowScreen type: " + EnumName(type) + " curScreenType: " + EnumName(curScreenType));
  if (type == curScreenType) {
    // The screen is still loading; SetScreen will hand it the data from _data.
    if (!curScreen) return;
    if (!curScreen->IsInit()) curScreen->Initialize(data);
    return curScreen->UpdateData(data);
  }
  const auto before = std::exchange(curScreen, nullptr);
  if (before) before->Clear();
  prevScreenType = std::exchange(curScreenType, type);
  if (type == VSLScreensEnum::LOBBY) onBackToLobby.SafeInvoke();
  _loadingScene.Stop();  // else the screen that was asked for first might come last
  _loadingScene = StartRoutine(LoadScreen(SceneOf(type), bool(before)));
  DialogsManager::Instance()->ClearToastersQueue();
}

// The first screen needn't wait for the loader to fade in: the boot's picture looks the same.
Routine HUDManager::LoadScreen(std::string sceneName, bool replacesAnother) {
  _loading.emplace();
  const auto loading = Scenes::Load(sceneName);
  loading->mayActivate = false;
  while (!loading->isDone) {
    // The scene is held back here until the loader covers the old screen, so that the change
    // itself isn't seen.
    if (loading->progress >= LOAD_READY_PERCENTAGE && !loading->mayActivate) {
      if (replacesAnother) co_await Seconds(LoaderController::Instance()->SecondsToComeIn());
      loading->mayActivate = true;
    }
    co_await NextFrame();
  }
  // Listeners aren't told of a screen that hasn't come, and the loader needn't wait for it any
  // longer.
  if (World::SceneName() != sceneName) {
    VSLLogger::LogException("The screen " + sceneName + " can't be shown");
    co_return _loading.reset();
  }
  onSceneLoaded.SafeInvoke(curScreenType);
  GetService<IVSLEventsService>()->InvokeVSLEvent(VSLOnScreenChangedEvent(curScreenType, prevScreenType));
}

void HUDManager::SetScreen(BaseScreen& screen) {
  curScreen = &screen;
  if (!screen.IsInit()) screen.Initialize(_data);
}

void HUDManager::BackToLobby() {
  // Without this, ShowScreen would take the lobby as shown already and only update its data. The
  // previous type then becomes EMPTY, not LOBBY.
  if (curScreenType == VSLScreensEnum::LOBBY) curScreenType = VSLScreensEnum::EMPTY;
  ShowScreen(VSLScreensEnum::LOBBY);
  EnableUI(true);
}

// ---- The current screen

void HUDManager::UpdateScreen(VSLScreensEnum type, const Boxed& data) {
  if (curScreen && (type == VSLScreensEnum::ALL || type == curScreenType)) curScreen->UpdateData(data);
}

void HUDManager::EnableUI(bool value, bool animate, Callback<> onCompletion) {
  _uiEnabled = value;
  if (curScreen) curScreen->EnableUI(value, animate, std::move(onCompletion));
}

void HUDManager::EnableTouch(bool value) {
  if (curScreen) curScreen->EnableTouch(value);
}

void HUDManager::ClearLoader() {
  if (auto* loader = World::Find<LoaderController>()) loader->Clear();  // without creating one
}

}  // namespace Vostrel
