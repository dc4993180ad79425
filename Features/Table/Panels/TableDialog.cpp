/*
 * Gives dialogs an animated opening and closing, with _isOpen telling a first Initialize from a
 * repeated one.
 */
#include "Features/Table/Panels/TableDialog.h"

namespace Vostrel {

void TableDialog::Describe(Description<TableDialog>& d) { d.Base<VSLBaseDialog>(); }

void TableDialog::Initialize(const Boxed& data) {
  VSLBaseDialog::Initialize(data);
  if (std::exchange(_isOpen, true)) return ShowImmediate();  // already open: only the data are new
  PreAnimate();
  Animate(true);
}

void TableDialog::Close(Callback<> onClosed) {
  Callback<> close(this, &TableDialog::CloseNow);
  close.Add([onClosed] { onClosed.SafeInvoke(); });
  Animate(false, std::move(close));
}

void TableDialog::Clear() {
  VSLBaseDialog::Clear();
  _isOpen = false;
}

void TableDialog::OnDisabled() {
  VSLBaseDialog::OnDisabled();
  // Reset here as well as in Clear, or a dialog whose node was switched off would next open
  // without its animation.
  _isOpen = false;
}

}  // namespace Vostrel
