#pragma once

#include "Core/Server/VSLServerMessage.h"

namespace Vostrel {

// Sends a message, adding what every message says about the player. The game implements it.
class IVSLMessageSender {
 public:
  virtual ~IVSLMessageSender() = default;

  // False without a connection: the message has failed then.
  virtual bool Send(const VSLServerMessageBase& message) = 0;

  static inline Ref<IVSLMessageSender> Current;
};

}  // namespace Vostrel
