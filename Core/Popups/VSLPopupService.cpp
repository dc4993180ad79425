/*
 * Takes popup requests, loads their assets and decides when each may open. A request from the
 * player goes to TryShowNow and is shown or dropped; the others wait in a queue sorted by priority
 * until TryShowNextPopup finds one that the circumstances permit. Both ways end in ShowPopup,
 * which creates the popup, lists it as active and puts it on the main canvas. Nothing polls the
 * queue: closed popups and dialogs, screen changes and elapsed timers lead back to
 * TryShowNextPopup.
 */
#include "Core/Popups/VSLPopupService.h"

#include <algorithm>

#include "Core/Base/VSLCoroutineRunner.h"
#include "Core/Helpers/VSLWaits.h"
#include "Core/Popups/IVSLPopupSurroundings.h"
#include "Engine/Loop/Clock.h"

namespace Vostrel {
namespace {

constexpr std::string_view MAIN_CANVAS_BUNDLE_NAME = "layering_system_1", MAIN_CANVAS_ASSET_NAME = "MainCanvas";
constexpr float kShortestLobbyDelay = 0.25f, kUsualLobbyDelay = 0.5f;
constexpr double kOneWish = 0.5;  // seconds within which two taps ask for one popup

// Alerts are what the player has to know, wherever he is.
bool IsAlert(const VSLBasePopupData& popupData) { return popupData.CanBeShownWithOldDialogs && popupData.CanBeShownWithOtherPopups; }

std::string NameOf(const VSLBasePopupData& popupData) { return popupData.PopupID + " -- " + popupData.PopupAssetName; }

std::string NameOf(const IVSLPopupComponent& popup) {
  const auto popupData = popup.GetPopupData();
  return popupData ? NameOf(*popupData) : popup.GetPopupID();
}

}  // namespace

void VSLPopupService::Describe(Description<VSLPopupService>& d) {
  d.Base<VSLBaseService>().Implements<IVSLPopupService>();
  d.Injected<&VSLPopupService::_eventsService, &VSLPopupService::_factoryService>();
}

void VSLPopupService::Start() {
  AddListeners();
  OnInitComplete();
  InitMainCanvas();
}

void VSLPopupService::AddListeners() {
  _eventsService->AddEventListener(this, &VSLPopupService::OnScreenChanged);
  _eventsService->AddEventListener(this, &VSLPopupService::OnDialogClosed);
}

void VSLPopupService::RemoveListeners() {
  // The timers' callbacks capture this service, so they are stopped first, even when there is no
  // events service to unsubscribe from.
  VSLCoroutineRunner::StopCoroutine(_lobbyDelayTimer);
  VSLCoroutineRunner::StopCoroutine(_registrationTimer);
  if (!_eventsService) return;
  _eventsService->RemoveEventListener(this, &VSLPopupService::OnScreenChanged);
  _eventsService->RemoveEventListener(this, &VSLPopupService::OnDialogClosed);
}

// ---- Requests

void VSLPopupService::AddPopupToDisplayQueue(std::shared_ptr<VSLBasePopupData> popupData) {
  VSLLogger::Log("AddPopupToQueue " + NameOf(*popupData));
  const bool isBlocked =
      !popupData->UserAction && popupData->AutoShow && popupData->DisplayPriority == GetCategoryPriority(VSLPopupPriorityCategory::Blocked);
  if (isBlocked) return;
  // The player's request skips the duplicate check, as TryShowNow has its own guard against double
  // taps.
  const bool mayRepeat = popupData->UserAction || popupData->PermittedMultipleAdding;
  if (!mayRepeat && IsDuplicate(popupData->PopupID)) return;
  // Once the asset is there, LoadAndAdd makes the same choice between showing now and queueing.
  if (!popupData->LocalAsset) LoadAndAdd(std::move(popupData));
  else if (popupData->UserAction) TryShowNow(popupData);
  else TryAddToQueue(std::move(popupData));
}

bool VSLPopupService::IsDuplicate(const std::string& popupID) const {
  // An ID is taken at each stage of its way: waiting, loading or open.
  return std::ranges::any_of(_popupsQueue, [&](const auto& waiting) { return waiting->PopupID == popupID; }) ||
         std::ranges::find(_loadingPopupIDs, popupID) != _loadingPopupIDs.end() || IsPopupActive(popupID);
}

Task<> VSLPopupService::LoadAndAdd(std::shared_ptr<VSLBasePopupData> popupData) {
  co_await EndWith(this);
  const std::string id = popupData->PopupID;
  const auto drops = _drops;
  _loadingPopupIDs.push_back(id);
  VSLLogger::Log("Start # Download asset" + popupData->PopupAssetName);
  // A failed load is only logged here, so that the ID still leaves the loading list below. Left
  // there, it would make IsDuplicate refuse this popup until the next DropWaiting.
  try {
    popupData->OriginalAsset = co_await _factoryService->RequestAssetLoad<Node>(popupData->PopupAssetName, popupData->BundleVersion);
  } catch (const std::exception& error) {
    VSLLogger::LogException(error);
  }
  // DropWaiting ran during the load, so the request is given up. This must precede the erase: the
  // list was cleared, and the search could find nothing, or the entry of a newer request with the
  // same ID.
  if (drops != _drops) co_return;
  _loadingPopupIDs.erase(std::ranges::find(_loadingPopupIDs, id));
  if (!popupData->OriginalAsset) {
    VSLLogger::LogException("failded to load asset " + popupData->PopupAssetName + ". Popup can not be shown");
    co_return;
  }
  popupData->OriginalAsset->SetActive(true);
  VSLLogger::Log("Finish # Download asset" + popupData->PopupAssetName);
  if (popupData->UserAction) TryShowNow(popupData);
  else TryAddToQueue(popupData);
}

void VSLPopupService::TryAddToQueue(std::shared_ptr<VSLBasePopupData> popupData) {
  // Checked again in ShowPopup, as the count may rise while the request waits.
  if (_priorityManager.BlockedByLimit(*popupData)) return;
  VSLLogger::Log(Format("popup {0} added to queue with priority {1}", popupData->PopupID, popupData->DisplayPriority));
  _popupsQueue.push_back(std::move(popupData));
  // The sort is stable, so equal priorities keep their order of arrival: 50, 150, 50 becomes 150
  // and then the two 50s, the older first.
  std::ranges::stable_sort(_popupsQueue, std::greater(), [](const auto& waiting) { return waiting->DisplayPriority; });
  // The most urgent popup announced, or one at least as urgent, has arrived. With 60 and 150
  // announced, a request of 60 goes on waiting and one of 150 ends the wait. With nothing
  // announced the mark is 0, which any non-negative priority reaches.
  if (_waitingRegisteringPriorities && _popupsQueue.front()->DisplayPriority >= _maxRegisteredPriority) {
    EndWaitingForRegistrations();
    VSLLogger::Log("end of waiting load init data");
  }
  TryShowNextPopup();
}

void VSLPopupService::RemovePopupsFromQueueByID(const std::string& popupID) {
  // Takes out one request, the most urgent with that ID. Loading and open popups are untouched.
  const auto found = std::ranges::find(_popupsQueue, popupID, [](const auto& waiting) { return waiting->PopupID; });
  if (found != _popupsQueue.end()) _popupsQueue.erase(found);
}

void VSLPopupService::DropWaiting() {
  // Tells the loads under way that their requests are no longer wanted; LoadAndAdd compares this
  // number after its wait.
  ++_drops;
  _loadingPopupIDs.clear();
  _popupsQueue.clear();
}

// ---- Showing

void VSLPopupService::TryShowNextPopup() {
  VSLLogger::Log(Format("[Count: {0}]", _popupsQueue.size()));
  // A popup that reports its close during DestroyAll would otherwise open the next one in the
  // middle of it.
  if (_isClosingAll) return;
  // Alerts don't wait for announced popups: the lobby may be waiting for the alert before it queues those.
  const auto next = std::ranges::find_if(_popupsQueue, [this](const auto& waiting) {
    // A request that doesn't fit now is passed over but stays queued, so a less urgent one behind
    // it may open first.
    return (!_waitingRegisteringPriorities || IsAlert(*waiting)) && IsPopupSupported(*waiting);
  });
  if (next == _popupsQueue.end()) return;
  // The pointer is copied because ShowPopup erases the queue entry that `next` refers to.
  const auto popupData = *next;
  VSLLogger::Log(Format("OpenPopup from queue {0} userAction : {1} limited {2} priority {3}", NameOf(*popupData), popupData->UserAction,
                        popupData->Limited, popupData->DisplayPriority));
  ShowPopup(popupData);
}

void VSLPopupService::TryShowNow(const std::shared_ptr<VSLBasePopupData>& popupData) {
  VSLLogger::Log(Format("[Count: {0}]", _popupsQueue.size()));
  // Only dialogs and other popups can stop the player's request here; the lobby delay and the
  // supported screens are not asked. A refused request is not queued.
  if (!CanShowWithDialogsAndPopups(*popupData)) return;
  // Taps at 10.0 and 10.3 seconds count as one wish, a tap at 10.6 as a new one. A refused tap
  // leaves _lastWish alone, so the time runs from the last accepted wish.
  const bool isSecondTap = IsPopupActive(popupData->PopupID) && Clock::Time() - _lastWish < kOneWish;
  if (isSecondTap && !popupData->PermittedMultipleAdding) return;
  _lastWish = Clock::Time();
  VSLLogger::Log("OpenPopup " + NameOf(*popupData) + " userAction : true");
  // What he opens himself won't open by itself as well.
  std::erase_if(_popupsQueue, [&](const auto& waiting) { return waiting->AutoShow && waiting->PopupID == popupData->PopupID; });
  ShowPopup(popupData);
}

bool VSLPopupService::IsPopupSupported(const VSLBasePopupData& popupData) const {
  // The lobby delay holds back alerts as well; the two questions to the surroundings below don't
  // concern them.
  if (_lobbyDelay || !CanShowWithDialogsAndPopups(popupData)) return false;
  const auto surroundings = IVSLPopupSurroundings::Current;
  if (!IsAlert(popupData) && surroundings && !surroundings->MayOpenByItself()) return false;
  const bool isOffer = popupData.AutoShow && !IsAlert(popupData) && _currentScreenType != VSLScreensEnum::GAME;
  if (isOffer && surroundings && !surroundings->MayOffer()) return false;
  // An empty list of screens supports none, so such a request stays in the queue.
  const bool isSupported = std::ranges::any_of(
      popupData.SupportingScreens, [this](VSLScreensEnum screen) { return screen == VSLScreensEnum::ALL || screen == _currentScreenType; });
  VSLLogger::Log(isSupported
                     ? "IsPopupSupported " + popupData.PopupID + ", true"
                     : Format("IsPopupSupported {0}, false - not supporting screen {1}", popupData.PopupID, EnumName(_currentScreenType)));
  return isSupported;
}

bool VSLPopupService::CanShowWithDialogsAndPopups(const VSLBasePopupData& popupData) const {
  const auto surroundings = IVSLPopupSurroundings::Current;
  // An open ready room counts as a dialog.
  const bool isDialogShowing = _readyRoomOpened || (surroundings && surroundings->IsAnyDialogShowing());
  if (!popupData.CanBeShownWithOldDialogs && isDialogShowing) {
    VSLLogger::Log("IsPopupSupported " + popupData.PopupID + ": false -- cantShowAboveDialogs");
    return false;
  }
  if (!popupData.CanBeShownWithOtherPopups && IsShowingPopups()) {
    VSLLogger::Log("IsPopupSupported " + popupData.PopupID + ": false -- cantShowAbovePopups");
    return false;
  }
  return true;
}

void VSLPopupService::ShowPopup(std::shared_ptr<VSLBasePopupData> popupData) {
  // The request leaves the queue before any check can fail. Otherwise TryShowNextPopup, called
  // below after a failure, would pick the same one again and again.
  std::erase(_popupsQueue, popupData);
  if (_priorityManager.BlockedByLimit(*popupData)) return;
  if (popupData->IsAutoShowValid && !popupData->IsAutoShowValid()) {
    VSLLogger::Log("open popup not valid " + NameOf(*popupData));
    return TryShowNextPopup();
  }
  const auto popup = popupData->LocalAsset ? _factoryService->RequestResourcesAssetCreate<IVSLPopupComponent>(popupData->PopupAssetName)
                                           : _factoryService->CreateAsset<IVSLPopupComponent>(popupData->OriginalAsset);
  if (!popup) {
    VSLLogger::LogException("Failed to load popup " + NameOf(*popupData));
    return TryShowNextPopup();
  }
  // Listed as active before InitPopup, as a popup may close during it and so open the next one.
  _activePopups.push_back(popup);
  // Counted before InitPopup, so a popup that opens during it already meets the new count.
  _priorityManager.OnOpenPopup(*popupData, _popupsQueue);
  // A popup that fails to initialize is taken off the list. Left there alive, it would count as
  // shown and hold back those that can't open above others.
  if (!Guarded([&] { popup->InitPopup(popupData); })) {
    std::erase(_activePopups, popup);
    Destroy(&popup->PopupTransform());
    return TryShowNextPopup();
  }
  // The popup may have closed during InitPopup. Then it is neither placed nor announced as opened.
  if (!popup || std::ranges::find(_activePopups, popup) == _activePopups.end()) return;
  if (!_mainCanvas) InitMainCanvas();
  if (_mainCanvas) _mainCanvas->SetParentLayerToView(popup->PopupTransform());
  _eventsService->InvokeVSLEvent(VSLOnPopupOpenedEvent(popupData->PopupID));
}

// ---- Open popups

std::vector<Ref<IVSLPopupComponent>> VSLPopupService::ActivePopups() const {
  // Callers get a copy without the destroyed popups, so they can loop over it while popups close
  // and the real list changes.
  auto popups = _activePopups;
  std::erase_if(popups, [](const auto& popup) { return !popup; });
  return popups;
}

bool VSLPopupService::IsPopupActive(const std::string& popupID) const {
  return std::ranges::any_of(_activePopups, [&](const auto& popup) { return popup && popup->GetPopupID() == popupID; });
}

void VSLPopupService::OnPopupClosed(IVSLPopupComponent& closedPopup) {
  VSLLogger::Log("OnPopupClosed " + NameOf(closedPopup));
  // Removed before the event and the next attempt, so that listeners no longer find it active and
  // it doesn't stand in the way of the next popup.
  std::erase_if(_activePopups, [&](const auto& popup) { return !popup || popup == &closedPopup; });
  _eventsService->InvokeVSLEvent(VSLOnPopupClosedEvent(closedPopup.GetPopupID()));
  TryShowNextPopup();
}

void VSLPopupService::DestroyAll() {
  _isClosingAll = true;
  // The two passes are guarded separately, so an error in the first doesn't skip the second or the
  // reset of _isClosingAll, without which the queue would stand still.
  Guarded([this] { ForEachPopup(&IVSLPopupComponent::Destroy); });
  Guarded([this] { ForEachPopup(&IVSLPopupComponent::OnRelogin); });
  _isClosingAll = false;
}

void VSLPopupService::OnRelogin() {
  _readyRoomOpened = false;
  ForEachPopup(&IVSLPopupComponent::OnRelogin);
}

void VSLPopupService::OnDialogClosed(const VSLOnDialogClosedEvent&) {
  VSLLogger::Log("OnOldDialogClosed");
  TryShowNextPopup();
}

// ---- The lobby starts

void VSLPopupService::RegisterAutoOpenPriority(std::int32_t priority) {
  if (_waitingRegisteringPriorities) _maxRegisteredPriority = std::max(_maxRegisteredPriority, priority);
}

void VSLPopupService::RegisterAutoOpenPriorityByCtegory(VSLPopupPriorityCategory category) {
  if (_waitingRegisteringPriorities) RegisterAutoOpenPriority(GetCategoryPriority(category));
}

void VSLPopupService::EndWaitingForRegistrations() {
  _waitingRegisteringPriorities = false;
  // Back to zero, so that the next lobby start isn't measured against old announcements.
  _maxRegisteredPriority = 0;
}

void VSLPopupService::OnLobbyStarted() {
  // Two holds begin here. _lobbyDelay stops the whole queue until the timer below; the wait for
  // registrations stops all but alerts and ends with an urgent enough request, a game or the timer
  // of OnStartLobyyFlow. Older timers are stopped, as they would lift the new holds too early.
  _waitingRegisteringPriorities = _lobbyDelay = true;
  VSLCoroutineRunner::StopCoroutine(_registrationTimer);
  VSLCoroutineRunner::StopCoroutine(_lobbyDelayTimer);
  const auto surroundings = IVSLPopupSurroundings::Current;
  const float delay = surroundings ? surroundings->LobbyDelaySeconds() : kUsualLobbyDelay;
  // A delay of 0 is raised to 0.25 seconds.
  _lobbyDelayTimer = VSLCoroutineRunner::StartCoroutine(VSLGeneralUtils::Wait(std::max(delay, kShortestLobbyDelay), [this] {
    _lobbyDelay = false;
    TryShowNextPopup();
  }));
}

void VSLPopupService::OnStartLobyyFlow() {
  VSLCoroutineRunner::StopCoroutine(_registrationTimer);
  const auto timeout = static_cast<float>(_priorityManager.RegistrationWaitingTimeoutSec());
  // Ends the wait even if the announced popup doesn't come, so the others get their turn.
  _registrationTimer = VSLCoroutineRunner::StartCoroutine(VSLGeneralUtils::Wait(timeout, [this] {
    EndWaitingForRegistrations();
    TryShowNextPopup();
  }));
}

// ---- Screens

void VSLPopupService::OnScreenChanged(const VSLOnScreenChangedEvent& event) {
  using enum VSLScreensEnum;
  VSLLogger::Log(Format("OnScreenChanged {0}", EnumName(event.CurrentScreen)));
  _currentScreenType = event.CurrentScreen;
  const bool leavesOrEntersGame = event.CurrentScreen == GAME || event.PrevScreen == GAME || event.PrevScreen == AUTHENTICATION;
  // Other changes keep the queue and just try it again, as a waiting request may support the new
  // screen.
  if (event.CurrentScreen == event.PrevScreen || !leavesOrEntersGame) return TryShowNextPopup();
  if (event.CurrentScreen == GAME) {
    EndWaitingForRegistrations();
    _priorityManager.OnEnterGameScene();
  }
  // Unlike DropWaiting, this leaves the loads under way alone; their requests still join the queue
  // afterwards.
  _popupsQueue.clear();
  ForEachPopup(&IVSLPopupComponent::OnScreenChanged, event);
}

// ---- Main canvas

void VSLPopupService::InitMainCanvas() {
  // Takes the first root with a layering manager in it and keeps that whole root alive across
  // scenes.
  for (const auto& root : World::Roots()) {
    _mainCanvas = root->GetInChildren<IVSLLayeringManager>();
    if (!_mainCanvas) continue;
    World::SurviveScenes(*root);
    return VSLLogger::Log("InitMainCanvas");
  }
  VSLLogger::LogError("Can't find Main Canvas");
}

Task<> VSLPopupService::ReplaceMainCanvas() {
  co_await EndWith(this);
  const Ref<Node> original = co_await _factoryService->RequestAssetLoad<Node>(
      VSLAssetConfigData(std::string(MAIN_CANVAS_BUNDLE_NAME), std::string(MAIN_CANVAS_ASSET_NAME)));
  // On a failure here or below, the present canvas stays in use.
  if (!original) {
    VSLLogger::LogException(Format("Failed to load asset {0} from bundle {1}", MAIN_CANVAS_ASSET_NAME, MAIN_CANVAS_BUNDLE_NAME));
    co_return;
  }
  Node& canvas = original->Copy();
  canvas.SetActive(true);
  const Ref<IVSLLayeringManager> manager = canvas.Get<IVSLLayeringManager>();
  if (!manager) {
    VSLLogger::LogException("Component IVSLLayeringManager in prefab MainCanvas not found");
    Destroy(&canvas);
    co_return;
  }
  World::SurviveScenes(canvas);
  // The new canvas must be in place before popups move and listeners react, because VSLViewType
  // asks this service for the canvas. The old one is destroyed last, once its views have had their
  // chance to leave.
  const auto before = std::exchange(_mainCanvas, manager);
  if (!before) co_return;
  for (const auto& popup : ActivePopups()) manager->SetParentLayerToView(popup->PopupTransform());
  _eventsService->InvokeVSLEvent(VSLOnMainCanvasReplacedEvent());  // views must leave the old canvas now
  Destroy(&before->LayeringObject());
}

}  // namespace Vostrel
