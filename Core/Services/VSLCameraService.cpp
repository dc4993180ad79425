/*
 * Sorts the enabled cameras into base and overlay lists and gives each base camera the whole
 * overlay list as its stack. The component hands its node's camera to the service when enabled and
 * takes it back when disabled, and both calls end by rebuilding the stacks.
 */
#include "Core/Services/VSLCameraService.h"

#include "Core/Services/VSLServiceLocator.h"

namespace Vostrel {
namespace {

const Registered<EngineCamera, VSLCamComponent> registered;

}  // namespace

void VSLCameraService::Describe(Description<VSLCameraService>& d) { d.Base<VSLBaseService>().Implements<IVSLCameraService>(); }

VSLCameraService::Cameras& VSLCameraService::ListOf(const EngineCamera& camera) {
  return camera.type == EngineCamera::Type::Overlay ? _overlayCams : _baseCams;
}

void VSLCameraService::RegisterCam(EngineCamera& camera) {
  ListOf(camera).emplace_back(&camera);
  StackOverlays();
}

// The camera's type picks the list to search, so it must not change while the camera is
// registered.
void VSLCameraService::UnregisterCam(EngineCamera& camera) {
  auto& list = ListOf(camera);
  if (const auto found = std::ranges::find(list, &camera); found != list.end()) list.erase(found);
  StackOverlays();
}

void VSLCameraService::StackOverlays() {
  // Entries that have become null go first, as the loop below dereferences each base camera.
  std::erase(_baseCams, nullptr);
  std::erase(_overlayCams, nullptr);
  for (const auto& camera : _baseCams) camera->stack = _overlayCams;
}

void VSLCamComponent::OnEnabled() {
  CameraService = GetService<IVSLCameraService>();
  EngineCamera = GetNode().Get<Vostrel::EngineCamera>();
  if (CameraService) CameraService->RegisterCam(*EngineCamera);
}

void VSLCamComponent::OnDisabled() {
  if (CameraService && EngineCamera) CameraService->UnregisterCam(*EngineCamera);
}

}  // namespace Vostrel
