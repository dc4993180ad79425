#include "Features/Offers/OutOfCurrencyService.h"

#include "App/AppManager.h"
#include "App/AtStart.h"
#include "App/Dialogs/ErrorNotice.h"
#include "App/Purchases/FreeOffers.h"
#include "App/Session/ModelsManager.h"
#include "App/TopBar/VSLTopBarPopups.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Economy/VSLPricingData.h"
#include "Core/Server/ServerCommunicationService.h"
#include "Features/Store/StoreManager.h"
#include "Features/Table/TableConnection.h"

namespace Vostrel {
namespace {

struct OutOfCurrencyResponse : VSLBaseResponse {
  std::optional<VSLCashierData> cashier;
  std::string offer_type;
  std::int64_t value = 0;
  static void Describe(Description<OutOfCurrencyResponse>& d);
};

FIELDS_OF(VSLBaseResponse, OutOfCurrencyResponse, &T::cashier, &T::offer_type, &T::value)

// In place of an offer that didn't come. If the store can't open either, a player without chips leaves the table, and
// so he does if he has closed the store with nothing: that asks for an offer again.
void OpenStore(const VSLRebuyItemData& rebuy, bool hasSeenStore) {
  if (!AppManager::Instance()->loggedIn) return;
  auto purchase = PurchaseFor(rebuy);
  purchase.Source = VSLPurchaseSource::store;
  // The store is tried only if it hasn't stood in already. When ShowDialog returns false, the
  // notice below follows as well.
  if (!hasSeenStore && StoreManager::Instance()->ShowDialog(purchase)) return;
  Callback<> leave;
  // For a player who needn't buy to stay the callback remains empty, and closing the notice does
  // nothing more.
  if (MustBuyToStay(rebuy)) leave.Add([] { TableConnection::Instance()->Leave(); });
  ShowError({.message = "There is no offer for you right now. Please come back later!", .title = "You are out of chips", .closed = leave});
}

Task<Answer<OutOfCurrencyResponse>> AskForOffer(VSLCurrency currency, VSLPurchaseTrigger trigger, std::int32_t tableId) {
  const Boxed type(static_cast<std::int32_t>(currency)), name(EnumName(trigger));
  const std::string event = "out_of_currency";
  // Zero means no table, and then the field is left out instead of being sent as 0.
  if (tableId == 0) return Ask<OutOfCurrencyResponse>(event, {{"type", type}, {"trigger", name}});
  return Ask<OutOfCurrencyResponse>(event, {{"type", type}, {"trigger", name}, {"table_id", tableId}});
}

bool HasSomething(const VSLPurchaseOfferResponseData& data) {
  const auto& offers = data.CashierData.offers;
  // Only the first offer and its first currency are checked, as these are what OutOfTokensDialog
  // shows. It reads them with front(), so both lists must have an entry.
  const bool isGood = !offers.empty() && !offers.front().currencies.empty() && offers.front().currencies.front().value > 0;
  if (offers.empty()) VSLLogger::LogException("VSLPurchaseOfferResponseData missing offers");
  else if (!isGood) VSLLogger::LogException("VSLPurchaseOfferResponseData missing currency in offer");
  return isGood;
}

}  // namespace

void OutOfCurrencyService::Describe(Description<OutOfCurrencyService>& d) {
  d.Implements<IVSLOutOfCurrencyService>().Injected<&OutOfCurrencyService::_popupService>();
}

Task<OutOfCurrencyService::Offer> OutOfCurrencyService::GetOfferDataAsync(VSLCurrency currency, VSLPurchaseTrigger trigger,
                                                                          std::int32_t tableId) {
  const Loading loading;
  const auto answer = co_await AskForOffer(currency, trigger, tableId);
  if (answer && answer->cashier) {
    co_return VSLPurchaseOfferResponseData{*answer->cashier, answer->offer_type, answer->value, trigger};
  }
  // A reply without a cashier is logged here too. When there is no reply at all, the function just
  // returns no offer.
  if (answer.reply) VSLLogger::LogException("OutOfCurrencyService: GetOfferDataAsync: error: " + answer.error.Message);
  co_return std::nullopt;
}

Task<OfferEnd> OutOfCurrencyService::Show(std::shared_ptr<VSLOutOfCurrencyPopupData> popup) {
  popup->DisplayPriority = _popupService->GetCategoryPriority(VSLPopupPriorityCategory::OutOfCurrency);
  // The ending is taken before the popup is given away. The exchange matters: a pointer kept in
  // this coroutine would hold the request during the wait, its destructor couldn't run, and a
  // declined offer would never end.
  const auto ending = popup->Ended.Get();
  _popupService->AddPopupToDisplayQueue(std::exchange(popup, nullptr));
  co_return co_await ending;
}

// ---- Chips

void OutOfCurrencyService::ShowOutOfCurrecnyOfferDialog(const VSLRebuyItemData& rebuy) {
  // The task covers everything from the question to the server to the popup's end, so a second
  // call is turned away during all of it.
  if (IsOutOfCurrencyDialogShown()) return VSLLogger::Log("OutOfCurrecnyOfferDialog already shown");
  _chips = OfferChips(rebuy);
}

Task<> OutOfCurrencyService::OfferChips(VSLRebuyItemData rebuy) {
  const Ref self(this);
  const auto offer = co_await GetOfferDataAsync(VSLCurrency::chips, rebuy.Trigger, rebuy.tData.tableId);
  auto end = OfferEnd::NotShown;
  if (offer && self) {
    auto popup = std::make_shared<VSLOutOfCurrencyPopupData>();
    popup->PopupID = "out_of_chips";
    popup->PopupAssetName = offer->CashierData.prefab_name;
    popup->BundleVersion = offer->CashierData.bundle_version;
    popup->Texts = {offer->CashierData.title};
    popup->Offer = *offer;
    popup->Rebuy = rebuy;
    // Moved for the same reason: a copy left here would keep the request alive while its end is
    // awaited.
    end = co_await Show(std::move(popup));
  }
  if (!self) co_return;
  const auto table = MustBuyToStay(rebuy) ? Models().curGameId : 0;
  // At table 7 the first missing offer finds 0, stores 7 and opens the store. If the next one is
  // missing there too, it finds 7 and the store is skipped. An offer that was shown sets this back
  // to 0.
  const auto before = std::exchange(_storeShownAt, end == OfferEnd::NotShown ? table : 0);
  if (end == OfferEnd::NotShown) OpenStore(rebuy, table != 0 && table == before);
  else if (table != 0 && end == OfferEnd::Declined && HasChipsFor(rebuy)) TableConnection::Instance()->OfferRebuy();
}

// ---- Tokens and balls

Task<bool> OutOfCurrencyService::ShowOutOfTokensPopup(VSLPurchaseTrigger trigger) {
  return OfferOne(VSLCurrency::elevator_tokens, trigger, "currencies/OOTDialog");
}

Task<bool> OutOfCurrencyService::ShowOutOfBallsPopup(VSLPurchaseTrigger trigger, std::string assetPath) {
  return OfferOne(VSLCurrency::balls, trigger, std::move(assetPath));
}

Task<bool> OutOfCurrencyService::OfferOne(VSLCurrency currency, VSLPurchaseTrigger trigger, std::string assetPath) {
  const Ref self(this);
  const auto offer = co_await GetOfferDataAsync(currency, trigger);
  // No offer, or an empty one, counts as not bought, and no popup is queued.
  if (!self || !offer || !HasSomething(*offer)) co_return false;
  auto popup = std::make_shared<VSLOutOfCurrencyPopupData>();
  popup->PopupID = "out_of_currency";
  popup->PopupAssetName = assetPath;
  popup->Offer = *offer;
  // A type other than "purchase" makes the offer free. With "purchase" the offer's own flag stays
  // as it was.
  popup->Offer.CashierData.offers.front().isFree |= offer->Type != "purchase";
  popup->Rebuy = {.actionType = VSLDialogPurchaseType::ELEVATOR, .tData = {.tableId = -1}, .Trigger = trigger};
  co_return co_await Show(std::move(popup)) == OfferEnd::Bought;
}

namespace {
void OfferTokens(VSLTopBarType) { OutOfCurrencyService::Instance()->ShowOutOfTokensPopup(TriggerHere()); }

const TopBarPopup tokensPopup{"out_of_tokens", &OfferTokens};

const AtStart start{[] { IVSLOutOfCurrencyService::Current = OutOfCurrencyService::Instance().Get(); }};
}  // namespace

}  // namespace Vostrel
