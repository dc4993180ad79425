/*
 * Finds the store's templates and ribbons by the server's names, bundles the style of the offer
 * cards, and checks that a coupon has its texts.
 */
#include "Features/Store/StoreReferences.h"

#include "Core/Base/VSLLogger.h"
#include "Core/Helpers/Strings.h"

namespace Vostrel {
namespace {

const Registered<StoreBundleAssetsReferences> storeReferencesRegistered;

template <class T>
Ref<T> NamedOrFirst(const OrderedMap<std::string, Ref<T>>& all, const std::string& name) {
  if (const auto found = all.find(name); found != all.end()) return found->second;
  // Empty content has no first entry to fall back on, so callers must expect null here.
  if (all.empty()) return {};
  VSLLogger::LogWarning("The store's content lacks \"" + name + "\"");
  return all.begin()->second;
}

}  // namespace

FIELDS_OF(Asset, StoreBundleAssetsReferences, &T::_cashierTemplates, &T::_cashierRibbons, &T::_salePercentageStringFormat,
          &T::_infoToggleAutoCloseTime)

Node* StoreBundleAssetsReferences::GetCashierTemplate(const std::string& name) const { return NamedOrFirst(_cashierTemplates, name).Get(); }

Ref<Sprite> StoreBundleAssetsReferences::GetCashierRibbon(const std::string& key) const {
  // A blank key means a row without a ribbon; it must not reach the fallback, which would give it
  // the first one.
  return Trimmed(key).empty() ? Ref<Sprite>() : NamedOrFirst(_cashierRibbons, key);
}

OfferCardStyle StoreBundleAssetsReferences::CardStyle() const {
  return {.SaleFormat = _salePercentageStringFormat, .InfoSeconds = _infoToggleAutoCloseTime};
}

// Texts of nothing but blanks count as missing, and both are needed.
bool CouponViewSettings::ContainsAllData() const { return !Trimmed(PreApplyText).empty() && !Trimmed(PostApplyText).empty(); }

}  // namespace Vostrel
