/*
 * Plays the game without a window in steps of a sixtieth of a second, and can save a picture at
 * the end. Each step handles SDL's events, hears new taps, performs the acts that are due and only
 * then runs a frame, so that frame already sees them. A game is held to the real clock, while a
 * shown template runs as fast as it can.
 */
#include <SDL.h>
#include <poll.h>
#include <unistd.h>

#include <chrono>
#include <fstream>
#include <iostream>
#include <thread>

#include "Client/FrameWatch.h"
#include "Client/Play.h"
#include "Engine/Loop/Aside.h"
#include "Engine/Loop/Clock.h"
#include "Engine/Render/Screen.h"

namespace Client {
namespace {

using namespace Engine;

constexpr double kStep = 1.0 / 60;
constexpr double kPatience = 60;  // seconds until the first screen must be ready
constexpr double kSettling = 2;   // seconds after that, in which the loader goes and the screen comes in

// Pictures side by side in rows of six, each a quarter as wide and high.
Picture Strip(std::vector<Picture> pictures) {
  constexpr int columns = 6;
  for (Picture& picture : pictures) AddSmaller(picture);
  const auto quarter = [&](int i) -> const Picture& { return pictures[std::size_t(i)].smaller.at(1); };
  // All pictures must be as large as the first, and there must be one; SaveShot sees to the
  // latter.
  const int count = static_cast<int>(pictures.size()), width = quarter(0).width, height = quarter(0).height;
  // The rows are rounded up: 12 pictures give 17 / 6 = 2 rows, 13 give 3.
  Picture strip(width * std::min(count, columns), height * ((count + columns - 1) / columns));
  for (int i = 0; i < count; ++i) {
    for (int y = 0; y < height; ++y) {
      std::copy_n(quarter(i).At(0, y), width * 4, strip.At(i % columns * width, i / columns * height + y));
    }
  }
  return strip;
}

bool SaveShot(const std::string& path, const std::vector<Picture>& film) {
  if (film.empty()) return Screen::SavePng(path);
  const auto bytes = EncodePng(Strip(film));
  std::ofstream file(path, std::ios::binary);
  // Flushed before the test, as a failure to write would otherwise show only in the destructor,
  // where it is lost.
  return bool(file.write(reinterpret_cast<const char*>(bytes.data()), std::streamsize(bytes.size())).flush());
}

void HearTaps(std::string& heard, std::vector<Act>& taps, double now) {
  char more[4096];
  // A timeout of 0 keeps the game from waiting for input. At the end of the input poll still
  // reports something, but read gives 0, hence the break.
  for (pollfd in{STDIN_FILENO, POLLIN, 0}; poll(&in, 1, 0) > 0;) {
    const auto size = read(STDIN_FILENO, more, sizeof more);
    if (size <= 0) break;
    heard.append(more, static_cast<std::size_t>(size));
  }
  // Only whole lines are parsed; the start of an unfinished one stays in heard for a later step.
  for (auto end = heard.find('\n'); end != heard.npos; end = heard.find('\n')) {
    for (const auto& [after, act] : ParseTaps(heard.substr(0, end))) taps.push_back({now + after, act});
    heard.erase(0, end + 1);
  }
}

}  // namespace

// Time goes by even steps, but no faster than the server's.
bool PlayHeadless(const Options& options) {
  const auto start = std::chrono::steady_clock::now();
  auto taps = options.taps;
  std::string heard;
  std::vector<Picture> film;
  FrameWatch watch(options.verbose);
  double end = options.seconds.value_or(options.show.empty() ? kPatience : 1);
  bool wasReady = false;
  for (double time = 0; time <= end; time += kStep) {
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
      // Quitting early is a failure if a picture was asked for, since none has been saved.
      if (event.type == SDL_QUIT) return options.shot.empty();
      if (event.type == SDL_APP_LOWMEMORY) OnLowMemory();
    }
    if (options.areTapsHeard) HearTaps(heard, taps, time);
    std::erase_if(taps, [&](const Act& act) {
      if (act.time > time) return false;
      act.act();
      return true;
    });
    // While the game is away no frames run, but time goes on, so that a later "return" comes due.
    if (!IsAway()) {
      if (options.show.empty()) Clock::SetUtcMs(UtcMs());  // a slow machine falls behind the server otherwise
      watch.RunFrame(kStep);
    }
    WaitForAside();
    // With an end of 3 and 12 pictures 0.05 apart, the first is due at 2.45 and the last at 3.
    // Half a step below picks the nearest frame.
    const double next = end - (options.filmed - 1 - static_cast<double>(film.size())) * options.filmStep;
    if (static_cast<int>(film.size()) < options.filmed && time + kStep / 2 >= next) film.push_back(Screen::Read());
    if (!options.show.empty()) continue;
    std::this_thread::sleep_until(start + std::chrono::duration<double>(time));
    if (!wasReady && (wasReady = IsReady()) && !options.seconds) {
      // Ready at 4 gives an end of 6, but a tap still waiting for 9 moves it to 10.
      end = time + kSettling;
      for (const Act& tap : taps) end = std::max(end, tap.time + 1);
    }
  }
  if (!options.seconds && options.show.empty() && !wasReady) std::cerr << "No screen got ready\n";
  if (options.shot.empty()) return true;
  if (!SaveShot(options.shot, film)) return false;
  std::cout << "Picture: " << options.shot << "\n";
  return true;
}

}  // namespace Client
