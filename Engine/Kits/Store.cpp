/*
 * Keeps the list of products and reports the outcome of purchases through the purchased and failed
 * callbacks. Initialize() has to be answered first, because Buy() reports nothing for an id that
 * isn't in the list it fills. A paid product holds its receipt until Confirm() clears it. A
 * purchase that failed as pending can come back as a "purchased" event, which OnPaidLater() turns
 * into the same callback.
 */
#include "Engine/Kits/Store.h"

#include "Engine/Kits/Kits.h"

namespace Engine {
namespace {

struct Opened {
  std::string error;
  std::vector<StoreProduct> products;
  static void Describe(Description<Opened>& d) { d.Fields<&Opened::error, &Opened::products>(); }
};

struct Bought {
  std::string receipt;
  std::optional<StoreFailure> failure;
  static void Describe(Description<Bought>& d) { d.Fields<&Bought::receipt, &Bought::failure>(); }
};

struct PaidLater {
  std::string id, receipt;
  static void Describe(Description<PaidLater>& d) { d.Fields<&PaidLater::id, &PaidLater::receipt>(); }
};

// A purchase that had failed as pending has been paid.
void OnPaidLater(const PaidLater& paid) {
  auto& store = Kits::Store();
  auto* product = const_cast<StoreProduct*>(store.Find(paid.id));
  if (!product) return;
  product->receipt = paid.receipt;
  store.purchased(*product);
}
const Callback<const PaidLater&> paidLater(&OnPaidLater);

}  // namespace

FIELDS(StoreProduct, &T::id, &T::storeId, &T::title, &T::priceText, &T::currency, &T::price, &T::enabled, &T::available, &T::receipt)
FIELDS(StoreFailure, &T::reason, &T::message)

void StoreKit::Initialize(const std::string& environment, const std::vector<std::string>& products, Callback<const std::string&> done) {
  Connect("purchased", paidLater);
  Ask<Opened>("initialize", {{"environment", environment}, {"products", Write(products)}}, [this, done](Opened opened) {
    // The products are taken over even with an error, and before done runs, so that it can already
    // use Find().
    _isInitialized = opened.error.empty();
    _products = std::move(opened.products);
    done(opened.error);
  });
}

// The pointer leads into _products and dangles once Initialize() brings a new list. Buy()
// therefore looks the product up only when its answer arrives.
const StoreProduct* StoreKit::Find(std::string_view id) const {
  const auto found = std::ranges::find(_products, id, &StoreProduct::id);
  return found == _products.end() ? nullptr : &*found;
}

void StoreKit::Buy(const std::string& id) {
  Ask<Bought>("buy", {{"id", id}}, [this, id](const Bought& bought) {
    auto* product = const_cast<StoreProduct*>(Find(id));
    if (!product) return;
    if (bought.failure) return failed(*product, *bought.failure);
    product->receipt = bought.receipt;
    purchased(*product);
  });
}

void StoreKit::Confirm(const std::string& id) {
  if (auto* product = const_cast<StoreProduct*>(Find(id))) product->receipt.clear();
  Tell("confirm", {{"id", id}});
}

}  // namespace Engine
