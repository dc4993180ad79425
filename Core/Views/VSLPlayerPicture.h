#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/UI/Image.h"

namespace Vostrel {

// Shows a player by a default avatar on a coloured disc, and by his social picture once that has come. It must be a
// field of the view itself.
class VSLPlayerPicture {
 public:
  // Of several calls, only the last one's picture is shown.
  void Show(Component& view, Ref<Image> disc, Ref<Image> avatar, const std::string& avatarId, bool hasSocialPicture);
  // Keeps a picture that is still loading from being shown.
  void Stop() { ++_request; }

 private:
  int _request = 0;
  std::string _loadedId;  // whose social picture was shown last
};

}  // namespace Vostrel
