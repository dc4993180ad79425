#pragma once

#include "App/Purchases/OfferCard.h"
#include "Core/Economy/VSLStoreOfferView.h"
#include "Engine/Assets/Asset.h"

namespace Vostrel {

// How the store looks, from the content server. A name that the server sends and that isn't there means the first one.
class StoreBundleAssetsReferences : public Asset {
 public:
  Node* GetCashierTemplate(const std::string& name) const;
  Ref<Sprite> GetCashierRibbon(const std::string& key) const;
  OfferCardStyle CardStyle() const;

  static void Describe(Description<StoreBundleAssetsReferences>& d);

 private:
  OrderedMap<std::string, Ref<Node>> _cashierTemplates;
  OrderedMap<std::string, Ref<Sprite>> _cashierRibbons;
  std::string _salePercentageStringFormat;    // {0} is the percentage
  std::int32_t _infoToggleAutoCloseTime = 0;  // seconds
};

struct CouponViewSettings {
  std::int32_t CashierId = 0;
  bool Applied = false;
  std::string PreApplyText, PostApplyText;  // formats of the time that is left
  Callback<> OnCouponClickCallback;

  bool ContainsAllData() const;
};

// A row of the store.
struct CashierViewSettings {
  std::string SetKey;
  std::int32_t CashierId = 0;
  Ref<Node> Template;
  std::string Title;
  Ref<Sprite> Ribbon;
  std::shared_ptr<VSLInfoToggleViewSettings> InfoToggleSettings;
  std::vector<std::shared_ptr<VSLStoreOfferViewSettings>> StoreOffersSettings;
  std::optional<CouponViewSettings> CouponSettings;
};

}  // namespace Vostrel
