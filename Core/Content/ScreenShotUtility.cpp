/*
 * Captures the finished frame as a texture and, as a separate step, uploads such a texture as a
 * JPEG and reports its address. The scene is prepared before the frame ends and restored in the
 * callback of the capture. The caller links the two steps by passing the texture on.
 */
#include "Core/Content/ScreenShotUtility.h"

#include "Core/Base/DRKException.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Helpers/Random.h"
#include "Engine/Data/DateTime.h"
#include "Engine/Kits/Kits.h"
#include "Engine/Kits/RemoteFiles.h"
#include "Engine/Render/Screen.h"

namespace Vostrel {
namespace {

constexpr int kAttempts = 4;

// Each attempt repeats both steps under the same path, so a failed address request uploads the
// bytes again. The fourth failure is thrown to the caller.
Task<std::string> Upload(std::string bucket, std::string path, std::string bytes) {
  for (int attempt = 1;; ++attempt) {
    try {
      co_await Kits::RemoteFiles().Upload(bucket, path, bytes);
      co_return co_await Kits::RemoteFiles().GetUrl(bucket, path);
    } catch (const std::exception&) {
      if (attempt == kAttempts) throw;
    }
  }
}

}  // namespace

void ScreenShotUtility::TakeScreenShot(Vector2Int scale, Callback<bool> markSeat, Ref<Node> objectToToggle, bool switchBackOn,
                                       Callback<Ref<Texture>> done) {
  markSeat.SafeInvoke(true);
  if (objectToToggle) objectToToggle->SetActive(false);
  // Captures by value, as the routine finishes after this function has returned. The scene is
  // restored before `done` runs.
  StartRoutine(Capture(scale, [=](Ref<Texture> texture) {
    if (switchBackOn && objectToToggle) objectToToggle->SetActive(true);
    markSeat.SafeInvoke(false);
    done.SafeInvoke(texture);
  }));
}

Routine ScreenShotUtility::Capture(Vector2Int scale, Callback<Ref<Texture>> done) {
  co_await EndOfFrame();
  Ref<Texture> texture;
  Guarded([&] {
    if (Screen::IsOpen()) texture = Screen::Capture();
    // Both sides must be above zero: a scale of (0, 720) leaves the picture at its captured size.
    if (texture && scale.x > 0 && scale.y > 0) ScaleTexture(*texture, scale.x, scale.y);
  });
  if (!texture) VSLLogger::LogException(DRKException("Error taking screenshot - screenshot texture is null"));
  // Called with a null texture too, because TakeScreenShot unmarks the seat and brings the object
  // back in this callback.
  done.SafeInvoke(texture);
}

Task<> ScreenShotUtility::SaveScreenShot(Ref<Texture> screenshot, Callback<const std::string&> done) {
  if (!screenshot) co_return;
  std::string address = "Empty URL";
  try {
    const auto jpeg = EncodeJpeg(ReadTexture(*screenshot));
    // Drops this reference before the upload, which needs only the encoded bytes.
    screenshot = nullptr;
    address = co_await Upload(
        Bucket(), "screenshots/screenshot" + GetFormattedDateTime() + "-" + VSLGeneralUtils::GetRandomAlphaNumericString(8) + ".jpg",
        std::string(jpeg.begin(), jpeg.end()));
  } catch (const std::exception& error) {
    VSLLogger::LogException(error);
  }
  // After a failure this still runs, with the initial text as address; only a null screenshot
  // skips it.
  done.SafeInvoke(address);
}

std::string ScreenShotUtility::GetFormattedDateTime() {
  const auto now = DateTime::UtcNow();
  return Format("{0}-{1}-{2}--{3}-{4}-{5}", now.Day(), now.Month(), now.Year(), now.Hour(), now.Minute(), now.Second());
}

}  // namespace Vostrel
