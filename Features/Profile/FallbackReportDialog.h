#pragma once

#include "Core/Dialogs/VSLBaseDialog.h"
#include "Engine/UI/Toggle.h"

namespace Vostrel {

// Whom a report is about, and where it happened.
struct ReportModel {
  std::int32_t gameId = 0;
  std::string playerSender, playerId;
  std::int32_t playerSeat = 0;
  std::string timestamp;
  Ref<Sprite> screenshotSprite;
  Ref<Texture> screenshotTexture;
};

// Reports a player by a letter to support. Takes a ReportModel. The reasons are named like their toggles' nodes.
class FallbackReportDialog : public VSLBaseDialog {
 public:
  static void Describe(Description<FallbackReportDialog>& d);

  void Initialize(const Boxed& data = {}) override;
  void Clear() override;
  void PerformBackAction() override { OnCloseClick(); }
  void OnToggleClick(bool isOn);
  void OnSubmitButtonClick();
  void OnBlockButtonClick();

 private:
  Ref<ToggleGroup> group;
  Ref<Button> submitButton, blockButton;
  std::string type, body, _playerId;
};

}  // namespace Vostrel
