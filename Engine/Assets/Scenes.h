#pragma once

#include <memory>
#include <string>

#include "Engine/Base/Callback.h"

namespace Engine {

// A scene being loaded. Its progress stays at 0.9 until it may replace the current scene. If the last pointer to this goes
// before that, the load is dropped.
struct SceneLoading {
  bool mayActivate = true;
  float progress = 0;
  bool isDone = false;  // also when there is no such scene, which is reported
};

// A scene is a template in Scenes/, whose <scene> holds the roots.
class Scenes {
 public:
  // Loads a scene in the background. Roots that survive scenes stay, all others go with the old scene.
  static std::shared_ptr<SceneLoading> Load(std::string name);
  // Called while the old scene is still whole, so that listeners can rescue nodes from it.
  static Callback<>& OnLeaving();
  // Called when the new scene's roots are there and awake, before they start.
  static Callback<const std::string&>& OnLoaded();
};

}  // namespace Engine
