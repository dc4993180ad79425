#pragma once

#include "Core/Services/IVSLBaseService.h"
#include "Engine/Loop/Task.h"
#include "Features/ChipMaster/VSLChipmasterData.h"
#include "Features/ChipMaster/VslChipmasterLocalSettings.h"

namespace Vostrel {

struct VSLChipmasterClosePopupsEvent : IVSLEvent {};

// A ranking of those who win the most chips at the tables.
class IVSLChipmasterService : public virtual IVSLBaseService {
 public:
  using Leaderboard = std::optional<VSLChipmasterLeaderboardResponse>;

  // ---- For its views
  virtual const VSLChipmasterResponse* Status() const = 0;            // null when no event runs
  virtual Ref<VslChipmasterLocalSettings> LocalSettings() const = 0;  // none until its content is there
  virtual DateTime EndTimeUtc() const = 0;
  virtual void ShowChipmasterPopup() = 0;
  // Asks several times, and takes the reply to any of these requests; none when nothing comes.
  virtual Task<Leaderboard> FetchLeaderboard(bool isRequestFullData) = 0;
  // Ends with the reply or its loss. The prize is credited and shown, a refusal is told.
  virtual Task<> SendClaimRequest() = 0;
  virtual void RequestStatusRefresh() = 0;
  // The rank in which the player saw himself the last time; 0: never in this event.
  virtual std::int32_t TakeRankSeen() = 0;

  Callback<> ResponseReceivedAction;  // the status is new
  Callback<const VSLChipmasterLeaderboardResponse&> LeaderboardResponseReceivedAction;
  Callback<std::int64_t, std::int32_t, std::int32_t> RankMoved;  // chips just won, the rank before and now

  // ---- What the server tells
  virtual void OnStatusReceived(VSLChipmasterResponse status) = 0;
  virtual void OnLeaderboardResponseReceived(const VSLChipmasterLeaderboardResponse& board) = 0;
  virtual void OnClaimResponseReceived(const VSLChipmasterClaimResponse& claim) = 0;
  virtual void OnChipmasterTableNotice(const VSLChipmasterTableNotice& notice) = 0;
};

}  // namespace Vostrel
