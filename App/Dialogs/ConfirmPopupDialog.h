#pragma once

#include "Core/Dialogs/VSLDialogOf.h"
#include "Engine/UI/Text.h"

namespace Vostrel {

// The callbacks close the dialog, by DialogsManager::CloseDialogByType.
struct ConfirmDialogInfo {
  Callback<> ConfirmAction, BackAction;
  std::string TitleMessage, Message, ConfirmButtonText;
  bool IsDanger = false;  // a yes deletes or ends something
};

// Asks the player to confirm or to cancel.
class ConfirmPopupDialog : public VSLDialogOf<ConfirmDialogInfo> {
 public:
  static void Describe(Description<ConfirmPopupDialog>& d);

  void Clear() override;
  void OnCloseClick() override;
  void PerformBackAction() override { OnCloseClick(); }
  void Animate(bool show, Callback<> onComplete = {}) override;
  void OnDisabled() override;

 private:
  void Show(const ConfirmDialogInfo& info) override;
  void RemoveListeners();

  Ref<Node> _content;
  Ref<Image> _darkBg;
  Ref<Button> _backAreaZone, _backButton, _confirmButton, _dangerButton;
  Ref<Text> _title, _message, _confirmButtonText, _dangerButtonText;
  Tween _grow, _fade;
};

}  // namespace Vostrel
