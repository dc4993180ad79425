/*
 * Fills the profile with one badge per VIP tier, copied from the service's templates. The badges
 * are rebuilt on each call, so the tier and texts are current, and a touch on one opens its
 * tooltip until the next touch.
 */
#include "Features/VIP/VSLProfileVIPBadges.h"

#include "App/Dialogs/DialogsManager.h"
#include "Core/Services/IVSLVIPService.h"
#include "Core/Services/VSLServiceLocator.h"

namespace Vostrel {
namespace {

const Registered<VSLProfileVIPBadge, VSLProfileVIPBadges> registered;

}  // namespace

// The next touch, anywhere, closes the tooltip.
Routine VSLProfileVIPBadge::ShowTooltip() {
  SetTooltipActive(true);
  // Waits a frame, so the touch that opened the tooltip doesn't close it as well.
  co_await NextFrame();
  Callback<> close;
  close.Add(this, [this] { SetTooltipActive(false); });
  DialogsManager::Instance()->ActivatePointerDownWith(close);
}

void VSLProfileVIPBadges::SetVIPBadgesActive(bool isActive) {
  const auto vip = FindService<IVSLVIPService>();
  // The old badges are removed below in either case, so a second call doesn't double them.
  vipHolder->SetActive(isActive && vip && vip->IsVIP());
  while (vipHolder->ChildCount() > 0) DestroyNow(&vipHolder->Child(0));
  // An active holder implies that the service exists, so vip needs no further check.
  if (!vipHolder->IsActive()) return;
  const auto tiers = vip->GetVIPTiersData();
  const auto templates = vip->GetAllProfileBadges();
  // The position in the list serves as the tier's number.
  for (std::size_t tier = 0; tier < templates.size(); ++tier) {
    Node& badge = templates[tier]->Copy(vipHolder.Get());
    badge.SetActive(true);
    auto& view = *badge.Get<VSLProfileVIPBadge>();
    // The dark cover lies on all badges but the one of the player's tier.
    view.SetTintedActive(static_cast<std::int32_t>(tier) != vip->GetVIPTier());
    view.SetTooltipText(tier < tiers.size() ? tiers[tier].description : "Data not provided.");
  }
}

void VSLProfileVIPBadge::Describe(Description<VSLProfileVIPBadge>& d) {
  using T = VSLProfileVIPBadge;
  d.Base<VSLBaseMono>().Fields<&T::_tintedVIPBadge, &T::_tooltip, &T::_tooltipText>().Methods<&T::OnClick>();
}
FIELDS_OF(VSLBaseMono, VSLProfileVIPBadges, &T::vipHolder)

}  // namespace Vostrel
