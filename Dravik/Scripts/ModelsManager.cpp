#include "Dravik/Scripts/ModelsManager.h"

namespace Vostrel {

namespace {

const Registered<ModelsManager> registered;

}  // namespace

void ModelsManager::Describe(Description<ModelsManager>& d) {
  d.Base<VSLSingleton<ModelsManager>>();
}

void ModelsManager::Init() {
  World::SurviveScenes(GetNode());
  IVSLPlayerState::Current = this;
}

}  // namespace Vostrel
