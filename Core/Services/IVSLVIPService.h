#pragma once

#include "Core/Services/IVSLBaseService.h"
#include "Engine/Assets/Asset.h"
#include "Engine/Scene/Node.h"

namespace Vostrel {

struct VSLVIPTierData {
  std::int32_t id = 0;
  std::string description;
  static void Describe(Description<VSLVIPTierData>& d);
};

// The player's VIP tier, below 0 for none, and how each tier looks. Art that isn't there is none.
class IVSLVIPService : public virtual IVSLBaseService {
 public:
  virtual bool IsVIP() const = 0;
  virtual std::int32_t GetVIPTier() const = 0;
  virtual std::vector<VSLVIPTierData> GetVIPTiersData() const = 0;
  virtual Ref<Sprite> GetProfileFrame(std::int32_t tier, bool withRibbon) const = 0;
  virtual Ref<Sprite> GetVIPStoreBadge(std::int32_t tier) const = 0;
  virtual std::vector<Ref<Node>> GetAllProfileBadges() const = 0;  // templates, in the order of the tiers
};

}  // namespace Vostrel
