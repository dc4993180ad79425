/*
 * Ties the members of the reward, purchase and balance records to the description from which they
 * are read and written.
 */
#include "Core/Economy/VSLCurrency.h"
#include "Core/Economy/VSLOfferPurchaseData.h"
#include "Core/Economy/VSLPendingRewardsData.h"

namespace Vostrel {

void VSLPendingRewards::Describe(Description<VSLPendingRewards>& d) {
  // The quoted names are the keys of the message, so a member may be renamed freely but a key may
  // not.
  d.Wire<&VSLPendingRewards::Rewards>("rewards").Wire<&VSLPendingRewards::TransactionIds>("transaction_ids");
  d.Wire<&VSLPendingRewards::Source>("source");
}

void VSLPendingRewardsGetData::Describe(Description<VSLPendingRewardsGetData>& d) {
  d.Wire<&VSLPendingRewardsGetData::PendingRewards>("rewards_per_source");
  d.Wire<&VSLPendingRewardsGetData::Trigger>("trigger");
}

void VSLPendingRewardsClaimData::Describe(Description<VSLPendingRewardsClaimData>& d) {
  d.Wire<&VSLPendingRewardsClaimData::Error>("error");
  d.Wire<&VSLPendingRewardsClaimData::TransactionIds>("transaction_ids");
}

// A member missing from this list would be lost when a purchase is written out and read back.
FIELDS(VSLOfferPurchaseData, &T::CashierSetKey, &T::CashierId, &T::OfferId, &T::BannerId, &T::Sku, &T::OfferIndex, &T::Segments, &T::Source,
       &T::Trigger, &T::Buyer)

FIELDS(VSLCurrencyData, &T::CurrencyType, &T::Amount)

}  // namespace Vostrel
