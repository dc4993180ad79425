#pragma once

#include <memory>

#include "App/Content/StorageManager.h"

// What the server answers before the game has started.
namespace Vostrel {

struct ServerStatusResponseData {
  struct Bootstrap {
    AssetDownloadEndpoint endpoint = AssetDownloadEndpoint::ServerConfig;
    std::int32_t buttons_enabled = 0;
    static void Describe(Description<Bootstrap>& d);
  };

  bool isSoft = false, isForce = false;  // an update is offered, or needed
  std::int32_t maintenanceBreak = 0;     // 1: maintenance
  std::string versionMessage;
  float remoteTimeout = 0;
  std::shared_ptr<Bootstrap> bootstrap;
  static void Describe(Description<ServerStatusResponseData>& d);
};

struct MaintenanceData {
  bool maintenance = false;
  std::string message;
  static void Describe(Description<MaintenanceData>& d);
};

struct StoreProductsResponse {
  std::vector<std::string> product_ids;
  static void Describe(Description<StoreProductsResponse>& d);
};

}  // namespace Vostrel
