/*
 * Opens bundles of files, from bytes in memory or from a folder, and makes assets of them on
 * request. Opening only fills a table of paths. Load looks in _loaded first and otherwise has Make
 * choose by type: sprites and sheets, then registered loaders, then XML templates, then JSON
 * settings. A missing asset comes back as none, while an exception over damaged content is caught
 * and reported by Load. OpenBundles owns the bundles, so a pointer to one holds until its Close.
 */
#include "Engine/Assets/Assets.h"

#include <algorithm>
#include <charconv>
#include <cstdint>
#include <fstream>

#include "Engine/Assets/Template.h"
#include "Engine/Assets/Values.h"
#include "Engine/Data/Checksum.h"
#include "Engine/Render/Font.h"
#include "Engine/Render/SpriteSheet.h"
#include "Engine/Render/Texture.h"
#include "Engine/Scene/Node.h"

namespace Engine {
namespace {

constexpr std::string_view kMagic = "DRVKBNDL";
const std::string kSheets = "Sprites/";

// Changes only A to Z, whatever the locale; the bytes of other UTF-8 letters stay as they are.
std::string Lower(std::string_view text) {
  std::string lower(text);
  std::ranges::transform(lower, lower.begin(), [](char c) { return c >= 'A' && c <= 'Z' ? char(c + 32) : c; });
  return lower;
}

// Without a slash, rfind gives npos, and npos + 1 wraps to 0, so the whole path comes back.
std::string_view LastPart(std::string_view path) { return path.substr(path.rfind('/') + 1); }

std::string_view WithoutExtension(std::string_view path) {
  const auto dot = path.rfind('.');
  // A dot in a folder's name starts no extension: in "a.b/c" the dot is at 1, before the last part
  // at 4, so the path stays whole.
  return dot == std::string_view::npos || dot < path.size() - LastPart(path).size() ? path : path.substr(0, dot);
}

// Only a whole part ".." counts, so "a..b" is still a valid name.
bool LeavesItsFolder(std::string_view path) {
  const auto parts = Split(path, '/');
  return path.starts_with('/') || path.find('\\') != std::string_view::npos || std::ranges::find(parts, "..") != parts.end();
}

std::string ReadWhole(const std::filesystem::path& place) {
  // Opened at its end, so that tellg gives the size to reserve.
  std::ifstream file(place, std::ios::binary | std::ios::ate);
  if (!file) throw std::runtime_error("the file can't be read");
  std::string bytes(std::size_t(file.tellg()), '\0');
  file.seekg(0).read(bytes.data(), std::streamsize(bytes.size()));
  return bytes;
}

const AssetLoader<TextAsset> texts({"txt", "json", "xml"}, [](std::string bytes) -> Ref<Asset> {
  const auto asset = NewAsset<TextAsset>();
  asset->text = std::move(bytes);
  return asset;
});

Picture Decode(const std::string& bytes) {
  auto picture = DecodePicture({reinterpret_cast<const std::uint8_t*>(bytes.data()), bytes.size()});
  if (!picture) throw std::runtime_error("the file holds no picture");
  return std::move(*picture);
}

// Decodes at once. Make comes here only when MakePicture couldn't tell the size from the file's
// head.
const AssetLoader<Texture> pictures({"png", "jpg", "jpeg"}, [](std::string bytes) -> Ref<Asset> { return MakeTexture(Decode(bytes)); });

const AssetLoader<Font> fonts({"ttf", "otf"}, [](std::string bytes) -> Ref<Asset> {
  const auto font = Font::Load(std::move(bytes), "");
  if (!font) throw std::runtime_error("the file holds no font");
  return font;
});

// An asset like the others, so that _loaded keeps it and the file is read once for all its
// sprites.
class Sheet : public Asset {
 public:
  std::map<std::string, Ref<Sprite>> sprites;
};

class SettingsFiller : public ValueFiller {
 public:
  SettingsFiller(Bundle& bundle, std::string path) : ValueFiller(&bundle), _path(std::move(path)) {}

 private:
  void Complain(const std::string& text) override { ReportError(_path + ": " + text); }
  std::string _path;
};

// The vector may move its pointers as it grows, but the bundles themselves stay where they are.
std::vector<std::unique_ptr<Bundle>>& OpenBundles() {
  static std::vector<std::unique_ptr<Bundle>> bundles;
  return bundles;
}

}  // namespace

std::unordered_map<const TypeInfo*, AssetLoaders::Entry>& AssetLoaders::All() {
  // Inside the function, so that it exists as soon as the first AssetLoader registers; the order
  // in which globals of different files are set up isn't fixed.
  static std::unordered_map<const TypeInfo*, Entry> loaders;
  return loaders;
}

// ---- Files

Bundle* Bundle::Enter(std::unique_ptr<Bundle> bundle) { return OpenBundles().emplace_back(std::move(bundle)).get(); }

Bundle* Bundle::Open(std::string name, std::string bytes) {
  try {
    auto bundle = std::make_unique<Bundle>();
    bundle->name = std::move(name);
    const std::string_view all = bytes;
    const auto start = kMagic.size() + 4;
    if (all.size() < start || !all.starts_with(kMagic)) throw std::runtime_error("the bytes are no bundle");
    std::uint32_t length = 0;
    // The lowest byte comes first in the file: the bytes 10 02 00 00 (hex) give 0x210, which is
    // 528.
    for (int i = 3; i >= 0; --i) length = length << 8 | static_cast<std::uint8_t>(all[kMagic.size() + i]);
    if (length > all.size() - start) throw std::runtime_error("the bundle is cut off");

    // The checksum comes first and covers all that follows.
    if (constexpr std::string_view crc = "{\"crc\":\""; all.substr(start).starts_with(crc)) {
      // Eight hexadecimal digits. The sum runs from the quote after them to the end of the bytes,
      // so it covers the index and the content.
      const auto digits = all.substr(start + crc.size(), 8);
      const auto rest = all.substr(start + crc.size() + digits.size());
      std::uint32_t expected = 0;
      std::from_chars(digits.data(), digits.data() + digits.size(), expected, 16);
      if (Crc32(rest) != expected) throw std::runtime_error("the bundle is damaged");
    }
    const Json index = boost::json::parse(all.substr(start, length));
    const auto content = all.size() - start - length;
    for (const auto& [path, place] : index.at("files").as_object()) {
      const auto offset = place.at(0).to_number<std::uint64_t>(), size = place.at(1).to_number<std::uint64_t>();
      // Written as a subtraction, since offset + size could overflow and pass the test.
      if (offset > content || size > content - offset) throw std::runtime_error("the bundle is cut off");
      // The index counts from the start of the content, File from the start of _bytes. With an
      // index of 100 bytes, offset 20 becomes 12 + 100 + 20 = 132.
      bundle->Add({std::string(path), {}, start + length + offset, size});
    }
    // Moved only now, because the views above look into these bytes.
    bundle->_bytes = std::move(bytes);
    return Enter(std::move(bundle));
  } catch (const std::exception& error) {
    ReportError("Bundle not opened: " + std::string(error.what()));
    return nullptr;
  }
}

Bundle* Bundle::Open(const std::filesystem::path& file) {
  try {
    return Open(file.filename().string(), ReadWhole(file));
  } catch (const std::exception& error) {
    ReportError(file.string() + ": " + error.what());
    return nullptr;
  }
}

Bundle* Bundle::OpenFolder(const std::filesystem::path& folder) {
  std::error_code error;
  auto bundle = std::make_unique<Bundle>();
  bundle->name = folder.filename().string();
  std::vector<std::filesystem::path> places;
  for (std::filesystem::recursive_directory_iterator at(folder, error), end; !error && at != end; at.increment(error)) {
    if (at->is_regular_file()) places.push_back(at->path());
  }
  if (error) {
    ReportError(folder.string() + ": " + error.message());
    return nullptr;
  }
  // Directories are listed in no fixed order. Sorting makes the order of _files, and which of two
  // paths that differ only in case wins, the same each time.
  std::ranges::sort(places);
  for (const auto& place : places) bundle->Add({place.lexically_relative(folder).generic_string(), place});
  return Enter(std::move(bundle));
}

// Of two equal paths the later file wins, but a bare name never displaces an entry. "a/x.png" is
// also entered as "x.png" until a file with that very path takes the entry over. The table holds
// indices, as _files moves while it grows.
void Bundle::Add(File file) {
  const auto path = Lower(file.path);
  _byPath.insert_or_assign(path, _files.size());
  // A bundled file is also found by its bare name, unless that is another file's path. Built-in files are always asked for by
  // path.
  if (file.place.empty()) _byPath.emplace(LastPart(path), _files.size());
  _files.push_back(std::move(file));
}

// The order of the extensions is their priority: "icon" with png and jpg finds icon.png first.
// Extensions must be given in lower case, because only the path is lowered here.
const Bundle::File* Bundle::Find(std::string_view path, std::span<const std::string> extensions) const {
  for (const auto& extension : extensions) {
    const auto found = _byPath.find(Lower(path) + "." + extension);
    if (found != _byPath.end()) return &_files[found->second];
  }
  return nullptr;
}

std::string Bundle::Read(const File& file) const {
  return file.place.empty() ? _bytes.substr(file.offset, file.size) : ReadWhole(file.place);
}

// The texture of a picture file; none when the file's header doesn't give the size.
Ref<Texture> Bundle::MakePicture(const File& file) const {
  // Only the first 2048 bytes are looked at, which spares reading a whole file for its size.
  std::string head(2048, '\0');
  if (file.place.empty()) head = _bytes.substr(file.offset, std::min(file.size, head.size()));
  else std::ifstream(file.place, std::ios::binary).read(head.data(), std::streamsize(head.size()));
  const auto size = ReadSize(head);
  if (!size) return nullptr;
  if (!file.place.empty()) {
    return MakeTextureOfFile(*size, file.path, FileOrigin::BuiltIn, [place = file.place] { return ReadWhole(place); });
  }
  // A copy that the function shares, so that decoding depends neither on the bundle nor on its
  // _bytes, which Close destroys.
  const auto bytes = std::make_shared<std::string>(Read(file));
  return MakeTextureOfFile(*size, file.path, FileOrigin::Downloaded, [bytes] { return *bytes; });
}

// _loaded is emptied first, so that nothing being removed can be found there. The sprites of a
// sheet are retired one by one, since they may have no entry of their own.
void Bundle::Close(Objects objects) {
  const auto loaded = std::exchange(_loaded, {});
  if (objects == Objects::Removed) {
    for (const auto& [key, object] : loaded) {
      if (auto* sheet = dynamic_cast<Sheet*>(object.Get())) {
        for (const auto& [name, sprite] : sheet->sprites) {
          if (sprite) sprite->Retire();
        }
      }
      if (auto* node = dynamic_cast<Node*>(object.Get())) DestroyNow(node);
      else if (object) object->Retire();
    }
  }
  // Destroys this bundle, so it has to be the last step and no member may be used after it.
  std::erase_if(OpenBundles(), [this](const auto& one) { return one.get() == this; });
}

// ---- Assets

Object* Bundle::Load(const TypeInfo& type, std::string_view path) {
  if (path.empty()) return nullptr;
  if (LeavesItsFolder(path)) {
    ReportError("Assets are named from their own folder, not \"" + std::string(path) + "\"");
    return nullptr;
  }
  // The type belongs to the key because one path can be loaded as several, for example a picture
  // as Texture and as Sprite.
  const auto key = type.fullName + " " + Lower(path);
  // An entry whose object is gone tests as none and is made anew.
  if (const auto found = _loaded.find(key); found != _loaded.end() && found->second) return found->second.Get();
  try {
    const auto made = Make(type, std::string(path));
    if (!made) return nullptr;
    if (auto* asset = dynamic_cast<Asset*>(made.Get()); asset && asset->name.empty()) asset->name = LastPart(path);
    // Looked up again, because Make may have called Load itself and added entries. A failed load
    // leaves no entry, so the next call tries again.
    _loaded[key] = made;
    return made.Get();
  } catch (const std::exception& error) {
    ReportError(std::string(path) + ": " + error.what());
    return nullptr;
  }
}

Task<Ref<Object>> Bundle::LoadAsync(const TypeInfo& type, std::string path) {
  // The bundle may be closed during a wait. The Ref then tests as none, and no member may be
  // touched.
  const Ref<Bundle> self = this;
  co_await NextFrame();
  if (!self) co_return nullptr;
  const Ref<Object> loaded = Load(type, path);
  // Pictures that were let go come back with the rest. Built-in ones are only let go for want of memory.
  if (self.Get() != &Assets::BuiltIn()) {
    for (const auto& [key, object] : _loaded) {
      if (auto* texture = dynamic_cast<Texture*>(object.Get())) Recall(*texture);
    }
  }
  while (TexturesAreComing()) co_await NextFrame();
  co_return loaded;
}

Ref<Object> Bundle::Make(const TypeInfo& type, const std::string& path) {
  static const std::string kTemplate[] = {"xml"}, kSettings[] = {"json"};
  if (&type == &TypeOf<Sprite>()) return MakeSprite(path);
  if (&type == &TypeOf<Sheet>()) return MakeSheet(path);
  if (const auto loader = AssetLoaders::All().find(&type); loader != AssetLoaders::All().end()) {
    const auto* file = Find(path, loader->second.extensions);
    if (!file) return nullptr;
    if (&type == &TypeOf<Texture>()) {
      // The size is known at once and the pixels follow later; without a size the loader below
      // does everything now.
      if (const auto picture = MakePicture(*file)) return picture;
    }
    return loader->second.load(Read(*file));
  }
  if (Find(path, kTemplate)) {
    if (&type == &TypeOf<Node>()) return LoadTemplate(*this, path);
    // Goes through Load, so that the component belongs to the same tree that a Load of the Node
    // returns. If the root carries no fitting component, the search goes on to JSON settings.
    const auto* root = Load<Node>(path);
    if (!root) return nullptr;
    for (const auto& component : root->Components()) {
      if (type.cast && type.cast(component.get())) return component.get();
    }
  }
  const auto* file = Find(path, kSettings);
  return file ? MakeSettings(type, *file) : nullptr;
}

// {"type": "..."} names the class where it is derived from the one asked for.
Ref<Object> Bundle::MakeSettings(const TypeInfo& type, const File& file) {
  auto json = boost::json::parse(Read(file)).as_object();
  const auto* made = &type;
  // "type" is only taken out when it names a fitting class. Otherwise it stays and is filled in
  // like any other field.
  if (const auto* named = json.if_contains("type"); named && named->is_string()) {
    if (const auto* known = FindType(std::string_view(named->get_string())); known && known->Is(type)) {
      made = known;
      json.erase("type");
    }
  }
  if (!made->createObject) return nullptr;
  const Ref<Object> object = made->createObject();
  auto* asset = dynamic_cast<Asset*>(object.Get());
  if (!asset) {
    // EndWithLastRef was not called for this object, so no Ref will destroy it and it is deleted
    // here.
    std::unique_ptr<Object> unused(object.Get());
    return nullptr;
  }
  asset->EndWithLastRef();
  asset->name = WithoutExtension(LastPart(file.path));
  SettingsFiller(*this, file.path).FillFields(*made, dynamic_cast<void*>(asset), json);
  return object;
}

Ref<Object> Bundle::MakeSheet(const std::string& path) {
  static const std::string kSheet[] = {"json"};
  const auto* file = Find(path, kSheet);
  if (!file) return nullptr;
  // Pages lie beside their sheet: for "Sprites/ui" the folder is "Sprites/", and the page "ui.png"
  // is loaded as "Sprites/ui". Load lets sheets share a page.
  const auto folder = path.substr(0, path.rfind('/') + 1);
  const auto sheet = NewAsset<Sheet>();
  sheet->sprites = LoadSpriteSheet(Read(*file), [&](const std::string& page) {
    const Ref<Texture> texture = Load<Texture>(folder + std::string(WithoutExtension(page)));
    if (!texture) ReportError(file->path + ": the page " + page + " is missing");
    return texture;
  });
  return sheet;
}

// "ui/panel" first means the sprite "panel" of Sprites/ui. If there is no such sheet or sprite,
// the path is taken for a picture, which becomes one sprite as a whole.
Ref<Object> Bundle::MakeSprite(const std::string& path) {
  if (const auto slash = path.rfind('/'); slash != std::string::npos) {
    if (const auto* sheet = Load<Sheet>(kSheets + path.substr(0, slash))) {
      const auto found = sheet->sprites.find(path.substr(slash + 1));
      if (found != sheet->sprites.end()) return found->second;
    }
  }
  auto* texture = Load<Texture>(path);
  return texture ? Ref<Object>(Engine::MakeSprite(*texture)) : nullptr;
}

std::vector<Sprite*> Bundle::SpritesOf(std::string_view sheet) {
  std::vector<Sprite*> sprites;
  if (const auto* found = Load<Sheet>(kSheets + std::string(sheet))) {
    for (const auto& [name, sprite] : found->sprites) sprites.push_back(sprite.Get());
  }
  return sprites;
}

std::vector<std::string> Bundle::Files() const {
  std::vector<std::string> files;
  for (const auto& file : _files) files.push_back(file.path);
  return files;
}

std::vector<std::string> Bundle::Names() const {
  std::vector<std::string> names;
  for (const auto& file : _files) names.emplace_back(WithoutExtension(file.path));
  // unique only drops equal neighbours, hence the sorting: "a.png" and "a.json" give "a" once.
  std::ranges::sort(names);
  names.erase(std::ranges::unique(names).begin(), names.end());
  return names;
}

// ---- Built-in

namespace {
// Only refers to the bundle; OpenBundles owns it.
Ref<Bundle>& BuiltInBundle() {
  static Ref<Bundle> bundle;
  return bundle;
}
}  // namespace

void Assets::Open(const std::filesystem::path& folder) {
  Close();
  BuiltInBundle() = Bundle::OpenFolder(folder);
}

void Assets::Close() {
  // Taken out before it closes, so that BuiltIn can't hand out a bundle that is going.
  if (const auto bundle = std::exchange(BuiltInBundle(), nullptr)) bundle->Close();
}

Bundle& Assets::BuiltIn() {
  // Also the case after a failed Open: callers get an empty bundle, in which nothing is found.
  if (!BuiltInBundle()) BuiltInBundle() = Bundle::Enter(std::make_unique<Bundle>());
  return *BuiltInBundle();
}

}  // namespace Engine
