#pragma once

#include <vector>

#include "Core/Base/Vostrel.h"

namespace Vostrel {

struct IVSLMessage {
  virtual ~IVSLMessage() = default;
};

// Implemented by an Object: a component, a service.
class IVSLSubscriber {
 public:
  virtual ~IVSLSubscriber() = default;
  virtual void OnGotMessage(const IVSLMessage& message) = 0;
};

// Who subscribed last hears a message first. Who unsubscribes while it is delivered hears it no more, who subscribes
// meanwhile hears the next one.
class VSLChannel {
 public:
  void Subscribe(IVSLSubscriber* subscriber);
  void UnSubscribe(IVSLSubscriber* subscriber);
  void Publish(const IVSLMessage& message, bool logMessage);

 private:
  std::vector<Ref<IVSLSubscriber>> _subscribers;
};

// A static channel for widgets: class VSLLobbyPubSub : public VSLPubSubBase<VSLLobbyPubSub> {};
template <class T>
class VSLPubSubBase {
 public:
  static void Subscribe(IVSLSubscriber* subscriber) { Channel().Subscribe(subscriber); }
  static void UnSubscribe(IVSLSubscriber* subscriber) { Channel().UnSubscribe(subscriber); }
  static void Publish(const IVSLMessage& message, bool logMessage = false) { Channel().Publish(message, logMessage); }

 private:
  static VSLChannel& Channel() {
    static VSLChannel channel;
    return channel;
  }
};

}  // namespace Vostrel
