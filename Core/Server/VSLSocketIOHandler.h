#pragma once

#include <deque>
#include <set>

#include "Core/Base/Vostrel.h"
#include "Engine/Loop/Wait.h"
#include "Engine/Net/SocketIo.h"
#include "Engine/Scene/Node.h"

namespace Vostrel {

// The one connection to the game server. Its messages go to those who list them in their ServerPushes.
class VSLSocketIOHandler : public Component {
 public:
  // The game's connection; none before the game has made it.
  static Ref<VSLSocketIOHandler> Instance() { return _instance; }

  static inline bool IsSocketConnected = false;
  static inline bool DidReconnect = false;  // the session isn't the first one, but restored after a loss

  // Connects, and from then on again whenever the connection is lost. An earlier connection is given up.
  void CreateSocketManager(const std::string& url, std::map<std::string, std::string> query);
  // Tells later handshakes who the player is.
  void UpdatePlayerId(const std::string& playerId);
  void Disconnect();

  // A player's pushes are dropped while nobody is signed in. Those that follow the reply to a login are kept until the
  // game is ready for them, and are then told in their order.
  void KeepPlayerPushes();
  void HearPlayerPushes();
  void DropPlayerPushes();
  // For listeners to a player's pushes that come and go; lasting ones stand in a ServerPushes table.
  Callback<const Json&>& OnPlayerPush(const std::string& event) { return _playerListeners[event]; }

  // Events of the table are heard only while the player sits at one.
  void UpdateGameEvents(bool isOn);
  bool IsAtTable() const { return _isAtTable; }

  // "connect", "disconnect", "reconnect", "reconnecting" and "reconnect_attempt", of this and all later connections.
  template <class... T>
  decltype(auto) On(std::string_view event, T&&... target) {
    return _connectionEvents[std::string(event)].Add(std::forward<T>(target)...);
  }
  // Called for every message of the server, signed in or not: OnGotEvent before the push handlers, OnGotReply after them.
  Callback<const std::string&, const Json&> OnGotEvent, OnGotReply;
  // The server refused the connection.
  Callback<> OnClearSocket;

  // Sends an event; false without a connection.
  bool Send(std::string_view event, const JsonObject& data);

  SocketIo* GetSocketManager() const { return _manager.get(); }
  std::string SocketID() const { return _manager ? _manager->Id() : ""; }

  void OnCreated() override { _instance = this; }
  void OnDestroyed() override;

 private:
  void OnConnectionEvent();
  void OnPacket();
  void TellPlayerPush(const std::string& event, const Json& message);
  void OnError(const std::string& message);
  void Tell(const std::string& event);
  void ClearSocket();

  static inline Ref<VSLSocketIOHandler> _instance;

  std::unique_ptr<SocketIo> _manager;
  std::map<std::string, Callback<>> _connectionEvents;
  enum class PlayerPushes { Dropped, Kept, Heard } _playerPushes = PlayerPushes::Dropped;
  std::deque<std::pair<std::string, Json>> _keptPushes;
  std::map<std::string, Callback<const Json&>> _playerListeners;
  bool _isAtTable = false;
  std::int32_t _reconnectAttempts = 0;
};

// Waits for the game server, however long that takes. Check afterwards whether the work is still wanted:
//
//   co_await Connected();
//   if (!isWanted()) co_return;
inline Until Connected() {
  return Until([] { return VSLSocketIOHandler::IsSocketConnected; });
}

}  // namespace Vostrel
