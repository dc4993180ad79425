#pragma once

// The time of the network's own waits: time-outs of HTTP and pauses before a socket connects again. It is the real one,
// unless a test steps it together with the game's clock. Such a test also has to know what is still under way.

#include <atomic>
#include <chrono>
#include <functional>

namespace Engine::NetworkTime {

// Stepped time moves only by `Advance`; waits begun in it are forgotten when it ends. `beforeActing` is called whenever the
// network is about to do something.
void BeginSteps(std::function<void()> beforeActing);
void EndSteps();
bool IsStepped();
void Advance(std::chrono::milliseconds time);
void AboutToAct();  // main thread
// Runs `then` after a span of stepped time, on the thread that advances it. May be called from every thread.
void After(std::chrono::milliseconds time, std::function<void()> then);

// Counts of unfinished HTTP requests, of sockets with a session, and of operations about to change one of these two.
inline std::atomic<int> requests, sessions, changes;

// Adds one to such a count for as long as it lives.
class Counted {
 public:
  explicit Counted(std::atomic<int>& number) : _number(number) { ++_number; }
  Counted(const Counted&) = delete;
  ~Counted() { --_number; }

 private:
  std::atomic<int>& _number;
};

}  // namespace Engine::NetworkTime
