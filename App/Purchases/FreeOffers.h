#pragma once

#include <functional>

#include "Core/Economy/VSLAfterPurchaseData.h"
#include "Core/Popups/VSLBasePopup.h"
#include "Core/Server/ServerCommunicationService.h"

namespace Vostrel {

// The screen that the player is on, as purchases name it. None where nothing is sold.
VSLPurchaseTrigger TriggerHere();

// Claims a free offer of a popup with "claim_free_offer_v2", which `ask` sends, again where no answer comes.
// Without a reply the offer wasn't taken, and the player has been told.
using FreeOfferRequest = std::function<Task<Answer<VSLFreePurchaseResponse>>()>;
Task<std::optional<VSLFreePurchaseResponse>> ClaimFreeOffer(Ref<VSLBasePopup> popup, std::string source, FreeOfferRequest ask);

}  // namespace Vostrel
