#pragma once

#include "Core/BaseMono/VSLSingleton.h"

namespace Vostrel {

// A request to the game server, which answers with an event of the same name.
class VSLServerMessageBase {
 public:
  explicit VSLServerMessageBase(std::string eventName) : EventName(std::move(eventName)) {}
  virtual ~VSLServerMessageBase() = default;
  std::string EventName;
};

template <class Reply>
class VSLServerMessage : public VSLServerMessageBase {
 public:
  using VSLServerMessageBase::VSLServerMessageBase;
};

class ServerCommunicationService : public VSLSingleton<ServerCommunicationService> {
 public:
  virtual void SendMessage(std::shared_ptr<VSLServerMessageBase> message, bool runTimeout);
  void Init() override {}
};

}  // namespace Vostrel
