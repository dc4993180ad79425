/*
 * Shows and hides the notice of a maintenance break. Initialize has to come before UpdateData,
 * because its first run hides the panel.
 */
#include "Features/Table/MaintenancePanelController.h"

namespace Vostrel {
namespace {

const Registered<MaintenancePanelController> registered;
constexpr std::string_view DURATION = "{MAINTENANCE_DURATION}";

}  // namespace

void MaintenancePanelController::Describe(Description<MaintenancePanelController>& d) {
  d.Base<Component>().Fields<&MaintenancePanelController::title, &MaintenancePanelController::closeButton>();
}

void MaintenancePanelController::Initialize() {
  if (isInit) return;
  isInit = true;
  GetNode().SetActive(false);
  closeButton->onClick.AddOnce(this, &MaintenancePanelController::OnCloseClick);
}

void MaintenancePanelController::UpdateData(std::int32_t duration) {
  // The text with the placeholder is kept, as the label loses it: after "10" was written, a later
  // 5 would find nothing to replace.
  if (_titleText.empty()) _titleText = title->text;
  title->text = _titleText;
  if (const auto at = _titleText.find(DURATION); at != std::string::npos) {
    title->text.replace(at, DURATION.size(), std::to_string(duration));
  }
  GetNode().SetActive(true);
}

void MaintenancePanelController::Clear() {
  // Lets the next Initialize bind the button again.
  isInit = false;
  closeButton->onClick.RemoveAllListeners();
}

}  // namespace Vostrel
