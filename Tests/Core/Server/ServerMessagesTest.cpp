/*
 * Checks how answers find those who asked, which codes failures carry and how lost connections are
 * told, mostly against a practice server. Ask builds a message whose two callbacks each add a line
 * to outcomes, then hands it to the communication service, with Sender as the way to the socket
 * handler. Answers arrive only while frames run, so tests wait with UntilOutcomes before they
 * compare. The later tests turn to the plain socket service, to tables of push handlers and to
 * waiting for a connection.
 */
#include "Core/Server/IVSLMessageSender.h"
#include "Core/Server/ServerCommunicationService.h"
#include "Core/Server/ServerPush.h"
#include "Core/Server/VSLBaseResponse.h"
#include "Core/Server/VSLConnectionService.h"
#include "Core/Server/VSLSocketIOService.h"
#include "Tests/Core/Server/Online.h"

namespace Vostrel {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct NameReply : VSLBaseResponse {
  bool success = false;
  std::string displayName;
  static void Describe(Description<NameReply>& d) { d.Base<VSLBaseResponse>().Fields<&NameReply::success, &NameReply::displayName>(); }
};

struct Sender : Object, IVSLMessageSender {
  Sender() { Current = this; }
  bool Send(const VSLServerMessageBase& message) override {
    return VSLSocketIOHandler::Instance()->Send(message.EventName, message.Parameters());
  }
};

struct ServerMessages : OnlineTest {
  Ref<VSLSocketIOHandler> handler = &Node::New("handler").Add<VSLSocketIOHandler>();
  Sender sender;
  Ref<ServerCommunicationService> service = ServerCommunicationService::Instance();
  std::vector<std::string> outcomes;
  bool tellsTime = false;

  // This only begins to connect. Tests that need the connection wait for it first, and one asks
  // earlier on purpose.
  ServerMessages() { handler->CreateSocketManager(server->Url("/socket.io/"), {{"os", "android"}}); }

  // The message class is a parameter so that the same question can be put through both kinds of
  // message and their outcomes compared.
  template <template <class> class Message = VSLServerMessage>
  void Ask(const std::string& name, bool runTimeout = false, const std::string& event = "change_name") {
    // A success notes the name found in the reply, not the one asked with, which shows whose
    // answer was delivered.
    const Callback<const NameReply&> done = [this](const NameReply& reply) { outcomes.push_back(reply.displayName); };
    const auto failed = [this, name](const VSLServerMessageError& error) {
      outcomes.push_back(name + " " + std::to_string(error.ErrorCode) + " " + error.Message);
    };
    const auto message = std::make_shared<Message<NameReply>>(event, done, failed);
    message->AddParameter("displayName", Boxed(name));
    // A blank key must be dropped on the way: the first test finds displayName alone in what the
    // server received.
    message->AddParameter("  ", 5);
    if (tellsTime) message->AddParameter("client_request_ts", Clock::UtcMs());
    service->SendMessage(message, runTimeout);
  }
  bool UntilOutcomes(std::size_t count) {
    return Until([&] { return outcomes.size() >= count; });
  }
};

TEST_F(ServerMessages, AnAnswerIsForAllThatWaitForItsName) {
  ASSERT_TRUE(UntilConnected());
  // The delay keeps both questions open until the first answer arrives. Nothing but the event name
  // links it to them, so Bob is given Ann's answer.
  server->Scenario(JsonObject{{"change_name", {{"delay", 100}}}});
  Ask("Ann");
  Ask<NewtonSoftServerMessage>("Bob");
  ASSERT_TRUE(UntilOutcomes(2));
  EXPECT_THAT(outcomes, ElementsAre("Ann", "Ann"));
  // No message waits for the second answer.
  Frames(20, 0.0001);
  EXPECT_EQ(server->Received("change_name").at(0), (JsonObject{{"displayName", "Ann"}}));
  EXPECT_EQ(outcomes.size(), 2u);
}

TEST_F(ServerMessages, AnAnswerIsNotForWhoAskedLater) {
  ASSERT_TRUE(UntilConnected());
  server->Scenario(JsonObject{{"change_name", {{"delay", 100}}}});
  tellsTime = true;
  Clock::SetUtcMs(DateTime(2025, 3, 5).UnixMs());
  Ask("Ann");
  // This frame sets the two time stamps apart, so the answer to Ann's question can be told from
  // one to Bob's later question.
  Frames(1, 0.01);
  Ask("Bob");
  ASSERT_TRUE(UntilOutcomes(2));
  EXPECT_THAT(outcomes, ElementsAre("Ann", "Bob"));
}

TEST_F(ServerMessages, WhatFailsTellsItsCode) {
  Ask("early");
  Ask("blank", false, "   ");
  // No frame has run, so both failures were told within the call. The blank name gets 400 although
  // there is no connection either, so the name is checked first.
  EXPECT_THAT(outcomes,
              ElementsAre("early 502 No internet connection", "blank 400 #ServerCommunicationService# Event name cannot be empty!"));
  ASSERT_TRUE(UntilConnected());

  const std::string unreadable = "411 Failed to parse server message";
  // Null, a text and an array are valid JSON but not objects, so neither message class can read a
  // reply from them.
  for (const Json& reply : {Json(), Json("text"), Json(JsonArray{1})}) {
    outcomes.clear();
    server->Scenario(JsonObject{{"change_name", {{"replace", reply}}}});
    Ask("engine");
    Ask<NewtonSoftServerMessage>("library");
    ASSERT_TRUE(UntilOutcomes(2)) << JsonText(reply);
    EXPECT_THAT(outcomes, ElementsAre("engine " + unreadable, "library " + unreadable)) << JsonText(reply);
  }
}

TEST_F(ServerMessages, SilenceAndLossesAreToldOnce) {
  ASSERT_TRUE(UntilConnected());
  server->Scenario(JsonObject{{"change_name", {{"silent", true}}}});
  Ask("first", true);
  Frames(1, 10);
  Ask("second", true);
  Frames(1, 14);
  EXPECT_THAT(outcomes, IsEmpty());
  // Before these frames 24 seconds have passed for the first question and 14 for the second, and
  // no time-out was told. Two seconds later both are told, so the second question shares the wait
  // that the first began.
  Frames(2, 1);
  EXPECT_THAT(outcomes, ElementsAre("first 408 Request change_name timed out", "second 408 Request change_name timed out"));

  outcomes.clear();
  Ask("third", true);
  Ask("other", false, "unheard");
  // A cut ends both questions, whether or not they run a time-out.
  server->CutConnections();
  ASSERT_TRUE(UntilOutcomes(2));
  EXPECT_THAT(outcomes, ElementsAre("third 409 Request change_name got error", "other 409 Request unheard got error"));
  // Thirty more seconds must not add a 408 for "third": its failure has already been told.
  Frames(2, 15);
  EXPECT_EQ(outcomes.size(), 2u);

  // The empty scenario ends the silence, and the handler connects again without being asked to.
  server->Scenario(JsonObject());
  ASSERT_TRUE(UntilConnected());
  Ask("patient");
  ASSERT_TRUE(UntilOutcomes(3));
  EXPECT_TRUE(VSLSocketIOHandler::DidReconnect);
  EXPECT_EQ(outcomes.back(), "patient");
}

TEST_F(ServerMessages, TheLightRoadAddsNothing) {
  Boot<VSLSocketIOService>();
  ASSERT_TRUE(UntilConnected());
  handler->HearPlayerPushes();
  const auto socket = GetService<IVSLSocketIOService>();
  const auto listen = [&](std::string name, bool once) {
    socket->On<NameReply>("change_name", [this, name](const NameReply& reply) { outcomes.push_back(name + reply.displayName); }, once);
  };
  listen("always ", false);
  listen("once ", true);
  // The count before sending is the index of the message about to be sent, whatever the server has
  // received until then.
  const auto before = CountReceived("change_name");
  socket->Send("change_name", {{"displayName", "Ann"}});
  ASSERT_TRUE(UntilOutcomes(2));
  EXPECT_EQ(server->Received("change_name").at(before), (JsonObject{{"displayName", "Ann"}}));
  server->Push("change_name", JsonObject{{"displayName", "Bob"}});
  ASSERT_TRUE(UntilOutcomes(3));
  // One answer reaches both listeners, and the later push only the one that wasn't registered for
  // a single time.
  EXPECT_THAT(outcomes, ElementsAre("always Ann", "once Ann", "always Bob"));
  socket->Off("change_name");
  server->Push("change_name", JsonObject());
  // The frames give the push time to arrive, as otherwise an unchanged count would prove nothing.
  Frames(50, 0.0001);
  EXPECT_EQ(outcomes.size(), 3u);
}

std::vector<std::string> heard;

void OnRain(const Json& rain) { heard.push_back(JsonText(rain)); }
void OnName(const NameReply& reply) { heard.push_back(reply.displayName); }
// No code refers to these two tables again; building them is what makes their handlers known to
// Tell.
const ServerPushes outdoors{{"rain", Push<OnRain>}};
const TablePushes indoors{{"rain", Push<OnName>}};

TEST(ServerPushes, OfTheTableAreHeardOnlyThere) {
  const auto message = ParseJson(R"({"displayName":"Ann"})");
  // OnRain hears two of these three tellings, and OnName only the one at the table.
  for (const auto now : {PushAudience::Anybody, PushAudience::Player, PushAudience::AtTable}) ServerPushes::Tell("rain", message, now);
  ServerPushes::Tell("snow", message, PushAudience::AtTable);
  // OnRain takes any JSON and hears the damaged text; OnName needs a readable NameReply and isn't
  // called.
  ServerPushes::Tell("rain", Json("damaged"), PushAudience::AtTable);
  EXPECT_THAT(heard, ElementsAre(R"({"displayName":"Ann"})", R"({"displayName":"Ann"})", "Ann", R"("damaged")"));
}

TEST_F(ServerMessages, WaitingForTheConnectionEndsWithItsAttempts) {
  ASSERT_TRUE(UntilConnected());
  handler->Disconnect();
  const auto never = VSLNetworkHelper::WaitForConnection(0), three = VSLNetworkHelper::WaitForConnection(3);
  // Zero attempts give the answer at once, without a frame.
  EXPECT_FALSE(never.Result());
  Frames(2, 1);
  // Three attempts outlast two seconds and are used up within five.
  EXPECT_FALSE(three.IsDone());
  Frames(3, 1);
  EXPECT_FALSE(three.Result());
  handler->GetSocketManager()->Open();
  ASSERT_TRUE(UntilConnected());
  const auto here = VSLNetworkHelper::WaitForConnection(1);
  ASSERT_TRUE(here.IsDone());
  EXPECT_TRUE(here.Result());
}

}  // namespace
}  // namespace Vostrel
