#include "Tests/Engine/Net/PracticeServer.h"

#include <fcntl.h>
#include <signal.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <stdexcept>
#include <thread>

#include "Engine/Loop/MainThread.h"
#include "Engine/Net/Http.h"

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

void WaitFor(HttpCall call, const bool& isDone) {
  if (RunUntil([&] { return isDone; })) return;
  call.Cancel();
  throw std::runtime_error("No answer from the practice server");
}

}  // namespace

PracticeServer::PracticeServer(std::vector<std::string> options) : _options(std::move(options)) {
  Start();
}

void PracticeServer::Start() {
  std::vector<std::string> words = {"node", SOURCE_DIR "/Tools/PracticeServer/main.mjs", "--with-parent",
                                    "--port", std::to_string(_port)};
  words.insert(words.end(), _options.begin(), _options.end());
  std::vector<char*> arguments;
  for (auto& word : words) arguments.push_back(word.data());
  arguments.push_back(nullptr);

  int input[2], output[2];
  if (pipe2(input, O_CLOEXEC) || pipe2(output, O_CLOEXEC))
    throw std::runtime_error("No pipe for the practice server");
  posix_spawn_file_actions_t actions;
  posix_spawn_file_actions_init(&actions);
  posix_spawn_file_actions_adddup2(&actions, input[0], STDIN_FILENO);
  posix_spawn_file_actions_adddup2(&actions, output[1], STDOUT_FILENO);
  const int error = posix_spawnp(&_process, "node", &actions, nullptr, arguments.data(), environ);
  posix_spawn_file_actions_destroy(&actions);
  close(input[0]);
  close(output[1]);
  _input = input[1];

  std::string line;
  for (char c = 0; !error && read(output[0], &c, 1) == 1 && c != '\n';) line += c;
  close(output[0]);
  constexpr std::string_view ready = "listening ";
  if (!line.starts_with(ready)) {
    if (error) _process = 0;
    Stop();
    throw std::runtime_error("The practice server didn't start; Tools/install.sh installs what it needs");
  }
  _port = std::stoi(line.substr(ready.size()));
}

void PracticeServer::Stop() {
  if (_process) {
    kill(_process, SIGKILL);
    waitpid(_process, nullptr, 0);
    _process = 0;
  }
  if (_input >= 0) close(_input);
  _input = -1;
}

std::string PracticeServer::Url(std::string_view path) const {
  return "http://127.0.0.1:" + std::to_string(_port) + std::string(path);
}

void PracticeServer::Push(std::string_view event, const Json& data) {
  Tell("/practice/push", JsonObject{{"event", std::string(event)}, {"data", data}});
}

Json PracticeServer::Ask(std::string_view path) {
  Json answer;
  bool isDone = false;
  auto call = Http::Get(Url(path))
                  .OnDone([&](const HttpResponse& response) {
                    answer = boost::json::parse(response.body);
                    isDone = true;
                  })
                  .Send();
  WaitFor(call, isDone);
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
  auto call = Http::Post(Url(path), boost::json::serialize(body))
                  .OnDone([&](const HttpResponse& response) { isDone = response.IsSuccess(); })
                  .Send();
  WaitFor(call, isDone);
}

}  // namespace Testing
