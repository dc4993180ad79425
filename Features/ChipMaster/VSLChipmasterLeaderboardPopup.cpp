/*
 * Shows the event's ranking and, once it is over, the prize. ShowState follows the status and asks
 * for a new ranking when the state changes; the ranking itself arrives through the service's
 * action, and ShowLeaderboard takes it over into _response, from which podium, list and pinned row
 * are filled. If the player has risen since the rank last seen, Climb scrolls the list and moves
 * the pinned row to its place. While _climbing runs, new rankings wait, FillRow hides the player's
 * cell and ShowState leaves the big rank alone.
 */
#include "Features/ChipMaster/VSLChipmasterLeaderboardPopup.h"

#include "App/Screens/HUDManager.h"
#include "Core/Events/VSLAlertEvents.h"
#include "Core/Helpers/Sum.h"
#include "Core/Helpers/TextHelper.h"
#include "Core/Helpers/VSLPlayerUtils.h"
#include "Engine/Sound/Sound.h"
#include "Engine/UI/Canvas.h"

namespace Vostrel {
namespace {

const Registered<VSLChipmasterLeaderboardPopup> registered;

constexpr float kBeforeClimb = 0.5f, kClimb = 1.2f, kLeap = 0.4f, kRise = 0.4f, kBetweenSteps = 0.14f;  // seconds
constexpr int kSeenAbove = 3;  // rows over the player's, if there are so many

class Rows : public VSLLoopScrollDataSource {
 public:
  explicit Rows(VSLChipmasterLeaderboardPopup& popup) : _popup(&popup) {}
  void ProvideData(Node& cell, int index) override { _popup->FillRow(cell, index); }

 private:
  const Ref<VSLChipmasterLeaderboardPopup> _popup;
};

}  // namespace

void VSLChipmasterLeaderboardPopup::Describe(Description<VSLChipmasterLeaderboardPopup>& d) {
  using T = VSLChipmasterLeaderboardPopup;
  d.Base<VSLBasePopup>().Injected<&T::_chipmasterService>().Methods<&T::OnCTAButtonClicked>();
  d.Fields<&T::ctaButton, &T::ctaLabel, &T::nextLabel, &T::rankAmountLabel, &T::bigRank, &T::_timer, &T::loadingContainer, &T::podium,
           &T::activeEventPanel, &T::finishedEventPanel, &T::prize, &T::leaderboardScrollRect, &T::fakePlayerEntry, &T::topUsersRanks>();
}

void VSLChipmasterLeaderboardPopup::Init(std::shared_ptr<VSLBasePopupData> data) {
  VSLBasePopup::Init(std::move(data));
  EventsService->AddEventListener<VSLChipmasterClosePopupsEvent>(this, &VSLChipmasterLeaderboardPopup::CloseOnceOpen);
  if (!_chipmasterService->Status()) return CloseOnceOpen();
  _chipmasterService->ResponseReceivedAction.Add(this, &VSLChipmasterLeaderboardPopup::ShowState);
  _chipmasterService->RankMoved.Add(this, [this](std::int64_t, std::int32_t, std::int32_t) { BringLeaderboard(); });
  _chipmasterService->LeaderboardResponseReceivedAction.Add(this, &VSLChipmasterLeaderboardPopup::OnLeaderboardResponseReceived);
  leaderboardScrollRect->dataSource = std::make_shared<Rows>(*this);
  // CreateLeaderboardFromData lets a place rise only if it was inactive, so the podium must start
  // hidden.
  for (const auto& row : topUsersRanks) row->GetNode().SetActive(false);
  fakePlayerEntry->GetNode().SetActive(false);
  nextLabel->text = "";
  // _state still is disabled here, so a running event counts as a new state and brings the first
  // ranking.
  ShowState();
}

// ---- The status

void VSLChipmasterLeaderboardPopup::ShowState() {
  const auto* status = _chipmasterService->Status();
  const auto settings = _chipmasterService->LocalSettings();
  if (!status || !settings) return;
  if (status->state == VSLChipmasterEventState::buy_in || status->state < _state) return CloseOnceOpen();  // the next event has begun
  // A status with an unchanged state fetches nothing here; the step from live to finished does,
  // and thus brings the final ranking.
  const bool isNewState = std::exchange(_state, status->state) != status->state;
  if (_state == VSLChipmasterEventState::past_event) CreatePastEventLeaderboard(*status);
  else if (isNewState) BringLeaderboard();
  const bool isOver = status->IsEventFinished(), hasPrize = status->HasPrize();
  _timer->Init(VSLTimerComponentData{.TimeToEndUtc = _chipmasterService->EndTimeUtc(), .TimerEndedText = settings->TimerFinishedText});
  closeButton->GetNode().SetActive(!hasPrize || Hud().IsInsideGame());  // in the lobby a prize must be collected
  ctaButton->GetNode().SetActive(isOver);
  ctaLabel->text = hasPrize && !Hud().IsInsideGame() ? settings->CtaCollectText : settings->CtaContinueText;
  activeEventPanel->SetActive(!hasPrize);
  podium->SetActive(!hasPrize);
  finishedEventPanel->SetActive(hasPrize);
  rankAmountLabel->text = Format("#{0}", status->position);
  if (!_climbing.IsRunning()) bigRank->Show(status->position);
  if (isOver) ShowNextGoal();  // the final ranking may be the one that is shown
  if (!hasPrize) return;
  // The status's own reward comes first; without one, RewardOf is asked for the rank. With
  // neither, the prize stays hidden and the error is logged.
  const auto won = status->reward.empty() ? status->RewardOf(status->position) : status->reward.front();
  prize->GetNode().SetActive(won.has_value());
  if (won) prize->Init(*won);
  else VSLLogger::LogError(Format("No reward defined for position {0}", status->position));
}

// ---- The ranking

Task<> VSLChipmasterLeaderboardPopup::BringLeaderboard() {
  co_await EndWith(this);
  // One fetch at a time: a further call returns at once, and the flag falls only when the running
  // one has ended.
  if (std::exchange(_isFetching, true)) co_return;
  loadingContainer->SetActive(_response.leaderboard.empty());
  // The result only tells success from failure. The ranking goes to ShowLeaderboard by way of
  // LeaderboardResponseReceivedAction.
  const auto board = co_await _chipmasterService->FetchLeaderboard(true);
  _isFetching = false;
  loadingContainer->SetActive(false);
  if (!board && _response.leaderboard.empty()) Fail();
}

// A slow server answers each repeated request, so the same ranking may come several times.
Task<> VSLChipmasterLeaderboardPopup::ShowLeaderboard(VSLChipmasterLeaderboardResponse board) {
  co_await EndWith(this);
  // A climb works with the ranks in _response, so the new ranking waits for its end. The
  // comparison comes after the wait, when another ranking may have been taken over.
  if (_climbing.IsRunning()) co_await Until([this] { return !_climbing.IsRunning(); });
  const bool isShown = board.leaderboard == _response.leaderboard && board.user == _response.user && board.position == _response.position;
  if (board.leaderboard.empty() || isShown || _state == VSLChipmasterEventState::past_event) co_return;
  _response = std::move(board);
  CreateLeaderboardFromData();
}

// Of an earlier event the server knows only the player's own row.
void VSLChipmasterLeaderboardPopup::CreatePastEventLeaderboard(const VSLChipmasterResponse& status) {
  const auto won = status.reward.empty() ? std::nullopt : std::optional(status.reward.front());
  fakePlayerEntry->GetNode().SetActive(true);
  fakePlayerEntry->Initialize({status.position, VSLPlayerUtils::GetCID(), status.items, won});
  leaderboardScrollRect->GetNode().SetActive(false);
  fakePlayerEntry->GetNode().SetAnchors({0, 1}, {1, 1});
  fakePlayerEntry->GetNode().SetAnchoredPosition({0, -fakePlayerEntry->GetNode().Size().y});
}

void VSLChipmasterLeaderboardPopup::Fail() {
  if (const auto settings = _chipmasterService->LocalSettings()) {
    EventsService->InvokeVSLEvent(VSLOnAlertEvent({.TitleText = settings->LeaderboardDownloadFailTitleText,
                                                   .MessageText = settings->LeaderboardDownloadFailMessageText,
                                                   .CloseButtonText = settings->LeaderboardDownloadFailButtonText},
                                                  VSLAlertPopupType::Error));
  }
  CloseOnceOpen();
}

// Ranks count from 1 and the list from 0. Outside 1 to the list's size at() throws, so callers
// keep to that range; ShowNextGoal relies on _response never being replaced by an empty ranking.
VSLChipmasterLeaderboardEntryData VSLChipmasterLeaderboardPopup::EntryOf(std::int32_t rank) const {
  const auto& [cid, items] = _response.leaderboard.at(rank - 1);
  const auto* status = _chipmasterService->Status();
  return {rank, cid, items, status ? status->RewardOf(rank) : std::nullopt};
}

// Comes from the reply's user part and not from the list, which may end before the player's rank.
VSLChipmasterLeaderboardEntryData VSLChipmasterLeaderboardPopup::OwnEntry() const {
  const auto* status = _chipmasterService->Status();
  return {_response.position, _response.user.cid, _response.user.items, status ? status->RewardOf(_response.position) : std::nullopt};
}

void VSLChipmasterLeaderboardPopup::FillRow(Node& cell, int index) {
  auto* row = cell.Get<Row>();
  if (!row || index >= std::ssize(_response.leaderboard)) return;
  row->Initialize(EntryOf(index + 1));
  cell.Get<Group>()->alpha = _climbing.IsRunning() && index + 1 == _response.position ? 0 : 1;  // the pinned row is climbing to it
}

void VSLChipmasterLeaderboardPopup::CreateLeaderboardFromData() {
  const auto count = static_cast<std::int32_t>(_response.leaderboard.size()), own = _response.position;
  for (std::int32_t i = 0; i < std::ssize(topUsersRanks); ++i) {
    Node& place = topUsersRanks[i]->GetNode();
    const bool wasThere = place.IsActive();
    place.SetActive(i < count);
    if (i >= count) continue;
    topUsersRanks[i]->Initialize(EntryOf(i + 1));
    if (wasThere) continue;
    place.SetScale({1, 0, 1});  // the steps rise, the highest last
    // With three places the third rises at once, the second after 0.14 and the first after 0.28
    // seconds.
    Tween::Scale(place, 1, kRise).Ease(Ease::OutBack).Delay(kBetweenSteps * static_cast<float>(std::ssize(topUsersRanks) - 1 - i));
  }
  leaderboardScrollRect->totalCount = count;
  if (own >= 1) fakePlayerEntry->Initialize(OwnEntry());
  ShowNextGoal();
  // A rank beyond the list is cut to its end: last seen 120, now 30, with 50 rows, climbs from 50
  // to 30. Since own must be smaller than that, the goal is in the list too.
  const auto seen = std::min(_chipmasterService->TakeRankSeen(), count);
  const bool climbs = own >= 1 && own < seen;
  if (climbs) _climbing = StartRoutine(Climb(seen, own));
  // For a climb from rank 20 the list starts at index 16, with ranks 17 to 19 over it.
  leaderboardScrollRect->RefillCells(climbs ? std::max(0, seen - 1 - kSeenAbove) : 0);  // it must know by now that he climbs
}

void VSLChipmasterLeaderboardPopup::ShowNextGoal() {
  const auto own = _response.position;
  const auto* status = _chipmasterService->Status();
  if (status && status->IsEventFinished()) return void(nextLabel->text = "The next one is yours!");
  if (own == 1) nextLabel->text = "You lead! Keep them behind you";
  if (own < 2) return;
  // A player of rank 120 with 50 rows listed aims for 50, the last place whose score is known.
  const auto goal = std::min(own - 1, static_cast<std::int32_t>(_response.leaderboard.size()));
  const auto earned = std::max<std::int64_t>(0, _response.user.items);
  // With 300 earned and 1000 at the goal he needs 701, one more than would draw level. A negative
  // score counts as 0, and the result is at least 1.
  const auto missing = Sum(std::max(earned, EntryOf(goal).Earned) - earned, 1);
  nextLabel->text = Format("Win {0} more to reach #{1}", TextHelper::CurrencyString(missing), goal);
}

// ---- The player's own row

Node* VSLChipmasterLeaderboardPopup::OwnCell() const {
  const auto& list = *leaderboardScrollRect;
  const int index = _response.position - 1;
  // The list has cells for the indices from itemTypeStart up to but not including itemTypeEnd, as
  // children in that order: with a start of 10, index 14 is child 4.
  if (index < list.itemTypeStart || index >= list.itemTypeEnd) return nullptr;
  const auto place = static_cast<std::size_t>(index - list.itemTypeStart);
  return place < list.content->ChildCount() ? &list.content->Child(place) : nullptr;
}

void VSLChipmasterLeaderboardPopup::ShowOwnRow() {
  if (_response.position < 1 || _state == VSLChipmasterEventState::past_event) return;
  const int index = _response.position - 1;
  const auto* cell = OwnCell();
  Node& own = fakePlayerEntry->GetNode();
  // The y axis points up. With no cell, an index past the loaded rows is further down and needs
  // the pinned row; one before them is scrolled out above.
  const bool isBelow = cell ? cell->Position().y <= own.Position().y : index >= leaderboardScrollRect->itemTypeEnd;
  own.SetActive(_climbing.IsRunning() || isBelow);
}

// The list runs down past the pinned row, which then leaps to the player's place in it.
Routine VSLChipmasterLeaderboardPopup::Climb(std::int32_t from, std::int32_t to) {
  auto& list = *leaderboardScrollRect;
  bigRank->Show(from);
  fakePlayerEntry->CountRankFrom(from, kBeforeClimb, kClimb);
  co_await Seconds(kBeforeClimb);
  bigRank->Roll(from, to);
  // The flag is shared, as the list may call back when this routine is already gone.
  const auto isThere = std::make_shared<bool>(false);
  // From 20 to 5 it is 16 row heights, and dividing by kClimb gives the speed that covers them in
  // 1.2 seconds, in step with the counting number.
  const float way = static_cast<float>(from - to + 1) * fakePlayerEntry->GetNode().Size().y;
  list.ScrollToCell(std::max(0, to - 1 - kSeenAbove), way / kClimb, true, Callback<>([isThere] { *isThere = true; }));
  // After 2.4 seconds the climb goes on even if the list has not reported its arrival.
  const double latest = Clock::Time() + 2 * kClimb;
  co_await Until([isThere, latest] { return *isThere || Clock::Time() > latest; });
  // The count hid the medal and left a bare number; this brings back the row's final look.
  fakePlayerEntry->Initialize(OwnEntry());
  Node& own = fakePlayerEntry->GetNode();
  const auto start = own.AnchoredPosition();
  Sound::Play("Spin_Complete");
  if (const Ref<Node> cell = OwnCell()) {
    const auto way = cell->ToWorld()(cell->GetRect().Center()) - own.ToWorld()(own.GetRect().Center());
    co_await Tween::MoveWorld(own, own.Position() + Vector3(way.x, way.y, 0), kLeap).Ease(Ease::OutBack);
    if (cell) cell->Get<Group>()->alpha = 1;
  }
  own.SetAnchoredPosition(start);
  // Cleared before ShowOwnRow, which would otherwise keep the pinned row on screen; it also lets a
  // waiting ranking in.
  _climbing = {};
  ShowOwnRow();
}

// ---- The prize

void VSLChipmasterLeaderboardPopup::OnCTAButtonClicked() {
  const auto* status = _chipmasterService->Status();
  if (status && status->IsEventFinished() && !Hud().IsInsideGame()) Claim();
  else CloseOnceOpen();
}

Task<> VSLChipmasterLeaderboardPopup::Claim() {
  co_await EndWith(this);
  // The popup stays open during the request, so a second press must be kept out.
  ctaButton->interactable = false;
  co_await _chipmasterService->SendClaimRequest();
  CloseOnceOpen();
}

}  // namespace Vostrel
