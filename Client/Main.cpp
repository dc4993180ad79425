/*
 * Starts the game, plays it in a window or headless, and takes it down in a fixed order. The
 * command line is read before the screen opens, and Begin then opens the assets and loads a scene
 * or one template. After play the world quits, preferences are saved, and remaining work is
 * awaited before assets, sound and screen close. The process then ends, or is replaced by a new
 * one if a restart was asked for.
 */
#include <unistd.h>

#include <malloc.h>

#include <cstdlib>
#include <iostream>

#include "App/AppManager.h"
#include "Client/Play.h"
#include "Engine/Assets/Assets.h"
#include "Engine/Assets/Scenes.h"
#include "Engine/Data/Folders.h"
#include "Engine/Data/Preferences.h"
#include "Engine/Data/Settings.h"
#include "Engine/Kits/CrashLog.h"
#include "Engine/Kits/StandIn.h"
#include "Engine/Loop/Aside.h"
#include "Engine/Loop/Clock.h"
#include "Engine/Loop/MainThread.h"
#include "Engine/Render/Font.h"
#include "Engine/Render/Screen.h"
#include "Engine/Scene/Node.h"
#include "Engine/Sound/Sound.h"
#include "Engine/UI/Text.h"

namespace {

using namespace Engine;
using Client::Options;

// A template of the resources, or "bundle/asset" of the bundles that are packed beside them.
const Node* Find(const std::string& path) {
  const auto slash = path.find('/');
  const auto file = Folders::Package() / "Bundles/AssetBundles/Android" / (path.substr(0, slash) + "+1");
  // "lobby/Card" is sought in the bundle file "lobby+1". Without such a file the whole path names
  // a resource, which is how "ui/stage" can be shown, too.
  if (slash == path.npos || !std::filesystem::exists(file)) return Assets::Load<Node>(path);
  auto* bundle = Bundle::Open(file);
  return bundle ? bundle->Load<Node>(path.substr(slash + 1)) : nullptr;
}

bool Begin(const Options& options) {
  const auto resources = Folders::Package() / "Resources";
  if (!std::filesystem::exists(resources)) {
    std::cerr << "The game's assets are missing: there is no " << resources.string() << "\n";
    return false;
  }
  Assets::Open(resources);
  Font::LoadUsual((resources / "Fonts").string());
  Text::findSprite = [](std::string_view name) { return Ref<Sprite>(Assets::Load<Sprite>(name)); };
  const auto inset = [](const std::string& side) { return Settings::Get<float>("safeArea." + side); };
  Screen::SetSafeInsets({inset("left"), inset("top"), inset("right"), inset("bottom")});
  if (options.show.empty()) {
    Sound::Prepare();
    Scenes::Load(options.scene);
    return true;
  }
  const auto* shown = Find(options.show);
  if (!shown) {
    std::cerr << "There is no template " << options.show << "\n";
    return false;
  }
  // The template is copied into a copy of the stage and switched on, in case it was saved
  // inactive.
  shown->Copy(&Assets::Load<Node>("ui/stage")->Copy()).SetActive(true);
  return true;
}

// Replaces this process, and returns only if that fails. Taps of the command line have been played and aren't repeated.
void StartAnew(std::span<char*> words) {
  std::vector<char*> again;
  for (std::size_t i = 0; i < words.size(); ++i) {
    // ParseOptions has already refused a --taps without a value. "--taps -" is kept, as standard
    // input stays open across execv.
    if (words[i] == std::string_view("--taps") && words[i + 1] != std::string_view("-")) ++i;
    else again.push_back(words[i]);
  }
  again.push_back(nullptr);
  std::error_code unknown;
  // The link gives the program's full path however words[0] names it. If it can't be read the path
  // is empty, execv fails, and the message follows.
  execv(std::filesystem::read_symlink("/proc/self/exe", unknown).c_str(), again.data());
  std::cerr << "The game could not be started anew\n";
}

}  // namespace

int main(int count, char** words) {
  // Blocks of 1 MiB or more get a mapping of their own, which free gives back at once. Setting the
  // threshold also stops glibc from raising it by itself.
  mallopt(M_MMAP_THRESHOLD, 1 << 20);  // the memory of a forgotten picture goes back to the system
  Options options;
  try {
    // Takes the settings from the same words; ParseOptions passes over those that hold a "=".
    Settings::Take({words, std::size_t(count)});
    options = Client::ParseOptions(count, words);
  } catch (const std::exception& error) {
    std::cerr << error.what() << "\n" << Client::kUsage;
    return 2;
  }
  if (options.help) return std::cout << Client::kUsage, 0;
  Screen::Settings screen{.title = "Dravik"};
  if (options.headless) screen = {Screen::Kind::Memory, 1080, 1920, "Dravik"};
  if (options.width) screen.width = options.width, screen.height = options.height;
  if (!Screen::Open(screen)) return 1;

  Clock::SetUtcMs(Client::UtcMs());
  StandIn kits(StandIn::FileScript());
  kits.onDesktop = true;
  bool restarts = false;
  kits.AnswerWith("phone.restart", [&restarts](const JsonObject&) {
    // Only quits here. The new process starts at the end of main, after preferences are saved and
    // everything is closed.
    Vostrel::AppManager::Quit();
    return restarts = true;
  });
  if (options.verbose) CrashLog::Use([](std::string_view line) { std::clog << std::string(line) + "\n"; });
  RemoveUnfinishedFiles();
  bool worked = Begin(options);
  if (worked && options.headless) worked = Client::PlayHeadless(options);
  else if (worked) Client::PlayInWindow(options);
  World::Quit();
  // Comes after World::Quit, so that preferences set while quitting are saved as well.
  Preferences::Save();
  World::Clear();
  // Work that is set aside may still post calls or use assets, so it is awaited before the posted
  // calls are dropped and the assets close.
  WaitForAside();
  DropPosted();
  Assets::Close();
  Sound::Close();
  Screen::Close();
  // Neither execv nor _Exit flushes the streams, so buffered output would be lost.
  std::cout.flush();
  // StartAnew comes back only if it failed, which is why a restart ends with status 1 below.
  if (restarts) StartAnew({words, std::size_t(count)});
  // Threads of the graphics driver and of libraries may still run, and would find destroyed statics.
  std::_Exit(worked && !restarts ? 0 : 1);
}
