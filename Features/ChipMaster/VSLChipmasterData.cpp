/*
 * Describes how the event's messages are read, keeps the last metadata in the preferences, and
 * looks up prizes by rank. A status may come without metadata, so CompleteMetadata should run
 * before anything reads it; Looks then turns it into what the lobby's live events need.
 */
#include "Features/ChipMaster/VSLChipmasterData.h"

#include "Core/Base/VSLLogger.h"
#include "Core/Data/VSLJsonParsers.h"
#include "Core/Helpers/Strings.h"
#include "Engine/Data/Preferences.h"

namespace Vostrel {
namespace {

const std::string CHIPMASTER_METADATA_HASH = "chipmaster_metadata_hash",
                  CHIPMASTER_METADATA_SERIALIZED_DATA = "chipmaster_metadata_serialized_data";

}  // namespace

FIELDS(VSLChipmasterMetaData, &T::eventName, &T::popup_policy, &T::hash, &T::cache_service_url, &T::bundle, &T::bundle_version,
       &T::override_path, &T::sprite_overrides)

void VSLChipmasterBuyInData::Describe(Description<VSLChipmasterBuyInData>& d) {
  using T = VSLChipmasterBuyInData;
  // Rewards has another name in each message, so it is given here and in the two types below
  // instead of being taken from the member.
  d.Fields<&T::buy_in>().Wire<&T::Rewards>("first_place_reward");
}
void VSLChipmasterBucketData::Describe(Description<VSLChipmasterBucketData>& d) {
  using T = VSLChipmasterBucketData;
  d.Fields<&T::id>().Wire<&T::Rewards>("rewards");
}
void VSLChipmasterClaimResponse::Describe(Description<VSLChipmasterClaimResponse>& d) {
  using T = VSLChipmasterClaimResponse;
  d.Base<VSLBaseResponse>().Fields<&T::updated_xp_level, &T::hash>().Wire<&T::Rewards>("gain");
}

FIELDS_OF(VSLBaseResponse, VSLChipmasterResponse, &T::state, &T::time_left, &T::position, &T::metadata, &T::offer_data, &T::items,
          &T::bucket_data, &T::is_claimable, &T::reward, &T::updatedXpLevel)
FIELDS(VSLChipmasterLeaderboardItemData, &T::cid, &T::items)
FIELDS_OF(VSLBaseResponse, VSLChipmasterLeaderboardResponse, &T::position, &T::leaderboard, &T::user, &T::hash)
FIELDS(VSLChipmasterTableData, &T::has_registered_now, &T::cid, &T::gain, &T::updated_items, &T::registration_data, &T::position)
FIELDS(VSLChipmasterTableNotice::VSLChipmasterNoticeResponse, &T::response, &T::hash)
FIELDS_OF(VSLBaseResponse, VSLChipmasterTableNotice, &T::notice_data)
FIELDS(VSLChipmasterPositionResponse, &T::position)

std::string VSLChipmasterMetaData::SavedHash() { return Preferences::GetString(CHIPMASTER_METADATA_HASH); }

// Bundle and overrides come from the metadata; the names of the two icons are the same for every
// event.
LiveEventLooks VSLChipmasterMetaData::Looks() const {
  return {.bundle_name = bundle,
          .bundle_version = bundle_version,
          .icon_name = "chipmaster_icon_lobby",
          .table_icon_name = "chipmaster_icon_table",
          .override_path = override_path,
          .sprite_overrides = sprite_overrides};
}

bool VSLChipmasterResponse::CompleteMetadata() {
  // Metadata with a blank hash counts as none, as it couldn't be recognised later. The stored one
  // then takes its place, if it can be read.
  if (metadata && !Trimmed(metadata->hash).empty()) {
    // The same hash means that this metadata is stored already, so nothing is written.
    if (metadata->hash == VSLChipmasterMetaData::SavedHash()) return true;
    // The data goes before its hash. If the app ends between the two, the old hash remains and the
    // next metadata is stored again, whereas a new hash with old data would pass for current.
    Preferences::SetString(CHIPMASTER_METADATA_SERIALIZED_DATA, VSLJsonParsers::Default().Text(*metadata));
    Preferences::SetString(CHIPMASTER_METADATA_HASH, metadata->hash);
    return true;
  }
  const auto saved = Preferences::GetString(CHIPMASTER_METADATA_SERIALIZED_DATA);
  VSLChipmasterMetaData known;
  // Read into a separate object, so that metadata is replaced only by something that could be read
  // and names a bundle.
  const bool isKnown = !saved.empty() && Guarded([&] { VSLJsonParsers::Default().Read(saved, known); }) && !known.bundle.empty();
  if (isKnown) metadata = known;
  else Preferences::DeleteKey(CHIPMASTER_METADATA_HASH);  // so that the server sends it the next time
  return isKnown;
}

std::optional<VSLItemBaseData> VSLChipmasterResponse::RewardOf(std::int32_t rank) const {
  const auto& all = bucket_data.Rewards;
  // Ranks count from 1, the list from 0: rank 1 takes all[0]. With prizes for two ranks, rank 3
  // gets none, and neither does 0, which means unranked.
  if (rank < 1 || rank > std::ssize(all) || all[rank - 1].empty()) return std::nullopt;
  // A rank may win several items; only the first is given.
  return all[rank - 1].front();
}

}  // namespace Vostrel
