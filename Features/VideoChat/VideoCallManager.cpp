/*
 * Runs the table's video call through the video kit. Views hand in seats, and OnUpdate regularly
 * compares them and the current game with the channel, then joins, leaves or changes it. The kit's
 * events fill _remoteUsers, from which IsVideoLive and MarksOf answer the views after Changed. The
 * player's mute wishes are kept in configData; _isVideoMute and _isAllAudioMuted hold what applies
 * now, including a pause, and ApplyOwnMutes combines them with the permissions before telling the
 * kit.
 */
#include "Features/VideoChat/VideoCallManager.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/AtStart.h"
#include "App/Session/ModelsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Helpers/Times.h"
#include "Core/Services/VSLPermissionsService.h"
#include "Engine/Data/Folders.h"
#include "Engine/Kits/Kits.h"
#include "Features/Profile/BlockedPlayersManager.h"
#include "Features/VideoChat/CallTokens.h"

namespace Vostrel {
namespace {

const Registered<VideoCallManager> registered;

// Values of the video kit's settings.
constexpr std::int32_t _broadcasting = 1, _meeting = 8, _everywhere = -1, _informational = 1, _speech = 1, _broadcaster = 1, _h264 = 2,
                       _portrait = 2, _keepsFrameRate = 1;
// These are compared with the numbers in event.state, so the order matters: remoteStopped is 0 and
// remoteFailed is 4.
enum RemoteVideo { remoteStopped, remoteStarting, remoteDecoding, remoteFrozen, remoteFailed };
enum LocalVideo { localStopped, localCapturing, localEncoding, localFailed };

constexpr auto AUDIO_KEEP_ALIVE_PARAM = R"({"che.audio.keep.audiosession": true})";
constexpr std::int32_t _videoSize = 360, _framesPerSecond = 24;
// Seconds between two looks at the table, and between two attempts to join.
constexpr double _checkEmptyTableInterval = 0.33, _retryInterval = 8;
constexpr std::int32_t INFINITE_CAMERA_TIMEOUT = -1;

VideoCallKit& Kit() { return Engine::Kits::VideoCall(); }

// Gives "0" when there is no player model, so that the analytics events can be sent anyway.
std::string ChipsOnTable() {
  const auto player = Models().playerModel;
  return std::to_string(player ? player->potOnTable : 0);
}

}  // namespace

void VideoCallManager::Describe(Description<VideoCallManager>& d) { d.Base<VSLSingleton<VideoCallManager>>(); }

// ---- The kit

void VideoCallManager::Init() {
  // The call's state and the kit's handlers belong to this object, so it has to outlive a change
  // of scene.
  World::SurviveScenes(GetNode());
  LoadEngine();
}

void VideoCallManager::LoadEngine() {
  auto& kit = Kit();
  _hasEngine = kit.Create({.applicationId = Models().configData.GetAgoraAppId(),
                           .logFile = (Folders::Data() / "logs" / "video_call.log").string(),
                           .channelProfile = _broadcasting,
                           .audioScenario = _meeting,
                           .area = _everywhere,
                           .logLevel = _informational});
  // Without an engine no handlers are added, and OnUpdate returns at once, so that no table is
  // ever joined by itself.
  if (!_hasEngine) return;
  kit.remoteUserJoined.Add(this, &VideoCallManager::OnRemoteUserJoined);
  kit.remoteUserLeft.Add(this, &VideoCallManager::OnRemoteUserOffline);
  kit.remoteAudioMuted.Add(this, &VideoCallManager::OnRemoteUserAudioMuteChanged);
  kit.joined.Add(this, &VideoCallManager::OnUserJoinChannelSuccess);
  kit.firstRemoteFrame.Add(this, &VideoCallManager::OnFirstRemoteVideoFrame);
  kit.remoteVideoStateChanged.Add(this, &VideoCallManager::OnRemoteUserVideoStateChanged);
  kit.failed.Add(this, &VideoCallManager::OnLocalError);
  kit.connectionLost.Add(this, &VideoCallManager::OnLocalConnectionLost);
  // The first frame proves that the camera runs; OnLocalVideoStateChanged may have switched the
  // detection on already, which ToggleFaceDetection tolerates.
  kit.firstLocalFrame.Add(this, [this](const VideoCallEvent&) { ToggleFaceDetection(true); });
  kit.facesMoved.Add(this, &VideoCallManager::OnLocalFacePositionChanged);
  kit.localVideoStateChanged.Add(this, &VideoCallManager::OnLocalVideoStateChanged);
  kit.SetEncoding({.codec = _h264,
                   .width = _videoSize,
                   .height = _videoSize,
                   .framesPerSecond = _framesPerSecond,
                   .orientation = _portrait,
                   .degradation = _keepsFrameRate});
  kit.SetAudioProfile(_speech);
  kit.SetClientRole(_broadcaster);
}

void VideoCallManager::OnDestroyed() {
  if (_hasEngine) Kit().Release();
  VSLSingleton::OnDestroyed();
}

// ---- The table

void VideoCallManager::TakeSeat(CallSeat& seat) {
  // A seat is listed once even if it is handed in again, because OnUpdate counts the entries to
  // tell whether the player is alone.
  if (std::ranges::find(_seats, &seat) == _seats.end()) _seats.push_back(&seat);
  // Makes the next OnUpdate look at the table at once instead of waiting out the interval.
  _nextLook = 0;
}

const CallSeat* VideoCallManager::OwnSeat() const {
  // A reference can become empty between two looks, when a view drops its seat, hence the check
  // before each use. The returned pointer is good only while that view keeps the seat.
  const auto found = std::ranges::find_if(_seats, [](const auto& seat) { return seat && seat->isLocal; });
  return found == _seats.end() ? nullptr : found->Get();
}

const CallSeat* VideoCallManager::SeatOf(std::uint32_t user) const {
  const auto found = std::ranges::find_if(_seats, [=](const auto& seat) { return seat && seat->user == user; });
  return found == _seats.end() ? nullptr : found->Get();
}

void VideoCallManager::OnUpdate() {
  if (!_hasEngine || Clock::Time() < _nextLook) return;
  _nextLook = Clock::Time() + _checkEmptyTableInterval;
  // Vanished seats must go before the count below, or a player whose company has left would not be
  // seen as alone.
  std::erase_if(_seats, [](const auto& seat) { return !seat; });
  // No seat of his own means that the player has left the table.
  if (!OwnSeat()) {
    if (_isAtTable) StandUp();
    return;
  }
  if (!_isAtTable) SitDown();
  // His own seat counts too, so a call needs at least two.
  const bool isAlone = _seats.size() < 2;
  // The channel is named after the game. When curGameId goes from 12 to 13, "room12" no longer
  // matches "room13"; a new seat number also counts as a move, since he joined under the old one.
  const bool hasMoved = _channelName != "room" + std::to_string(Models().curGameId) || _ownUser != OwnSeat()->user;
  if (!_channelName.empty() && (isAlone || hasMoved)) LeaveTableVideoChannel();
  // Leaving resets _isJoined and _nextTry, so a moved player joins the new channel in this same
  // look. While an attempt is unanswered, _nextTry keeps the looks from repeating it.
  if (!isAlone && !_isJoined && Clock::Time() >= _nextTry) JoinTableVideoChannel();
}

void VideoCallManager::SitDown() {
  _isAtTable = true;
  _isVideoMute = _isPaused || Models().configData.IsCamMute();  // the lobby opens a camera that was closed at the last table
  StartLocalPlayerPreview();
  ApplyOwnMutes();
  // The flag is set even when nothing has to be asked, so the question comes up at the first table
  // or not at all. ApplyOwnMutes above has just refreshed both permissions.
  if (std::exchange(_didAskForPermissions, true) || (_isCameraAllowed && _isMicrophoneAllowed)) return;
  Callback<bool> cameraAnswered, microphoneAnswered;
  microphoneAnswered.Add(this, [this](bool) { ApplyOwnMutes(); });
  // The microphone is requested only once the camera question is answered, whatever the answer, so
  // that the two requests don't overlap.
  cameraAnswered.Add(this, [microphoneAnswered](bool) { VSLPermissionsService::RequestMicrophone(microphoneAnswered); });
  VSLPermissionsService::RequestCamera(cameraAnswered);
}

void VideoCallManager::StandUp() {
  // This comes first because StopLocalPlayerPreview does nothing while the player is at a table.
  _isAtTable = false;
  FollowCameraTimer(false);
  if (!_channelName.empty()) LeaveTableVideoChannel();
  StopLocalPlayerPreview();
}

// The player's mutes are set before he joins, so that nothing of him is sent against his will.
void VideoCallManager::JoinTableVideoChannel() {
  const auto* own = OwnSeat();
  const auto game = Models().curGameId;
  // Needs a seat of his own and a running game; with game 0 there is no channel to name.
  if (_isJoined || !own || game == 0) return;
  _isVideoMute = _isPaused || Models().configData.IsCamMute();
  _isAllAudioMuted = _isPaused || Models().configData.IsMicMute();
  _channelName = "room" + std::to_string(game);
  _ownUser = own->user;
  // If no success event arrives, OnUpdate tries again after 8 seconds.
  _nextTry = Clock::Time() + _retryInterval;
  // Mutes of single players last through a rejoin of the same channel and are dropped when the
  // channel is another one.
  if (std::exchange(_lastChannelName, _channelName) != _channelName) localAudioMutedPlayers.clear();
  StartLocalPlayerPreview();
  ApplyOwnMutes();
  Kit().MuteAllRemoteAudio(_isAllAudioMuted);
  Kit().Join(CallTokens::For(_channelName, own->user), _channelName, own->user);
  Kit().SetParameters(AUDIO_KEEP_ALIVE_PARAM);
  VSLLogger::Log(Format("[JoinChannel name: {0}] [JoinChannel Uid: {1}] [IsSpeakerphoneEnabled: {2}]", _channelName, own->user,
                        Kit().IsSpeakerphoneOn()));
}

void VideoCallManager::LeaveTableVideoChannel() {
  VSLLogger::Log("Leaving " + _channelName);
  // The state is cleared before Leave, so that events of the old channel which still arrive are
  // turned down by Find.
  _isJoined = false;
  _channelName.clear();
  _remoteUsers.clear();
  _nextTry = 0;
  Kit().Leave();
  Changed.SafeInvoke();
}

void VideoCallManager::RejoinTableVideoChannel() {
  // Before a join has succeeded there is nothing to leave; the new attempt then starts without
  // waiting for _nextTry.
  if (_isJoined) LeaveTableVideoChannel();
  JoinTableVideoChannel();
}

// ---- The player's own camera

void VideoCallManager::StartLocalPlayerPreview() {
  // A repeated call leaves the running preview alone and only applies the mutes again.
  if (std::exchange(_isLocalPreviewEnabled, true)) return ApplyOwnMutes();
  UpdatePermissions();
  Kit().EnableVideo(true);
  Kit().EnableAudio(true);
  Kit().ShowPreview(true);
  Changed.SafeInvoke();
}

void VideoCallManager::StopLocalPlayerPreview() {
  // The order of the two tests matters: at a table the function returns before the flag is
  // cleared, so the preview still counts as running.
  if (_isAtTable || !std::exchange(_isLocalPreviewEnabled, false)) return;
  Kit().ShowPreview(false);
  Kit().EnableVideo(false);
  Kit().EnableAudio(false);
  Changed.SafeInvoke();
}

void VideoCallManager::UpdatePermissions() {
  // The answers are kept for the views and read anew before they matter, because the player can
  // change them in the device settings while the game runs.
  _isCameraAllowed = VSLPermissionsService::IsCameraAllowed();
  _isMicrophoneAllowed = VSLPermissionsService::IsMicrophoneAllowed();
}

void VideoCallManager::ApplyOwnMutes() {
  UpdatePermissions();
  // A missing permission acts like a mute but is not written to configData, so the player's own
  // choice returns once he grants it.
  Kit().MuteLocalVideo(_isVideoMute || !_isCameraAllowed);
  Kit().MuteLocalAudio(_isAllAudioMuted || !_isMicrophoneAllowed);
  // Callers need not announce the change themselves. A handler of Changed must not call this
  // function, or the two would call each other without end.
  Changed.SafeInvoke();
}

// ---- His buttons

void VideoCallManager::HandleCameraButtonClick(bool isPlayerClick) {
  UpdatePermissions();
  if (!_isCameraAllowed) {
    // Without the permission a click leaves the mute setting as it is and leads to the device
    // settings.
    VSLPermissionsService::OpenDeviceSettings();
    return Impression("allow_permissions", "camera_option_button", "click");
  }
  auto& config = Models().configData;
  const bool isMute = !config.IsCamMute();
  config.SetCamMute(isMute);
  // Passing false for onAppPause lets the countdown start or stop with the click.
  SetVideoMute(isMute, false);
  if (isMute) {
    const auto player = Models().playerModel;
    AnalyticsManager::LogTexts(VSLEventNames::stop_camera,
                               {{VSLDataKey::time_left, std::to_string(player ? player->inGameCameraTimeout : 0)},
                                {VSLDataKey::chips, ChipsOnTable()},
                                {VSLDataKey::table_id, std::to_string(Models().curTableId)},
                                {VSLDataKey::game_id, std::to_string(Models().currentGameNo)}});
  }
  Impression("poker_table", "camera_option_button", "click");
  // Closing raises the number and opening reuses it, so both events can be paired: the first
  // closing reports 1, the next opening 1, the closing after that 2. isPlayerClick changes only
  // the trigger reported for an opening.
  if (isMute) ++_muteInstanceId;
  AnalyticsManager::LogTexts(VSLEventNames::camera_shown, {{VSLDataKey::game_id, std::to_string(Models().curGameId)},
                                                           {VSLDataKey::game_no, std::to_string(Models().currentGameNo)},
                                                           {VSLDataKey::trigger, isMute          ? "closed_camera"
                                                                                 : isPlayerClick ? "open_camera"
                                                                                                 : "open_camera_auto"},
                                                           {VSLDataKey::instance_id, std::to_string(_muteInstanceId)}});
}

void VideoCallManager::HandleMicButtonClick() {
  UpdatePermissions();
  if (!_isMicrophoneAllowed) {
    VSLPermissionsService::OpenDeviceSettings();
    return Impression("allow_permissions", "mic_option_button", "click");
  }
  auto& config = Models().configData;
  const bool isMute = !config.IsMicMute();
  config.SetMicMute(isMute);
  // This silences the other players too, or lets them be heard again.
  SetAllAudioMute(isMute);
  AnalyticsManager::LogTexts(isMute ? VSLEventNames::mute : VSLEventNames::unmute, {{VSLDataKey::wallet, ChipsOnTable()}});
  Impression("poker_table", "mic_option_button", "click");
}

// Who closes his camera at the table gets it opened again after the time that the server allows.
void VideoCallManager::FollowCameraTimer(bool isMute) {
  // A countdown that already runs is not started afresh by another mute.
  if (isMute && _cameraTimer.IsRunning()) return;
  _cameraTimer.Stop();
  const auto player = Models().playerModel;
  // Away from a table, without a player model, or with a timeout of zero or less, no countdown
  // starts and the camera stays closed until it is opened by hand.
  _videoMuteCounter = isMute && _isAtTable && player ? player->inGameCameraTimeout : 0;
  if (_videoMuteCounter > 0) _cameraTimer = StartRoutine(OpenCameraLater());
}

Routine VideoCallManager::OpenCameraLater() {
  while (_videoMuteCounter > 0) {
    co_await Seconds(1);
    --_videoMuteCounter;
    // Fires every second so that the views fetch the new CameraTimerText.
    Changed.SafeInvoke();
  }
  // The setting is changed along with the mute, otherwise the next pause or join would close the
  // camera again.
  Models().configData.SetCamMute(false);
  SetVideoMute(false, false);
}

std::string VideoCallManager::CameraTimerText() const {
  return _videoMuteCounter > 0 ? "Camera will open again in " + VSLGeneralUtils::CountDownFormat(_videoMuteCounter) + "s" : "";
}

// ---- Mutes

void VideoCallManager::SetVideoMute(bool isMute, bool onAppPause) {
  VSLLogger::Log(Format("[isMute: {0}] [isAppPause: {1}]", isMute, onAppPause));
  // An unchanged value ends here, so neither the countdown nor the event reacts to it.
  if (std::exchange(_isVideoMute, isMute) == isMute) return;
  // A pause is no decision of the player, so it neither starts nor stops the countdown.
  if (!onAppPause) FollowCameraTimer(isMute);
  ApplyOwnMutes();
  OnVideoMuteEvent.SafeInvoke(isMute);
}

void VideoCallManager::SetAllAudioMute(bool isMute) {
  if (std::exchange(_isAllAudioMuted, isMute) == isMute) return;
  ApplyOwnMutes();
  // Muting can cover everybody at once, but unmuting goes player by player, so that blocked and
  // singly muted ones stay silent.
  if (isMute) Kit().MuteAllRemoteAudio(true);
  else HearOthers();
}

void VideoCallManager::HearOthers() {
  for (const auto& [user, state] : _remoteUsers) Kit().MuteRemoteAudio(user, !IsHeard(user));
}

bool VideoCallManager::IsHeard(std::uint32_t user) const {
  const auto* seat = SeatOf(user);
  // A user whose seat isn't known yet is heard unless everyone is muted.
  return !_isAllAudioMuted && !(seat && IsPlayerMuteLocally(seat->playerId));
}

void VideoCallManager::SetPlayerRemoteAudioMuteState(const std::string& playerId, bool isMute) {
  // Erasing first keeps an id from being listed twice when it is muted again.
  std::erase(localAudioMutedPlayers, playerId);
  if (isMute) localAudioMutedPlayers.push_back(playerId);
  HearOthers();
  Changed.SafeInvoke();
}

bool VideoCallManager::IsPlayerMuteLocally(const std::string& playerId) const {
  // Blocked players count as muted even after the list was emptied for a new channel.
  return BlockedPlayersManager::IsBlocked(playerId) || std::ranges::find(localAudioMutedPlayers, playerId) != localAudioMutedPlayers.end();
}

void VideoCallManager::BlockPlayer(const std::string& playerId) {
  BlockedPlayersManager::AddBlockedPlayer(playerId);
  SetPlayerRemoteAudioMuteState(playerId, true);
}

// ---- For views

bool VideoCallManager::IsVideoLive(const CallSeat& seat) const {
  if (seat.isLocal) return _isLocalPreviewEnabled && _isCameraAllowed && !_isVideoMute;
  const auto found = _remoteUsers.find(seat.user);
  // hasPicture stays set after the first frame, so a video that froze shows again as soon as its
  // state recovers, without another first frame.
  return found != _remoteUsers.end() && found->second.hasPicture && !found->second.isVideoOffline &&
         !BlockedPlayersManager::IsBlocked(seat.playerId);
}

// With his microphone the player also turns the others' voices off.
VideoCallManager::Marks VideoCallManager::MarksOf(const CallSeat& seat) const {
  const bool isMicMute = Models().configData.IsMicMute();
  // His own seat never gets the speaker mark.
  if (seat.isLocal) return {.microphone = isMicMute || !_isMicrophoneAllowed};
  const auto found = _remoteUsers.find(seat.user);
  // Someone at the table who hasn't reached the call gets no marks.
  if (found == _remoteUsers.end()) return {};
  if (BlockedPlayersManager::IsBlocked(seat.playerId)) return {.speaker = true};
  const bool mutedHimself = found->second.isAudioMuted;
  // Exactly one mark shows here: the microphone if the other has muted himself, the speaker if he
  // is only unheard on this device.
  if (isMicMute) return {mutedHimself, !mutedHimself};
  // His own mute wins over a local one: a player muted on both sides shows the microphone, and the
  // speaker after he unmutes himself. _isAllAudioMuted can differ from the setting, as during a
  // pause.
  return {mutedHimself && !_isAllAudioMuted, _isAllAudioMuted || (IsPlayerMuteLocally(seat.playerId) && !mutedHimself)};
}

// ---- What the kit tells. Events of a call that he has left still come.

VideoCallManager::RemoteUser* VideoCallManager::Find(const VideoCallEvent& event) {
  const bool isOurs = !_channelName.empty() && (event.channel.empty() || event.channel == _channelName);
  // The entry is created if it is missing, so the events of a user may come in any order. In
  // "room13" an event from "room12" gives null, while one that names no channel is accepted.
  return isOurs ? &_remoteUsers[event.user] : nullptr;
}

void VideoCallManager::OnRemoteUserJoined(const VideoCallEvent& event) {
  if (!Find(event)) return;
  VSLLogger::Log("User " + std::to_string(event.user) + " joined");
  // Sets each newcomer's sound on arrival, so that a blocked player isn't heard.
  Kit().MuteRemoteAudio(event.user, !IsHeard(event.user));
  Changed.SafeInvoke();
}

void VideoCallManager::OnRemoteUserOffline(const VideoCallEvent& event) {
  if (!Find(event)) return;
  VSLLogger::Log(Format("User {0} left: {1}", event.user, event.reason));
  _remoteUsers.erase(event.user);
  Changed.SafeInvoke();
}

void VideoCallManager::OnRemoteUserAudioMuteChanged(const VideoCallEvent& event) {
  auto* user = Find(event);
  if (!user) return;
  user->isAudioMuted = event.muted;
  Changed.SafeInvoke();
}

void VideoCallManager::OnFirstRemoteVideoFrame(const VideoCallEvent& event) {
  auto* user = Find(event);
  if (!user) return;
  user->hasPicture = true;
  Changed.SafeInvoke();
}

void VideoCallManager::OnRemoteUserVideoStateChanged(const VideoCallEvent& event) {
  auto* user = Find(event);
  if (!user) return;
  VSLLogger::Log(Format("Video of user {0}: {1}, {2}", event.user, event.state, event.reason));
  // Starting and decoding both count as online; whether there is a picture yet is told by
  // hasPicture.
  user->isVideoOffline = event.state == remoteStopped || event.state == remoteFrozen || event.state == remoteFailed;
  Changed.SafeInvoke();
}

void VideoCallManager::OnUserJoinChannelSuccess(const VideoCallEvent& event) {
  // Stricter than Find: the channel must be named and the number must be his own, so a late answer
  // to an earlier attempt isn't taken for this one.
  if (_channelName.empty() || event.channel != _channelName || event.user != _ownUser) return;
  VSLLogger::Log(Format("[channelId: {0}] [Uid: {1}]", event.channel, event.user));
  // Ends the repeated attempts in OnUpdate.
  _isJoined = true;
  OnUserJoinedChannelSuccessfully.SafeInvoke(event.channel, event.user);
  ApplyOwnMutes();
}

void VideoCallManager::OnLocalError(const VideoCallEvent& event) {
  VSLLogger::LogError(Format("Video call: {0} {1}", event.reason, event.message));
}

void VideoCallManager::OnLocalConnectionLost(const VideoCallEvent& event) {
  VSLLogger::Log("The video call's connection is lost");
  // Has to be reset first, since JoinTableVideoChannel returns at once while it is set.
  // _channelName stays, which tells that the player still wants the call.
  _isJoined = false;
  _remoteUsers.clear();
  if (!_channelName.empty()) JoinTableVideoChannel();
  Changed.SafeInvoke();
}

void VideoCallManager::OnLocalVideoStateChanged(const VideoCallEvent& event) {
  ToggleFaceDetection(event.state != localStopped && event.state != localFailed);
}

// ---- Faces

void VideoCallManager::ToggleFaceDetection(bool isOn) {
  // Several camera events may ask for the same state; only a change reaches the kit.
  if (!_hasEngine || IsFaceDetectionOn == isOn) return;
  // IsFaceDetectionOn stays false here, so a later camera event asks the kit again.
  if (isOn && !Kit().CanDetectFaces()) return VSLLogger::Log("[Device camera NOT supports face detection]");
  if (isOn) VSLLogger::Log("[Device camera supports face detection]");
  Kit().DetectFaces(isOn);
  IsFaceDetectionOn = isOn;
}

void VideoCallManager::OnLocalFacePositionChanged(const VideoCallFaces& faces) {
  IsFaceDetected = !faces.areas.empty();
  CurrentFaceDetectionInfo = faces;
}

// ---- The game goes to the background

void VideoCallManager::OnApplicationPause(bool paused) {
  // Set even away from a table, because SitDown and JoinTableVideoChannel read it.
  _isPaused = paused;
  if (_isAtTable) {
    const auto& config = Models().configData;
    // The settings themselves aren't touched, so the return restores his choice: a microphone he
    // had muted stays muted, an open one opens again.
    SetVideoMute(paused || config.IsCamMute(), true);
    SetAllAudioMute(paused || config.IsMicMute());
  }
  if (!paused && _isLocalPreviewEnabled) ApplyOwnMutes();  // he may have allowed the camera meanwhile
}

namespace {
const AtStart videoCallStart{[] { VideoCallManager::Instance(); }};
}  // namespace

}  // namespace Vostrel
