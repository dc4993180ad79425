#include "Core/Server/VSLSocketIOService.h"

#include "Core/Base/VSLLogger.h"
#include "Core/Data/VSLJsonParsers.h"
#include "Core/Server/VSLSocketIOHandler.h"

namespace Vostrel {
namespace {

SocketIo* Socket() {
  const auto handler = VSLSocketIOHandler::Instance();
  return handler ? handler->GetSocketManager() : nullptr;
}

}  // namespace

void VSLSocketIOService::Describe(Description<VSLSocketIOService>& d) {
  d.Base<VSLBaseService>().Implements<IVSLSocketIOService>();
}

void VSLSocketIOService::Off(const std::string& eventName) {
  if (auto* socket = Socket()) socket->Off(eventName);
}

void VSLSocketIOService::Send(const std::string& eventName, const JsonObject& parameters) {
  if (auto* socket = Socket(); !socket || !socket->Emit(eventName, {parameters})) {
    VSLLogger::LogWarning("Not sent without a connection: " + eventName);
  }
}

void VSLSocketIOService::Listen(const std::string& eventName, const ValueType& type,
                                std::function<void(const void* message)> callback, bool once) {
  auto* socket = Socket();
  if (!socket) return VSLLogger::LogError("There is no connection to listen to for " + eventName);
  const auto id = std::make_shared<CallbackId>();
  *id = socket->On(eventName, [=, &type, callback = std::move(callback)] {
    if (once) Socket()->Off(eventName, *id);
    const std::unique_ptr<void, void (*)(void*)> message(type.create(), type.destroy);
    const auto& arguments = SocketIo::CurrentPacket()->arguments;
    if (!arguments.empty()) VSLJsonParsers::Default().ReadJson(arguments[0], type, message.get());
    callback(message.get());
  });
}

}  // namespace Vostrel
