/*
 * Looks for the back key on every update and gives a press to a single receiver. When a popup is
 * in front, the press goes out as an event. Otherwise NavigateBack goes from front to back: the
 * visible dialog, a cover, the current screen, and last the question whether to leave.
 */
#include "App/Screens/NavigationManager.h"

#include "App/Dialogs/DialogsManager.h"
#include "App/Screens/HUDManager.h"
#include "App/Screens/IScreenCover.h"
#include "App/Session/ModelsManager.h"
#include "Core/Events/VSLScreenEvents.h"
#include "Engine/Input/Input.h"

namespace Vostrel {

void NavigationManager::Describe(Description<NavigationManager>& d) {
  d.Base<VSLSingleton<NavigationManager>>();
  d.Injected<&NavigationManager::_popupService, &NavigationManager::_eventsService>();
}

// A dialog may lie over a popup, such as the notice that a purchase in it has failed.
bool NavigationManager::IsDialogBeforePopups() const {
  const auto* dialog = DialogsManager::Instance()->VisibleDialog();
  const auto popups = _popupService->ActivePopups();
  // A toaster never takes the key from a popup.
  if (!dialog || popups.empty() || DialogsManager::IsToaster(dialog->DialogType)) return false;
  const Node &one = dialog->GetNode(), &other = popups.back()->PopupTransform();
  // Sibling indexes can only be compared under the same parent, where the higher one lies in
  // front.
  return one.Parent() == other.Parent() && one.SiblingIndex() > other.SiblingIndex();
}

void NavigationManager::OnUpdate() {
  if (!Input::WentBack() || !Models().configData.back_button) return;
  const bool isForPopup = _popupService && _popupService->IsShowingPopups() && !IsDialogBeforePopups();
  if (isForPopup) _eventsService->InvokeVSLEvent(VSLOnBackButtonPressedEvent());
  else NavigateBack();
}

void NavigationManager::NavigateBack() {
  const auto screen = Hud().curScreenType;
  if (screen != VSLScreensEnum::LOBBY && screen != VSLScreensEnum::GAME) return;
  const auto dialogs = DialogsManager::Instance();
  if (auto* front = dialogs->VisibleDialog()) return front->PerformBackAction();
  // A dialog can be showing without being the visible one; the press is dropped then, so it
  // doesn't reach what lies behind.
  if (dialogs->IsAnyDialogShowing()) return;
  if (IScreenCover::Current) return IScreenCover::Current->OnBackKey();
  if (const auto shown = Hud().CurrentScreen()) shown->OnBackKey();
  else dialogs->ShowAppExit();
}

}  // namespace Vostrel
