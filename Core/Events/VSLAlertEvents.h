#pragma once

#include "Core/Events/IVSLEventsService.h"

namespace Vostrel {

// With Danger, the next button does what can't be undone.
enum class VSLAlertPopupType : std::int32_t { Generic, Error, Danger };

struct VSLAlertTextData {
  std::string TitleText, MessageText, CloseButtonText, NextButtonText;
  bool operator==(const VSLAlertTextData&) const = default;
};

// Something that the player must be told. A button without a text isn't shown, but there is always one to close it.
struct VSLOnAlertEvent : IVSLEvent {
  explicit VSLOnAlertEvent(VSLAlertTextData alertTextData, VSLAlertPopupType popupType = VSLAlertPopupType::Generic,
                           Callback<> nextButtonAction = {}, Callback<> closeButtonAction = {}, bool closeActionInBack = false)
      : PopupType(popupType),
        AlertTextData(std::move(alertTextData)),
        NextButtonAction(std::move(nextButtonAction)),
        CloseButtonAction(std::move(closeButtonAction)),
        ShouldCallCloseActionInBack(closeActionInBack) {}

  VSLAlertPopupType PopupType;
  VSLAlertTextData AlertTextData;
  Callback<> NextButtonAction, CloseButtonAction;
  bool ShouldCallCloseActionInBack;  // the back key does what the close button does
  bool ForceRestartAlert = false;    // of an error: can't be dismissed
  bool EndsAtTurn = false;           // the player's turn at the table is more important
};

}  // namespace Vostrel
