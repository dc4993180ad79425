#pragma once

#include "App/Events/LiveEvent.h"
#include "Core/Events/VSLTableEvents.h"
#include "Core/Helpers/GrowingPause.h"
#include "Core/Server/VSLSocketIOHandler.h"
#include "Core/Services/VSLBaseService.h"
#include "Features/ChipMaster/IVSLChipmasterService.h"

namespace Vostrel {

class VSLChipmasterService : public VSLBaseService, public IVSLChipmasterService {
 public:
  static void Describe(Description<VSLChipmasterService>& d);

  const VSLChipmasterResponse* Status() const override { return _status ? &*_status : nullptr; }
  Ref<VslChipmasterLocalSettings> LocalSettings() const override { return _settings; }
  DateTime EndTimeUtc() const override { return _event.EndTimeUtc(); }
  void ShowChipmasterPopup() override { ShowPopup(Opening::ByPlayer); }
  Task<Leaderboard> FetchLeaderboard(bool isRequestFullData) override;
  Task<> SendClaimRequest() override;
  void RequestStatusRefresh() override { AskForStatusOnce(); }
  std::int32_t TakeRankSeen() override { return std::exchange(_rankSeen, _status ? _status->position : 0); }

  void OnStatusReceived(VSLChipmasterResponse status) override;
  void OnLeaderboardResponseReceived(const VSLChipmasterLeaderboardResponse& board) override;
  void OnClaimResponseReceived(const VSLChipmasterClaimResponse& claim) override;
  void OnChipmasterTableNotice(const VSLChipmasterTableNotice& notice) override;

  // Opens the popup as the server's policy says. `isFirst`: the first lobby since the start.
  void OnLobbyReady(bool isFirst);
  Node* MakeOvertakeToaster(Node& parent) const;  // null while there is no event

 protected:
  void Start() override;

 private:
  enum class Opening { ByPlayer, ByPolicy, AfterJoining };

  bool IsFeatureEnabled() const { return _status && _settings && _event.IsReady(); }
  void AskForStatusOnce();  // unless a request is under way
  void AskForStatusAnew() { AskForStatus(); }
  void OnLoggedIn();
  Task<> AskForStatus();
  void RefreshStatusOnHashChange(const std::string& hash);
  void OnContent();
  void OnEnded();
  Task<> OnTimeOver();
  void OnTableState();
  Task<> RefreshPosition();
  void OnMoved(std::int32_t before, std::int64_t gain);  // the rank or the score has changed
  Task<> Celebrate(std::int32_t from, std::int32_t to);
  Task<> ShowRankingAfterGain();
  void ShowPopup(Opening opening);
  void ClosePopups();
  void Give(const std::vector<VSLItemBaseData>& rewards, float level);

  Ref<IVSLEventsService> _eventsService;
  Ref<IVSLPopupService> _popupService;
  Ref<VSLSocketIOHandler> _connection;  // whose cuts are heard
  LiveEvent _event{{.name = "chipmaster", .category = VSLPopupPriorityCategory::Chipmaster, .renews = true}};
  std::optional<VSLChipmasterResponse> _status;
  Ref<VslChipmasterLocalSettings> _settings;
  std::int32_t _rankSeen = 0;
  std::int32_t _handSeen = -1;  // the last hand after which the rank was looked up
  Leaderboard _leaderboard;     // the latest reply
  int _leaderboardsHeard = 0, _statusRequests = 0;
  GrowingPause _overtime;  // between requests while an event without time left goes on
  bool _isAsking = false, _isOfferDue = false;
};

}  // namespace Vostrel
