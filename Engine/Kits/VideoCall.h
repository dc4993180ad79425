#pragma once

#include "Engine/Kits/Kit.h"

namespace Engine {

class Node;

// What an event tells; the rest stays at its default.
struct VideoCallEvent {
  std::string channel;
  std::uint32_t user = 0;
  std::int32_t state = 0, reason = 0;
  bool muted = false;
  std::string message;
  static void Describe(Description<VideoCallEvent>& d);
};

struct VideoCallFaces {
  std::int32_t imageWidth = 0, imageHeight = 0;
  std::vector<Rect> areas;
  std::vector<std::int32_t> distances;
  static void Describe(Description<VideoCallFaces>& d);
};

struct VideoCallSetup {
  std::string applicationId, logFile;
  std::int32_t channelProfile = 0, audioScenario = 0, area = -1, logLevel = 0;
  static void Describe(Description<VideoCallSetup>& d);
};

struct VideoEncoding {
  std::int32_t codec = 0, width = 0, height = 0, framesPerSecond = 0, orientation = 0, degradation = 0;
  static void Describe(Description<VideoEncoding>& d);
};

// Whose camera a picture shows: user 0 is the player himself, who needs no channel. `person` is for where there are no
// cameras.
struct VideoSource {
  std::uint32_t user = 0;
  std::string channel, person;
};

// The real-time call at a table. Profiles, roles and states are numbers, as the kit counts them.
class VideoCallKit : public Kit {
 public:
  VideoCallKit();

  // False: there is no video engine, and every other call does nothing.
  bool Create(const VideoCallSetup& setup) { return Get<bool>("create", Write(setup).as_object()); }
  void Release() { Tell("release"); }
  void SetEncoding(const VideoEncoding& encoding) { Tell("setEncoding", Write(encoding).as_object()); }
  void SetAudioProfile(std::int32_t profile) { Tell("setAudioProfile", {{"profile", profile}}); }
  void SetClientRole(std::int32_t role) { Tell("setClientRole", {{"role", role}}); }
  void SetParameters(const std::string& json) { Tell("setParameters", {{"json", json}}); }

  void EnableVideo(bool on) { Tell("enableVideo", {{"on", on}}); }
  void EnableAudio(bool on) { Tell("enableAudio", {{"on", on}}); }
  void ShowPreview(bool on) { Tell("showPreview", {{"on", on}}); }
  bool IsSpeakerphoneOn() { return Get<bool>("isSpeakerphoneOn"); }
  bool CanDetectFaces() { return Get<bool>("canDetectFaces"); }
  void DetectFaces(bool on) { Tell("detectFaces", {{"on", on}}); }

  void Join(const std::string& token, const std::string& channel, std::uint32_t user) {
    Tell("join", {{"token", token}, {"channel", channel}, {"user", user}});
  }
  void Leave() { Tell("leave"); }
  void MuteLocalVideo(bool muted) { Tell("muteLocalVideo", {{"muted", muted}}); }
  void MuteLocalAudio(bool muted) { Tell("muteLocalAudio", {{"muted", muted}}); }
  void MuteAllRemoteAudio(bool muted) { Tell("muteAllRemoteAudio", {{"muted", muted}}); }
  void MuteRemoteAudio(std::uint32_t user, bool muted) { Tell("muteRemoteAudio", {{"user", user}, {"muted", muted}}); }

  using Event = Callback<const VideoCallEvent&>;
  Event remoteUserJoined, remoteUserLeft, remoteAudioMuted, joined, firstRemoteFrame, remoteVideoStateChanged, failed, connectionLost,
      firstLocalFrame, localVideoStateChanged;
  Callback<const VideoCallFaces&> facesMoved;

  // Makes a node below another one that shows a camera for as long as it is active; none when there is nothing to see.
  // A phone's build puts its own function here.
  std::function<Node*(Node& place, const VideoSource& source)> show;
};

}  // namespace Engine
