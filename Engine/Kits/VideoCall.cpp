/*
 * Ties the kit's events to the public callbacks and sets the default way to show a camera. Both
 * happen in the constructor, so a build that has its own show function must assign it afterwards.
 * The default asks the kit for the path of a camera node and copies that node below the given
 * place.
 */
#include "Engine/Kits/VideoCall.h"

#include "Engine/Assets/Assets.h"
#include "Engine/Kits/PracticeCamera.h"
#include "Engine/Scene/Node.h"

namespace Engine {

FIELDS(VideoCallEvent, &T::channel, &T::user, &T::state, &T::reason, &T::muted, &T::message)
FIELDS(VideoCallFaces, &T::imageWidth, &T::imageHeight, &T::areas, &T::distances)
FIELDS(VideoCallSetup, &T::applicationId, &T::logFile, &T::channelProfile, &T::audioScenario, &T::area, &T::logLevel)
FIELDS(VideoEncoding, &T::codec, &T::width, &T::height, &T::framesPerSecond, &T::orientation, &T::degradation)

VideoCallKit::VideoCallKit() : Kit("videoCall") {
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

  // Gives null for an empty path or a node that doesn't load. Each call makes a new copy, so
  // several sources can be shown side by side.
  show = [this](Node& place, const VideoSource& source) -> Node* {
    const auto path = Get<std::string>("camera");
    const auto* camera = path.empty() ? nullptr : Assets::Load<Node>(path);
    if (!camera) return nullptr;
    Node& node = camera->Copy(&place);
    if (auto* practice = node.Get<PracticeCamera>()) practice->Show(source.person);
    return &node;
  };
}

}  // namespace Engine
