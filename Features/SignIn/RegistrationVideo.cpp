/*
 * Puts the film behind the sign-in screen and moves it clear of the cutout. The controller copies
 * the prefab, connects player, clip and texture, and leaves the waiting to a routine that answers
 * once a picture is there. VideoMover works on its own beside it, and a film without one still
 * plays.
 */
#include "Features/SignIn/RegistrationVideo.h"

#include "Core/Base/VSLCoroutineRunner.h"
#include "Engine/Render/Screen.h"

namespace Vostrel {
namespace {
const Registered<VideoMover> registered;
}

void RegistrationVideoSequenceController::StartBehaviour(RegistrationVideoInput input,
                                                         Callback<const RegistrationVideoOutput&> onModuleFinished) {
  ModuleControllerBase::StartBehaviour(std::move(input), std::move(onModuleFinished));
  if (!_parameters.Prefab) return Fail("Video prefab was null!");
  Node& film = _parameters.Prefab->Copy();
  film.name = _parameters.Prefab->name;
  film.SetActive(true);
  if (auto* mover = film.GetInChildren<VideoMover>()) mover->RunBehaviour();
  const Ref<VideoPlayer> player = film.GetInChildren<VideoPlayer>();
  if (!player) return Fail("Video Player was not attached to prefab!");
  // Target and clip have to be set before the routine starts, because it calls Prepare.
  player->target = _parameters.RenderTexture;
  player->clip = _parameters.Clip;
  VSLCoroutineRunner::StartCoroutine(WaitForVideoPrepare(player));
}

Routine RegistrationVideoSequenceController::WaitForVideoPrepare(Ref<VideoPlayer> player) {
  // The routine belongs to the shared runner and can outlast this controller, so a reference is
  // taken before the first wait and tested before the answer.
  const Ref<RegistrationVideoSequenceController> self = this;
  player->Prepare();
  while (player && !player->IsPrepared()) co_await NextFrame();
  if (player) player->Play();
  while (player && player->Frame() < 1) co_await NextFrame();
  // If the film or the controller has gone in the meantime, nobody is answered.
  if (self && player) RunCallback({});
}

void VideoMover::Describe(Description<VideoMover>& d) {
  using T = VideoMover;
  d.Base<Component>().Fields<&T::_videoCutoutSize>().Optional<&T::_safeZoneObject, &T::_videoObject>();
}

void VideoMover::RunBehaviour() {
  // Both references are optional in Describe, so a prefab may lack them; the routine below uses
  // them untested.
  if (!_safeZoneObject || !_videoObject) return VSLLogger::LogException("Some editor references were not set!");
  VSLLogger::Log("Adjusting video location");
  StartRoutine(UpdateScreen());
}

Routine VideoMover::UpdateScreen() {
  const auto cutout = static_cast<float>(_videoCutoutSize);
  _videoObject->SetAnchoredPosition({0, cutout});
  co_await NextFrame();
  // Height outside the safe area, at top and bottom together, in units of the design. With 2400
  // pixels, a safe area of 2280 and 3 pixels per unit it is 40, and the object goes to -40. A safe
  // area of 2100 gives 100, which is cut to the default size of 80.
  const float covered = (Screen::PixelSize().y - Screen::SafeArea().Size().y) / Screen::PixelsPerUnit();
  if (covered > 0) _safeZoneObject->SetAnchoredPosition({0, -std::min(covered, cutout)});
}

}  // namespace Vostrel
