/*
 * Sells products through the app store and keeps, in the device's preferences, the payload that
 * each purchase was started with. BuyConsumable saves the payload and then opens the store; OnPaid
 * and OnFailed trim the saved payloads to those that still belong to an open purchase. A paid
 * product goes out through OnVerifyProduct, and VerifyOpenPurchases sends it out again for as long
 * as it has a receipt. ConsumeProductById ends this by confirming the purchase and dropping its
 * payloads. Nothing can be bought until SetStoreConfig has brought the store up.
 */
#include "App/Purchases/VSLPurchaseService.h"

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
constexpr double kCheck = 5;
constexpr std::string_view kOwnPrices[] = {"USD", "ILS", "EUR", "GBP", "AUD"};  // whose texts are short enough

// Oldest first, since BuyConsumable appends; KeepPayloads and GetInitializedPurchaseData both rely
// on that order.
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

enum class Kept { None, First, Last, AllButLast };

// A product has a second payload while it is bought again before an earlier purchase of it has been granted. Offers of the
// same price share a product.
void KeepPayloads(const std::string& id, Kept kept) {
  auto payloads = ReadPayloads();
  const auto count = std::ranges::count(payloads, id, &VSLPendingPurchaseData::Key);
  std::ptrdiff_t seen = 0;
  // With payloads A and B of one product, count is 2. At A, seen goes from 0 to 1, so A is the
  // first; at B it goes to 2, so B is the last. First keeps A, Last keeps B, AllButLast keeps A
  // and None keeps neither. A single payload is first and last at once: First and Last keep it,
  // AllButLast removes it. Payloads of other products stay untouched.
  std::erase_if(payloads, [&](const VSLPendingPurchaseData& one) {
    if (one.Key != id) return false;
    const bool isFirst = seen++ == 0, isLast = seen == count;
    return !(kept == Kept::First ? isFirst : kept == Kept::Last ? isLast : kept == Kept::AllButLast && !isLast);
  });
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
  // A store that is up already keeps the products it was started with.
  if (IsStoreControllerInitialized()) return;
  if (productIds.empty()) return VSLLogger::LogError("[HTTPRequest return empty store 'productIds']");
  // The answer may come after the service is gone, so self is tested before _ready is raised.
  // After an error _ready stays silent.
  Kits::Store().Initialize(kEnvironment, productIds, [self = Ref(this)](const std::string& error) {
    if (!error.empty()) return VSLLogger::LogException("The store can't be used: " + error);
    if (self) self->_ready.SafeInvoke();
  });
}

std::string VSLPurchaseService::GetOfferPrice(const std::string& sku, float alternativePrice) const {
  // The store's own text is used only for currencies in kOwnPrices. A product priced in JPY, a
  // blank sku or a store that isn't up yet all lead to a dollar sign and alternativePrice.
  const auto* product = Trimmed(sku).empty() || !IsStoreControllerInitialized() ? nullptr : Kits::Store().Find(sku);
  const bool isOwn = product && std::ranges::count(kOwnPrices, product->currency) > 0;
  return isOwn ? product->priceText : Format("${0}", alternativePrice);
}

// ---- Buying

void VSLPurchaseService::BuyConsumable(const std::string& sku, const std::string& payload,
                                       std::shared_ptr<const VSLAfterPurchaseData> data) {
  // Set before the checks below, because Refuse reports a failure with this data's source and
  // trigger.
  if (data) {
    Preferences::SetString(kLastSource, EnumName(data->Source));
    CurrentAfterPurchaseData = std::move(data);
  }
  if (!IsStoreControllerInitialized()) return Refuse("UnInitialzied Purchaser");
  const auto* product = Kits::Store().Find(sku);
  if (!product || !product->available) return Refuse("Null Product");
  VSLLogger::Log("Buying " + sku);
  PurchasingInProcess = true;
  _selling = product->id;
  // Saved before the store is asked, so that a payment that arrives after a restart still finds
  // its payload. It is appended, not replaced, as an earlier purchase of the product may still be
  // open.
  auto payloads = ReadPayloads();
  payloads.push_back({product->id, payload});
  Write(payloads);
  OnPurchaseStarted.SafeInvoke(*product, payload);
  Kits::Store().Buy(product->id);
}

void VSLPurchaseService::Refuse(const std::string& text) {
  VSLLogger::LogError("Nothing can be bought: " + text);
  // The copy matters: a listener may start another purchase at once and put new data in place. The
  // comparison at the end then leaves that new data alone.
  const auto data = CurrentAfterPurchaseData;
  OnNativePurchaseFailed.SafeInvoke(nullptr, PurchaseFailureReason::Unknown, text);
  TellFailed(data);
  if (CurrentAfterPurchaseData == data) CurrentAfterPurchaseData.reset();
}

void VSLPurchaseService::OnPaid(const StoreProduct& product) {
  VSLLogger::Log(Format("Paid: {0}, with a receipt of {1} characters", product.id, product.receipt.size()));
  PurchasingInProcess = false;
  // Only a payment for the product being sold drops the older payloads. One that arrives for
  // another product, or with no sale going on, leaves them as they are.
  if (std::exchange(_selling, {}) == product.id) KeepPayloads(product.id, Kept::Last);
  OnVerifyProduct.SafeInvoke(product, GetInitializedPurchaseData(product.id));
}

void VSLPurchaseService::OnFailed(const StoreProduct& product, const StoreFailure& failure) {
  VSLLogger::Log(Format("Not bought: {0}, {1} {2}", product.id, EnumName(failure.reason), failure.message));
  PurchasingInProcess = false;
  _selling.clear();
  // These two failures mean a purchase that is open already: an earlier one, if there is any, or else this one.
  const bool isDuplicate = failure.reason == PurchaseFailureReason::DuplicateTransaction;
  const bool isOpen = isDuplicate || failure.reason == PurchaseFailureReason::ExistingPurchasePending;
  // If A is an earlier open purchase and B the one just tried, both branches keep A and drop B.
  // They differ when B is alone: an open purchase keeps its payload, a cancelled one loses it.
  KeepPayloads(product.id, isOpen ? Kept::First : Kept::AllButLast);
  const auto data = CurrentAfterPurchaseData;
  OnNativePurchaseFailed.SafeInvoke(&product, failure.reason, "");
  TellFailed(data);
  // After a duplicate the data stays for the purchase that is still open.
  if (!isDuplicate && CurrentAfterPurchaseData == data) CurrentAfterPurchaseData.reset();
}

void VSLPurchaseService::TellFailed(const std::shared_ptr<const VSLAfterPurchaseData>& data) {
  if (data) _eventsService->InvokeVSLEvent(VSLOnPurchaseFailedEvent(data->Source, data->Trigger));
}

// ---- After it

bool VSLPurchaseService::ConsumeProductById(const std::string& id) {
  if (!IsStoreControllerInitialized() || !Kits::Store().Find(id)) {
    VSLLogger::Log("The store has no purchase of " + id);
    return false;
  }
  // Confirmed first: if the app ends between the two steps, a payload is left over, rather than an
  // open purchase without one.
  Kits::Store().Confirm(id);
  KeepPayloads(id, Kept::None);
  return true;
}

// The product's latest payload, if it has several.
std::string VSLPurchaseService::GetInitializedPurchaseData(const std::string& id) const {
  const auto payloads = ReadPayloads();
  const auto found = std::find_if(payloads.rbegin(), payloads.rend(), [&](const auto& one) { return one.Key == id; });
  return found == payloads.rend() ? "" : found->Payload;
}

void VSLPurchaseService::RestoreNonConsumedPurchases() {
  // The flag is never set back, so one loop runs however often this is called.
  if (!std::exchange(_isRestoring, true)) VerifyOpenPurchases();
}

// One purchase at a time. PurchaseVerification skips those that it is asking for already, or that were refused.
Task<> VSLPurchaseService::VerifyOpenPurchases() {
  const Ref self(this);
  // The wait stands in the loop's header, so rounds that end in continue pause as well, and self
  // is tested again after each wait.
  for (std::size_t next = 0; self; co_await Seconds(kCheck)) {
    std::vector<StoreProduct> open;
    for (const auto& product : Kits::Store().Products()) {
      if (!product.receipt.empty()) open.push_back(product);
    }
    if (open.empty() || !_selling.empty()) continue;
    // The counter runs on between rounds: with three open purchases it picks 0, 1, 2, 0. The list
    // holds copies, so a listener that consumes the product doesn't change it underfoot.
    const auto& product = open[next++ % open.size()];
    OnVerifyProduct.SafeInvoke(product, GetInitializedPurchaseData(product.id));
  }
}

}  // namespace Vostrel
