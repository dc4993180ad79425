/*
 * Turns disabled features off and extracts responses from socket packets.
 */
#include "Core/Data/DataHelpers.h"

#include "Core/Base/VSLLogger.h"
#include "Core/Services/IVSLFeaturesToggleService.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Data/Serializer.h"

namespace Vostrel {

bool VSLGeneralUtils::TryToggleFeature(const VSLEnabledBase& data, const std::string& featureToggleType) {
  if (data.enabled) return false;
  VSLLogger::Log("Response disabled feature.");
  if (const auto toggles = GetService<IVSLFeaturesToggleService>()) {
    toggles->SetFeatureToggle(featureToggleType, FeatureState::Disabled);
  }
  return true;
}

std::string SocketHealper::GetResponseJsonString(std::string_view packet) {
  // Skips what precedes the list: 42["a",{}] is read from index 2. Without a bracket, min turns
  // npos into the size, so substr gives an empty text instead of throwing.
  const auto event = ParseJson(packet.substr(std::min(packet.find('['), packet.size())));
  const auto& response = event.as_array().at(1).as_object().at("response");
  // A list [1,2] becomes {"response":[1,2]}.
  return JsonText(response.is_array() ? JsonObject{{"response", response}} : response);
}

}  // namespace Vostrel
