/*
 * Checks VSLHttpService against the test server, with a record that goes out as a request body and
 * comes back as a typed reply. The fixture boots the service and points its base URL at the
 * server, and Ask drives a request to its end. The second test scripts answers for a path to show
 * which failures arrive as ErrorData and which leave no reply at all.
 */
#include "App/Server/VSLHttpService.h"
#include "App/Session/ModelsManager.h"
#include "Tests/Core/Server/Online.h"

namespace Vostrel {
namespace {

struct Body {
  VSLCurrency currency = VSLCurrency::diamonds;
  std::vector<std::int32_t> packs{3, 5};
  // The wire names differ from the members' names and match the fields of Reply, so what was
  // stored from a Body can be read back as a Reply, with the currency as its name, "diamonds".
  static void Describe(Description<Body>& d) { d.Wire<&Body::currency>("enabled_for").Wire<&Body::packs>("pack_ids"); }
};

struct Reply : VSLHttpResponseBody {
  std::string enabled_for, url;
  std::vector<std::int32_t> pack_ids;
  static void Describe(Description<Reply>& d) {
    d.Base<VSLHttpResponseBody>().Fields<&Reply::enabled_for, &Reply::url, &Reply::pack_ids>();
  }
};

struct HttpServiceTest : OnlineTest {
  Ref<IVSLHttpService> http;

  HttpServiceTest() {
    Boot<VSLHttpService>();
    http = GetService<IVSLHttpService>();
    Models().configData.RestApiUrl = server->Url("/files");
  }
  // Keeps the program running until the task is done. The result is empty when the answer can't be
  // read as a Reply.
  std::optional<Reply> Ask(VSLHttpRequest request) {
    const auto task = http->SendHttpRequestAsync<Reply>(std::move(request));
    EXPECT_TRUE(Until([&] { return task.IsDone(); }));
    return task.Result();
  }
};

TEST_F(HttpServiceTest, BodiesGoAndComeAsRecords) {
  const auto stored = Ask({.Path = {"album", "packs"}, .HttpMethod = "PUT", .Body = Body()});
  ASSERT_TRUE(stored);
  EXPECT_EQ(stored->url, server->Url("/files/album/packs"));
  const auto read = Ask({.Path = {"album", "packs"}});
  ASSERT_TRUE(read);
  EXPECT_EQ(read->enabled_for, "diamonds");
  EXPECT_EQ(read->pack_ids, (std::vector{3, 5}));
}

TEST_F(HttpServiceTest, WhatGoesWrongIsToldAndNeverThrown) {
  const std::string issues = "Connection Issues\nPlease Check Your Internet";
  struct Case {
    const char* change;
    std::int32_t code;
    std::string message;
  };
  for (const auto& [change, code, message] : {
           // A 201 counts as an error here, and its pack_ids of [1] must not reach the reply.
           // Without a scripted status, error_data in the body supplies the code and message, as
           // with code 7.
           Case{R"({"status":201,"replace":{"pack_ids":[1]}})", 201, "Created"},
           Case{R"({"status":503,"replace":"down"})", 503, issues},
           Case{R"({"replace":{"error_data":{"code":7,"message":"No packs"}}})", 7, "No packs"},
       }) {
    server->Scenario(JsonObject{{"/files/x", ParseJson(change)}});
    const auto reply = Ask({.Path = {"x"}});
    ASSERT_TRUE(reply && reply->ErrorData) << change;
    EXPECT_EQ(reply->ErrorData->Code, code);
    EXPECT_EQ(reply->ErrorData->Message, message);
    EXPECT_TRUE(reply->pack_ids.empty());
  }
  for (const auto* unreadable : {"{", "", "[1]"}) {
    server->Scenario(JsonObject{{"/files/x", JsonObject{{"replace", unreadable}}}});
    EXPECT_FALSE(Ask({.Path = {"x"}})) << unreadable;
  }
  // The cases above may have reported already, so only the growth from here on counts.
  // MayBeMissing still yields the 404 but keeps it out of the reports.
  const auto reported = Reported().size();
  EXPECT_EQ(Ask({.Path = {"nowhere"}, .MayBeMissing = true})->ErrorData->Code, 404);
  EXPECT_EQ(Reported().size(), reported);
  Ask({.Path = {"nowhere"}});
  EXPECT_GT(Reported().size(), reported);
  Models().configData.RestApiUrl = "http://127.0.0.1:1";
  // No retries, so the lost connection is told after the first attempt.
  const auto lost = Ask({.MaxRetries = 0});
  ASSERT_TRUE(lost && lost->ErrorData);
  EXPECT_EQ(lost->ErrorData->Message, issues);
}

}  // namespace
}  // namespace Vostrel
