#pragma once

#include "Core/BaseMono/VSLSingleton.h"
#include "Core/Server/VSLServerMessage.h"

namespace Vostrel {

// Sends messages to the game server and brings them its answers.
class ServerCommunicationService : public VSLSingleton<ServerCommunicationService> {
 public:
  // With a time-out, the message fails unless the answer comes within 15 seconds.
  virtual void SendMessage(std::shared_ptr<VSLServerMessageBase> message, bool runTimeout);
  void Init() override {}
};

}  // namespace Vostrel
