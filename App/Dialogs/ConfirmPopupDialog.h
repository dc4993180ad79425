#pragma once

#include "Core/Dialogs/VSLBaseDialog.h"
#include "Engine/UI/Text.h"

namespace Vostrel {

// The callbacks close the dialog, by DialogsManager::CloseDialogByType.
struct ConfirmDialogInfo {
  Callback<> ConfirmAction, BackAction;
  std::string TitleMessage, Message, ConfirmButtonText;
};

// Asks for a yes or a step back. Takes a ConfirmDialogInfo.
class ConfirmPopupDialog : public VSLBaseDialog {
 public:
  static void Describe(Description<ConfirmPopupDialog>& d);

  void Initialize(const Boxed& data = {}) override;
  void Clear() override;
  void OnCloseClick() override;
  void PerformBackAction() override { OnCloseClick(); }
  void Animate(bool show, Callback<> onComplete = {}) override;
  void OnDisabled() override;

 private:
  void RemoveListeners();

  Ref<Node> _content;
  Ref<Image> _darkBg;
  Ref<Button> _backAreaZone, _backButton, _confirmButton;
  Ref<Text> _title, _message, _confirmButtonText;
  Tween _grow, _fade;
};

}  // namespace Vostrel
