/*
 * Plays the far side of a video call by answering kit calls and raising events on random timers. A
 * join creates a PracticeCall and starts one task for each other user; the handlers own that
 * object, and the tasks hold only weak pointers to it. Dropping it is therefore the sign to stop:
 * pauses end and the tasks run out. Face detection works the same way with an object of its own.
 */
#include "Engine/Kits/PracticeCall.h"

#include "Engine/Animation/Random.h"
#include "Engine/Loop/Task.h"

namespace Engine {
namespace {

enum VideoState { stopped, starting, decoding };

struct PracticeCall {
  StandIn& kits;
  std::string channel;

  void Raise(const std::string& event, std::int64_t user, JsonObject data = {}) const {
    data["channel"] = channel;
    data["user"] = user;
    kits.Raise("videoCall." + event, std::move(data));
  }
};
using Call = std::weak_ptr<PracticeCall>;

// Waits some seconds, or until the call ends.
struct Pause : Wait {
  Pause(const Call& call, float least, float most) : _call(call), _until(Clock::Time() + RandomBetween(least, most)) {}
  // An expired call ends the pause whatever time is left, so that its task can finish.
  bool IsOver() override { return _call.expired() || (IsLaterFrame() && Clock::Time() >= _until); }

 private:
  Call _call;
  double _until;
};

Task<> TakePart(Call call, std::int64_t user) {
  for (;;) {
    co_await Pause(call, 0.2f, 1.5f);
    // The strong pointer lives only for this step. Held across a co_await, it would keep the call
    // from expiring.
    if (const auto now = call.lock()) now->Raise("remoteUserJoined", user);
    co_await Pause(call, 0.1f, 0.4f);
    if (const auto now = call.lock()) {
      now->Raise("remoteVideoStateChanged", user, {{"state", int(decoding)}});
      now->Raise("firstRemoteFrame", user);
    }
    float event = 0;
    while (event < 0.8f) {
      co_await Pause(call, 15, 70);
      event = RandomBetween(0, 1);
      // A draw of 0.2 turns the camera off, 0.5 mutes, and 0.9 makes the user leave. The last also
      // ends the inner loop, so after the pause he joins again.
      const bool isVideo = event < 0.35f, isAudio = !isVideo && event < 0.8f;
      if (const auto now = call.lock()) {
        if (isVideo) now->Raise("remoteVideoStateChanged", user, {{"state", int(stopped)}});
        else if (isAudio) now->Raise("remoteAudioMuted", user, {{"muted", true}});
        else now->Raise("remoteUserLeft", user);
      }
      co_await Pause(call, 4, 10);
      const auto now = call.lock();
      // The task's only way out, passed in each round of the inner loop.
      if (!now) co_return;
      if (isVideo) now->Raise("remoteVideoStateChanged", user, {{"state", int(decoding)}});
      else if (isAudio) now->Raise("remoteAudioMuted", user, {{"muted", false}});
    }
  }
}

// Simulates the player's face moving a little before the camera, and now and then out of its sight.
Task<> MoveBeforeCamera(Call camera) {
  const auto tell = [camera](JsonArray areas) {
    const auto now = camera.lock();
    if (!now) return;
    const auto distances = areas.empty() ? JsonArray() : JsonArray{50};
    now->kits.Raise("videoCall.facesMoved",
                    JsonObject{{"imageWidth", 360}, {"imageHeight", 360}, {"areas", areas}, {"distances", distances}});
  };
  while (!camera.expired()) {
    for (int moves = static_cast<int>(RandomBetween(8, 30)); moves > 0; --moves) {
      // The face stays inside the 360 by 360 image: at most 140 + 110 = 250 across and 110 + 140 =
      // 250 down.
      tell({JsonObject{{"x", RandomBetween(100, 140)}, {"y", RandomBetween(70, 110)}, {"width", 110}, {"height", 140}}});
      co_await Pause(camera, 0.5f, 2);
    }
    tell({});
    co_await Pause(camera, 3, 8);
  }
}

}  // namespace

void PractiseVideoCalls(StandIn& kits, const Json& users) {
  // The outer pointer is a slot that the copies in the join and leave handlers share; the inner
  // one owns the call. A second join replaces the call and so ends the tasks of the first.
  const auto current = std::make_shared<std::shared_ptr<PracticeCall>>();
  kits.AnswerWith("videoCall.join", [=, &kits](const JsonObject& arguments) {
    const auto& channel = arguments.at("channel");
    const auto& own = arguments.at("user");
    *current = std::make_shared<PracticeCall>(PracticeCall{kits, std::string(channel.as_string())});
    kits.Raise("videoCall.joined", {{"channel", channel}, {"user", own}});
    for (std::size_t i = 0; users.is_array() && i < users.get_array().size(); ++i) {
      const auto user = users.get_array()[i].to_number<std::int64_t>();
      // The list may include the player himself, who must not appear as a remote user.
      if (user != own.to_number<std::int64_t>()) TakePart(*current, user);
    }
    return Json();
  });
  const auto camera = std::make_shared<std::shared_ptr<PracticeCall>>();
  kits.AnswerWith("videoCall.detectFaces", [=, &kits](const JsonObject& arguments) {
    // Ends the earlier movement, so that switching on twice leaves one face.
    camera->reset();
    if (!arguments.at("on").as_bool()) return Json();
    *camera = std::make_shared<PracticeCall>(PracticeCall{kits, ""});
    MoveBeforeCamera(*camera);
    return Json();
  });
  kits.AnswerWith("videoCall.leave", [=](const JsonObject&) {
    current->reset();
    return Json();
  });
}

}  // namespace Engine
