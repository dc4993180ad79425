#include "Features/ChipMaster/VSLChipmasterLeaderboardPopup.h"

#include "App/Screens/HUDManager.h"
#include "Core/Events/VSLAlertEvents.h"
#include "Core/Helpers/TextHelper.h"
#include "Engine/Sound/Sound.h"
#include "Engine/UI/Canvas.h"

namespace Vostrel {
namespace {

const Registered<VSLChipmasterLeaderboardPopup> registered;

constexpr float kBeforeClimb = 0.5f, kClimb = 1.2f, kLeap = 0.4f, kRise = 0.4f, kBetweenSteps = 0.14f;  // seconds
constexpr int kSeenAbove = 3;                        // rows over the player's, if there are so many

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
  d.Fields<&T::ctaButton, &T::ctaLabel, &T::nextLabel, &T::rankAmountLabel, &T::bigRank, &T::_timer, &T::loadingContainer,
           &T::podium, &T::activeEventPanel, &T::finishedEventPanel, &T::prize, &T::leaderboardScrollRect, &T::fakePlayerEntry,
           &T::topUsersRanks>();
}

void VSLChipmasterLeaderboardPopup::Init(std::shared_ptr<VSLBasePopupData> data) {
  VSLBasePopup::Init(std::move(data));
  EventsService->AddEventListener<VSLChipmasterClosePopupsEvent>(this, &VSLChipmasterLeaderboardPopup::CloseOnceOpen);
  if (!_chipmasterService->Status()) return CloseOnceOpen();
  _chipmasterService->ResponseReceivedAction.Add(this, &VSLChipmasterLeaderboardPopup::ShowState);
  _chipmasterService->RankMoved.Add(this, [this](std::int64_t, std::int32_t, std::int32_t) { BringLeaderboard(); });
  leaderboardScrollRect->dataSource = std::make_shared<Rows>(*this);
  for (const auto& row : topUsersRanks) row->GetNode().SetActive(false);
  fakePlayerEntry->GetNode().SetActive(false);
  nextLabel->text = "";
  ShowState();
}

// ---- How it stands

void VSLChipmasterLeaderboardPopup::ShowState() {
  const auto* status = _chipmasterService->Status();
  const auto settings = _chipmasterService->LocalSettings();
  if (!status || !settings) return;
  if (status->state == VSLChipmasterEventState::buy_in) return CloseOnceOpen();  // the next event
  if (std::exchange(_state, status->state) != status->state) BringLeaderboard();
  const bool isOver = status->IsEventFinished(), hasPrize = isOver && status->is_claimable;
  _timer->Init(VSLTimerComponentData{.TimeToEndUtc = _chipmasterService->EndTimeUtc(), .TimerEndedText = settings->TimerFinishedText});
  closeButton->GetNode().SetActive(!hasPrize || Hud().IsInsideGame());  // a prize is taken by its button
  ctaButton->GetNode().SetActive(isOver);
  ctaLabel->text = hasPrize && !Hud().IsInsideGame() ? settings->CtaCollectText : settings->CtaContinueText;
  activeEventPanel->SetActive(!hasPrize);
  podium->SetActive(!hasPrize);
  finishedEventPanel->SetActive(hasPrize);
  rankAmountLabel->text = Format("#{0}", status->position);
  if (!_climbing.IsRunning()) bigRank->Show(status->position);
  if (!hasPrize) return;
  const auto won = status->reward.empty() ? status->RewardOf(status->position) : status->reward.front();
  prize->GetNode().SetActive(won.has_value());
  if (won) prize->Init(*won);
  else VSLLogger::LogError(Format("No reward defined for position {0}", status->position));
}

// ---- The ranking

Task<> VSLChipmasterLeaderboardPopup::BringLeaderboard() {
  co_await EndWith(this);
  if (std::exchange(_isFetching, true)) co_return;
  loadingContainer->SetActive(_response.leaderboard.empty());
  const auto board = co_await _chipmasterService->FetchLeaderboard(true);
  _isFetching = false;
  loadingContainer->SetActive(false);
  if (!board) co_return Fail();
  _response = *board;
  CreateLeaderboardFromData();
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

VSLChipmasterLeaderboardEntryData VSLChipmasterLeaderboardPopup::EntryOf(std::int32_t rank) const {
  const auto& [cid, items] = _response.leaderboard.at(rank - 1);
  const auto* status = _chipmasterService->Status();
  return {rank, cid, items, status ? status->RewardOf(rank) : std::nullopt};
}

void VSLChipmasterLeaderboardPopup::FillRow(Node& cell, int index) {
  auto* row = cell.Get<Row>();
  if (!row || index >= std::ssize(_response.leaderboard)) return;
  row->Initialize(EntryOf(index + 1));
  cell.Get<Group>()->alpha = _climbing.IsRunning() && index + 1 == _response.position ? 0 : 1;  // he is still on his way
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
    Tween::Scale(place, 1, kRise).Ease(Ease::OutBack).Delay(kBetweenSteps * static_cast<float>(std::ssize(topUsersRanks) - 1 - i));
  }
  leaderboardScrollRect->totalCount = count;
  if (own >= 1 && own <= count) fakePlayerEntry->Initialize(EntryOf(own));
  ShowNextGoal();
  const auto seen = std::min(_chipmasterService->TakeRankSeen(), count);
  if (own >= 1 && own < seen) _climbing = StartRoutine(Climb(seen, own));
  else leaderboardScrollRect->RefillCells();
}

void VSLChipmasterLeaderboardPopup::ShowNextGoal() {
  const auto own = _response.position;
  const auto* status = _chipmasterService->Status();
  if (status && status->IsEventFinished()) return void(nextLabel->text = "The next one is yours!");
  if (own == 1) nextLabel->text = "You lead! Keep them behind you";
  if (own < 2 || own > std::ssize(_response.leaderboard)) return;
  const auto missing = std::max<std::int64_t>(0, EntryOf(own - 1).Earned - EntryOf(own).Earned) + 1;
  nextLabel->text = Format("Win {0} more to reach #{1}", TextHelper::CurrencyString(missing), own - 1);
}

// ---- The player's own row

Node* VSLChipmasterLeaderboardPopup::OwnCell() const {
  const auto& list = *leaderboardScrollRect;
  const int index = _response.position - 1;
  if (index < list.itemTypeStart || index >= list.itemTypeEnd) return nullptr;
  const auto place = static_cast<std::size_t>(index - list.itemTypeStart);
  return place < list.content->ChildCount() ? &list.content->Child(place) : nullptr;
}

void VSLChipmasterLeaderboardPopup::ShowOwnRow() {
  const int index = _response.position - 1;
  if (index < 0 || index >= std::ssize(_response.leaderboard)) return;
  const auto* cell = OwnCell();
  Node& own = fakePlayerEntry->GetNode();
  const bool isBelow = cell ? cell->Position().y <= own.Position().y : index >= leaderboardScrollRect->itemTypeEnd;
  own.SetActive(_climbing.IsRunning() || isBelow);
}

// The others run down past his row, until it leaps to its place.
Routine VSLChipmasterLeaderboardPopup::Climb(std::int32_t from, std::int32_t to) {
  auto& list = *leaderboardScrollRect;
  list.RefillCells(std::max(0, from - 1 - kSeenAbove));
  bigRank->Show(from);
  fakePlayerEntry->CountRankFrom(from, 0);
  co_await Seconds(kBeforeClimb);
  bigRank->Roll(from, to);
  fakePlayerEntry->CountRankFrom(from, kClimb);
  const auto isThere = std::make_shared<bool>(false);
  const float way = static_cast<float>(from - to + 1) * fakePlayerEntry->GetNode().Size().y;
  list.ScrollToCell(std::max(0, to - 1 - kSeenAbove), way / kClimb, true, Callback<>([isThere] { *isThere = true; }));
  const double latest = Clock::Time() + 2 * kClimb;
  co_await Until([isThere, latest] { return *isThere || Clock::Time() > latest; });
  fakePlayerEntry->Initialize(EntryOf(to));
  Node& own = fakePlayerEntry->GetNode();
  const auto start = own.AnchoredPosition();
  Sound::Play("Spin_Complete");
  if (const Ref<Node> cell = OwnCell()) {
    const auto way = cell->ToWorld()(cell->GetRect().Center()) - own.ToWorld()(own.GetRect().Center());
    co_await Tween::MoveWorld(own, own.Position() + Vector3(way.x, way.y, 0), kLeap).Ease(Ease::OutBack);
    if (cell) cell->Get<Group>()->alpha = 1;
  }
  own.SetAnchoredPosition(start);
  _climbing = {};
  ShowOwnRow();
}

// ---- Its end

void VSLChipmasterLeaderboardPopup::OnCTAButtonClicked() {
  const auto* status = _chipmasterService->Status();
  if (status && status->IsEventFinished() && !Hud().IsInsideGame()) Claim();
  else CloseOnceOpen();
}

Task<> VSLChipmasterLeaderboardPopup::Claim() {
  co_await EndWith(this);
  ctaButton->interactable = false;
  const bool isClaimed = co_await _chipmasterService->SendClaimRequest();
  if (isClaimed) CloseOnceOpen();
  else Fail();
}

}  // namespace Vostrel
