#pragma once

#include <memory>
#include <vector>

#include "Core/Popups/IVSLLayeringManager.h"
#include "Core/Popups/VSLBasePopupData.h"
#include "Core/Popups/VSLPopupPriorityCategory.h"
#include "Core/Services/IVSLBaseService.h"

namespace Vostrel {

struct VSLPopupFlows;

// What the service needs of a popup that it shows.
class IVSLPopupComponent {
 public:
  virtual ~IVSLPopupComponent() = default;
  // Opens the popup. A request of the wrong class is an exception.
  virtual void InitPopup(std::shared_ptr<VSLBasePopupData> popupData) = 0;
  virtual std::shared_ptr<VSLBasePopupData> GetPopupData() const = 0;
  virtual Node& PopupTransform() const = 0;
  virtual std::string GetPopupID() const = 0;
  virtual void OpenToDirectPage(const std::string& pageId) = 0;
  // Closes a page; false when the popup has no such page open.
  virtual bool ClosePage(const std::string& pageId) = 0;

  // Hooks for what happens around the popup.
  virtual void Destroy() {}  // called when all popups are closed
  virtual void OnTablePlayerTurn() {}
  virtual void OnTableHost() {}
  virtual void OnStopGame() {}
  virtual void OnScreenChanged(const VSLOnScreenChangedEvent&) {}  // to or from a game, or after the login
  virtual void OnRelogin() {}                                      // closes without a transition
};

struct VSLOnPopupOpenedEvent : IVSLEvent {
  explicit VSLOnPopupOpenedEvent(std::string popupID) : PopupID(std::move(popupID)) {}
  std::string PopupID;
};
struct VSLOnPopupClosedEvent : IVSLEvent {
  explicit VSLOnPopupClosedEvent(std::string popupID) : PopupID(std::move(popupID)) {}
  std::string PopupID;
};

// Shows the features' popups one at a time, the most urgent first, when nothing else is in the way. What the player
// asks for himself doesn't wait.
//
//   auto popup = std::make_shared<VSLVaultPopupData>();
//   popup->PopupID = "vault";
//   popup->PopupAssetName = "vault/MainPopup";
//   popup->DisplayPriority = _popupService->GetCategoryPriority(VSLPopupPriorityCategory::Vault);
//   _popupService->AddPopupToDisplayQueue(popup);
class IVSLPopupService : public virtual IVSLBaseService {
 public:
  using Requests = std::vector<std::shared_ptr<VSLBasePopupData>>;

  // A request is dropped silently when it is blocked, a duplicate, or beyond the limit.
  virtual void AddPopupToDisplayQueue(std::shared_ptr<VSLBasePopupData> popupData) = 0;
  virtual void RemovePopupsFromQueueByID(const std::string& popupID) = 0;  // only the first request of that id
  virtual void DropWaiting() {}                                            // empties the queue, and forgets popups that are still loading
  virtual void ShowWaiting() {}                                            // shows the next popup, if it may be shown now
  virtual std::int32_t GetCategoryPriority(VSLPopupPriorityCategory category) const = 0;
  virtual bool IsBlocked(std::int32_t priority) const = 0;

  virtual bool IsShowingPopups() const = 0;
  virtual bool IsPopupActive(const std::string& popupID) const = 0;
  virtual std::vector<Ref<IVSLPopupComponent>> ActivePopups() const = 0;  // the last one is in front
  virtual const Requests& PopupsQueue() const = 0;
  // Every popup calls this when it has closed.
  virtual void OnPopupClosed(IVSLPopupComponent& closedPopup) = 0;
  virtual void DestroyAll() = 0;

  // The canvas of all popups; none until there is one.
  virtual Ref<IVSLLayeringManager> MainCanvas() const = 0;
  // Replaces the main canvas by the content server's, and moves the open popups there.
  virtual void TryReplaceMainCanvas() = 0;

  // When the lobby starts, popups wait until the most urgent of those announced has come, or for a few seconds.
  virtual void RegisterAutoOpenPriority(std::int32_t priority) = 0;
  virtual void RegisterAutoOpenPriorityByCtegory(VSLPopupPriorityCategory category) = 0;

  // Notifications from the rest of the game.
  virtual void OnLogin(const std::shared_ptr<VSLPopupFlows>& popupPrioritiesData) = 0;
  virtual void OnRelogin() = 0;
  virtual void OnLobbyStarted() = 0;
  virtual void OnStartLobyyFlow() = 0;
  virtual void OnWheelClose() = 0;
  virtual void OnReadyRoomOpen(bool open) = 0;
  virtual void OnTablePlayerTurn() = 0;
  virtual void OnTableHost() = 0;
  virtual void OnStopGame() = 0;
};

}  // namespace Vostrel
