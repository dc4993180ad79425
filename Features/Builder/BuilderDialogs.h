#pragma once

#include "App/Dialogs/DiamondsDialogInput.h"
#include "Core/Dialogs/VSLDialogOf.h"
#include "Engine/Animation/Animator.h"
#include "Engine/UI/Text.h"

namespace Vostrel {

// Tells that a place or an arena is complete, and closes by itself. Its data is the name.
class BuilderCompletedDialog : public VSLDialogOf<std::string> {
 public:
  void PerformBackAction() override { OnCloseClick(); }
  static void Describe(Description<BuilderCompletedDialog>& d);

 private:
  void Show(const std::string& name) override;
  Routine PlayShow();

  Ref<Animator> _animator;
  Ref<Text> _name;
};

// Says where diamonds come from: from the table.
class DiamondsDialog : public VSLDialogOf<DiamondsDialogInput> {
 public:
  void PerformBackAction() override { OnCloseClick(); }
  void OnCloseClick() override;
  static void Describe(Description<DiamondsDialog>& d);

 private:
  void Show(const DiamondsDialogInput& input) override;
  void OnCTA();
  void OnCloseButtonClicked();

  Ref<Text> _headerText;
  std::string _impressionName;
};

}  // namespace Vostrel
