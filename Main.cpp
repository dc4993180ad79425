#include <SDL.h>

#include <charconv>
#include <chrono>
#include <fstream>
#include <iostream>
#include <thread>

#include "Engine/Assets/Assets.h"
#include "Engine/Assets/Scenes.h"
#include "Engine/Data/Folders.h"
#include "Engine/Data/Format.h"
#include "Engine/Data/Preferences.h"
#include "Engine/Data/Settings.h"
#include "Engine/Input/Input.h"
#include "Engine/Kits/StandIn.h"
#include "Engine/Loop/Aside.h"
#include "Engine/Loop/Clock.h"
#include "Engine/Loop/Frame.h"
#include "Engine/Render/Font.h"
#include "Engine/Render/Screen.h"
#include "Engine/Scene/Node.h"
#include "Engine/Sound/Sound.h"
#include "Engine/UI/Text.h"

namespace {

using namespace Engine;

constexpr double kHeadlessStep = 1.0 / 60;
constexpr double kLongestStep = 0.25;  // after a stall, animations go on from where they were

struct Tap {
  float x = 0, y = 0;  // pixels of the picture, from its upper left corner
  double time = 0;
};

struct Options {
  bool headless = false;
  std::string scene = "Boot", show, shot;
  int width = 0, height = 0;
  double seconds = 1;
  int filmed = 0;  // pictures in a row before the end, each `filmStep` seconds after the other
  double filmStep = 0;
  std::vector<Tap> taps;
};

constexpr std::string_view kUsage = R"(dravik [--scene Boot] [--show <template>] [--size 1080x1920]
       --servers.DEV.port=3007 ...      any setting of Settings/build.json
       --headless [--seconds 3] [--taps "540,960@1.5 ..."] [--shot out.png]
       --film 12x0.05                   the shot shows the last moments: 12 small pictures, one every 0.05 seconds
)";

template <class N>
N Number(std::string_view text) {
  const auto number = ParseNumber<N>(text);
  if (!number) throw std::invalid_argument("\"" + std::string(text) + "\" is no number");
  return *number;
}

std::pair<std::string_view, std::string_view> Cut(std::string_view text, char at) {
  const auto place = text.find(at);
  if (place == std::string_view::npos) throw std::invalid_argument("\"" + std::string(text) + "\" lacks a " + at);
  return {text.substr(0, place), text.substr(place + 1)};
}

std::vector<Tap> ParseTaps(std::string_view text) {
  std::vector<Tap> taps;
  while (!(text = Trimmed(text)).empty()) {
    const auto end = std::min(text.find(' '), text.size());
    const auto [place, time] = Cut(text.substr(0, end), '@');
    const auto [x, y] = Cut(place, ',');
    taps.push_back({Number<float>(x), Number<float>(y), Number<double>(time)});
    text.remove_prefix(end);
  }
  return taps;
}

Options Parse(int count, char** words) {
  Options options;
  for (int i = 1; i < count; ++i) {
    const std::string_view word = words[i];
    const auto next = [&]() -> std::string {
      if (++i == count) throw std::invalid_argument(std::string(word) + " lacks its value");
      return words[i];
    };
    if (word.starts_with("--") && word.find('=') != std::string_view::npos) continue;  // a setting
    if (word == "--headless") options.headless = true;
    else if (word == "--scene") options.scene = next();
    else if (word == "--show") options.show = next();
    else if (word == "--shot") options.shot = next();
    else if (word == "--seconds") options.seconds = Number<double>(next());
    else if (word == "--taps") options.taps = ParseTaps(next());
    else if (word == "--film") {
      const auto film = next();
      const auto [count, step] = Cut(film, 'x');
      options.filmed = Number<int>(count);
      options.filmStep = Number<double>(step);
    } else if (word == "--size") {
      const auto size = next();
      const auto [width, height] = Cut(size, 'x');
      options.width = Number<int>(width);
      options.height = Number<int>(height);
      if (options.width < 1 || options.height < 1) throw std::invalid_argument("--size is too small");
    } else throw std::invalid_argument("unknown: " + std::string(word));
  }
  if (!options.shot.empty()) options.headless = true;
  return options;
}

bool Begin(const Options& options) {
  const auto resources = Folders::Package() / "Resources";
  Assets::Open(resources);
  Font::LoadUsual((resources / "Fonts").string());
  Text::findSprite = [](std::string_view name) { return Ref<Sprite>(Assets::Load<Sprite>(name)); };
  if (options.show.empty()) {
    Scenes::Load(options.scene);
    return true;
  }
  const auto* shown = Assets::Load<Node>(options.show);
  if (!shown) {
    std::cerr << "There is no template " << options.show << "\n";
    return false;
  }
  if (const auto* backdrop = Assets::Load<Node>("ui/backdrop")) backdrop->Copy();
  shown->Copy().SetActive(true);
  return true;
}

// Pictures side by side in rows of six, each a quarter as wide and high.
Picture Strip(const std::vector<Picture>& pictures) {
  constexpr int columns = 6, part = 4;
  const int count = static_cast<int>(pictures.size());
  const int width = pictures[0].width / part, height = pictures[0].height / part;
  Picture strip(width * std::min(count, columns), height * ((count + columns - 1) / columns));
  for (int i = 0; i < count; ++i) {
    for (int y = 0; y < height; ++y) {
      for (int x = 0; x < width; ++x) {
        std::uint8_t* pixel = strip.At(i % columns * width + x, i / columns * height + y);
        for (int channel = 0; channel < 4; ++channel) {
          int sum = 0;
          for (int at = 0; at < part * part; ++at) sum += pictures[std::size_t(i)].At(x * part + at % part, y * part + at / part)[channel];
          pixel[channel] = static_cast<std::uint8_t>(sum / (part * part));
        }
      }
    }
  }
  return strip;
}

std::int64_t UtcMs() {
  using namespace std::chrono;
  return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
}

// The same client without a window. Time goes by even steps, but no faster than the server's.
bool RunHeadless(const Options& options) {
  const auto start = std::chrono::steady_clock::now();
  auto taps = options.taps;
  std::vector<Picture> film;
  for (double time = 0; time <= options.seconds; time += kHeadlessStep) {
    std::erase_if(taps, [&](const Tap& tap) {
      if (tap.time > time) return false;
      const Vector2 pixels = Screen::PixelSize();
      Input::Tap(Screen::ToWorld({tap.x / pixels.x, tap.y / pixels.y}));
      return true;
    });
    RunFrame(kHeadlessStep);
    WaitForAside();
    const double next = options.seconds - (options.filmed - 1 - static_cast<double>(film.size())) * options.filmStep;
    if (static_cast<int>(film.size()) < options.filmed && time + kHeadlessStep / 2 >= next) film.push_back(Screen::Read());
    if (options.show.empty()) std::this_thread::sleep_until(start + std::chrono::duration<double>(time));
  }
  if (options.shot.empty()) return true;
  if (film.empty()) {
    if (!Screen::SavePng(options.shot)) return false;
  } else {
    const auto bytes = EncodePng(Strip(film));
    std::ofstream file(options.shot, std::ios::binary);
    if (!file.write(reinterpret_cast<const char*>(bytes.data()), std::streamsize(bytes.size())).flush()) return false;
  }
  std::cout << "Picture: " << options.shot << "\n";
  return true;
}

// The phone may end a program that is in the background without another word.
void GoAway() {
  World::Pause(true);
  Preferences::Save();
  Sound::Pause(true);
}

// Real time went on while the program was away, game time didn't.
void ComeBack() {
  const auto away = std::max<std::int64_t>(0, UtcMs() - Clock::UtcMs());
  const float scale = Clock::Scale();
  Clock::SetScale(0);
  Clock::Advance(static_cast<double>(away) / 1000);
  Clock::SetScale(scale);
  Sound::Pause(false);
  World::Pause(false);
}

void RunInWindow() {
  using Clock = std::chrono::steady_clock;
  auto last = Clock::now();
  for (;;) {
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
      if (event.type == SDL_QUIT) return;
      if (event.type == SDL_APP_WILLENTERBACKGROUND) GoAway();
      if (event.type == SDL_APP_DIDENTERFOREGROUND) ComeBack();
      Input::Take(event);
    }
    if (const int rate = FrameRate::target; rate > 0) {
      std::this_thread::sleep_until(last + std::chrono::microseconds(1'000'000 / rate));
    }
    Engine::Clock::SetUtcMs(UtcMs());
    const auto now = Clock::now();
    RunFrame(std::min(std::chrono::duration<double>(now - last).count(), kLongestStep));
    last = now;
  }
}

}  // namespace

int main(int count, char** words) {
  Options options;
  try {
    Settings::Take({words, std::size_t(count)});
    options = Parse(count, words);
  } catch (const std::exception& error) {
    std::cerr << error.what() << "\n" << kUsage;
    return 2;
  }
  Screen::Settings screen{.title = "Dravik"};
  if (options.headless) screen = {Screen::Kind::Memory, 1080, 1920, "Dravik"};
  if (options.width) screen.width = options.width, screen.height = options.height;
  if (!Screen::Open(screen)) return 1;

  Clock::SetUtcMs(UtcMs());
  StandIn kits(StandIn::FileScript());
  kits.onDesktop = true;
  bool worked = Begin(options);
  if (worked && options.headless) worked = RunHeadless(options);
  else if (worked) RunInWindow();
  World::Quit();
  Preferences::Save();
  World::Clear();
  Assets::Close();
  Sound::Close();
  Screen::Close();
  return worked ? 0 : 1;
}
