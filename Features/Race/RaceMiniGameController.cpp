/*
 * Takes a bet on a race contestant, asks the server for the result and plays it out over time.
 * _round carries the control: Bet moves Betting to Asking, an accepted answer leads into Race,
 * which goes through Racing to Over, and OnRefused falls back to Betting. The clock, the drawn
 * runs and the outcome are kept here and not in the view, since _view may have become null after a
 * wait; code that resumes later checks it before drawing. ShowRound rebuilds the dialog from this
 * state, for a new round as well as on reopening in the middle of one.
 */
#include "Features/Race/RaceMiniGameController.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/AppManager.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Screens/HUDManager.h"
#include "App/Session/ModelsManager.h"
#include "App/TopBar/VSLCurrenciesUpdateRegistry.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Helpers/TextHelper.h"
#include "Core/Server/ServerCommunicationService.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Features/MiniGames/MiniGame.h"
#include "Features/Wallet/IVSLWalletService.h"

namespace Vostrel {
namespace {

using enum RaceMiniGameHeaderState;

constexpr auto kDialog = VSLDialogsEnum::race;
constexpr float kHurry = 4;

const auto game = MiniGame::Of<RaceMiniGameTableResponse, RaceMiniGameModel, RaceMiniGameController>(MiniGameType::race, kDialog);

std::int64_t ChipsAtTable() { return Models().playerModel ? Models().playerModel->potOnTable : 0; }

// The contestant's index goes out as bet_option and is later compared with winning_option, so both
// sides must count lanes from 0. A default index outside the list is sent as an empty value rather
// than used to read bets.
auto Start(const RaceMiniGameModel& model, std::size_t contestant) {
  const auto& [bets, first] = std::tie(model.table.bets, model.table.default_bet_index);
  const bool hasDefault = first >= 0 && static_cast<std::size_t>(first) < bets.size();
  return Ask<RaceMiniGameOutcomeResponse>("mini_game_start",
                                          {{"game_type", Boxed("race")},
                                           {"bet_option", static_cast<std::int32_t>(contestant)},
                                           {"is_free_bet", model.HasFreeBet()},
                                           {"table_id", Models().curTableId},
                                           {"wallet", ChipsAtTable()},
                                           {"game_id", Models().curGameId},
                                           {"session_id", Boxed(AppManager::Instance()->SessionID)},
                                           {"default_bet", hasDefault ? Boxed(bets[first]) : Boxed()},
                                           {"bet_amount", model.BetAmount()}},
                                          FieldNameJson());
}

void Report(const RaceMiniGameModel& model, const std::string& event, const std::string& clicked = {}, const std::string& closedBy = {}) {
  using enum VSLDataKey;
  AnalyticsManager::Parameters about{{event_type, Boxed(event)},          {mini_game_type, Boxed("race")},
                                     {bundle_id, Boxed(model.BundleId)},  {bundle_version, Boxed(model.BundleVersion)},
                                     {wallet, Boxed(ChipsAtTable())},     {table_id, Boxed(Models().curTableId)},
                                     {game_id, Boxed(Models().curGameId)}};
  if (!clicked.empty()) about[action] = Boxed(clicked);
  if (!closedBy.empty()) about[type] = Boxed(closedBy);
  AnalyticsManager::LogEvent(VSLEventNames::mini_game, std::move(about));
}

}  // namespace

// The model is cast without a check, so it must be a RaceMiniGameModel. Definitions of another
// type become null, and the dialog then refuses to open.
void RaceMiniGameController::Initialize(std::shared_ptr<BaseMiniGameModel> model, Ref<BaseMiniGameDefinitions> definitions) {
  _model = std::static_pointer_cast<RaceMiniGameModel>(model);
  _definitions = dynamic_cast<RaceMiniGameDefinitions*>(definitions.Get());
}

// ---- The dialog

bool RaceMiniGameController::IsDialogEnabled() const { return DialogsManager::Instance()->IsShowing(kDialog); }

// Closing a dialog that isn't open counts as success, and so does opening one that already shows.
// Opening fails without definitions or when no race view comes back.
bool RaceMiniGameController::TrySetMiniGameDialogEnabled(bool isEnabled, const std::string& closeSource) {
  if (!isEnabled) {
    const bool isLeaving = closeSource == kTableIsLeft;
    // The race won't reach its end, where the balance is asked for.
    if (isLeaving && (_round == Round::Asking || _round == Round::Racing)) AskForBalance();
    if (!_view) return true;
    Report(*_model, "mini_game_close", {}, closeSource);
    // _view is cleared before its node is destroyed, so nothing that runs during the destruction
    // can reach it through this controller. An ordinary close goes through the view instead, and
    // OnDialogClosed clears the pointer.
    if (isLeaving) Destroy(&std::exchange(_view, nullptr)->GetNode());
    else _view->OnCloseClick();
    return true;
  }
  if (!_definitions) {
    VSLLogger::LogException("Cant start race mini game, Model is null.");
    return false;
  }
  if (IsDialogEnabled()) return true;
  // Described reads _definitions, so this has to stay below the null check.
  const RaceMiniGameDialogData data{Described(_model->table.multipliers)};
  _view = dynamic_cast<RaceMiniGameMainView*>(DialogsManager::Instance()->ShowDialog(kDialog, data));
  if (!_view) return false;
  // Kept here because Race needs the length also while the dialog is closed.
  _length = _view->RaceSequenceLength();
  Listen();
  _view->SetEnabledNewRoundButton(_model->Enabled);
  ShowRound();
  Report(*_model, "mini_game_open");
  return true;
}

void RaceMiniGameController::Listen() {
  auto& view = *_view;
  view.OnBetPlacedEvent.AddOnce(this, &RaceMiniGameController::OnBetPlaced);
  view.OnBetIndexChangedEvent.AddOnce(this, &RaceMiniGameController::OnBetIndexChanged);
  view.OnInfoClickEvent.AddOnce(this, &RaceMiniGameController::OnInfoClicked);
  view.OnNewRoundClickEvent.AddOnce(this, &RaceMiniGameController::OnNewRoundClicked);
  view.OnTrackTappedEvent.AddOnce(this, &RaceMiniGameController::OnTrackTapped);
  view.OnDialogClosedEvent.AddOnce(this, &RaceMiniGameController::OnDialogClosed);
  // Emptying the event first leaves this lambda as its one handler, however often the dialog is
  // opened.
  view.OnCloseClickEvent = {};
  view.OnCloseClickEvent.Add(this, [this](const std::string& source) { OnDialogCloseClickEvent.SafeInvoke(source); });
}

// _round stays as it is, so a pending answer or a running race carries on without a view. The info
// timer has to go first, as its callback draws on _view.
void RaceMiniGameController::OnDialogClosed() {
  _infoEnds.Kill();
  _view = nullptr;
  ShowWallet(false);
  OnDialogClosedEvent.SafeInvoke();
}

// The exchange stores the new state and yields the old one, so repeated calls with the same value
// send no second request.
void RaceMiniGameController::ShowWallet(bool isShown) {
  if (std::exchange(_isWalletShown, isShown) == isShown) return;
  GetService<IVSLWalletService>()->RequestSetWalletCurrencyView(isShown, VSLItemType::Chips, "race");
}

void RaceMiniGameController::ShowRound() {
  ShowWallet(_round == Round::Betting || _round == Round::Over);  // during the race the balance could give the winner away
  ShowBetControls();
  if (_round == Round::Betting || _round == Round::Asking) {
    _view->SetBetState();
    for (std::size_t i = 0; i < _view->ContestantsCount(); ++i) _view->MoveContestant(i, _definitions->_contestantStartLocalXPosition);
    SetHeaderState(title);
    if (_round == Round::Asking) ShowAsking();
    return;
  }
  ShowOutcome();
  ShowRaceMoment();
  // Over is met here just when the dialog is reopened after the finish, so the end is shown
  // without its animation. Race calls ShowEnd itself when the finish is watched.
  if (_round == Round::Over) return ShowEnd(false);
  _view->SetRaceState();
  SetHeaderState(bet);
}

void RaceMiniGameController::ShowBetControls() {
  const auto& bets = _model->table.bets;
  const auto step = _model->betIndex;
  const bool isFree = _model->HasFreeBet(), isAsking = _round == Round::Asking;
  // Steps are shown from 1, and 0 stands for a free bet. With five bets and betIndex 0 the label
  // gets step 1 of 5, and only the increase button is enabled; at index 4 only the decrease button
  // is.
  _view->UpdateBetAmountText(isFree ? "FREE" : TextHelper::CurrencyString(bets[step]), isFree ? 0 : step + 1, bets.size());
  _view->SetBetAmountButtonsEnabled(!isFree && !isAsking && step + 1 < bets.size(), !isFree && !isAsking && step > 0);
}

// Needs _round to be Asking already, since ShowBetControls reads it to disable both step buttons.
// Runs when the bet is placed and again if the dialog is reopened before the answer.
void RaceMiniGameController::ShowAsking() {
  ShowWallet(false);
  _view->SetBetButtonsInteractableState(false);
  _view->HighlightChosenContestant(_contestant);
  ShowBetControls();
}

void RaceMiniGameController::SetHeaderState(RaceMiniGameHeaderState state) {
  _infoEnds.Kill();
  _header = state;
  _view->SetHeaderState(state);
}

void RaceMiniGameController::OnInfoClicked() {
  if (_infoEnds.IsAlive()) return SetHeaderState(_header);
  // Goes to the view directly, not through SetHeaderState, so _header still holds the state to
  // return to. A second click while the timer runs returns to it at once.
  _view->SetHeaderState(info);
  _infoEnds = Tween::Call(_model->InfoHeaderTimeout, [this] { SetHeaderState(_header); }).Target(*_view);
}

// ---- Bets

void RaceMiniGameController::OnNewRoundClicked() {
  if (_round != Round::Over) return;
  _round = Round::Betting;
  ShowRound();
  Report(*_model, "mini_game_click_button", "new round");
}

void RaceMiniGameController::OnBetIndexChanged(bool isIncrease) {
  if (_round != Round::Betting) return;
  _model->StepBet(isIncrease);
  ShowBetControls();
}

void RaceMiniGameController::OnBetPlaced(std::size_t contestant) {
  // A second tap finds the round in Asking and is dropped, so one round can't send two bets.
  if (_round == Round::Betting) Bet(contestant);
}

Task<> RaceMiniGameController::Bet(std::size_t contestant) {
  co_await EndWith(this);
  _round = Round::Asking;
  _contestant = contestant;
  // The amount and the free flag are fixed before the wait, because the answer changes
  // freeBetsLeft and with it what the model returns. If the last free bet is used, BetAmount
  // afterwards gives a table bet, while _bet still holds the free amount.
  _bet = _model->BetAmount();
  const bool isFree = _model->HasFreeBet();
  ShowAsking();
  Report(*_model, "mini_game_click_button", "bet");
  const auto answer = co_await Start(*_model, contestant);
  if (answer) co_return OnAnswered(*answer, isFree);
  const auto& error = answer.error;
  VSLLogger::LogException(Format("Start mini game failed, error code: {0}\nMessage: {1}", error.ErrorCode, error.Message));
  const bool isSent = error.ErrorCode != VSLServerMessageError::Offline;
  if (isSent) AskForBalance();  // the bet may have reached the server
  // A reply with an error shows the server's own message. Without a reply the text depends on
  // whether the request could have gone out.
  OnRefused(answer.reply ? error.Message : isSent ? "No answer. See your balance" : "No connection");
}

void RaceMiniGameController::OnAnswered(const RaceMiniGameOutcomeResponse& outcome, bool isFree) {
  // The switch stops further rounds but not this one: the answer is still handled below.
  if (outcome.is_killswitch_engaged) {
    OnMiniGameKillswitchEvent.SafeInvoke(MiniGameType::race);
    if (_view) _view->SetEnabledNewRoundButton(false);
  }
  if (!outcome.has_enough_chips) {
    OnRefused("You have too few chips");
    return OfferChips();
  }
  // Stored before the refusal below, so that the controls redrawn by OnRefused follow the server's
  // count. With 0 left they show the paid bets again.
  if (isFree) _model->freeBetsLeft = outcome.free_bets_left;
  if (isFree && !outcome.is_free_bet) {
    VSLLogger::LogException("Mini game error: model specified user has a free bet but server declined use.");
    return OnRefused("No free bets left today");
  }
  // RaceFinalRun draws one curve for each contestant sprite, so the winner must be one of them.
  // With four sprites 0 to 3 pass, and the default of -1 is refused.
  const auto contestants = static_cast<std::int32_t>(_definitions->_contestantsSprites.size());
  if (outcome.winning_option < 0 || outcome.winning_option >= contestants) {
    VSLLogger::LogException(Format("Nobody wins this race: {0}", outcome.winning_option));
    AskForBalance();
    return OnRefused("No race. See your balance");
  }
  if (!isFree) VSLCurrenciesService::Instance()->TryConsumeCurrency(VSLCurrency::chips, _bet);
  VSLCurrenciesUpdateRegistry::Instance()->UpdateCurrencies();  // labels drop by the bet also when it wins
  const auto reward = outcome.reward_data.find(VSLCurrency::chips);
  // reward_data tells what the bet would pay, also when it lost, so the winner has to be compared
  // before anything is credited.
  const bool isWon = outcome.winning_option == static_cast<std::int32_t>(_contestant);
  if (isWon && reward != outcome.reward_data.end()) _prize = Hud().Credit(VSLCurrenciesModel{*reward});
  // Race takes the winner from _outcome, so this must come before the call.
  _outcome = outcome;
  Race();
}

void RaceMiniGameController::OfferChips() {
  const auto* table = Models().GetCurrentTableData();
  if (!table || !_view) return;
  DialogsManager::Instance()->ShowNoChipsDialog(*table, VSLDialogPurchaseType::MID_GAME_PURCHASE, VSLPurchaseTrigger::mini_game);
}

void RaceMiniGameController::OnRefused(const std::string& message) {
  // Set even without a view, so that the next opening offers a bet instead of waiting for an
  // answer.
  _round = Round::Betting;
  if (!_view) return;
  ShowRound();
  _view->ShowMessage(message);
}

// ---- The race

Task<> RaceMiniGameController::Race() {
  co_await EndWith(this);
  _round = Round::Racing;
  // Drawn once per race. Positions then depend on the time alone, so a reopened dialog finds the
  // runners where they would have been.
  _finalRun = RaceFinalRun(_definitions, static_cast<std::size_t>(_outcome.winning_option));
  _seconds = 0;
  _speed = 1;
  if (_view) ShowRound();
  // The clock advances with or without a view. At speed 4 a frame of 0.02 seconds adds 0.08, so 12
  // remaining seconds pass in 3. The last step may overshoot _length.
  while (_seconds < _length) {
    co_await NextFrame();
    _seconds += _speed * static_cast<float>(Clock::Delta());
    if (_view) ShowRaceMoment();
  }
  _round = Round::Over;
  // Let go before ShowEnd brings the wallet view back.
  _prize.reset();
  AskForBalance();
  if (_view) ShowEnd(true);
}

void RaceMiniGameController::OnTrackTapped() {
  // The higher speed lasts until the finish; Race sets it back to 1 for the next one.
  if (_round == Round::Racing) _speed = kHurry;
}

void RaceMiniGameController::ShowRaceMoment() {
  _view->SetSequenceTime(_seconds);
  // PositionOf looks its curve up with at(), so the view may not have more contestants than the
  // definitions have sprites.
  for (std::size_t i = 0; i < _view->ContestantsCount(); ++i) _view->MoveContestant(i, _finalRun.PositionOf(i, _seconds));
}

void RaceMiniGameController::ShowEnd(bool isAnimated) {
  ShowWallet(true);
  const bool isWon = _outcome.winning_option == static_cast<std::int32_t>(_contestant);
  if (isWon) _view->SetWinState(isAnimated);
  else _view->SetLoseState(isAnimated);
  SetHeaderState(isWon ? win : title);
}

// Shows what the server's answer told, except for the winner: each lane's multiplier and what the bet would pay.
void RaceMiniGameController::ShowOutcome() {
  _view->HighlightChosenContestant(_contestant);
  const auto multipliers = Described(_outcome.multipliers);
  _view->UpdateInGameMultipliers(multipliers);
  const auto reward = _outcome.reward_data.find(VSLCurrency::chips);
  // Without chips in the answer the bet header keeps its former content, and the race still runs.
  if (reward == _outcome.reward_data.end()) {
    return VSLLogger::LogException("Mini game outcome didn't have chips in the reward data");
  }
  // The answer lists multipliers by lane, so the contestant's index picks its own, provided the
  // list is long enough.
  if (_contestant >= multipliers.size()) {
    return VSLLogger::LogException("Failed to update bet header for mini game: race\nMultipliers list is invalid.");
  }
  _view->UpdateBetHeaderView({.ChosenContestantSprite = _definitions->GetContestantSprite(_contestant),
                              .BetAmount = _bet,
                              .TotalReward = reward->second,
                              .Multiplier = multipliers[_contestant]});
}

// A multiplier's picture is chosen by the place of its name in the table's own list.
std::vector<MiniGameMultiplier> RaceMiniGameController::Described(const RaceMultipliers& multipliers) const {
  std::vector<MiniGameMultiplier> described;
  const auto& known = _model->table.multipliers;
  for (const auto& [name, amount] : multipliers) {
    // In a table list of x2, x3, x5 the name x5 gives place 2. An unknown name gives 3, the list's
    // size, and with three pictures that yields a null sprite and a report.
    const auto place = static_cast<std::size_t>(std::distance(known.begin(), known.find(name)));
    described.push_back({_definitions->GetMultiplierSprite(place), amount, name});
  }
  return described;
}

}  // namespace Vostrel
