/*
 * Thanks the player for purchases one at a time and tells the seller's side when each has been
 * dealt with. ShowPurchaseSuccessDialog puts them in a queue, which a single run of ThankForAll
 * works off: it waits for the lobby or a table, lets ShowThanks open the dialog and watch it,
 * sends the rewards flying and calls `ended`. The dialog itself knows nothing of the queue.
 * Players and controllers may go during the waits, so both are checked again afterwards.
 */
#include "App/Purchases/PurchaseSuccessDialog.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/Content/DownloadManager.h"
#include "App/Dialogs/DialogTemplates.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Dialogs/OpenInTurn.h"
#include "App/Screens/HUDManager.h"
#include "App/Session/ModelsManager.h"
#include "Core/Helpers/TextHelper.h"
#include "Core/Items/VSLItemBaseDataExtensions.h"
#include "Core/Services/VSLServiceLocator.h"

namespace Vostrel {
namespace {

const Registered<PurchaseSuccessDialog> registered;

// kFree must equal the price that OnConsumedFreeOffer puts into a present, as it alone decides
// between the two texts.
constexpr const char *kFree = "free", *kPaidText = "Thank you for your purchase", *kFreeText = "A present for you";
constexpr double kClosing = 0.2, kPatience = 5, kLongestFlight = 5;
const std::string kBundle = "general_rewards";

// Copies out of a bundle that has to be loaded by then, which is why ShowThanks waits for it
// first.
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
  // Comes before the loop, which replaces the labels of the item views. A MultiItem keeps the
  // label it has.
  items->Init(purchase.rewards);
  for (auto* view : items->GetNode().GetAllInChildren<VSLBaseItemView>()) {
    const auto& item = view->Item();
    // A golden spin is played at once, so its number tells nothing.
    if (item.ItemType == VSLItemType::GoldenWheel) view->SetText("");
    else if (item.ItemType != VSLItemType::MultiItem) view->SetText(TextHelper::CurrencyString(item.ItemAmount, true, ""));  // as the offer
  }
}

void PurchaseSuccessDialog::OnCloseClick() {
  // The exchange returns the old value, so the first click starts Close and further ones do
  // nothing. The event is thus logged once.
  if (!std::exchange(_isClosing, true)) StartRoutine(Close());
}

Routine PurchaseSuccessDialog::Close() {
  animator->SetBool("IsOpen", false);
  co_await Seconds(kClosing);
  // The data of a paid purchase is still there, because it is cleared when the purchase ends, and
  // that waits for this dialog to go.
  const auto& purchases = FindService<IVSLPurchaseService>();
  const auto data = purchases ? purchases->CurrentAfterPurchaseData : nullptr;
  AnalyticsManager::Parameters told;
  if (data) told[VSLDataKey::trigger] = Boxed(EnumName(data->Trigger));
  AnalyticsManager::LogEvent(VSLEventNames::purchase_animation_shown, told);
  CloseNow();
}

// ---- One after the other

namespace {

// No thanks are shown over the sign-in or a screen that is still coming.
bool CanBeThanked() {
  const auto type = Hud().curScreenType;
  const auto screen = Hud().CurrentScreen();
  return screen && screen->IsReady() && (type == VSLScreensEnum::LOBBY || type == VSLScreensEnum::GAME);
}

// Returns whether the player closed the dialog himself: another screen or a log-out takes it away too.
Task<bool> ShowThanks(PurchaseDataReponse::PurchaseData purchase) {
  // The wait has a limit, so a bundle that doesn't arrive can't hold up the queue for good.
  co_await DownloadManager::Instance()->WaitForAssetBundle(kBundle, kPatience);
  const Ref dialog(DialogsManager::Instance()->ShowDialog(VSLDialogsEnum::purchase_thanks, purchase));
  if (!dialog) co_return true;  // what he paid for is his without it
  // Shared with the callback, which sets it when the dialog reports its closing. If the dialog
  // vanishes without that, it stays false.
  const auto isRead = std::make_shared<bool>(false);
  const auto closing = dialog->OnDialogClosed.Add([isRead](VSLBaseDialog*) { *isRead = true; });
  while (dialog && dialog->GetNode().IsActive()) co_await NextFrame();
  if (dialog) dialog->OnDialogClosed.Remove(closing);
  co_return *isRead;
}

Task<> LetRewardsFly(std::vector<VSLItemBaseData> rewards) {
  // Shared, because the flight may land after the time limit, when this coroutine has already
  // ended.
  const auto hasLanded = std::make_shared<bool>(false);
  Hud().AnimateCurrencyRewards(rewards, [hasLanded] { *hasLanded = true; });
  // A flight that ends with its screen never lands, so the wait has a limit.
  for (const double end = Clock::Time() + kLongestFlight; !*hasLanded && Clock::Time() < end;) co_await NextFrame();
  constexpr VSLItemType packs[]{VSLItemType::AlbumPack};
  const auto won = VSLItemBaseDataExtensions::FilteredItemsByType(rewards, packs);
  // Album packs are reported as claimed only after the flight or its time limit.
  if (!won.empty()) GetService<IVSLItemsService>()->RewardsClaimed(won);
}

}  // namespace

void PurchaseSuccessController::ShowPurchaseSuccessDialog(const Purchase& purchase, Ended ended) {
  // The rewards are held back from the labels right away, not when their turn comes, so the
  // counters don't give them away while other thanks are open.
  _queue.push_back({purchase, std::move(ended), Models().PlayerId(), Hud().HoldBack(purchase.rewards)});
  // The entry being served stays in the queue until it is finished. A size of 1 therefore means
  // that no run is under way, while at 2 the present run will get to the new entry.
  if (_queue.size() == 1) ThankForAll();
}

Task<> PurchaseSuccessController::ThankForAll() {
  // Tells after a wait whether the controller still exists. Its members mustn't be touched before
  // that is checked.
  const auto alive = std::weak_ptr(_alive);
  while (!_queue.empty()) {
    auto thanks = std::move(_queue.front());
    const auto isHere = [player = thanks.player] { return Models().PlayerId() == player; };
    while (isHere() && !CanBeThanked()) co_await NextFrame();
    bool isRead = false;
    if (isHere()) {
      isRead = co_await ShowThanks(thanks.purchase);
    }
    if (alive.expired()) co_return;
    if (isHere()) {
      // The flight begins before the hold is released, so the counters don't jump ahead of it.
      // `ended` is called while the rewards still fly, and the next thanks wait until they are
      // done.
      const auto flying = LetRewardsFly(thanks.purchase.rewards);
      thanks.rewards.reset();
      thanks.ended(isRead);
      co_await flying;
      if (alive.expired()) co_return;
    } else {
      // The purchase has to end even if its player has left, as somebody may be waiting for the
      // outcome.
      thanks.ended(false);
    }
    _queue.pop_front();
  }
}

}  // namespace Vostrel
