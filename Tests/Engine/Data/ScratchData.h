/*
 * Gives a test a fresh data folder, and on destruction deletes it and puts the previous one back.
 */
#pragma once

#include "Engine/Data/Folders.h"

// A data folder of the test's own, which goes with it.
class ScratchData {
 public:
  ScratchData() {
    std::string made = (Engine::Folders::Temp() / "dravik-test-XXXXXX").string();
    if (!mkdtemp(made.data())) throw std::runtime_error("No scratch folder");
    _folder = made;
    Engine::Folders::SetData(_folder);
  }
  ~ScratchData() {
    std::error_code none;
    std::filesystem::remove_all(_folder, none);
    Engine::Folders::SetData(_before);
  }
  ScratchData(const ScratchData&) = delete;
  ScratchData& operator=(const ScratchData&) = delete;

  std::filesystem::path operator/(std::string_view name) const { return _folder / name; }

 private:
  // Initialized before the constructor's body runs, so it holds the folder that was set before
  // SetData replaces it.
  std::filesystem::path _before = Engine::Folders::Data(), _folder;
};
