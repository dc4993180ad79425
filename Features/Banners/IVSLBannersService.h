#pragma once

#include "Core/Services/IVSLBaseService.h"
#include "Engine/Base/Json.h"

namespace Vostrel {

// The server's banners. They are handed on as they came.
class IVSLBannersService : public virtual IVSLBaseService {
 public:
  virtual void OnGotBannersData(const Json& banners) = 0;
  virtual void RefreshBannerInfoData(const std::vector<std::int32_t>& banners) = 0;
  virtual void UpdateClaimedRewardBanner(const Json& claim) = 0;
  virtual void OnGotBannerViewResponse(const Json& view) = 0;
};

}  // namespace Vostrel
