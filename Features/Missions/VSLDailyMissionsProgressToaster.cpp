/*
 * Shows a small notice that a mission has moved on, with a bar that fills from the old progress to
 * the new. Initialize takes the boxed update, checks it against the service's current model and
 * hides the notice if the two no longer fit. Otherwise it sets the views and leaves the timed part
 * to Fill.
 */
#include "App/Analytics/AnalyticsManager.h"
#include "Core/Dialogs/VSLBaseToaster.h"
#include "Core/Motion/VSLFillTween.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Animation/Animator.h"
#include "Engine/UI/Text.h"
#include "Features/Missions/IVSLDailyMissionsService.h"
#include "Features/Missions/VSLDailyMissionsModel.h"

namespace Vostrel {
namespace {

// The notice of a mission's progress. Its animator has the states Progress and Completed.
class VSLDailyMissionsProgressToaster : public VSLBaseToaster {
 public:
  void Initialize(const Boxed& data = {}) override;
  static void Describe(Description<VSLDailyMissionsProgressToaster>& d);

 private:
  Routine Fill(float progress, bool isFinished);

  Ref<Image> _picture;
  Ref<Text> _descriptionText;
  Ref<VSLFillTween> _progressBar;
  Ref<Animator> _animator;
  // Seconds for which the bar stands at the old progress before it moves.
  float _showProgressDelay = 0.4f;
};

const Registered<VSLDailyMissionsProgressToaster> registered;

void VSLDailyMissionsProgressToaster::Initialize(const Boxed& data) {
  VSLBaseToaster::Initialize(data);
  const auto* update = data.As<VSLDailyMissionsMissionProgressUpdate>();
  if (!update) return;
  const auto& mission = update->mission;
  const auto missions = GetService<IVSLDailyMissionsService>();
  const auto* model = missions ? missions->Model() : nullptr;
  // The slot is looked up again because it may hold another mission by now: a notice for 5 of 10
  // is hidden when the model says 2 of 10.
  const auto* now = model ? model->Find(update->index, update->type) : nullptr;
  // The player has read it in the popup, the mission was collected, or its day ended, while the notice waited.
  if (!now || now->isRead || now->type != mission.type || now->cap != mission.cap || now->progress < mission.progress)
    return GetNode().SetActive(false);
  _picture->sprite = model->PictureOf(mission.type);
  _descriptionText->text = mission.title.ToString();
  // For a step from 3 to 5 with a cap of 10, the bar starts at 3 of 10 and Fill later takes it to
  // 5.
  _progressBar->Init(
      {.CurrentAmount = VSLReactiveObject(static_cast<float>(update->old_progress)), .MaxAmount = static_cast<float>(mission.cap)});
  StartRoutine(Fill(static_cast<float>(mission.progress), mission.finished));
  Impression("daily_mission", mission.finished ? "open_task_completed_popup" : "open_progress_popup");
}

Routine VSLDailyMissionsProgressToaster::Fill(float progress, bool isFinished) {
  _animator->Play("Progress");
  co_await Seconds(_showProgressDelay);
  _progressBar->FillTo(progress);
  // FillTo is not awaited, so the Completed state begins together with the filling.
  if (isFinished) _animator->Play("Completed");
}

FIELDS_OF(VSLBaseToaster, VSLDailyMissionsProgressToaster, &T::_picture, &T::_descriptionText, &T::_progressBar, &T::_animator,
          &T::_showProgressDelay)

}  // namespace
}  // namespace Vostrel
