/*
 * Runs the tutorial step that gives the starter pack. ExecuteStep lets the base class run the
 * step, then starts GiveStarterPack at the step numbered unpackStepIndex. From there either the
 * closing of the unpack popup or the server's answer decides how the tutorial goes on.
 */
#include "Features/Album/VSLAlbumFtueSequencerComponent.h"

#include "Core/Base/VSLLogger.h"
#include "Core/Events/VSLFeatureEvents.h"

namespace Vostrel {
namespace {

const Registered<VSLAlbumFtueSequencerComponent> registered;

constexpr std::int32_t kOfferedStarterPack = 6;  // with this step the tutorial doesn't come again

}  // namespace

void VSLAlbumFtueSequencerComponent::ExecuteStep(std::int32_t stepIndex) {
  VSLFtueSequencerComponent::ExecuteStep(stepIndex);
  if (stepIndex != unpackStepIndex) return;
  GiveStarterPack();
  EventsService->InvokeVSLEvent(VSLOnFeatureFTUEStepEvent(InjectedData.EventFeatureName, kOfferedStarterPack));
}

Task<> VSLAlbumFtueSequencerComponent::GiveStarterPack() {
  co_await EndWith(this);
  // Listens before the request goes out, so a popup that closes before the answer is handled still
  // counts.
  EventsService->AddEventListener(this, &VSLAlbumFtueSequencerComponent::OnPopupClosed);
  const auto pack = co_await _albumService->RequestStarterPack();
  // With packs the listener stays on, and OnPopupClosed moves the tutorial on.
  if (pack && !pack->Packs->empty()) co_return;
  EventsService->RemoveEventListener(this, &VSLAlbumFtueSequencerComponent::OnPopupClosed);
  if (pack) {  // no packs: the player has had his starter pack before
    ExecuteNextStep();
    co_return;
  }
  // No answer at all ends the tutorial instead of leaving it stuck here.
  VSLLogger::LogException("VSLAlbumFtueSequencerComponent OnFtueStarterPackError");
  FinishFtue();
}

void VSLAlbumFtueSequencerComponent::OnPopupClosed(const VSLOnPopupClosedEvent& event) {
  if (event.PopupID != "UnpackPopup") return;
  EventsService->RemoveEventListener(this, &VSLAlbumFtueSequencerComponent::OnPopupClosed);
  ExecuteNextStep();
}

void VSLAlbumFtueSequencerComponent::Describe(Description<VSLAlbumFtueSequencerComponent>& d) {
  using T = VSLAlbumFtueSequencerComponent;
  d.Base<VSLFtueSequencerComponent>().Injected<&T::_albumService>().Fields<&T::unpackStepIndex>();
}

}  // namespace Vostrel
