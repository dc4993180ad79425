// The toasters: one at a time, the others wait.

#include "App/Dialogs/DialogsManager.h"
#include "App/Screens/HUDManager.h"
#include "Engine/Assets/Assets.h"

namespace Vostrel {

void DialogsManager::AddToasterToQueue(VSLDialogsEnum type, const Boxed& data, Node* dialog) {
  if (dialog) dialog->SetActive(false);
  _toastersQueue.push_back({type, data, dialog});
  if (_toasterOnScreen.type == VSLDialogsEnum::none) ShowNextToaster();
}

void DialogsManager::ShowWaiting() {
  if (_toasterOnScreen.type == VSLDialogsEnum::none) ShowNextToaster();
  if (_popupService) _popupService->ShowWaiting();
}

void DialogsManager::ClearTheWay() {
  for (auto* dialog : CachedDialogs()) {
    auto* toaster = dynamic_cast<VSLBaseToaster*>(dialog);
    if (toaster && toaster->place && toaster->GetNode().IsActive()) toaster->OnCloseClick();
  }
}

void DialogsManager::ShowNextToaster() {
  const auto screen = Hud().CurrentScreen();
  const auto mayCome = [&](const QueuedToaster& next) {
    return !screen || screen->MayBeInterrupted() || next.type == VSLDialogsEnum::information;  // which answers a touch
  };
  while (!_toastersQueue.empty() && mayCome(_toastersQueue.front())) {
    _toasterOnScreen = std::move(_toastersQueue.front());
    _toastersQueue.pop_front();
    const auto& [type, data, ready] = _toasterOnScreen;
    auto* toaster = dynamic_cast<VSLBaseToaster*>(ShowDialog(type, data, ready.Get()));
    if (toaster && toaster->GetNode().IsActive()) {
      _currentToaster = toaster;
      toaster->OnDialogClosed.AddOnce(this, &DialogsManager::OnToasterClosed);
      if (toaster->isShowBackground) ShowToasterBackground(*toaster);
      return;
    }
    ForgetToasterOnScreen();
  }
}

void DialogsManager::OnToasterClosed(VSLBaseDialog* closed) {
  if (!_currentToaster || _currentToaster.Get() != closed) return;
  HideToasterBackground(_currentToaster->isShowBackground ? _currentToaster->AnimationDuration() : 0);
  const auto type = _toasterOnScreen.type;
  ForgetToasterOnScreen();
  ToasterClosedEvent.SafeInvoke(type);
  if (_toasterOnScreen.type == VSLDialogsEnum::none) ShowNextToaster();
}

void DialogsManager::ForgetToasterOnScreen() {
  if (_currentToaster) _currentToaster->OnDialogClosed.Remove(this, &DialogsManager::OnToasterClosed);
  _currentToaster = nullptr;
  Destroy(std::exchange(_toasterOnScreen, {}).dialog.Get());
}

void DialogsManager::GoOnAfterHiddenToaster() {
  if (_toasterOnScreen.type == VSLDialogsEnum::none) return;
  if (_currentToaster && _currentToaster->GetNode().IsActive()) return;
  HideToasterBackground(0);
  ForgetToasterOnScreen();
  ShowNextToaster();
}

void DialogsManager::ClearToastersQueue() {
  for (const auto& toaster : std::exchange(_toastersQueue, {})) Destroy(toaster.dialog.Get());
}

void DialogsManager::CloseCurrentToasterByPlayerId(const std::string& playerId) {
  if (_currentToaster && _currentToaster->playerId == playerId) _currentToaster->OnCloseClick();
}

// ---- What darkens the screen behind them

void DialogsManager::ShowToasterBackground(VSLBaseToaster& toaster) {
  if (!m_sharedToasterBackground) {
    const auto* made = Assets::Load<Image>("Prefabs/dialogs/toaster/background");
    if (!made) return;
    m_sharedToasterBackground = made->GetNode().Copy(&GetNode()).Get<Image>();
    m_sharedToasterBackground->SetAlpha(0);
  }
  Node& background = m_sharedToasterBackground->GetNode();
  background.SetParent(toaster.GetNode().Parent(), Keep::LocalPlacement);
  background.SetAsLastSibling();
  toaster.GetNode().SetAsLastSibling();
  background.SetActive(true);
  _backgroundFade.Kill();
  _backgroundFade = Tween::Fade(*m_sharedToasterBackground, 1, toaster.AnimationDuration());
}

void DialogsManager::HideToasterBackground(float animationDuration) {
  if (!m_sharedToasterBackground) return;
  _backgroundFade.Kill();
  _backgroundFade = Tween::Fade(*m_sharedToasterBackground, 0, animationDuration).OnComplete(this, [this] {
    m_sharedToasterBackground->GetNode().SetActive(false);
  });
}

}  // namespace Vostrel
