/*
 * Takes paid receipts from the app store to the game server and hands the verdict on through
 * callbacks. Listen connects it to the purchase service. SendVerifyPurchase then queues receipts
 * in `_waiting`, and one run of VerifyAll works them off in order, asking again when no fitting
 * answer comes. Receipts in `_refused` aren't sent again until BuyConsumable starts a new attempt.
 * Claimed free offers just pass through, from the server's push to OnConsumedFreeOffer.
 */
#include "App/Purchases/PurchaseVerification.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/AppManager.h"
#include "App/AtStart.h"
#include "App/Screens/HUDManager.h"
#include "App/Server/GameRequests.h"
#include "App/Session/ModelsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Economy/VSLOfferPurchaseData.h"
#include "Core/Economy/VSLPricingService.h"
#include "Core/Helpers/Platform.h"
#include "Core/Server/ServerCommunicationService.h"
#include "Core/Server/ServerPush.h"
#include "Core/Server/VSLSocketIOHandler.h"
#include "Core/Services/VSLServiceLocator.h"

namespace Vostrel {

void PurchaseVerification::Describe(Description<PurchaseVerification>& d) { d.Plain(); }

namespace {

// Counts the first try too, so a receipt is sent at most four times before it is given up as
// unanswered.
constexpr int MaxAttempts = 4;

// Gives nothing for an empty or unreadable payload. Callers have to cope with that, since a paid
// receipt is verified even without its offer.
std::optional<VSLOfferPurchaseData> ReadOffer(const StoreProduct& product, const std::string& payload) {
  std::optional<VSLOfferPurchaseData> offer;
  if (!payload.empty()) Guarded([&] { offer = FieldNameJson().Read<VSLOfferPurchaseData>(payload); });
  if (!offer) {
    VSLLogger::Log("Bad payload data for sku: " + product.id + ". Sending Verify purcahse without it");
  }
  return offer;
}

// A late answer may be about the purchase before. A refusal names no product, and counts for this one.
bool IsAbout(const PurchaseDataReponse& response, const StoreProduct& product) {
  const auto& id = response.purchase_data ? response.purchase_data->productId : std::string();
  return id.empty() || id == product.id || id == product.storeId;
}

}  // namespace

// Has to run before receipts are handled, as IsBuyerHere and SendPurchaseStarted use `_purchases`
// without asking whether it is set.
void PurchaseVerification::Listen(IVSLPurchaseService& purchases) {
  _purchases = &purchases;
  purchases.OnPurchaseStarted.Add(this, &PurchaseVerification::SendPurchaseStarted);
  purchases.OnVerifyProduct.Add(this, &PurchaseVerification::SendVerifyPurchase);
}

void PurchaseVerification::BuyConsumable(const std::string& sku, const std::string& payload, const VSLAfterPurchaseData& data) {
  _refused.clear();  // a new attempt asks for refused receipts again
  // The loader outlives this call. VerifyAll takes it away once a receipt has been answered or
  // given up.
  if (!data.HasOwnLoader) _loading.emplace(data.Source == VSLPurchaseSource::store ? VSLLoaderType::zarovare : VSLLoaderType::old);
  if (_purchases) _purchases->BuyConsumable(sku, payload, std::make_shared<VSLAfterPurchaseData>(data));
}

void PurchaseVerification::SendPurchaseStarted(const StoreProduct& product, const std::string& payload) {
  AppManager::Instance()->Send(VSLNetworkEnum::PURCHASE_STARTED);
  const auto offer = ReadOffer(product, payload);
  // The server has been told of the start in either case. The event is left out if the offer can't
  // be read or no purchase is current.
  if (!offer || !_purchases->CurrentAfterPurchaseData) return;
  AnalyticsManager::Parameters parameters{{VSLDataKey::cashier_id, offer->CashierId},
                                          {VSLDataKey::offer_id, offer->OfferId},
                                          {VSLDataKey::product_id, Boxed(product.storeId)},
                                          {VSLDataKey::iso_code, Boxed(product.currency)},
                                          {VSLDataKey::name, Boxed(product.title)},
                                          {VSLDataKey::source, NameUnlessNone(offer->Source)},
                                          {VSLDataKey::trigger, NameUnlessNone(offer->Trigger)}};
  if (const auto& session = Models().tableSessionId; session != "none") {
    parameters[VSLDataKey::table_session_id] = Boxed(session);
  }
  VSLPricingOfferData sold;
  if (VSLPricingService::Instance()->TryGetStoreOfferData(offer->CashierId, offer->OfferId, sold)) {
    parameters[VSLDataKey::purchased] = Boxed(FieldNameJson().Text(sold.currencies));
  }
  AnalyticsManager::LogEvent(VSLEventNames::purchase_initiated, parameters);
}

// Needs somebody to be signed in. With player "8", a payload of buyer "7" is turned down, while
// one of buyer "8", one without a buyer and an unreadable one are accepted.
bool PurchaseVerification::IsBuyerHere(const StoreProduct& product) const {
  const auto player = Models().PlayerId();
  const auto offer = ReadOffer(product, _purchases->GetInitializedPurchaseData(product.id));
  return !player.empty() && (!offer || offer->Buyer.empty() || offer->Buyer == player);
}

void PurchaseVerification::SendVerifyPurchase(const StoreProduct& product, const std::string& payload) {
  // A receipt of somebody else isn't sent, or its goods could go to the wrong player. It stays
  // unconsumed.
  if (!IsBuyerHere(product)) return OnUnanswered.SafeInvoke(product);
  const auto isSame = [&](const Purchase& one) { return one.product.receipt == product.receipt; };
  // The same receipt may be reported more than once. It is dropped if it is waiting, being
  // verified or already refused.
  if (_refused.contains(product.receipt) || std::ranges::any_of(_waiting, isSame)) return;
  _waiting.push_back({product, payload});
  // A run that is under way finds the new entry by itself, so a second one would only send
  // receipts twice.
  if (!_isVerifying) VerifyAll();
}

// The entry stays at the front while it is verified, so that SendVerifyPurchase recognises its
// receipt. It is looked up anew after each wait, since additions to the queue may move it.
Task<> PurchaseVerification::VerifyAll() {
  _isVerifying = true;
  while (!_waiting.empty()) {
    std::optional<PurchaseDataReponse> response;
    for (int attempt = 0; attempt < MaxAttempts && !response; ++attempt) {
      if (attempt > 0) co_await NextFrame();  // a log-out ends what waits before it forgets the player
      co_await Connected();
      // The player may have changed during the waits. Leaving the loop without a response ends the
      // receipt as unanswered.
      if (!IsBuyerHere(_waiting.front().product)) break;
      response = co_await Verify(_waiting.front());
      // An answer about another product is thrown away and costs an attempt, like no answer at
      // all.
      if (response && !IsAbout(*response, _waiting.front().product)) response.reset();
    }
    const auto product = _waiting.front().product;
    // Removed before the callbacks run, so a listener that sends this receipt again isn't turned
    // away as a duplicate.
    _waiting.pop_front();
    _loading.reset();
    if (!response) {
      OnUnanswered.SafeInvoke(product);
      continue;
    }
    // Noted before the callback. Refusals go out through OnVerifiedPurchase as well, and the
    // listener has to tell them apart.
    if (response->IsError() || !response->purchase_data) _refused.insert(product.receipt);
    OnVerifiedPurchase.SafeInvoke(product, *response);
  }
  // Nothing is awaited between the last look at the queue and this line, so no receipt can slip in
  // unnoticed.
  _isVerifying = false;
}

// Turns the two callbacks of a message into one awaited result, where an error becomes an empty
// one that VerifyAll counts as a failed attempt. The purchase is a copy, as the queue may change
// meanwhile.
Task<std::optional<PurchaseDataReponse>> PurchaseVerification::Verify(Purchase purchase) {
  const TaskSource<std::optional<PurchaseDataReponse>> answer;
  const auto message = std::make_shared<VSLServerMessage<PurchaseDataReponse>>(
      "verify_purchase_v2", [answer](const PurchaseDataReponse& response) { answer.Complete(response); },
      [answer](const VSLServerMessageError&) { answer.Complete(std::nullopt); });
  message->AddParameter("installID", Boxed(Models().GetInstallID()));
  message->AddParameter("table_id", Models().curTableId);
  if (Models().playerModel) message->AddParameter("level", Models().playerModel->playerLevel);
  message->AddParameter("receipt", Boxed(purchase.product.receipt));
  message->AddParameter("externalId", Boxed(purchase.product.id));
  if (const auto offer = ReadOffer(purchase.product, purchase.payload)) {
    message->AddParameter("cashier_id", offer->CashierId);
    message->AddParameter("banner_id", offer->BannerId);
    message->AddParameter("offer_id", offer->OfferId);
    std::string segments;
    // Joins the ids with commas: 3 and 5 become "3,5". Without ids, the type isn't sent either.
    for (const auto id : offer->Segments.ids) segments += (segments.empty() ? "" : ",") + std::to_string(id);
    if (!segments.empty()) {
      message->AddParameter("segment_ids", Boxed(segments));
      message->AddParameter("segment_type", Boxed(offer->Segments.type));
    }
    message->AddParameter("purchase_source", Boxed(EnumName(offer->Source)));
    message->AddParameter("trigger", Boxed(EnumName(offer->Trigger)));
  }
  // Whatever isn't Android is verified as a purchase from Apple's store.
  message->AddParameter("platform", VSLGeneralUtils::GetPlatformName() == "Android" ? "google" : "apple");
  ServerCommunicationService::Instance()->SendMessage(message, true);
  co_return co_await answer.Get();
}

namespace {

// The loader goes first, as listeners may open a dialog at once.
void OnClaimedFreeOffer(const ConsumedFreeOfferResponse& response) {
  Hud().ClearLoader();
  PurchaseVerification::Instance()->OnConsumedFreeOffer.SafeInvoke(response);
}

const GameRequests requests{{VSLNetworkEnum::PURCHASE_STARTED, {"purchase_started"}}};
// The name has to match the request in PurchaseResponseManager::Claim, whose reply is handled here
// and not there.
const ServerPushes pushes{{"claim_free_offer", Push<OnClaimedFreeOffer>}};

const AtStart start{[] {
  if (const auto purchases = FindService<IVSLPurchaseService>()) PurchaseVerification::Instance()->Listen(*purchases);
}};

}  // namespace
}  // namespace Vostrel
