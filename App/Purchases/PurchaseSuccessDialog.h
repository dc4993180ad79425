#pragma once

#include <deque>

#include "App/Server/StoreResponses.h"
#include "Core/Dialogs/VSLDialogOf.h"
#include "Core/Economy/HeldBack.h"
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

// Thanks for one purchase after the other, in the lobby or at the table. Its rewards fly to their counters when the
// dialog has gone, in whatever way. Who logs out isn't thanked any more.
class PurchaseSuccessController {
 public:
  using Purchase = PurchaseDataReponse::PurchaseData;
  using Ended = std::function<void(bool isRead)>;  // false: the player didn't close it himself

  void ShowPurchaseSuccessDialog(const Purchase& purchase, Ended ended);

 private:
  struct Thanks {
    Purchase purchase;
    Ended ended;
    std::string player;
    HeldBack rewards;  // from the labels, until they fly
  };

  Task<> ThankForAll();

  std::deque<Thanks> _queue;
  std::shared_ptr<bool> _alive = std::make_shared<bool>(true);
};

}  // namespace Vostrel
