#pragma once

#include "Core/Dialogs/VSLBaseDialog.h"

namespace Vostrel {

// Covers everything while the servers rest. Only they can end it, or a new start of the game.
class MaintenanaceDialog : public VSLBaseDialog {
 public:
  static void Describe(Description<MaintenanaceDialog>& d);
  void PerformBackAction() override {}
};

}  // namespace Vostrel
