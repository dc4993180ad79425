/*
 * Brings the player to the board and explains it. The lobby icon follows the ball balance that the
 * service gives and opens the screen when pressed. The tutorial feeds a fixed list of steps to its
 * base class and holds one button locked from Begin until the last step is done. The how-to panel
 * fits its fixed rows to the data it is given.
 */
#include "Features/Pachinko/PachinkoGuides.h"

#include "Core/Base/Impressions.h"
#include "Engine/Input/Input.h"
#include "Features/Pachinko/VSLPachinkoService.h"

namespace Vostrel {
namespace {

const Registered<VSLPachinkoIconWidgetView, VSLPachinkoFtueSequencerComponent, VSLPachinkoHowToGetInfo> registered;

// StepIndex equals the place in the list, so a step put in the middle shifts the numbers after it.
// Step 3 has no action of its own.
std::vector<VSLFtueStepData> Steps() {
  using enum VSLDynamicActionType;
  return {
      {.StepIndex = 0, .Actions = {{play_animation_clip, {"pachinko_girl_dealer", "idle_5"}}}},
      {.StepIndex = 1, .Actions = {{change_canvas_order, {"pachinko_how_to_get_btn", true}, true}}},
      {.StepIndex = 2, .Actions = {{open_popup_page, {"pachinko_screen", "how_to_get"}, true}}},
      {.StepIndex = 3},
      {.StepIndex = 4, .Actions = {{play_animation_clip, {"pachinko_drop_buttons", "wave_light"}}}},
  };
}

}  // namespace

// ---- The icon

void VSLPachinkoIconWidgetView::Describe(Description<VSLPachinkoIconWidgetView>& d) {
  using T = VSLPachinkoIconWidgetView;
  d.Base<VSLBaseMono>().Fields<&T::icon, &T::balls, &T::ballsAmount>().Injected<&T::_pachinkoService>();
  d.Methods<&T::OnWidgetPressed>();
}

void VSLPachinkoIconWidgetView::Init() {
  VSLBaseMono::Init();
  const auto amount = _pachinkoService->GetPachinkoBallsAmount();
  _following = amount.Subscribe(this, &VSLPachinkoIconWidgetView::ShowBalls);
  // The present amount is shown by hand, so the label doesn't have to wait for the first change.
  ShowBalls(amount.ReactiveValue());
  icon->Came.Add(this, [this] { ReportImpression(*this, ""); });
}

void VSLPachinkoIconWidgetView::ShowBalls(std::int64_t owned) {
  balls->SetActive(owned > 0);
  ballsAmount->text = Format("{0:N0}", owned);
}

void VSLPachinkoIconWidgetView::OnWidgetPressed() {
  // With two or more fingers down the press counts for nothing: no click is reported and no screen
  // opens.
  if (Input::Touches().size() > 1) return;
  ReportImpression(*this, "click", false);
  _pachinkoService->OpenPachinkoScreen();
}

// ---- The tutorial

void VSLPachinkoFtueSequencerComponent::Describe(Description<VSLPachinkoFtueSequencerComponent>& d) {
  d.Base<VSLFtueSequencerComponent>().Fields<&VSLPachinkoFtueSequencerComponent::howToGetButtonRayCaster>();
}

// The lock set here is lifted only in OnLastStepDone, so the sequence has to reach its last step
// for the button to work again.
void VSLPachinkoFtueSequencerComponent::Begin() {
  GetNode().SetActive(true);
  Init({Steps(), 0, VSLPachinkoService::FEATURE_NAME});
  howToGetButtonRayCaster->interactable = false;
}

void VSLPachinkoFtueSequencerComponent::OnLastStepDone() {
  howToGetButtonRayCaster->interactable = true;
  VSLFtueSequencerComponent::OnLastStepDone();
}

// ---- How to get balls

void VSLPachinkoHowToGetInfo::Describe(Description<VSLPachinkoHowToGetInfo>& d) {
  using T = VSLPachinkoHowToGetInfo;
  d.Base<VSLBaseGenericView>().Fields<&T::_howToLocationsTextHolder, &T::rows>();
}

void VSLPachinkoHowToGetInfo::Init(VSLGeneralPanelInfoData data) {
  VSLBaseGenericView::Init(std::move(data));
  const auto& texts = InjectedData.Texts;
  // The size is checked first, because front() on an empty vector is undefined.
  _howToLocationsTextHolder->SetActive(!texts.empty() && !texts.front().empty());
  // With 5 rows and 3 image configs, rows 0 to 2 are shown and rows 3 and 4 hidden. Configs past
  // the last row get none.
  for (std::size_t i = 0; i < rows.size(); ++i) rows[i]->SetActive(i < InjectedData.ImagesConfigs.size());
}

}  // namespace Vostrel
