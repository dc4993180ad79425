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
constexpr float kTabAtEdge = 70;  // from the screen's side to its middle

enum BTFFTUEState : std::int32_t { btf_first_button = 1, btf_second_button = 2, btf_undo_button = 4 };
const std::string BTF_FEATURE_NAME = "btf";

std::string Short(std::int64_t amount) { return VSLGeneralUtils::RoundAndAddSuffix(amount, 1); }
void TakeBoard(Node& view, bool isTaken) {
  if (const auto table = GameManager::Instance()) table->TakeBoard(view, isTaken);
}
float ScreenSide() { return World::ScreenSize().x / 2; }

}  // namespace

// ---- A line

void BTFBetButton::Describe(Description<BTFBetButton>& d) {
  using T = BTFBetButton;
  d.Base<Component>().Fields<&T::BetButton, &T::BetTypeText, &T::BetLineText, &T::LiveBetText, &T::freeBetText, &T::Highlighter,
                             &T::LiveBetElement, &T::freeBetHolder>();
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
  d.Base<VSLBaseDialog>().Fields<&T::betButtons, &T::board, &T::tab, &T::clickBlocker, &T::informationScreen, &T::tooltip, &T::chip,
                                 &T::playerPositionOnTable, &T::freeBetHolder, &T::standardBetHolder, &T::coins, &T::instructions,
                                 &T::betUnitText, &T::freeBetInfoText, &T::freeBetCountText, &T::betsAcceptedText,
                                 &T::winResultText, &T::winResultMultipliers, &T::_totalBetDisplay, &T::currentBetDisplay,
                                 &T::undoButton, &T::addButton, &T::subtractButton, &T::status, &T::result, &T::maximizeTooltip>();
  d.Methods<&T::OnUndoButtonClicked, &T::OpenInfoScreen, &T::CloseInfoScreen, &T::TryToggleView>();
}

void BTFMiniGameView::OnCreated() {
  VSLBaseDialog::OnCreated();
  for (const auto& button : betButtons) {
    button->BetButton->onClick.Add(this, [this, line = button.Get()] { OnBetButtonPressed(line->Id); });
  }
  addButton->onClick.Add(this, [this] { OnIncreaseAction.SafeInvoke(); });
  subtractButton->onClick.Add(this, [this] { OnDecreaseAction.SafeInvoke(); });
}

void BTFMiniGameView::Show(const BTFMiniGameData& data) {
  auto line = data.arrangement.begin();
  for (const auto& button : betButtons) {
    button->GetNode().SetActive(line != data.arrangement.end());
    if (line != data.arrangement.end()) button->Initialize((line++)->second);
  }
  _freeBetWorth = data.free_bet;
  instructions->text.clear();
  for (const auto& text : data.instructions) instructions->text += (instructions->text.empty() ? "" : "\n") + text;
  for (const auto* hidden : {&informationScreen, &tooltip}) (*hidden)->SetActive(false);
  for (const auto* hidden : {&status, &result, &maximizeTooltip}) (*hidden)->GetNode().SetActive(false);
  _isViewMinimized = true;
  _isGone = false;
  Tween::KillAll(*board->Get<Group>());
  board->Get<Group>()->alpha = 1;
  board->SetAnchoredPosition({ScreenSide() + board->Size().x, 0});
  tab->SetAnchoredPosition({ScreenSide() + tab->Size().x, 0});
  SetVisualsEnabled(true);
}

void BTFMiniGameView::Draw(BTFBets& bets, const BTFBetAmountController& stake) {
  for (const auto& button : betButtons) button->Draw(bets.On(button->Id));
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
  const Node& about = (*button)->GetNode();
  if (!Teach(btf_first_button, "ftue_increase_bet", "Tap again to increase your bet amount", about)) {
    Teach(btf_second_button, "ftue_place_different_bet", "Cool! You can also place a different bet!", about);
  }
  OnBetButtonClickedAction.SafeInvoke(line);
}

void BTFMiniGameView::OnUndoButtonClicked() {
  Teach(btf_undo_button, "ftue_undo_action", "Your last bet is taken back", undoButton->GetNode());
  OnUndoButtonAction.SafeInvoke();
}

bool BTFMiniGameView::Teach(std::int32_t step, const std::string& name, const std::string& text, const Node& about) {
  if (VSLFtueStateManager::HasFlag(BTF_FEATURE_NAME, step)) return false;
  VSLFtueStateManager::RequestFTUEStateUpdate(BTF_FEATURE_NAME, step);
  OnSawFtue.SafeInvoke(name);
  const float side = board->Size().x / 2 - tooltip->Size().x / 2;
  tooltip->SetAnchoredPosition({std::clamp(board->ToLocal(about.Position()).x, -side, side), tooltip->AnchoredPosition().y});
  tooltip->GetInChildren<Text>(Inactive::Included)->text = text;
  tooltip->SetActive(true);
  _tooltipEnds.Kill();
  _tooltipEnds = Tween::Call(kLessonTakes, [this] { tooltip->SetActive(false); }).Target(*this);
  return true;
}

void BTFMiniGameView::FlyChip(const BTFBets::SingleUserAction& bet) {
  const auto button = std::ranges::find(betButtons, bet.ButtonId, [](const auto& one) { return one->Id; });
  if (button == betButtons.end()) return;
  Node& flying = chip->Copy(&GetNode());
  flying.SetActive(true);
  flying.SetPosition(playerPositionOnTable->Position());
  Tween::MoveWorld(flying, (*button)->GetNode().Position(), kChipFlies).Ease(Ease::OutQuad).OnComplete(&flying, [&flying] { Destroy(&flying); });
}

// ---- Minimized and maximized

void BTFMiniGameView::Slide(Node& part, float to, Ease ease) {
  Tween::KillAll(part);
  Tween::MoveX(part, to, MAX_MIN_ANIMATION_DURATION).Ease(ease);
}

void BTFMiniGameView::MiniMaxiAutomatic(bool isMinimized) {
  if (_isGone) return;
  _isViewMinimized = isMinimized;
  TakeBoard(GetNode(), !isMinimized);
  maximizeTooltip->GetNode().SetActive(false);
  tooltip->SetActive(false);
  Slide(*board, isMinimized ? ScreenSide() + board->Size().x : 0, isMinimized ? Ease::InCubic : Ease::OutCubic);
  Slide(*tab, isMinimized ? ScreenSide() - kTabAtEdge : ScreenSide() + tab->Size().x, isMinimized ? Ease::OutBack : Ease::InCubic);
}

bool BTFMiniGameView::TryToggleView() {
  if (_isGone) return false;
  MiniMaxiAutomatic(!_isViewMinimized);
  OnMiniMaxiButtonClicked.SafeInvoke(_isViewMinimized);
  return true;
}

void BTFMiniGameView::TakeAway() {
  if (_isGone) return;
  CloseInfoScreen();
  MiniMaxiAutomatic(true);
  Slide(*tab, ScreenSide() + tab->Size().x, Ease::InCubic);
  Tween::Fade(*board->Get<Group>(), 0, kBoardFades);
  _isGone = true;
}

void BTFMiniGameView::OpenInfoScreen() { informationScreen->SetActive(true); }
void BTFMiniGameView::CloseInfoScreen() { informationScreen->SetActive(false); }

void BTFMiniGameView::DoShake() {
  Tween::ShakeRotation(*tab, 0.9f, {.strength = {0, 0, 14}}).Delay(MAX_MIN_ANIMATION_DURATION);
}

void BTFMiniGameView::ShowMaximizeTooltip() {
  maximizeTooltip->GetNode().SetActive(true);
  maximizeTooltip->Play("Intro");
  Tween::Call(DURATION_FOR_TOOLTIP, [this] { maximizeTooltip->Play("Outro"); }).Target(*maximizeTooltip);
}

// ---- What comes of it

void BTFMiniGameView::SetBetsAcceptedText(const std::string& text) {
  _statusEnds.Kill();
  status->GetNode().SetActive(!text.empty());
  if (text.empty()) return;
  betsAcceptedText->text = text;
  status->Play("Intro");
  _statusEnds = Tween::Call(DURATION_TO_SHOW_BETS_INFO_TEXT, [this] { status->Play("Outro"); }).Target(*this);
}

float BTFMiniGameView::ShowConsecutiveWins(const std::vector<BTFSingleResult>& wins) {
  std::int64_t total = 0;
  std::string lines;
  for (const auto& win : wins) {
    total += win.winAmount;
    lines += win.title + " x " + MultiplierText(win.multiplier) + "\n";
  }
  if (!lines.empty()) lines.pop_back();
  SetBetsAcceptedText("");
  winResultMultipliers->text = lines;
  result->GetNode().SetActive(true);
  coins->SetActive(true);
  result->Play("win");
  Tween::Value<std::int64_t>(0, total, 0.8f, [this](std::int64_t now) { winResultText->text = TextHelper::CurrencyString(now, false); })
      .Target(*result);
  StartRoutine(ShowWins(wins));
  return WIN_ANIMATION_LENGTH;
}

// Each line's cards light up in turn.
Routine BTFMiniGameView::ShowWins(std::vector<BTFSingleResult> wins) {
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
  if (_isGone) return FadeOutComplete();
  TakeAway();
  Tween::Call(MAX_MIN_ANIMATION_DURATION, [this] { FadeOutComplete(); }).Target(*this);
}

void BTFMiniGameView::OnDisabled() {
  VSLBaseDialog::OnDisabled();
  Tween::KillAll(*this);
  TakeBoard(GetNode(), false);
  OnDialogCloseAction.SafeInvoke();
}

}  // namespace Vostrel
