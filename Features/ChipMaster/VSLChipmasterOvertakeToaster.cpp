/*
 * Tells the player whom he has passed, with both pictures, and rolls his rank from the old to the
 * new: Initialize fills the toaster from the boxed overtake and then starts Pass.
 */
#include "Features/ChipMaster/VSLChipmasterOvertakeToaster.h"

#include "App/Session/ModelsManager.h"
#include "Core/Data/IVSLPlayerPictures.h"
#include "Core/Helpers/TextHelper.h"
#include "Engine/Data/Format.h"
#include "Engine/Sound/Sound.h"
#include "Features/ChipMaster/ChipMasterPeople.h"
#include "Features/Friends/Names.h"

namespace Vostrel {
namespace {

const Registered<VSLChipmasterOvertakeToaster> registered;

}  // namespace

FIELDS_OF(VSLBaseToaster, VSLChipmasterOvertakeToaster, &T::title, &T::rank, &T::ownDisc, &T::ownImage, &T::otherDisc, &T::otherImage,
          &T::other, &T::beforeRoll)

void VSLChipmasterOvertakeToaster::Initialize(const Boxed& data) {
  VSLBaseToaster::Initialize(data);
  const auto* overtake = data.As<VSLChipmasterOvertake>();
  if (!overtake) return;
  const auto& [from, to, passed] = *overtake;
  const bool isKnown = !passed.player_id.empty();
  // From 9 to 6 he has passed three: the one named and 9 - 6 - 1 = 2 more. From 9 to 8 it is 0,
  // and the shorter text is taken.
  const auto more = from - to - 1;
  title->text = !isKnown ? "You moved up!"
                         : Format(more > 0 ? "You passed {0} and {1} more!" : "You passed {0}!",
                                  NameInText(TextHelper::FirstName(passed.full_name)), more);
  other->SetActive(isKnown);
  if (isKnown) _other.Show(*this, otherDisc, otherImage, passed.avatar, HasOwnPicture(passed));
  if (const auto pictures = IVSLPlayerPictures::Current) {
    _own.Show(*this, ownDisc, ownImage, pictures->AvatarId(), pictures->HasSocialPicture());
  }
  StartRoutine(Pass(from, to));
}

// Takes the ranks by value, as it runs on after Initialize has returned and may outlive the boxed
// data.
Routine VSLChipmasterOvertakeToaster::Pass(std::int32_t from, std::int32_t to) {
  rank->Show(from);
  co_await Seconds(beforeRoll);
  rank->Roll(from, to);
  Sound::Play("Spin_Complete");
}

}  // namespace Vostrel
