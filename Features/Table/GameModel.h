#pragma once

#include <map>

#include "App/Session/LobbyModel.h"

namespace Vostrel {

// The hand in progress at the player's table. Every update of the table makes a new one.
struct GameModel {
  enum class BetStatus : std::int32_t { PreFlop, ReRaise, FirstBet };

  struct TableData {
    std::string tablename, tablepot;
    std::int64_t cardbet = 0;  // the highest bet of the round
    std::int32_t dealer = 0;   // the dealer's seat
    std::int64_t winpot = 0, sb = 0, bb = 0;
    std::int64_t mraise = 0, maxraise = 0;  // the least and the most to raise
    bool clearBets = false;
    std::vector<std::string> tablecards;  // the board
    std::string wait_message;
  };

  struct PlayerOnTableData {
    std::int32_t index = 0;  // the seat
    bool isGhost = false;
    std::string id, display, card1, card2, avatarId = "1", level, lbet, bet, action, streak;
    std::int64_t pot = 0, bank = 0, potwin = 0, reboost = 0, reboostAmount = 1;
    bool hasCards = false;
    bool isSmall = false;  // has the small blind
    bool canShowCards = false;
    float levelPrg = 0;
  };

  // Whose move it is. An answer names the turn that it answers, so that it can't be taken for the next one's.
  struct Turn {
    std::int32_t seat = -1, gameNo = -1, stage = -1;
    std::int64_t deadline = 0;  // by the server's clock
    double SecondsLeft() const;
    bool IsSameAs(const Turn& other) const { return seat == other.seat && gameNo == other.gameNo && stage == other.stage; }
  };

  struct WinnerData {
    std::string winnerName;  // the winner's player id
    std::string winCards, winType, winName, displayName, winDisplay;
    std::int32_t gameNumber = 0;
  };

  std::int32_t gameID = 0, gameNo = 0;
  std::int32_t speed = 0;  // seconds that a turn has
  std::int32_t hand = -1;  // the stage of the hand (GameEnum::Hand)
  Turn turn;
  BetStatus bet_status = BetStatus::PreFlop;
  std::int64_t last_bet = 0;
  std::optional<TableData> tableData;
  std::map<std::int32_t, PlayerOnTableData> players;  // by seat
  std::vector<WinnerData> winnersData;
  std::int32_t currentChipLeaderPosition = 0;
  bool isChecked = false;
  std::int64_t handRank = 0;
  std::string handName;

  // Null when nobody has that seat.
  const PlayerOnTableData* GetPlayerOnTable(std::int32_t seat) const;
  // What the player has to add to stay in.
  std::int64_t GetPlayerCallBet() const;
  // "'AS','KD'", as analytics are told of the board; none before the flop.
  std::optional<std::string> GetTableCards() const;
  std::int32_t GetActivePlayers() const;
  // Nobody can bet any more: the hands lie open, and only the board decides.
  bool IsRunOut() const;
};

// The table that the player joined.
struct JoinedGameModel {
  std::int32_t seat = 0;
  bool isPrivate = false;
  std::int32_t tableId = 0;
  std::int64_t tablelow = 0, tablelimit = 0, sb = 0, bb = 0;
  std::string joinType;
  bool enableQuickJoin = false;
  VSLTableData::GameType gameType = VSLTableData::GameType::Regular;

  std::string GetTableBgType() const { return isPrivate ? "f" : "s"; }
};

}  // namespace Vostrel
