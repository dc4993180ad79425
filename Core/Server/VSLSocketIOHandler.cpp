#include "Core/Server/VSLSocketIOHandler.h"

#include "Core/Base/VSLLogger.h"
#include "Core/Server/VSLConnectionService.h"

namespace Vostrel {
namespace {

// What goes to the log travels with crash reports.
std::string_view WithoutSecrets(std::string_view text) {
  for (const std::string_view secret : {"password", "token", "Token"}) {
    if (text.find(secret) != text.npos) return "(not logged)";
  }
  return text;
}

}  // namespace

void VSLSocketIOHandler::CreateSocketManager(const std::string& url, std::map<std::string, std::string> query) {
  ClearSocket();
  _manager = std::make_unique<SocketIo>(url, SocketOptions{.query = std::move(query)});
  for (const auto* event : {"connecting", "connect", "disconnect", "reconnecting", "reconnect_attempt", "reconnect"}) {
    _manager->On(event, this, &VSLSocketIOHandler::OnConnectionEvent);
  }
  _manager->OnError(this, &VSLSocketIOHandler::OnError);
  _manager->OnAny(this, &VSLSocketIOHandler::OnPacket);
}

void VSLSocketIOHandler::UpdatePlayerId(const std::string& playerId) {
  if (_manager) _manager->SetQuery("username", playerId);
}

void VSLSocketIOHandler::Disconnect() {
  if (_manager) _manager->Close();
}

void VSLSocketIOHandler::UpdateGameEvents(bool isOn) {
  VSLLogger::Log(Format("SetGameEvents isOnGame: {0} manager.Socket.Id: {1}", isOn, SocketID()));
  _isAtTable = isOn;
}

bool VSLSocketIOHandler::Send(std::string_view event, const JsonObject& data) {
  return _manager && _manager->Emit(event, {data});
}

void VSLSocketIOHandler::OnConnectionEvent() {
  const std::string event = SocketIo::CurrentPacket()->event;
  if (event == "connect") IsSocketConnected = true;
  if (event == "reconnect") DidReconnect = true;
  if (event == "reconnect_attempt") ++_reconnectAttempts;
  if (event == "disconnect") {
    IsSocketConnected = DidReconnect = false;
    _reconnectAttempts = 0;
  }
  VSLLogger::Log(Format("{0} socket: {1} attempts: {2} network: {3}", event, SocketID(), _reconnectAttempts,
                        VSLConnectionService::LastState()));
  Tell(event);
}

void VSLSocketIOHandler::OnPacket() {
  const SocketPacket& packet = *SocketIo::CurrentPacket();
  const Json nothing;
  const Json& message = packet.arguments.empty() ? nothing : packet.arguments[0];
  VSLLogger::Log(std::string(WithoutSecrets(packet.text)));
  OnGotEvent.SafeInvoke(packet.event, message);
  OnGotReply.SafeInvoke(packet.event, message);
}

void VSLSocketIOHandler::OnError(const std::string& message) {
  VSLLogger::LogError("[Socket Error: " + message + "]");
  OnClearSocket.SafeInvoke();
}

void VSLSocketIOHandler::Tell(const std::string& event) {
  const auto found = _connectionEvents.find(event);
  if (found == _connectionEvents.end()) return;
  const auto targets = found->second;
  targets.SafeInvoke();
}

void VSLSocketIOHandler::ClearSocket() {
  if (!_manager) return;
  Disconnect();
  OnClearSocket.SafeInvoke();
  _manager.reset();
}

void VSLSocketIOHandler::OnDestroyed() { ClearSocket(); }

}  // namespace Vostrel
