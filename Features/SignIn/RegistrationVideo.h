#pragma once

#include "Engine/Animation/Video.h"
#include "Features/SignIn/ModuleControllerBase.h"

namespace Vostrel {

struct RegistrationVideoInput {
  Ref<Node> Prefab;  // carries a VideoPlayer
  Ref<VideoClip> Clip;
  Ref<Texture> RenderTexture;
};
struct RegistrationVideoOutput : ModuleResponseBase {};

// Starts the film behind the sign-in screen and answers as soon as its first picture shows. The film stays.
class RegistrationVideoSequenceController : public ModuleControllerBase<RegistrationVideoInput, RegistrationVideoOutput> {
 public:
  void StartBehaviour(RegistrationVideoInput input, Callback<const RegistrationVideoOutput&> onModuleFinished) override;

 private:
  Routine WaitForVideoPrepare(Ref<VideoPlayer> player);
};

// Keeps the film clear of the camera in the phone's front.
class VideoMover : public Component {
 public:
  static void Describe(Description<VideoMover>& d);
  void RunBehaviour();

 private:
  Routine UpdateScreen();

  std::int32_t _videoCutoutSize = 80;  // height, in units of the design
  Ref<Node> _safeZoneObject, _videoObject;
};

}  // namespace Vostrel
