/*
 * Sends and hears server events by name, typed for the caller. Each call looks up the current
 * VSLSocketIOHandler, so nothing here stores the connection. Listeners join the handler's player
 * pushes and thus hear nothing until it tells those.
 */
#include "Core/Server/VSLSocketIOService.h"

#include "Core/Base/VSLLogger.h"
#include "Core/Data/VSLJsonParsers.h"
#include "Core/Server/VSLSocketIOHandler.h"

namespace Vostrel {

void VSLSocketIOService::Describe(Description<VSLSocketIOService>& d) { d.Base<VSLBaseService>().Implements<IVSLSocketIOService>(); }

void VSLSocketIOService::Off(const std::string& eventName) {
  // An empty callback replaces the whole entry, so all listeners of the event go, not just the
  // caller's.
  if (const auto handler = VSLSocketIOHandler::Instance()) handler->OnPlayerPush(eventName) = {};
}

void VSLSocketIOService::Send(const std::string& eventName, const JsonObject& parameters) {
  if (const auto handler = VSLSocketIOHandler::Instance(); !handler || !handler->Send(eventName, parameters)) {
    VSLLogger::LogWarning("Not sent without a connection: " + eventName);
  }
}

void VSLSocketIOService::Listen(const std::string& eventName, const ValueType& type, std::function<void(const void* message)> callback,
                                bool once) {
  const auto handler = VSLSocketIOHandler::Instance();
  if (!handler) return VSLLogger::LogError("There is no connection to listen to for " + eventName);
  // Add returns the id only after the lambda is made, so both share a slot that is filled
  // afterwards. The type is captured by reference and must outlive the listener.
  const auto id = std::make_shared<CallbackId>();
  *id = handler->OnPlayerPush(eventName).Add([=, &type, callback = std::move(callback)](const Json& push) {
    // Removed before the callback runs, so a push that arrives during it isn't heard a second
    // time.
    if (once) handler->OnPlayerPush(eventName).Remove(*id);
    const std::unique_ptr<void, void (*)(void*)> message(type.create(), type.destroy);
    // A null push leaves the message as type.create made it.
    if (!push.is_null()) VSLJsonParsers::Default().ReadJson(push, type, message.get());
    callback(message.get());
  });
}

}  // namespace Vostrel
