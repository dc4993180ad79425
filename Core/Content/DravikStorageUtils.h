#pragma once

#include <filesystem>

#include "Core/Base/Vostrel.h"
#include "Engine/Assets/Asset.h"
#include "Engine/Data/Folders.h"
#include "Engine/Loop/Task.h"

// Downloads, and the pictures and small files that are kept on the device. Names of files often come from the server:
// one that would leave its folder is refused.
namespace Vostrel {

namespace DravikStorageUtils {

// Downloads a file, trying three times; then the task fails with the last failure. At most five downloads run at once.
Task<std::string> DownloadFile(std::string url);

Ref<Sprite> CreateSpriteFromTexture(Ref<Texture> texture);
// Makes a sprite of a picture file's bytes, decoded aside; none when they are no picture.
Task<Ref<Sprite>> CreateAndLoadSprite(std::string bytes);

// Writes a file. False, with a report, when it could not be written or would leave too little space.
bool SaveBytesToLocalStorage(std::string_view bytes, std::string_view path, std::string_view fileName,
                             const std::filesystem::path& root = Folders::Data());
inline bool SaveBytesToLocalStorage(std::string_view bytes, std::string_view fileName) {
  return SaveBytesToLocalStorage(bytes, "default", fileName);
}
std::optional<std::string> LoadBytesFromLocalStorage(std::string_view path, std::string_view fileName,
                                                     const std::filesystem::path& root = Folders::Data());
inline std::optional<std::string> LoadBytesFromLocalStorage(std::string_view fileName) {
  return LoadBytesFromLocalStorage("default", fileName);
}
// Loads a stored picture. A file that is no picture is deleted, so that it is fetched again.
Task<Ref<Sprite>> LoadSpriteFromLocalStorage(std::string path, std::string fileName, std::filesystem::path root);
// Deletes the files that were written more than a day ago, also in folders below.
void ClearDirectory(const std::filesystem::path& folder);

// These fetch a picture from the content store. The first one keeps the file, and gives none on any failure.
Task<Ref<Sprite>> FetchSpriteAndSave(std::filesystem::path root, std::string path, std::string file);
Task<> FetchSpriteFromStorage(std::string path, std::string file, std::function<void(Ref<Sprite>)> done);

}  // namespace DravikStorageUtils

namespace VSLGeneralUtils {

using DravikStorageUtils::ClearDirectory;
using DravikStorageUtils::CreateSpriteFromTexture;
using DravikStorageUtils::LoadBytesFromLocalStorage;
using DravikStorageUtils::LoadSpriteFromLocalStorage;

}  // namespace VSLGeneralUtils

}  // namespace Vostrel
