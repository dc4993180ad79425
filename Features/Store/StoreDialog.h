#pragma once

#include "Core/Dialogs/VSLDialogOf.h"
#include "Core/Economy/VSLAfterPurchaseData.h"
#include "Engine/Animation/Animator.h"
#include "Engine/UI/ScrollView.h"
#include "Features/Store/CashierView.h"

namespace Vostrel {

// The store: a row for each set of cashiers. The StoreController says what is in it.
class StoreDialog : public VSLDialogOf<VSLAfterPurchaseData> {
 public:
  static void Describe(Description<StoreDialog>& d);

  // Rows that stay keep their place and what the player does there.
  void ShowRows(const std::vector<CashierViewSettings>& rows);
  void ShowFailure();

  void OnCloseClick() override;
  void PerformBackAction() override { OnCloseClick(); }
  void FadeOutComplete() override;

 private:
  void Show(const VSLAfterPurchaseData& data) override;
  void Ask();
  Routine Close();
  void ScrollTo(const std::string& setKey);

  Ref<Node> _topBarHolder, _contentObject, loading, failure, nothing;
  Ref<ScrollView> scroll;
  Ref<Animator> _animator;
  std::vector<Ref<CashierView>> _rows;
  std::string _wantedSet;  // the key of the row that is scrolled to at the opening
  bool _isClosing = false;
};

}  // namespace Vostrel
