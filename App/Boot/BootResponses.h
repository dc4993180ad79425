#pragma once

#include <memory>

#include "App/Content/StorageManager.h"

// What the server answers before the game has started.
namespace Vostrel {

struct ServerStatusResponseData {
  struct Bootstrap {
    AssetDownloadEndpoint endpoint = AssetDownloadEndpoint::ServerConfig;
    std::int32_t buttons_enabled = 0;
    static void Describe(Description<Bootstrap>& d) { d.Fields<&Bootstrap::endpoint, &Bootstrap::buttons_enabled>(); }
  };

  bool isSoft = false, isForce = false;  // an update is offered, or needed
  std::int32_t maintenanceBreak = 0;     // 1: the server rests
  std::string versionMessage;
  float remoteTimeout = 0;
  std::shared_ptr<Bootstrap> bootstrap;
  static void Describe(Description<ServerStatusResponseData>& d) {
    using T = ServerStatusResponseData;
    d.Fields<&T::isSoft, &T::isForce, &T::maintenanceBreak, &T::versionMessage, &T::remoteTimeout, &T::bootstrap>();
  }
};

struct MaintenanceData {
  bool maintenance = false;
  std::string message;
  static void Describe(Description<MaintenanceData>& d) {
    d.Fields<&MaintenanceData::maintenance, &MaintenanceData::message>();
  }
};

struct StoreProductsResponse {
  std::vector<std::string> product_ids;
  static void Describe(Description<StoreProductsResponse>& d) { d.Fields<&StoreProductsResponse::product_ids>(); }
};

}  // namespace Vostrel
