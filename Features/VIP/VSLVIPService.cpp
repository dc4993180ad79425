/*
 * Provides the player's VIP tier and the art that belongs to it. The tier and descriptions are
 * read from the player's model on each request, while the art is loaded as a bundle whose name and
 * version come from the same data. Until that load succeeds, the getters for art return null or an
 * empty list.
 */
#include "Features/VIP/VSLVIPService.h"

#include "App/Session/ModelsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Data/VSLJsonParsers.h"
#include "Core/Events/VSLPlayerEvents.h"
#include "Core/Services/VSLServiceLocator.h"

namespace Vostrel {
namespace {

const Registered<VSLVIPAssetReferences> registered;

// Without a player this gives default data, so callers needn't check for one.
VSLVIPData VipData() {
  const auto player = Models().playerModel;
  return player ? player->vip : VSLVIPData{};
}

}  // namespace

void VSLVIPService::Describe(Description<VSLVIPService>& d) { d.Base<VSLBaseService>().Implements<IVSLVIPService>(); }

FIELDS(VSLVIPTierData, &T::id, &T::description)
FIELDS(VSLVIPAssetReferences::VIPTierAssets, &T::Frame, &T::FrameWithRibbon, &T::StoreBadge, &T::ProfileBadge)
FIELDS_OF(Asset, VSLVIPAssetReferences, &T::tierToAssets)

// The service starts also when its art is missing, as others need the tier.
Task<> VSLVIPService::StartUp() {
  co_await EndWith(this);
  // Registered before the load, so a login that happens while the art is loading is noticed.
  GetService<IVSLEventsService>()->AddEventListener<VSLOnUserLoggedInEvent>(this, &VSLVIPService::OnLoggedIn);
  co_await LoadArt();
  OnInitComplete();
}

Task<> VSLVIPService::LoadArt() {
  co_await EndWith(this);
  const auto vip = VipData();
  // Cleared before the wait, so a new player isn't shown old art while his own loads.
  _assets = nullptr;  // the last player's
  if (vip.bundle_name.empty() || vip.bundle_version == 0) {
    // A missing bundle is an error for a VIP alone; for other players it is simply skipped.
    if (IsVIP()) VSLLogger::LogException("VIP Data BundleName or BundleVersion were not set.");
  } else {
    _assets = co_await GetService<IVSLAssetFactoryService>()->RequestAssetLoad<VSLVIPAssetReferences>(
        vip.bundle_name + "/VIPAssetReferences", vip.bundle_version);
  }
}

std::int32_t VSLVIPService::GetVIPTier() const { return VipData().current_tier; }

// Art that isn't loaded gives null silently, while a tier missing from loaded art is also logged.
// The pointer leads into _assets, so use it at once and don't keep it over a new load.
const VSLVIPAssetReferences::VIPTierAssets* VSLVIPService::AssetsOf(std::int32_t tier) const {
  if (!_assets) return nullptr;
  const auto found = _assets->tierToAssets.find(tier);
  if (found != _assets->tierToAssets.end()) return &found->second;
  VSLLogger::LogError(tier < 0 ? "Tried to set VIP level below 0." : "Tried to set VIP level higher than assets amount.");
  return nullptr;
}

Ref<Sprite> VSLVIPService::GetProfileFrame(std::int32_t tier, bool withRibbon) const {
  const auto* assets = AssetsOf(tier);
  return !assets ? nullptr : withRibbon ? assets->FrameWithRibbon : assets->Frame;
}

Ref<Sprite> VSLVIPService::GetVIPStoreBadge(std::int32_t tier) const {
  const auto* assets = AssetsOf(tier);
  return assets ? assets->StoreBadge : nullptr;
}

std::vector<VSLVIPTierData> VSLVIPService::GetVIPTiersData() const {
  std::vector<VSLVIPTierData> tiers;
  // Data that isn't an array leaves the list empty.
  if (const auto sent = VipData().tiers; sent.is_array()) VSLJsonParsers::Default().ReadJson(sent, tiers);
  return tiers;
}

std::vector<Ref<Node>> VSLVIPService::GetAllProfileBadges() const {
  std::vector<Ref<Node>> badges;
  if (!_assets) return badges;
  // The badges come in the map's order, and VSLProfileVIPBadges takes their position as the tier.
  for (const auto& [tier, assets] : _assets->tierToAssets) badges.push_back(assets.ProfileBadge);
  return badges;
}

}  // namespace Vostrel
