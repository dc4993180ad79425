/*
 * Shows one video picture under its node. SetSource chooses whose, ToggleSurfaceState shows or
 * hides it, and ShowPicture creates it when first needed.
 */
#include "Features/VideoChat/VideoSurfaceHandler.h"

#include "Engine/Animation/Tween.h"
#include "Engine/Kits/Kits.h"
#include "Engine/UI/Canvas.h"

namespace Vostrel {
namespace {

const Registered<VideoSurfaceHandler> registered;

constexpr float _appearDuration = 0.35f;

}  // namespace

void VideoSurfaceHandler::Describe(Description<VideoSurfaceHandler>& d) { d.Base<Component>(); }

void VideoSurfaceHandler::SetSource(const VideoSource& source) {
  const bool isSame = source.user == _source.user && source.channel == _source.channel && source.person == _source.person;
  // SeatVideo sets the source at every refresh; without this test the picture would be rebuilt and
  // faded in each time.
  if (isSame && _picture) return;
  _source = source;
  if (_picture) Destroy(_picture.Get());
  _picture = nullptr;
  if (Enable) ShowPicture();
}

void VideoSurfaceHandler::ToggleSurfaceState(bool isEnabled) {
  if (std::exchange(Enable, isEnabled) == isEnabled) return;
  // Hiding keeps the picture, so showing it again needs no new one.
  if (isEnabled) ShowPicture();
  else if (_picture) _picture->SetActive(false);
}

void VideoSurfaceHandler::ShowPicture() {
  if (!_picture) _picture = Engine::Kits::VideoCall().show(GetNode(), _source);
  // Without a picture there is no fade and no TextureApplied.
  if (!_picture) return;
  _picture->SetActive(true);
  if (auto* group = GetNode().Get<Group>()) {
    group->alpha = 0;
    Tween::Fade(*group, 1, _appearDuration);
  }
  TextureApplied.SafeInvoke();
}

}  // namespace Vostrel
