/*
 * Asks the server to change a player attribute and takes over the value when the answer comes. The
 * request leaves the local copy alone; the push registered at the end leads to
 * OnPlayerAttributeUpdateResponse, which updates the models. HasFlag looks only at that local
 * copy.
 */
#include "App/Server/ServerPlayerAttributesManager.h"

#include "App/AppManager.h"
#include "App/Session/ModelsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Server/ServerPush.h"
#include "Engine/Data/Format.h"

namespace Vostrel {

// Tells whether the key is there, not what its value is: a stored 0 gives true as well. Without a
// player model the answer is false.
bool ServerPlayerAttributesManager::HasFlag(const std::string& key) {
  if (Models().playerModel && Models().playerModel->playerAttributes.contains(key)) return true;
  VSLLogger::LogWarning("No Attribute data found for feature " + key);
  return false;
}

// Without an AppManager the request is dropped, and the caller isn't told.
void ServerPlayerAttributesManager::RequestPlayerAttributeUpdate(const std::string& key, std::int32_t value) {
  const LoginResponse::PlayerAttributeData attribute{key, value};
  if (const auto app = AppManager::Instance()) app->Send(VSLNetworkEnum::SET_PLAYER_ATTRIBUTES, attribute);
}

// After an error the old value stays. Otherwise the key and value are taken from the answer, not
// from what was asked.
void ServerPlayerAttributesManager::OnPlayerAttributeUpdateResponse(const PlayerAttributesChangedResponse& response) {
  if (response.error) return VSLLogger::LogException("Player attributes response error.");
  VSLLogger::Log(Format("Updating player attributes {0} with value {1}", response.key, response.value));
  Models().TryUpdatePlayerAttributes(response.key, response.value);
}

namespace {
const ServerPushes attributePushes{{"set_player_attribute", Push<ServerPlayerAttributesManager::OnPlayerAttributeUpdateResponse>}};
}  // namespace

}  // namespace Vostrel
