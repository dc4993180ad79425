#pragma once

#include "Core/Base/Vostrel.h"

namespace Vostrel {

// Moments of a dynamic banner to which its template answers with sequences. The numbers count the offers from 1.
ENUMERATION(VSLTriggerType, None, OnStart, OnShow, OnPurchaseStartedAt1, OnPurchaseStartedAt2, OnPurchaseStartedAt3, OnPurchaseStartedAt4,
            OnPurchaseStartedAt5, OnPurchaseCompletedAt1, OnPurchaseCompletedAt2, OnPurchaseCompletedAt3, OnPurchaseCompletedAt4,
            OnPurchaseCompletedAt5, OnPurchaseFailed, OnClose, OnFreeClaimStartedAt1, OnFreeClaimStartedAt2, OnFreeClaimStartedAt3,
            OnFreeClaimStartedAt4, OnFreeClaimStartedAt5, OnFreeClaimCompletedAt1, OnFreeClaimCompletedAt2, OnFreeClaimCompletedAt3,
            OnFreeClaimCompletedAt4, OnFreeClaimCompletedAt5, OnFreeClaimFailed, OnRollingOfferPurchased, OnRollingOfferStarted,
            OnLastRollingOfferPurchased)

}  // namespace Vostrel
