#pragma once

#include "Core/Economy/VSLCurrency.h"
#include "Core/Economy/VSLPricingData.h"
#include "Core/Server/VSLBaseResponse.h"
#include "Engine/Base/Json.h"

// What the game server tells of the lobby and the player's account.
namespace Vostrel {

// ---- Tables

struct LobbyResponse : VSLBaseResponse {
  struct TableData {
    std::int32_t tableId = 0;
    std::string tablename, tabletype, bb, sb;
    std::int32_t level = 0;
    std::string tablelow;
    std::int32_t tablelimit = 0;
    static void Describe(Description<TableData>& d);
  };
  std::vector<TableData> response;
  static void Describe(Description<LobbyResponse>& d);
};

struct UpdateActiveTablesResponse : VSLBaseResponse {
  std::vector<std::int32_t> tableIds, visibleTableIds;
  std::int32_t recommended_table = 0, tables_config_id = 0;
  static void Describe(Description<UpdateActiveTablesResponse>& d);
};

// The bundles with the pictures of tables.
struct TablesDataResponse : VSLBaseResponse {
  struct TableBundleData {
    std::string bundle;
    std::int32_t bundle_version = 0;
    static void Describe(Description<TableBundleData>& d);
  };
  std::vector<TableBundleData> bundles;
  static void Describe(Description<TablesDataResponse>& d);
};

// ---- Account

struct BalanceUpdatedResponse : VSLBaseResponse {
  std::vector<VSLCurrencyData> currencies;
  static void Describe(Description<BalanceUpdatedResponse>& d);
};

struct ChangeNameResponse : VSLBaseResponse {
  bool success = false;
  std::string displayName;
  static void Describe(Description<ChangeNameResponse>& d);
};

struct ChangeCountryResponse : VSLBaseResponse {
  struct ChangeCountry {
    std::string country;
    static void Describe(Description<ChangeCountry>& d);
  };
  ChangeCountry change_country;
  static void Describe(Description<ChangeCountryResponse>& d);
};

// One attribute that the server keeps for the player; the same record asks for a change and confirms it.
struct PlayerAttributesChangedResponse : VSLBaseResponse {
  std::string key;
  std::int32_t value = 0;
  static void Describe(Description<PlayerAttributesChangedResponse>& d);
};

struct MaintenanceResponse : VSLBaseResponse {
  struct MaintenanceData {
    std::int32_t isOn = 0;
    std::string message;
    static void Describe(Description<MaintenanceData>& d);
  };
  MaintenanceData maintenance_data;
  static void Describe(Description<MaintenanceResponse>& d);
};

struct UpdateDeviceTokenResponse : VSLBaseResponse {
  static void Describe(Description<UpdateDeviceTokenResponse>& d);
};

struct UpdateVideoIdResponse : VSLBaseResponse {
  struct VideoUpdate {
    bool success = false;
    static void Describe(Description<VideoUpdate>& d);
  };
  VideoUpdate vid_update;
  static void Describe(Description<UpdateVideoIdResponse>& d);
};

struct FacebookLinkResponse : VSLBaseResponse {
  struct LinkData {
    std::int64_t facebookBonus = 0;
    bool success = false;
    static void Describe(Description<LinkData>& d);
  };
  LinkData link_data;
  static void Describe(Description<FacebookLinkResponse>& d);
};

struct SMSVerificationResponse : VSLBaseResponse {
  struct Verification {
    bool success = false, isVerified = false;
    std::string type;
    static void Describe(Description<Verification>& d);
  };
  Verification sms_verification;
  static void Describe(Description<SMSVerificationResponse>& d);
};

// ---- Reboosts

struct ReboostResponse : VSLBaseResponse {
  std::int64_t reboostAmount = 0;
  static void Describe(Description<ReboostResponse>& d);
};

struct ReboostAvailableResponse : VSLBaseResponse {
  bool is_available = false;
  static void Describe(Description<ReboostAvailableResponse>& d);
};

}  // namespace Vostrel
