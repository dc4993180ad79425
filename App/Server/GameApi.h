#pragma once

#include <optional>

#include "Core/Helpers/Links.h"
#include "Engine/Loop/Task.h"

// The plain HTTP side of the game server. It gives the body of a successful answer, and none for any other or without
// one.
namespace Vostrel::GameApi {

struct Question {
  LinkParameters parameters = {};  // beside those that tell which client asks
  float timeout = 10;              // seconds
};
Task<std::optional<std::string>> Get(std::string name, Question question = {});
Task<std::optional<std::string>> GetUrl(std::string url, float timeout = 10);

LinkParameters DeviceId();

}  // namespace Vostrel::GameApi
