#pragma once

#include "Core/Base/VSLSingleton.h"
#include "Engine/Kits/VideoCall.h"
#include "Features/VideoChat/CallSeat.h"

namespace Vostrel {

// Seeing and hearing each other. The player takes part in his table's call for as long as he isn't alone there; views
// show what they are told here, and refresh with Changed.
class VideoCallManager : public VSLSingleton<VideoCallManager> {
 public:
  static void Describe(Description<VideoCallManager>& d);

  Callback<> Changed;
  Callback<bool> OnVideoMuteEvent;                                              // the player's own camera
  Callback<const std::string&, std::uint32_t> OnUserJoinedChannelSuccessfully;  // channel and own number

  // ---- The table
  // Adds a player to the call for as long as `seat` lives.
  void TakeSeat(CallSeat& seat);
  // The manager calls these by itself when the table, the player's seat or his company changes.
  void JoinTableVideoChannel();
  void LeaveTableVideoChannel();
  void RejoinTableVideoChannel();

  // ---- The player's own camera before he sits down. At a table it stays on.
  void StartLocalPlayerPreview();
  void StopLocalPlayerPreview();

  // ---- His buttons
  void HandleCameraButtonClick(bool isPlayerClick = true);
  void HandleMicButtonClick();
  bool IsCameraAllowed() const { return _isCameraAllowed; }
  bool IsMicrophoneAllowed() const { return _isMicrophoneAllowed; }
  std::string CameraTimerText() const;  // empty unless the camera opens again by itself

  // ---- Who is muted
  void SetVideoMute(bool isMute, bool onAppPause);
  void SetAllAudioMute(bool isMute);                                             // the player's microphone and all other players' voices
  void SetPlayerRemoteAudioMuteState(const std::string& playerId, bool isMute);  // mutes another player on this device only
  bool IsPlayerMuteLocally(const std::string& playerId) const;
  void BlockPlayer(const std::string& playerId);

  // ---- For views
  bool IsVideoLive(const CallSeat& seat) const;
  struct Marks {
    bool microphone = false, speaker = false;
    bool operator==(const Marks&) const = default;
  };
  Marks MarksOf(const CallSeat& seat) const;
  std::string ChannelName() const { return _channelName; }

  // ---- Faces before his camera
  bool IsFaceDetected = false, IsFaceDetectionOn = false;
  VideoCallFaces CurrentFaceDetectionInfo;
  void ToggleFaceDetection(bool isOn);

  void Init() override;
  void OnUpdate() override;
  void OnDestroyed() override;
  void OnApplicationPause(bool paused) override;

 private:
  struct RemoteUser {
    bool hasPicture = false, isVideoOffline = false, isAudioMuted = false;
  };

  void LoadEngine();
  void SitDown();
  void StandUp();
  const CallSeat* OwnSeat() const;
  const CallSeat* SeatOf(std::uint32_t user) const;
  bool IsHeard(std::uint32_t user) const;
  void UpdatePermissions();
  void ApplyOwnMutes();
  void HearOthers();
  void FollowCameraTimer(bool isMute);
  Routine OpenCameraLater();

  RemoteUser* Find(const VideoCallEvent& event);
  void OnRemoteUserJoined(const VideoCallEvent& event);
  void OnRemoteUserOffline(const VideoCallEvent& event);
  void OnRemoteUserAudioMuteChanged(const VideoCallEvent& event);
  void OnFirstRemoteVideoFrame(const VideoCallEvent& event);
  void OnRemoteUserVideoStateChanged(const VideoCallEvent& event);
  void OnUserJoinChannelSuccess(const VideoCallEvent& event);
  void OnLocalError(const VideoCallEvent& event);
  void OnLocalConnectionLost(const VideoCallEvent& event);
  void OnLocalVideoStateChanged(const VideoCallEvent& event);
  void OnLocalFacePositionChanged(const VideoCallFaces& faces);

  bool _hasEngine = false, _isAtTable = false, _isJoined = false, _isPaused = false;
  bool _isLocalPreviewEnabled = false, _isVideoMute = false, _isAllAudioMuted = false;
  bool _isCameraAllowed = false, _isMicrophoneAllowed = false, _didAskForPermissions = false;
  std::string _channelName;      // empty: he is in no call and waits for none
  std::string _lastChannelName;  // the channel to which localAudioMutedPlayers belongs
  std::uint32_t _ownUser = 0;    // the seat number under which the player joined the channel
  std::map<std::uint32_t, RemoteUser> _remoteUsers;
  std::vector<Ref<CallSeat>> _seats;
  std::vector<std::string> localAudioMutedPlayers;
  std::int32_t _muteInstanceId = 0, _videoMuteCounter = 0;
  double _nextLook = 0, _nextTry = 0;
  RoutineHandle _cameraTimer;
};

}  // namespace Vostrel
