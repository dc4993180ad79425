/*
 * Turns the command line into Options, and the text of taps into acts with a time. ParseOptions
 * goes through the words once and gives the value of --taps to ParseTaps, which cuts it into
 * entries of the form "what@seconds". AddAct makes one act of an entry, or ten of a swipe. Input
 * that can't be read ends in a std::invalid_argument whose text names the trouble. ParseTaps also
 * serves the lines that are heard during play.
 */
#include "Client/Options.h"

#include "Client/Play.h"
#include "Engine/Data/Format.h"
#include "Engine/Input/Input.h"
#include "Engine/Loop/Clock.h"
#include "Engine/Render/Screen.h"

namespace Client {

using namespace Engine;

const std::string_view kUsage = R"(dravik [--scene Boot] [--show <template>] [--size 1080x1920]
       --servers.DEV.port=3007 ...      any setting of Settings/build.json
       --headless [--seconds 3] [--taps "540,960@1.5 ..."] [--shot out.png]
                                        a tap; also "540,1500>540,600@2" a swipe, "text:Ann@3" typing, "back@4" the
                                        back key, "shot:a.png@5" a picture on the way, and "away@6 return@20" a
                                        stay in the background
       --taps -                         reads them, a line at a time; their seconds count from when they come
       --film 12x0.05                   the shot shows the last moments: 12 small pictures, one every 0.05 seconds
       --verbose                        prints all that is logged, and frames that take too long
Without --seconds it ends once the first screen can be used.
)";

namespace {

constexpr int kSwipeFrames = 8;
constexpr double kSwipeStep = 1.0 / 60;

// Turns ParseNumber's empty result into an exception, so callers can use the number without a
// check.
template <class N>
N Number(std::string_view text) {
  const auto number = ParseNumber<N>(text);
  if (!number) throw std::invalid_argument("\"" + std::string(text) + "\" is no number");
  return *number;
}

// Cuts at the first place found: "540,960" gives "540" and "960". Both are views into the text,
// which must outlive them.
std::pair<std::string_view, std::string_view> Cut(std::string_view text, char at) {
  const auto place = text.find(at);
  if (place == std::string_view::npos) throw std::invalid_argument("\"" + std::string(text) + "\" lacks a " + at);
  return {text.substr(0, place), text.substr(place + 1)};
}

Vector2 ParsePlace(std::string_view text) {
  const auto [x, y] = Cut(text, ',');
  return {Number<float>(x), Number<float>(y)};
}

// Pixels become shares of the screen: 540,960 on 1080x1920 is 0.5 and 0.5. Acts call this when
// they run, as the command line is parsed before the screen is open.
Vector2 WorldAt(Vector2 place) {
  const Vector2 pixels = Screen::PixelSize();
  return Screen::ToWorld({place.x / pixels.x, place.y / pixels.y});
}

void AddAct(std::vector<Act>& acts, std::string_view what, double time) {
  if (what == "back") return acts.push_back({time, &Input::Back});
  if (what == "away") return acts.push_back({time, &GoAway});
  if (what == "return") return acts.push_back({time, &ComeBack});
  const auto colon = what.find(':');
  // A string of its own, because what is a view into text that may be gone when the act runs.
  const std::string rest(colon == what.npos ? "" : what.substr(colon + 1));
  if (what.starts_with("text:")) return acts.push_back({time, [rest] { Input::Type(rest); }});
  if (what.starts_with("shot:")) return acts.push_back({time, [rest] { Screen::SavePng(rest); }});
  const auto arrow = what.find('>');
  const auto from = ParsePlace(what.substr(0, arrow));
  // Without an arrow the substr above took all of what, so from is the place of the tap.
  if (arrow == what.npos) return acts.push_back({time, [from] { Input::Tap(WorldAt(from)); }});
  const auto to = ParsePlace(what.substr(arrow + 1));
  acts.push_back({time, [from] { Input::Press(WorldAt(from)); }});
  for (int i = 1; i <= kSwipeFrames; ++i) {
    // From 1500 to 600 each drag goes 112.5 further: the first is at 1387.5, the eighth at 600
    // exactly.
    const auto place = from + (to - from) * (float(i) / kSwipeFrames);
    // time itself moves on: a swipe at 2 drags from 2.017 to 2.133 and lets go at 2.15.
    acts.push_back({time += kSwipeStep, [place] { Input::Drag(WorldAt(place)); }});
  }
  acts.push_back({time + kSwipeStep, [] { Input::Release(); }});
}

}  // namespace

std::vector<Act> ParseTaps(std::string_view text) {
  std::vector<Act> taps;
  // Trimming in each round lets several spaces stand between entries; a blank text gives no acts.
  while (!(text = Trimmed(text)).empty()) {
    // An entry ends at the next space, so typed text can't hold one. For the last entry find gives
    // npos, and the size is taken instead.
    const auto end = std::min(text.find(' '), text.size());
    const auto [what, time] = Cut(text.substr(0, end), '@');
    AddAct(taps, what, Number<double>(time));
    text.remove_prefix(end);
  }
  return taps;
}

Options ParseOptions(int count, char** words) {
  Options options;
  for (int i = 1; i < count; ++i) {
    const std::string_view word = words[i];
    const auto next = [&]() -> std::string {
      // Moving i on also keeps the loop from taking the value for an option.
      if (++i == count) throw std::invalid_argument(std::string(word) + " lacks its value");
      return words[i];
    };
    // Main has given these to Settings::Take. Options of this function need their value as a word
    // of its own: "--seconds=3" would be passed over here.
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
      // With "-" the list stays empty for now, and PlayHeadless fills it from standard input.
      options.areTapsHeard = taps == "-";
      if (!options.areTapsHeard) options.taps = ParseTaps(taps);
    } else if (word == "--film") {
      // Kept in a variable because Cut returns views into it, which would dangle if next() were
      // passed directly. "12x0.05" gives 12 pictures, 0.05 seconds apart.
      const auto film = next();
      const auto [count, step] = Cut(film, 'x');
      options.filmed = Number<int>(count);
      options.filmStep = Number<double>(step);
    } else if (word == "--size") {
      const auto size = next();
      const auto [width, height] = Cut(size, 'x');
      options.width = Number<int>(width);
      options.height = Number<int>(height);
      // Main takes a width of 0 to mean that no size was given, so a 0 from the command line is
      // refused here.
      if (options.width < 1 || options.height < 1) throw std::invalid_argument("--size is too small");
    } else throw std::invalid_argument("unknown: " + std::string(word));
  }
  // The final picture is saved by PlayHeadless, so --shot alone is enough to ask for it.
  if (!options.shot.empty()) options.headless = true;
  return options;
}

}  // namespace Client
