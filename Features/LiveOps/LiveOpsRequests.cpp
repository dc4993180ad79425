/*
 * Ties LIVE_OPS to its server request and the two values sent with it.
 */
#include "App/Server/GameRequests.h"

namespace Vostrel {
namespace {

using enum VSLNetworkEnum;

const GameRequests requests{
    {LIVE_OPS, {"live_ops", {{"country", Tell::OwnCountry}, {"m_hash", Tell::Text}}}},
};

}  // namespace
}  // namespace Vostrel
