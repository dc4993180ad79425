/*
 * Runs the offer of a rabbit hunt from joining a table to the next hand. A new game id makes Join
 * ask the server for state and price and build the button once. The end of a round then collects
 * the open places, shows the button and starts its timer; a press goes through Use, which turns
 * the bought cards or tells them in words. Reset ends an offer and raises _offer, by which Use
 * knows after its wait that its hand is over. Most handlers do nothing until _isFeatureEnabled is
 * set.
 */
#include "Features/RabbitHunt/VSLRabbitHuntController.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/Dialogs/InfoToaster.h"
#include "App/Session/ModelsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Server/VSLSocketIOHandler.h"
#include "Features/Table/Card.h"
#include "Features/Table/TableConnection.h"
#include "Features/Table/TableModel.h"

namespace Vostrel {
namespace {

const Registered<VSLRabbitHuntController> registered;

const std::string RABBIT_HUNT_FEATURE_NAME = "rabbit_hunt", RABBIT_DISPLAYED_IMPRESSION_NAME = "rabbit_hunt_open",
                  RABBIT_CLICK_IMPRESSION_NAME = "rabbit_hunt_click";
constexpr double kToSee = 1.2;  // seconds in which revealed cards turn and can be read

// "Q♣ 8♠ 3♣"
std::string InWords(const std::vector<std::int32_t>& places, const std::vector<std::string>& board) {
  std::string words;
  for (const auto place : places) {
    // The server's board may be shorter than the places asked for. With three cards and places {3,
    // 4} the words stay empty, and Tell then shows nothing.
    if (place >= std::ssize(board)) continue;
    const Card card(board[static_cast<std::size_t>(place)]);
    words += Format("{0}{1}{2}", words.empty() ? "" : " ", card.StrFace(), card.AsciiSuit());
  }
  return words;
}

// For bought cards that the board can't show any more.
void Tell(const std::string& cards) {
  if (!cards.empty()) ShowInfo("Your rabbit hunt found " + cards);
}

AnalyticsManager::Parameters AboutHand() {
  return {{VSLDataKey::game_id, Boxed(std::to_string(Models().curGameId))},
          {VSLDataKey::game_no, Boxed(std::to_string(Models().currentGameNo))}};
}

}  // namespace

void VSLRabbitHuntController::Describe(Description<VSLRabbitHuntController>& d) {
  using T = VSLRabbitHuntController;
  d.Base<VSLBaseMono>().Injected<&T::_rabbitHuntService>();
  d.Fields<&T::cardsController, &T::rabbitHuntButtonPanel, &T::rabbitButtonFreePriceText>();
}

// Places count from 0, so stage 7 gives {3, 4}. Any stage outside 4 to 9 gives none, and
// OnRoundEnded then hides the panel.
std::vector<std::int32_t> VSLRabbitHuntController::NextPlaces(std::int32_t stage) {
  if (stage == 4 || stage == 5) return {0, 1, 2};
  if (stage == 6 || stage == 7) return {3, 4};
  if (stage == 8 || stage == 9) return {4};
  return {};
}

// ---- Joining a table

void VSLRabbitHuntController::OnStart() {
  Init();
  if (!_rabbitHuntService) return;
  EventsService->AddEventListener<VSLOnGameResetTableEvent>(this, &VSLRabbitHuntController::Reset);
  EventsService->AddEventListener(this, &VSLRabbitHuntController::OnRoundEnded);
  EventsService->AddEventListener<VSLOnBetAllInPerformedEvent>(this, &VSLRabbitHuntController::OnAllIn);
  EventsService->AddEventListener<VSLOnSocketReconnectEvent>(this, &VSLRabbitHuntController::OnReconnected);
  Table().GotState.Add(this, &VSLRabbitHuntController::OnState);
  // The table's state may have come before the handler was added. Without a game this call does
  // nothing.
  OnState();
}

void VSLRabbitHuntController::OnState() {
  const auto game = Models().curGameId;
  // The state comes again and again for the same game, and only a changed id goes on to Join. An
  // id of 0 leaves _game as it was.
  if (game == 0 || std::exchange(_game, game) == game) return;
  // Reset must come before the flag is cleared, as it returns at once without it and the old offer
  // would stay on the table.
  Reset();
  _isFeatureEnabled = false;
  Join(game);
}

// The state's answer may have been lost with the connection.
void VSLRabbitHuntController::OnReconnected() {
  if (_isFeatureEnabled) return;
  _game = 0;
  OnState();
}

Task<> VSLRabbitHuntController::Join(std::int32_t game) {
  co_await EndWith(this);
  const auto state = co_await _rabbitHuntService->GetRabbitHuntState();
  // Another table was joined during the wait, so this answer is about the former one.
  if (game != _game) co_return;
  if (state.error.ErrorCode == VSLServerMessageError::TimedOut) _game = 0;  // the table's next state asks again
  if (!state) co_return VSLLogger::LogError("Rabbit hunt couldn't get state on join table.");
  const auto assets = _rabbitHuntService->RabbitHuntAssetReferences();
  if (!state->FeatureEnabled || !assets) co_return;
  _nextUsePriceMetadata = state->PriceMetadata;
  // The button outlives a change of tables. A second copy would lie on the first, with a handler
  // of its own.
  if (!_rabbitHuntButtonComponent) {
    _rabbitHuntButtonComponent = assets->Button->Copy(rabbitHuntButtonPanel.Get()).Get<VSLRabbitHuntButtonComponent>();
    _rabbitHuntButtonComponent->OnButtonClicked.Add(this, &VSLRabbitHuntController::OnButtonClicked);
    cardsController->SetRabbitBacks(*assets->CardBack);
  }
  // Set once the button exists, since Reset and the offer use it without a null check. It must
  // also precede Reset, which would otherwise skip showing the price just learnt.
  _isFeatureEnabled = true;
  Reset();
}

// ---- The offer

void VSLRabbitHuntController::OnRoundEnded(const VSLOnGameRoundEndedEvent& event) {
  if (!_isFeatureEnabled || Table().IsTableEmpty() || Table().IsPlayerWaitForNextHand()) return;
  for (const auto place : NextPlaces(static_cast<std::int32_t>(event.LastPlayedHand))) _currentRabbitCardsIndexes.insert(place);
  rabbitHuntButtonPanel->SetActive(!_currentRabbitCardsIndexes.empty());
  if (_currentRabbitCardsIndexes.empty()) return;
  const auto& player = Models().playerModel;
  // A free use needs no chips. Otherwise, with a price of 500 and 400 in potOnTable, the offer is
  // still shown but can't be pressed.
  const bool isPressable = _nextUsePriceMetadata.IsNextFreeUse || (player && player->potOnTable >= _nextUsePriceMetadata.Price);
  auto about = AboutHand();
  about[VSLDataKey::data] = Boxed(isPressable ? "enabled" : "disabled");
  Impression(RABBIT_HUNT_FEATURE_NAME, RABBIT_DISPLAYED_IMPRESSION_NAME, "", std::move(about));
  _rabbitHuntButtonComponent->SetPurchaseButtonInteractable(isPressable);
  if (_hasFocus) {
    for (const auto place : _currentRabbitCardsIndexes) cardsController->PreShowRabbitCard(static_cast<std::size_t>(place), "00", true);
  }
  // A timer left from an earlier offer would disable this one too soon.
  _offerEnds.Kill();
  _offerEnds = Tween::Call(_rabbitHuntService->ButtonInteractableTime(), [this] {
                 _rabbitHuntButtonComponent->SetPurchaseButtonInteractable(false);
               }).Target(*this);
}

// Changes the label alone: 300 in potOnTable and 200 in lbet are less than an unconfirmed bet of
// 800, so the button says free. _nextUsePriceMetadata is untouched, and the next Reset shows the
// server's price again.
void VSLRabbitHuntController::OnAllIn() {
  const auto& player = Models().playerModel;
  const bool isShort = player && player->potOnTable + player->lbet < TableConnection::Instance()->UnconfirmedBet();
  if (_isFeatureEnabled && isShort) _rabbitHuntButtonComponent->SetRabbitHuntPrice(true, rabbitButtonFreePriceText);
}

Task<> VSLRabbitHuntController::Use() {
  co_await EndWith(this);
  // Disabled before the request goes out, so that a second press can't buy twice.
  _rabbitHuntButtonComponent->SetPurchaseButtonInteractable(false);
  _offerEnds.Kill();
  Impression(RABBIT_HUNT_FEATURE_NAME, RABBIT_CLICK_IMPRESSION_NAME, "click", AboutHand());
  // Reset may run during the wait; it raises _offer and empties the set of places, so both are
  // copied first. The set is sorted, which keeps the cards in the order of the board.
  const auto offer = _offer;
  const std::vector<std::int32_t> places(_currentRabbitCardsIndexes.begin(), _currentRabbitCardsIndexes.end());
  const auto use = co_await _rabbitHuntService->UseRabbitHunt();
  // No reply at all leaves open whether the hunt was paid. An error that the server did send goes
  // to the end of this method instead.
  if (!use.reply) {
    VSLLogger::LogError(
        Format("Rabbit Hunt - Use Request failed. Error Message: {0} Error Code: {1}", use.error.Message, use.error.ErrorCode));
    // Not asked again: the server might take the price a second time.
    if (use.error.ErrorCode != VSLServerMessageError::Offline)
      ShowInfo("Your rabbit hunt got no answer. It may have been paid: see your chips");
    co_return co_await LearnPrice();
  }
  if (use && use->FeatureEnabled) {
    _nextUsePriceMetadata = use->PriceMetadata;
    if (offer != _offer) {
      Tell(InWords(places, use->CardsValues));
      // The Reset that ended this offer still showed the old price. In the other case the coming
      // Reset shows the new one.
      co_return ShowPrice();
    }
    _revealed = InWords(places, use->CardsValues);
    _revealedAt = Clock::Time();
    rabbitHuntButtonPanel->SetActive(false);  // it lies on the last card
    co_return cardsController->RevealRabbitCards(places, use->CardsValues);
  }
  VSLLogger::LogError(use ? "Rabbit Hunt - Feature disabled after use.  Disabling Rabbit until next table join."
                          : Format("Rabbit Hunt - Use rabbit error. Code: {0} Message: {1}.  Disabling Rabbit until next table join.",
                                   use.error.ErrorCode, use.error.Message));
  // Reset first, as it needs the flag. The hunt then stays off until OnState sees another game id
  // or the socket reconnects.
  Reset();
  _isFeatureEnabled = false;
}

// The server may have heard of a hunt whose answer was lost, and then the next one isn't free any more.
Task<> VSLRabbitHuntController::LearnPrice() {
  co_await EndWith(this);
  co_await Connected();
  const auto state = co_await _rabbitHuntService->GetRabbitHuntState();
  if (!state) co_return;
  _nextUsePriceMetadata = state->PriceMetadata;
  ShowPrice();
}

void VSLRabbitHuntController::ShowPrice() {
  _rabbitHuntButtonComponent->SetRabbitHuntPrice(_nextUsePriceMetadata.IsNextFreeUse, _nextUsePriceMetadata.PriceText);
}

// ---- The offer's end

void VSLRabbitHuntController::Reset() {
  if (!_isFeatureEnabled) return;
  ++_offer;
  // Cards turned at 10.0 can be read until 11.2. If the next hand clears them at 10.8, they are
  // told in words, but at 12.0 no more. The exchange empties _revealed, so they aren't told twice.
  if (const auto cards = std::exchange(_revealed, {}); Clock::Time() < _revealedAt + kToSee && Models().isInsideGame) Tell(cards);
  _offerEnds.Kill();
  rabbitHuntButtonPanel->SetActive(false);
  cardsController->ResetRabbit();
  _currentRabbitCardsIndexes.clear();
  ShowPrice();
}

void VSLRabbitHuntController::OnApplicationPause(bool paused) {
  VSLLogger::Log(Format("[pauseStatus: {0}]", paused));
  _hasFocus = !paused;
  // Leaving the app ends the offer, and coming back doesn't restore it.
  if (paused) Reset();
}

}  // namespace Vostrel
