/*
 * Registers the claim_free_offer request under CONSUME_FREE_OFFER.
 */
#include "App/Server/GameRequests.h"

namespace Vostrel {
namespace {

using enum VSLNetworkEnum;

const GameRequests requests{
    {CONSUME_FREE_OFFER, {"claim_free_offer"}},
};

}  // namespace
}  // namespace Vostrel
