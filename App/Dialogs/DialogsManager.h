#pragma once

#include <deque>
#include <map>
#include <span>

#include "App/Dialogs/FriendListDialogAction.h"
#include "Core/Base/VSLSingleton.h"
#include "Core/Dialogs/VSLBaseToaster.h"
#include "Core/Economy/IVSLPurchaseService.h"
#include "Core/Popups/IVSLPopupService.h"
#include "Engine/Kits/Store.h"

namespace Vostrel {

struct VSLTableData;
enum class VSLDialogPurchaseType : std::int32_t;
enum class VSLPurchaseTrigger : std::int32_t;

// Data for a dialog that needs none: the dialog it was opened from, which is shown again when the player closes this one.
struct OpenedFrom {
  VSLDialogsEnum dialog = VSLDialogsEnum::none;
};

// Shows dialogs at once, several over one another, and toasters one after another. While a dialog that asks for it is
// open, the screen's own interface is hidden.
class DialogsManager : public VSLSingleton<DialogsManager> {
 public:
  static void Describe(Description<DialogsManager>& d);
  static constexpr std::size_t DIALOG_CACHE_SIZE = 5;  // closed dialogs beyond this number are destroyed

  // ---- Showing. None when the dialog can't be made.
  // `dialog`, if given, is shown in place of the cached one.
  VSLBaseDialog* ShowDialog(VSLDialogsEnum type, const Boxed& data = {}, Node* dialog = nullptr);
  // Shows a dialog by its type's name; an unknown one does nothing.
  void ShowDialogue(std::string_view dialogueType, Node* dialog, const Boxed& data = {}, bool isToast = false);
  // A toaster waits for those before it, and news also until nothing covers the screen. The answer to a touch comes at
  // once and lies below the titles and close buttons. A toaster that is passed in is destroyed when it has closed.
  void AddToasterToQueue(VSLDialogsEnum type, const Boxed& data = {}, Node* dialog = nullptr);

  // ---- What there is
  // By a dialog, a popup or a feature's view; toasters don't count.
  bool IsScreenCovered(std::span<const VSLDialogsEnum> ignoreList = {});
  // The dialog in front: the one shown last that is still open. Toasters don't count.
  VSLBaseDialog* VisibleDialog() const;
  VSLDialogsEnum VisibleDialogType() const;
  static bool IsToaster(VSLDialogsEnum type);
  bool IsCached(VSLDialogsEnum type) { return FindCached(type); }
  bool IsShowing(VSLDialogsEnum type) { return GetDialogIfShowing(type); }
  VSLBaseDialog* GetDialogIfShowing(VSLDialogsEnum type);
  bool IsAnyDialogShowing(bool includeToasters = true, std::span<const VSLDialogsEnum> ignoreList = {});
  bool IsToasterShowing() const { return bool(_currentToaster); }  // also one that came ready made, as a gift's does
  bool IsSpecificDialogueInQueueOrDisplayed(VSLDialogsEnum dialogType, const Boxed& dialogData);

  // ---- News for dialogs
  void UpdateDialog(VSLDialogsEnum type, const Boxed& data = {});  // reaches only an open dialog
  void PrepareDialog(VSLDialogsEnum type, const Boxed& data);      // makes the dialog if need be
  // Another dialog takes the place of the cached one.
  void ReplaceDialog(VSLDialogsEnum dialogsEnum, Node& replacement);

  // ---- Closing
  void CloseDialogByType(VSLDialogsEnum type, bool instant = false);
  // Hiding has no animation and raises no event.
  void CloseAllDialogs(bool isEnableUI = true);
  void DestroyClosedDialogs() { DestroyUnused(0); }  // with what the player has typed and chosen there
  void CloseAllDialogsBesides(std::span<const VSLDialogsEnum> exceptList, bool ignoreToasters = false);
  void CloseCurrentToasterByPlayerId(const std::string& playerId);
  void ClearToastersQueue();  // the toaster on the screen stays

  // ---- For screens that can be too busy for toasters and popups
  void ShowWaiting();  // shows what has waited for the screen to be at rest
  void ClearTheWay();  // closes a toaster in the middle of the screen, whose place is needed
  // Every dialog calls this when it has closed.
  void OnCloseDialogComplete(Node& dialog, bool showUi = true);

  // ---- Ready-made alerts
  void ShowPurchaseError(PurchaseFailureReason reason);
  void ShowAppExit();
  // Calls back at once when the store is ready, else as soon as it is. A subscriber waits with one callback, the latest.
  void ShowDialogAfterPurchaseManagerInitialized(Object& subscriber, Callback<> cb, bool showErrorDialog = true);
  // An offer for a player who lacks the chips for a table.
  void ShowNoChipsDialog(const VSLTableData& tableData, VSLDialogPurchaseType dialogAction, VSLPurchaseTrigger trigger);

  void SendFriendsDialogAction(FriendListDialogAction action);
  // Calls once, with the next touch of the screen.
  void ActivatePointerDownWith(Callback<> callback);

  Callback<VSLDialogsEnum> DialogClosedEvent, ToasterClosedEvent;

  void Init() override;
  void OnUpdate() override;
  void OnDestroyed() override;

 private:
  struct CachedItem {
    Ref<VSLBaseDialog> Item;
    std::string CachedItemName;  // for the log, once the dialog is destroyed
  };
  struct QueuedToaster {
    VSLDialogsEnum type = VSLDialogsEnum::none;
    Boxed data;
    Ref<Node> dialog;
  };

  // The cached dialogs, the most recently used first. Entries whose dialog is gone are dropped.
  std::vector<VSLBaseDialog*> CachedDialogs();
  VSLBaseDialog* FindCached(VSLDialogsEnum type);
  VSLBaseDialog* GetDialog(VSLDialogsEnum type);  // made if need be
  void Use(VSLBaseDialog& dialog);
  void Update(VSLBaseDialog& dialog, const Boxed& data);
  void DestroyUnused(std::size_t kept = DIALOG_CACHE_SIZE);
  void PutOnMainCanvas(Node& view);
  void OnMainCanvasReplaced();
  bool HidesGameUI();

  bool MayCome(VSLDialogsEnum toaster);
  void ShowNextToaster();
  void SendAway();  // closes the toaster; it is queued again if there was hardly time to read it
  void OnToasterClosed(VSLBaseDialog* closed);
  void ForgetToasterOnScreen();
  void GoOnAfterHiddenToaster();
  void ShowToasterBackground(VSLBaseToaster& toaster);
  void HideToasterBackground(float animationDuration);
  void OnStoreReady();

  std::vector<CachedItem> _cachedDialogs;  // most recently used first
  std::vector<Ref<VSLBaseDialog>> _shown;  // in the order in which they were shown
  std::map<VSLDialogsEnum, Boxed> _cachedDialogTypeToUpdateData;

  std::deque<QueuedToaster> _toastersQueue;  // waiting
  QueuedToaster _toasterOnScreen;            // of type none when there is none
  Ref<VSLBaseToaster> _currentToaster;
  double _toasterSince = 0, _coveredUntil = 0;
  Ref<Image> m_sharedToasterBackground;
  Tween _backgroundFade;

  std::map<std::uint64_t, Callback<>> _purchasingInitCallbacks;  // by subscriber

  Ref<IVSLPopupService> _popupService;
  Ref<IVSLPurchaseService> _purchaseService;
  Ref<IVSLEventsService> _eventsService;
};

}  // namespace Vostrel
