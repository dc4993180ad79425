#pragma once

#include <vector>

#include "Core/Base/VSLBaseMono.h"
#include "Core/Services/EngineCamera.h"
#include "Core/Services/VSLBaseService.h"

namespace Vostrel {

class IVSLCameraService : public virtual IVSLBaseService {
 public:
  using Cameras = std::vector<Ref<EngineCamera>>;

  virtual void RegisterCam(EngineCamera& camera) = 0;
  virtual void UnregisterCam(EngineCamera& camera) = 0;
  virtual Cameras GetOverlayCams() const = 0;
  virtual Cameras GetBaseCams() const = 0;
};

// Keeps every overlay camera on top of every base camera while screens and dialogs bring and take theirs.
class VSLCameraService : public VSLBaseService, public IVSLCameraService {
 public:
  static void Describe(Description<VSLCameraService>& d);

  void RegisterCam(EngineCamera& camera) override;
  void UnregisterCam(EngineCamera& camera) override;
  Cameras GetOverlayCams() const override { return _overlayCams; }
  Cameras GetBaseCams() const override { return _baseCams; }

 protected:
  void Start() override { OnInitComplete(); }

 private:
  Cameras& ListOf(const EngineCamera& camera);
  void StackOverlays();

  Cameras _overlayCams, _baseCams;
};

// Registers the camera of its node while it is enabled.
class VSLCamComponent : public VSLBaseMono {
 public:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  Ref<IVSLCameraService> CameraService;
  Ref<Vostrel::EngineCamera> EngineCamera;
};

}  // namespace Vostrel
