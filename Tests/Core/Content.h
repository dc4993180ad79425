/*
 * Plays the download manager from a scratch folder, where the first part of a file's path is the
 * name of its bundle. The constructor writes the files, opens the built-in resources and makes
 * itself the current manager. Requests are noted, take a set number of frames and open the
 * bundle's folder.
 */
#pragma once

#include "Core/Content/IVSLDownloadManager.h"
#include "Engine/Data/Folders.h"
#include "Tests/Engine/Data/ScratchData.h"

namespace Vostrel {

// Bundles and built-in resources out of files that the test writes, "album/Card.xml" or "Resources/PoolsHolder.xml".
class Content : public Object, public IVSLDownloadManager {
 public:
  explicit Content(const std::map<std::string, std::string>& files) {
    for (const auto& [path, text] : files) Add(path, text);
    std::filesystem::create_directories(_folder / "Resources");
    Assets::Open(_folder / "Resources");
    Current = this;
  }
  ~Content() override {
    // A test may have closed a bundle already or still hold it, so those handed out are kept here
    // to be closed.
    for (const auto& bundle : _bundles) {
      if (bundle) bundle->Close();
    }
    Assets::Close();
  }

  void Add(const std::string& path, const std::string& text) { WriteFile(_folder / path, text); }
  Task<Ref<Bundle>> RequestAssetBundle(std::string name, std::int32_t version) override {
    asked.push_back(name + "+" + std::to_string(version));
    for (int i = 0; i < framesToLoad; ++i) co_await NextFrame();
    // Checked at each request, so a bundle whose files are added later can be found then.
    if (!std::filesystem::exists(_folder / name)) co_return nullptr;
    _bundles.push_back(Bundle::OpenFolder(_folder / name));
    co_return _bundles.back();
  }

  std::filesystem::path Folder() const { return _folder / ""; }
  std::vector<std::string> asked;
  int framesToLoad = 1;

 private:
  ScratchData _folder;
  std::vector<Ref<Bundle>> _bundles;
};

}  // namespace Vostrel
