/*
 * Thanks for purchases one at a time. The controller queues them, waits for the bundle, shows the
 * dialog for the front one and, once that is closed, sends the rewards to their counters. An entry
 * stays at the front until its rewards have landed; then it is dropped and the next is shown. The
 * dialog itself plays its closing animation and logs the event before it goes.
 */
#include "Features/Store/PurchaseSuccessDialog.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/Content/DownloadManager.h"
#include "App/Dialogs/DialogTemplates.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Dialogs/OpenInTurn.h"
#include "App/Screens/HUDManager.h"
#include "Core/Items/VSLItemBaseDataExtensions.h"
#include "Core/Services/VSLServiceLocator.h"

namespace Vostrel {
namespace {

const Registered<PurchaseSuccessDialog> registered;

constexpr const char *kFree = "free", *kPaidText = "Thank you for your purchase", *kFreeText = "A present for you";
constexpr double kClosing = 0.2, kPatience = 5;
const std::string kBundle = "general_rewards";

Node* FetchThanks(VSLDialogsEnum, Node& parent) {
  return DownloadManager::Instance()->CopyFromBundle("PurchaseSuccess", kBundle, &parent).Get();
}

const DialogSource thanksDialog{{VSLDialogsEnum::purchase_thanks, &FetchThanks}};
const OpenInTurn thanksInTurn{VSLDialogsEnum::purchase_thanks};

}  // namespace

FIELDS_OF(VSLBaseDialog, PurchaseSuccessDialog, &T::animator, &T::subTitleText, &T::items)

void PurchaseSuccessDialog::Show(const PurchaseDataReponse::PurchaseData& purchase) {
  _isClosing = false;
  animator->SetBool("IsOpen", true);
  subTitleText->text = purchase.price == kFree ? kFreeText : kPaidText;
  items->Init(purchase.rewards);
}

void PurchaseSuccessDialog::OnCloseClick() {
  // The flag stays set until the next Show, so more clicks during the closing animation start
  // nothing.
  if (!std::exchange(_isClosing, true)) StartRoutine(Close());
}

Routine PurchaseSuccessDialog::Close() {
  animator->SetBool("IsOpen", false);
  co_await Seconds(kClosing);
  const auto& purchases = FindService<IVSLPurchaseService>();
  // Without the service or its data the event is still logged, just with no trigger.
  const auto data = purchases ? purchases->CurrentAfterPurchaseData : nullptr;
  AnalyticsManager::Parameters told;
  if (data) told[VSLDataKey::trigger] = Boxed(EnumName(data->Trigger));
  AnalyticsManager::LogEvent(VSLEventNames::purchase_animation_shown, told);
  CloseNow();
}

// ---- One after the other

void PurchaseSuccessController::ShowPurchaseSuccessDialog(const Purchase& purchase, std::function<void()> closed) {
  _queue.push_back({purchase, std::move(closed)});
  // With a size of 2 or more another thanks is under way, and its landing brings up this one.
  if (_queue.size() == 1) ShowFirst();
}

Task<> PurchaseSuccessController::ShowFirst() {
  // Expires together with the controller, so it tells after the wait whether `this` may still be
  // touched.
  const auto alive = std::weak_ptr(_alive);
  const auto loading = DownloadManager::Instance()->WaitForAssetBundle(kBundle, kPatience);
  co_await loading;
  if (alive.expired()) co_return;
  auto* dialog = DialogsManager::Instance()->ShowDialog(VSLDialogsEnum::purchase_thanks, _queue.front().purchase);
  if (!dialog) co_return OnDialogClosed();  // what he paid for is his without it
  // A listener left from an earlier showing would handle this closing a second time.
  dialog->OnDialogClosed.Clear();
  const auto onClosed = [this, alive](VSLBaseDialog*) {
    if (!alive.expired()) OnDialogClosed();
  };
  dialog->OnDialogClosed.Add(onClosed);
}

void PurchaseSuccessController::OnDialogClosed() {
  if (_queue.empty()) return;
  // A copy, as `landed` needs it after the entry is popped, or after the controller is gone.
  const auto thanks = _queue.front();
  const auto landed = [this, thanks, alive = std::weak_ptr(_alive)] {
    constexpr VSLItemType packs[]{VSLItemType::AlbumPack};
    const auto won = VSLItemBaseDataExtensions::FilteredItemsByType(thanks.purchase.rewards, packs);
    // Before the check below: album packs are reported even if the controller is gone.
    if (!won.empty()) GetService<IVSLItemsService>()->RewardsClaimed(won);
    if (alive.expired()) return;
    _queue.pop_front();
    if (!_queue.empty()) ShowFirst();
  };
  Hud().AnimateCurrencyRewards(thanks.purchase.rewards, landed);
  // Doesn't wait for the landing. It has to be set, as calling an empty std::function throws.
  thanks.closed();
}

}  // namespace Vostrel
