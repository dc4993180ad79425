#pragma once

#include "Core/Dialogs/VSLBaseDialog.h"

namespace Vostrel {

// Covers everything while the servers rest. Nothing but a new start of the game leads out of it.
class MaintenanaceDialog : public VSLBaseDialog {
 public:
  static void Describe(Description<MaintenanaceDialog>& d) { d.Base<VSLBaseDialog>(); }
  void PerformBackAction() override {}
};

}  // namespace Vostrel
