#pragma once

#include "Core/Base/VSLSingleton.h"
#include "Core/Server/VSLServerMessage.h"

namespace Vostrel {

// Sends messages to the game server and brings them its answers. Messages of the same name can't be told apart by their
// answers: the next answer is for all of them.
class ServerCommunicationService : public VSLSingleton<ServerCommunicationService> {
 public:
  // With a time-out, the message fails unless an answer comes within 15 seconds after the last one of that name.
  virtual void SendMessage(std::shared_ptr<VSLServerMessageBase> message, bool runTimeout);
  // Waits for the connection first, if there is none.
  void SendMessageWaitForConnection(std::shared_ptr<VSLServerMessageBase> message, bool runTimeout, float timeoutSec,
                                    float pollIntervalSec);

  void Init() override;

 private:
  struct Pending {
    std::vector<std::shared_ptr<VSLServerMessageBase>> messages;
    RoutineHandle timeout;
  };

  Routine WaitAndSend(std::shared_ptr<VSLServerMessageBase> message, bool runTimeout, float timeoutSec,
                      float pollIntervalSec);
  Routine RunTimeout(std::string eventName);
  void OnReply(const std::string& eventName, std::string_view text);
  void OnDisconnect();
  void FailAll(const std::string& eventName, const VSLServerMessageError& error);
  // They are no longer waited for.
  std::vector<std::shared_ptr<VSLServerMessageBase>> Take(const std::string& eventName);

  std::map<std::string, Pending> _currentMessages;
};

}  // namespace Vostrel
