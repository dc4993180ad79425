/*
 * Registers the maintenance dialog, which describes no fields beyond its base's.
 */
#include "App/Dialogs/MaintenanaceDialog.h"

namespace Vostrel {

void MaintenanaceDialog::Describe(Description<MaintenanaceDialog>& d) { d.Base<VSLBaseDialog>(); }

const Registered<MaintenanaceDialog> registered;

}  // namespace Vostrel
