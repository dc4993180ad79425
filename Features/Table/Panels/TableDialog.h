#pragma once

#include "Core/Dialogs/VSLBaseDialog.h"

namespace Vostrel {

// A dialog of the table, whose card grows and shrinks. The back key closes it.
class TableDialog : public VSLBaseDialog {
 public:
  static void Describe(Description<TableDialog>& d);

  void Initialize(const Boxed& data = {}) override;
  void Clear() override;
  void OnCloseClick() override { Close(); }
  void PerformBackAction() override { OnCloseClick(); }
  void OnDisabled() override;

 protected:
  void Close(Callback<> onClosed = {});  // only closes, without what OnCloseClick adds

 private:
  bool _isOpen = false;
};

}  // namespace Vostrel
