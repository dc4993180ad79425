#pragma once

#include <gtest/gtest.h>

#include <chrono>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Base/Json.h"
#include "Engine/Net/Http.h"

namespace Testing {

// Runs what other threads posted until the condition holds; false when it doesn't in time.
bool RunUntil(const std::function<bool()>& condition, std::chrono::milliseconds time = std::chrono::seconds(10));

// Tools/PracticeServer as a child process on a free port of this machine; it ends with this object, or with
// the tests if they crash.
class PracticeServer {
 public:
  // Real time is for tests of the network itself. Otherwise the server and the network's waits keep the time of the game's
  // frames, and no frame begins while something that will be answered is under way: what a scenario delays or withholds is
  // late in game time, and a slow machine changes nothing.
  enum class Time { OfFrames, Real };

  explicit PracticeServer(std::vector<std::string> options = {}, Time time = Time::OfFrames);
  ~PracticeServer();
  PracticeServer(const PracticeServer&) = delete;

  // Stops the server at once, as in a crash. Start takes the same port again.
  void Stop();
  void Start();

  int Port() const { return _port; }
  // "http://127.0.0.1:1234" and the path.
  std::string Url(std::string_view path = "/") const;

  // What is to happen to which replies from now on; Tools/PracticeServer/practice.mjs tells the form.
  void Scenario(const Engine::Json& changes) { Tell("/practice/scenario", changes); }
  // Sends an event to every player.
  void Push(std::string_view event, const Engine::Json& data);
  // Its poker tables close, and others open with these settings.
  void OpenTables(const Engine::Json& settings) { Tell("/practice/tables", settings); }
  void CutConnections() { Tell("/practice/cut", Engine::JsonObject()); }
  // Sends any other tester's command; the server's README lists them.
  void Tell(std::string_view path, const Engine::Json& body);
  // Sends a tester's query and returns the answer.
  Engine::Json Ask(std::string_view path);
  // The data of the messages of one name that the server has got, oldest first.
  std::vector<Engine::Json> Received(std::string_view event);

  // Advances the server's time, and waits until all that it answered meanwhile is posted to the main thread.
  void Pass(double seconds);

 private:
  // False while something is still under way.
  bool Step(std::int64_t ms);
  void WaitFor(const Engine::HttpRequest& request, const bool& isDone);

  std::vector<std::string> _options;
  const Time _time;
  // Most frames bring nothing, so the server is told of them later. In milliseconds: how long the server will be idle unless it
  // is asked, and how much of that has gone by.
  std::int64_t _quiet = 0, _untold = 0;
  int _port = 0;
  int _process = 0, _input = -1, _output = -1;
};

// Tests of the network, which share a server in real time.
class ServerTest : public testing::Test {
 protected:
  static void SetUpTestSuite() { server = std::make_unique<PracticeServer>(std::vector<std::string>(), PracticeServer::Time::Real); }
  static void TearDownTestSuite() { server.reset(); }
  inline static std::unique_ptr<PracticeServer> server;
};

}  // namespace Testing
