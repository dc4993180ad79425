/*
 * Answers questions about the player's VIP tier and hands out the art of a tier, which is kept in
 * a loaded asset and looked up by the tier's number. Start and OnLoggedIn set off tasks and don't
 * wait for them, so the service can be asked before the art has come.
 */
#pragma once

#include "Core/Content/IVSLAssetFactoryService.h"
#include "Core/Data/SerializableDictionary.h"
#include "Core/Services/IVSLVIPService.h"
#include "Core/Services/VSLBaseService.h"

namespace Vostrel {

// How the tiers look, from the bundle that the server names.
class VSLVIPAssetReferences : public Asset {
 public:
  struct VIPTierAssets {
    Ref<Sprite> Frame, FrameWithRibbon, StoreBadge;
    Ref<Node> ProfileBadge;
    static void Describe(Description<VIPTierAssets>& d);
  };
  SerializableDictionary<std::int32_t, VIPTierAssets> tierToAssets;
  static void Describe(Description<VSLVIPAssetReferences>& d);
};

class VSLVIPService : public VSLBaseService, public IVSLVIPService {
 public:
  static void Describe(Description<VSLVIPService>& d);

  // Tier 0 is already a VIP tier. No VIP is a negative number, so 0 must not stand for it.
  bool IsVIP() const override { return GetVIPTier() >= 0; }
  std::int32_t GetVIPTier() const override;
  Ref<Sprite> GetProfileFrame(std::int32_t tier, bool withRibbon) const override;
  Ref<Sprite> GetVIPStoreBadge(std::int32_t tier) const override;
  std::vector<VSLVIPTierData> GetVIPTiersData() const override;
  std::vector<Ref<Node>> GetAllProfileBadges() const override;

 protected:
  void Start() override { StartUp(); }

 private:
  Task<> StartUp();
  void OnLoggedIn() { LoadArt(); }
  Task<> LoadArt();
  const VSLVIPAssetReferences::VIPTierAssets* AssetsOf(std::int32_t tier) const;  // null when there are none

  Ref<VSLVIPAssetReferences> _assets;
};

}  // namespace Vostrel
