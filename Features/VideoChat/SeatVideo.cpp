/*
 * Binds one player at the table to his video surface and mute marks. SetPlayer creates the
 * CallSeat that the manager follows, and Refresh then asks the manager about this seat whenever
 * Changed fires. The seat's lifetime is the player's presence in the call.
 */
#include "Features/VideoChat/SeatVideo.h"

#include "Core/Data/IVSLPlayerPictures.h"
#include "Features/VideoChat/VideoCallManager.h"

namespace Vostrel {
namespace {

const Registered<SeatVideo> registered;

}  // namespace

std::string SeatVideo::PersonOf(const std::string& avatarId) {
  const auto pictures = IVSLPlayerPictures::Current;
  const auto picture = pictures ? pictures->GetDefaultAvatar(avatarId) : nullptr;
  // For "player_7" rfind gives 6, so the text from index 7 is "7". Without an underscore npos + 1
  // wraps to 0 and the whole name is returned.
  return picture ? picture->name.substr(picture->name.rfind('_') + 1) : "";
}

void SeatVideo::SetPlayer(const Player& player) {
  if (_seat && _seat->playerId == player.id && _seat->user == static_cast<std::uint32_t>(player.seat)) return;
  // Destroying the old seat empties the manager's reference to it, which takes the former player
  // out of the call.
  _seat = std::make_unique<CallSeat>();
  _seat->user = static_cast<std::uint32_t>(player.seat);
  _seat->playerId = player.id;
  _seat->isLocal = player.isLocal;
  _person = PersonOf(player.avatarId);
  if (const auto call = VideoCallManager::Instance()) call->TakeSeat(*_seat);
  Refresh();
}

void SeatVideo::OnEnabled() {
  if (const auto call = VideoCallManager::Instance()) call->Changed.Add(this, &SeatVideo::Refresh);
  Refresh();
}

void SeatVideo::OnDisabled() {
  if (const auto call = VideoCallManager::Instance()) call->Changed.Remove(this, &SeatVideo::Refresh);
}

void SeatVideo::Refresh() {
  const auto call = VideoCallManager::Instance();
  if (!call || !_seat) return;
  const bool isLive = call->IsVideoLive(*_seat);
  if (isLive) {
    // The source is set before the surface is switched on, so that it opens with the right
    // picture.
    videoSurface->SetSource(_seat->isLocal ? VideoSource{.person = _person} : VideoSource{_seat->user, call->ChannelName(), _person});
  }
  videoSurface->ToggleSurfaceState(isLive);
  const auto marks = call->MarksOf(*_seat);
  micMutedIcon->SetActive(marks.microphone);
  speakerMutedIcon->SetActive(marks.speaker);
}

void SeatVideo::Describe(Description<SeatVideo>& d) {
  using C = SeatVideo;
  d.Base<Component>().Fields<&C::videoSurface, &C::shade, &C::micMutedIcon, &C::speakerMutedIcon>();
}

}  // namespace Vostrel
