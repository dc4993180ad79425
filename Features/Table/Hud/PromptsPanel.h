#pragma once

#include "Engine/UI/Text.h"
#include "Features/Table/Hud/HudPanel.h"
#include "Features/Table/MaintenancePanelController.h"

namespace Vostrel {

// Words to the player: which table it is, what he waits for, how he stands.
class PromptsPanel : public HudPanel {
 public:
  static void Describe(Description<PromptsPanel>& d);
  void Draw(const HudState& state) override;
  void Hide() override;
  void ShowReconnection(bool isShown) { reconnection->SetActive(isShown); }
  void ShowMaintenance(std::int32_t minutes) {
    maintenance->Initialize();
    maintenance->UpdateData(minutes);
  }
  void HideMaintenance() { maintenance->OnCloseClick(); }

 private:
  Ref<Node> waitingPanel, reconnection, footer;
  Ref<Text> funText, footerLabel, tableLabel;
  std::string tableFormat;  // takes the table's name and blinds
  Ref<MaintenancePanelController> maintenance;
};

}  // namespace Vostrel
