/*
 * Ties the two inbox messages to their server requests; a claim sends its ids as text.
 */
#include "App/Server/GameRequests.h"

namespace Vostrel {
namespace {

using enum VSLNetworkEnum;

const GameRequests requests{
    {GET_INBOX, {"get_inbox"}},
    {INBOX_MESSAGE_CLAIM, {"get_inbox_claim_reward", {{"inbox_id", Tell::Text}}}},
};

}  // namespace
}  // namespace Vostrel
