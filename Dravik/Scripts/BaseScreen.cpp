/*
 * Follows a screen's life with two flags: Initialize sets the first, OnReady sets the second and
 * shows the UI, and Clear resets both.
 */
#include "Dravik/Scripts/BaseScreen.h"

#include "Core/Utils/VSLLogger.h"
#include "Dravik/Scripts/DialogsManager.h"
#include "Dravik/Scripts/HUDManager.h"
#include "Dravik/Scripts/ModelsManager.h"

namespace Vostrel {

void BaseScreen::Initialize(const Boxed& data) {
  // Until Clear, a second call is ignored along with its data.
  if (isInit) return;
  VSLLogger::Log(Name() + " BaseScreen ===>>> Initialize data: " + data.ToString());
  isInit = true;
  isReady = false;
}

void BaseScreen::OnReady() {
  VSLLogger::Log(Name() + " BaseScreen ===>>> OnReady");
  isReady = true;
  if (const auto hud = HUDManager::Instance()) hud->ClearLoader();
  EnableUI(true);
  // Maintenance doesn't hold the screen back; the dialog is shown once it is ready.
  if (ModelsManager::Instance()->configData.isMaintenanceBreak) {
    DialogsManager::Instance()->ShowDialog(VSLDialogsEnum::maintenance);
  }
}

void BaseScreen::Clear() {
  if (!isInit) return;
  VSLLogger::Log(Name() + " BaseScreen ===>>> Clear");
  isInit = isReady = false;
}

}  // namespace Vostrel
