/*
 * Fills in the VIP badge and the discount text once, when each component starts, from the player's
 * current tier.
 */
#include "Features/Store/VIPBadgeView.h"

#include "App/Session/ModelsManager.h"
#include "Core/Services/IVSLVIPService.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Data/Format.h"

namespace Vostrel {
namespace {

const Registered<VIPBadgeView, VIPInfo> vipViewsRegistered;

// The tier is the index, starting from 0: tier 2 gives 25, and tier 5 is past the end.
constexpr std::array kVipDiscounts{10, 15, 25, 35, 40};  // percent, by tier

std::int32_t VipTier() {
  // No player model is treated like a player without a tier.
  const auto& player = Models().playerModel;
  return player ? player->vip.current_tier : -1;
}

}  // namespace

FIELDS_OF(Component, VIPBadgeView, &T::_vipBadgeImage)
FIELDS_OF(Component, VIPInfo, &T::_vipInfoString, &T::_vipInfoText)

void VIPBadgeView::OnStart() {
  const auto tier = VipTier();
  GetNode().SetActive(tier >= 0);
  if (tier < 0) return;
  if (const auto vip = FindService<IVSLVIPService>()) _vipBadgeImage->sprite = vip->GetVIPStoreBadge(tier);
  // Without a sprite the image is hidden, though the badge's own node stays active.
  _vipBadgeImage->GetNode().SetActive(static_cast<bool>(_vipBadgeImage->sprite));
}

void VIPInfo::OnStart() {
  const auto tier = VipTier();
  if (tier >= 0 && tier < std::ssize(kVipDiscounts)) _vipInfoText->text = Format(_vipInfoString, kVipDiscounts[tier]);
}

}  // namespace Vostrel
