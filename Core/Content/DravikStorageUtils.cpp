/*
 * Moves file bytes between the web, the content store and the device's disk, and turns picture
 * bytes into sprites. Pictures read from the store or the disk pass through one decoding step,
 * which gives null for bytes it can't use, so callers must expect a null sprite. Web downloads
 * stand apart: they return raw bytes and share a count of free slots, a plain int without a lock,
 * so they must all run on one thread.
 */
#include "Core/Content/DravikStorageUtils.h"

#include "Core/Base/DRKException.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Content/IVSLContentStore.h"
#include "Engine/Data/Format.h"
#include "Engine/Loop/Aside.h"
#include "Engine/Net/Http.h"
#include "Engine/Render/Texture.h"

namespace Vostrel {
namespace {

constexpr int MAX_RETRIES = 3;
constexpr std::chrono::seconds TIMEOUT(120);
// The content server's pictures are drawn for screens three times as fine as the design.
constexpr float kPixelsPerUnit = 3;

int freeDownloads = 5;
// Takes a slot for as long as it lives, so that a return, an exception or a dropped task gives it
// back. A copy would give back a slot it never took, hence the deleted copy constructor.
struct DownloadSlot {
  DownloadSlot() { --freeDownloads; }
  ~DownloadSlot() { ++freeDownloads; }
  DownloadSlot(const DownloadSlot&) = delete;
};

// Marks a request that failed without an HTTP answer, as opposed to one answered with an error
// status. It derives from std::runtime_error, so its catch must stand before the one for
// std::exception.
struct NoAnswer : std::runtime_error {
  using std::runtime_error::runtime_error;
};

Task<std::string> BodyOf(std::string url) {
  const HttpAnswer answer =
      co_await Http::Get(url).Header("Accept", "*/*").Timeout(TIMEOUT).ConnectTimeout(TIMEOUT).MaxBytes(64 << 20).Retries(3).Answer();
  if (answer.failure) throw NoAnswer(answer.failure->message);
  if (!answer.IsSuccess()) throw std::runtime_error(answer.Problem());
  co_return answer.body;
}

// Not a coroutine: without a store it throws during the call, before there is a task. The
// references are needed only for the call, as GetBytesTask takes its strings by value.
Task<std::string> BytesFromStore(const std::string& path, const std::string& file) {
  if (!IVSLContentStore::Current) throw std::runtime_error("There is no content store");
  return IVSLContentStore::Current->GetBytesTask(path, file);
}

// A picture of 8 x 8 stands for one that could not be read.
bool IsPlaceholder(const Picture& picture) { return picture.width == 8 && picture.height == 8; }

}  // namespace

Task<std::string> DravikStorageUtils::DownloadFile(std::string url) {
  co_await Until([] { return freeDownloads > 0; });
  // Taken right after the wait, with nothing awaited between, or two downloads could claim the
  // same slot. It is held through all attempts and the pauses between them.
  const DownloadSlot slot;
  for (int attempt = 1;; ++attempt) {
    // Kept outside the handlers because a coroutine can't await inside a catch block, and the
    // pause before the next attempt comes after them.
    std::exception_ptr failure;
    VSLLogger::Log(Format("Attempt {0} - Start downloading {1}", attempt, url));
    try {
      auto bytes = co_await BodyOf(url);
      VSLLogger::Log("Succeeded downloading " + url);
      co_return bytes;
    } catch (const NoAnswer& error) {
      failure = std::current_exception();
      VSLLogger::LogException(
          DRKException(Format("[DravikStorageUtils.DownloadFile] Download timed out after {0} seconds (attempt {1}) [URL: {2}]",
                              TIMEOUT.count(), attempt, url),
                       error));
    } catch (const std::exception& error) {
      failure = std::current_exception();
      VSLLogger::LogException(
          DRKException(Format("[DravikStorageUtils.DownloadFile] General exception (attempt {0}) [URL: {1}]", attempt, url), error));
    }
    // The third failure leaves here, so there are only two pauses: one second after the first
    // attempt and two after the second.
    if (attempt == MAX_RETRIES) std::rethrow_exception(failure);
    VSLLogger::Log(Format("Retrying in {0}ms...", attempt * 1000));
    co_await RealSeconds(attempt);
  }
}

Ref<Sprite> DravikStorageUtils::CreateSpriteFromTexture(Ref<Texture> texture) {
  return texture ? MakeSprite(*texture, kPixelsPerUnit) : nullptr;
}

// Decodes on another thread, as a large picture would hold up the game.
Task<Ref<Sprite>> DravikStorageUtils::CreateAndLoadSprite(std::string bytes) {
  // Shared by this coroutine and the closure, so the result still has a place to go if the task is
  // dropped during decoding. The closure owns the bytes for the same reason.
  const auto picture = std::make_shared<std::optional<Picture>>();
  const std::function<void()> decode = [picture, bytes = std::move(bytes)] {
    *picture = DecodePicture({reinterpret_cast<const std::uint8_t*>(bytes.data()), bytes.size()});
    if (*picture) AddSmaller(**picture);
  };
  co_await RunAside(decode);
  // Nothing decoded and an 8 x 8 picture count alike as no picture. The result may be read only
  // after the await above.
  if (!*picture || IsPlaceholder(**picture)) co_return nullptr;
  co_return CreateSpriteFromTexture(MakeTextureLater(std::move(**picture)));
}

bool DravikStorageUtils::SaveBytesToLocalStorage(std::string_view bytes, std::string_view path, std::string_view fileName,
                                                 const std::filesystem::path& root) {
  // A file may take at most half of the free space: with 100 bytes free, 50 are written and 51
  // refused.
  if (Folders::FreeBytes() / 2 < std::ssize(bytes)) {
    VSLLogger::LogException(DRKException("Failed to save image - Not enough space on device"));
    return false;
  }
  try {
    // Joined in two steps, so that the file name is held below its own folder and not merely below
    // the root.
    WriteFile(JoinBelow(JoinBelow(root, path), fileName), bytes);
    return true;
  } catch (const std::exception& error) {
    VSLLogger::Log("Banners service => Failed To Save Image to: " + (root / path / fileName).string() + ": " + error.what());
    return false;
  }
}

std::optional<std::string> DravikStorageUtils::LoadBytesFromLocalStorage(std::string_view path, std::string_view fileName,
                                                                         const std::filesystem::path& root) {
  try {
    // Only a refused path is caught here; any other exception from reading goes on to the caller.
    return ReadFile(JoinBelow(JoinBelow(root, path), fileName));
  } catch (const std::invalid_argument&) {
    VSLLogger::LogException("Wrong path: " + std::string(path) + " " + std::string(fileName));
    return std::nullopt;
  }
}

Task<Ref<Sprite>> DravikStorageUtils::LoadSpriteFromLocalStorage(std::string path, std::string fileName, std::filesystem::path root) {
  const auto bytes = LoadBytesFromLocalStorage(path, fileName, root);
  if (!bytes) {
    VSLLogger::LogError("Could not load file info " + path + " " + fileName + " " + root.string());
    co_return nullptr;
  }
  const auto sprite = co_await CreateAndLoadSprite(*bytes);
  std::error_code ignored;
  // The plain join is enough here, as the same names have already passed JoinBelow in the load
  // above. A failed removal is ignored and the file stays.
  if (!sprite) std::filesystem::remove(root / path / fileName, ignored);
  co_return sprite;
}

void DravikStorageUtils::ClearDirectory(const std::filesystem::path& folder) {
  namespace fs = std::filesystem;
  const auto dayAgo = fs::file_time_type::clock::now() - std::chrono::days(1);
  std::error_code ended;
  // A folder that can't be opened, or an error while walking, ends the loop without a report.
  // Directories themselves stay, even when emptied.
  for (fs::recursive_directory_iterator entry(folder, ended), end; !ended && entry != end; entry.increment(ended)) {
    std::error_code failure;
    const auto written = entry->last_write_time(failure);
    // One file's failure is logged below and the walk goes on.
    if (!failure && entry->is_regular_file(failure) && written < dayAgo) fs::remove(entry->path(), failure);
    if (failure) VSLLogger::LogError("Could not clear " + entry->path().string() + ": " + failure.message());
  }
}

Task<Ref<Sprite>> DravikStorageUtils::FetchSpriteAndSave(std::filesystem::path root, std::string path, std::string file) {
  const auto name = path + "/" + file;
  try {
    const auto store = IVSLContentStore::Current;
    const auto place = Format("[{0}/DirectAssets/{1}]", store ? store->RootLocation() : "", name);
    VSLLogger::Log(place);
    const auto bytes = co_await BytesFromStore(path, file);
    if (!bytes.empty()) {
      // The result is ignored on purpose of the sprite: a full disk still lets the picture show.
      // Bytes that don't decode are stored too, until LoadSpriteFromLocalStorage deletes them.
      SaveBytesToLocalStorage(bytes, path, file, root);
      co_return co_await CreateAndLoadSprite(bytes);
    }
    VSLLogger::LogError("[Failed] " + place);
  } catch (const Cancelled&) {
    // Cancelling ends here as a null sprite and isn't passed on to the awaiting task.
    VSLLogger::LogException("Download canceled for image " + name);
  } catch (const std::exception& error) {
    VSLLogger::LogException("Failed to save image to local storage " + name + ": " + error.what());
  }
  co_return nullptr;
}

Task<> DravikStorageUtils::FetchSpriteFromStorage(std::string path, std::string file, std::function<void(Ref<Sprite>)> done) {
  // Failures aren't caught: they fail the task and `done` isn't called. Bytes that are no picture
  // do reach it, as null.
  const auto bytes = co_await BytesFromStore(path, file);
  done(co_await CreateAndLoadSprite(bytes));
}

}  // namespace Vostrel
