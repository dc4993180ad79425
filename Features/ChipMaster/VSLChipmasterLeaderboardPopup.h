#pragma once

#include "Core/Popups/VSLBasePopup.h"
#include "Core/Scrolling/VSLLoopScrollRect.h"
#include "Core/Views/VSLTimerComponent.h"
#include "Features/ChipMaster/RankReels.h"
#include "Features/ChipMaster/VSLChipmasterLeaderboardEntryComponent.h"

namespace Vostrel {

// The ranking: the first on their podium, everybody in a list, and the player's own row, which stays in sight until he has
// scrolled to it. Who has risen since he last looked sees himself climb. At the end it shows what he has won.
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
  void CreateLeaderboardFromData();
  void Fail();  // tells it, and closes
  void ShowNextGoal();
  void ShowOwnRow();
  Node* OwnCell() const;  // in the list; null while it is far away
  Routine Climb(std::int32_t from, std::int32_t to);
  Task<> Claim();
  VSLChipmasterLeaderboardEntryData EntryOf(std::int32_t rank) const;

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
  VSLChipmasterEventState _state = VSLChipmasterEventState::disabled;  // whose ranking is shown
  bool _isFetching = false;
};

}  // namespace Vostrel
