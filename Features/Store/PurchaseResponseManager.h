#pragma once
#include "Core/Base/VSLSingletonNonMono.h"
#include "Core/Economy/VSLOfferPurchaseData.h"
#include "Engine/Loop/Task.h"
#include "Features/Wheels/WheelsModel.h"
namespace Vostrel {
ENUMERATION(VSLPurchaseStatus, Verified, Failed, Cancelled, Pending)
class PurchaseResponseManager : public VSLSingletonNonMono<PurchaseResponseManager> {
 public:
  static void Describe(Description<PurchaseResponseManager>&) {}
  Task<VSLPurchaseStatus> Buy(VSLOfferPurchaseData offer, VSLAfterPurchaseData after) {
    co_await Seconds(0.6);
    Wheels().UpdateGoldenWheelData({.win = 1000000, .index = 4});
    co_return VSLPurchaseStatus::Verified;
  }
};
}
