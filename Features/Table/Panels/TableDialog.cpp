#include "Features/Table/Panels/TableDialog.h"

namespace Vostrel {

void TableDialog::Describe(Description<TableDialog>& d) { d.Base<VSLBaseDialog>(); }

void TableDialog::Initialize(const Boxed& data) {
  VSLBaseDialog::Initialize(data);
  if (std::exchange(_isOpen, true)) return ShowImmediate();  // only its data are new
  PreAnimate();
  Animate(true);
}

void TableDialog::Close() { Animate(false, Callback<>(this, &TableDialog::CloseNow)); }

void TableDialog::Clear() {
  VSLBaseDialog::Clear();
  _isOpen = false;
}

void TableDialog::OnDisabled() {
  VSLBaseDialog::OnDisabled();
  _isOpen = false;
}

}  // namespace Vostrel
