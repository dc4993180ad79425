/*
 * Replaces the socket service with one that needs no network. Listen wraps a callback so that it
 * takes JSON text, Push runs the callbacks stored under a name within the call, and Send only
 * notes the name followed by its JSON. The lists are static, so tests can use them without looking
 * up the service, and Start empties them of what an earlier test left.
 */
#pragma once

#include "Core/Data/VSLJsonParsers.h"
#include "Core/Server/IVSLSocketIOService.h"
#include "Core/Services/VSLBaseService.h"

namespace Vostrel {

// Delivers JSON to whoever listens, and remembers what was sent.
struct Socket : VSLBaseService, IVSLSocketIOService {
  static void Describe(Description<Socket>& d) { d.Base<VSLBaseService>().Implements<IVSLSocketIOService>(); }
  void Start() override {
    listeners.clear();
    sent.clear();
    OnInitComplete();
  }
  void Off(const std::string& name) override { listeners.erase(name); }
  void Send(const std::string& name, const JsonObject& parameters) override { sent.push_back(name + JsonText(parameters)); }
  // The last flag is ignored: a listener stays until Off or the next Start.
  void Listen(const std::string& name, const ValueType& type, std::function<void(const void*)> callback, bool) override {
    // The type is held by reference and has to outlive the listener.
    listeners.emplace(name, [&type, callback](const std::string& text) {
      // The message is destroyed when the callback returns, so a listener must copy what it wants
      // to keep.
      const std::unique_ptr<void, void (*)(void*)> message(type.create(), type.destroy);
      VSLJsonParsers::Default().ReadText(text, type, message.get());
      callback(message.get());
    });
  }
  static void Push(const std::string& name, const std::string& text) {
    const auto [from, to] = listeners.equal_range(name);
    for (auto at = from; at != to; ++at) at->second(text);
  }
  static inline std::multimap<std::string, std::function<void(const std::string&)>> listeners;
  static inline std::vector<std::string> sent;
};

}  // namespace Vostrel
