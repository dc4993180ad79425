#pragma once

#include "Core/Economy/VSLAfterPurchaseData.h"
#include "Core/Economy/VSLPricingData.h"

namespace Vostrel {

// What a purchase is about. It stays with the purchase as JSON until the server has verified it, also over
// restarts.
struct VSLOfferPurchaseData {
  std::string CashierSetKey;
  std::int32_t CashierId = 0, OfferId = 0, BannerId = 0;
  std::string Sku;
  std::int32_t OfferIndex = 0;
  VSLSegmentsData Segments;
  VSLPurchaseSource Source = VSLPurchaseSource::none;
  VSLPurchaseTrigger Trigger = VSLPurchaseTrigger::none;
  std::string Buyer;  // the id of the player who pays, and shall get it

  static void Describe(Description<VSLOfferPurchaseData>& d);
};

}  // namespace Vostrel
