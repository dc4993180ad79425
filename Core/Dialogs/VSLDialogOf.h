#pragma once

#include "Core/Base/VSLLogger.h"
#include "Core/Dialogs/VSLBaseDialog.h"

namespace Vostrel {

// A dialog that can't be shown without data of its own type:  class GiftDialog : public VSLDialogOf<GiftData>
// Shown with anything else it is reported, and closes.
template <class TData, class TBase = VSLBaseDialog>
class VSLDialogOf : public TBase {
 public:
  void Initialize(const Boxed& data = {}) override {
    TBase::Initialize(data);
    if (const auto* input = data.As<TData>()) return Show(*input);
    VSLLogger::LogException("The dialog " + this->Name() + " was shown without its data");
    this->OnCloseClick();
  }

 protected:
  virtual void Show(const TData& data) = 0;
};

}  // namespace Vostrel
