/*
 * Asks for an invite link and reports the outcome through one of the kit's two callbacks.
 */
#include "Engine/Kits/Reports.h"

namespace Engine {
namespace {

struct InviteLink {
  std::string link, error;
  static void Describe(Description<InviteLink>& d) { d.Fields<&InviteLink::link, &InviteLink::error>(); }
};

}  // namespace

void AttributionKit::GenerateInviteLink(const Parameters& parameters) {
  Ask<InviteLink>("generateInviteLink", {{"parameters", Write(parameters)}}, [this](const InviteLink& made) {
    // The link alone decides: an empty one counts as failed, even without an error text.
    if (made.link.empty()) inviteLinkFailed(made.error);
    else inviteLinkGenerated(made.link);
  });
}

}  // namespace Engine
