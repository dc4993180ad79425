/*
 * Runs two dialogs of the builder. The first plays its animation once and then closes by itself;
 * the second waits for the player, reports its showing and each choice as an impression, and
 * either leads to a table or closes.
 */
#include "Features/Builder/BuilderDialogs.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/AppManager.h"
#include "Core/Helpers/AnimationUtilities.h"
#include "Engine/Sound/Sound.h"
#include "Features/Table/JoinTableManager.h"

namespace Vostrel {
namespace {

const Registered<BuilderCompletedDialog> completed;
const Registered<DiamondsDialog> diamonds;

}  // namespace

void BuilderCompletedDialog::Show(const std::string& name) {
  _name->text = name;
  Sound::Play("Builder_completed");
  // A PlayShow still running from an earlier call would otherwise close the dialog in the middle
  // of the new animation.
  StopAllRoutines();
  StartRoutine(PlayShow());
}

Routine BuilderCompletedDialog::PlayShow() {
  co_await PlayState(_animator, "Show", 0);
  OnCloseClick();
}

FIELDS_OF(VSLBaseDialog, BuilderCompletedDialog, &T::_animator, &T::_name)

void DiamondsDialog::Show(const DiamondsDialogInput& input) {
  _headerText->text = input.HeaderText;
  // The impression's name hangs on the exact header text, so a changed wording falls to "ood". It
  // is kept for the click and the close.
  _impressionName = input.HeaderText == "Earn Diamonds" ? "earn_diamonds_pop_up" : "ood";
  Impression("builder", _impressionName, {}, {{VSLDataKey::trigger, Boxed(input.Trigger)}});
  PreAnimate();
  Animate(true);
}

void DiamondsDialog::OnCTA() {
  Impression("builder", _impressionName, "click");
  AppManager::Instance()->CloseAllPopupsAndDialogs();
  JoinTableManager::Instance()->QuickJoinTable();
}

void DiamondsDialog::OnCloseButtonClicked() {
  Impression("builder", _impressionName, "close");
  OnCloseClick();
}

// CloseNow is handed over as the callback, so the dialog can animate out before it goes.
void DiamondsDialog::OnCloseClick() { Animate(false, Callback<>(this, &DiamondsDialog::CloseNow)); }

void DiamondsDialog::Describe(Description<DiamondsDialog>& d) {
  using T = DiamondsDialog;
  d.Base<VSLBaseDialog>().Fields<&T::_headerText>().Methods<&T::OnCTA, &T::OnCloseButtonClicked>();
}

}  // namespace Vostrel
