/*
 * Sends real requests to a practice server on this machine and checks that each one ends as the
 * right kind of answer or failure. Most tests start calls and then let RunUntil work until the
 * answers are in, as callbacks need it to be delivered. The server's scenario makes chosen paths
 * slow, silent or cut off. The last test uses a raw socket peer instead, to see the bytes of a
 * request and count the connections.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <boost/asio/write.hpp>

#include "Engine/Data/Format.h"
#include "Engine/Net/Http.h"
#include "Tests/Engine/Net/PracticeServer.h"
#include "Tests/Engine/Net/RawPeer.h"

namespace {

using namespace Engine;
using namespace Testing;
using namespace std::chrono_literals;

// Records how a call ended. Both callbacks raise answers, so a call that ends twice or never can
// be told from a proper one.
struct Outcome : Object {
  int status = 0;
  std::string body, type;
  std::optional<HttpFailure::Kind> failure;
  int answers = 0;

  void OnDone(const HttpResponse& response) {
    ++answers;
    status = response.status;
    body = response.body;
    // Looked up in odd capitals on purpose, as header names are the same in any case.
    type = response.Header("content-TYPE");
  }
  void OnFailed(const HttpFailure& failed) {
    ++answers;
    failure = failed.kind;
    EXPECT_FALSE(failed.message.empty());
  }
  HttpCall Send(HttpRequest request) { return request.OnDone(this, &Outcome::OnDone).OnFailed(this, &Outcome::OnFailed).Send(); }
};

using HttpTest = ServerTest;

TEST_F(HttpTest, EveryEndIsToldAsWhatItIs) {
  server->Scenario({{"/api/status", {{"status", 503}, {"replace", "<h1>Down</h1>"}}},
                    {"/api/init", {{"silent", true}}},
                    {"/api/tables", {{"cut", true}}},
                    {"/api/maintenance", {{"delay", 150}}}});
  using enum HttpFailure::Kind;
  // A status such as 503 or 404 is still an answer and carries no failure. A failure leaves the
  // status at 0. The line break in the last header would start a second header, so that request is
  // refused before sending.
  const struct {
    HttpRequest request;
    int status;
    std::optional<HttpFailure::Kind> failure = {};
    std::string body = {};
  } cases[] = {
      {Http::Get(server->Url("/api/status")), 503, {}, "<h1>Down</h1>"},
      {Http::Get(server->Url("/nothing")), 404, {}, "not found"},
      {Http::Get(server->Url("/api/maintenance")), 200, {}, R"({"maintenance":false,"message":""})"},
      {Http::Get(server->Url("/api/init")).Timeout(200ms), 0, TimedOut},
      {Http::Get(server->Url("/api/init")).LongestSilence(1s), 0, TimedOut},
      {Http::Get(server->Url("/api/tables")), 0, Cut},
      {Http::Get(server->Url("/api/get_assets_folder_metadata")).MaxBytes(1), 0, TooLarge},
      {Http::Get("http://127.0.0.1:1/"), 0, Unreachable},
      {Http::Get("file:///etc/hostname"), 0, BadRequest},
      {Http::Get("http://"), 0, BadRequest},
      {Http::Get(server->Url()).Header("cid", "7\r\nHost: other"), 0, BadRequest},
  };
  // All at once: the slow ones hold up nobody.
  std::vector<std::unique_ptr<Outcome>> outcomes;
  // The callbacks hold the address of their Outcome, so each one lives in its own allocation and
  // stays put while the vector grows.
  for (const auto& c : cases) outcomes.emplace_back(std::make_unique<Outcome>())->Send(c.request);
  ASSERT_TRUE(RunUntil([&] { return std::ranges::all_of(outcomes, [](auto& outcome) { return outcome->answers; }); }));
  for (std::size_t i = 0; i < outcomes.size(); ++i) {
    SCOPED_TRACE(i);
    EXPECT_EQ(outcomes[i]->answers, 1);
    EXPECT_EQ(outcomes[i]->status, cases[i].status);
    EXPECT_EQ(outcomes[i]->failure, cases[i].failure);
    EXPECT_EQ(outcomes[i]->body, cases[i].body);
  }
  // Clears the special behaviour, so the paths answer normally again.
  server->Scenario(JsonObject());
}

TEST_F(HttpTest, CarriesBytesBothWaysAndTellsProgress) {
  std::string bytes(3'000'000, 'a');
  // A zero byte must not cut the body short in either direction.
  bytes[1] = '\0';
  Outcome put, get;
  put.Send(Http::Put(server->Url("/files/screenshots/one.jpg"), bytes));
  ASSERT_TRUE(RunUntil([&] { return put.answers; }));
  EXPECT_EQ(put.type, "application/json");
  std::uint64_t received = 0, total = 0;
  const auto file = Http::Get(server->Url("/files/screenshots/one.jpg"));
  // Keeps the default size limit, which three million bytes exceed, so this answer has to fail
  // while the other one succeeds.
  const auto limited = file.Answer();
  // Changes a copy of the request, so the raised limit doesn't touch the original.
  get.Send(HttpRequest(file).MaxBytes(bytes.size()).OnProgress([&](const HttpProgress& progress) {
    EXPECT_GT(progress.received, received);
    received = progress.received;
    total = progress.total;
  }));
  ASSERT_TRUE(RunUntil([&] { return get.answers; }));
  EXPECT_EQ(get.body, bytes);
  EXPECT_EQ(received, bytes.size());
  EXPECT_EQ(total, bytes.size());
  ASSERT_TRUE(RunUntil([&] { return limited.IsDone(); }));
  EXPECT_EQ(limited.Result().failure->kind, HttpFailure::Kind::TooLarge);
}

// The address is taken by value because the coroutine goes on after the caller's temporary string
// is gone.
Task<std::string> Told(std::string url) {
  const HttpAnswer answer = co_await Http::Get(url).Header("Accept", "*/*").Timeout(5s).Answer();
  // Problem is empty on success. Its first 19 letters are just enough for "The server answered",
  // which leaves out the rest of the wording.
  co_return Format("{0} {1} {2}", answer.status, answer.IsSuccess(), answer.Problem().substr(0, 19));
}

TEST_F(HttpTest, ATaskWaitsForAnyAnswer) {
  const Task<std::string> tasks[] = {Told(server->Url("/api/status")), Told(server->Url("/nothing")), Told("http://")};
  ASSERT_TRUE(RunUntil([&] { return std::ranges::all_of(tasks, [](auto& task) { return task.IsDone(); }); }));
  EXPECT_EQ(tasks[0].Result(), "200 True ");
  EXPECT_EQ(tasks[1].Result(), "404 False The server answered");
  EXPECT_TRUE(tasks[2].Result().starts_with("0 False ")) << tasks[2].Result();
}

TEST_F(HttpTest, NobodyIsCalledAfterCancelOrOnceGone) {
  Outcome cancelled, after;
  auto gone = std::make_unique<Outcome>();
  auto call = cancelled.Send(Http::Get(server->Url("/api/status")));
  gone->Send(Http::Get(server->Url("/api/status")));
  EXPECT_TRUE(call.IsRunning());
  call.Cancel();
  EXPECT_FALSE(call.IsRunning());
  // If the running call still reached this object, it would write to freed memory.
  gone.reset();
  after.Send(Http::Get(server->Url("/api/status")));
  // This later request serves as a clock: once it is answered, plus 20 ms, an unwanted callback
  // would have had its chance to show up.
  ASSERT_TRUE(RunUntil([&] { return after.answers; }));
  RunUntil([] { return false; }, 20ms);
  EXPECT_EQ(cancelled.answers, 0);
}

TEST(Http, TriesAgainOnlyWhatCannotHappenTwice) {
  std::atomic<int> connections = 0;
  std::string header;
  RawPeer peer([&](RawPeer::Socket& socket) {
    char bytes[4096];
    const auto size = socket.read_some(boost::asio::buffer(bytes));
    header.assign(bytes, size);
    // Connections 1 and 2 are closed without an answer and the third gets a 204, so a GET with two
    // retries just succeeds.
    if (++connections % 3) return;
    boost::asio::write(socket, boost::asio::buffer(std::string_view("HTTP/1.1 204 Fine\r\n\r\n")));
  });
  Outcome get, post;
  // An empty header is still sent, and the later "x" replaces "X" because names match in any case.
  get.Send(Http::Get(peer.Url()).Retries(2).Header("cid", "").Header("X", "1").Header("x", "2"));
  ASSERT_TRUE(RunUntil([&] { return get.answers; }));
  EXPECT_EQ(get.status, 204);
  EXPECT_EQ(connections, 3);
  EXPECT_THAT(header, testing::AllOf(testing::HasSubstr("\r\ncid:\r\n"), testing::HasSubstr("\r\nx: 2\r\n"),
                                     testing::Not(testing::HasSubstr("X: 1"))));
  // A POST may already have taken effect when the connection breaks, so it isn't repeated despite
  // its retries: it makes connection 4, which is cut, and no fifth follows.
  post.Send(Http::Post(peer.Url(), "buy").Retries(2));
  ASSERT_TRUE(RunUntil([&] { return post.answers; }));
  EXPECT_EQ(post.failure, HttpFailure::Kind::Cut);
  EXPECT_EQ(connections, 4);
}

}  // namespace
