/*
 * Draws the mission's icon in the lobby and the multiplier badges on table places. Both redraw on
 * OnLiveOpsUpdated by reading the service again, so they keep no copy of the mission. A badge
 * place may be created before Show names its badge and table; until then its table is 0 and it
 * stays empty.
 */
#include "Features/LiveOps/VSLMissionIcons.h"

#include "Core/Helpers/Numbers.h"
#include "Core/Services/VSLServiceLocator.h"

namespace Vostrel {
namespace {

const Registered<VSLMissionLobbyIconComponent, VSLMissionTableMultComponent, VSLMissionBadgePlace> registered;

}  // namespace

// ---- In the lobby's row

void VSLMissionLobbyIconComponent::Describe(Description<VSLMissionLobbyIconComponent>& d) {
  using T = VSLMissionLobbyIconComponent;
  d.Base<VSLBaseMono>().Injected<&T::_liveOpsService>().Fields<&T::icon>().Methods<&T::OnPressed>();
}

void VSLMissionLobbyIconComponent::Init() {
  VSLBaseMono::Init();
  _liveOpsService->OnLiveOpsUpdated.AddOnce(this, &VSLMissionLobbyIconComponent::Refresh);
  Refresh();
}

void VSLMissionLobbyIconComponent::Refresh() {
  icon->HurryFrom(_liveOpsService->LiveOpsData().timer_threshold);
  const auto& progress = _liveOpsService->LocalPlayerMissionData();
  // A finished mission fills the ring whatever prog and cap say.
  icon->SetProgress(progress.complete ? 1 : VSLGeneralUtils::PartOf(progress.prog, progress.cap));
}

// ---- On tables

FIELDS_OF(Component, VSLMissionTableMultComponent, &T::text)

void VSLMissionBadgePlace::OnCreated() {
  if (const auto missions = FindService<IVSLLiveOpsService>()) {
    missions->OnLiveOpsUpdated.AddOnce(this, &VSLMissionBadgePlace::Refresh);
  }
  Refresh();
}

void VSLMissionBadgePlace::Show(std::string badge, std::int32_t tableId) {
  _badge = std::move(badge);
  _tableId = tableId;
  Refresh();
}

void VSLMissionBadgePlace::Refresh() {
  const auto missions = FindService<IVSLLiveOpsService>();
  // Table 0 is stopped here because GetTableMultiplier would take it for the current table.
  const auto multiplier = _tableId != 0 && missions && missions->IsLiveOpsActive() ? missions->GetTableMultiplier(_tableId) : 0;
  if (multiplier == 0) {
    if (_shown) Destroy(_shown.Get());
    _shown = nullptr;
    return;
  }
  // The node is made once and then only gets a new number. If the bundle gives none, the next
  // Refresh tries again.
  if (!_shown) _shown = missions->CreateComponentInstance(_badge, &GetNode());
  if (_shown) _shown->Get<VSLMissionTableMultComponent>()->SetMultiplier(multiplier);
}

}  // namespace Vostrel
