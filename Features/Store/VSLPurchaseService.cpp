/*
 * Takes a purchase from the click to its confirmation by way of the platform's store.
 * BuyConsumable saves the payload under the product's id before it asks for money; OnPaid hands
 * the product and payload to the OnVerifyProduct listeners, and ConsumeProductById confirms the
 * purchase and drops the payload. Refuse and OnFailed report what didn't work. Since payloads lie
 * in Preferences, they outlast a restart, and VerifyOpenPurchases can offer paid but unconfirmed
 * products to the listeners again.
 */
#include "Features/Store/VSLPurchaseService.h"

#include "Core/Base/VSLLogger.h"
#include "Core/Data/VSLJsonParsers.h"
#include "Core/Events/VSLPurchaseEvents.h"
#include "Core/Helpers/Strings.h"
#include "Engine/Data/Format.h"
#include "Engine/Data/Preferences.h"
#include "Engine/Kits/Kits.h"

namespace Vostrel {

// What is bought with a product, for as long as the purchase is open.
struct VSLPendingPurchaseData {
  std::string Key, Payload;
  static void Describe(Description<VSLPendingPurchaseData>& d);
};
FIELDS(VSLPendingPurchaseData, &T::Key, &T::Payload)

namespace {

using Payloads = std::vector<VSLPendingPurchaseData>;

const std::string kPayloads = "initialized_purchases", kLastSource = "last_purchase_source";
const std::string kEnvironment = "dravik-prod";
// Seconds between two rounds of VerifyOpenPurchases.
constexpr double kCheck = 5;
constexpr std::string_view kOwnPrices[] = {"USD", "ILS", "EUR", "GBP", "AUD"};  // whose texts are short enough

Payloads ReadPayloads() {
  Payloads payloads;
  const auto text = Preferences::GetString(kPayloads);
  if (!text.empty()) Guarded([&] { VSLJsonParsers::Default().Read(text, payloads); });
  return payloads;
}

void Write(const Payloads& payloads) {
  Preferences::SetString(kPayloads, VSLJsonParsers::Default().Text(payloads));
  Preferences::Save();  // the money may be gone by the next frame
}

void DropPayload(const std::string& id) {
  auto payloads = ReadPayloads();
  const auto found = std::ranges::find(payloads, id, &VSLPendingPurchaseData::Key);
  // Nothing is written for an id without an entry.
  if (found == payloads.end()) return;
  payloads.erase(found);
  Write(payloads);
}

}  // namespace

void VSLPurchaseService::Describe(Description<VSLPurchaseService>& d) {
  d.Base<VSLBaseService>().Implements<IVSLPurchaseService>().Injected<&VSLPurchaseService::_eventsService>();
}

void VSLPurchaseService::Start() {
  Kits::Store().purchased.AddOnce(this, &VSLPurchaseService::OnPaid);
  Kits::Store().failed.AddOnce(this, &VSLPurchaseService::OnFailed);
  OnInitComplete();
}

// ---- The store

bool VSLPurchaseService::IsStoreControllerInitialized() const { return Kits::Store().IsInitialized(); }

void VSLPurchaseService::SetStoreConfig(const std::vector<std::string>& productIds) {
  // The first successful setup counts; product ids that come later are ignored.
  if (IsStoreControllerInitialized()) return;
  if (productIds.empty()) return VSLLogger::LogError("[HTTPRequest return empty store 'productIds']");
  // The answer may come after the service is gone, so the callback holds a Ref and tests it. After
  // an error _ready isn't raised.
  Kits::Store().Initialize(kEnvironment, productIds, [self = Ref(this)](const std::string& error) {
    if (!error.empty()) return VSLLogger::LogException("The store can't be used: " + error);
    if (self) self->_ready.SafeInvoke();
  });
}

std::string VSLPurchaseService::GetOfferPrice(const std::string& sku, float alternativePrice) const {
  const auto* product = Trimmed(sku).empty() || !IsStoreControllerInitialized() ? nullptr : Kits::Store().Find(sku);
  const bool isOwn = product && std::ranges::count(kOwnPrices, product->currency) > 0;
  // A product priced in EUR shows the store's own text. One in a currency outside the list, an
  // unknown sku or a store that isn't ready shows the alternative price with a dollar sign.
  return isOwn ? product->priceText : Format("${0}", alternativePrice);
}

// ---- Buying

void VSLPurchaseService::BuyConsumable(const std::string& sku, const std::string& payload,
                                       std::shared_ptr<const VSLAfterPurchaseData> data) {
  if (data) {
    // The source has to be read before the pointer is moved from. Without data, the earlier
    // CurrentAfterPurchaseData stays.
    Preferences::SetString(kLastSource, EnumName(data->Source));
    CurrentAfterPurchaseData = std::move(data);
  }
  // Both refusals come after the data is set, so that the failure event can name its source, and
  // before a payload is saved, so that none is left over.
  if (!IsStoreControllerInitialized()) return Refuse("UnInitialzied Purchaser");
  const auto* product = Kits::Store().Find(sku);
  if (!product || !product->available) return Refuse("Null Product");
  VSLLogger::Log("Buying " + sku);
  // Set before the store is asked, since OnPaid or OnFailed clears it. Until then
  // VerifyOpenPurchases leaves the open purchases alone.
  PurchasingInProcess = true;
  auto payloads = ReadPayloads();
  payloads.push_back({product->id, payload});
  // Must come before Buy: if the game ends while the player pays, the receipt can still be matched
  // with its payload at the next start.
  Write(payloads);
  OnPurchaseStarted.SafeInvoke(*product, payload);
  Kits::Store().Buy(product->id);
}

void VSLPurchaseService::Refuse(const std::string& text) {
  VSLLogger::LogError("Nothing can be bought: " + text);
  OnNativePurchaseFailed.SafeInvoke(nullptr, PurchaseFailureReason::Unknown, text);
  // TellFailed reads CurrentAfterPurchaseData, so the reset has to wait until after it.
  TellFailed();
  CurrentAfterPurchaseData.reset();
}

void VSLPurchaseService::OnPaid(const StoreProduct& product) {
  VSLLogger::Log(Format("Paid: {0}, with a receipt of {1} characters", product.id, product.receipt.size()));
  PurchasingInProcess = false;
  // The payload isn't dropped here but when the purchase is consumed, so a verification that fails
  // can be repeated with it.
  OnVerifyProduct.SafeInvoke(product, GetInitializedPurchaseData(product.id));
}

void VSLPurchaseService::OnFailed(const StoreProduct& product, const StoreFailure& failure) {
  VSLLogger::Log(Format("Not bought: {0}, {1} {2}", product.id, EnumName(failure.reason), failure.message));
  PurchasingInProcess = false;
  OnNativePurchaseFailed.SafeInvoke(&product, failure.reason, "");
  TellFailed();
  // These two may still be paid.
  if (failure.reason == PurchaseFailureReason::DuplicateTransaction) return;
  // A duplicate has already returned with payload and data kept. A pending purchase keeps its
  // payload for a later OnPaid but loses the data; any other failure loses both.
  if (failure.reason != PurchaseFailureReason::ExistingPurchasePending) DropPayload(product.id);
  CurrentAfterPurchaseData.reset();
}

void VSLPurchaseService::TellFailed() {
  const auto& data = CurrentAfterPurchaseData;
  if (data) _eventsService->InvokeVSLEvent(VSLOnPurchaseFailedEvent(data->Source, data->Trigger));
}

// ---- After it

bool VSLPurchaseService::ConsumeProductById(const std::string& id) {
  // On false the payload stays saved, and the caller can try again later.
  if (!IsStoreControllerInitialized() || !Kits::Store().Find(id)) {
    VSLLogger::Log("The store has no purchase of " + id);
    return false;
  }
  // Confirmed first: if the game ends between the two steps, a spare payload is left, and not an
  // open purchase without its payload.
  Kits::Store().Confirm(id);
  DropPayload(id);
  return true;
}

// The latest of several.
std::string VSLPurchaseService::GetInitializedPurchaseData(const std::string& id) const {
  const auto payloads = ReadPayloads();
  // Searched from the end: with p1 and later p3 saved for one id, p3 is returned. An id without an
  // entry gives an empty text.
  const auto found = std::find_if(payloads.rbegin(), payloads.rend(), [&](const auto& one) { return one.Key == id; });
  return found == payloads.rend() ? "" : found->Payload;
}

void VSLPurchaseService::RestoreNonConsumedPurchases() {
  // The flag lets the loop start once, however often this is called.
  if (!std::exchange(_isRestoring, true)) VerifyOpenPurchases();
}

// One at a time. Who asks the server passes over those that he is asking for, or that it has refused.
Task<> VSLPurchaseService::VerifyOpenPurchases() {
  const Ref self(this);
  // The first round runs at once. The wait is the loop's step, so continue passes through it too,
  // and self is tested after each wait in case the service has gone.
  for (std::size_t next = 0; self; co_await Seconds(kCheck)) {
    std::vector<StoreProduct> open;
    for (const auto& product : Kits::Store().Products()) {
      // Copies, so that the product stays valid while a listener confirms it. A receipt marks what
      // was paid and not yet consumed.
      if (!product.receipt.empty()) open.push_back(product);
    }
    if (open.empty() || PurchasingInProcess) continue;
    // Takes turns, so that one purchase that keeps failing doesn't block the rest: with three
    // open, the rounds take 0, 1, 2, then 0 again. The list is rebuilt each round, hence the
    // remainder by its present size.
    const auto& product = open[next++ % open.size()];
    OnVerifyProduct.SafeInvoke(product, GetInitializedPurchaseData(product.id));
  }
}

}  // namespace Vostrel
