/*
 * Registers the request that sends the bets, and bet_on_flop among the dialogs opened in turn.
 */
#include "App/Server/GameRequests.h"

#include "App/Dialogs/OpenInTurn.h"

namespace Vostrel {
namespace {

using enum VSLNetworkEnum;

const GameRequests requests{
    {SEND_BTF_BETS, {"bet_on_flop_v2", {Tell::Members}}},
};
const OpenInTurn openInTurn{VSLDialogsEnum::bet_on_flop};

}  // namespace
}  // namespace Vostrel
