/*
 * Reads and writes the FTUE states in playerModel and notes when the app was paused; Init makes
 * this object the current IVSLPlayerState.
 */
#include "Dravik/Scripts/ModelsManager.h"

#include "Core/GeneralUtils/Strings.h"
#include "Core/Utils/VSLLogger.h"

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

std::optional<std::int32_t> ModelsManager::FtueState(const std::string& feature) const {
  // No value means either that there is no player model or that the feature has no entry; a stored
  // 0 is returned as 0.
  if (!playerModel) return std::nullopt;
  const auto found = playerModel->ftueStates.find(feature);
  return found == playerModel->ftueStates.end() ? std::nullopt : std::optional(found->second);
}

void ModelsManager::TryUpdateFeatureFTUEState(const std::string& feature, std::int32_t bits) {
  if (playerModel && bits >= 0 && !VSLStringExtensions::TrimChars(feature, "").empty()) {
    // Replaces the whole value; bits set earlier are not merged in.
    playerModel->ftueStates[feature] = bits;
  } else {
    VSLLogger::LogException("Cannot update feature " + feature + " with value " + std::to_string(bits));
  }
}

void ModelsManager::OnApplicationPause(bool isPaused) {
  if (isPaused) lastMinimize = DateTime::UtcNow();
}

}  // namespace Vostrel
