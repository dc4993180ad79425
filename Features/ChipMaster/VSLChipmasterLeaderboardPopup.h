#pragma once

#include "Core/Popups/VSLBasePopup.h"
#include "Core/Scrolling/VSLLoopScrollRect.h"
#include "Core/Views/VSLTimerComponent.h"
#include "Features/ChipMaster/RankReels.h"
#include "Features/ChipMaster/VSLChipmasterLeaderboardEntryComponent.h"

namespace Vostrel {

// The ranking: the first on their podium, everybody in a list, and the player's own row, which stays in sight until he has
// scrolled to it. A player who has risen since his last look sees himself climb. At the event's end it shows his prize.
class VSLChipmasterLeaderboardPopup : public VSLBasePopup {
 public:
  static void Describe(Description<VSLChipmasterLeaderboardPopup>& d);
  using VSLBasePopup::Init;
  void Init(std::shared_ptr<VSLBasePopupData> data) override;
  void OnTablePlayerTurn() override { CloseOnceOpen(); }
  void OnTableHost() override { CloseOnceOpen(); }
  void OnLateUpdate() override { ShowOwnRow(); }
  void OnCTAButtonClicked();

  void FillRow(Node& cell, int index);  // of the list

 private:
  using Row = VSLChipmasterLeaderboardEntryComponent;

  void ShowState();
  Task<> BringLeaderboard();
  void OnLeaderboardResponseReceived(const VSLChipmasterLeaderboardResponse& board) { ShowLeaderboard(board); }
  Task<> ShowLeaderboard(VSLChipmasterLeaderboardResponse board);
  void CreateLeaderboardFromData();
  void CreatePastEventLeaderboard(const VSLChipmasterResponse& status);
  void Fail();  // shows the alert, and closes
  void ShowNextGoal();
  void ShowOwnRow();
  Node* OwnCell() const;  // the player's row in the list; null while it is scrolled out
  Routine Climb(std::int32_t from, std::int32_t to);
  Task<> Claim();
  VSLChipmasterLeaderboardEntryData EntryOf(std::int32_t rank) const;
  VSLChipmasterLeaderboardEntryData OwnEntry() const;

  Ref<IVSLChipmasterService> _chipmasterService;
  Ref<Button> ctaButton;
  Ref<Text> ctaLabel, nextLabel, rankAmountLabel;
  Ref<RankReels> bigRank;
  Ref<VSLTimerComponent> _timer;
  Ref<Node> loadingContainer, podium, activeEventPanel, finishedEventPanel;
  Ref<VSLBaseItemView> prize;
  Ref<VSLLoopScrollRect> leaderboardScrollRect;
  Ref<Row> fakePlayerEntry;
  std::vector<Ref<Row>> topUsersRanks;

  VSLChipmasterLeaderboardResponse _response;
  RoutineHandle _climbing;
  VSLChipmasterEventState _state = VSLChipmasterEventState::disabled;  // the state for which the ranking was fetched
  bool _isFetching = false;
};

}  // namespace Vostrel
