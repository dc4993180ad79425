#include "App/Server/GameRequests.h"

namespace Vostrel {
namespace {

using enum VSLNetworkEnum;

const GameRequests requests{
    {CLAIM_COUPON, {"claim_coupon", {{"couponId", Tell::Text}}}},
    {CONSUME_FREE_OFFER, {"claim_free_offer"}},
};

}  // namespace
}  // namespace Vostrel
