/*
 * Maps three network codes to their request names and members; the face score travels as text.
 */
#include "App/Server/GameRequests.h"

namespace Vostrel {
namespace {

using enum VSLNetworkEnum;

const GameRequests requests{
    {FACE_SCORE, {"update_face_score", {{"score", Tell::Text}}}},
    {FACETIME_UPDATE, {"facetime_update", {Tell::Members}}},
    {FACETIME_CLAIM, {"facetime_claim", {Tell::Members}}},
};

}  // namespace
}  // namespace Vostrel
