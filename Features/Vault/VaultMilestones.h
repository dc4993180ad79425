#pragma once

#include "App/Server/LobbyResponses.h"
#include "Features/Vault/VSLVaultData.h"

namespace Vostrel {

// The first three by amount; those without rewards don't count.
std::vector<VSLMilestone> GetMilestones(const VaultResponse& response);
// None, and reported, when the answer isn't enough to show a vault.
std::optional<VSLVaultData> GetVaultData(const VaultResponse& response);

}  // namespace Vostrel
