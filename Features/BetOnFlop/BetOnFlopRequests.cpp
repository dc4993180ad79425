#include "App/Server/GameRequests.h"

namespace Vostrel {
namespace {

using enum VSLNetworkEnum;

const GameRequests requests{
    {SEND_BTF_BETS, {"bet_on_flop_v2", {Tell::Members}}},
};

}  // namespace
}  // namespace Vostrel
