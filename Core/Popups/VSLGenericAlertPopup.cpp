/*
 * Fills an alert from its request and turns the player's answer into a single callback. Init
 * writes the texts and hooks up the buttons; a press goes through Answer, which takes the callback
 * out of the request, runs it and asks for the close. The back button and the player's turn at the
 * table can end the alert too.
 */
#include "Core/Popups/VSLGenericAlertPopup.h"

namespace Vostrel {
namespace {

const Registered<VSLGenericAlertPopup> registered;

void Show(const Ref<Text>& label, const std::string& text) {
  if (!label) return;
  label->text = text;
  label->GetNode().SetActive(!text.empty());
}

}  // namespace

FIELDS_OF(VSLBasePopupOf, VSLGenericAlertPopup, &T::titleText, &T::messageText, &T::actionButtonText, &T::closeButtonText, &T::actionButton,
          &T::alertCloseButton)

void VSLGenericAlertPopup::Init(std::shared_ptr<VSLBasePopupData> injectedData) {
  VSLBasePopupOf::Init(std::move(injectedData));
  const auto& texts = Data().AlertTextData;
  Show(titleText, texts.TitleText);
  Show(messageText, texts.MessageText);
  Show(actionButtonText, texts.NextButtonText);
  // An empty close text becomes "Ok", so this label stays visible where the others would be
  // hidden.
  Show(closeButtonText, texts.CloseButtonText.empty() ? "Ok" : texts.CloseButtonText);
  SetButtonsActions();
}

void VSLGenericAlertPopup::SetButtonsActions() {
  if (actionButton) {
    actionButton->GetNode().SetActive(!Data().AlertTextData.NextButtonText.empty());
    actionButton->onClick.AddOnce(this, &VSLGenericAlertPopup::OnActionClicked);
  }
  if (alertCloseButton) {
    alertCloseButton->GetNode().SetActive(!Data().ForceRestartAlert);
    alertCloseButton->onClick.AddOnce(this, &VSLGenericAlertPopup::OnAlertCloseClicked);
  }
}

// An answer counts once, however often its button is pressed while the popup closes.
void VSLGenericAlertPopup::OnActionClicked() { Answer(Data().NextAction); }
void VSLGenericAlertPopup::OnAlertCloseClicked() { Answer(Data().CloseAction); }

void VSLGenericAlertPopup::Answer(Callback<>& action) {
  // Both callbacks are emptied before the chosen one runs, so a second press, even one from inside
  // the callback, finds nothing left to call.
  const auto answer = std::exchange(action, {});
  Data().NextAction = Data().CloseAction = {};
  Data().IsAnswered = true;
  answer.SafeInvoke();
  CloseOnceOpen();
}

void VSLGenericAlertPopup::OnTablePlayerTurn() {
  if (!Data().EndsAtTurn) return;
  Data().IsAnswered = true;
  CloseOnceOpen();
}

void VSLGenericAlertPopup::OnBackPressed() {
  if (Data().ForceRestartAlert) return;
  Data().IsAnswered = true;
  // Moved to CloseActions, the callback runs with the close and not right now.
  if (Data().ShouldCallCloseActionInBack) Data().CloseActions.Add(std::exchange(Data().CloseAction, {}));
  VSLBasePopupOf::OnBackPressed();
}

}  // namespace Vostrel
