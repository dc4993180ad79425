#pragma once

#include <set>

#include "Core/Base/Vostrel.h"
#include "Engine/Net/SocketIo.h"
#include "Engine/Scene/Node.h"

namespace Vostrel {

// The one connection to the game server. Whoever wants to hear of an event adds a target to it, which stays through
// all connections:
//
//   handler->On("friends", this, &FriendsService::OnFriendAction);
//   void FriendsService::OnFriendAction() { Read(VSLSocketIOHandler::CurrentResponse()); }
//
// "connect", "disconnect", "reconnect", "reconnecting" and "reconnect_attempt" tell of the connection itself.
class VSLSocketIOHandler : public Component {
 public:
  // None before the game has made its own.
  static Ref<VSLSocketIOHandler> Instance() { return _instance; }

  static inline bool IsSocketConnected = false;
  static inline bool DidReconnect = false;  // the session isn't the first one, but restored after a loss

  // Connects, and from then on again whenever the connection is lost. An earlier connection is given up.
  void CreateSocketManager(const std::string& url, std::map<std::string, std::string> query);
  // For the handshakes of later connections.
  void UpdatePlayerId(const std::string& playerId);
  void Disconnect();

  // Events of the table are heard only while the player sits at one.
  void UpdateGameEvents(bool isOn);

  template <class... T>
  decltype(auto) On(std::string_view event, T&&... target) {
    return _pushes[std::string(event)].Add(std::forward<T>(target)...);
  }
  // Every message of the server, before those who listen to its name.
  Callback<> OnGotEvent;
  // The same after them, with the name and the text: for who waits for an answer.
  Callback<const std::string&, std::string_view> OnGotReply;
  // The server refused the connection.
  Callback<> OnClearSocket;

  // False without a connection.
  bool Send(std::string_view event, const JsonObject& data);

  // The first argument of the message that is being handled, as text.
  static std::string_view CurrentResponse();

  SocketIo* GetSocketManager() const { return _manager.get(); }
  std::string SocketID() const { return _manager ? _manager->Id() : ""; }

  void OnCreated() override { _instance = this; }
  void OnDestroyed() override;

 private:
  void OnConnectionEvent();
  void OnPacket();
  void OnError(const std::string& message);
  void Tell(const std::string& event);
  void ClearSocket();

  static inline Ref<VSLSocketIOHandler> _instance;

  std::unique_ptr<SocketIo> _manager;
  std::map<std::string, Callback<>> _pushes;
  bool _isAtTable = false;
  std::int32_t _reconnectAttempts = 0;
};

}  // namespace Vostrel
