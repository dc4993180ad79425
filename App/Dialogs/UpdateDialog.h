#pragma once

#include "Core/Dialogs/VSLBaseDialog.h"

namespace Vostrel {

// Leads to the store. Its data tell whether the player must update (true), or may go on without.
class UpdateDialog : public VSLBaseDialog {
 public:
  static void Describe(Description<UpdateDialog>& d);

  void Initialize(const Boxed& data = {}) override;
  void PerformBackAction() override {}
  void Clear() override;

 private:
  void OnUpdateClick();

  Ref<Button> updateNowButton, updateButton, notNow;
  bool _isForcedUpdate = false;
};

}  // namespace Vostrel
