#pragma once

#include "App/Server/LoginResponse.h"
#include "Engine/Data/DateTime.h"

namespace Vostrel {

// A table of the lobby.
struct VSLTableData {
  enum class GameType : std::int32_t { Regular, AllInFold };

  GameType gameType = GameType::Regular;
  std::int32_t gameId = 0, tableId = 0;
  std::int64_t tablelow = 0, tablelimit = 0;  // the least and the most to sit down with
  std::string tablename;
  bool isPrivateTable = false;
  std::int64_t sb = 0, bb = 0;
  float default_min_raise = 0;
  bool enable_quick_join = false, isRecommended = false, isActive = false, isVisible = false;
  std::int32_t unlock_level = 0;
  std::string bundle;  // its art
  std::int32_t bundle_version = 0;
  bool leave_table_prompt = false;
};

// The lobby, as the login told it.
struct LobbyModel {
  // The hours of the phone's day in which tables are open. They may go past midnight.
  struct NextOpen {
    std::int32_t start = 0, end = 24;
    bool isOpen() const { return IsOpenAt(DateTime::Now().Hour()); }
    bool IsOpenAt(std::int32_t hour) const;
  };
  struct ReboostData : LoginResponse::ReboostData {
    static constexpr std::string_view REBOOST_FEATURE_NAME = "reboost";
  };

  std::int32_t currentTableConfigId = 0;
  std::vector<VSLTableData> tables;  // in the server's order
  NextOpen nextOpen;
  std::vector<std::string> tips;
  std::optional<LoginResponse::TableArtData> tableArtData;
  std::int64_t inviteBonus = 0;
  bool firstTimeInLobby = false;
  ReboostData reboostData;
  std::vector<LoginResponse::TopIconOrderData> lobbyTopIconsOrderData;
  bool isReboostEnabled = false;

  bool isTableArtEnabled() const { return tableArtData && tableArtData->enabled; }
  // Null when there is none of that id.
  const VSLTableData* GetTableData(std::int32_t tableId) const;
  VSLTableData* GetTableData(std::int32_t tableId);
};

}  // namespace Vostrel
