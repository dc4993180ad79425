#pragma once

#include "Core/Server/VSLServerMessage.h"

namespace Vostrel {

// Puts a message on the way, with what every message tells of the player. The game implements it.
class IVSLMessageSender {
 public:
  virtual ~IVSLMessageSender() = default;

  // False without a connection: the message has failed then.
  virtual bool Send(const VSLServerMessageBase& message) = 0;

  static inline Ref<IVSLMessageSender> Current;
};

}  // namespace Vostrel
