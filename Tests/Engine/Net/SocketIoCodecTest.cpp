/*
 * Checks how socket frames and addresses are read and written, without a network. Tables of inputs
 * go through ReadSocketFrame and ReadSocketAddress, and each row's fields are compared with the
 * result, so a new case is usually one more row. What SocketFrames::Event and SocketTarget write
 * is compared as whole strings, since order and escaping matter there.
 */
#include <gtest/gtest.h>

#include "Engine/Net/SocketIoCodec.h"

namespace {

using namespace Engine;
using Frame = SocketFrame::Kind;

TEST(SocketIoCodec, ReadsWhatAServerMaySayAndRefusesTheRest) {
  // The brackets balance, so only the depth of 100,000 can make this malformed.
  const std::string deep = "42[\"x\"," + std::string(100'000, '[') + std::string(100'000, ']') + "]";
  const struct {
    std::string_view text;
    Frame kind;
    // Rows that leave these out expect them empty, so a frame that isn't an event must carry no
    // packet.
    std::string_view event = {}, payload = {};
    std::size_t arguments = 0;
  } cases[] = {
      {R"(0{"sid":"a","upgrades":[],"pingInterval":25000,"pingTimeout":20000,"maxPayload":1000000})", Frame::Open},
      {"1", Frame::Close},
      {"2", Frame::Ping},
      {R"(40{"sid":"b"})", Frame::Connected},
      {R"(40/,{"sid":"b"})", Frame::Connected},
      {"41", Frame::Disconnected},
      {R"(42["gotLogin",{"a":1}])", Frame::Event, "gotLogin", R"(["gotLogin",{"a":1}])", 1},
      {R"(42["plain"])", Frame::Event, "plain", R"(["plain"])", 0},
      {R"(4217["asks", 1, "two"])", Frame::Event, "asks", R"(["asks", 1, "two"])", 2},
      {R"(42/,["root"])", Frame::Event, "root", R"(["root"])", 0},
      {R"(42["cut","Al \ud83d"])", Frame::Event, "cut", R"(["cut","Al \ud83d"])", 1},
      {R"(42["connect"])", Frame::Ignored},
      {R"(42/other,["x"])", Frame::Ignored},
      {R"(431["ack"])", Frame::Ignored},
      {R"(451-["bytes",{"_placeholder":true,"num":0}])", Frame::Ignored},
      {R"(44{"message":"Full"})", Frame::Refused},
      {"44", Frame::Refused},
      {"", Frame::Malformed},
      {"4", Frame::Malformed},
      {"9", Frame::Malformed},
      {"0", Frame::Malformed},
      {R"(0{"pingInterval":0,"pingTimeout":20000})", Frame::Malformed},
      {R"(0{"pingInterval":-5,"pingTimeout":1e400})", Frame::Malformed},
      {"40[]", Frame::Malformed},
      {"42", Frame::Malformed},
      {"42[]", Frame::Malformed},
      {"42[7]", Frame::Malformed},
      {R"(42{"a":1})", Frame::Malformed},
      {R"(42["cut",{"a":)", Frame::Malformed},
      {deep, Frame::Malformed},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.text.substr(0, 80));
    const auto frame = ReadSocketFrame(c.text);
    EXPECT_EQ(frame.kind, c.kind);
    EXPECT_EQ(frame.packet.event, c.event);
    EXPECT_EQ(frame.packet.text, c.payload);
    EXPECT_EQ(frame.packet.arguments.size(), c.arguments);
    // Malformed and refused frames, and no others, must tell a problem, even a bare "44".
    EXPECT_EQ(frame.problem.empty(), frame.kind != Frame::Malformed && frame.kind != Frame::Refused);
  }
  // These two look rows up by position: 0 is the open frame, 3 the first connected one. A row put
  // in before them shifts the numbers.
  EXPECT_EQ(ReadSocketFrame(cases[0].text).pingTimeout, std::chrono::seconds(20));
  EXPECT_EQ(ReadSocketFrame(cases[3].text).id, "b");
  // Half a surrogate pair stays as it was sent in the packet's text, but becomes U+FFFD in the
  // parsed argument.
  EXPECT_EQ(ReadSocketFrame(R"(42["cut","Al \ud83d"])").packet.arguments[0], "Al \uFFFD");
  // The problem names the event and counts the 30 bytes after "42" but doesn't quote them, which
  // keeps a password out of it.
  EXPECT_EQ(ReadSocketFrame(R"(42["login",{"password":"hunter2")").problem, "The event \"login\" of 30 bytes is no JSON array");
}

TEST(SocketIoCodec, WritesEventsWithTheirKeysInOrder) {
  const JsonObject data = {{"uid", "ü\"\n"}, {"cid", 5'000'000'000}, {"a", nullptr}};
  // The keys must keep the order uid, cid, a instead of a sorted one, and 5,000,000,000 needs more
  // than 32 bits.
  EXPECT_EQ(SocketFrames::Event("get_\"x\"", {data, true}),
            "42[\"get_\\\"x\\\"\",{\"uid\":\"ü\\\"\\n\",\"cid\":5000000000,\"a\":null},true]");
  EXPECT_EQ(SocketFrames::Event("", {}), R"(42[""])");
}

TEST(SocketIoCodec, ReadsAddresses) {
  const struct {
    std::string_view url, host, port, path;
    bool isSecure = false;
  } cases[] = {
      {"https://play.example/socket.io/", "play.example", "443", "/socket.io/", true},
      {"http://10.0.0.1:3007", "10.0.0.1", "3007", "/socket.io/"},
      {"ws://h/", "h", "80", "/socket.io/"},
      {"wss://[::1]:9/games?x=1", "[::1]", "9", "/games", true},
      {"ftp://h/", "", "", ""},
      {"h:80", "", "", ""},
      {"http://:80/", "", "", ""},
      {"http://h/a b\r\nX: y", "", "", ""},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.url);
    const auto address = ReadSocketAddress(c.url);
    // An empty host in a row means that the address must be refused.
    ASSERT_EQ(address.has_value(), !c.host.empty());
    if (!address) continue;
    EXPECT_EQ(address->host, c.host);
    EXPECT_EQ(address->port, c.port);
    EXPECT_EQ(address->path, c.path);
    EXPECT_EQ(address->isSecure, c.isSecure);
  }
  // Unescaped, the & and = in the value would read as the start of another parameter.
  EXPECT_EQ(SocketTarget(*ReadSocketAddress("ws://h"), {{"os", "android"}, {"username", "A&b="}}),
            "/socket.io/?EIO=4&transport=websocket&os=android&username=A%26b%3D");
}

}  // namespace
