#pragma once

#include "App/Server/LobbyResponses.h"
#include "App/TopBar/VSLTopBarConfig.h"
#include "Core/Popups/VSLPopupPriorityManager.h"
#include "Core/Services/IVSLFeaturesToggleService.h"
#include "Engine/Base/Json.h"

namespace Vostrel {

// The player's VIP tier.
struct VSLVIPData {
  std::int32_t current_tier = -1;  // below 0: none
  float factor = 1;
  Json tiers;  // read by the VIP service
  std::string bundle_name;
  std::int32_t bundle_version = 0;
  static void Describe(Description<VSLVIPData>& d);
};

// The answer to a login or registration: all that the client begins with. What a feature alone understands, it takes
// for itself by a LoginPart.
struct LoginResponse : VSLBaseResponse {
  struct TableArtData {
    bool enabled = false;
    float timeout = 0;
    static void Describe(Description<TableArtData>& d);
  };
  struct CameraMuteSettings {
    bool is_enabled = false;
    static void Describe(Description<CameraMuteSettings>& d);
  };
  // Which steps of a feature's tutorial are done.
  struct FtueStateData {
    std::string feature;
    std::int32_t bitfield = 0;
    static void Describe(Description<FtueStateData>& d);
  };
  struct PlayerAttributeData {
    std::string key;
    std::int32_t value = 0;
    static void Describe(Description<PlayerAttributeData>& d);
  };

  struct LoginData {
    std::string playerId, playerDisplay;
    std::string password;  // only tells that the account has a password
    std::string playerRank;
    std::int64_t playerBankAmount = 0;
    std::vector<VSLCurrencyData> currencies;
    std::string playerEmail, playerAvatar;
    std::int64_t playerLevel = 0;
    std::int32_t dailyBonus = 0;
    std::int64_t tournamentswon = 0;
    std::string handsperc;
    std::int64_t handsplayed = 0, tournamentsplayed = 0;
    std::string country;
    std::int64_t totalWin = 0;
    float xpLvl = 0;                   // the level, and as its fraction the progress to the next one
    std::int32_t isContactsBonus = 0;  // 0: it can still be earned
    bool show_logout = false;
    std::int32_t date_of_birth = 0;
    std::string client_level;
    std::int32_t show_cards_duration = 0;  // seconds
    VSLVIPData vip;
    bool isHardUpdate = false;
    std::optional<TableArtData> table_art;
    std::int32_t in_game_camera_timeout = 15;  // seconds
    std::optional<CameraMuteSettings> camera_mute_settings;
    std::int32_t create_private_table_strategy = 0;
    bool login_phone_after_facebook = false;
    std::string session_id;
    VSLTopBarConfig topbar_config;
    bool allow_no_camera = false;
    bool gdpr_delete_enabled = false;
    std::int32_t ftue_state_bitmask = 0;  // see VSLFtueState
    std::optional<std::vector<FtueStateData>> ftue_states;
    std::vector<PlayerAttributeData> player_attributes;
    Json bottom_bar, lobby_ftue;
    std::vector<std::shared_ptr<FeatureToggleData>> features;
    static void Describe(Description<LoginData>& d);
  };

  struct TableData {
    std::int32_t tableId = 0;
    std::int64_t tablelow = 0, tablelimit = 0;
    std::string tablename;
    std::int32_t isPrivate = 0;
    std::int64_t sb = 0, bb = 0;
    float default_min_raise = 0;
    std::int32_t leave_table_prompt = 0;
    bool enable_quick_join = false, isRecommended = false, isActive = false, isVisible = false;
    std::int32_t unlock_level = 0, game_type_int = 0;
    std::string bundle;
    std::int32_t bundle_version = 0;
    static void Describe(Description<TableData>& d);
  };
  // When tables are open, in hours of the local day.
  struct NextOpenData {
    std::int32_t start = 0, end = 0;
    bool active = false;
    static void Describe(Description<NextOpenData>& d);
  };
  struct TopIconOrderData {
    std::string icon, container;
    std::int32_t index = 0;
    static void Describe(Description<TopIconOrderData>& d);
  };
  struct TipsData {
    float tipTime = 0;
    std::vector<std::string> tipKeys;
    static void Describe(Description<TipsData>& d);
  };
  struct ReboostData {
    std::int32_t reboostCount = 0;
    bool isAutoUseEnabled = false, playerAutoUseState = false;
    std::int32_t minReboostLevel = 0;
    static void Describe(Description<ReboostData>& d);
  };
  struct RestartConfig {
    std::int32_t seconds_delay = 0, restart_type = 0;
    static void Describe(Description<RestartConfig>& d);
  };

  struct LobbyData {
    std::vector<TableData> tables;
    std::optional<NextOpenData> next_open;
    std::vector<TopIconOrderData> lobby_icons;
    std::optional<TipsData> tips_data;
    bool reboost_enable = false;
    std::int32_t tables_config_id = 0;
    std::optional<ReboostData> reboost_data;
    std::int64_t inviteBonus = 0;  // chips for an invitation that was accepted
    std::shared_ptr<VSLPopupFlows> popup_priority;
    std::optional<RestartConfig> restart_app_config;
    static void Describe(Description<LobbyData>& d);
  };

  std::optional<LoginData> login_data;
  std::optional<LobbyData> lobby_data;
  std::optional<VSLPricingResponse> cashiers;
  Json force_account_connection_data;
  Json whole;  // the reply as it came, for the LoginParts
  static void Describe(Description<LoginResponse>& d);
};

}  // namespace Vostrel
