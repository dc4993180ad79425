#pragma once

#include "Core/Base/VSLSingleton.h"
#include "Engine/Assets/Asset.h"
#include "Engine/Loop/Task.h"

namespace Vostrel {

// Pictures of the screen, for reports of other players.
class ScreenShotUtility : public VSLSingleton<ScreenShotUtility> {
 public:
  // Names the remote file store's bucket, which depends on the server.
  static inline std::function<std::string()> Bucket = [] { return std::string(); };

  // Takes the finished frame, in another size unless `scale` is zero. Meanwhile the seat is marked and the object
  // hidden; it comes back when switchBackOn says so. A failure gives no picture.
  void TakeScreenShot(Vector2Int scale, Callback<bool> markSeat = {}, Ref<Node> objectToToggle = {}, bool switchBackOn = false,
                      Callback<Ref<Texture>> done = {});
  // Gives the address of the uploaded picture, or "Empty URL".
  Task<> SaveScreenShot(Ref<Texture> screenshot, Callback<const std::string&> done = {});
  // "5-3-2025--7-4-9", in UTC
  static std::string GetFormattedDateTime();

  void Init() override {}

 private:
  Routine Capture(Vector2Int scale, Callback<Ref<Texture>> done);
};

}  // namespace Vostrel
