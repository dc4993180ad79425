/*
 * Drives SocketIo over real connections: first against the shared practice server in real time,
 * then against RawPeer servers that misbehave on purpose, and last over TLS with certificates made
 * on the spot. Listeners run on the test's thread while RunUntil runs posted work, so plain locals
 * can collect what they hear, whereas a peer's treatment runs on the peer's own thread. Diary
 * notes the life cycle's events for comparison with the expected order.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/websocket.hpp>
#include <mutex>

#include "Engine/Net/Certificates.h"
#include "Engine/Net/GatheringSocket.h"
#include "Engine/Net/Http.h"
#include "Engine/Net/SocketIo.h"
#include "Tests/Engine/Net/PracticeServer.h"
#include "Tests/Engine/Net/RawPeer.h"

namespace {

using namespace Engine;
using namespace Testing;
using namespace std::chrono_literals;
using testing::ElementsAre;
using testing::HasSubstr;

const SocketOptions kQuick = {.reconnectDelay = 20ms, .reconnectDelayMax = 50ms};

// Writes down the names of the life cycle's events; failed attempts in a row count once.
struct Diary {
  explicit Diary(SocketIo& socket) {
    for (const auto* name : {"connecting", "connect", "disconnect", "connect_error", "reconnecting", "reconnect_attempt", "reconnect"}) {
      socket.On(name, [this] {
        const auto& packet = *SocketIo::CurrentPacket();
        names.push_back(packet.event);
        // An event without arguments leaves the last reason standing. A first argument has to be a
        // string, since as_string throws otherwise.
        if (!packet.arguments.empty()) reason = packet.arguments[0].as_string();
      });
    }
  }
  bool Has(std::string_view name, long times = 1) const { return std::ranges::count(names, name) >= times; }

  std::vector<std::string> names;
  std::string reason;
};

using SocketIoTest = ServerTest;

TEST_F(SocketIoTest, TalksBothWays) {
  SocketIo socket(server->Url("/socket.io/"), kQuick);
  std::vector<std::string> heard;
  socket.OnAny([&] { heard.push_back("any"); });
  socket.On("gotConfig", [&] {
    heard.push_back("first");
    // The listener after this one must still be called.
    throw std::runtime_error("a listener's mistake, told in the log");
  });
  const auto second = socket.On("gotConfig", [&] {
    const auto& packet = *SocketIo::CurrentPacket();
    heard.push_back(packet.event);
    EXPECT_THAT(packet.text, testing::StartsWith(R"(["gotConfig",{"config_data":{)"));
    EXPECT_EQ(packet.arguments.at(0).at("client_request_ts"), 5);
    EXPECT_GT(packet.arguments.at(0).at("server_ts").as_int64(), 1'600'000'000'000);
  });
  const JsonObject request = {{"client_request_ts", 5}};
  EXPECT_FALSE(socket.Emit("get_config", {request}));
  ASSERT_TRUE(RunUntil([&] { return socket.IsOpen(); }));
  EXPECT_FALSE(socket.Id().empty());
  EXPECT_TRUE(socket.Emit("get_config", {request}));
  ASSERT_TRUE(RunUntil([&] { return heard.size() == 3; }));
  EXPECT_THAT(heard, ElementsAre("any", "first", "gotConfig"));
  EXPECT_EQ(SocketIo::CurrentPacket(), nullptr);

  // Off with a handle takes away one listener, so the first push brings "any" and "first". Off
  // with the name takes away the rest, so the second push adds a single "any", the third entry.
  heard.clear();
  socket.Off("gotConfig", second);
  server->Push("gotConfig", JsonObject());
  ASSERT_TRUE(RunUntil([&] { return heard.size() == 2; }));
  socket.Off("gotConfig");
  server->Push("gotConfig", JsonObject());
  ASSERT_TRUE(RunUntil([&] { return heard.size() == 3; }));
  EXPECT_EQ(heard.back(), "any");
}

TEST_F(SocketIoTest, ComesBackAfterTheServerDied) {
  SocketIo socket(server->Url(), kQuick);
  Diary diary(socket);
  ASSERT_TRUE(RunUntil([&] { return diary.Has("connect"); }));
  const auto id = socket.Id();
  server->Stop();
  ASSERT_TRUE(RunUntil([&] { return diary.Has("connect_error"); }));
  EXPECT_FALSE(socket.IsOpen());
  EXPECT_EQ(socket.Id(), "");
  diary.names.resize(6);  // further attempts may have failed meanwhile
  EXPECT_THAT(diary.names, ElementsAre("connecting", "connect", "disconnect", "reconnecting", "reconnect_attempt", "connect_error"));
  // Start takes the old port again, so the socket's address still leads to the server.
  server->Start();
  diary.names.clear();
  ASSERT_TRUE(RunUntil([&] { return diary.Has("connect"); }));
  EXPECT_NE(socket.Id(), id);
  ASSERT_GE(diary.names.size(), 4u);
  // Attempts that failed before the server was back may stand in front, so only the last four
  // names are compared.
  EXPECT_THAT(std::vector(diary.names.end() - 4, diary.names.end()),
              ElementsAre("reconnecting", "reconnect_attempt", "reconnect", "connect"));
}

TEST_F(SocketIoTest, PassesOverAnEventWithBrokenText) {
  SocketIo socket(server->Url(), kQuick);
  Diary diary(socket);
  ASSERT_TRUE(RunUntil([&] { return socket.IsOpen(); }));
  std::vector<std::string> reports, heard;
  SetReportSink({[&](std::string_view line, const auto&) { reports.emplace_back(line); }, {}});
  socket.OnAny([&] { heard.push_back(SocketIo::CurrentPacket()->event); });
  server->Scenario({{"gotHello", {{"damage", true}}}});
  socket.Emit("send_hello", {JsonObject()});
  // A dropped event gives nothing to wait for; the answer to this second request shows that the
  // damaged one has been passed over.
  socket.Emit("get_config", {JsonObject()});
  ASSERT_TRUE(RunUntil([&] { return !heard.empty(); }));
  // The sink refers to locals of this test, so it must go before they do.
  SetReportSink({});
  EXPECT_THAT(heard, ElementsAre("gotConfig"));
  EXPECT_THAT(reports, ElementsAre(HasSubstr("\"gotHello\"")));
  EXPECT_THAT(diary.names, ElementsAre("connecting", "connect"));
  // The suite shares the server, and a scenario left in place would damage later tests' replies.
  server->Scenario(JsonObject());
}

TEST_F(SocketIoTest, CloseSendsWhatWasEmittedAndEndsAllCalls) {
  auto socket = std::make_unique<SocketIo>(server->Url(), kQuick);
  Diary diary(*socket);
  ASSERT_TRUE(RunUntil([&] { return socket->IsOpen(); }));
  const std::string large(3'000'000, 'x');
  // The first message carries 900,000 characters and the other two a null, so Close is called with
  // much to send; all three must arrive.
  for (int i = 0; i < 3; ++i) socket->Emit("last_words", {i, i ? Json() : Json(large.substr(0, 900'000))});
  socket->Close();
  // No posted work has run since Close, so Close itself must have told this.
  EXPECT_EQ(diary.names.back(), "disconnect");
  EXPECT_FALSE(socket->Emit("too_late", {}));
  EXPECT_TRUE(RunUntil([&] { return server->Received("last_words").size() == 3; }));
  EXPECT_TRUE(server->Received("too_late").empty());

  socket->Open();
  ASSERT_TRUE(RunUntil([&] { return diary.Has("connect", 2); }));
  EXPECT_FALSE(diary.Has("reconnect"));
  bool wasCalled = false;
  // Destroys the socket from within its own listener; the next listener for the same event must
  // still run.
  socket->On("gotHello", [&] { socket.reset(); });
  socket->On("gotHello", [&] { wasCalled = true; });
  socket->Emit("send_hello", {});
  socket->Emit("send_hello", {});
  ASSERT_TRUE(RunUntil([&] { return !socket; }));
  EXPECT_TRUE(wasCalled);
  // Destroying the socket tells no "disconnect", and the second hello brings nothing more:
  // "connect" stays the last name.
  EXPECT_FALSE(RunUntil([&] { return diary.names.back() != "connect"; }, 50ms));
}

// ---- Peers that misbehave

using WebSocket = boost::beast::websocket::stream<RawPeer::Socket&>;

void Say(WebSocket& peer, std::string_view text) { peer.write(boost::asio::buffer(text.data(), text.size())); }

// Never returns: read throws when the client goes, and RawPeer catches that and ends the
// connection.
void WaitForTheEnd(auto& stream) {
  boost::beast::flat_buffer buffer;
  for (;;) stream.read(buffer);
}

constexpr auto kOpen = R"(0{"sid":"a","upgrades":[],"pingInterval":25000,"pingTimeout":20000})";
// Silence counts as an end after pingInterval and pingTimeout together, here 60 + 40 = 100 ms
// instead of the 45 seconds of kOpen.
constexpr auto kImpatient = R"(0{"sid":"a","upgrades":[],"pingInterval":60,"pingTimeout":40})";
constexpr auto kConnected = R"(40{"sid":"b"})";

// A peer that shakes hands, sends these messages and waits.
auto Says(std::vector<std::string> messages, std::function<void(WebSocket&, RawPeer::Socket&)> then = {}) {
  return [=](RawPeer::Socket& socket) {
    WebSocket peer(socket);
    peer.accept();
    Say(peer, kOpen);
    for (const auto& message : messages) Say(peer, message);
    if (then) then(peer, socket);
    WaitForTheEnd(peer);
  };
}

TEST(SocketIoPeers, SurvivesAllOfThem) {
  const struct {
    std::string_view name, end, reason;
    std::function<void(RawPeer::Socket&)> treat;
    // Longer than RunUntil waits, so a case that sets no limit of its own can't end by this
    // timeout.
    std::chrono::milliseconds connectTimeout = 20s;
  } cases[] = {
      {"says nothing", "connect_error", "The server is silent",
       [](RawPeer::Socket& socket) {
         char byte;
         for (;;) socket.read_some(boost::asio::buffer(&byte, 1));
       },
       150ms},
      {"is no WebSocket server", "connect_error", "declined",
       [](RawPeer::Socket& socket) {
         char bytes[4096];
         socket.read_some(boost::asio::buffer(bytes));
         // A proper HTTP answer, but a 200 where a WebSocket handshake needs a 101.
         write(socket, boost::asio::buffer(std::string_view("HTTP/1.1 200 OK\r\nContent-Length: 2\r\n\r\nhi")));
       }},
      {"never finishes the handshake", "connect_error", "The server is silent", Says({}), 150ms},
      {"refuses", "connect_error", "Full", Says({R"(44{"message":"Full"})"})},
      {"stops pinging", "disconnect", "The server is silent", Says({kImpatient, kConnected, "2"})},
      {"sends too much", "disconnect", "size", Says({kConnected, R"(42["big",")" + std::string(2000, 'x') + "\"]"})},
      {"sends broken frames", "disconnect", "",
       Says({kImpatient, kConnected},
            [](WebSocket&, RawPeer::Socket& socket) { write(socket, boost::asio::buffer(std::string(12, '\xff'))); })},
      {"sends bytes, which are skipped, then goes", "disconnect", "closed",
       Says({kConnected},
            [](WebSocket& peer, RawPeer::Socket&) {
              // A binary message with an event's text and then an event that announces binary data
              // must both be skipped without ending the connection; the "1" is what closes it.
              peer.binary(true);
              Say(peer, "42[\"a\"]");
              peer.text(true);
              Say(peer, R"(451-["bytes",{"_placeholder":true,"num":0}])");
              Say(peer, "1");
            })},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.name);
    // Declared before the socket and so destroyed after it: the destructor joins the thread of the
    // treatment, which may end only when the client has hung up.
    RawPeer peer(c.treat);
    auto options = kQuick;
    options.connectTimeout = c.connectTimeout;
    // The 2,000 characters of "sends too much" go over this limit.
    options.maxMessageBytes = 1000;
    SocketIo socket(peer.Url(), options);
    Diary diary(socket);
    std::string error;
    socket.OnError([&](const std::string& message) { error = message; });
    EXPECT_TRUE(RunUntil([&] { return diary.Has(c.end); }));
    EXPECT_THAT(diary.reason, HasSubstr(std::string(c.reason)));
    // Of these cases, only the server's own refusal reaches OnError; the others show in the diary
    // alone.
    EXPECT_EQ(error, c.name == "refuses" ? "Full" : "");
    EXPECT_TRUE(RunUntil([&] { return diary.Has("reconnecting"); }));
  }
}

TEST(SocketIoPeers, TellsTheQueryAnewAndStaysAwayWhenSentAway) {
  std::mutex lock;
  std::vector<std::string> targets;
  RawPeer peer([&](RawPeer::Socket& socket) {
    boost::beast::flat_buffer buffer;
    boost::beast::http::request<boost::beast::http::empty_body> request;
    // Read here to learn the target. The request is then gone from the stream, so accept has to be
    // given it.
    boost::beast::http::read(socket, buffer, request);
    bool isFirst;
    {
      std::lock_guard hold(lock);
      isFirst = targets.empty();
      targets.emplace_back(request.target());
    }
    WebSocket stream(socket);
    stream.accept(request);
    Say(stream, kOpen);
    Say(stream, R"(40{"sid":"b"})");
    // From the second connection on, the peer sends the client away, after which the socket must
    // not reconnect by itself.
    if (!isFirst) Say(stream, "41");
    // The first connection ends when the client asks for that, by when the new query is set.
    for (std::string answer; !answer.starts_with("42") && (isFirst || answer.empty());) {
      answer.clear();
      auto into = boost::asio::dynamic_buffer(answer);
      stream.read(into);
    }
  });
  auto options = kQuick;
  options.query = {{"username", ""}};
  SocketIo socket(peer.Url(), options);
  Diary diary(socket);
  socket.On("connect", [&] {
    socket.SetQuery("username", "77");
    socket.Emit("go", {});
  });
  // The first disconnect is the peer hanging up after "go", and the socket reconnects with the new
  // query; the second follows from "41".
  ASSERT_TRUE(RunUntil([&] { return diary.Has("disconnect", 2); }));
  // 150 ms is three times the longest reconnect delay, so another attempt would show.
  EXPECT_FALSE(RunUntil([&] { return diary.names.back() != "disconnect"; }, 150ms));
  socket.On("disconnect", [&] {
    // Opens again from inside a listener. The diary, registered earlier, has already counted this
    // disconnect, so the third one still opens the socket and the fourth doesn't.
    if (!diary.Has("disconnect", 4)) socket.Open();
  });
  socket.Open();
  ASSERT_TRUE(RunUntil([&] { return diary.Has("disconnect", 4); }));
  std::lock_guard hold(lock);
  EXPECT_THAT(targets,
              ElementsAre("/socket.io/?EIO=4&transport=websocket&username=", "/socket.io/?EIO=4&transport=websocket&username=77",
                          "/socket.io/?EIO=4&transport=websocket&username=77", "/socket.io/?EIO=4&transport=websocket&username=77"));
}

TEST(GatheringSocket, ReadsNothingWithoutWaiting) {
  RawPeer peer([](RawPeer::Socket& socket) {
    char byte;
    socket.read_some(boost::asio::buffer(&byte, 1));
  });
  boost::asio::io_context io;
  GatheringSocket socket(io);
  socket.Socket().connect({boost::asio::ip::address_v4::loopback(), peer.Port()});
  bool isDone = false;
  // A read into an empty buffer has to complete at once. The peer sends nothing, so a wait for
  // data would outlast the 5 seconds.
  socket.async_read_some(boost::asio::mutable_buffer(), [&](boost::system::error_code, std::size_t) { isDone = true; });
  io.run_for(5s);
  EXPECT_TRUE(isDone);
}

// ---- Certificates

TEST(Certificates, MustBeTrustedAndOfTheRightHost) {
  const auto folder = testing::TempDir() + "/certificate-" + std::to_string(getpid());
  const auto certificate = folder + ".pem", key = folder + ".key";
  const auto command =
      "openssl req -x509 -newkey ec -pkeyopt ec_paramgen_curve:prime256v1 -nodes -days 2 -subj /CN=practice"
      " -addext subjectAltName=DNS:localhost -out " +
      certificate + " -keyout " + key + " 2>/dev/null";
  const auto other = folder + "-other.pem";
  // The command runs twice. The first certificate is moved aside as one the server doesn't use;
  // the second run overwrites the key, which then fits the certificate left in place.
  ASSERT_EQ(std::system((command + " && mv " + certificate + " " + other + " && " + command).c_str()), 0);
  PracticeServer server({"--certificate", certificate, "--key", key}, PracticeServer::Time::Real);
  const auto port = std::to_string(server.Port());

  const struct {
    std::string host, trusted;
    bool isGood;
  } cases[] = {{"localhost", certificate, true}, {"127.0.0.1", certificate, false}, {"localhost", other, false}};
  for (const auto& c : cases) {
    SCOPED_TRACE(c.host + " " + c.trusted);
    TrustCertificatesIn(c.trusted);
    const auto url = "https://" + c.host + ":" + port;
    SocketIo socket(url, kQuick);
    Diary diary(socket);
    int status = 0;
    std::optional<HttpFailure::Kind> failure;
    Http::Get(url + "/api/status")
        .OnDone([&](const HttpResponse& response) { status = response.status; })
        .OnFailed([&](const HttpFailure& failed) { failure = failed.kind; })
        .Send();
    // Both the request and the socket must come to a result; names[0] is "connecting", and
    // names[1] tells how it went.
    ASSERT_TRUE(RunUntil([&] { return (status || failure) && diary.names.size() >= 2; }));
    EXPECT_EQ(diary.names[1], c.isGood ? "connect" : "connect_error");
    EXPECT_EQ(status, c.isGood ? 200 : 0);
    if (!c.isGood) {
      EXPECT_EQ(failure, HttpFailure::Kind::Untrusted);
    }
  }
  TrustCertificatesIn("");
  std::remove(certificate.c_str());
  std::remove(other.c_str());
  std::remove(key.c_str());
}

}  // namespace
