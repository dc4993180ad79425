/*
 * Maps three network messages to their request names and the details told along with them; the
 * claim lists none.
 */
#include "App/Server/GameRequests.h"

namespace Vostrel {
namespace {

using enum VSLNetworkEnum;

const GameRequests requests{
    {CHIPMASTER_LEADERBOARD, {"chipmaster_leaderboard", {Tell::Members}}},
    {CHIPMASTER_STATUS, {"chipmaster", {{"displayName", Tell::OwnName}, {"country", Tell::OwnCountry}, {"level", Tell::OwnLevel}}}},
    {CHIPMASTER_CLAIM, {"chipmaster_claim_reward"}},
};

}  // namespace
}  // namespace Vostrel
