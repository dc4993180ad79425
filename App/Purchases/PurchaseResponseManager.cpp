/*
 * Brings a purchase or a claimed free offer to its end, whichever of app store and game server has
 * the last word. Buy and Claim begin to listen for the end before they ask for anything. The
 * answers arrive through the callbacks that Init hooks up, and DataOf or `_claim` tells which
 * purchase they are about. They leave through OnPurchaseEnded, which clears the purchase service's
 * state and then fires the event that Buy and Claim wait for. Where there are rewards to show,
 * Thank comes in between, so the end waits for the dialog.
 */
#include "App/Purchases/PurchaseResponseManager.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/AppManager.h"
#include "App/AtStart.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Dialogs/ErrorNotice.h"
#include "App/Purchases/AfterPurchases.h"
#include "App/Purchases/PurchaseVerification.h"
#include "App/Screens/HUDManager.h"
#include "App/Session/HelpDesk.h"
#include "App/Session/ModelsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Economy/VSLPricingService.h"
#include "Core/Events/VSLAlertEvents.h"
#include "Core/Events/VSLPlayerEvents.h"
#include "Core/Helpers/Platform.h"
#include "Core/Popups/VSLGenericAlertPopup.h"
#include "Core/Server/ServerCommunicationService.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Data/Preferences.h"

namespace Vostrel {
namespace {

using enum VSLPurchaseStatus;

// Title and mark in one: OnUnanswered shows its notice under this title, and EndPatience finds the
// notice by it.
const std::string kOneMoment = "One moment more";
// Shown when a free offer wasn't given and the answer explains nothing, as with the empty response
// that Claim passes on when no reply came.
const std::string kUntold = "We got no answer. If the gift is yours, your balance shows it in a moment. If not, please try again.";

// The notice that asks for patience goes once the answer is there.
void EndPatience() {
  for (const auto& popup : GetService<IVSLPopupService>()->ActivePopups()) {
    auto* notice = dynamic_cast<VSLGenericAlertPopup*>(popup.Get());
    const auto texts = notice ? std::dynamic_pointer_cast<VSLAlertPopupData>(notice->GetPopupData()) : nullptr;
    // Alerts with another title stay open, and so do popups of other kinds, for which the cast
    // above gives null.
    if (texts && texts->AlertTextData.TitleText == kOneMoment) notice->CloseOnceOpen();
  }
}

// What the events of a purchase have in common. Callers add their own fields to the map they get.
AnalyticsManager::Parameters Told(const VSLAfterPurchaseData& data) {
  return {{VSLDataKey::cashier_id, data.CashierId},
          {VSLDataKey::offer_id, data.OfferId},
          {VSLDataKey::source, NameUnlessNone(data.Source)},
          {VSLDataKey::trigger, NameUnlessNone(data.Trigger)}};
}

// Needs `purchase_data` to be set. OnVerifiedPurchase sends responses without it to OnRefused
// before it comes here.
void TellVerified(const VSLAfterPurchaseData& data, const PurchaseDataReponse& response) {
  const auto& bought = *response.purchase_data;
  auto told = Told(data);
  // A negative TableId stands for no table and is sent as an empty value: 12 becomes "12", -1
  // becomes empty.
  told[VSLDataKey::table_id] = data.TableId < 0 ? Boxed() : Boxed(std::to_string(data.TableId));
  told[VSLDataKey::price] = Boxed(bought.price);
  told[VSLDataKey::iso_code] = "USD";
  // Gives the amount of the first reward of that type, or 0 if there is none. On 0 the callers
  // below leave their fields out.
  const auto amountOf = [&](VSLItemType type) {
    const auto found = std::ranges::find(bought.rewards, type, &VSLItemBaseData::ItemType);
    return found == bought.rewards.end() ? 0 : found->ItemAmount;
  };
  if (const auto chips = amountOf(VSLItemType::Chips)) {
    // The new balance is worked out here, not asked for: with 1000 chips before and 500 bought,
    // the event says 1000, 500 and 1500.
    const auto before = VSLCurrenciesService::Instance()->Balance(VSLCurrency::chips);
    told[VSLDataKey::balance_chips_before] = before;
    told[VSLDataKey::chips] = chips;
    told[VSLDataKey::balance_chips] = before + chips;
  }
  if (const auto spins = amountOf(VSLItemType::Spins)) told[VSLDataKey::spins] = spins;
  VSLPricingOfferData sold;
  // The contents of the offer are told only if the pricing service can still find it by its two
  // ids.
  if (VSLPricingService::Instance()->TryGetStoreOfferData(data.CashierId, data.OfferId, sold)) {
    told[VSLDataKey::purchased] = Boxed(FieldNameJson().Text(sold.currencies));
  }
  AnalyticsManager::LogEvent(VSLEventNames::purchase_verified, told);
  // A buyer without earlier spending is told of twice, with the same parameters, and the general
  // event goes first.
  if (response.previous_ltv <= 0) AnalyticsManager::LogEvent(VSLEventNames::first_purchase, told);
}

}  // namespace

void PurchaseResponseManager::Describe(Description<PurchaseResponseManager>& d) {
  d.Injected<&PurchaseResponseManager::_purchaseService>();
}

// PurchaseVerification reports what the game server said, also about free offers. Failures at the
// app store come straight from the purchase service.
void PurchaseResponseManager::Init() {
  const auto verification = PurchaseVerification::Instance();
  verification->OnVerifiedPurchase.Add(this, &PurchaseResponseManager::OnVerifiedPurchase);
  verification->OnUnanswered.Add(this, &PurchaseResponseManager::OnUnanswered);
  verification->OnConsumedFreeOffer.Add(this, &PurchaseResponseManager::OnConsumedFreeOffer);
  if (!_purchaseService) return;
  _purchaseService->OnNativePurchaseFailed.Add(this, &PurchaseResponseManager::OnNativePurchaseFailed);
}

// The two arguments complete each other. `after` takes the ids from the offer, so that the end can
// be matched to it. The offer takes source, trigger and buyer, because it is written into the
// payload, from which DataOf and IsBuyerHere read them back later.
Task<PurchaseOutcome> PurchaseResponseManager::Buy(VSLOfferPurchaseData offer, VSLAfterPurchaseData after) {
  after.CashierId = offer.CashierId;
  after.OfferId = offer.OfferId;
  after.BannerId = offer.BannerId;
  after.CashierSetKey = offer.CashierSetKey;
  after.Sku = offer.Sku;
  offer.Source = after.Source;
  offer.Trigger = after.Trigger;
  // IsBuyerHere compares this with whoever is signed in, so a receipt isn't verified for another
  // player on the same device.
  offer.Buyer = Models().PlayerId();
  // Comes after the fields are filled, as EndOf takes a copy, and before BuyConsumable, as an end
  // that came during that call would otherwise be missed.
  const auto ending = EndOf(after);
  PurchaseVerification::Instance()->BuyConsumable(offer.Sku, FieldNameJson().Text(offer), after);
  co_return co_await ending;
}

Task<PurchaseOutcome> PurchaseResponseManager::Claim(VSLAfterPurchaseData after) {
  const auto ending = EndOf(after);
  // The server's answer doesn't say who asked, so the claim is kept here until OnConsumedFreeOffer
  // takes it out.
  _claim = after;
  {
    // Lives only in this block. The wait below lasts until the player has closed the thanks, and
    // the loader mustn't cover them.
    const Loading loading;
    // Without a reply an empty response is handed on. It has no cashier, so it counts as not
    // given, and the caller still gets an outcome.
    const auto answer = co_await Ask<ConsumedFreeOfferResponse>("claim_free_offer", {}, FieldNameJson());
    // A reply reaches OnConsumedFreeOffer as a push; only a missing one is handled here.
    if (!answer.reply) Instance()->OnConsumedFreeOffer({});
  }
  co_return co_await ending;
}

// Waits for the first end that is about this purchase and lets the ends of others pass. The
// parameter is a copy, since the coroutine lives on after its caller's arguments have gone.
Task<PurchaseOutcome> PurchaseResponseManager::EndOf(VSLAfterPurchaseData purchase) {
  const TaskSource<PurchaseOutcome> ended;
  const auto onEnded = [ended, purchase](const VSLAfterPurchaseData& data, const PurchaseOutcome& outcome) {
    if (data.IsAbout(purchase)) ended.Complete(outcome);
  };
  const auto listening = PurchaseEndedEvent.Add(onEnded);
  const auto outcome = co_await ended.Get();
  // The event outlives the purchase, so without this a listener would be left behind after each
  // one.
  Instance()->PurchaseEndedEvent.Remove(listening);
  co_return outcome;
}

// False also when no purchase is current, for instance for one that comes back after a restart.
bool PurchaseResponseManager::IsCurrent(const VSLAfterPurchaseData& data) const {
  const auto& current = _purchaseService->CurrentAfterPurchaseData;
  return current && current->IsAbout(data);
}

// Rebuilds the circumstances of a purchase from the payload that was stored for its product.
VSLAfterPurchaseData PurchaseResponseManager::DataOf(const StoreProduct& product) const {
  VSLOfferPurchaseData offer;
  const auto payload = _purchaseService->GetInitializedPurchaseData(product.id);
  // The offer is assigned only when the whole payload could be read. After a failed read it keeps
  // its defaults, and the purchase counts as unknown.
  const bool isKnown = !payload.empty() && Guarded([&] { offer = FieldNameJson().Read<VSLOfferPurchaseData>(payload); });
  VSLAfterPurchaseData data{.Source = offer.Source,
                            .Trigger = offer.Trigger,
                            .CashierId = offer.CashierId,
                            .OfferId = offer.OfferId,
                            .BannerId = offer.BannerId,
                            .CashierSetKey = offer.CashierSetKey,
                            .Sku = product.id};
  if (!isKnown) {
    data.BannerId = -1;
    // The last saved source is the best guess for an unknown purchase. A name that no longer
    // exists becomes `none`.
    data.Source = EnumFrom<VSLPurchaseSource>(Preferences::GetString("last_purchase_source")).value_or(VSLPurchaseSource::none);
  }
  // The live data is preferred for the current purchase, because it also holds what isn't restored
  // above, such as HasOwnThanks, BuyInAction and the table.
  return IsCurrent(data) ? *_purchaseService->CurrentAfterPurchaseData : data;
}

// ---- The game server has answered

void PurchaseResponseManager::OnVerifiedPurchase(const StoreProduct& product, const PurchaseDataReponse& response) {
  EndPatience();
  auto data = DataOf(product);
  // Must come before the product is consumed, so that a refused purchase stays open.
  if (response.IsError() || !response.purchase_data) return OnRefused(data, response);
  const auto& bought = *response.purchase_data;
  // A CashierId of 0 means that the payload told nothing, so the server's own ids fill the gap
  // before the purchase is logged and ended.
  if (data.CashierId == 0) {
    data.CashierId = bought.cashierId;
    data.OfferId = bought.offerId;
  }
  // The purchase is confirmed only now: until it is granted, the app store keeps it for another try.
  const bool wasOpen = _purchaseService->ConsumeProductById(product.id);
  // Asked for before the return below, so the balance is also brought up to date for a receipt
  // that was used before.
  AppManager::Instance()->Send(VSLNetworkEnum::GET_BALANCE);
  // A used receipt is still thanked for if its purchase was open, as the first answer was lost then.
  if (bought.used && !wasOpen && !IsCurrent(data)) return VSLLogger::Log("A purchase was granted before: " + product.id);

  // Set after the check above, so a receipt that was merely seen again doesn't count as a purchase
  // of this session.
  LastPurchaseTimeDuringSession = Clock::Time();
  TellVerified(data, response);
  // A season pass has no rewards that the thanks could show.
  if (data.HasOwnThanks || bought.rewards.empty()) return OnPurchaseEnded(data, {Verified, bought.rewards});
  _purchaseService->PurchasingInProcess = true;  // until the player has been thanked
  Thank(data, bought);
}

void PurchaseResponseManager::Thank(const VSLAfterPurchaseData& data, const PurchaseDataReponse::PurchaseData& bought) {
  // The function is called long after this method has returned, when `bought` may be gone, so it
  // holds copies of the data and the rewards.
  _thanks.ShowPurchaseSuccessDialog(bought, [data, rewards = bought.rewards](bool isRead) {
    auto ended = data;
    // Thanks that another screen took away lead nowhere: the player has left what he was about to do.
    if (!isRead) ended.BuyInAction = VSLDialogPurchaseType::FIND_TABLE;
    // The outcome is Verified whether the thanks were read or not. `isRead` only changes where the
    // player goes next.
    Instance()->OnPurchaseEnded(ended, {Verified, rewards});
  });
}

void PurchaseResponseManager::OnUnanswered(const StoreProduct& product) {
  // Also reached when the receipt belongs to another player. Then neither the balance is asked for
  // nor a notice shown to the one who is here.
  const bool isBuyerHere = PurchaseVerification::Instance()->IsBuyerHere(product);
  if (isBuyerHere) AppManager::Instance()->Send(VSLNetworkEnum::GET_BALANCE);  // only the answer may have been lost
  const auto data = DataOf(product);
  // A purchase that comes back from an earlier run isn't current, so it stays silent here and
  // remains open for another try.
  if (!IsCurrent(data)) return;
  OnPurchaseEnded(data, {Pending});
  if (isBuyerHere) ShowError({"Your payment has arrived. What you bought follows as soon as our server answers.", kOneMoment});
}

// A refused purchase stays open at the app store, and is asked for again when the player tries once more or the game starts anew.
void PurchaseResponseManager::OnRefused(const VSLAfterPurchaseData& data, const PurchaseDataReponse& response) {
  auto told = Told(data);
  told[VSLDataKey::iso_code] = "USD";
  // A response may lack its purchase data without naming an error, and then the message is empty.
  told[VSLDataKey::message] = Boxed(response.error ? response.error->error : "");
  if (const auto& bought = response.purchase_data) {
    told[VSLDataKey::price] = Boxed(bought->price);
    told[VSLDataKey::purchased] = Boxed(FieldNameJson().Text(bought->rewards));
  }
  AnalyticsManager::LogEvent(VSLEventNames::purchase_failed, told);
  AppManager::Instance()->Send(VSLNetworkEnum::GET_BALANCE);  // the server may have failed after it paid
  OnPurchaseEnded(data, {Failed});
  GetService<IVSLEventsService>()->InvokeVSLEvent(
      VSLOnAlertEvent({.TitleText = "Something happened",
                       .MessageText = "We detected something unusual\n \nHold tight, help is on the way!",
                       .NextButtonText = "Contact us!"},
                      VSLAlertPopupType::Error, &ContactHelpDesk));
}

// Called by the server's push, or by Claim with an empty response. If nobody here claimed the
// offer, the end is described by `unasked`, which is built from the response and from where the
// player is now.
void PurchaseResponseManager::OnConsumedFreeOffer(const ConsumedFreeOfferResponse& response) {
  const auto& cashier = response.cashier;
  const bool isInsideGame = Models().isInsideGame;
  const VSLAfterPurchaseData unasked{.Source = VSLPurchaseSource::out_of_currency,
                                     .CashierId = cashier ? cashier->id : 0,
                                     .OfferId = cashier && !cashier->offers.empty() ? cashier->offers.front().id : 0,
                                     .BuyInAction = isInsideGame ? VSLDialogPurchaseType::REBUY : VSLDialogPurchaseType::FIND_TABLE,
                                     .InsideGame = isInsideGame,
                                     .GameId = Models().curGameId,
                                     .TableId = Models().curTableId};
  // Emptying `_claim` at once means that a second answer isn't taken for the same claim, but is
  // treated as unasked.
  const auto data = std::exchange(_claim, std::nullopt).value_or(unasked);
  // The order matters: each check makes the next one possible, and the loop below relies on there
  // being a first offer.
  const bool isGiven =
      !response.IsError() && response.success && cashier && !cashier->offers.empty() && !cashier->offers.front().currencies.empty();
  if (!isGiven) {
    VSLLogger::LogException("Error consuming free OOC offer.");
    AppManager::Instance()->Send(VSLNetworkEnum::GET_BALANCE);  // it may have been given, and only the answer was lost
    OnPurchaseEnded(data, {Failed});
    const bool isExplained = response.error && !response.error->message.empty();
    return ShowError({isExplained ? response.error->message : kUntold});
  }
  PurchaseDataReponse::PurchaseData present{.cashierId = data.CashierId, .offerId = data.OfferId, .price = "free"};
  for (const auto& currency : cashier->offers.front().currencies) {
    // A currency without item data is turned into an item by its number, so both enums must agree
    // on the numbers of the types that are given here.
    present.rewards.push_back(
        currency.ItemBaseData.value_or(VSLItemBaseData{.ItemType = static_cast<VSLItemType>(currency.type), .ItemAmount = currency.value}));
  }
  AppManager::Instance()->Send(VSLNetworkEnum::GET_BALANCE);
  Thank(data, present);
}

// ---- The app store didn't sell it

void PurchaseResponseManager::OnNativePurchaseFailed(const StoreProduct* product, PurchaseFailureReason reason, const std::string& text) {
  const bool isCancelled = reason == PurchaseFailureReason::UserCancelled;
  // This pointer keeps the data alive. OnPurchaseEnded resets the one in the service while it
  // still works with the reference it got.
  const auto data = _purchaseService->CurrentAfterPurchaseData;
  auto told = data ? Told(*data) : AnalyticsManager::Parameters();
  if (product) {
    told[VSLDataKey::product_id] = Boxed(product->storeId);
    told[VSLDataKey::price] = Boxed(product->price);
    told[VSLDataKey::iso_code] = Boxed(product->currency);
    told[VSLDataKey::name] = Boxed(product->title);
  }
  // A cancellation is no error and gets no message. For other reasons without a text, the name of
  // the reason is sent.
  if (!isCancelled) told[VSLDataKey::message] = Boxed(text.empty() ? EnumName(reason) : text);
  AnalyticsManager::LogEvent(isCancelled ? VSLEventNames::purchase_cancelled : VSLEventNames::purchase_failed, told);

  // The product was paid before and never granted, maybe for another offer of the same price.
  const bool isPaid = product && reason == PurchaseFailureReason::DuplicateTransaction;
  // If the receipt belongs to another player, the code goes on below and reports an ordinary
  // failure.
  if (isPaid && PurchaseVerification::Instance()->IsBuyerHere(*product)) {
    // Say the player taps offer 7, but the unpaid-out receipt is for offer 5. Then 7 ends as
    // Failed, so that its Buy returns, and 5 is sent to the server and ends under its own data.
    if (data && !DataOf(*product).IsAbout(*data)) OnPurchaseEnded(*data, {Failed});
    // Set again because OnPurchaseEnded may just have cleared it, while the old receipt is still
    // to be verified.
    _purchaseService->PurchasingInProcess = true;
    return PurchaseVerification::Instance()->SendVerifyPurchase(*product, _purchaseService->GetInitializedPurchaseData(product->id));
  }
  const bool isPending = reason == PurchaseFailureReason::ExistingPurchasePending;
  // Without current data nobody is told of an end, yet the player still sees the error below.
  if (data) OnPurchaseEnded(*data, {isCancelled ? Cancelled : isPending ? Pending : Failed});
  DialogsManager::Instance()->ShowPurchaseError(reason);
}

// ---- The end

void PurchaseResponseManager::OnPurchaseEnded(const VSLAfterPurchaseData& data, const PurchaseOutcome& outcome) {
  // State is cleared before anybody hears of the end, so a listener can start the next purchase
  // without having its data wiped. `data` must not refer to an object that only the service keeps
  // alive, as it is used after the reset.
  _purchaseService->PurchasingInProcess = false;
  // The late end of an older purchase leaves the data of a newer one in place.
  if (IsCurrent(data)) _purchaseService->CurrentAfterPurchaseData.reset();
  Hud().ClearLoader();
  // Guarded, so that a failure on the way onward doesn't keep the event from those who wait in Buy
  // or Claim.
  if (outcome == Verified) Guarded([&] { AfterPurchases::GoOn(data); });
  PurchaseEndedEvent.SafeInvoke(data, outcome);
}

namespace {
// What was paid in an earlier run is looked after as soon as there is a player to grant it to.
void OnLogin(const VSLOnUserLoggedInEvent&) {
  const auto purchases = FindService<IVSLPurchaseService>();
  if (!purchases) return;
  // Waits for the login because IsBuyerHere refuses receipts while no player is known. If the
  // store isn't ready yet, the restoring is put off until it is, and then happens once.
  if (purchases->IsStoreControllerInitialized()) return purchases->RestoreNonConsumedPurchases();
  purchases->OnStoreControllerInitialized().AddOnce(purchases.Get(), &IVSLPurchaseService::RestoreNonConsumedPurchases);
}

// Creates the manager at the start, so that it already listens when an old purchase is answered,
// even if nothing has been sold in this run.
const AtStart purchasesStart{[] {
  PurchaseResponseManager::Instance();
  GetService<IVSLEventsService>()->AddEventListener<VSLOnUserLoggedInEvent>(&OnLogin);
}};
}  // namespace

}  // namespace Vostrel
