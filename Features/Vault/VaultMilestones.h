#pragma once

#include "App/Server/LobbyResponses.h"
#include "Features/Vault/VSLVaultData.h"

namespace Vostrel {

// The three lowest milestones, less those without rewards.
std::vector<VSLMilestone> GetMilestones(const VaultResponse& response);
// Reads the server's vault; none, with a report, when that isn't enough to show one.
std::optional<VSLVaultData> GetVaultData(const VaultResponse& response);

}  // namespace Vostrel
