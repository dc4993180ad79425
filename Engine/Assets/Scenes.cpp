/*
 * Loads a scene's template in the background and puts a copy of its roots into the world. Run
 * waits for the template and then for mayActivate; Activate tells the listeners, begins the new
 * scene and moves the roots into it.
 */
#include "Engine/Assets/Scenes.h"

#include "Engine/Assets/Assets.h"
#include "Engine/Scene/Node.h"

namespace Engine {
namespace {

void Activate(const std::string& name, const Node& scene) {
  Scenes::OnLeaving().SafeInvoke();
  World::BeginScene(name);
  // The scene is copied as a whole, so that its roots may refer to each other.
  Node& copy = scene.Copy();
  while (copy.ChildCount()) copy.Child(0).SetParent(nullptr, Keep::LocalPlacement);
  // The roots have moved out by now, so only the emptied scene node goes.
  DestroyNow(&copy);
  Scenes::OnLoaded().SafeInvoke(name);
}

// Takes its arguments by value, since the coroutine goes on after Load has returned.
Task<> Run(std::string name, std::shared_ptr<SceneLoading> loading) {
  const auto scene = co_await Assets::LoadAsync<Node>("Scenes/" + name);
  if (scene) {
    loading->progress = 0.9f;
    while (!loading->mayActivate) {
      // The one pointer left is this coroutine's own.
      if (loading.use_count() == 1) co_return;  // nobody is left to set mayActivate
      co_await NextFrame();
    }
    Guarded([&] { Activate(name, *scene); });
  } else {
    ReportError("There is no scene " + name);
  }
  loading->progress = 1;
  loading->isDone = true;
}

}  // namespace

std::shared_ptr<SceneLoading> Scenes::Load(std::string name) {
  auto loading = std::make_shared<SceneLoading>();
  Run(std::move(name), loading);
  return loading;
}

Callback<>& Scenes::OnLeaving() {
  static Callback<> leaving;
  return leaving;
}

Callback<const std::string&>& Scenes::OnLoaded() {
  static Callback<const std::string&> loaded;
  return loaded;
}

}  // namespace Engine
