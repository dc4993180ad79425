/*
 * Shows the mission's tasks, goal and time left, and sends the player on to a table. Init
 * subscribes to OnLiveOpsUpdated and fills the views once; after that each update fills them again
 * from the service.
 */
#include "Features/LiveOps/VSLMissionPopup.h"

#include "Features/Table/JoinTableManager.h"

namespace Vostrel {
namespace {

const Registered<VSLMissionPopup> registered;

constexpr Color kHurry{1, 0.55f, 0.56f, 1};  // can be read on the dark pill

}  // namespace

void VSLMissionPopup::Describe(Description<VSLMissionPopup>& d) {
  using T = VSLMissionPopup;
  d.Base<VSLBasePopup>().Injected<&T::_liveOpsService>().Methods<&T::OnConfirmPressed>();
  d.Fields<&T::progressBar, &T::taskList, &T::goalText, &T::confirmText, &T::regularRoot, &T::completeRoot, &T::timer>();
}

void VSLMissionPopup::Init(std::shared_ptr<VSLBasePopupData> data) {
  VSLBasePopup::Init(std::move(data));
  _liveOpsService->OnLiveOpsUpdated.AddOnce(this, &VSLMissionPopup::Fill);
  Fill();
}

void VSLMissionPopup::Fill() {
  if (!_liveOpsService->IsLiveOpsActive()) return;  // the popup is closing
  const auto& mission = _liveOpsService->LiveOpsData();
  const auto& progress = _liveOpsService->LocalPlayerMissionData();
  progressBar->Show(progress);
  goalText->text = Format("Collect {0}", progress.cap);
  // regularRoot and completeRoot take turns, and the tasks are shown with the regular one only.
  regularRoot->SetActive(!progress.complete);
  completeRoot->SetActive(progress.complete);
  taskList->GetNode().SetActive(!progress.complete);
  taskList->Show(mission.missions);
  confirmText->text = mission.button_text;
  timer->Init(VSLTimerComponentData{.TimeToEndUtc = _liveOpsService->EndTimeUtc(),
                                    .ColorData = VSLTimerColorData{mission.timer_threshold, kHurry}});
}

void VSLMissionPopup::OnConfirmPressed() {
  // A second press during closing would report the event and add the join again.
  if (IsClosing) return;
  _liveOpsService->ReportPopupClosedEvent("lobby", "cta");
  // Added before ClosePopup, so that the join is among the actions the popup has when it closes.
  InjectedData->CloseActions.Add([] { JoinTableManager::Instance()->QuickJoinTable(); });
  ClosePopup();
}

}  // namespace Vostrel
