#pragma once

#include <deque>

#include "App/Server/StoreResponses.h"
#include "Core/Dialogs/VSLDialogOf.h"
#include "Core/Economy/IVSLPurchaseService.h"
#include "Core/Items/VSLBaseItemsContainerView.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Loop/Task.h"
#include "Engine/UI/Text.h"

namespace Vostrel {

// Thanks the player for a purchase and shows what he got.
class PurchaseSuccessDialog : public VSLDialogOf<PurchaseDataReponse::PurchaseData> {
 public:
  static void Describe(Description<PurchaseSuccessDialog>& d);

  void PerformBackAction() override { OnCloseClick(); }
  void OnCloseClick() override;

 private:
  void Show(const PurchaseDataReponse::PurchaseData& purchase) override;
  Routine Close();

  Ref<Animator> animator;
  Ref<Text> subTitleText;
  Ref<VSLBaseItemsContainerView> items;
  bool _isClosing = false;
};

// Thanks for one purchase after the other. Its rewards fly to their counters when the player has closed the dialog.
class PurchaseSuccessController {
 public:
  using Purchase = PurchaseDataReponse::PurchaseData;

  void ShowPurchaseSuccessDialog(const Purchase& purchase, std::function<void()> closed);

 private:
  Task<> ShowFirst();
  void OnDialogClosed();

  struct Thanks {
    Purchase purchase;
    std::function<void()> closed;
  };
  std::deque<Thanks> _queue;
  std::shared_ptr<bool> _alive = std::make_shared<bool>(true);
};

}  // namespace Vostrel
