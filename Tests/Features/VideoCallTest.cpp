#include "Engine/Kits/StandIn.h"
#include "Features/Profile/BlockedPlayersManager.h"
#include "Features/VideoChat/VideoCallManager.h"
#include "Tests/App/Player.h"

namespace Vostrel {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

constexpr auto kCameraRight = "android.permission.CAMERA", kMicrophoneRight = "android.permission.RECORD_AUDIO";

// The player has seat 3 of game 8; others come with Sit.
struct VideoCallTest : PlayerTest {
  VideoCallTest() {
    kits.Answer("videoCall.create", true);
    kits.Answer("videoCall.canDetectFaces", true);
    kits.AnswerWith("permissions.isGranted",
                    [this](const JsonObject& asked) { return Json(!refused.contains(std::string(asked.at("permission").as_string()))); });
    // Asking the player never grants anything here; a right comes back only when a test takes it
    // out of refused.
    kits.Answer("permissions.request", "denied");
    // The request to join is accepted without a result. The call stands only once a test tells
    // "joined".
    kits.Answer("videoCall.join", nullptr);
    Models().curGameId = 8;
    Player().inGameCameraTimeout = 15;
    call = VideoCallManager::Instance();
  }
  // The list is static and would carry the player blocked in one test into the next.
  ~VideoCallTest() override { BlockedPlayersManager::CurrentBlockedPlayers.clear(); }

  CallSeat& Sit(std::uint32_t user, bool isLocal = false) {
    // A second Sit for the same user replaces his seat and destroys the old one. The map owns the
    // seats, so erasing an entry is how somebody stands up.
    auto& seat = seats[user] = std::make_unique<CallSeat>();
    seat->user = user;
    seat->playerId = "u" + std::to_string(user);
    seat->isLocal = isLocal;
    // The seat has to be filled in before the manager gets it.
    call->TakeSeat(*seat);
    return *seat;
  }
  void Wait(double seconds) {
    // Time passes in steps of a tenth, so that timers and checks run as in a game. Rounding can
    // add a step: ten tenths add up to slightly less than 1, so Wait(1) runs eleven.
    for (double time = 0; time < seconds; time += 0.1) Frames(1, 0.1);
  }
  void Tell(const std::string& event, JsonObject data) {
    kits.Raise("videoCall." + event, std::move(data));
    Wait(0.2);
  }
  // Brings the call to its full state: two seats make company, the wait lets the manager ask to
  // join, and the events then confirm the own entry and the other's picture.
  void Enter() {
    Sit(3, true);
    Sit(1);
    Wait(0.2);
    Tell("joined", {{"channel", "room8"}, {"user", 3}});
    Tell("firstRemoteFrame", {{"channel", "room8"}, {"user", 1}});
  }
  bool Muted(const std::string& what) {
    const auto last = kits.Last("videoCall." + what);
    // Reads the last command of that name only. One that was never given counts as not muted, and
    // muteRemoteAudio is not told apart by user.
    return !last.empty() && last.at("muted").as_bool();
  }

  StandIn kits;
  std::set<std::string> refused;
  std::map<std::uint32_t, std::unique_ptr<CallSeat>> seats;
  Ref<VideoCallManager> call;
};

TEST_F(VideoCallTest, NothingIsSentBeforeTheMutesHold) {
  const struct {
    const char* what;
    // Closing the microphone by choice silences the others too, while a right the phone withholds
    // stops only the own sound.
    bool camera, microphone, isCamMute, isMicMute, isVideoMuted, isAudioMuted, areOthersMuted;
  } cases[] = {{"all on", true, true, false, false, false, false, false},
               {"camera closed", true, true, true, false, true, false, false},
               {"microphone off", true, true, false, true, false, true, true},
               {"camera not allowed", false, true, false, false, true, false, false},
               {"microphone not allowed", true, false, false, false, false, true, false}};
  for (const auto& [what, camera, microphone, isCamMute, isMicMute, video, audio, others] : cases) {
    SCOPED_TRACE(what);
    refused.clear();
    if (!camera) refused.insert(kCameraRight);
    if (!microphone) refused.insert(kMicrophoneRight);
    Models().configData.SetCamMute(isCamMute);
    Models().configData.SetMicMute(isMicMute);
    std::vector<bool> atJoin;
    kits.AnswerWith("videoCall.join", [&](const JsonObject&) {
      // Notes the mutes as they stand at the very moment of joining; a mute that came later would
      // let a little sound or picture out first. If no join happens, the list stays empty and the
      // check fails.
      atJoin = {Muted("muteLocalVideo"), Muted("muteLocalAudio"), Muted("muteAllRemoteAudio")};
      return Json();
    });
    Enter();
    EXPECT_THAT(atJoin, ElementsAre(video, audio, others));
    EXPECT_EQ(Muted("muteLocalVideo"), video);
    EXPECT_EQ(Muted("muteLocalAudio"), audio);
    // Empty seats end the call, so the next case has to join anew.
    seats.clear();
    Wait(1);
  }
}

TEST_F(VideoCallTest, TheCallLastsAsLongAsThePlayerHasCompany) {
  Sit(3, true);
  Wait(1);
  EXPECT_EQ(kits.Count("videoCall.join"), 0u) << "he is alone";
  EXPECT_TRUE(call->IsVideoLive(*seats[3])) << "he sees himself";
  Enter();
  EXPECT_THAT(JsonText(kits.Last("videoCall.join")), HasSubstr(R"("channel":"room8","user":3)"));
  seats.erase(1);
  Wait(1);
  EXPECT_EQ(kits.Count("videoCall.leave"), 1u);
  EXPECT_TRUE(call->IsVideoLive(*seats[3]));
  Enter();
  // A new game id alone moves the call to another channel. This is the second leave; clearing the
  // seats below makes the third.
  Models().curGameId = 9;
  Wait(1);
  EXPECT_THAT(JsonText(kits.Last("videoCall.join")), HasSubstr("room9"));
  seats.clear();
  Wait(1);
  EXPECT_EQ(kits.Count("videoCall.leave"), 3u);
  EXPECT_FALSE(kits.Last("videoCall.showPreview").at("on").as_bool()) << "the camera is off in the lobby";

  Sit(3, true);
  Wait(1);
  call->HandleCameraButtonClick(true);
  seats.clear();
  Wait(1);
  Models().configData.SetCamMute(false);  // as the lobby does
  Sit(3, true);
  Wait(1);
  EXPECT_TRUE(call->IsVideoLive(*seats[3])) << "the camera that he closed at the last table is open again";
  EXPECT_FALSE(Muted("muteLocalVideo"));
  const auto joins = kits.Count("videoCall.join");
  // Longer than the 15 seconds of the camera's timeout, so that neither time nor the timer brings
  // about a join while he sits alone.
  Wait(20);
  EXPECT_EQ(kits.Count("videoCall.join"), joins);
}

TEST_F(VideoCallTest, FacesAreLookedForWhileTheOwnVideoRuns) {
  Enter();
  Tell("firstLocalFrame", {});
  EXPECT_TRUE(call->IsFaceDetectionOn);
  // Both states mean that the own video has stopped. The ability to detect faces has to be asked
  // for again at each start, as the answer is no while the camera is away.
  for (const int gone : {0, 3}) {
    kits.Answer("videoCall.canDetectFaces", false);  // as nobody can tell without a camera
    Tell("localVideoStateChanged", {{"state", gone}});
    EXPECT_FALSE(call->IsFaceDetectionOn) << gone;
    kits.Answer("videoCall.canDetectFaces", true);
    Tell("localVideoStateChanged", {{"state", 1}});
    EXPECT_TRUE(call->IsFaceDetectionOn) << gone;
  }
}

TEST_F(VideoCallTest, AnotherSeatAtTheSameTableHasItsOwnNumberInTheCall) {
  Enter();
  seats.erase(3);
  // The channel stays room8, but the own number changes from 3 to 4, and 3 now belongs to somebody
  // else. The call must therefore be left and joined again.
  Sit(4, true);
  Sit(3);
  Wait(1);
  EXPECT_EQ(kits.Count("videoCall.leave"), 1u);
  EXPECT_THAT(JsonText(kits.Last("videoCall.join")), HasSubstr(R"("channel":"room8","user":4)"));
}

TEST_F(VideoCallTest, ACallThatFailsIsTriedAgain) {
  Sit(3, true);
  Sit(1);
  // No answer comes, and a pending join must not be repeated; only the failure told below leads to
  // the second one.
  Wait(5);
  EXPECT_EQ(kits.Count("videoCall.join"), 1u) << "an answer may take its time";
  Tell("failed", {{"reason", 17}});
  Wait(5);
  EXPECT_EQ(kits.Count("videoCall.join"), 2u);
  Enter();
  Wait(20);
  EXPECT_EQ(kits.Count("videoCall.join"), 2u);
  EXPECT_TRUE(call->IsVideoLive(*seats[1]));
  Tell("connectionLost", {});
  // A lost connection is answered within the 0.2 seconds that Tell waits, and the other's picture
  // doesn't count until he is seen again.
  EXPECT_EQ(kits.Count("videoCall.join"), 3u);
  EXPECT_FALSE(call->IsVideoLive(*seats[1]));
}

TEST_F(VideoCallTest, EventsOfAnotherCallChangeNothing) {
  Enter();
  seats.clear();
  Wait(1);
  for (const auto event : {"joined", "firstRemoteFrame", "remoteAudioMuted"}) {
    // These arrive after the call has ended and must leave no trace on the next one, where user 1
    // sits again but the channel is room9.
    Tell(event, {{"channel", "room8"}, {"user", 1}, {"muted", true}});
  }
  Models().curGameId = 9;
  Sit(3, true);
  const auto& other = Sit(1);
  Wait(1);
  Tell("firstRemoteFrame", {{"channel", "room8"}, {"user", 1}});
  EXPECT_FALSE(call->IsVideoLive(other));
  EXPECT_EQ(call->MarksOf(other), VideoCallManager::Marks{});
}

TEST_F(VideoCallTest, AVideoShowsWhileItRuns) {
  Enter();
  const auto& other = *seats[1];
  const struct {
    int state;
    // States 1 and 2 show a picture, 0, 3 and 4 don't. The order switches between the two kinds,
    // so each step has to change something.
    bool isLive;
  } cases[] = {{0, false}, {2, true}, {3, false}, {1, true}, {4, false}, {2, true}};
  for (const auto& [state, isLive] : cases) {
    Tell("remoteVideoStateChanged", {{"user", 1}, {"state", state}});
    EXPECT_EQ(call->IsVideoLive(other), isLive) << state;
  }
  Tell("remoteUserLeft", {{"user", 1}});
  EXPECT_FALSE(call->IsVideoLive(other));
  // The picture runs again first, so that the block has something to hide.
  Tell("firstRemoteFrame", {{"user", 1}});
  call->BlockPlayer("u1");
  EXPECT_FALSE(call->IsVideoLive(other));
  EXPECT_TRUE(Muted("muteRemoteAudio"));
}

TEST_F(VideoCallTest, MarksTellWhoCanTBeHeard) {
  Enter();
  const struct {
    const char* what;
    bool isMicMute, isMutedHere, isMutedThere, ownMicrophone, microphone, speaker;
  } cases[] = {{"all talk", false, false, false, false, false, false},      {"muted for him alone", false, true, false, false, false, true},
               {"muted himself", false, false, true, false, true, false},   {"both", false, true, true, false, true, false},
               {"all sound is off", true, false, false, true, false, true}, {"and he muted himself", true, false, true, true, true, false}};
  for (const auto& [what, isMicMute, here, there, own, microphone, speaker] : cases) {
    SCOPED_TRACE(what);
    // The button toggles, so it is pressed only when the case needs the other state.
    if (Models().configData.IsMicMute() != isMicMute) call->HandleMicButtonClick();
    call->SetPlayerRemoteAudioMuteState("u1", here);
    Tell("remoteAudioMuted", {{"user", 1}, {"muted", there}});
    EXPECT_EQ(call->MarksOf(*seats[3]), (VideoCallManager::Marks{own, false}));
    EXPECT_EQ(call->MarksOf(*seats[1]), (VideoCallManager::Marks{microphone, speaker}));
  }
}

TEST_F(VideoCallTest, TurningTheSoundOnLeavesWhoWasMuted) {
  Enter();
  Sit(2);
  Tell("remoteUserJoined", {{"user", 2}});
  call->SetPlayerRemoteAudioMuteState("u1", true);
  call->HandleMicButtonClick();
  EXPECT_TRUE(Muted("muteAllRemoteAudio"));
  std::map<std::int64_t, bool> muted;
  // Listens only from here on, so the map holds just what turning the sound on tells: user 1 stays
  // muted and user 2 is heard.
  kits.AnswerWith("videoCall.muteRemoteAudio", [&](const JsonObject& told) {
    muted[told.at("user").to_number<std::int64_t>()] = told.at("muted").as_bool();
    return Json();
  });
  call->HandleMicButtonClick();
  EXPECT_EQ(muted, (std::map<std::int64_t, bool>{{1, true}, {2, false}}));
}

TEST_F(VideoCallTest, AClosedCameraOpensAgainByItself) {
  Enter();
  call->HandleCameraButtonClick();
  EXPECT_TRUE(Muted("muteLocalVideo"));
  EXPECT_EQ(call->CameraTimerText(), "Camera will open again in 00:15s");
  // About 7 of the 15 seconds are left; ten more take it past the end.
  Wait(8);
  EXPECT_THAT(call->CameraTimerText(), HasSubstr("00:0"));
  Wait(10);
  EXPECT_FALSE(Muted("muteLocalVideo"));
  EXPECT_FALSE(Models().configData.IsCamMute());
  // With -1 there is no timer, and the camera stays closed until he opens it.
  Player().inGameCameraTimeout = -1;
  call->HandleCameraButtonClick();
  Wait(20);
  EXPECT_TRUE(Muted("muteLocalVideo"));
}

TEST_F(VideoCallTest, NobodyIsSeenOrHeardWhileTheGameIsAway) {
  Enter();
  World::Pause(true);
  EXPECT_TRUE(Muted("muteLocalVideo") && Muted("muteLocalAudio"));
  Tell("connectionLost", {});
  // Joining again during the pause must not undo the mutes.
  Tell("joined", {{"channel", "room8"}, {"user", 3}});
  EXPECT_TRUE(Muted("muteLocalVideo") && Muted("muteLocalAudio"));
  World::Pause(false);
  EXPECT_FALSE(Muted("muteLocalVideo") || Muted("muteLocalAudio"));
  // The pause isn't a camera closed by the player, so no countdown runs.
  EXPECT_EQ(call->CameraTimerText(), "");
}

TEST_F(VideoCallTest, WhatThePhoneForbidsIsAllowedInItsSettings) {
  refused = {kCameraRight, kMicrophoneRight};
  Enter();
  call->HandleCameraButtonClick();
  call->HandleMicButtonClick();
  // Where a right is missing, the buttons lead to the phone's settings and leave the player's own
  // mute choices as they were.
  EXPECT_EQ(kits.Count("phone.openAppSettings"), 2u);
  EXPECT_FALSE(Models().configData.IsCamMute() || Models().configData.IsMicMute());
  World::Pause(true);
  refused.clear();
  World::Pause(false);
  EXPECT_FALSE(Muted("muteLocalVideo") || Muted("muteLocalAudio"));
}

// He looks at himself in the ready room and changes the phone's settings meanwhile.
TEST_F(VideoCallTest, WhatThePhoneAllowsCountsAlsoBeforeTheTable) {
  refused = {kCameraRight, kMicrophoneRight};
  call->StartLocalPlayerPreview();
  const std::set<std::string> settings[] = {{kMicrophoneRight}, {}, {kCameraRight}};
  for (const auto& now : settings) {
    // A visit to the settings pauses the game, and the rights are read again on return. The camera
    // goes from refused to allowed and back to refused.
    World::Pause(true);
    refused = now;
    World::Pause(false);
    EXPECT_EQ(call->IsCameraAllowed(), !now.contains(kCameraRight));
    EXPECT_EQ(call->IsMicrophoneAllowed(), !now.contains(kMicrophoneRight));
    EXPECT_EQ(Muted("muteLocalVideo"), now.contains(kCameraRight));
  }
  refused.clear();
  // No pause this time, so starting the preview has to read the rights by itself.
  call->StartLocalPlayerPreview();  // the room opens again once the phone has asked
  EXPECT_TRUE(call->IsCameraAllowed());
}

}  // namespace
}  // namespace Vostrel
