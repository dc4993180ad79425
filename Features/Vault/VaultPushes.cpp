// The vault's part of the connection.

#include "App/Server/GameRequests.h"
#include "App/Session/LoginPart.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Server/ServerPush.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Data/Format.h"
#include "Features/Vault/IVSLVaultService.h"
#include "Features/Vault/VaultMilestones.h"

namespace Vostrel {
namespace {

// In whole percent. The cap is split, as the product could overflow.
std::int64_t PartOfCap(std::int64_t cap, float fraction) {
  // Despite its name in the response, the percentage is a share from 0 to 1. Shares outside that
  // range go to its ends, and what is below a whole percent is cut, so 0.257 gives 25.
  const auto percent = static_cast<std::int64_t>(std::clamp(fraction * 100, 0.f, 100.f));
  // For a cap of 250 at 50 percent this is 2 * 50 + 50 * 50 / 100 = 125.
  return cap / 100 * percent + cap % 100 * percent / 100;
}

std::int64_t NotNegative(std::int64_t chips) { return std::max<std::int64_t>(0, chips); }

}  // namespace

std::vector<VSLMilestone> GetMilestones(const VaultResponse& response) {
  constexpr std::size_t MAX_MILESTONES_COUNT = 3;
  auto sorted = response.milestones;
  // Sorted before the cut, so that the lowest ones are kept. The popup counts the reached gifts by
  // this order too.
  std::ranges::stable_sort(sorted, {}, &VaultResponse::Milestone::percentage);
  if (sorted.size() > MAX_MILESTONES_COUNT) {
    VSLLogger::LogError(Format("VaultResponse has {0} milestones, only the first {1} are taken", sorted.size(), MAX_MILESTONES_COUNT));
    sorted.resize(MAX_MILESTONES_COUNT);
  }
  std::vector<VSLMilestone> milestones;
  for (const auto& [rewards, percentage] : sorted) {
    // Left out after the cut, so a fourth milestone doesn't move up to take the place of an empty
    // one.
    if (!rewards.empty()) milestones.push_back({rewards, PartOfCap(response.cap, percentage)});
  }
  return milestones;
}

std::optional<VSLVaultData> GetVaultData(const VaultResponse& response) {
  // No vault is a valid answer and not an error. The default data has IsActive false, which the
  // service ignores.
  if (!response.is_active) return VSLVaultData();
  if (!response.meta) {
    VSLLogger::LogException("VaultResponce meta is null");
    return std::nullopt;
  }
  // VSLVaultData::Offer reads the first offer without a test, so an empty list has to stop here.
  if (!response.cashier || response.cashier->offers.empty()) {
    VSLLogger::LogException("VaultResponce offer data missing");
    return std::nullopt;
  }
  return VSLVaultData{.meta = *response.meta,
                      .IsActive = true,
                      .Cashier = *response.cashier,
                      .Amount = NotNegative(response.amount),
                      .Cap = NotNegative(response.cap),
                      .TimeLeft = response.time_left,
                      .milestones = GetMilestones(response)};
}

namespace {

void OnGotVault(const VaultResponse& response) {
  const auto cashierId = response.cashier ? response.cashier->id : 0;
  VSLLogger::Log(
      Format("[IsActive: {0}] [Amount: {1}] [Cap: {2}] [ID: {3}]", response.is_active, response.amount, response.cap, cashierId));
  const auto vault = FindService<IVSLVaultService>();
  // An inactive vault in the news is dropped and doesn't end the one that is held.
  if (!vault || !response.is_active) return;
  // Looks and offers keep their defaults, as the service doesn't read them from news.
  vault->OnGotVault({.Cashier = {.id = cashierId},
                     .Amount = NotNegative(response.amount),
                     .Cap = NotNegative(response.cap),
                     .TimeLeft = response.time_left,
                     .milestones = GetMilestones(response)});
}

void OnGotVaultTableProgress(const VaultTableProgressResponse& response) {
  VSLLogger::Log(Format("[Gain: {0}]", response.gain));
  if (const auto vault = FindService<IVSLVaultService>()) {
    // The gain is unsigned. Above INT64_MAX it would turn negative in the cast, and the service
    // would ignore it.
    vault->OnGotVaultTableProgress(static_cast<std::int64_t>(std::min<std::uint64_t>(response.gain, INT64_MAX)));
  }
}

void OnLogin(const VaultResponse& response) {
  const auto vault = FindService<IVSLVaultService>();
  // The data is read even when there is no service, so a bad response is still logged.
  if (const auto data = GetVaultData(response); vault && data) vault->OnGotVaultLoginData(*data);
}

// Has the same name as the first push below, whose handler takes in the vault.
const GameRequests requests{{VSLNetworkEnum::VAULT, {"vault"}}};
const ServerPushes pushes{
    {"vault", WirePush<OnGotVault>},
    {"vault_bar_progress", Push<OnGotVaultTableProgress>},
};
const LoginPart<VaultResponse> part{"vault", OnLogin};

}  // namespace
}  // namespace Vostrel
