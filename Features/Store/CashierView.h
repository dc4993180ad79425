#pragma once

#include "Features/Store/CouponView.h"
#include "Features/Store/StoreReferences.h"

namespace Vostrel {

// A row of the store: its title, perhaps a coupon, and the cards of its offers.
class CashierView : public Component {
 public:
  static void Describe(Description<CashierView>& d);
  // Null when the row has no template.
  static CashierView* Make(const CashierViewSettings& row, Node& parent);

  bool Shows(const CashierViewSettings& row) const { return _setKey == row.SetKey && _cashierId == row.CashierId; }
  const std::string& SetKey() const { return _setKey; }
  void Show(const CashierViewSettings& row);
  // Its parts come up one after the other.
  void Appear();

 private:
  void ShowOffers(std::vector<std::shared_ptr<VSLStoreOfferViewSettings>> offers);

  Ref<Text> _titleText;
  Ref<Image> _ribbon;
  Ref<VSLInfoToggleView> infoToggle;
  Ref<StoreCountdown> countdown;
  Ref<CouponView> _couponView;
  Ref<VSLStoreOfferView> bestOffer;  // the place of honour, if the row has one
  Ref<Node> offers;                  // holds the other cards, which are copies of its first child
  std::string _setKey;
  std::int32_t _cashierId = 0;
};

}  // namespace Vostrel
