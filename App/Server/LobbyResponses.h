#pragma once

#include "Core/Economy/VSLCurrency.h"
#include "Core/Economy/VSLPricingData.h"
#include "Core/Server/VSLBaseResponse.h"

// What the game server tells of the lobby and the player's account.
namespace Vostrel {

// ---- Tables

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
