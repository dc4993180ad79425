/*
 * Runs the game in a window, one paced frame after another, until a quit event ends the loop. Each
 * turn sleeps until the next start, takes the waiting events, sets the clock and then runs the
 * frame. One flag tells whether the program is away: GoAway sets it and pauses world and sound,
 * ComeBack clears it after letting the clock catch up, and the loop waits for events while it is
 * set.
 */
#include "Client/Play.h"

#include <SDL.h>

#include <chrono>
#include <iostream>
#include <thread>

#include "App/Screens/BaseScreen.h"
#include "Client/FrameWatch.h"
#include "Core/Base/VSLLogger.h"
#include "Engine/Data/Preferences.h"
#include "Engine/Input/Input.h"
#include "Engine/Loop/Clock.h"
#include "Engine/Loop/Frame.h"
#include "Engine/Render/Screen.h"
#include "Engine/Scene/Node.h"
#include "Engine/Sound/Sound.h"

namespace Client {

using namespace Engine;

std::int64_t UtcMs() {
  using namespace std::chrono;
  return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
}

bool IsReady() {
  // Once true it stays so, and the world is no longer searched in each frame.
  static bool isReady = false;
  if (isReady) return true;
  const auto* screen = World::Find<Vostrel::BaseScreen>();
  if (!screen || !screen->IsReady()) return false;
  std::cout << "The game is ready." << std::endl;
  return isReady = true;
}

void OnLowMemory() {
  Vostrel::VSLLogger::Log("!!! Application OnLowMemory !!!!");
  ForgetUnseenPictures();
}

namespace {

constexpr double kLongestStep = 0.25;  // after a stall, animations go on from where they were

bool isAway = false;

bool IsWindowEvent(const SDL_Event& event, std::initializer_list<SDL_WindowEventID> kinds) {
  return event.type == SDL_WINDOWEVENT && std::ranges::count(kinds, event.window.event) > 0;
}

}  // namespace

bool IsAway() { return isAway; }

// The phone may end a program that is in the background without another word, so the preferences are saved.
void GoAway() {
  // Being minimised and going to the background may both be reported; only the first does
  // anything.
  if (std::exchange(isAway, true)) return;
  World::Pause(true);
  Preferences::Save();
  Sound::Pause(true);
}

// Real time went on while the program was away, game time didn't.
void ComeBack() {
  if (!std::exchange(isAway, false)) return;
  // The clock still holds the time that the loop set before the last frame. If that was 10000 ms
  // and it is 70000 now, Advance gets 60 seconds. A system clock that was set back gives 0, not a
  // negative step.
  const auto away = std::max<std::int64_t>(0, UtcMs() - Clock::UtcMs());
  const float scale = Clock::Scale();
  // With the scale at 0 the advance counts as real time only; the old scale must be back before
  // the world goes on.
  Clock::SetScale(0);
  Clock::Advance(static_cast<double>(away) / 1000);
  Clock::SetScale(scale);
  Sound::Pause(false);
  World::Pause(false);
}

void PlayInWindow(const Options& options) {
  using Seconds = std::chrono::duration<double>;
  const auto begin = std::chrono::steady_clock::now();
  const auto now = [begin] { return Seconds(std::chrono::steady_clock::now() - begin).count(); };
  FramePacer pacer;
  FrameWatch watch(options.verbose);
  for (double last = 0;;) {
    const double most = Screen::RefreshRate(), rate = FrameRate::target > 0 ? FrameRate::target : most;
    // A little less than the display's own rate would leave out a picture now and then.
    const bool keepsStep = Screen::KeptStep() && rate > most * 0.95;
    // At 60 Hz a target of 58 is above 57 and keeps the display's step, while 30 is paced by
    // itself.
    std::this_thread::sleep_until(begin + Seconds(pacer.NextStart(now(), std::min(rate, most), keepsStep)));
    SDL_Event event;
    // The flag is read again for each event: while away the wait blocks, so no frame runs, and
    // after ComeBack the rest of the queue is polled.
    while (isAway ? SDL_WaitEvent(&event) : SDL_PollEvent(&event)) {
      if (event.type == SDL_QUIT) return;
      if (event.type == SDL_APP_WILLENTERBACKGROUND || IsWindowEvent(event, {SDL_WINDOWEVENT_MINIMIZED})) GoAway();
      if (event.type == SDL_APP_LOWMEMORY) OnLowMemory();
      if (event.type == SDL_APP_DIDENTERFOREGROUND || IsWindowEvent(event, {SDL_WINDOWEVENT_RESTORED, SDL_WINDOWEVENT_MAXIMIZED}))
        ComeBack();
      if (event.type == SDL_WINDOWEVENT) Screen::DrawAnew();
      Input::Take(event);
    }
    Clock::SetUtcMs(UtcMs());
    const double elapsed = now() - last;
    // Takes the whole time, though the frame gets at most kLongestStep: of a stall of 2 seconds,
    // 1.75 are dropped and not made up later.
    last += elapsed;
    watch.RunFrame(std::min(elapsed, kLongestStep));
    if (options.show.empty()) IsReady();
  }
}

}  // namespace Client
