#pragma once

// The time of the network's own waits: time-outs of HTTP and pauses before a socket connects again. It is the real one,
// unless a test steps it together with the game's clock. Such a test also has to know what is still under way.

#include <atomic>
#include <chrono>
#include <functional>

namespace Engine::NetworkTime {

// Stepped time stands still but for `Advance`; waits that were begun in it are forgotten when it ends. Who steps it hears
// whenever the network is about to do something.
void BeginSteps(std::function<void()> beforeActing);
void EndSteps();
bool IsStepped();
void Advance(std::chrono::milliseconds time);
void AboutToAct();  // main thread
// In stepped time; may be called from every thread. `then` runs on the thread that advances.
void After(std::chrono::milliseconds time, std::function<void()> then);

// HTTP requests without an end, sockets with a session, and whatever is about to change one of the two numbers.
inline std::atomic<int> requests, sessions, changes;

// Counts as one in such a number while it lives.
class Counted {
 public:
  explicit Counted(std::atomic<int>& number) : _number(number) { ++_number; }
  Counted(const Counted&) = delete;
  ~Counted() { --_number; }

 private:
  std::atomic<int>& _number;
};

}  // namespace Engine::NetworkTime
