/*
 * Shows, reuses, updates and closes dialogs. ShowDialog takes a dialog from the cache or has it
 * made, puts it on the main canvas, activates it and then hands it its data; when it has closed,
 * OnCloseDialogComplete tells listeners and may reopen the dialog it came from. Two lists share
 * the state: _cachedDialogs holds dialogs for reuse, the latest used first, and _shown holds the
 * opened ones that aren't toasters or parts of a screen, the latest last.
 */
#include "App/Dialogs/DialogsManager.h"

#include "App/Dialogs/DialogTemplates.h"
#include "App/Screens/HUDManager.h"
#include "App/Screens/IScreenCover.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Dialogs/VSLBaseToaster.h"
#include "Core/Events/VSLScreenEvents.h"
#include "Core/Helpers/Gestures.h"
#include "Engine/Data/Copy.h"

namespace Vostrel {
namespace {

const Registered<DialogsManager> registered;

bool IsOpen(const VSLBaseDialog& dialog) { return dialog.GetNode().IsActive(); }

void EnableGameUI(bool value) { Hud().EnableUI(value); }

// The types are compared first because SameData reads both values as the one type. Two empty
// values count as the same.
bool IsSameData(const Boxed& a, const Boxed& b) { return a.Type() == b.Type() && (!a.Type() || SameData(*a.Type(), a.Data(), b.Data())); }

}  // namespace

void DialogsManager::Describe(Description<DialogsManager>& d) {
  d.Base<VSLSingleton<DialogsManager>>();
  d.Injected<&DialogsManager::_popupService, &DialogsManager::_eventsService, &DialogsManager::_purchaseService>();
}

void DialogsManager::Init() {
  // The event is shared by all dialogs and not owned by this object, so old listeners go first and
  // a closing is handled once.
  VSLBaseDialog::ClosedByItself.Clear();
  VSLBaseDialog::ClosedByItself.Add(this, [this](Node& dialog) { OnCloseDialogComplete(dialog); });
  World::SurviveScenes(GetNode());
  GetNode().SetAnchors({0, 0}, {1, 1});
  GetNode().SetOffsets({0, 0}, {0, 0});
  if (_eventsService) {
    _eventsService->AddEventListener<VSLOnMainCanvasReplacedEvent>(this, &DialogsManager::OnMainCanvasReplaced);
    _eventsService->AddEventListener<VSLOnPopupOpenedEvent>(this, &DialogsManager::ClearTheWay);
  }
}

void DialogsManager::OnDestroyed() {
  VSLLogger::Log("DialogsManager OnDestroy()");
  VSLSingleton::OnDestroyed();
}

VSLBaseDialog* DialogsManager::ShowDialog(VSLDialogsEnum type, const Boxed& data, Node* ready) {
  // A ready node isn't put into the cache here, so it can be found through _shown, while methods
  // that walk CachedDialogs don't see it on that account.
  VSLBaseDialog* dialog = ready ? ready->Get<VSLBaseDialog>() : GetDialog(type);
  if (!dialog) return nullptr;
  dialog->DialogType = type;
  // Takes out closed and destroyed dialogs, and this one too, so that showing it again moves it to
  // the end: store, friends becomes friends, store.
  std::erase_if(_shown, [&](const auto& one) { return !one || !IsOpen(*one) || one == dialog; });
  if (!dialog->IsPartOfScreen && !IsToaster(type) && !dynamic_cast<VSLBaseToaster*>(dialog)) {
    ClearTheWay();
    _shown.push_back(dialog);
  }

  PutOnMainCanvas(dialog->GetNode());
  // The new dialog was just put in front of everything, so a toaster that is on screen has to be
  // raised above it again.
  if (_currentToaster && !IsToaster(type)) _currentToaster->GetNode().SetAsLastSibling();
  dialog->GetNode().SetActive(true);
  const auto screen = Hud().CurrentScreen();
  if (auto* toaster = dynamic_cast<VSLBaseToaster*>(dialog)) {
    // The toaster is already active at this point, but toaster types don't count as covering the
    // screen.
    const bool isCovered = IsScreenCovered();
    toaster->place = screen && !isCovered ? screen->NoticePlace() : std::nullopt;
    toaster->SlideFromBelow(isCovered);
  }
  dialog->Initialize(data);
  // Must follow the activation, since HidesGameUI asks the dialogs that are open now.
  EnableGameUI(!HidesGameUI());
  return dialog;
}

void DialogsManager::ShowDialogue(std::string_view dialogueType, Node* dialog, const Boxed& data, bool isToast) {
  // A name that is no member of the enumeration is ignored without a report.
  const auto type = EnumFrom<VSLDialogsEnum>(dialogueType);
  if (!type) return;
  if (isToast) AddToasterToQueue(*type, data, dialog);
  else ShowDialog(*type, data, dialog);
}

// ---- What there is

bool DialogsManager::IsScreenCovered(std::span<const VSLDialogsEnum> ignoreList) {
  return IScreenCover::Current || (_popupService && _popupService->IsShowingPopups()) || IsAnyDialogShowing(false, ignoreList);
}

VSLBaseDialog* DialogsManager::VisibleDialog() const {
  // Searches from the latest back and skips those that have closed since, because _shown is tidied
  // only when another dialog is shown.
  for (auto one = _shown.rbegin(); one != _shown.rend(); ++one) {
    if (*one && IsOpen(**one)) return one->Get();
  }
  return nullptr;
}

VSLDialogsEnum DialogsManager::VisibleDialogType() const {
  const auto* visible = VisibleDialog();
  return visible ? visible->DialogType : VSLDialogsEnum::none;
}

bool DialogsManager::IsToaster(VSLDialogsEnum type) { return DialogTemplates::IsToaster(type); }

VSLBaseDialog* DialogsManager::GetDialogIfShowing(VSLDialogsEnum type) {
  auto* dialog = FindCached(type);
  return dialog && IsOpen(*dialog) ? dialog : nullptr;
}

bool DialogsManager::IsAnyDialogShowing(bool includeToasters, std::span<const VSLDialogsEnum> ignoreList) {
  return std::ranges::any_of(CachedDialogs(), [&](const VSLBaseDialog* dialog) {
    return IsOpen(*dialog) && !dialog->IsPartOfScreen && std::ranges::count(ignoreList, dialog->DialogType) == 0 &&
           (includeToasters || !IsToaster(dialog->DialogType));
  });
}

bool DialogsManager::IsSpecificDialogueInQueueOrDisplayed(VSLDialogsEnum dialogType, const Boxed& dialogData) {
  if (!IsAnyDialogShowing()) return false;
  if (dialogType == VisibleDialogType() && _currentToaster && IsSameData(_currentToaster->Data, dialogData)) return true;

  // Works on a copy, so that adding the toaster on screen doesn't queue it a second time.
  auto queued = _toastersQueue;
  if (_toasterOnScreen.type != VSLDialogsEnum::none) queued.push_back(_toasterOnScreen);
  const auto hasData = [&](const QueuedToaster& toaster) { return IsSameData(toaster.data, dialogData); };
  if (std::ranges::count(queued, dialogType, &QueuedToaster::type) && std::ranges::any_of(queued, hasData)) return true;

  return IsCached(dialogType) && std::ranges::any_of(CachedDialogs(), [&](const VSLBaseDialog* dialog) {
           return !dialog->Data.IsNone() && IsSameData(dialog->Data, dialogData);
         });
}

// ---- The cache

std::vector<VSLBaseDialog*> DialogsManager::CachedDialogs() {
  // Entries whose dialog was destroyed elsewhere are dropped first, so the pointers returned
  // aren't null. Callers get a list of their own and can change the cache while they walk it.
  std::erase_if(_cachedDialogs, [](const CachedItem& item) {
    if (item.Item) return false;
    VSLLogger::LogWarning("Encountered null cached item in cached object with name " + item.CachedItemName + ". Clearing entry out.");
    return true;
  });
  std::vector<VSLBaseDialog*> dialogs;
  for (const auto& item : _cachedDialogs) dialogs.push_back(item.Item.Get());
  return dialogs;
}

VSLBaseDialog* DialogsManager::FindCached(VSLDialogsEnum type) {
  const auto dialogs = CachedDialogs();
  const auto found = std::ranges::find(dialogs, type, &VSLBaseDialog::DialogType);
  return found == dialogs.end() ? nullptr : *found;
}

VSLBaseDialog* DialogsManager::GetDialog(VSLDialogsEnum type) {
  VSLLogger::Log("Getting dialog of type " + EnumName(type));
  auto* dialog = FindCached(type);
  if (!dialog) {
    Node* made = DialogTemplates::Make(type, GetNode());
    if (!made) return nullptr;
    dialog = made->Get<VSLBaseDialog>();
    if (!dialog) {
      VSLLogger::LogException("The template of " + EnumName(type) + " is no dialog");
      // The node was already made below the manager and would stay there if it weren't destroyed.
      Destroy(made);
      return nullptr;
    }
    dialog->DialogType = type;
    // Data from PrepareDialog may have come before the dialog existed, so a new one gets it now.
    // One that was cached at the time received it at once.
    const auto data = _cachedDialogTypeToUpdateData.find(type);
    if (data != _cachedDialogTypeToUpdateData.end()) dialog->UpdateData(data->second);
  }
  Use(*dialog);
  return dialog;
}

void DialogsManager::Use(VSLBaseDialog& dialog) {
  // Removes the old entry before inserting at the front, so a dialog is listed once: A, B, C
  // becomes C, A, B when C is used.
  std::erase_if(_cachedDialogs, [&](const CachedItem& item) { return item.Item == &dialog; });
  _cachedDialogs.insert(_cachedDialogs.begin(), {&dialog, dialog.Name()});
  DestroyUnused();
}

void DialogsManager::DestroyUnused(std::size_t kept) {
  // Goes from the least recently used towards the front, so erasing doesn't shift the entries
  // still to be checked. With five entries and three kept it looks at indexes 4 and 3. Open
  // dialogs are passed over, so more than `kept` can remain.
  for (auto i = _cachedDialogs.size(); i-- > kept;) {
    const auto dialog = _cachedDialogs[i].Item;
    if (dialog && IsOpen(*dialog)) continue;
    if (dialog) Destroy(&dialog->GetNode());
    _cachedDialogs.erase(_cachedDialogs.begin() + static_cast<std::ptrdiff_t>(i));
  }
}

// ---- News

void DialogsManager::UpdateDialog(VSLDialogsEnum type, const Boxed& data) {
  if (auto* dialog = GetDialogIfShowing(type)) Update(*dialog, data);
}

void DialogsManager::PrepareDialog(VSLDialogsEnum type, const Boxed& data) {
  // Remembered even if the dialog is cached now, because it may be destroyed as unused and made
  // anew later.
  _cachedDialogTypeToUpdateData[type] = data;
  if (auto* dialog = FindCached(type)) Update(*dialog, data);
}

void DialogsManager::Update(VSLBaseDialog& dialog, const Boxed& data) {
  Use(dialog);
  dialog.UpdateData(data);
}

void DialogsManager::SendFriendsDialogAction(FriendListDialogAction action) {
  // The cast of a null pointer gives null, so one test covers both a closed list and a dialog of
  // another kind.
  auto* friends = dynamic_cast<IFriendListDialog*>(GetDialogIfShowing(VSLDialogsEnum::friends));
  if (friends) friends->Perform(action);
}

void DialogsManager::ActivatePointerDownWith(Callback<> callback) {
  auto* handler = GetNode().Get<UIPointerHandler>();
  // The handler is added once and reused afterwards; each call adds its callback to it.
  if (!handler) handler = &GetNode().Add<UIPointerHandler>();
  handler->AddCallback(std::move(callback));
  handler->SetEnabled(true);
}

void DialogsManager::ReplaceDialog(VSLDialogsEnum dialogsEnum, Node& replacement) {
  const auto* old = FindCached(dialogsEnum);
  auto* dialog = replacement.Get<VSLBaseDialog>();
  // Without a cached dialog of that type there is no place to take over, and nothing changes.
  if (!old || !dialog) return;
  Node& place = old->GetNode();
  dialog->DialogType = dialogsEnum;
  replacement.SetParent(place.Parent(), Keep::LocalPlacement);
  replacement.SetLocalPosition(place.LocalPosition());
  replacement.SetScale(place.Scale());
  replacement.SetRotation(place.Rotation());
  replacement.SetActive(place.IsActive());
  // Swapped in position, so that the replacement keeps its rank among the shown dialogs. This and
  // the placement above need the old node, which is why it is destroyed only after them.
  std::ranges::replace(_shown, Ref<VSLBaseDialog>(place.Get<VSLBaseDialog>()), Ref<VSLBaseDialog>(dialog));
  std::erase_if(_cachedDialogs, [&](const CachedItem& item) { return item.Item == old; });
  Destroy(&place);
  Use(*dialog);
}

// ---- Closing

void DialogsManager::CloseDialogByType(VSLDialogsEnum type, bool instant) {
  VSLLogger::Log("[type: " + EnumName(type) + "]");
  if (type == VSLDialogsEnum::none) return;
  // The visible dialog is tried first because it may have come as a ready node that the cache
  // doesn't hold.
  auto* dialog = VisibleDialogType() == type ? VisibleDialog() : GetDialogIfShowing(type);
  if (!dialog) return;
  if (instant) dialog->CloseDialogInstant();
  else dialog->OnCloseClick();
}

void DialogsManager::OnCloseDialogComplete(Node& node, bool showUi) {
  // Hidden before anything else, so that HidesGameUI below no longer counts it and listeners find
  // it closed.
  node.SetActive(false);
  const auto* dialog = node.Get<VSLBaseDialog>();
  DialogClosedEvent.SafeInvoke(dialog ? dialog->DialogType : VSLDialogsEnum::none);
  if (showUi && !HidesGameUI()) EnableGameUI(true);
  if (_eventsService) _eventsService->InvokeVSLEvent(VSLOnDialogClosedEvent());
  // Data of the type OpenedFrom names the dialog to return to, which is shown without data of its
  // own.
  if (const auto* from = dialog ? dialog->Data.As<OpenedFrom>() : nullptr) ShowDialog(from->dialog);
}

void DialogsManager::CloseAllDialogs(bool isEnableUI) {
  // Only hides the nodes and doesn't go through OnCloseDialogComplete, so no earlier dialog is
  // reopened from here. Cached toasters are hidden as well, hence the call at the end.
  for (auto* dialog : CachedDialogs()) dialog->GetNode().SetActive(false);
  EnableGameUI(isEnableUI);
  GoOnAfterHiddenToaster();
}

void DialogsManager::CloseAllDialogsBesides(std::span<const VSLDialogsEnum> exceptList, bool ignoreToasters) {
  for (auto* dialog : CachedDialogs()) {
    const bool isSpared =
        std::ranges::count(exceptList, dialog->DialogType) != 0 || (ignoreToasters && dynamic_cast<VSLBaseToaster*>(dialog));
    // Exceptions go by type, but toasters are recognised by their class.
    if (!isSpared) dialog->GetNode().SetActive(false);
  }
  EnableGameUI(!HidesGameUI());
  GoOnAfterHiddenToaster();
}

// ---- The screen below and the canvas

bool DialogsManager::HidesGameUI() {
  return std::ranges::any_of(CachedDialogs(), [](const auto* dialog) { return IsOpen(*dialog) && dialog->HideGameUIWhenShown; });
}

void DialogsManager::PutOnMainCanvas(Node& view) {
  if (const auto canvas = _popupService ? _popupService->MainCanvas() : nullptr) {
    canvas->SetParentLayerToView(view);
  } else {
    // Without a main canvas the manager's own node, which survives scene changes, carries the
    // view.
    view.SetParent(&GetNode(), Keep::LocalPlacement);
  }
  view.SetAsLastSibling();
}

void DialogsManager::OnMainCanvasReplaced() {
  auto dialogs = CachedDialogs();
  std::ranges::reverse(dialogs);  // the latest comes to lie in front
  for (auto* dialog : dialogs) PutOnMainCanvas(dialog->GetNode());
  // Comes after the dialogs, since whatever is put on the canvas last lies in front.
  if (_currentToaster) PutOnMainCanvas(_currentToaster->GetNode());
}

}  // namespace Vostrel
