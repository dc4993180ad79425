#pragma once

#include "App/Events/LiveEvent.h"
#include "Core/Server/VSLBaseResponse.h"

namespace Vostrel {

ENUMERATION(VSLChipmasterEventState, disabled,
            buy_in,            // the player can join by winning enough
            live,              // the player is in the ranking
            current_finished,  // the event is over, and its prize may be collected
            past_event)        // the result of an earlier event, whose prize is paid already
ENUMERATION(VSLChipmasterPopupPolicy, never, always, appload, table)

// How the event looks. Often left out by the server, as the client keeps the last one.
struct VSLChipmasterMetaData {
  std::string eventName;
  VSLChipmasterPopupPolicy popup_policy = VSLChipmasterPopupPolicy::never;
  std::string hash;
  std::string cache_service_url;  // where the rank is looked up; {0}: the player, {1}: his bucket
  std::string bundle;
  std::int32_t bundle_version = 1;
  std::string override_path;
  std::vector<VSLSpriteOverrideData> sprite_overrides;

  static std::string SavedHash();
  LiveEventLooks Looks() const;
  static void Describe(Description<VSLChipmasterMetaData>& d);
};

struct VSLChipmasterBuyInData {
  std::int64_t buy_in = 0;  // chips to be won
  std::vector<VSLItemBaseData> Rewards;
  static void Describe(Description<VSLChipmasterBuyInData>& d);
};

// The players among whom one is ranked.
struct VSLChipmasterBucketData {
  std::string id;
  std::vector<std::vector<VSLItemBaseData>> Rewards;  // by rank, from the first
  static void Describe(Description<VSLChipmasterBucketData>& d);
};

// How the event stands for the player.
struct VSLChipmasterResponse : VSLBaseResponse {
  VSLChipmasterEventState state = VSLChipmasterEventState::disabled;
  std::int32_t time_left = 0;  // seconds
  std::int32_t position = 0;   // the player's rank; 0: none
  std::optional<VSLChipmasterMetaData> metadata;
  VSLChipmasterBuyInData offer_data;
  std::int64_t items = 0;  // chips won so far
  VSLChipmasterBucketData bucket_data;
  bool is_claimable = false;
  std::vector<VSLItemBaseData> reward;  // of an earlier event
  float updatedXpLevel = 0;             // the level after that reward

  bool IsPlayerSignedUp() const { return state == VSLChipmasterEventState::live || state == VSLChipmasterEventState::current_finished; }
  bool IsEventFinished() const { return state >= VSLChipmasterEventState::current_finished; }
  bool HasPrize() const { return IsEventFinished() && (is_claimable || !reward.empty()); }
  // None when that rank wins nothing.
  std::optional<VSLItemBaseData> RewardOf(std::int32_t rank) const;
  // Stores new metadata, or fills in the stored one. False when there is neither.
  bool CompleteMetadata();
  static void Describe(Description<VSLChipmasterResponse>& d);
};

struct VSLChipmasterLeaderboardItemData {
  std::string cid;
  std::int64_t items = 0;
  bool operator==(const VSLChipmasterLeaderboardItemData&) const = default;
  static void Describe(Description<VSLChipmasterLeaderboardItemData>& d);
};
struct VSLChipmasterLeaderboardResponse : VSLBaseResponse {
  std::int32_t position = 0;
  std::vector<VSLChipmasterLeaderboardItemData> leaderboard;  // by rank
  VSLChipmasterLeaderboardItemData user;                      // the player's own row, which the list may lack
  std::string hash;
  static void Describe(Description<VSLChipmasterLeaderboardResponse>& d);
};

struct VSLChipmasterClaimResponse : VSLBaseResponse {
  std::vector<VSLItemBaseData> Rewards;
  float updated_xp_level = 0;
  std::string hash;
  static void Describe(Description<VSLChipmasterClaimResponse>& d);
};

// What a hand has changed for somebody at the table.
struct VSLChipmasterTableData {
  bool has_registered_now = false;
  std::string cid;
  std::int64_t gain = 0, updated_items = 0;
  std::optional<VSLChipmasterResponse> registration_data;
  std::int32_t position = 0;
  static void Describe(Description<VSLChipmasterTableData>& d);
};
struct VSLChipmasterTableNotice : VSLBaseResponse {
  struct VSLChipmasterNoticeResponse {
    std::vector<VSLChipmasterTableData> response;
    std::string hash;
    static void Describe(Description<VSLChipmasterNoticeResponse>& d);
  };
  VSLChipmasterNoticeResponse notice_data;
  static void Describe(Description<VSLChipmasterTableNotice>& d);
};

struct VSLChipmasterPositionResponse {
  std::int32_t position = 0;
  static void Describe(Description<VSLChipmasterPositionResponse>& d);
};

}  // namespace Vostrel
