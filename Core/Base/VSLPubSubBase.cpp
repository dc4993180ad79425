/*
 * Keeps subscribers in order of arrival, each at most once, and hands messages out from the back
 * of the list, each call wrapped in Guarded so that one failing handler doesn't stop the rest.
 */
#include "Core/Base/VSLPubSubBase.h"

#include <algorithm>

#include "Core/Base/VSLLogger.h"

namespace Vostrel {

void VSLChannel::Subscribe(IVSLSubscriber* subscriber) {
  if (!subscriber) return VSLLogger::LogException("Trying to subscribe null subscriber");
  std::erase(_subscribers, nullptr);
  if (std::ranges::find(_subscribers, subscriber) != _subscribers.end()) {
    return VSLLogger::Log("Subscriber " + ShortNameOf(typeid(*subscriber)) + " is already subscribed");
  }
  _subscribers.emplace_back(subscriber);
}

void VSLChannel::UnSubscribe(IVSLSubscriber* subscriber) {
  if (!subscriber) return VSLLogger::LogException("Trying to unsubscribe null subscriber");
  std::erase(_subscribers, subscriber);
}

void VSLChannel::Publish(const IVSLMessage& message, bool logMessage) {
  if (logMessage) VSLLogger::Log("Publishing message " + ShortNameOf(typeid(message)));
  // Delivery walks a copy, as handlers may change _subscribers; the lookup there skips whoever has
  // left. With A, B and C, if C unsubscribes B, A is next.
  auto waiting = _subscribers;
  for (; !waiting.empty(); waiting.pop_back()) {
    const auto& next = waiting.back();
    if (!next || std::ranges::find(_subscribers, next) == _subscribers.end()) continue;
    Guarded([&] { next->OnGotMessage(message); });
  }
}

}  // namespace Vostrel
