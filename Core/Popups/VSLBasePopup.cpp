/*
 * Takes a popup from its request to its removal. Init runs the request's open actions, connects
 * the buttons and starts the opening transition, after which OnPopupOpened enters the main page.
 * Closing by press or back key goes through ClosePopup, whose transition ends in OnPopupClosed;
 * there the service is told and the node destroyed. IsInitialized, IsClosing and _isClosed mark
 * these stages, and the stack of page ids decides what the back key closes.
 */
#include "Core/Popups/VSLBasePopup.h"

#include "Core/Base/VSLLogger.h"
#include "Core/Events/VSLAnalyticEvents.h"

namespace Vostrel {
namespace {

const Registered<VSLBasePopup> registered;

}  // namespace

void VSLBasePopup::Describe(Description<VSLBasePopup>& d) {
  using T = VSLBasePopup;
  d.Base<VSLBaseMonoOf>().Implements<IVSLPopupComponent>().Injected<&T::PopupService>();
  // The fields marked optional can be empty, so the code below tests them before use.
  d.Field<&T::closeButton>({.optional = true}).Field<&T::collectButton>({.optional = true});
  d.Field<&T::popUpAnimator>({.optional = true}).Field<&T::infoPanel>({.optional = true});
  d.Fields<&T::openTransitionSeconds, &T::closeTransitionSeconds, &T::IsSupportingBackButton>();
  d.Methods<&T::OnCloseClicked, &T::OnCollectClicked, &T::OnInfoPanelButtonPressed>();
}

std::string VSLBasePopup::GetPopupID() const { return InjectedData ? InjectedData->PopupID : "Undefined_popupId_go : " + Name(); }

// ---- Opening

void VSLBasePopup::Init(std::shared_ptr<VSLBasePopupData> injectedData) {
  VSLBaseMonoOf::Init(std::move(injectedData));
  InjectedData->OpenActions.SafeInvoke();
  // An open action may already have led to OnPopupClosed, for instance through OnRelogin; a closed
  // popup must not connect its buttons or start to open.
  if (_isClosed) return;
  // The close button is connected only when there is no collect button.
  if (collectButton) {
    collectButton->onClick.AddOnce(this, &VSLBasePopup::OnCollectClicked);
    InjectedData->ClaimActions.AddOnce(this, &VSLBasePopup::OnCloseClicked);
  } else if (closeButton) {
    closeButton->onClick.AddOnce(this, &VSLBasePopup::OnCloseClicked);
  }
  if (IsSupportingBackButton) EventsService->AddEventListener(this, &VSLBasePopup::OnBackButton);
  if (infoPanel) infoPanel->Init();
  Transition(true, &VSLBasePopup::OnPopupOpened);
}

void VSLBasePopup::Transition(bool isOpen, void (VSLBasePopup::*then)()) {
  // Without an active animator the next step follows at once, so Init can return with the popup
  // already open. The steps are virtual, and the member pointer still reaches a subclass's
  // override.
  if (!popUpAnimator || !popUpAnimator->IsActiveAndEnabled()) return (this->*then)();
  popUpAnimator->SetBool("IsOpen", isOpen);
  StartRoutine(FinishTransition(isOpen ? openTransitionSeconds : closeTransitionSeconds, then));
}

Routine VSLBasePopup::FinishTransition(float seconds, void (VSLBasePopup::*then)()) {
  co_await Seconds(seconds);
  (this->*then)();
}

void VSLBasePopup::OnPopupOpened() {
  OnPopupPageEnter(std::string(VSLBasePopupPages::MAIN_PAGE));
  // With a direct page, setting IsInitialized is left to OpenToDirectPage. An override must set it
  // too, or ClosePopup goes on ignoring its callers.
  if (InjectedData->ToDirectPageID.empty()) IsInitialized = true;
  else OpenToDirectPage(InjectedData->ToDirectPageID);
  InvokeOpenImpressionEvent();
  if (_closesOnceOpen) ClosePopup();
}

// ---- Pages

void VSLBasePopup::OnPopupPageEnter(const std::string& pageID) {
  PopupPagesHistory.push_back(pageID);
  CurrentPopupPagesStack.push_back(pageID);
  CurrentPageID = pageID;
}

void VSLBasePopup::OnPopupPageExit(const std::string& pageID) {
  if (CurrentPopupPagesStack.empty()) return;
  // A copy, since pop_back destroys the element and the id is still needed for the check at the
  // end.
  const auto left = CurrentPopupPagesStack.back();
  CurrentPopupPagesStack.pop_back();
  const std::string shown = CurrentPopupPagesStack.empty() ? "" : CurrentPopupPagesStack.back();
  // The history grows on the way back too: entering main_page and "a", then leaving "a", gives the
  // stack main_page and the history main_page, "a", main_page.
  PopupPagesHistory.push_back(shown);
  CurrentPageID = shown;
  // A wrong id is logged, but the top page has been left all the same.
  if (left != pageID) VSLLogger::LogException("Page exit and page id are not the same: " + left + " - " + pageID);
}

void VSLBasePopup::SetPopupPageActions(IVSLPopupPageActions& pageActions) {
  pageActions.PageEnterAction = {this, &VSLBasePopup::OnPopupPageEnter};
  pageActions.PageExitAction = {this, &VSLBasePopup::OnPopupPageExit};
}

// ---- Presses

void VSLBasePopup::OnCloseClicked() {
  if (_isUiBlock) return;
  InvokeCloseClickImpressionEvent();
  ClosePopup();
}

void VSLBasePopup::OnCollectClicked() {
  if (_isUiBlock) return;
  InvokeCollectClickImpressionEvent();
  InjectedData->CollectActions.SafeInvoke();
}

// Every open popup hears the back key; the one in front answers.
void VSLBasePopup::OnBackButton(const VSLOnBackButtonPressedEvent&) {
  const auto popups = PopupService->ActivePopups();
  // The cast gives the address of the interface part, which can differ from this in a class with
  // two bases.
  if (popups.empty() || popups.back() == static_cast<IVSLPopupComponent*>(this)) OnBackPressed();
}

void VSLBasePopup::OnBackPressed() {
  const std::string page = CurrentPageID.ReactiveValue();
  // When ClosePage can't close the page, the whole popup closes. In this base it returns false for
  // every page.
  if (page == VSLBasePopupPages::MAIN_PAGE || !ClosePage(page)) OnCloseClicked();
}

void VSLBasePopup::OnInfoPanelButtonPressed(bool isOpen) {
  if (!_isUiBlock) SetInfoPanel(isOpen);
}

void VSLBasePopup::SetInfoPanel(bool isOpen) {
  if (!infoPanel) return;
  if (isOpen) infoPanel->TryShow();
  else infoPanel->Hide(false);
}

Routine VSLBasePopup::BlockUiForSeconds(float seconds) {
  _isUiBlock = true;
  co_await Seconds(seconds);
  _isUiBlock = false;
}

// ---- Closing

void VSLBasePopup::ClosePopup() {
  // A call before the popup is open is lost here; CloseOnceOpen is the one that remembers it.
  if (!IsInitialized || IsClosing) return;
  IsClosing = true;
  Transition(false, &VSLBasePopup::OnPopupClosed);
}

void VSLBasePopup::OnPopupClosed() {
  // A relogin can get here during the closing transition, so the call at the end of that
  // transition must do nothing.
  if (std::exchange(_isClosed, true)) return;
  EventsService->RemoveEventListener(this, &VSLBasePopup::OnBackButton);
  InvokeCloseImpressionEvent();
  InjectedData->CloseActions.SafeInvoke();
  PopupService->OnPopupClosed(*this);
  // Comes last, as the events, the close actions and the service still work with the popup.
  Engine::Destroy(&GetNode());
}

void VSLBasePopup::CloseOnceOpen() {
  // Before the popup is open, the call below returns at its guard and OnPopupOpened closes the
  // popup later; once open, it closes now.
  _closesOnceOpen = !IsInitialized;
  ClosePopup();
}

// ---- Analytics

std::string VSLBasePopup::FeatureName() const { return analyticsArgs.empty() ? "Missing_feature_" + GetPopupID() : analyticsArgs[0]; }

// With "shop" as the only argument, the feature is "shop" and the impression name falls back to
// the popup's id.
std::string VSLBasePopup::ImpressionName() const { return analyticsArgs.size() < 2 ? GetPopupID() : analyticsArgs[1]; }

void VSLBasePopup::InvokeImpressionEvent(const std::string& impressionName, const std::string& action, bool isView) {
  if (analyticsArgs.empty()) {
    return VSLLogger::LogException(GetPopupID() + " Analytics args are null " + InjectedData->PopupAssetName);
  }
  InvokeImpressionEvent(
      VSLOnBaseImpressionEvent(isView, FeatureName(), impressionName, action, InjectedData->PopupAssetName, CurrentPageID.ReactiveValue()));
}

void VSLBasePopup::InvokeClickEvent(const std::string& action) {
  // Clicks are sent even without analytics arguments, where impressions are only logged as an
  // error: a popup with the id "vault" then reports the feature "Missing_feature_vault".
  EventsService->InvokeVSLEvent(VSLOnActionImpressionEvent(FeatureName(), ImpressionName(), action));
}

}  // namespace Vostrel
