#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/UI/Button.h"
#include "Engine/UI/Text.h"

namespace Vostrel {

// Announces a maintenance break at the table.
class MaintenancePanelController : public Component {
 public:
  static void Describe(Description<MaintenancePanelController>& d);

  void Initialize();
  void UpdateData(std::int32_t duration);  // minutes; shows the panel
  void OnCloseClick() { GetNode().SetActive(false); }
  void Clear();

 private:
  Ref<Text> title;  // with "{MAINTENANCE_DURATION}" where the number goes
  Ref<Button> closeButton;
  std::string _titleText;
  bool isInit = false;
};

}  // namespace Vostrel
