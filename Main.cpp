/*
 * Starts the game, runs it in a window or without one, and shuts it down again. The command line
 * becomes Options, Begin loads a scene or a single template, and then one of two loops drives the
 * frames. RunInWindow follows real time and the player's input; RunHeadless takes even steps,
 * performs scripted acts and can save a picture. Both pass each frame through RunWatched, which
 * measures it when asked to.
 */
#include <SDL.h>
#include <poll.h>
#include <unistd.h>

#include <algorithm>
#include <charconv>
#include <chrono>
#include <fstream>
#include <functional>
#include <iostream>
#include <optional>
#include <thread>

#include "App/Screens/BaseScreen.h"
#include "Core/Base/VSLLogger.h"
#include "Engine/Assets/Assets.h"
#include "Engine/Assets/Scenes.h"
#include "Engine/Data/Folders.h"
#include "Engine/Data/Format.h"
#include "Engine/Data/Preferences.h"
#include "Engine/Data/Settings.h"
#include "Engine/Input/Input.h"
#include "Engine/Kits/CrashLog.h"
#include "Engine/Kits/StandIn.h"
#include "Engine/Loop/Aside.h"
#include "Engine/Loop/Clock.h"
#include "Engine/Loop/Frame.h"
#include "Engine/Loop/MainThread.h"
#include "Engine/Render/Font.h"
#include "Engine/Render/Screen.h"
#include "Engine/Scene/Node.h"
#include "Engine/Sound/Sound.h"
#include "Engine/UI/Text.h"

namespace {

using namespace Engine;

// Also the time between the parts of a swipe, which spreads them over successive frames.
constexpr double kHeadlessStep = 1.0 / 60;
constexpr double kLongestStep = 0.25;  // after a stall, animations go on from where they were
constexpr double kPatience = 60;       // seconds until the first screen must be ready
constexpr int kSwipeFrames = 8;
constexpr double kSettling = 2;        // then the loader goes and the screen comes in

// What a player does without a window. Places are pixels of the picture, from its upper left corner.
struct Act {
  // Seconds on the clock of RunHeadless; the act runs in the first frame that reaches this time.
  double time = 0;
  std::function<void()> act;
};

struct Options {
  bool help = false, headless = false, verbose = false;
  std::string scene = "Boot", show, shot;
  // 0 keeps the default size, which is 1080x1920 when headless.
  int width = 0, height = 0;
  // When empty, the run ends soon after the first screen is ready, or after one second with
  // --show.
  std::optional<double> seconds;
  int filmed = 0;  // pictures in a row before the end, each `filmStep` seconds after the other
  double filmStep = 0;
  std::vector<Act> taps;
  bool isLed = false;  // by what comes in
};

constexpr std::string_view kUsage = R"(dravik [--scene Boot] [--show <template>] [--size 1080x1920]
       --servers.DEV.port=3007 ...      any setting of Settings/build.json
       --headless [--seconds 3] [--taps "540,960@1.5 ..."] [--shot out.png]
                                        a tap; also "540,1500>540,600@2" a swipe, "text:Ann@3" typing, "back@4" the
                                        back key and "shot:a.png@5" a picture on the way
       --taps -                         reads them as they come in; their times count from then on
       --film 12x0.05                   the shot shows the last moments: 12 small pictures, one every 0.05 seconds
       --verbose                        prints all that is logged, and frames that take too long
Without --seconds it ends once the first screen can be used.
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

Vector2 ParsePlace(std::string_view text) {
  const auto [x, y] = Cut(text, ',');
  return {Number<float>(x), Number<float>(y)};
}

// Acts call this when they run, not when they are parsed, as the screen isn't open yet at that
// point. In a 1080x1920 picture the place 540,960 becomes 0.5,0.5 before it is turned into a place
// in the world.
Vector2 WorldAt(Vector2 place) {
  const Vector2 pixels = Screen::PixelSize();
  return Screen::ToWorld({place.x / pixels.x, place.y / pixels.y});
}

void AddAct(std::vector<Act>& acts, std::string_view what, double time) {
  if (what == "back") return acts.push_back({time, &Input::Back});
  const auto colon = what.find(':');
  // A copy, because the act runs long after the text behind the view may be gone.
  const std::string rest(colon == what.npos ? "" : what.substr(colon + 1));
  if (what.starts_with("text:")) return acts.push_back({time, [rest] { Input::Type(rest); }});
  if (what.starts_with("shot:")) return acts.push_back({time, [rest] { Screen::SavePng(rest); }});
  const auto arrow = what.find('>');
  // Without an arrow substr takes the whole text, so a tap and the start of a swipe are read
  // alike.
  const auto from = ParsePlace(what.substr(0, arrow));
  if (arrow == what.npos) return acts.push_back({time, [from] { Input::Tap(WorldAt(from)); }});
  const auto to = ParsePlace(what.substr(arrow + 1));
  acts.push_back({time, [from] { Input::Press(WorldAt(from)); }});
  // A swipe from 540,1500 to 540,600 at 2 s moves 112.5 pixels with each of its eight drags. The
  // last one reaches the end point, and the release follows one step later, at 2.15 s.
  for (int i = 1; i <= kSwipeFrames; ++i) {
    const auto place = from + (to - from) * (float(i) / kSwipeFrames);
    acts.push_back({time += kHeadlessStep, [place] { Input::Drag(WorldAt(place)); }});
  }
  acts.push_back({time + kHeadlessStep, [] { Input::Release(); }});
}

std::vector<Act> ParseTaps(std::string_view text) {
  std::vector<Act> taps;
  while (!(text = Trimmed(text)).empty()) {
    // A space ends an entry, so typed text can't contain one. The last entry has none behind it,
    // and min then takes the rest of the text.
    const auto end = std::min(text.find(' '), text.size());
    const auto [what, time] = Cut(text.substr(0, end), '@');
    AddAct(taps, what, Number<double>(time));
    text.remove_prefix(end);
  }
  return taps;
}

void HearTaps(std::vector<Act>& taps, double now) {
  // Kept between calls, as a line may come in pieces over several frames.
  static std::string heard;
  char more[4096];
  // The timeout of 0 keeps poll from waiting, so a frame isn't held up when nothing has come.
  for (pollfd in{STDIN_FILENO, POLLIN, 0}; poll(&in, 1, 0) > 0;) {
    const auto size = read(STDIN_FILENO, more, sizeof more);
    if (size <= 0) return;
    heard.append(more, static_cast<std::size_t>(size));
  }
  const auto end = heard.rfind('\n');
  // An unfinished line stays in the buffer until its end arrives.
  if (end == std::string::npos) return;
  std::ranges::replace(heard, '\n', ' ');
  // Line ends have become spaces, so several lines are read as one list. Times are moved by the
  // present one: "back@1" heard at 12 s runs at 13 s.
  for (auto& act : ParseTaps(std::string_view(heard).substr(0, end))) taps.push_back({now + act.time, std::move(act.act)});
  heard.erase(0, end + 1);
}

Options Parse(int count, char** words) {
  Options options;
  for (int i = 1; i < count; ++i) {
    const std::string_view word = words[i];
    // Moves i on as well, so the loop doesn't take the value for the next option.
    const auto next = [&]() -> std::string {
      if (++i == count) throw std::invalid_argument(std::string(word) + " lacks its value");
      return words[i];
    };
    // Settings::Take has had the same words before. Since anything with a '=' is skipped here, the
    // options below need their value as a separate word.
    if (word.starts_with("--") && word.find('=') != std::string_view::npos) continue;  // a setting
    if (word == "--help") options.help = true;
    else if (word == "--headless") options.headless = true;
    else if (word == "--verbose") options.verbose = true;
    else if (word == "--scene") options.scene = next();
    else if (word == "--show") options.show = next();
    else if (word == "--shot") options.shot = next();
    else if (word == "--seconds") options.seconds = Number<double>(next());
    else if (word == "--taps") {
      const auto taps = next();
      // The list stays empty then, and RunHeadless fills it from standard input as it goes.
      options.isLed = taps == "-";
      if (!options.isLed) options.taps = ParseTaps(taps);
    }
    else if (word == "--film") {
      // Held in a variable because Cut returns views into it; a temporary would be gone before the
      // numbers are read.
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
  // Only RunHeadless saves this picture.
  if (!options.shot.empty()) options.headless = true;
  return options;
}

// A template of the resources, or "bundle/asset" of the bundles that are packed beside them.
const Node* Find(const std::string& path) {
  const auto [name, asset] = Cut(path, '/');
  const auto file = Folders::Package() / "Bundles/AssetBundles/Android" / (std::string(name) + "+1");
  // Without a bundle of that name the whole path is looked up among the resources.
  if (!std::filesystem::exists(file)) return Assets::Load<Node>(path);
  auto* bundle = Bundle::Open(file);
  return bundle ? bundle->Load<Node>(asset) : nullptr;
}

bool Begin(const Options& options) {
  const auto resources = Folders::Package() / "Resources";
  // Comes first, as scenes, templates and sprites are all loaded through Assets.
  Assets::Open(resources);
  Font::LoadUsual((resources / "Fonts").string());
  Text::findSprite = [](std::string_view name) { return Ref<Sprite>(Assets::Load<Sprite>(name)); };
  if (options.show.empty()) {
    Scenes::Load(options.scene);
    return true;
  }
  const auto* shown = Find(options.show);
  if (!shown) {
    std::cerr << "There is no template " << options.show << "\n";
    return false;
  }
  if (const auto* backdrop = Assets::Load<Node>("ui/backdrop")) backdrop->Copy();
  // Switches the copy on, whatever state the template is stored in.
  shown->Copy().SetActive(true);
  return true;
}

// Pictures side by side in rows of six, each a quarter as wide and high.
Picture Strip(const std::vector<Picture>& pictures) {
  // Twelve pictures of 1080x1920 become two rows of 270x480 parts, 1620x960 in all. The number of
  // rows is rounded up, so seven pictures take two as well. There must be at least one picture,
  // and the first sets the size for all.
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
          // Averages a block of 4x4 pixels: `at` runs from 0 to 15, its remainder by 4 is the
          // column and its quotient the row, so 6 is column 2 of row 1.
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

// Whether the first screen can be used; says so once.
bool IsReady() {
  // Once true it stays true, even if a later screen isn't ready yet.
  static bool isReady = false;
  if (isReady) return true;
  const auto* screen = World::Find<Vostrel::BaseScreen>();
  if (!screen || !screen->IsReady()) return false;
  std::cout << "The game is ready." << std::endl;
  return isReady = true;
}

// Tells which frames take the main thread too long, and how the game gets to each of its scenes. Time that other
// programs take isn't counted.
class FrameWatch {
 public:
  void Run(double elapsed) {
    const double before = Used();
    RunFrame(elapsed);
    const double took = Used() - before;
    _longest = std::max(_longest, took);
    if (took > kLongestFrame) Say("A frame of " + Milliseconds(took) + " in " + World::SceneName());
    const auto* screen = World::Find<Vostrel::BaseScreen>();
    // Reports a scene once, when its screen is first seen ready; until then its frames only add to
    // the longest.
    if (!screen || !screen->IsReady() || World::SceneName() == _scene) return;
    _scene = World::SceneName();
    const std::chrono::duration<double> since = std::chrono::steady_clock::now() - _start;
    Say(Format("{0} was ready after {1:0.0} s, the longest frame took ", _scene, since.count()) + Milliseconds(_longest));
    // The next scene's figure thus covers only the frames since this report, while its time still
    // counts from the start.
    _longest = 0;
  }

 private:
  static constexpr double kLongestFrame = 0.016;
  // Processor time of the calling thread, which stands still while the thread sleeps or waits.
  static double Used() {
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
  }
  static std::string Milliseconds(double seconds) { return Format("{0:0.0} ms", seconds * 1000); }
  static void Say(const std::string& text) { std::clog << text + "\n"; }

  // Begins with the first frame, as RunWatched makes the watch on its first call.
  const std::chrono::steady_clock::time_point _start = std::chrono::steady_clock::now();
  double _longest = 0;
  std::string _scene;
};

void RunWatched(double elapsed, bool isWatched) {
  static FrameWatch watch;
  if (isWatched) watch.Run(elapsed);
  else RunFrame(elapsed);
}

void OnLowMemory() {
  Vostrel::VSLLogger::Log("!!! Application OnLowMemory !!!!");
  ForgetUnseenPictures();
}

// The same client without a window. Time goes by even steps, but no faster than the server's.
bool RunHeadless(const Options& options) {
  const auto start = std::chrono::steady_clock::now();
  auto taps = options.taps;
  std::vector<Picture> film;
  // The patience is only an upper limit; the end is drawn in once the first screen is ready.
  double end = options.seconds.value_or(options.show.empty() ? kPatience : 1);
  bool wasReady = false;
  for (double time = 0; time <= end; time += kHeadlessStep) {
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
      // Ending early counts as a failure if a picture was wanted, as it hasn't been saved yet.
      if (event.type == SDL_QUIT) return options.shot.empty();
      if (event.type == SDL_APP_LOWMEMORY) OnLowMemory();
    }
    if (options.isLed) HearTaps(taps, time);
    // An act that is due runs inside the predicate and is then dropped, so it runs just once. This
    // comes before the frame, which can already respond to it.
    std::erase_if(taps, [&](const Act& act) {
      if (act.time > time) return false;
      act.act();
      return true;
    });
    if (options.show.empty()) Clock::SetUtcMs(UtcMs());  // a slow machine falls behind the server otherwise
    RunWatched(kHeadlessStep, options.verbose);
    WaitForAside();
    // Counts back from the end: with 12x0.05 and an end at 3 s the first picture is due at 2.45 s
    // and the last at 3 s. It is worked out anew in each frame because the end can move. The half
    // step below picks the frame nearest to that time.
    const double next = end - (options.filmed - 1 - static_cast<double>(film.size())) * options.filmStep;
    if (static_cast<int>(film.size()) < options.filmed && time + kHeadlessStep / 2 >= next) film.push_back(Screen::Read());
    // A template on its own isn't held to real time and has no first screen to wait for.
    if (!options.show.empty()) continue;
    // Keeps game time from running ahead of real time. After a slow frame this moment has already
    // passed, so the loop catches up without sleeping.
    std::this_thread::sleep_until(start + std::chrono::duration<double>(time));
    // Assigns and tests in one, so the end is set only in the frame where the screen gets ready.
    // An end given by --seconds stays as it is.
    if (!wasReady && (wasReady = IsReady()) && !options.seconds) {
      end = time + kSettling;
      // Leaves a second after the last act still to come: ready at 4 s with a tap at 10 s, the run
      // ends at 11 s instead of 6.
      for (const Act& tap : taps) end = std::max(end, tap.time + 1);
    }
  }
  if (!options.seconds && options.show.empty() && !wasReady) std::cerr << "No screen got ready\n";
  if (options.shot.empty()) return true;
  if (film.empty()) {
    if (!Screen::SavePng(options.shot)) return false;
  } else {
    const auto bytes = EncodePng(Strip(film));
    std::ofstream file(options.shot, std::ios::binary);
    // Flushing before the test also catches a failure to write what was still in the buffer, as on
    // a full disk.
    if (!file.write(reinterpret_cast<const char*>(bytes.data()), std::streamsize(bytes.size())).flush()) return false;
  }
  std::cout << "Picture: " << options.shot << "\n";
  return true;
}

// The phone may end a program that is in the background without another word.
void GoAway() {
  // Pausing comes before saving, so that preferences changed on the pause are saved too.
  World::Pause(true);
  Preferences::Save();
  Sound::Pause(true);
}

// Real time went on while the program was away, game time didn't.
void ComeBack() {
  // The clock still has the time set before the last frame, so the difference is the time away. A
  // system clock that was set back gives 0 instead of a negative step.
  const auto away = std::max<std::int64_t>(0, UtcMs() - Clock::UtcMs());
  const float scale = Clock::Scale();
  // With scale 0 the whole absence can pass in one step without moving game time. The old scale is
  // put back afterwards, as it need not be 1.
  Clock::SetScale(0);
  Clock::Advance(static_cast<double>(away) / 1000);
  Clock::SetScale(scale);
  Sound::Pause(false);
  World::Pause(false);
}

void RunInWindow(bool isGame, bool isVerbose) {
  using Seconds = std::chrono::duration<double>;
  const auto begin = std::chrono::steady_clock::now();
  const auto now = [begin] { return Seconds(std::chrono::steady_clock::now() - begin).count(); };
  FramePacer pacer;
  for (double last = 0;;) {
    // A target of 0 or less sets no limit, and the display's own rate holds.
    const double most = Screen::RefreshRate(), rate = FrameRate::target > 0 ? FrameRate::target : most;
    // A little less than the display's own rate would leave out a picture now and then.
    const bool keepsStep = Screen::KeptStep() && rate > most * 0.95;
    std::this_thread::sleep_until(begin + Seconds(pacer.NextStart(now(), std::min(rate, most), keepsStep)));
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
      if (event.type == SDL_QUIT) return;
      if (event.type == SDL_APP_WILLENTERBACKGROUND) GoAway();
      if (event.type == SDL_APP_LOWMEMORY) OnLowMemory();
      if (event.type == SDL_APP_DIDENTERFOREGROUND) ComeBack();
      if (event.type == SDL_WINDOWEVENT) Screen::DrawAnew();
      Input::Take(event);
    }
    Clock::SetUtcMs(UtcMs());
    const double elapsed = now() - last;
    // Moves on by the whole elapsed time, not by the capped step. After a stall of 3 s the game
    // goes on by 0.25 s, and the rest is dropped instead of being made up in later frames.
    last += elapsed;
    RunWatched(std::min(elapsed, kLongestStep), isVerbose);
    // Called for the message it prints; its result isn't needed here.
    if (isGame) IsReady();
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
    // Tells a wrong command line from a run that failed, which gives 1.
    return 2;
  }
  if (options.help) return std::cout << kUsage, 0;
  Screen::Settings screen{.title = "Dravik"};
  if (options.headless) screen = {Screen::Kind::Memory, 1080, 1920, "Dravik"};
  // Parse refuses sizes below 1, so a width other than 0 means that --size was given and both
  // numbers count.
  if (options.width) screen.width = options.width, screen.height = options.height;
  if (!Screen::Open(screen)) return 1;

  // Set before anything is loaded, so that code run by the first scene already finds the right
  // time.
  Clock::SetUtcMs(UtcMs());
  StandIn kits(StandIn::FileScript());
  kits.onDesktop = true;
  if (options.verbose) CrashLog::Use([](std::string_view line) { std::clog << std::string(line) + "\n"; });
  RemoveUnfinishedFiles();
  bool worked = Begin(options);
  if (worked && options.headless) worked = RunHeadless(options);
  else if (worked) RunInWindow(options.show.empty(), options.verbose);
  // Runs after a failed start too. The world is cleared before the assets close, as its nodes may
  // still use them, and the screen closes last.
  World::Quit();
  Preferences::Save();
  World::Clear();
  DropPosted();
  Assets::Close();
  Sound::Close();
  Screen::Close();
  return worked ? 0 : 1;
}
