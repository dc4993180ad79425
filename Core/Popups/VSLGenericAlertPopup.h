/*
 * Pairs an alert's request with the popup that shows it. The answer state lives in the request, so
 * whoever shares that request can read IsAnswered while the popup is still closing.
 */
#pragma once

#include "Core/Events/VSLAlertEvents.h"
#include "Core/Popups/VSLBasePopup.h"
#include "Engine/UI/Text.h"

namespace Vostrel {

struct VSLAlertPopupData : VSLBasePopupData {
  VSLAlertTextData AlertTextData;
  Callback<> CloseAction, NextAction;
  // ForceRestartAlert hides the close button and makes the popup ignore the back button.
  // EndsAtTurn closes the alert without either callback.
  bool ShouldCallCloseActionInBack = false, ForceRestartAlert = false, EndsAtTurn = false;
  bool IsAnswered = false;  // an answered alert may still be closing
};

// A message with up to two answers.
class VSLGenericAlertPopup : public VSLBasePopupOf<VSLAlertPopupData> {
 public:
  static void Describe(Description<VSLGenericAlertPopup>& d);

  using VSLBasePopupOf::Init;
  void Init(std::shared_ptr<VSLBasePopupData> injectedData) override;
  void OnBackPressed() override;
  void OnTablePlayerTurn() override;

 protected:
  std::string FeatureName() const override { return "system_popup"; }
  std::string ImpressionName() const override { return "error_popup"; }

 private:
  void SetButtonsActions();
  void OnActionClicked();
  void OnAlertCloseClicked();
  void Answer(Callback<>& action);

  Ref<Text> titleText, messageText, actionButtonText, closeButtonText;
  Ref<Button> actionButton, alertCloseButton;
};

}  // namespace Vostrel
