/*
 * Runs the Node practice server as a child process and, unless it keeps real time, ties its clock
 * to the game's frames. Start launches it and learns the port from its first line of output. While
 * the process lives, Step writes the milliseconds to advance to its input and reads back how many
 * requests it holds, how many sockets it has and how long it will be idle. Pass repeats Step until
 * the client's own counts agree, and WaitFor calls Pass around the HTTP requests that Tell and Ask
 * make.
 */
#include "Tests/Engine/Net/PracticeServer.h"

#include <fcntl.h>
#include <signal.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cmath>
#include <sstream>
#include <stdexcept>
#include <thread>

#include "Engine/Loop/Aside.h"
#include "Engine/Loop/Clock.h"
#include "Engine/Loop/MainThread.h"
#include "Engine/Net/NetworkTime.h"
#include "Tests/Engine/World.h"

extern char** environ;

namespace Testing {

using namespace Engine;

bool RunUntil(const std::function<bool()>& condition, std::chrono::milliseconds time) {
  const auto end = std::chrono::steady_clock::now() + time;
  for (;;) {
    RunPosted();
    if (condition()) return true;
    if (std::chrono::steady_clock::now() > end) return false;
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
}

namespace {

constexpr std::int64_t kFirstMoment = 1'768'392'000'000;  // noon of a Wednesday in UTC, far from the end of a day or a week

// Returns what it has, perhaps nothing, when the other end closes or the read fails. It may read
// past a newline, so it counts on one line being written at a time.
std::string ReadLine(int file) {
  std::string line;
  char part[64];
  for (ssize_t size = 0; !line.ends_with('\n') && (size = read(file, part, sizeof part)) > 0;) line.append(part, size);
  return line;
}

}  // namespace

PracticeServer::PracticeServer(std::vector<std::string> options, Time time) : _options(std::move(options)), _time(time) {
  // Comes before Start, which hands the clock's time to the server.
  if (_time == Time::OfFrames) Clock::SetUtcMs(kFirstMoment);
  Start();
  if (_time == Time::Real) return;
  NetworkTime::BeginSteps([this] {
    // Time the server hasn't been told of goes out first. Step takes a new _quiet from the reply,
    // so the zero must come after it; it makes the next Pass ask the server instead of putting the
    // frame off.
    if (_untold > 0) Step(0);
    _quiet = 0;
  });
  WorldTest::beforeFrame = [this](double seconds) { Pass(seconds); };
}

PracticeServer::~PracticeServer() {
  Stop();
  if (_time == Time::Real) return;
  WorldTest::beforeFrame = nullptr;
  NetworkTime::EndSteps();
}

void PracticeServer::Start() {
  _untold = 0;
  std::vector<std::string> words = {"node", SOURCE_DIR "/Tools/PracticeServer/main.mjs", "--with-parent", "--port", std::to_string(_port)};
  if (_time == Time::OfFrames) words.insert(words.end(), {"--stepped", std::to_string(Clock::UtcMs())});
  words.insert(words.end(), _options.begin(), _options.end());
  std::vector<char*> arguments;
  for (auto& word : words) arguments.push_back(word.data());
  arguments.push_back(nullptr);

  int input[2], output[2];
  // Close-on-exec keeps these ends out of the child, where a copy of the input's writing end would
  // stop its standard input from ever ending. The copies made by dup2 stay open.
  if (pipe2(input, O_CLOEXEC) || pipe2(output, O_CLOEXEC)) throw std::runtime_error("No pipe for the practice server");
  posix_spawn_file_actions_t actions;
  posix_spawn_file_actions_init(&actions);
  posix_spawn_file_actions_adddup2(&actions, input[0], STDIN_FILENO);
  posix_spawn_file_actions_adddup2(&actions, output[1], STDOUT_FILENO);
  const int error = posix_spawnp(&_process, "node", &actions, nullptr, arguments.data(), environ);
  posix_spawn_file_actions_destroy(&actions);
  // With the parent's copy of output[1] closed, ReadLine sees an end if the child dies or was
  // never spawned, instead of waiting forever.
  close(input[0]);
  close(output[1]);
  _input = input[1];
  _output = output[0];

  const auto line = ReadLine(_output);
  constexpr std::string_view ready = "listening ";
  if (!line.starts_with(ready)) {
    // A failed spawn leaves no usable process id, and Stop must not kill a stray one.
    if (error) _process = 0;
    Stop();
    throw std::runtime_error("The practice server didn't start; Tools/install.sh installs what it needs");
  }
  // Kept for the next Start, which asks for this port again; the first one asks for 0.
  _port = std::stoi(line.substr(ready.size()));
}

void PracticeServer::Stop() {
  _quiet = 0;
  if (_process) {
    kill(_process, SIGKILL);
    waitpid(_process, nullptr, 0);
    _process = 0;
  }
  for (int* file : {&_input, &_output}) {
    if (*file >= 0) close(std::exchange(*file, -1));
  }
}

bool PracticeServer::Step(std::int64_t ms) {
  int held = 0, sockets = 0;
  const auto line = std::to_string(std::exchange(_untold, 0) + ms) + "\n";
  if (_process) {
    if (write(_input, line.data(), line.size()) < 0 || !(std::istringstream(ReadLine(_output)) >> held >> sockets >> _quiet)) {
      throw std::runtime_error("The practice server has ended");
    }
  }
  // At rest, the requests still open are just those the server holds back, and both sides count
  // the same connections. Without a process both numbers are 0, so the client must have dropped
  // everything.
  return NetworkTime::changes == 0 && NetworkTime::requests == held && NetworkTime::sessions == sockets;
}

void PracticeServer::Pass(double seconds) {
  const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(60);
  const auto settle = [&](std::int64_t ms) {
    // The first round passes the time on; later ones send 0 and just ask again.
    while (!Step(std::exchange(ms, 0))) {
      if (std::chrono::steady_clock::now() > end) throw std::runtime_error("The network doesn't come to rest");
      std::this_thread::sleep_for(std::chrono::microseconds(200));
    }
  };
  const auto ms = std::llround(seconds * 1000);
  const bool hasActed = _quiet == 0;
  if (hasActed && (NetworkTime::requests > 0 || NetworkTime::changes > 0)) settle(0);  // requests arrive before time advances
  NetworkTime::Advance(std::chrono::milliseconds(ms));
  // With _quiet at 100 and frames of 16 ms, six frames leave 96 untold; the seventh would make
  // 112, so Step then tells all 112 at once.
  if (!hasActed && _untold + ms < _quiet) _untold += ms;
  else settle(ms);
  WaitForAside();
}

void PracticeServer::WaitFor(const HttpRequest& request, const bool& isDone) {
  if (_time == Time::OfFrames) Pass(0);  // what the game has sent comes first
  auto call = request.Send();
  if (_time == Time::OfFrames) Pass(0);
  if (RunUntil([&] { return isDone; })) return;
  // The callback writes to locals of the caller, which the exception is about to destroy.
  call.Cancel();
  throw std::runtime_error("No answer from the practice server");
}

std::string PracticeServer::Url(std::string_view path) const { return "http://127.0.0.1:" + std::to_string(_port) + std::string(path); }

void PracticeServer::Push(std::string_view event, const Json& data) {
  Tell("/practice/push", JsonObject{{"event", std::string(event)}, {"data", data}});
}

Json PracticeServer::Ask(std::string_view path) {
  Json answer;
  bool isDone = false;
  const auto take = [&](const HttpResponse& response) {
    answer = boost::json::parse(response.body);
    isDone = true;
  };
  WaitFor(Http::Get(Url(path)).MaxBytes(64 << 20).OnDone(take), isDone);
  return answer;
}

std::vector<Json> PracticeServer::Received(std::string_view event) {
  std::vector<Json> found;
  const auto all = Ask("/practice/received");
  for (const auto& message : all.as_array()) {
    if (message.at("event").as_string() != boost::json::string_view(event.data(), event.size())) continue;
    const auto* data = message.as_object().if_contains("data");
    found.push_back(data ? *data : Json());
  }
  return found;
}

void PracticeServer::Tell(std::string_view path, const Json& body) {
  bool isDone = false;
  // A reply that is no success leaves isDone false, so WaitFor throws once RunUntil's ten seconds
  // are over.
  const auto take = [&](const HttpResponse& response) { isDone = response.IsSuccess(); };
  WaitFor(Http::Post(Url(path), boost::json::serialize(body)).OnDone(take), isDone);
}

}  // namespace Testing
