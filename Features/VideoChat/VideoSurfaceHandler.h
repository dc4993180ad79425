#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Kits/VideoCall.h"
#include "Engine/Scene/Node.h"

namespace Vostrel {

// Fills its node with what somebody's camera shows.
class VideoSurfaceHandler : public Component {
 public:
  static void Describe(Description<VideoSurfaceHandler>& d);

  void SetSource(const VideoSource& source);
  void ToggleSurfaceState(bool isEnabled);
  bool GetEnabled() const { return Enable; }
  Callback<> TextureApplied;  // there is a picture

 private:
  void ShowPicture();

  bool Enable = false;
  VideoSource _source;
  Ref<Node> _picture;
};

}  // namespace Vostrel
