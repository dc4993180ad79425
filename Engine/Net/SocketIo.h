#pragma once

// A Socket.IO connection over WebSocket, which lives on a thread of its own and calls back on the main
// thread:
//
//   SocketIo socket("https://host/socket.io/", {.query = {{"os", "android"}}});   // connects at once
//   socket.On("gotLogin", this, &Handler::OnGotLogin);
//   socket.Emit("login_v2", {request});
//   void Handler::OnGotLogin() { Read(SocketIo::CurrentPacket()->text); }
//
// Besides the server's events, these can be bound:
//   "connecting"                          once, when it opens
//   "connect"                             the session is ready, Id() is known
//   "disconnect"                          a ready session is over; its one argument says why
//   "connect_error"                       an attempt failed; its one argument says why
//   "reconnecting", "reconnect_attempt"   before every further attempt
//   "reconnect"                           a session is ready again; "connect" follows
// An event that can't be read is reported and passed over.
// A server that ends the session itself is not asked again until Open is called. Main thread only.

#include <chrono>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <utility>

#include "Engine/Base/Callback.h"
#include "Engine/Net/SocketIoCodec.h"

namespace Engine {

struct SocketOptions {
  std::map<std::string, std::string> query;  // sent with every handshake
  bool reconnects = true;
  // The delay doubles from try to try up to the maximum, and varies by the given part, so that not all players return at once.
  std::chrono::milliseconds reconnectDelay{1000}, reconnectDelayMax{5000};
  double reconnectVariation = 0.5;
  std::chrono::milliseconds connectTimeout{20'000};
  std::size_t maxMessageBytes = 16 << 20;
};

class SocketIo : public Object {
 public:
  explicit SocketIo(std::string_view url, SocketOptions options = {});
  ~SocketIo() override;

  // Sets a query parameter for later handshakes, including those of automatic reconnections.
  void SetQuery(const std::string& name, std::string value);

  // Adds one more target, as to a Callback.
  template <class... T>
  decltype(auto) On(std::string_view event, T&&... target) {
    return _events[std::string(event)].Add(std::forward<T>(target)...);
  }
  // Adds a target for every event of the server; it runs before those bound to the event's name.
  template <class... T>
  decltype(auto) OnAny(T&&... target) {
    return _any.Add(std::forward<T>(target)...);
  }
  // Adds a target that is told when, and why, the server refused the connection.
  template <class... T>
  decltype(auto) OnError(T&&... target) {
    return _error.Add(std::forward<T>(target)...);
  }
  void Off(std::string_view event) { _events.erase(std::string(event)); }
  void Off(std::string_view event, const CallbackId& id) { _events[std::string(event)].Remove(id); }

  // Sends an event. False while there is no session: nothing is kept for later.
  bool Emit(std::string_view event, const JsonArray& arguments);

  void Open();
  // Sends what was emitted before and calls "disconnect" at once.
  void Close();

  bool IsOpen() const { return _isOpen; }
  // The id of the present session; empty without one.
  const std::string& Id() const { return _id; }

  // The packet that a bound function was called for, while it runs; else null.
  static const SocketPacket* CurrentPacket();

 private:
  class Link;
  struct Notice;

  void Receive(const Notice& notice);

  std::string _url;
  SocketOptions _options;
  std::shared_ptr<Link> _link;
  std::map<std::string, Callback<>> _events;
  Callback<> _any;
  Callback<const std::string&> _error;
  bool _isOpen = false;
  std::string _id;
  std::uint64_t _session = 0;
};

}  // namespace Engine
