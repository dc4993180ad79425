#pragma once

#include <cstdint>
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace Engine {

// Where files are. Any thread may ask; only main and tests set them.
class Folders {
 public:
  // What the game keeps between runs: DRAVIK_DATA, else the user's own data folder.
  static const std::filesystem::path& Data();
  // What came with the game: DRAVIK_PACKAGE, else "assets" beside the program or above it.
  static const std::filesystem::path& Package();
  static std::filesystem::path Temp() { return std::filesystem::temp_directory_path(); }

  static void SetData(std::filesystem::path folder);
  static void SetPackage(std::filesystem::path folder);

  // Free space for the data folder; the maximum when it is unknown, so that nothing is refused for lack of space.
  static std::int64_t FreeBytes();
};

// The file of that name below a folder. A name that would leave it, such as "/etc/x" or "../x", is a
// std::invalid_argument: names often come from the server.
std::filesystem::path JoinBelow(const std::filesystem::path& folder, std::string_view name);

// A file's bytes; none when there is no such file or it can't be read.
std::optional<std::string> ReadFile(const std::filesystem::path& file);

// Makes missing folders and replaces the file as a whole: after a crash there is the old one or the new one. A failure
// is a std::system_error and leaves the old one. No other user of the device may read it.
void WriteFile(const std::filesystem::path& file, std::string_view bytes);

// Removes what a crash left of half-written files, in all of the data folder. For the start of the program.
void RemoveUnfinishedFiles();

// Renames a file that can't be understood, so that its content isn't lost, and reports it.
void KeepDamaged(const std::filesystem::path& file, std::string_view why);

}  // namespace Engine
