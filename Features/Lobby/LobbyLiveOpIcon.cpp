/*
 * Keeps a mission icon in the lobby while the live op is active, and leads from its popup to a
 * table. OnStart subscribes to the service, whose updates then call Show, Hide or ShowTime. A
 * press queues the popup; its call to action asks for it to be closed, and only the closing joins
 * a table. _icon is what tells whether there is an icon at present.
 */
#include "Features/Lobby/LobbyLiveOpIcon.h"

#include "App/Lobby/LobbyIconOrderManager.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Animation/Animator.h"
#include "Features/Table/JoinTableManager.h"

namespace Vostrel {
namespace {

const Registered<VSLMissionLobbyIconComponent, LobbyLiveOpIcon> registered;

const std::string MISSION_POPUP_ASSET_NAME = "mission_popup_main", kClosing = "button_close";

}  // namespace

void VSLMissionLobbyIconComponent::SetTimeLabel(const std::string& text, bool isThresholdPassed) {
  timeLabel->text = text;
  timeLabel->color = isThresholdPassed ? Color{1, 0, 0, 1} : Color{1, 1, 1, 1};
}

void VSLMissionLobbyIconComponent::Describe(Description<VSLMissionLobbyIconComponent>& d) {
  using T = VSLMissionLobbyIconComponent;
  d.Base<Component>().Fields<&T::timeLabel>().Methods<&T::OnPressed>();
}

void LobbyLiveOpIcon::OnStart() {
  _liveOpsService = FindService<IVSLLiveOpsService>();
  // Without the service nothing is subscribed, so the methods below, which use it unchecked, are
  // not reached.
  if (!_liveOpsService) return;
  _liveOpsService->OnLiveOpsUpdated.AddOnce(this, &LobbyLiveOpIcon::OnLiveOpsUpdated);
  _liveOpsService->OnLiveOpsTimeRemainingUpdate.AddOnce(this, &LobbyLiveOpIcon::ShowTime);
  if (_liveOpsService->IsLiveOpsActive()) Show();
}

void LobbyLiveOpIcon::OnLiveOpsUpdated() {
  if (_liveOpsService->IsLiveOpsActive()) return Show();
  GetService<IVSLEventsService>()->InvokeVSLEvent(VSLCloseMissionPopupEvent());
  // _icon stays set while the closing clip plays, so a further update would start a second Hide
  // without the check on _hiding.
  if (_icon && !_hiding.IsRunning()) _hiding = StartRoutine(Hide());
}

void LobbyLiveOpIcon::Show() {
  // Updates can come repeatedly while the live op is active; they must not make a second icon.
  if (_icon || !_liveOpsService->ShowIcon()) return;
  Node* made = _liveOpsService->CreateComponentInstance("mission_icon", nullptr);
  _icon = made ? made->Get<VSLMissionLobbyIconComponent>() : nullptr;
  if (!_icon) return;
  if (!LobbyIconOrderManager::Instance()->AddIcon(*made)) return Destroy(made);
  _icon->onIconPressed.AddOnce(this, &LobbyLiveOpIcon::OnPressed);
  ShowTime();
}

void LobbyLiveOpIcon::ShowTime() {
  if (_icon) _icon->SetTimeLabel(_liveOpsService->GetTimeRemainingString(), _liveOpsService->HasTimerPassedThreshold());
}

Routine LobbyLiveOpIcon::Hide() {
  const Ref<Animator> animator = _icon->GetNode().GetInChildren<Animator>();
  // Without such a state the icon is removed at once.
  if (animator && animator->HasState(kClosing)) {
    animator->Play(kClosing);
    co_await Seconds(animator->ClipLength(kClosing));
  }
  // Tested again, because the icon may have been destroyed during the wait.
  if (_icon) LobbyIconOrderManager::Instance()->RemoveIcon(_icon->GetNode(), true);
  _icon = nullptr;
}

// ---- Its popup

void LobbyLiveOpIcon::OnPressed() {
  const auto popups = GetService<IVSLPopupService>();
  const auto& mission = _liveOpsService->LiveOpsData();
  const auto popup = std::make_shared<VSLBasePopupData>();
  popup->PopupID = MISSION_POPUP_ASSET_NAME;
  // The bundle's id and the asset's name form a path: an id of "abc" gives
  // "abc/mission_popup_main".
  popup->PopupAssetName = mission.bundle_id + "/" + MISSION_POPUP_ASSET_NAME;
  popup->BundleVersion = mission.bundle_ver;
  popup->DisplayPriority = popups->GetCategoryPriority(VSLPopupPriorityCategory::Missions);
  popups->AddPopupToDisplayQueue(popup);
  const auto events = GetService<IVSLEventsService>();
  // Removing first keeps a single listener however often the icon is pressed.
  events->RemoveEventListener(this, &LobbyLiveOpIcon::OnCta);
  events->AddEventListener(this, &LobbyLiveOpIcon::OnCta);
  _liveOpsService->ReportLiveOpsIconClicked();
  _liveOpsService->ReportPopupOpenEvent("lobby");
}

void LobbyLiveOpIcon::OnCta(const VSLOnCtaPressedInMissionPopupEvent&) {
  const auto events = GetService<IVSLEventsService>();
  events->RemoveEventListener(this, &LobbyLiveOpIcon::OnCta);
  events->RemoveEventListener(this, &LobbyLiveOpIcon::OnPopupClosed);
  // Added before the close is requested, so that a popup closing at once isn't missed.
  events->AddEventListener(this, &LobbyLiveOpIcon::OnPopupClosed);
  events->InvokeVSLEvent(VSLCloseMissionPopupEvent());
}

void LobbyLiveOpIcon::OnPopupClosed(const VSLOnPopupClosedEvent& event) {
  // Other popups report here as well; the listener stays until the mission's own popup closes.
  if (event.PopupID != MISSION_POPUP_ASSET_NAME) return;
  // Removed so that closing the popup another time, without its call to action, doesn't join a
  // table.
  GetService<IVSLEventsService>()->RemoveEventListener(this, &LobbyLiveOpIcon::OnPopupClosed);
  JoinTableManager::Instance()->QuickJoinTable();
}

void LobbyLiveOpIcon::Describe(Description<LobbyLiveOpIcon>& d) { d.Base<Component>(); }

}  // namespace Vostrel
