#pragma once

#include "Engine/Kits/Kit.h"

namespace Engine {

struct StoreProduct {
  std::string id, storeId, title, priceText, currency;
  double price = 0;
  bool enabled = true, available = true;
  std::string receipt;  // of a purchase that isn't confirmed yet

  static void Describe(Description<StoreProduct>& d);
};

ENUMERATION(PurchaseFailureReason, PurchasingUnavailable, ExistingPurchasePending, ProductUnavailable, SignatureInvalid, UserCancelled,
            PaymentDeclined, DuplicateTransaction, Unknown)

struct StoreFailure {
  PurchaseFailureReason reason = PurchaseFailureReason::Unknown;
  std::string message;
  static void Describe(Description<StoreFailure>& d);
};

// The app store. A paid purchase stays open, also over restarts, until it is confirmed.
class StoreKit : public Kit {
 public:
  StoreKit() : Kit("store") {}

  // The answer is an error text, empty when the store is ready.
  void Initialize(const std::string& environment, const std::vector<std::string>& products, Callback<const std::string&> done);
  bool IsInitialized() const { return _isInitialized; }
  const std::vector<StoreProduct>& Products() const { return _products; }
  const StoreProduct* Find(std::string_view id) const;

  // Starts a purchase, which ends in one of the two callbacks.
  void Buy(const std::string& id);
  void Confirm(const std::string& id);

  Callback<const StoreProduct&> purchased;
  Callback<const StoreProduct&, const StoreFailure&> failed;

 private:
  bool _isInitialized = false;
  std::vector<StoreProduct> _products;
};

}  // namespace Engine
