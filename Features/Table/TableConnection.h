#pragma once

#include "App/AppManager.h"
#include "App/Server/TableResponses.h"
#include "App/Session/AwayManager.h"
#include "Core/Base/VSLSingleton.h"
#include "Core/Data/VSLLastGameActionRequestData.h"

namespace Vostrel {

struct BuyGiftRequest;

// Keeps the player's table alive on the connection: asks for its state when updates stay out, repeats moves until the
// server has confirmed them, and leaves the table for good.
class TableConnection : public VSLSingleton<TableConnection> {
 public:
  static void Describe(Description<TableConnection>& d) { d.Base<VSLSingleton<TableConnection>>(); }

  // The player sits at a table and hears its events.
  bool IsGameOn() const { return _isGameOn; }
  // Turning them off can also forget the hand in progress.
  void SetGameEvents(bool isOn, bool isClearData = false);
  void OnTableJoined(const JoinGameResponse& response);
  // He lost his chips and nobody has left the table to him.
  bool NeedsMoreChipsToPlay() const;

  // ---- Moves
  void SendGameActions(const std::string& action, std::int64_t bet);
  void SendGiftToPlayer(const BuyGiftRequest& gift);

  // ---- Leaving
  void SendSitout();
  // Repeats it until the server has answered.
  void StartSitoutCoroutine();

  // Asks which tables of the lobby are open.
  void UpdateActiveTables();

  // ---- What the table and its games wait for
  Callback<std::int32_t, const std::string&> OnGotPokerAction;  // the stage of the hand, and the board
  Callback<std::int32_t, std::int32_t> OnGotBTFClose;           // game and its number
  Callback<> OnGotBTFCancellAction;

  // ---- From the server
  void OnGotPokerUpdate(const PokerResponse& response);
  void OnPlayerMove(const PlayerMoveResponse& response);
  void OnSitout(const SitoutResponse& response);
  bool HasUnconfirmedMove() const { return _move.has_value(); }
  void ClearResponseTimerFlag() { _responseTimer.Stop(); }

  void Init() override;

 private:
  // ---- News of the connection and the game
  void OnRequestSent(VSLNetworkEnum type);
  void OnDisconnect();
  void OnReconnected();
  void OnBackFromAway(const VSLOnBackFromAwayEvent& event);

  Routine Heartbeat();
  Routine ResponseTimer();
  Routine PokerUpdateTimer();
  Routine ResendPlayerMove();
  Routine TrySitout();

  void ClearPokerUpdateTimeout();
  bool IsMoveOfThisHand() const;

  bool _isGameOn = false;
  std::int32_t _lastHand = -1;
  double _disconnectTime = 0;  // real time
  float _secondsToPokerRequest = 10;
  std::optional<VSLLastGameActionRequestData> _move;  // the last one, until the server has confirmed it
  bool _isSitoutSent = false;  // and not answered yet
  RoutineHandle _heartbeat, _responseTimer, _pokerUpdateTimer, _resend, _trySitout;
};

}  // namespace Vostrel
