#pragma once

#include "App/Screens/BaseScreen.h"
#include "Features/Friends/InvitationsModel.h"
#include "Features/Table/CardsController.h"
#include "Features/Table/GameModel.h"
#include "Features/Table/Moves.h"
#include "Features/Table/PlayerController.h"
#include "Features/Table/PokerChipsCollectionEffect.h"
#include "Features/Table/TableNotices.h"
#include "Features/Table/TableResponses.h"

namespace Vostrel {

class TableArt;
class UIManager;
class VSLBaseTopBarView;

// The table's screen. The server decides everything; each state of the table that it sends is drawn from the models.
class GameManager : public BaseScreen {
 public:
  static void Describe(Description<GameManager>& d);
  // None while the player isn't at a table.
  static Ref<GameManager> Instance() { return _instance; }

  // Where the player sits, in the world.
  std::optional<Vector3> LocalPlayerPosition() const override;
  Node* PlaceOf(const std::string& playerId) const;  // null when he has no seat

  virtual void ShowGameExit();                          // asks whether to leave the table
  void OnBackKey() override;                            // closes a panel first
  bool MayBeInterrupted() const override;               // notices and popups may come only between two hands
  std::optional<Vector3> NoticePlace() const override;  // the middle of the board, while it is empty and free
  void SetTopBarVisible(bool isVisible, Callback<> done) override;
  virtual void ShowReconnection(bool isShown);
  virtual void ShowBuyInDialog();
  virtual void UpdatePlayerTurnTimer();  // corrects the turn's clock after the game was in the background
  virtual void ShowPlayerCards(const ShowCardsData& cards);

  // A move of the player: shown at once, and sent. False when that turn is over.
  bool OnGameActions(PlayerMove move, const GameModel::Turn& turn);
  void ShowMaintenance(bool isShown = true);
  void ShowInvitations(const PrivateGameInvitesModel& invites);

  // ---- For games beside the table
  void SetBtfParent(Node& view);           // lays the view over the board's place, which is empty until the flop
  void TakeBoard(Node& by, bool isTaken);  // notices keep off the board while it is taken
  bool HasNoticeOnBoard() const;
  void UseHead(bool isUsed);  // hides the events' icons and the mission bar while their place is used
  Callback<const std::vector<std::string>&>& OnFlopCardsOpen() const { return cardsController->FlopCardsShown; }
  void ShowBTFWinCards(const std::vector<std::string>& cards, float duration) { cardsController->ShowBTFWinCards(cards, duration); }

  void Initialize(const Boxed& data = {}) override;
  void OnReady() override;
  void Clear() override;
  void BeginAnew();  // clears the screen for another table
  void UpdateData(const Boxed& data = {}) override;

  void OnCreated() override { _instance = this; }
  void OnStart() override;

 private:
  PlayerController* LocalPlayer() const;
  PlayerController* SeatOf(const std::string& playerId) const;

  // ---- One state of the table
  Routine SetData();
  void UpdatePlayerList();
  void OnStage(std::int32_t stage);
  void SetDealer();
  void SetPlayerTurn();
  void ClearPlayerTurn();
  void UpdateTablePot();
  void ClearPlayersBets();

  // ---- The hand
  void StartDealCards();
  void StopGame();
  Routine ShowWinners(std::vector<GameModel::WinnerData> winners, bool isOnlyOne);
  // `pot` is the name of the pot that is paid, when there are several.
  void ShowWinner(PlayerController& seat, const GameModel::WinnerData& winner, const std::string& pot, bool isSimple);
  void ResetTable();

  static inline Ref<GameManager> _instance;

  Ref<UIManager> gameUI;
  Ref<CardsController> cardsController;
  Ref<TableArt> tableRoot;
  Ref<PokerChipsCollectionEffect> m_chipCollectionEffect;
  Ref<Node> _onBoard;  // the side game that has taken the board
  Ref<Node> dealerObj, playerPrefab, _topBarParent, events, missionBar, btfHolder;
  Ref<VSLBaseTopBarView> _topBarView;
  int _topBarUses = 0;       // how many rewards the top bar is shown for
  Callback<> _topBarComing;  // the rewards that wait until it is there
  int _headUses = 0;
  std::vector<Ref<Node>> playersTablePosition, dealerPosition;  // by place, from the player's own

  std::map<std::int32_t, std::unique_ptr<PlayerController>> playersList;  // by seat
  std::int32_t currentGameNo = -1, currentHand = -1, currentDealer = -1, currentPlayerTurn = -1;
  std::int32_t _previousHand = -1;  // the stage before this one
  std::int32_t _ownSeat = -1;       // the seat from which places are counted
  bool isCleaningBets = false, isGameStop = false, isTableCardsDraw = false;
  bool _isRoundOver = false;      // its bets were swept, and moves are chosen for the next one
  double _turnSeconds = 0;        // the time that was left when the turn began
  std::int64_t _chipsBefore = 0;  // the player's stack when the hand began
  RoutineHandle setDataCoroutin, showWinnersCoroutine;
  Tween _reconnection;
};

}  // namespace Vostrel
