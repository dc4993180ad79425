#pragma once

// The texts that a Socket.IO connection exchanges over its WebSocket: Engine.IO protocol 4, Socket.IO
// protocol 5.

#include <chrono>
#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "Engine/Base/Json.h"

namespace Engine {

struct SocketPacket {
  std::string event;
  std::string text;     // as it came: the JSON array of the name and the arguments
  JsonArray arguments;  // without the name
};

// What a text frame from the server says.
struct SocketFrame {
  enum class Kind {
    Open,  // the transport is ready: pingInterval, pingTimeout
    Close,
    Ping,
    Connected,     // the session is ready: id
    Refused,       // problem
    Disconnected,  // the server doesn't want this client any more
    Event,         // packet
    Ignored,       // acknowledgements, binary packets, other namespaces
    Malformed,     // problem
  };
  Kind kind = Kind::Malformed;
  SocketPacket packet;
  std::string id;
  std::string problem;
  std::chrono::milliseconds pingInterval{}, pingTimeout{};
};

SocketFrame ReadSocketFrame(std::string_view text);

namespace SocketFrames {
constexpr std::string_view pong = "3", connect = "40", disconnect = "41";
std::string Event(std::string_view name, const JsonArray& arguments);
}  // namespace SocketFrames

struct SocketAddress {
  bool isSecure = false;
  std::string host, port, path;
};

// Parses an http, https, ws or wss address; none for anything else. Without a path it is the usual "/socket.io/".
std::optional<SocketAddress> ReadSocketAddress(std::string_view url);

// The path and query that the WebSocket is asked for.
std::string SocketTarget(const SocketAddress& address, const std::map<std::string, std::string>& query);

}  // namespace Engine
