#include "Engine/Kits/VideoCall.h"

#include "Engine/Loop/Clock.h"

namespace Engine {
namespace {

// Somebody who sways before a wall of his own colour.
VideoPicture Portrait(std::uint32_t user) {
  constexpr std::int32_t size = 120;
  VideoPicture picture{size, size, std::vector<std::uint8_t>(size * size * 4)};
  const float sway = 4 * std::sin(static_cast<float>(std::fmod(Clock::RealTime(), 1000)) + user);
  const auto tint = [user](int part) { return static_cast<std::uint8_t>(70 + (user * 67 + part * 83) % 120); };
  auto* pixel = picture.rgba.data();
  for (std::int32_t y = 0; y < size; ++y) {
    for (std::int32_t x = 0; x < size; ++x, pixel += 4) {
      const float dx = x - size / 2 - sway, head = std::hypot(dx, y - 50.f), body = std::hypot(dx / 1.3f, y - 125.f);
      const bool isHead = head < 24, isBody = body < 42;
      for (int part = 0; part < 3; ++part) {
        pixel[part] = isHead ? 225 - 35 * part : isBody ? 255 - tint(part) : tint(part);
      }
      pixel[3] = 255;
    }
  }
  return picture;
}

}  // namespace

VideoCallKit::VideoCallKit() : Kit("videoCall"), picture(Portrait) {
  Connect("remoteUserJoined", remoteUserJoined);
  Connect("remoteUserLeft", remoteUserLeft);
  Connect("remoteAudioMuted", remoteAudioMuted);
  Connect("joined", joined);
  Connect("firstRemoteFrame", firstRemoteFrame);
  Connect("remoteVideoStateChanged", remoteVideoStateChanged);
  Connect("failed", failed);
  Connect("connectionLost", connectionLost);
  Connect("firstLocalFrame", firstLocalFrame);
  Connect("localVideoStateChanged", localVideoStateChanged);
  Connect("facesMoved", facesMoved);
}

}  // namespace Engine
