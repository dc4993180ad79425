/*
 * Registers the name of the race bet request and its one parameter.
 */
#include "App/Server/GameRequests.h"

namespace Vostrel {
namespace {

using enum VSLNetworkEnum;

const GameRequests requests{
    {BET_MINI_GAME_RACE, {"get_race", {{"bet", Tell::Text}}}},
};

}  // namespace
}  // namespace Vostrel
