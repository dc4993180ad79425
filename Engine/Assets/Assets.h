#pragma once

#include <filesystem>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "Engine/Assets/Asset.h"
#include "Engine/Base/Describe.h"
#include "Engine/Loop/Task.h"

namespace Engine {

// Any text that came with the assets, JSON too.
class TextAsset : public Asset {
 public:
  std::string text;
};

// Files of one origin and the assets made of them: the built-in resources, or content that was downloaded. An
// asset's path is its file's without the extension, upper and lower case alike; in a container the file's name
// alone will do. "ui/panel" is the sprite "panel" of the sheet Sprites/ui. Pictures are decoded on other threads.
class Bundle : public Object {
 public:
  // Opens a bundle, which stays open until Close. None, with a report, for bytes that are no bundle or a damaged one.
  static Bundle* Open(std::string name, std::string bytes);
  static Bundle* Open(const std::filesystem::path& file);
  static Bundle* OpenFolder(const std::filesystem::path& folder);

  enum class Objects { Kept, Removed };
  // Closes the bundle. `objects` says whether loaded assets stay for their holders, or every Ref to them tests as none.
  void Close(Objects objects = Objects::Removed);

  std::string name;

  // None when there is no such asset. T is a kind of asset, a class of settings (a described Asset written as
  // JSON), Node for a template, or a component that the template's root carries.
  template <class T>
  T* Load(std::string_view path) {
    return dynamic_cast<T*>(Load(TypeOf<T>(), path));
  }
  Object* Load(const TypeInfo& type, std::string_view path);
  // Ends when the pictures are decoded too, so that all of it appears at once.
  template <class T>
  Task<Ref<T>> LoadAsync(std::string path) {
    const Ref<Object> loaded = co_await LoadAsync(TypeOf<T>(), std::move(path));
    co_return dynamic_cast<T*>(loaded.Get());
  }
  Task<Ref<Object>> LoadAsync(const TypeInfo& type, std::string path);

  // All sprites of a sheet, by name.
  std::vector<Sprite*> SpritesOf(std::string_view sheet);
  // Paths of all assets, but not of the sprites in sheets.
  std::vector<std::string> Names() const;
  // The paths of all files, with their extensions.
  std::vector<std::string> Files() const;

 private:
  friend class Assets;
  struct File {
    std::string path;             // as it was written
    std::filesystem::path place;  // empty: inside the container
    std::size_t offset = 0, size = 0;
  };

  static Bundle* Enter(std::unique_ptr<Bundle> bundle);
  void Add(File file);
  // The file at the path with the first of the extensions that exists.
  const File* Find(std::string_view path, std::span<const std::string> extensions) const;
  std::string Read(const File& file) const;
  Ref<Texture> MakePicture(const File& file) const;

  Ref<Object> Make(const TypeInfo& type, const std::string& path);
  Ref<Object> MakeSettings(const TypeInfo& type, const File& file);
  Ref<Object> MakeSheet(const std::string& path);
  Ref<Object> MakeSprite(const std::string& path);

  std::string _bytes;
  std::vector<File> _files;
  std::unordered_map<std::string, std::size_t> _byPath;  // lower case, with the extension
  std::unordered_map<std::string, Ref<Object>> _loaded;  // by type and path; the assets live as long as these
};

// Makes files of some kinds loadable as T. One line beside the class:
//   const AssetLoader<Font> loader({"ttf", "otf"}, [](std::string bytes) -> Ref<Asset> {...});
// A loader throws when the bytes are damaged.
struct AssetLoaders {
  using Function = Ref<Asset> (*)(std::string bytes);
  struct Entry {
    std::vector<std::string> extensions;
    Function load;
  };
  static std::unordered_map<const TypeInfo*, Entry>& All();
};
template <class T>
struct AssetLoader {
  AssetLoader(std::vector<std::string> extensions, AssetLoaders::Function load) {
    AssetLoaders::All()[&TypeOf<T>()] = {std::move(extensions), load};
  }
};

// The assets that the program was built with.
class Assets {
 public:
  static void Open(const std::filesystem::path& folder);
  static void Close();
  static Bundle& BuiltIn();  // empty until it was opened

  template <class T>
  static T* Load(std::string_view path) {
    return BuiltIn().Load<T>(path);
  }
  template <class T>
  static Task<Ref<T>> LoadAsync(std::string path) {
    return BuiltIn().LoadAsync<T>(std::move(path));
  }
};

}  // namespace Engine
