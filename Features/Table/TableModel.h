#pragma once

#include "App/Session/LobbyModel.h"
#include "Core/Base/VSLSingleton.h"
#include "Features/Table/GameModel.h"
#include "Features/Table/GiftsModel.h"
#include "Features/Table/TableResponses.h"

namespace Vostrel {

// Friends whom the player called to his table.
struct GameInvitesStatusModel {
  struct PlayerData {
    std::string username, avatar;
    bool isOnline = false;
    double invitedAt = Clock::Time();
  };
  std::vector<PlayerData> players;
};

// All that the client knows of the table where the player sits, beyond who and where he is (ModelsManager).
class TableModel : public VSLSingleton<TableModel> {
 public:
  static void Describe(Description<TableModel>& d);

  std::shared_ptr<GameModel> gameData;  // the hand in progress
  std::shared_ptr<JoinedGameModel> joinedGameData;
  std::shared_ptr<GameInvitesStatusModel> gameInvitesStatusData;
  std::shared_ptr<GiftsModel> giftsData;
  JoinGameResponse::VideoSettings video_settings_game;
  Json bet_status;               // the multipliers that each kind of bet offers
  std::int32_t gameIdError = 0;  // of the last table that couldn't be joined
  std::int64_t buyIn = 0;
  std::string joinType;
  bool isFriendJoinGame = false;  // a friend came before the table was shown
  std::int32_t totalSeats = 5;
  std::int32_t gameInvitesWaitTimer = 60, gameInvitesRmoveTimer = 120;  // seconds
  Callback<> GotState;                                                  // gameData was replaced
  Callback<> Changed;                                                   // gameInvitesStatusData has changed

  bool isPlayerTurn() const;
  VSLTableData::GameType GameType() const { return joinedGameData ? joinedGameData->gameType : VSLTableData::GameType::Regular; }
  bool IsTableEmpty() const { return !gameData || gameData->players.size() < 2; }
  bool IsPlayerWaitForNextHand() const;
  bool IsCurrentTableQuickJoinEnabled() const;
  bool CanShowReboostFtue() const;
  // The player's stack is well below the table's highest buy-in.
  bool IsShortOfChips(const VSLTableData& table) const;
  // The server has taken the player's seat away.
  bool IsPlayerOut() const;

  // ---- From the server
  // Replaces gameData. A state that names an impossible seat changes nothing and returns false.
  bool CreateGameData(const PokerResponse& response, bool updateBank);
  void CreateJoinedTableData(const JoinGameResponse::JoinData& join);
  void CreateGameInvites(const JoinGameInvitesStatusResponse& response);
  void UpdateGameInvites(const std::vector<GameInvitesStatusModel::PlayerData>& players);
  void UpdateGameInvitesOnlineUser(const std::string& username);
  bool RemoveGameInvites(const std::string& username);
  void CreateGiftsData(const GiftsResponse& response);
  void ResortGiftList();
  void UpdateOnSitOut(const SitoutResponse& response);

  void ClearGameData();
  void ResetGameData();

  void Init() override;

 private:
  void TakeOwnSeat(const GameModel::PlayerOnTableData& seat, bool updateBank);
  void ForgetSeat();
  void CheckGameInvitesStatus();
};

inline TableModel& Table() { return *TableModel::Instance(); }

}  // namespace Vostrel
