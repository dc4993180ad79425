/*
 * Translates between the texts on the WebSocket and the engine's own values; it keeps no state and
 * does no sending itself. ReadSocketFrame branches on the Engine.IO type in the first character
 * and passes messages on to ReadPacket, which branches on the Socket.IO type and passes events on
 * to ReadEvent. Broken JSON and unknown types come back as Malformed frames with a problem text
 * instead of as a JsonError. For the other direction, ReadSocketAddress splits the configured
 * address, SocketTarget builds the handshake request from it, and SocketFrames::Event writes an
 * outgoing event.
 */
#include "Engine/Net/SocketIoCodec.h"

#include <algorithm>
#include <cctype>

#include "Engine/Data/Serializer.h"

namespace Engine {
namespace {

using Frame = SocketFrame::Kind;

// Turns a JsonError into an empty result, so that callers test for broken input and for the wrong
// kind of value in one condition.
std::optional<Json> Parse(std::string_view text) {
  try {
    return ParseJson(text);
  } catch (const JsonError&) {
    return std::nullopt;
  }
}

SocketFrame Malformed(std::string problem) { return {.kind = Frame::Malformed, .problem = std::move(problem)}; }

// A missing key and a value that is no string both give an empty text, so callers can't tell them
// apart.
std::string TextOf(const JsonObject& object, std::string_view key) {
  const auto* value = object.if_contains({key.data(), key.size()});
  return value && value->is_string() ? std::string(value->get_string()) : std::string();
}

// A time in a handshake; 0 unless it is a positive number of a sane size.
std::chrono::milliseconds TimeOf(const JsonObject& object, std::string_view key) {
  const auto* value = object.if_contains({key.data(), key.size()});
  // The limit is one hour. A number held as a double counts as missing, and a negative one is
  // raised to 0 below.
  if (!value || !value->is_int64() || value->get_int64() > 3'600'000) return {};
  return std::chrono::milliseconds(std::max<std::int64_t>(0, value->get_int64()));
}

SocketFrame ReadOpen(std::string_view text) {
  const auto json = Parse(text);
  if (!json || !json->is_object()) return Malformed("The handshake is no JSON object");
  SocketFrame frame{.kind = Frame::Open};
  frame.pingInterval = TimeOf(json->get_object(), "pingInterval");
  frame.pingTimeout = TimeOf(json->get_object(), "pingTimeout");
  // TimeOf gives 0 for missing, mistyped and oversized values alike, so this one test rejects them
  // all.
  if (frame.pingInterval.count() == 0 || frame.pingTimeout.count() == 0) return Malformed("The handshake has no ping times");
  return frame;
}

// Events that the client raises itself; a server must not be able to fake them.
bool IsOwnEvent(std::string_view name) {
  constexpr std::string_view names[] = {"connecting",   "connect",           "disconnect", "connect_error",
                                        "reconnecting", "reconnect_attempt", "reconnect"};
  return std::ranges::find(names, name) != std::end(names);
}

// Describes an unreadable text for reports without giving away its content, which may be private.
std::string Unreadable(std::string_view text) {
  constexpr std::size_t longest = 64;
  // For the broken text ["chat",{ the closing quote is at 6, so the name is the 4 characters from
  // 2 on: chat. Without a closing quote, end is npos, which fails the length test, and the name
  // stays empty.
  const auto end = text.starts_with("[\"") ? text.find('"', 2) : std::string_view::npos;
  const auto name = end < longest ? text.substr(2, end - 2) : "";
  return "The event \"" + std::string(name) + "\" of " + std::to_string(text.size()) + " bytes is no JSON array";
}

SocketFrame ReadEvent(std::string_view text) {
  auto json = Parse(text);
  if (!json || !json->is_array()) return Malformed(Unreadable(text));
  auto& array = json->get_array();
  if (array.empty() || !array.front().is_string()) return Malformed("An event has no name");
  SocketFrame frame{.kind = Frame::Event};
  frame.packet.event = array.front().get_string();
  if (IsOwnEvent(frame.packet.event)) return {.kind = Frame::Ignored};
  // ReadPacket has already cut off the namespace and the id, so the kept text begins with the
  // array itself.
  frame.packet.text = text;
  // The name was copied out above; it has to be, as this destroys the element that holds it.
  array.erase(array.begin());
  frame.packet.arguments = std::move(array);
  return frame;
}

// Reads what follows the "4" of a message.
SocketFrame ReadPacket(std::string_view text) {
  if (text.empty()) return Malformed("An empty packet");
  const char type = text.front();
  text.remove_prefix(1);
  // Without this, both types would reach the default case below and be reported as malformed.
  if (type == '5' || type == '6') return {.kind = Frame::Ignored};
  if (text.starts_with('/')) {
    const auto comma = text.find(',');
    // Only the main namespace is served: /chat,["a"] is ignored, while /,["a"] goes on as ["a"].
    // Without a comma the whole text is the namespace and nothing is left after it.
    if (text.substr(0, comma) != "/") return {.kind = Frame::Ignored};
    text.remove_prefix(comma == std::string_view::npos ? text.size() : comma + 1);
  }
  switch (type) {
    case '0': {
      const auto json = Parse(text);
      if (!json || !json->is_object()) return Malformed("A session without data");
      // A missing sid doesn't fail the session; the id is then empty.
      return {.kind = Frame::Connected, .id = TextOf(json->get_object(), "sid")};
    }
    case '1': return {.kind = Frame::Disconnected};
    case '2':
      // An id asks for an acknowledgement, which nobody here gives.
      while (!text.empty() && std::isdigit(static_cast<unsigned char>(text.front()))) text.remove_prefix(1);
      // Of 17["a",1] the loop has left ["a",1].
      return ReadEvent(text);
    case '3': return {.kind = Frame::Ignored};
    case '4': {
      const auto json = Parse(text);
      auto problem = json && json->is_object() ? TextOf(json->get_object(), "message") : std::string();
      return {.kind = Frame::Refused, .problem = problem.empty() ? "The server refused the connection" : problem};
    }
    default: return Malformed("An unknown packet type");
  }
}

// Works byte by byte, so a space becomes %20 and a UTF-8 character of several bytes becomes
// several escapes. The unsigned char keeps c >> 4 within 0 to 15 and the argument of isalnum
// valid.
void AppendEscaped(std::string& to, std::string_view text) {
  constexpr char digits[] = "0123456789ABCDEF";
  for (const unsigned char c : text) {
    if (std::isalnum(c) || c == '-' || c == '_' || c == '.' || c == '~') {
      to += static_cast<char>(c);
    } else {
      to += {'%', digits[c >> 4], digits[c & 15]};
    }
  }
}

}  // namespace

SocketFrame ReadSocketFrame(std::string_view text) {
  if (text.empty()) return Malformed("An empty frame");
  switch (text.front()) {
    case '0': return ReadOpen(text.substr(1));
    case '1': return {.kind = Frame::Close};
    case '2': return {.kind = Frame::Ping};
    // Pong, upgrade and noop need no answer, so they are passed over rather than reported.
    case '3':
    case '5':
    case '6': return {.kind = Frame::Ignored};
    case '4': return ReadPacket(text.substr(1));
    default: return Malformed("An unknown frame type");
  }
}

// The name is serialized as JSON too, so quotes in it are escaped. The name move with the argument
// 1 gives 42["move",1]; without arguments it is 42["move"].
std::string SocketFrames::Event(std::string_view name, const JsonArray& arguments) {
  std::string text = "42[";
  text += boost::json::serialize(boost::json::string_view(name.data(), name.size()));
  for (const auto& argument : arguments) {
    text += ',';
    text += boost::json::serialize(argument);
  }
  text += ']';
  return text;
}

std::optional<SocketAddress> ReadSocketAddress(std::string_view url) {
  const auto colon = url.find("://");
  if (colon == std::string_view::npos) return std::nullopt;
  const auto scheme = url.substr(0, colon);
  SocketAddress address;
  address.isSecure = scheme == "https" || scheme == "wss";
  if (!address.isSecure && scheme != "http" && scheme != "ws") return std::nullopt;
  url.remove_prefix(colon + 3);
  // The query and fragment go here, so the path never holds a question mark and SocketTarget can
  // append its own.
  url = url.substr(0, url.find_first_of("?#"));

  const auto slash = url.find('/');
  const auto authority = url.substr(0, slash);
  address.path = slash == std::string_view::npos || url.substr(slash) == "/" ? "/socket.io/" : url.substr(slash);

  // An IPv6 host has colons of its own, so the search for the port starts at the closing bracket:
  // [::1]:80 gives the host [::1], brackets included, and the port 80. A bracket that isn't closed
  // fails.
  const auto hostEnd = authority.starts_with('[') ? authority.find(']') : 0;
  if (hostEnd == std::string_view::npos) return std::nullopt;
  const auto port = authority.find(':', hostEnd);
  address.host = authority.substr(0, port);
  address.port = port == std::string_view::npos ? (address.isSecure ? "443" : "80") : authority.substr(port + 1);
  // A space or line break would cut the HTTP request line apart. The unsigned parameter lets bytes
  // above 127 pass, which a signed char would make negative.
  const auto isPlain = [](unsigned char c) { return c > ' ' && c != 127; };
  if (address.host.empty() || address.port.empty() || !std::all_of(url.begin(), url.end(), isPlain)) return std::nullopt;
  return address;
}

// Parameters follow in the order of the map, by name: /socket.io/ with os set to android gives
// /socket.io/?EIO=4&transport=websocket&os=android.
std::string SocketTarget(const SocketAddress& address, const std::map<std::string, std::string>& query) {
  std::string target = address.path + "?EIO=4&transport=websocket";
  for (const auto& [name, value] : query) {
    target += '&';
    AppendEscaped(target, name);
    target += '=';
    AppendEscaped(target, value);
  }
  return target;
}

}  // namespace Engine
