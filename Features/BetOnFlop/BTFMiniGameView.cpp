/*
 * Shows the flop bets as a board and a tab at the right side of the screen, of which Arrange
 * brings in at most one. Taps, undo and swipes go out through callbacks, and Draw paints the board
 * from the bets it is handed. Three flags, _isGone, _isAside and _isViewMinimized, settle where
 * the parts belong; code sets them first and then calls Arrange, which slides both. After TakeAway
 * the dialog stays for the status and the results, until Leave ends it and OnDisabled reports the
 * closing.
 */
#include "Features/BetOnFlop/BTFMiniGameView.h"

#include "App/SoundsManager.h"
#include "Core/Helpers/Numbers.h"
#include "Core/Helpers/TextHelper.h"
#include "Core/Tutorials/VSLFtueStateManager.h"
#include "Engine/UI/Canvas.h"
#include "Features/Table/GameManager.h"

namespace Vostrel {
namespace {

const Registered<BTFBetButton, BTFMiniGameView> registered;

constexpr float WIN_ANIMATION_LENGTH = 3, LOSE_ANIMATION_LENGTH = 2, MAX_MIN_ANIMATION_DURATION = 0.44f,
                DURATION_TO_SHOW_BETS_INFO_TEXT = 2.5f, DURATION_FOR_TOOLTIP = 5, kLessonTakes = 3, kChipFlies = 0.3f, kBoardFades = 0.15f;
constexpr float kTabAtEdge = 70;    // from the screen's side to the tab's middle
constexpr float kSwipe = 100;       // a shorter drag snaps back
constexpr float kSwipesResume = 2;  // seconds after the view has moved by itself
constexpr float kLooksForNotice = 0.1f;

enum BTFFTUEState : std::int32_t { btf_first_button = 1, btf_second_button = 2, btf_undo_button = 4 };
const std::string BTF_FEATURE_NAME = "btf";

std::string Short(std::int64_t amount) { return VSLGeneralUtils::RoundAndAddSuffix(amount, 1); }
void TakeBoard(Node& view, bool isTaken) {
  if (const auto table = GameManager::Instance()) table->TakeBoard(view, isTaken);
}
bool HasNoticeOnBoard() {
  const auto table = GameManager::Instance();
  return table && table->HasNoticeOnBoard();
}
// Positions count from the middle of the screen, so on a width of 1080 its right side is at 540.
float ScreenSide() { return World::ScreenSize().x / 2; }

}  // namespace

// ---- A line

void BTFBetButton::Describe(Description<BTFBetButton>& d) {
  using T = BTFBetButton;
  d.Base<Component>()
      .Fields<&T::BetButton, &T::BetTypeText, &T::BetLineText, &T::LiveBetText, &T::freeBetText, &T::Highlighter, &T::LiveBetElement,
              &T::freeBetHolder>();
}

void BTFBetButton::Initialize(const BetButtonParams& line) {
  Id = line.id;
  BetTypeText->text = line.title;
  BetLineText->text = "X" + MultiplierText(line.multiplier);
}

void BTFBetButton::Draw(const SingleBet& bet) {
  LiveBetElement->SetActive(bet.amount > 0);
  LiveBetText->text = Short(bet.amount);
  freeBetHolder->SetActive(bet.freeBets > 0);
  freeBetText->text = std::to_string(bet.freeBets);
  Highlighter->SetActive(bet.amount > 0 || bet.freeBets > 0);
}

// ---- The board

void BTFMiniGameView::Describe(Description<BTFMiniGameView>& d) {
  using T = BTFMiniGameView;
  d.Base<VSLBaseDialog>()
      .Fields<&T::betButtons, &T::board, &T::tab, &T::clickBlocker, &T::infoScreen, &T::tooltip, &T::undoButtonTooltip, &T::chip,
              &T::playerPositionOnTable, &T::freeBetHolder, &T::standardBetHolder, &T::coins, &T::betUnitText, &T::freeBetInfoText,
              &T::freeBetCountText, &T::betsAcceptedText, &T::winResultText, &T::winResultMultipliers, &T::_totalBetDisplay,
              &T::currentBetDisplay, &T::undoButton, &T::addButton, &T::subtractButton, &T::status, &T::result, &T::maximizeTooltip>();
  d.Methods<&T::OnUndoButtonClicked, &T::TryToggleView>();
}

void BTFMiniGameView::OnCreated() {
  VSLBaseDialog::OnCreated();
  for (const auto& button : betButtons) {
    // Reads the Id at the press, because Show sets the ids and may set others the next time.
    button->BetButton->onClick.Add(this, [this, line = button.Get()] { OnBetButtonPressed(line->Id); });
  }
  addButton->onClick.Add(this, [this] { OnIncreaseAction.SafeInvoke(); });
  subtractButton->onClick.Add(this, [this] { OnDecreaseAction.SafeInvoke(); });
}

void BTFMiniGameView::Show(const BTFMiniGameData& data) {
  auto line = data.arrangement.begin();
  for (const auto& button : betButtons) {
    // Buttons take the lines in order. With 8 lines for 10 buttons the last 2 are hidden; lines
    // beyond the buttons are not shown.
    button->GetNode().SetActive(line != data.arrangement.end());
    if (line != data.arrangement.end()) button->Initialize((line++)->second);
  }
  _freeBetWorth = data.free_bet;
  infoScreen->Initialize(data.instructions);
  for (const auto* hidden : {&status, &result, &maximizeTooltip}) (*hidden)->GetNode().SetActive(false);
  _isViewMinimized = true;
  _isGone = _isDragged = false;
  // The old routine ends only when it finds _isGone set. As that was just cleared, it must be
  // stopped here, or two would run side by side.
  _makingWay.Stop();
  _makingWay = StartRoutine(MakeWayForNotices());
  Tween::KillAll(*board->Get<Group>());
  board->Get<Group>()->alpha = 1;
  // Both parts start beyond the right side, ready to slide in: with the side at 540 and a board
  // 900 wide, the board's middle is at 1440 and its left edge at 990.
  board->SetAnchoredPosition({ScreenSide() + board->Size().x, 0});
  tab->SetAnchoredPosition({ScreenSide() + tab->Size().x, 0});
  SetVisualsEnabled(true);
}

void BTFMiniGameView::Draw(BTFBets& bets, const BTFBetAmountController& stake) {
  for (const auto& button : betButtons) button->Draw(bets.On(button->Id));
  // While any free bets are left, the stake shown is what one of them is worth, and the buttons
  // that change the stake are off.
  const bool isFree = bets.freeBetsLeft > 0;
  freeBetHolder->SetActive(isFree);
  standardBetHolder->SetActive(!isFree);
  betUnitText->text = isFree ? "BTF CREDIT" : "Bet Unit";
  freeBetInfoText->text = "1X BTF =  " + Short(_freeBetWorth) + " Chips";
  freeBetCountText->text = std::to_string(bets.freeBetsLeft);
  _totalBetDisplay->text = Short(bets.accumulatedBets);
  currentBetDisplay->text = Short(isFree ? _freeBetWorth : stake.CurrentBetAmount());
  undoButton->interactable = !bets.IsEmpty();
  addButton->interactable = !isFree && stake.IsIncreaseButtonEnabled();
  subtractButton->interactable = !isFree && stake.IsDecreaseButtonEnabled();
}

void BTFMiniGameView::SetVisualsEnabled(bool isEnabled) { clickBlocker->SetActive(!isEnabled); }

void BTFMiniGameView::OnBetButtonPressed(std::int32_t line) {
  if (_isViewMinimized) return;
  const auto button = std::ranges::find(betButtons, line, [](const auto& one) { return one->Id; });
  // One press teaches at most one thing, as the second lesson is tried only when the first is
  // already known.
  const bool isFirst = Teach(btf_first_button, "ftue_increase_bet", *tooltip);
  if (isFirst || Teach(btf_second_button, "ftue_place_different_bet", *tooltip)) {
    tooltip->GetInChildren<Text>()->text = isFirst ? "Tap again to increase your bet amount" : "Cool! You can also place a different bet!";
    Node& tip = *tooltip->FindDescendant("tip");
    tip.SetPosition({(*button)->GetNode().Position().x, tip.Position().y, 0});
  }
  OnBetButtonClickedAction.SafeInvoke(line);
}

void BTFMiniGameView::OnUndoButtonClicked() {
  Teach(btf_undo_button, "ftue_undo_action", *undoButtonTooltip);
  OnUndoButtonAction.SafeInvoke();
}

bool BTFMiniGameView::Teach(std::int32_t step, const std::string& name, Node& bubble) {
  if (VSLFtueStateManager::HasFlag(BTF_FEATURE_NAME, step)) return false;
  VSLFtueStateManager::RequestFTUEStateUpdate(BTF_FEATURE_NAME, step);
  OnSawFtue.SafeInvoke(name);
  for (const auto& one : {tooltip, undoButtonTooltip}) one->SetActive(one == &bubble);
  // Both button lessons share one bubble. Had the first come 2 seconds ago, its timer would close
  // the second after 1 second instead of 3.
  _tooltipEnds.Kill();
  _tooltipEnds = Tween::Call(kLessonTakes, [&bubble] { bubble.SetActive(false); }).Target(*this);
  return true;
}

void BTFMiniGameView::FlyChip(const BTFBets::SingleUserAction& bet) {
  const auto button = std::ranges::find(betButtons, bet.ButtonId, [](const auto& one) { return one->Id; });
  if (button == betButtons.end()) return;
  Node& flying = chip->Copy(&GetNode());
  flying.SetActive(true);
  flying.SetPosition(playerPositionOnTable->Position());
  Tween::MoveWorld(flying, (*button)->GetNode().Position(), kChipFlies).Ease(Ease::OutQuad).OnComplete(&flying, [&flying] {
    Destroy(&flying);
  });
}

// ---- Minimized and maximized

void BTFMiniGameView::Slide(Node& part, float to, Ease ease) {
  Tween::KillAll(part);
  part.SetRotation({});  // a shake may have been cut short
  Tween::MoveX(part, to, MAX_MIN_ANIMATION_DURATION).Ease(ease);
}

// Can be called in the middle of a slide, since Slide kills the running one before it starts its
// own. A view that is aside shows neither part but keeps _isViewMinimized, so it comes back the
// way it was.
void BTFMiniGameView::Arrange() {
  const bool isThere = !_isGone && !_isAside;
  const bool hasBoard = isThere && !_isViewMinimized, hasTab = isThere && _isViewMinimized;
  _isDragged = false;
  TakeBoard(GetNode(), hasBoard);
  if (!hasBoard) CloseInfoScreen();
  for (Node* bubble : {tooltip.Get(), undoButtonTooltip.Get(), &maximizeTooltip->GetNode()}) bubble->SetActive(false);
  Slide(*board, hasBoard ? 0 : ScreenSide() + board->Size().x, hasBoard ? Ease::OutCubic : Ease::InCubic);
  // With the side at 540 the tab rests at 470; hidden, its middle lies its whole width beyond the
  // side.
  Slide(*tab, ScreenSide() + (hasTab ? -kTabAtEdge : tab->Size().x), hasTab ? Ease::OutBack : Ease::OutCubic);
}

Routine BTFMiniGameView::MakeWayForNotices() {
  while (!_isGone) {
    co_await Seconds(kLooksForNotice);
    // The exchange keeps the new value and lets only a change through, so the parts aren't slid
    // anew every 0.1 seconds.
    if (const bool hasNotice = HasNoticeOnBoard(); std::exchange(_isAside, hasNotice) != hasNotice) Arrange();
  }
}

void BTFMiniGameView::MiniMaxiAutomatic(bool isMinimized) {
  _isViewMinimized = isMinimized;
  _isAside = HasNoticeOnBoard();
  // Blocks swipes for 2.44 seconds, so that a drag begun meanwhile can't undo what the view did by
  // itself.
  _swipesFrom = Clock::Time() + MAX_MIN_ANIMATION_DURATION + kSwipesResume;
  Arrange();
}

bool BTFMiniGameView::TryToggleView() {
  if (_isGone) return false;
  _isViewMinimized = !_isViewMinimized;
  _isAside = false;
  Arrange();
  OnMiniMaxiButtonClicked.SafeInvoke(_isViewMinimized);
  return true;
}

void BTFMiniGameView::TakeAway() {
  if (std::exchange(_isGone, true)) return;
  // Counts as minimized from here on, so presses on the fading board place no bets.
  _isViewMinimized = true;
  Arrange();
  Tween::Fade(*board->Get<Group>(), 0, kBoardFades);
}

// ---- Swipes

void BTFMiniGameView::OnBeginDrag(const PointerEvent&) {
  // Decided once, at the start, so a drag that begins too early stays without effect to its end.
  _isDragged = !_isGone && !_isAside && Clock::Time() >= _swipesFrom;
  if (!_isDragged) return;
  Tween::KillAll(*board);
  Tween::KillAll(*tab);
  maximizeTooltip->GetNode().SetActive(false);
}

void BTFMiniGameView::OnDrag(const PointerEvent& event) {
  if (!_isDragged) return;
  const float moved = event.position.x - event.start.x;
  if (!_isViewMinimized) return board->SetAnchoredPosition({std::max(moved, 0.f), 0});
  // The tab pulls the board in behind it.
  const float edge = ScreenSide() + std::min(moved, 0.f);
  // Dragged 60 to the left with the side at 540, the edge is 480: the tab sits at 410 and a board
  // 900 wide at 930, its left edge on 480.
  tab->SetAnchoredPosition({edge - kTabAtEdge, 0});
  board->SetAnchoredPosition({edge + board->Size().x / 2, 0});
}

void BTFMiniGameView::OnEndDrag(const PointerEvent& event) {
  if (!_isDragged) return;
  const float moved = event.position.x - event.start.x;
  // Only the way that would change the view counts: minimized, a drag of 120 to the left opens the
  // board, while one of 60 snaps back, as does any drag to the right.
  if ((_isViewMinimized ? -moved : moved) < kSwipe) Arrange();
  else TryToggleView();
}

// ---- Reminders

Routine BTFMiniGameView::DoShake() {
  while (_isAside) co_await NextFrame();
  Tween::ShakeRotation(*tab, 0.9f, {.strength = {0, 0, 14}}).Delay(MAX_MIN_ANIMATION_DURATION);
}

Routine BTFMiniGameView::ShowMaximizeTooltip() {
  while (_isAside) co_await NextFrame();
  // The wait may have been long: the view can be gone or maximized by now.
  if (_isGone || !_isViewMinimized) co_return;
  maximizeTooltip->GetNode().SetActive(true);
  maximizeTooltip->Play("Intro");
  co_await Seconds(DURATION_FOR_TOOLTIP);
  maximizeTooltip->Play("Outro");
}

// ---- Results

void BTFMiniGameView::SetBetsAcceptedText(const std::string& text) {
  // Without this, the outro timed for the text before would hide the new one too soon.
  _statusEnds.Kill();
  status->GetNode().SetActive(!text.empty());
  if (text.empty()) return;
  betsAcceptedText->text = text;
  status->Play("Intro");
  _statusEnds = Tween::Call(DURATION_TO_SHOW_BETS_INFO_TEXT, [this] { status->Play("Outro"); }).Target(*this);
}

float BTFMiniGameView::ShowConsecutiveWins(const std::vector<BTFSingleResult>& wins) {
  std::string lines;
  for (const auto& win : wins) lines += win.title + " x " + MultiplierText(win.multiplier) + "\n";
  if (!lines.empty()) lines.pop_back();
  SetBetsAcceptedText("");
  winResultMultipliers->text = lines;
  result->GetNode().SetActive(true);
  coins->SetActive(true);
  result->Play("win");
  Tween::Value<std::int64_t>(0, TotalWin(wins), 0.8f, [this](std::int64_t now) {
    winResultText->text = TextHelper::CurrencyString(now, false);
  }).Target(*result);
  // ShowWins takes its own copy of the wins, as it runs on after the caller's list is gone.
  StartRoutine(ShowWins(wins));
  return WIN_ANIMATION_LENGTH;
}

// Each line's cards light up in turn.
Routine BTFMiniGameView::ShowWins(std::vector<BTFSingleResult> wins) {
  // Needs at least one win. Two get 1.5 seconds each, with their cards lit for 0.75.
  const float each = WIN_ANIMATION_LENGTH / static_cast<float>(wins.size());
  for (const auto& win : wins) {
    if (const auto table = GameManager::Instance()) table->ShowBTFWinCards(win.cards, each / 2);
    co_await Seconds(each);
  }
}

float BTFMiniGameView::ShowLose() {
  SetBetsAcceptedText("");
  coins->SetActive(false);
  winResultText->text = "No luck";
  winResultMultipliers->text = "Try the next flop";
  result->GetNode().SetActive(true);
  result->Play("lose");
  return LOSE_ANIMATION_LENGTH;
}

void BTFMiniGameView::Leave() {
  // After TakeAway the slide has been started already, so Leave doesn't wait for one.
  if (_isGone) return FadeOutComplete();
  TakeAway();
  Tween::Call(MAX_MIN_ANIMATION_DURATION, [this] { FadeOutComplete(); }).Target(*this);
}

void BTFMiniGameView::OnDisabled() {
  VSLBaseDialog::OnDisabled();
  // Drops the delayed calls that Leave, the status and the lessons left on this view, before the
  // closing is reported.
  Tween::KillAll(*this);
  TakeBoard(GetNode(), false);
  OnDialogCloseAction.SafeInvoke();
}

}  // namespace Vostrel
