// Ready-made alerts, and what has to wait for the store.

#include <unicode/unistr.h>

#include "App/AppManager.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Dialogs/ErrorNotice.h"
#include "App/Language/LanguagesManager.h"
#include "App/Session/VSLRebuyItemData.h"
#include "Core/Events/VSLAlertEvents.h"

namespace Vostrel {
namespace {

// ICU changes case over the whole of Unicode, not just ASCII, so the result can be longer than the
// input: "ß" becomes "SS".
std::string ToUpper(const std::string& text) {
  std::string upper;
  return icu::UnicodeString::fromUTF8(text).toUpper().toUTF8String(upper);
}

// Two reasons have fixed English texts and the others are looked up in the player's language.
// Unknown, like a value outside the enum, leaves the switch and gets the general text below it.
std::string MessageFor(PurchaseFailureReason reason) {
  using enum PurchaseFailureReason;
  using enum LocalizationEnum;
  switch (reason) {
    case PurchasingUnavailable: return "There is an issue with the purchase,\r\nfor additional information please contact support";
    case UserCancelled:
      return "You've canceled your purchase. For additional purchasing issues, please contact support. Open Profile > "
             "Settings > Contact Us";
    case ExistingPurchasePending: return LanguagesManager::GetText(DIALOG_PURCHASE_FAILED_SUBTITLE_EXISTING_PURCHASE_PENDING);
    case ProductUnavailable: return LanguagesManager::GetText(DIALOG_PURCHASE_FAILED_SUBTITLE_PRODUCT_UNAVAILABLE);
    case SignatureInvalid: return LanguagesManager::GetText(DIALOG_PURCHASE_FAILED_SUBTITLE_SIGNATURE_INVALID);
    case PaymentDeclined: return LanguagesManager::GetText(DIALOG_PURCHASE_FAILED_SUBTITLE_PAYMENT_DECLINE);
    case DuplicateTransaction: return LanguagesManager::GetText(DIALOG_PURCHASE_FAILED_SUBTITLE_DUPLICATE_TRANSACTION);
    case Unknown: break;
  }
  return LanguagesManager::GetText(DIALOG_PURCHASE_FAILED_SUBTITLE_UKNOWN);
}

}  // namespace

void DialogsManager::ShowPurchaseError(PurchaseFailureReason reason) {
  using enum LocalizationEnum;
  const bool isCancelled = reason == PurchaseFailureReason::UserCancelled;
  // For a cancelled purchase the subtitle's text serves as the title, in capitals, as the message
  // already comes from MessageFor.
  auto title = LanguagesManager::GetText(isCancelled ? DIALOG_PURCHASE_FAILED_SUBTITLE_USER_CANCELED : DIALOG_PURCHASE_FAILED_TITLE);
  if (isCancelled) title = ToUpper(title);
  if (reason == PurchaseFailureReason::ExistingPurchasePending) title = "Not paid yet";  // the pending payment may still go through
  ShowError({MessageFor(reason), title});
}

void DialogsManager::ShowAppExit() {
  using enum LocalizationEnum;
  const VSLAlertTextData texts{LanguagesManager::GetText(DIALOG_EXIT_GAME_TITLE), LanguagesManager::GetText(DIALOG_EXIT_GAME_SUBTITLE),
                               LanguagesManager::GetText(DIALOG_EXIT_GAME_BUTTON_CLOSE),
                               LanguagesManager::GetText(DIALOG_EXIT_GAME_BUTTON_OK)};
  // Nothing quits here: AppManager::Quit only travels with the event as a callback.
  _eventsService->InvokeVSLEvent(VSLOnAlertEvent(texts, VSLAlertPopupType::Generic, {}, &AppManager::Quit));
}

// A ready store runs the callback before this returns. A service that isn't ready keeps it for
// OnStoreReady. Without a service the callback is dropped, and the alert is all that can happen.
void DialogsManager::ShowDialogAfterPurchaseManagerInitialized(Object& subscriber, Callback<> cb, bool showErrorDialog) {
  if (_purchaseService && _purchaseService->IsStoreControllerInitialized()) return cb.SafeInvoke();
  if (_purchaseService) {
    _purchaseService->OnStoreControllerInitialized().AddOnce(this, &DialogsManager::OnStoreReady);
    // The subscriber's id is the key, so a second call by the same subscriber replaces its waiting
    // callback.
    _purchasingInitCallbacks.insert_or_assign(subscriber.InstanceId(), std::move(cb));
  }
  // This silences the alert only; a callback stored above still waits.
  if (!showErrorDialog) return;
  _eventsService->InvokeVSLEvent(VSLOnAlertEvent({.TitleText = "Store Not Available",
                                                  .MessageText = "Make sure your device is signed in to your Google/Apple account.",
                                                  .CloseButtonText = "OK"}));
}

void DialogsManager::ShowNoChipsDialog(const VSLTableData& tableData, VSLDialogPurchaseType dialogAction, VSLPurchaseTrigger trigger) {
  const VSLRebuyItemData rebuy{dialogAction, tableData, trigger};
  // The manager itself is the subscriber, so of several offers asked for before the store is ready
  // only the last one opens. The lambda holds its own copy of `rebuy`, as it may run long after
  // this call has returned.
  ShowDialogAfterPurchaseManagerInitialized(*this, [rebuy] { AppManager::Instance()->OpenPurchaseRebuy(rebuy); });
}

void DialogsManager::OnStoreReady() {
  _purchaseService->OnStoreControllerInitialized().Remove(this, &DialogsManager::OnStoreReady);
  // The map is emptied before the first call, so a callback that registers again writes to the
  // fresh map and not to the one being walked through.
  for (const auto& [subscriber, callback] : std::exchange(_purchasingInitCallbacks, {})) callback.SafeInvoke();
}

}  // namespace Vostrel
