#pragma once

#include "Core/Dialogs/VSLBaseDialog.h"

namespace Vostrel {

// The last question before an account is deleted. Support does that, on the letter that this dialog prepares.
class DeleteAccountDialog : public VSLBaseDialog {
 public:
  DeleteAccountDialog() { analyticsArgs = {"delete_my_account"}; }
  static void Describe(Description<DeleteAccountDialog>& d);

  void Initialize(const Boxed& data = {}) override;
  void PerformBackAction() override;
  void SendEmailRequestDeleteAccount();
};

}  // namespace Vostrel
