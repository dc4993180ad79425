/*
 * Ties the claim of the daily bonus to its request name.
 */
#include "App/Server/GameRequests.h"

namespace Vostrel {
namespace {

using enum VSLNetworkEnum;

const GameRequests requests{
    {DAILY_BONUS_CLAIM, {"reward_calendar_claim"}},
};

}  // namespace
}  // namespace Vostrel
