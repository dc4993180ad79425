#pragma once

#include "Core/Dialogs/VSLBaseDialog.h"

namespace Vostrel {

// Covers everything during the servers' maintenance, until they are back or the game starts anew.
class MaintenanaceDialog : public VSLBaseDialog {
 public:
  static void Describe(Description<MaintenanaceDialog>& d);
  void PerformBackAction() override {}
};

}  // namespace Vostrel
