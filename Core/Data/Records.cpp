/*
 * Describes the members of small data records. FIELDS lists members without giving names, while
 * Wire pairs a member with the name it has in the data.
 */
#include "Core/Data/VSLBaseLoginSettingsData.h"
#include "Core/Data/VSLEnabledBase.h"
#include "Core/Data/VSLItemIDAmountPair.h"
#include "Core/Data/VSLLastGameActionRequestData.h"
#include "Core/Data/VSLProfileData.h"

namespace Vostrel {

// A new member has to be added to this list as well to be part of the description.
FIELDS(VSLProfileData, &T::player_id, &T::full_name, &T::balance_chip, &T::avatar, &T::hands_pct, &T::hands_played, &T::country,
       &T::balance_rec, &T::pot_rec, &T::best_cards, &T::fold_pf, &T::fold_f, &T::fold_t, &T::fold_r, &T::level, &T::mutual_friends,
       &T::status, &T::friends_feature, &T::avatar_type)

FIELDS(VSLLastGameActionRequestData, &T::gameAction, &T::betAmount, &T::lastMoveRequestId, &T::handId, &T::gameNumber)

void VSLItemIDAmountPair::Describe(Description<VSLItemIDAmountPair>& d) {
  // These names belong to the data format, so renaming a member must leave them alone.
  d.Wire<&VSLItemIDAmountPair::ItemID>("item_id").Wire<&VSLItemIDAmountPair::Amount>("amount");
}

FIELDS(VSLEnabledBase, &T::enabled)

void VSLBaseLoginSettingsData::Describe(Description<VSLBaseLoginSettingsData>& d) {
  d.Wire<&VSLBaseLoginSettingsData::IsEnabled>("enabled");
}

}  // namespace Vostrel
