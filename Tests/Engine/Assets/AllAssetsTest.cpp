/*
 * Loads the files of the built-in bundle, and of the packed bundles where there are some, and
 * expects that nothing was reported on the way. PartsOf runs first over all bundles, because a
 * template in one can be used from another; the main loop then skips those names and hands the
 * rest to LoadFile, which picks the type by extension and content. Reports and failed loads are
 * gathered in one string, which has to be empty at the end.
 */
#include <set>

#include "Engine/Animation/Animations.h"
#include "Engine/Assets/Assets.h"
#include "Engine/Assets/Markup.h"
#include "Engine/Data/Serializer.h"
#include "Engine/Render/Font.h"
#include "Engine/Sound/Sound.h"
#include "Tests/Engine/World.h"

namespace {

using namespace Engine;

// Loads whatever a file holds; false when nothing can be made of it.
bool LoadFile(Bundle& bundle, const std::string& file) {
  // Load takes names without an extension, so "ui/card.xml" is split into "ui/card" and "xml".
  const auto dot = file.rfind('.');
  const auto path = file.substr(0, dot), kind = file.substr(dot + 1);
  if (kind == "png" || kind == "jpg") return bundle.Load<Texture>(path);
  if (kind == "ttf") return bundle.Load<Font>(path);
  if (kind == "wav" || kind == "ogg") return bundle.Load<SoundClip>(path);
  if (kind == "json") {
    const Json json = ParseJson(bundle.Load<TextAsset>(path)->text);
    // Settings that name their class are read as such.
    const auto* type = json.is_object() ? json.get_object().if_contains("type") : nullptr;
    // JSON without a known type passes once it is parsed; otherwise the result of loading it as
    // that type decides.
    const auto* known = type && type->is_string() ? FindType(std::string_view(type->get_string())) : nullptr;
    return !known || !known->createObject || bundle.Load(*known, path);
  }
  if (kind != "xml") return true;
  const auto* markup = bundle.Load<Markup>(path);
  if (!markup) return false;
  const std::string_view root = markup->document.document_element().name();
  if (root == "animator") return bundle.Load<Animations>(path);
  if (root == "theme") return true;  // every template reads it
  const auto* node = bundle.Load<Node>(path);
  // The copy is destroyed at once; it is made so that whatever copying reports is caught as well.
  if (node) DestroyNow(&node->Copy());
  return node;
}

// The templates that others include. They are only loaded within those, where their events have a target.
std::set<std::string> PartsOf(const std::vector<Bundle*>& bundles) {
  std::set<std::string> parts;
  // The search is plain text, so template has to be the first attribute and stand in double
  // quotes.
  const std::string mark = "<use template=\"";
  for (Bundle* bundle : bundles) {
    for (const auto& file : bundle ? bundle->Files() : std::vector<std::string>()) {
      if (!file.ends_with(".xml")) continue;
      const auto text = bundle->Load<TextAsset>(file.substr(0, file.size() - 4))->text;
      for (auto at = text.find(mark); at != text.npos; at = text.find(mark, at + 1)) {
        const auto begin = at + mark.size();
        parts.insert(text.substr(begin, text.find('"', begin) - begin));
      }
    }
  }
  return parts;
}

// Guards the content: unknown attributes, references without a target, missing pictures and fonts are all reported.
TEST_F(WorldTest, EverythingInAssetsLoadsWithoutAReport) {
  std::string reports;
  const auto add = [&](std::string_view line) { (reports += line) += "\n"; };
  SetReportSink(
      {[&](std::string_view line, const auto&) { add(line); }, [&](const std::exception& error, const auto&) { add(error.what()); }});
  const std::filesystem::path assets = std::filesystem::path(SOURCE_DIR) / "build/assets";
  Assets::Open(assets / "Resources");

  std::vector<Bundle*> bundles{&Assets::BuiltIn()};
  const auto packed = assets / "Bundles/AssetBundles/Android";
  if (std::filesystem::exists(packed)) {
    for (const auto& file : std::filesystem::directory_iterator(packed)) bundles.push_back(Bundle::Open(file.path()));
  }
  const auto parts = PartsOf(bundles);
  std::size_t count = 0;
  for (Bundle* bundle : bundles) {
    if (!bundle) continue;
    for (const auto& file : bundle->Files()) {
      ++count;
      if (file.ends_with(".xml") && parts.contains(file.substr(0, file.size() - 4))) continue;
      // Stays false when an exception leaves LoadFile, so that this counts as a failed load.
      bool loaded = false;
      Guarded([&] { loaded = LoadFile(*bundle, file); });
      if (!loaded) add(bundle->name + ": " + file + " can't be loaded");
    }
  }
  for (Bundle* bundle : bundles) {
    if (bundle && bundle != &Assets::BuiltIn()) bundle->Close();
  }
  Assets::Close();
  SetReportSink({});
  EXPECT_EQ(reports, "");
  // An empty folder would report nothing either, so at least 21 files must have been seen. Skipped
  // parts count too.
  EXPECT_GT(count, 20u) << "node Tools/pack_assets.mjs Assets build/assets";
}

}  // namespace
