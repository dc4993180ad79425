#pragma once

#include "Core/Data/VSLProfileData.h"
#include "Core/Dialogs/VSLBaseToaster.h"
#include "Core/Views/VSLPlayerPicture.h"
#include "Features/ChipMaster/RankReels.h"

namespace Vostrel {

struct VSLChipmasterOvertake {
  std::int32_t From = 0, To = 0;  // ranks
  VSLProfileData Passed;          // the player passed last; without an id when unknown
};

// The player has passed somebody: their pictures change places, and his rank rolls up.
class VSLChipmasterOvertakeToaster : public VSLBaseToaster {
 public:
  static void Describe(Description<VSLChipmasterOvertakeToaster>& d);
  void Initialize(const Boxed& data = {}) override;

 private:
  Routine Pass(std::int32_t from, std::int32_t to);

  Ref<Text> title;
  Ref<RankReels> rank;
  Ref<Image> ownDisc, ownImage, otherDisc, otherImage;
  Ref<Node> other;
  float beforeRoll = 0.75f;
  VSLPlayerPicture _own, _other;
};

}  // namespace Vostrel
