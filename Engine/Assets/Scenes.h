#pragma once

#include <memory>
#include <string>

#include "Engine/Base/Callback.h"

namespace Engine {

// A scene on its way. Its progress stands at 0.9 until it may take the place of the one before. One that may not yet
// is dropped with the last pointer to this.
struct SceneLoading {
  bool mayActivate = true;
  float progress = 0;
  bool isDone = false;  // also when there is no such scene, which is reported
};

// A scene is a template in Scenes/, whose <scene> holds the roots.
class Scenes {
 public:
  // In the background. Roots that survive scenes stay, all others go with their scene.
  static std::shared_ptr<SceneLoading> Load(std::string name);
  // Called while the old scene is whole, for what shall not go with it.
  static Callback<>& OnLeaving();
  // Called when the new scene's roots are there and awake, before they start.
  static Callback<const std::string&>& OnLoaded();
};

}  // namespace Engine
