/*
 * Finds the game's data and package folders, and reads and replaces files so that a crash leaves
 * no half-written one under its real name. Each folder is looked up on first use and kept in a
 * function-local static, which the setters overwrite. WriteFile fills a temporary file beside its
 * target and renames it over the target; RemoveUnfinishedFiles later knows leftovers by the suffix
 * both share.
 */
#include "Engine/Data/Folders.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <fstream>
#include <limits>
#include <system_error>
#include <vector>

#include "Engine/Base/Report.h"

namespace Engine {
namespace {

using std::filesystem::path;

// Has to start with its only dot, because the cleanup compares it with path::extension().
constexpr std::string_view kUnfinished = ".unfinished";

// A variable that is set but empty counts as unset.
const char* Environment(const char* name) {
  const char* value = std::getenv(name);
  return value && *value ? value : nullptr;
}

path FindData() {
  if (const auto* set = Environment("DRAVIK_DATA")) return set;
  if (const auto* set = Environment("XDG_DATA_HOME")) return path(set) / "dravik";
  if (const auto* home = Environment("HOME")) return path(home) / ".local/share/dravik";
  return Folders::Temp() / "dravik";
}

path FindPackage() {
  if (const auto* set = Environment("DRAVIK_PACKAGE")) return set;
  std::error_code none;
  const auto program = std::filesystem::read_symlink("/proc/self/exe", none).parent_path();
  for (const auto& folder : {program, program.parent_path()}) {
    if (std::filesystem::exists(folder / "assets", none)) return folder / "assets";
  }
  return program / "assets";
}

path& DataFolder() {
  static path folder = FindData();
  return folder;
}

path& PackageFolder() {
  static path folder = FindPackage();
  return folder;
}

// Takes the cause from errno, so cleanup before the call has to put errno back.
[[noreturn]] void Fail(const path& file) { throw std::system_error(errno, std::generic_category(), "Can't write " + file.string()); }

// Flushes the directory entry, without which a finished rename may be lost in a power cut. Errors
// are ignored, as the file is already in place.
void Sync(const path& folder) {
  const int handle = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  if (handle < 0) return;
  fsync(handle);
  close(handle);
}

}  // namespace

const path& Folders::Data() { return DataFolder(); }
const path& Folders::Package() { return PackageFolder(); }
void Folders::SetData(path folder) { DataFolder() = std::move(folder); }
void Folders::SetPackage(path folder) { PackageFolder() = std::move(folder); }

std::int64_t Folders::FreeBytes() {
  std::error_code error;
  // space() needs a path that exists.
  std::filesystem::create_directories(Data(), error);
  const auto space = std::filesystem::space(Data(), error);
  return error ? std::numeric_limits<std::int64_t>::max() : static_cast<std::int64_t>(space.available);
}

path JoinBelow(const path& folder, std::string_view name) {
  const path below(name);
  // With an absolute right side, operator/ would drop the folder. Parts are compared whole: "a..b"
  // passes, "a/../b" doesn't.
  const bool leaves = below.is_absolute() || std::ranges::find(below, "..") != below.end();
  if (leaves || name.empty() || name.find('\0') != name.npos) {
    throw std::invalid_argument("\"" + std::string(name) + "\" is no name for a file below a folder");
  }
  return folder / below;
}

std::optional<std::string> ReadFile(const path& file) {
  // Opened at the end so that tellg gives the size. An empty file yields an empty string, not
  // none.
  std::ifstream stream(file, std::ios::binary | std::ios::ate);
  if (!stream || std::filesystem::is_directory(file)) return std::nullopt;
  std::string bytes(static_cast<std::size_t>(stream.tellg()), '\0');
  stream.seekg(0);
  stream.read(bytes.data(), static_cast<std::streamsize>(bytes.size()));
  return stream ? std::optional(std::move(bytes)) : std::nullopt;
}

void WriteFile(const path& file, std::string_view bytes) {
  if (file.has_parent_path()) std::filesystem::create_directories(file.parent_path());
  // Made in the target's folder, because rename is atomic only within one file system.
  std::string made = file.string() + ".XXXXXX" + std::string(kUnfinished);
  const int handle = mkostemps(made.data(), int(kUnfinished.size()), O_CLOEXEC);
  if (handle < 0) Fail(file);

  bool written = true;
  while (written && !bytes.empty()) {
    const auto count = write(handle, bytes.data(), bytes.size());
    // A write may take only some of the bytes, and the next round goes on from there; an
    // interrupted call is repeated.
    if (count > 0) bytes.remove_prefix(count);
    else written = count < 0 && errno == EINTR;
  }
  // The bytes must be on disk before the rename, or a crash could leave the new name with
  // incomplete content.
  written = written && fsync(handle) == 0;
  // close stands first so that the handle is released after a failed write too.
  written = close(handle) == 0 && written;
  if (!written || rename(made.c_str(), file.c_str()) != 0) {
    const int error = errno;
    unlink(made.c_str());
    errno = error;
    Fail(file);
  }
  Sync(file.has_parent_path() ? file.parent_path() : ".");
}

void RemoveUnfinishedFiles() {
  // Recent files are spared: another program may be writing to the same data folder just now.
  const auto old = std::filesystem::file_time_type::clock::now() - std::chrono::minutes(1);
  std::error_code error;
  // Collected first, so that nothing is removed from a folder while it is being walked.
  std::vector<path> left;
  for (std::filesystem::recursive_directory_iterator at(Folders::Data(), error), end; !error && at != end; at.increment(error)) {
    std::error_code gone;
    if (at->path().extension() == kUnfinished && at->last_write_time(gone) < old) left.push_back(at->path());
  }
  for (const auto& file : left) std::filesystem::remove(file, error);
}

// "a.json" becomes "a.json.damaged", replacing a copy kept earlier under that name.
void KeepDamaged(const path& file, std::string_view why) {
  const auto kept = path(file).concat(".damaged");
  std::error_code error;
  std::filesystem::rename(file, kept, error);
  ReportError(file.string() + " is damaged (" + std::string(why) + "); it was kept as " + kept.filename().string());
}

}  // namespace Engine
