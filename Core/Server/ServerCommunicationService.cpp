#include "Core/Server/ServerCommunicationService.h"

#include "Core/Utils/VSLLogger.h"

namespace Vostrel {

void ServerCommunicationService::SendMessage(std::shared_ptr<VSLServerMessageBase> message, bool) {
  VSLLogger::LogError("No game server to send to: " + message->EventName);
}

}  // namespace Vostrel
