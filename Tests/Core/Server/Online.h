#pragma once

#include "Core/Server/VSLSocketIOHandler.h"
#include "Tests/Core/Program.h"
#include "Tests/Engine/Net/PracticeServer.h"

namespace Vostrel {

// The program with a practice server on the other side.
class OnlineTest : public ProgramTest {
 protected:
  static void SetUpTestSuite() { server = new Testing::PracticeServer(); }
  static void TearDownTestSuite() { delete std::exchange(server, nullptr); }
  ~OnlineTest() override { server->Scenario(JsonObject()); }

  // Frames that take hardly any game time, until the condition holds.
  static bool Until(const std::function<bool()>& condition) {
    for (int i = 0; i < 10'000; ++i) {
      if (condition()) return true;
      Frames(1, 0.001);
    }
    return false;
  }
  static bool UntilConnected() {
    return Until([] { return VSLSocketIOHandler::IsSocketConnected; });
  }
  static std::size_t CountReceived(std::string_view event) { return server->Received(event).size(); }
  static bool UntilReceived(std::string_view event, std::size_t count = 1) {
    return Until([&] { return CountReceived(event) >= count; });
  }

  static inline Testing::PracticeServer* server = nullptr;
};

}  // namespace Vostrel
