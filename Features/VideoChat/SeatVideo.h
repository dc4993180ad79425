#pragma once

#include "Features/VideoChat/CallSeat.h"
#include "Features/VideoChat/VideoSurfaceHandler.h"

namespace Vostrel {

// A player's video over his still picture, and the marks of a muted microphone or speaker.
class SeatVideo : public Component {
 public:
  static void Describe(Description<SeatVideo>& d);
  struct Player {
    std::string id, avatarId;
    std::int32_t seat = 0;
    bool isLocal = false;
  };
  void SetPlayer(const Player& player);
  // Where there are no cameras, the video shows whom the still picture shows: "player_7" is person 7.
  static std::string PersonOf(const std::string& avatarId);
  void SetDimmed(bool isDimmed) { shade->SetActive(isDimmed); }
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void Refresh();

  Ref<VideoSurfaceHandler> videoSurface;
  Ref<Node> shade, micMutedIcon, speakerMutedIcon;
  std::unique_ptr<CallSeat> _seat;  // none: nobody is there
  std::string _person;
};

}  // namespace Vostrel
