/*
 * Runs one round of flop bets per hand, driven by table states, server notices and the view's
 * callbacks. A new hand opens the dialog and BeginHand clears the board; taps then collect bets
 * locally, and nothing is sent until the closing notice leads to SendBets. The answer and the flop
 * may come in either order, so both end in TryShowResults, which acts on the later one.
 * _currentBtfCycleState decides which events still count, and _hand ties an answer to its hand. If
 * the dialog goes before a win was seen, ShowPrize puts it on the table instead.
 */
#include "Features/BetOnFlop/BTFMiniGameController.h"

#include "App/AppManager.h"
#include "App/Content/DownloadManager.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Dialogs/OpenInTurn.h"
#include "App/Purchases/PurchaseResponseManager.h"
#include "App/Session/AwayManager.h"
#include "App/Session/ModelsManager.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Helpers/TextHelper.h"
#include "Core/Server/ServerCommunicationService.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Features/BetOnFlop/BTFAnalytics.h"
#include "Features/MiniGames/MiniGame.h"
#include "Features/MiniGames/MiniGameManager.h"
#include "Features/Table/GameEnum.h"
#include "Features/Table/GameManager.h"
#include "Features/Table/TableModel.h"
#include "Features/Table/TableNotices.h"
#include "Features/Wallet/IVSLWalletService.h"

namespace Vostrel {
namespace {

constexpr auto kDialog = VSLDialogsEnum::bet_on_flop;
constexpr float kMessageStays = 2.5f, kPrizeStays = 3;
constexpr double kToRead = 1.5;  // seconds, after which a result counts as seen

// A 0 in either field matches whatever is being played, as OnBettingClosed tests both, so a notice
// without ids still closes betting.
struct BTFCloseTableNoticeResponse {
  std::int32_t gameId = 0, gameNo = 0;
  static void Describe(Description<BTFCloseTableNoticeResponse>& d) {
    d.Fields<&BTFCloseTableNoticeResponse::gameId, &BTFCloseTableNoticeResponse::gameNo>();
  }
};
void OnClosed(const BTFCloseTableNoticeResponse& notice) { BTFMiniGameController::OnGotBTFClose.SafeInvoke(notice.gameId, notice.gameNo); }
void OnCancelled() { BTFMiniGameController::OnGotBTFCancellAction.SafeInvoke(); }

const TableNotices notices{{"bet_on_flop_closed", Push<OnClosed>}, {"bet_on_flop_canceled", Push<OnCancelled>}};
const OpenInTurn openInTurn{{kDialog}, OpenInTurn::Alone::Closes};
const auto game = MiniGame::Of<BTFMiniGameData, BTFMiniGameModel, BTFMiniGameController>(MiniGameType::bet_on_flop, kDialog);

auto Send(const std::vector<SingleBet>& bets, std::int32_t hand) {
  return Ask<BTFPlayerBetData>("bet_on_flop_v2",
                               {{"cid", Boxed(Models().PlayerId())}, {"gameId", Models().curGameId}, {"gameNo", hand}, {"bets", bets}},
                               FieldNameJson());
}

std::int64_t Balance(VSLCurrency currency) { return VSLCurrenciesService::Instance()->Balance(currency); }

}  // namespace

BTFMiniGameController::BTFMiniGameController() {
  Table().GotState.Add(this, &BTFMiniGameController::OnTableState);
  OnGotBTFClose.Add(this, &BTFMiniGameController::OnBettingClosed);
  OnGotBTFCancellAction.Add(this, &BTFMiniGameController::OnBettingCancelled);
  GetService<IVSLEventsService>()->AddEventListener(this, &BTFMiniGameController::OnBackFromAway);
  PurchaseResponseManager::Instance()->PurchaseEndedEvent.Add(this, &BTFMiniGameController::OnPurchaseEnded);
}

void BTFMiniGameController::Initialize(std::shared_ptr<BaseMiniGameModel> model, Ref<BaseMiniGameDefinitions>) {
  _model = std::static_pointer_cast<BTFMiniGameModel>(model);
  _freeBetsAtJoin = _model->table.freeBetsCount;
  _shakeManager.emplace(_model->table.shake_limit);
  _betAmountController.BetAmountChanged.Add(this, &BTFMiniGameController::Draw);
}

// ---- Opening and closing

bool BTFMiniGameController::IsDialogEnabled() const { return DialogsManager::Instance()->IsShowing(kDialog); }

// Closing reports true even when there is nothing to close. Opening reports false only without a
// table or when the dialog doesn't come up as a BTFMiniGameView; if it is already showing, the
// call changes nothing, so bets on the board survive it.
bool BTFMiniGameController::TrySetMiniGameDialogEnabled(bool isEnabled, const std::string& closeSource) {
  if (!isEnabled) {
    if (!_miniGameMainView) return true;
    // Leaving the table destroys the view at once, without its closing animation. The pointer is
    // emptied first, so a Draw during the destruction finds no view.
    if (closeSource == kTableIsLeft) Destroy(&std::exchange(_miniGameMainView, nullptr)->GetNode());
    else if (IsDialogEnabled()) _miniGameMainView->Leave();
    return true;
  }
  const auto table = GameManager::Instance();
  if (!table) return false;
  if (IsDialogEnabled()) return true;
  _miniGameMainView = dynamic_cast<BTFMiniGameView*>(DialogsManager::Instance()->ShowDialog(kDialog, _model->table));
  if (!_miniGameMainView) return false;
  table->SetBtfParent(_miniGameMainView->GetNode());
  MiniGameManager::Instance()->DisableExternalMiniGames("");
  Listen();
  BeginHand();
  return true;
}

bool BTFMiniGameController::TryMinimizeMiniGameDialog() {
  return _miniGameMainView && !_miniGameMainView->IsMinimized() && _miniGameMainView->TryToggleView();
}

void BTFMiniGameController::Listen() {
  auto& view = *_miniGameMainView;
  view.OnBetButtonClickedAction.AddOnce(this, &BTFMiniGameController::OnBet);
  view.OnMiniMaxiButtonClicked.AddOnce(this, &BTFMiniGameController::OnMiniMaxi);
  view.OnDialogCloseAction.AddOnce(this, &BTFMiniGameController::OnDialogGone);
  // Listen runs at each opening, perhaps on a view that still has its callbacks from the last
  // hand. A lambda can't be recognised as already added, so the callback is emptied first;
  // otherwise one tap could undo two bets.
  view.OnUndoButtonAction = {};
  view.OnUndoButtonAction.Add(this, [this] {
    _bets.Undo();
    Draw();
  });
  view.OnSawFtue = {};
  view.OnSawFtue.Add(this, [](const std::string& name) { BTFAnalytics::Impression(name); });
  view.OnIncreaseAction.AddOnce(&_betAmountController, &BTFBetAmountController::IncreaseAmountClicked);
  view.OnDecreaseAction.AddOnce(&_betAmountController, &BTFBetAmountController::DecreaseAmountClicked);
  GameManager::Instance()->OnFlopCardsOpen().AddOnce(this, &BTFMiniGameController::OnFlop);
  view.StartRoutine(FollowTurn());
}

void BTFMiniGameController::OnDialogGone() {
  ShowWallet(false);
  // Wins are paid with the flop, whether or not they were shown.
  if (std::exchange(_latestReceivedPlayerData, std::nullopt)) AskForBalance();
  _currentBtfCycleState = BtfCycleState::PRE_GAME;
  OnDialogClosedEvent.SafeInvoke();
}

// The call is tied to the view, whose OnDisabled kills its tweens, so it can't reach a view that
// closed sooner.
void BTFMiniGameController::CloseIn(float seconds) {
  Tween::Call(seconds, [view = _miniGameMainView] { view->Leave(); }).Target(*_miniGameMainView);
}

// Only a change is passed on, so callers can repeat a state and the wallet service gets show and
// hide in turn.
void BTFMiniGameController::ShowWallet(bool isShown) {
  if (std::exchange(_isWalletShown, isShown) == isShown) return;
  GetService<IVSLWalletService>()->RequestSetWalletCurrencyView(isShown, VSLItemType::Chips, "BTF_MINI_GAME_CONTROLLER");
}

// ---- The board

void BTFMiniGameController::BeginHand() {
  _currentBtfCycleState = BtfCycleState::PRE_BETS;
  _latestReceivedPlayerData.reset();
  _cards.clear();
  _hasFolded = false;
  // On the first hand the larger number counts: with 3 free bets told by the table and a balance
  // of 0, the board starts with 3. The exchange leaves 0 behind, so later hands go by the balance.
  _bets.Reset(std::max(Balance(VSLCurrency::btf), std::exchange(_freeBetsAtJoin, 0)));
  _betAmountController.Initialize(_model->table.bet_units);
  Draw();

  using enum BTFMinigameShakeManager::Reminder;
  const bool isMinimized = _shakeManager->IsMinimized();
  BTFAnalytics::Impression("open_bet_on_flop", isMinimized ? "hidden" : "visible");
  const auto reminder = isMinimized ? _shakeManager->OnNewHand() : Open;
  _miniGameMainView->MiniMaxiAutomatic(reminder != Open);
  // MiniMaxiAutomatic doesn't lead to OnMiniMaxi, so the wallet is set here, and the shake manager
  // isn't told of a choice that the player didn't make.
  ShowWallet(reminder == Open);
  if (reminder == Shake) _miniGameMainView->StartRoutine(_miniGameMainView->DoShake());
  if (reminder == Tooltip) _miniGameMainView->StartRoutine(_miniGameMainView->ShowMaximizeTooltip());
}

void BTFMiniGameController::Draw() {
  if (_miniGameMainView) _miniGameMainView->Draw(_bets, _betAmountController);
}

void BTFMiniGameController::OnBet(std::int32_t line) {
  if (_currentBtfCycleState != BtfCycleState::PRE_BETS || _betAmountController.CurrentBetAmount() <= 0) return;
  const auto bet = _bets.Place(line, _betAmountController.CurrentBetAmount(), Balance(VSLCurrency::chips));
  if (bet) {
    _miniGameMainView->FlyChip(*bet);
    return Draw();
  }
  if (const auto* table = Models().GetCurrentTableData()) {
    DialogsManager::Instance()->ShowNoChipsDialog(*table, VSLDialogPurchaseType::MID_GAME_PURCHASE, VSLPurchaseTrigger::mini_game);
  }
}

void BTFMiniGameController::OnMiniMaxi(bool isMinimized) {
  ShowWallet(!isMinimized);
  if (!isMinimized) return _shakeManager->Maximize();
  _shakeManager->Minimize();
  BTFAnalytics::Impression("close_bet_on_flop", _bets.IsEmpty() ? "no_bet" : "user_bet", "click");
}

void BTFMiniGameController::OnPurchaseEnded(const VSLAfterPurchaseData&, const PurchaseOutcome& outcome) {
  if (outcome.status != VSLPurchaseStatus::Verified || _currentBtfCycleState != BtfCycleState::PRE_BETS) return;
  // Free bets already on the board come off the balance: with a balance of 5, 2 placed and 1 left,
  // 3 are left now. The maximum keeps a balance that is still behind from taking free bets away.
  _bets.freeBetsLeft = std::max(_bets.freeBetsLeft, Balance(VSLCurrency::btf) - _bets.FreeBetsPlaced());
  Draw();
}

// ---- The table

void BTFMiniGameController::OnTableState() {
  const auto& state = Table().gameData;
  const auto& player = Models().playerModel;
  if (!state || !player) return;
  const auto stage = state->hand;
  const auto hide = [] { MiniGameManager::Instance()->HideActiveMiniGame("MiniGameManager", MiniGameType::bet_on_flop); };
  const bool isOver = stage >= GameEnum::GAME_HAND_TURN || state->gameNo != _hand;  // the next card needs the result's place
  // TellUnseenWin comes first, because closing the dialog drops the answer and the state that it
  // reads.
  if (isOver && IsDialogEnabled() && _currentBtfCycleState != BtfCycleState::PRE_BETS) {
    TellUnseenWin();
    hide();
  }
  const bool isWaiting = player->playerAction == GameEnum::GAME_ACTION_WAIT;
  // The exchange stands last, so that a hand is marked only when the board is to open for it.
  // Going from 41 to 42 it yields 41 and opens; the next state of hand 42 yields 42 and doesn't.
  // While the player waits, _hand stays as it is, so the board can still open if the waiting ends
  // during the deal.
  if (stage == GameEnum::GAME_HAND_DEAL_PLAYERS_CARDS && !isWaiting && std::exchange(_hand, state->gameNo) != state->gameNo) {
    return MiniGameManager::Instance()->ShowMiniGame(MiniGameType::bet_on_flop);
  }
  if (!IsDialogEnabled()) return;
  const bool isFolded = player->playerAction == GameEnum::GAME_ACTION_FOLD;
  // Later table states can repeat the fold, so _hasFolded lets only the first one of a hand
  // through; BeginHand resets it.
  if (isFolded && !std::exchange(_hasFolded, true)) OnPlayerFolded();
  // The notice that closes betting didn't come.
  if ((isOver || stage >= GameEnum::GAME_HAND_FLOP) && _currentBtfCycleState == BtfCycleState::PRE_BETS) hide();
}

// A fold cancels the bets, unless the player gives up no more than a blind.
void BTFMiniGameController::OnPlayerFolded() {
  // gameData and playerModel are not tested here, as OnTableState has done so. With blinds of 50
  // and 100, a fold at an lbet of 100 keeps the bets, and one at 300 cancels them.
  const auto& table = Table().gameData->tableData;
  const auto bet = Models().playerModel->lbet;
  if (!table || bet == table->sb || bet == table->bb || _currentBtfCycleState != BtfCycleState::PRE_BETS) return;
  CancelBets("player folded");
}

// Blocks the board in the last seconds of the player's own turn.
Routine BTFMiniGameController::FollowTurn() {
  const Ref self = this;  // the routine belongs to the view, which may outlive the controller
  for (bool wasOwn = false; self;) {
    const auto& state = Table().gameData;
    _turnSecondsLeft = state ? state->turn.SecondsLeft() : 0;
    const bool isOwn = Table().isPlayerTurn();
    if (isOwn && !wasOwn) _miniGameMainView->CloseInfoScreen();
    // With a disable_time of 5 the board works at 6 seconds left and is blocked from 5 down; in
    // the turns of others it stays open.
    _miniGameMainView->SetVisualsEnabled(!isOwn || _turnSecondsLeft > _model->table.disable_time);
    wasOwn = isOwn;
    co_await Seconds(0.2);
  }
}

void BTFMiniGameController::OnBackFromAway(const VSLOnBackFromAwayEvent& event) {
  // Compares the absence with the time that FollowTurn stored last: with 10 seconds left, 8
  // seconds away keep the board and 12 close it.
  if (_currentBtfCycleState != BtfCycleState::PRE_BETS || event.Seconds < _turnSecondsLeft) return;
  MiniGameManager::Instance()->HideActiveMiniGame("", MiniGameType::bet_on_flop);
}

// ---- Bets and what comes of them

void BTFMiniGameController::OnBettingClosed(std::int32_t gameId, std::int32_t gameNo) {
  const bool isOurs = (gameId == 0 || gameId == Models().curGameId) && (gameNo == 0 || gameNo == _hand);
  if (!isOurs || !IsDialogEnabled() || _currentBtfCycleState != BtfCycleState::PRE_BETS) return;
  ShowWallet(false);
  const auto bets = _bets.LiveBets();
  if (bets.empty()) return MiniGameManager::Instance()->HideActiveMiniGame("", MiniGameType::bet_on_flop);
  for (const auto& bet : bets) BTFAnalytics::Initiated(bet, _model->table.free_bet);
  _miniGameMainView->TakeAway();
  SendBets(bets);
}

Task<> BTFMiniGameController::SendBets(std::vector<SingleBet> bets) {
  co_await EndWith(this);
  // Set before the wait, so that a second closing notice finds betting over and sends nothing.
  _currentBtfCycleState = BtfCycleState::WAITING_FOR_FLOP;
  const auto hand = _hand;
  const auto answer = co_await Send(bets, hand);
  AskForBalance();
  if (answer.reply && !answer->isEnabled) OnMiniGameKillswitchEvent.SafeInvoke(MiniGameType::bet_on_flop);
  // The answer came too late for the dialog: another hand has begun or the view is gone, so a win
  // only gets the ribbon.
  if (hand != _hand || !IsDialogEnabled()) {
    if (answer) ShowPrize(TotalWin(answer->results));
    co_return;
  }
  if (answer) {
    _miniGameMainView->SetBetsAcceptedText("Bets Accepted");
    _latestReceivedPlayerData = *answer;
    // The flop may be open already, in which case OnFlop has passed without a result to show.
    co_return TryShowResults();
  }
  BTFAnalytics::Cancelled(_bets, _model->table.free_bet, answer.error.ToString());
  // Bets that were sent may have reached the server, though no answer came.
  const bool isUnsure = !answer.reply && answer.error.ErrorCode != VSLServerMessageError::Offline;
  // An error with a reply is the server's refusal. Without a reply, only being offline counts as
  // nothing sent; any other error leaves open whether the bets were taken.
  const auto message = answer.reply ? "Bets cancelled\n" + answer.error.Message
                       : isUnsure   ? "No answer\nSee your balance"
                                    : "Bets cancelled";
  _miniGameMainView->SetBetsAcceptedText(message);
  CloseIn(kMessageStays);
}

void BTFMiniGameController::OnFlop(const std::vector<std::string>& cards) {
  if (!IsDialogEnabled()) return;
  _cards = cards;
  TryShowResults();
}

// Shows the results once both the flop and the answer have come.
void BTFMiniGameController::TryShowResults() {
  const bool isKnown = _latestReceivedPlayerData && _latestReceivedPlayerData->gameNo == _hand && !_cards.empty();
  if (!isKnown || _currentBtfCycleState != BtfCycleState::WAITING_FOR_FLOP) return;
  // Leaving WAITING_FOR_FLOP keeps a further call from showing the same result again.
  _currentBtfCycleState = BtfCycleState::HANDLING_BETS;
  _resultSince = Clock::Time();
  auto wins = _latestReceivedPlayerData->results;
  // Only winning lines go to the view. ShowWins divides its time by their number, so an empty list
  // goes to ShowLose instead.
  std::erase_if(wins, [](const BTFSingleResult& result) { return result.winAmount <= 0; });
  BTFAnalytics::Impression(wins.empty() ? "lose_animation_open" : "win_animation_open");
  ShowWallet(!wins.empty());
  CloseIn(wins.empty() ? _miniGameMainView->ShowLose() : _miniGameMainView->ShowConsecutiveWins(wins));
}

void BTFMiniGameController::TellUnseenWin() {
  // A result opened at 100 seconds is unseen until 101.5. If the answer itself is still missing,
  // nothing is told here; SendBets shows the prize when it comes.
  const bool isUnseen = _currentBtfCycleState == BtfCycleState::WAITING_FOR_FLOP ||
                        (_currentBtfCycleState == BtfCycleState::HANDLING_BETS && Clock::Time() < _resultSince + kToRead);
  if (isUnseen && _latestReceivedPlayerData) ShowPrize(TotalWin(_latestReceivedPlayerData->results));
}

// A ribbon below the board's cards, for a win that the dialog had no time to show.
void BTFMiniGameController::ShowPrize(std::int64_t win) {
  const auto table = GameManager::Instance();
  if (win <= 0 || !table) return;
  const auto prize = DownloadManager::Instance()->CopyFromBundle("Prize", _model->BundleId, &table->GetNode());
  if (!prize) return;
  table->SetBtfParent(*prize);
  prize->FindDescendant("amount")->Get<Text>()->text = "+" + TextHelper::CurrencyString(win, false);
  prize->SetActive(true);
  Tween::Call(kPrizeStays, [prize] { Destroy(prize.Get()); }).Target(*prize);
}

void BTFMiniGameController::OnBettingCancelled() {
  if (!IsDialogEnabled() || _currentBtfCycleState == BtfCycleState::HANDLING_BETS) return;
  CancelBets();
}

// For bets that the server has not taken, or has given back.
void BTFMiniGameController::CancelBets(const std::string& reason) {
  // From PRE_GAME, TryShowResults does nothing even if an answer and the flop still come.
  _currentBtfCycleState = BtfCycleState::PRE_GAME;
  if (_bets.IsEmpty()) return MiniGameManager::Instance()->HideActiveMiniGame(reason, MiniGameType::bet_on_flop);
  BTFAnalytics::Cancelled(_bets, _model->table.free_bet, reason);
  _miniGameMainView->TakeAway();
  _miniGameMainView->SetBetsAcceptedText("Bets cancelled");
  CloseIn(kMessageStays);
}

}  // namespace Vostrel
