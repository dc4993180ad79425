#pragma once

#include "App/AppManager.h"
#include "App/Screens/Loading.h"
#include "App/Session/AwayManager.h"
#include "Core/Base/VSLSingleton.h"
#include "Core/Data/VSLLastGameActionRequestData.h"
#include "Core/Events/VSLAlertEvents.h"
#include "Features/Table/Moves.h"
#include "Features/Table/TableResponses.h"

namespace Vostrel {

struct BuyGiftRequest;

// Keeps the player's table alive on the connection: asks for its state when updates stay out, repeats moves until the
// server has confirmed them, and leaves the table for good.
class TableConnection : public VSLSingleton<TableConnection> {
 public:
  static void Describe(Description<TableConnection>& d);

  // The player sits at a table and hears its events.
  bool IsGameOn() const { return _isGameOn; }
  // Starts or stops hearing the table's events. With `isClearData`, stopping also forgets the hand in progress.
  void SetGameEvents(bool isOn, bool isClearData = false);
  void OnTableJoined(const JoinGameResponse& response, bool isSameTable);
  // The player has neither a stack nor a bet, and isn't alone at the table.
  bool NeedsMoreChipsToPlay() const;
  void OfferRebuy();  // to a player who can't go on without one

  // ---- Moves
  // Sends a move. False when `turn` is over or has been answered already.
  bool SendGameActions(PlayerMove move, const GameModel::Turn& turn);
  bool IsAnswered(const GameModel::Turn& turn) const { return _move && _answered.IsSameAs(turn); }
  void SendGiftToPlayer(const BuyGiftRequest& gift);

  // ---- Leaving
  // Gives the seat back, which takes until the server has answered, and goes on to the next table or to the lobby.
  void Leave();
  void OnOfferOver();  // the time to buy chips is over, and the player leaves
  // The server may have seated the player whose join got no answer. Gives that seat back, with its chips.
  void LeaveUnheard();

  // Asks which tables of the lobby are open, and which one the server would choose for the player.
  Task<> UpdateActiveTables();

  // ---- From the server
  void OnGotPokerUpdate(const PokerResponse& response);
  void OnPlayerMove(const PlayerMoveResponse& response);
  void OnSitout(const SitoutResponse& response);
  bool HasUnconfirmedMove() const { return _move.has_value(); }
  std::int64_t UnconfirmedBet() const { return _move ? _move->betAmount : 0; }
  void OnSeatLost();                                            // the server took the seat away
  void OnSeatKept(std::int32_t gameId) { _keptGame = gameId; }  // the login names a kept seat; 0: it was lost
  Routine ReturnToSeat();                                       // the lobby's first step: rejoins the kept seat, or tells why it is gone
  void ClearResponseTimerFlag() { _responseTimer.Stop(); }

  void Init() override;

 private:
  // ---- News of the connection and the game
  void OnRequestSent(VSLNetworkEnum type);
  void OnDisconnect();
  void OnReconnected();
  void OnBackFromAway(const VSLOnBackFromAwayEvent& event);

  void Rejoin();
  void GoOn();
  Routine Heartbeat();
  Routine ResponseTimer();
  Routine PokerUpdateTimer();
  Routine ResendPlayerMove();
  void GiveSeatBack();
  Routine AskToLeave();
  Routine TellSeatLost();

  bool IsMoveOfThisHand() const;
  bool IsBroke() const;

  bool _isGameOn = false;
  std::int32_t _lastHand = -1;
  std::optional<VSLLastGameActionRequestData> _move;  // the last move, until the server has confirmed it
  GameModel::Turn _answered;                          // the turn that _move answers
  bool _isLeaving = false;
  std::optional<Loading> _loading;  // covers the screen while the player leaves, or returns after a long absence
  std::optional<std::int32_t> _keptGame;
  std::optional<VSLAlertTextData> _seatLost;  // the alert that the lobby will show about a lost seat
  int _sitoutsOut = 0;                        // sent over this connection and not answered yet
  RoutineHandle _heartbeat, _responseTimer, _pokerUpdateTimer, _resend, _leaving;
};

}  // namespace Vostrel
