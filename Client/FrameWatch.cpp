/*
 * Runs the engine's frames and, if the watch is on, measures the processor time of each. Frames
 * beyond the limit are logged one by one. Once a screen is ready in a scene other than the last
 * one reported, its time and the longest frame are logged, and the longest starts again from 0.
 */
#include "Client/FrameWatch.h"

#include <ctime>
#include <iostream>

#include "App/Screens/BaseScreen.h"
#include "Engine/Data/Format.h"
#include "Engine/Loop/Frame.h"
#include "Engine/Scene/Node.h"

namespace Client {
namespace {

using namespace Engine;

constexpr double kLongestFrame = 0.016;

double Used() {
  timespec time;
  // This clock stands still while the thread sleeps or waits. Only differences mean something:
  // 1.250 to 1.262 is 12 ms.
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
}

std::string Milliseconds(double seconds) { return Format("{0:0.0} ms", seconds * 1000); }
void Say(const std::string& text) { std::clog << text + "\n"; }

}  // namespace

void FrameWatch::RunFrame(double elapsed) {
  const double before = _isOn ? Used() : 0;
  Engine::RunFrame(elapsed);
  if (_isOn) Measure(Used() - before);
}

void FrameWatch::Measure(double seconds) {
  _longest = std::max(_longest, seconds);
  if (seconds > kLongestFrame) Say("A frame of " + Milliseconds(seconds) + " in " + World::SceneName());
  const auto* screen = World::Find<Vostrel::BaseScreen>();
  if (!screen || !screen->IsReady() || World::SceneName() == _scene) return;
  _scene = World::SceneName();
  // Counted from the making of the watch, not from the previous scene.
  const std::chrono::duration<double> since = std::chrono::steady_clock::now() - _start;
  Say(Format("{0} was ready after {1:0.0} s, the longest frame took ", _scene, since.count()) + Milliseconds(_longest));
  _longest = 0;
}

}  // namespace Client
