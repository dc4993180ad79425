#pragma once

#include <chrono>
#include <string>

namespace Client {

// Tells which frames take the main thread too long, and how the game gets to each of its scenes. Time that other
// programs take isn't counted.
class FrameWatch {
 public:
  explicit FrameWatch(bool isOn) : _isOn(isOn) {}
  void RunFrame(double elapsed);

 private:
  void Measure(double seconds);

  const bool _isOn;
  const std::chrono::steady_clock::time_point _start = std::chrono::steady_clock::now();
  double _longest = 0;
  std::string _scene;
};

}  // namespace Client
