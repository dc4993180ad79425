#pragma once

#include "Core/Economy/VSLOfferPurchaseData.h"
#include "Engine/Data/Preferences.h"
#include "Engine/Data/Serializer.h"
#include "Engine/Kits/StandIn.h"

namespace Vostrel {

// The app store reports a purchase that was begun in an earlier run, so nobody is waiting for it.
inline void ReportPaidEarlier(StandIn& kits, const VSLOfferPurchaseData& offer) {
  JsonArray payloads;
  payloads.push_back({{"Key", offer.Sku}, {"Payload", FieldNameJson().Text(offer)}});
  Preferences::SetString("initialized_purchases", JsonText(payloads));
  kits.Raise("store.purchased", {{"id", offer.Sku}, {"receipt", "paid before"}});
}

}  // namespace Vostrel
