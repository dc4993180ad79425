/*
 * Owns the socket to the game server and spreads what arrives on it. Connection events update the
 * shared flags and then go to the listeners of On. Every message goes to OnGotEvent, the push
 * tables and OnGotReply, but its way to the signed-in player's listeners depends on _playerPushes:
 * dropped, kept in a queue, or told at once. Login code moves that state from Dropped over Kept to
 * Heard.
 */
#include "Core/Server/VSLSocketIOHandler.h"

#include "Core/Base/VSLLogger.h"
#include "Core/Server/ServerPush.h"
#include "Core/Server/VSLConnectionService.h"

namespace Vostrel {
namespace {

constexpr std::size_t kMostKeptPushes = 200;  // a player may sit before the name dialog for hours

}  // namespace

void VSLSocketIOHandler::CreateSocketManager(const std::string& url, std::map<std::string, std::string> query) {
  ClearSocket();
  _manager = std::make_unique<SocketIo>(url, SocketOptions{.query = std::move(query)});
  for (const auto* event : {"connecting", "connect", "disconnect", "reconnecting", "reconnect_attempt", "reconnect"}) {
    // One method serves all six events and learns from the current packet which of them it was.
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

void VSLSocketIOHandler::KeepPlayerPushes() {
  // While pushes are already heard, another call changes nothing, so they aren't held back again.
  if (_playerPushes == PlayerPushes::Heard) return;
  _playerPushes = PlayerPushes::Kept;
  _keptPushes.clear();  // they were for an account that the player has left again
}

void VSLSocketIOHandler::HearPlayerPushes() {
  _playerPushes = PlayerPushes::Heard;
  // The state must be Heard by now, or TellPlayerPush would put each push back into the queue. The
  // queue is emptied before the loop, so a handler may call KeepPlayerPushes or DropPlayerPushes
  // without disturbing it; after a drop, the remaining pushes are ignored.
  for (const auto& [event, message] : std::exchange(_keptPushes, {})) TellPlayerPush(event, message);
}

void VSLSocketIOHandler::DropPlayerPushes() {
  _playerPushes = PlayerPushes::Dropped;
  _keptPushes.clear();
}

void VSLSocketIOHandler::UpdateGameEvents(bool isOn) {
  VSLLogger::Log(Format("SetGameEvents isOnGame: {0} manager.Socket.Id: {1}", isOn, SocketID()));
  _isAtTable = isOn;
}

bool VSLSocketIOHandler::Send(std::string_view event, const JsonObject& data) { return _manager && _manager->Emit(event, {data}); }

void VSLSocketIOHandler::OnConnectionEvent() {
  const std::string event = SocketIo::CurrentPacket()->event;
  if (event == "connect") IsSocketConnected = true;
  if (event == "reconnect") DidReconnect = true;
  if (event == "reconnect_attempt") ++_reconnectAttempts;
  if (event == "disconnect") {
    // The flags change before Tell, so that listeners already see the new state.
    IsSocketConnected = DidReconnect = false;
    _reconnectAttempts = 0;
  }
  VSLLogger::Log(
      Format("{0} socket: {1} attempts: {2} network: {3}", event, SocketID(), _reconnectAttempts, VSLConnectionService::LastState()));
  Tell(event);
}

void VSLSocketIOHandler::OnPacket() {
  const SocketPacket& packet = *SocketIo::CurrentPacket();
  // Stands in as JSON null for a packet without arguments, so handlers get a message in either
  // case.
  const Json nothing;
  const Json& message = packet.arguments.empty() ? nothing : packet.arguments[0];
  // Passwords, names and numbers stay out of the log, which travels with crash reports.
  VSLLogger::Log(Format("GOT {0}, {1} bytes", packet.event, packet.text.size()));
  OnGotEvent.SafeInvoke(packet.event, message);
  ServerPushes::Tell(packet.event, message, PushAudience::Anybody);
  TellPlayerPush(packet.event, message);
  OnGotReply.SafeInvoke(packet.event, message);
}

void VSLSocketIOHandler::TellPlayerPush(const std::string& event, const Json& message) {
  if (_playerPushes == PlayerPushes::Kept) {
    // When 200 are waiting, the oldest gives way to the newest.
    if (_keptPushes.size() == kMostKeptPushes) _keptPushes.pop_front();
    _keptPushes.emplace_back(event, message);
  }
  if (_playerPushes != PlayerPushes::Heard) return;
  ServerPushes::Tell(event, message, _isAtTable ? PushAudience::AtTable : PushAudience::Player);
  const auto found = _playerListeners.find(event);
  // Calls a copy, because a listener may remove itself from the entry while it runs, as the
  // one-time listeners of VSLSocketIOService do.
  if (found != _playerListeners.end()) Callback(found->second).SafeInvoke(message);
}

void VSLSocketIOHandler::OnError(const std::string& message) {
  VSLLogger::LogError("[Socket Error: " + message + "]");
  OnClearSocket.SafeInvoke();
}

void VSLSocketIOHandler::Tell(const std::string& event) {
  const auto found = _connectionEvents.find(event);
  if (found == _connectionEvents.end()) return;
  // A copy again, so that listeners may add or remove others during the call.
  const auto targets = found->second;
  targets.SafeInvoke();
}

void VSLSocketIOHandler::ClearSocket() {
  if (!_manager) return;
  Disconnect();
  OnClearSocket.SafeInvoke();
  // Comes last, so that listeners of OnClearSocket can still reach the closed manager.
  _manager.reset();
}

void VSLSocketIOHandler::OnDestroyed() { ClearSocket(); }

}  // namespace Vostrel
