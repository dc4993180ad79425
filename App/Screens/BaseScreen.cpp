/*
 * Tracks a screen's life in two flags: Initialize works once until Clear sets it back, and OnReady
 * marks the screen as usable, lifts the loader and turns the interface on.
 */
#include "App/Screens/BaseScreen.h"

#include "App/Dialogs/DialogsManager.h"
#include "App/Screens/HUDManager.h"
#include "App/Session/ModelsManager.h"
#include "Core/Base/VSLLogger.h"

namespace Vostrel {

void BaseScreen::Describe(Description<BaseScreen>& d) { d.Base<Component>(); }

void BaseScreen::Initialize(const Boxed& data) {
  if (isInit) return;
  VSLLogger::Log(Name() + " BaseScreen ===>>> Initialize data: " + data.ToString());
  isInit = true;
  isReady = false;
}

void BaseScreen::OnReady() {
  VSLLogger::Log(Name() + " BaseScreen ===>>> OnReady");
  isReady = true;
  Hud().ClearLoader();
  EnableUI(true);
  // Comes after ClearLoader, so that the loader doesn't cover the dialog.
  if (Models().configData.isMaintenanceBreak) {
    DialogsManager::Instance()->ShowDialog(VSLDialogsEnum::maintenance);
  }
}

void BaseScreen::OnBackKey() { DialogsManager::Instance()->ShowAppExit(); }

void BaseScreen::Clear() {
  if (!isInit) return;
  VSLLogger::Log(Name() + " BaseScreen ===>>> Clear");
  isInit = isReady = false;
}

}  // namespace Vostrel
