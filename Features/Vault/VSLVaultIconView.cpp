/*
 * Draws the vault's icon from what the service holds, and reports its arrival and its clicks. Init
 * draws the state once and listens for progress. A progress event with a rise runs a tween from
 * the old share to the new one and ends in a full redraw; without a rise the redraw comes at once.
 */
#include "Features/Vault/VSLVaultIconView.h"

#include "App/Analytics/AnalyticsManager.h"

namespace Vostrel {
namespace {

const Registered<VSLVaultIconView> registered;

}  // namespace

void VSLVaultIconView::Describe(Description<VSLVaultIconView>& d) {
  using T = VSLVaultIconView;
  d.Base<VSLBaseMono>().Injected<&T::_vaultService>().Methods<&T::OnClicked>();
  d.Fields<&T::icon, &T::progress, &T::_animator, &T::_milestoneReachedAnimator, &T::screen>();
}

void VSLVaultIconView::Init() {
  VSLBaseMono::Init();
  EventsService->AddEventListener(this, &VSLVaultIconView::OnProgress);
  icon->Came.Add(this, [this] { Report(); });
  ShowState();
}

// Being hidden has ended the animation.
void VSLVaultIconView::OnEnabled() {
  // The service may not be injected yet when this runs. A tween that is still alive redraws at its
  // end, so it is left alone.
  if (_vaultService && !_filling.IsAlive()) ShowState();
}

void VSLVaultIconView::ShowState() {
  const auto* vault = _vaultService->GetData();
  if (!vault) return;
  const auto settings = _vaultService->GetSettings();
  ShowProgress(vault->CurrentProgress());
  icon->HurryFrom(vault->meta.timer_danger_threshold_seconds);
  icon->SetText(vault->IsVaultFull() ? "Full!" : "");
  icon->SetDot(vault->ShouldShowIndicator());
  _animator->Play(vault->IsVaultFull() ? settings->AnimationStateFull : settings->AnimationStateNotFull);
}

void VSLVaultIconView::ShowProgress(float filled) {
  const auto settings = _vaultService->GetSettings();
  icon->SetProgress(filled);
  // During a tween the full colour comes only when the share gets to 1.
  progress->color = filled < 1 ? settings->ProgressBarTableNotFullColor : settings->ProgressBarTableFullColor;
}

void VSLVaultIconView::OnProgress(const VSLOnVaultTableProgress& event) {
  if (event.HasJustReachedMilestone) _milestoneReachedAnimator->Play("MilestoneUnlocked", 0);
  // Ended first, or two tweens would move the same ring.
  _filling.Kill();
  const float from = event.InitialProgress, to = event.CurrentProgress;
  // The service sends equal ends for a change that isn't a gain, and then there is nothing to
  // animate.
  if (to <= from) return ShowState();
  // Ending at 0.5 with a ProgressBarFillSpeed of 2 takes 1 second, wherever it starts.
  _filling = Tween::Value(from, to, to * _vaultService->GetSettings()->ProgressBarFillSpeed, [this](float now) { ShowProgress(now); })
                 .Ease(Ease::InOutSine)
                 .Target(*this)
                 .OnComplete(this, &VSLVaultIconView::ShowState);
}

void VSLVaultIconView::OnClicked() {
  _vaultService->OnIconClick();
  Report("click");
}

void VSLVaultIconView::Report(const std::string& action) const {
  const auto* vault = _vaultService->GetData();
  Impression(screen == VSLScreensEnum::GAME ? "table" : "lobby", "piggy_icon_active", action,
             vault ? vault->Told() : AnalyticsManager::Parameters());
}

}  // namespace Vostrel
