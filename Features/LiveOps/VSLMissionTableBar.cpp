/*
 * Puts the mission bar on a table and keeps it up to date. VSLMissionTableBarPlace stays on the
 * place and listens to the service and to game updates; it creates and destroys the
 * VSLMissionTableBar, which does the drawing.
 */
#include "Features/LiveOps/VSLMissionTableBar.h"

#include "App/Session/ModelsManager.h"
#include "Core/Events/VSLTableEvents.h"
#include "Core/Services/VSLServiceLocator.h"

namespace Vostrel {
namespace {

const Registered<VSLMissionTableBar, VSLMissionTableBarPlace> registered;

}  // namespace

void VSLMissionTableBar::Describe(Description<VSLMissionTableBar>& d) {
  using T = VSLMissionTableBar;
  d.Base<Component>().Fields<&T::progressBar, &T::taskList, &T::timer, &T::tip>().Methods<&T::OnPressed>();
}

void VSLMissionTableBar::Refresh() {
  const auto missions = GetService<IVSLLiveOpsService>();
  // A running gain draws the stored progress itself at its end; drawing it now would give the
  // result away.
  if (!progressBar->IsAnimating()) progressBar->Show(missions->LocalPlayerMissionData());
  taskList->Show(missions->LiveOpsData().missions, missions->GetTableMultiplier());
  ShowTime();
}

void VSLMissionTableBar::ShowTime() {
  const auto missions = GetService<IVSLLiveOpsService>();
  timer->GetNode().SetActive(missions->HasTimerPassedThreshold());
  timer->SetText(missions->GetTimeRemainingString());
}

void VSLMissionTableBar::OnPressed() {
  if (progressBar->IsAnimating()) progressBar->Hurry();
  else tip->ToggleState();
}

void VSLMissionTableBarPlace::OnCreated() {
  _missions = FindService<IVSLLiveOpsService>();
  // Refresh relies on _missions, so without the service nothing is subscribed.
  if (!_missions) return;
  _missions->OnLiveOpsUpdated.AddOnce(this, &VSLMissionTableBarPlace::Refresh);
  _missions->OnLiveOpsTimeRemainingUpdate.Add(this, [this] {
    if (_bar) _bar->ShowTime();
  });
  _missions->OnGain.Add(this, [this](const VSLMissionProgressData& gained) {
    if (_bar) _bar->AnimateGain(gained);
  });
  GetService<IVSLEventsService>()->AddEventListener<VSLOnGameUpdateEvent>(this, &VSLMissionTableBarPlace::Refresh);
  Refresh();
}

void VSLMissionTableBarPlace::Refresh() {
  const bool isShown = _missions->IsShowMissionBarInGame();
  // Acts only on a change. If the bundle gives no bar, _bar stays null and the next Refresh tries
  // again.
  if (isShown != bool(_bar)) {
    if (_bar) Destroy(&_bar->GetNode());
    Node* made = isShown ? _missions->CreateComponentInstance("mission_progress_visual", &GetNode()) : nullptr;
    _bar = made ? made->Get<VSLMissionTableBar>() : nullptr;
  }
  // Told once per change of table: ids 7, 0, 7 give one report, as 0 is skipped before _toldAt is
  // touched.
  if (const auto table = Models().curGameId; table != 0 && std::exchange(_toldAt, table) != table) {
    _missions->ReportTableBarVisible(_missions->IsLiveOpsActive());
  }
  if (_bar) _bar->Refresh();
}

}  // namespace Vostrel
