#pragma once

#include <string>

namespace Vostrel {

// Data of the dialog that tells how to get diamonds.
struct DiamondsDialogInput {
  std::string HeaderText;
  std::string Trigger;  // where it was opened, for analytics
};

}  // namespace Vostrel
