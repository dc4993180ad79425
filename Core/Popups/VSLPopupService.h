/*
 * Holds the state that a popup passes through on its way from request to close. Requests go from
 * loading to the queue and on to the active list; those of the player skip the queue. Calls from
 * the lobby and the table either change what holds the queue back, try it again or are passed on
 * to the open popups.
 */
#pragma once

#include "Core/Content/IVSLAssetFactoryService.h"
#include "Core/Popups/IVSLPopupService.h"
#include "Core/Popups/VSLPopupPriorityManager.h"
#include "Core/Services/VSLBaseService.h"

namespace Vostrel {

class VSLPopupService : public VSLBaseService, public IVSLPopupService {
 public:
  static void Describe(Description<VSLPopupService>& d);

  void AddPopupToDisplayQueue(std::shared_ptr<VSLBasePopupData> popupData) override;
  void RemovePopupsFromQueueByID(const std::string& popupID) override;
  void DropWaiting() override;
  void ShowWaiting() override { TryShowNextPopup(); }
  std::int32_t GetCategoryPriority(VSLPopupPriorityCategory category) const override {
    return _priorityManager.GetCategoryPriority(category);
  }
  bool IsBlocked(std::int32_t priority) const override { return priority == -1; }

  // Asks for live popups, so one that was destroyed without reporting its close doesn't count.
  bool IsShowingPopups() const override { return !ActivePopups().empty(); }
  bool IsPopupActive(const std::string& popupID) const override;
  std::vector<Ref<IVSLPopupComponent>> ActivePopups() const override;
  const Requests& PopupsQueue() const override { return _popupsQueue; }
  void OnPopupClosed(IVSLPopupComponent& closedPopup) override;
  void DestroyAll() override;

  Ref<IVSLLayeringManager> MainCanvas() const override { return _mainCanvas; }
  // Returns without waiting for the load; until the new canvas is ready, MainCanvas still gives
  // the old one.
  void TryReplaceMainCanvas() override { ReplaceMainCanvas(); }

  void RegisterAutoOpenPriority(std::int32_t priority) override;
  void RegisterAutoOpenPriorityByCtegory(VSLPopupPriorityCategory category) override;

  void OnLogin(const std::shared_ptr<VSLPopupFlows>& flows) override { _priorityManager.OnLogin(flows.get()); }
  void OnRelogin() override;
  void OnLobbyStarted() override;
  void OnStartLobyyFlow() override;
  void OnWheelClose() override { TryShowNextPopup(); }
  void OnReadyRoomOpen(bool open) override { _readyRoomOpened = open; }
  void OnTablePlayerTurn() override { ForEachPopup(&IVSLPopupComponent::OnTablePlayerTurn); }
  void OnTableHost() override { ForEachPopup(&IVSLPopupComponent::OnTableHost); }
  void OnStopGame() override { ForEachPopup(&IVSLPopupComponent::OnStopGame); }

 protected:
  void Start() override;
  void AddListeners() override;
  void RemoveListeners() override;

 private:
  // ---- From request to popup
  bool IsDuplicate(const std::string& popupID) const;
  Task<> LoadAndAdd(std::shared_ptr<VSLBasePopupData> popupData);
  void TryAddToQueue(std::shared_ptr<VSLBasePopupData> popupData);
  void TryShowNextPopup();
  void TryShowNow(const std::shared_ptr<VSLBasePopupData>& popupData);
  bool IsPopupSupported(const VSLBasePopupData& popupData) const;
  bool CanShowWithDialogsAndPopups(const VSLBasePopupData& popupData) const;
  void ShowPopup(std::shared_ptr<VSLBasePopupData> popupData);

  void EndWaitingForRegistrations();
  void OnScreenChanged(const VSLOnScreenChangedEvent& event);
  void OnDialogClosed(const VSLOnDialogClosedEvent&);
  // Calls the method of every open popup, from front to back.
  template <class... Parameters, class... Arguments>
  void ForEachPopup(void (IVSLPopupComponent::*method)(Parameters...), const Arguments&... arguments) {
    // Works on a copy, as a called method may close popups. The check in the loop skips those that
    // an earlier call destroyed.
    auto popups = ActivePopups();
    for (auto popup = popups.rbegin(); popup != popups.rend(); ++popup) {
      if (*popup) ((**popup).*method)(arguments...);
    }
  }

  void InitMainCanvas();
  Task<> ReplaceMainCanvas();

  Ref<IVSLEventsService> _eventsService;
  Ref<IVSLAssetFactoryService> _factoryService;

  Requests _popupsQueue;                               // the most urgent first
  std::vector<Ref<IVSLPopupComponent>> _activePopups;  // in the order in which they opened
  // One entry for each load, so an ID that may repeat can stand here twice.
  std::vector<std::string> _loadingPopupIDs;
  // Raised by each DropWaiting, so that a load can tell whether its request was dropped meanwhile.
  std::int32_t _drops = 0;
  // Starting at -1 keeps even a wish at time 0 a full second away, beyond the half second of a
  // double tap.
  double _lastWish = -1;  // when the player last opened a popup
  VSLPopupPriorityManager _priorityManager;

  bool _lobbyDelay = false, _readyRoomOpened = false, _isClosingAll = false;
  // Starts as true, so only alerts leave the queue until this first wait has ended.
  bool _waitingRegisteringPriorities = true;
  // The highest priority announced during the wait. A queued request that reaches it ends the wait
  // early.
  std::int32_t _maxRegisteredPriority = 0;
  RoutineHandle _lobbyDelayTimer, _registrationTimer;
  VSLScreensEnum _currentScreenType = VSLScreensEnum::EMPTY;
  Ref<IVSLLayeringManager> _mainCanvas;
};

}  // namespace Vostrel
