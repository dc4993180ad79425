#pragma once

#include "Core/Content/VSLAssetConfigData.h"
#include "Core/Server/IVSLHttpService.h"

namespace Vostrel {

// The looks of the album's packs of cards.
struct VSLPackGraphicsData {
  std::shared_ptr<VSLAssetConfigData> UnpackGraphics, RewardsGraphics;
  static void Describe(Description<VSLPackGraphicsData>& d) {
    d.Wire<&VSLPackGraphicsData::UnpackGraphics>("unpack_graphics");
    d.Wire<&VSLPackGraphicsData::RewardsGraphics>("rewards_graphics");
  }
};

struct VSLPackGraphicsResponse {
  std::string PackId;
  VSLPackGraphicsData Graphics;
  static void Describe(Description<VSLPackGraphicsResponse>& d) {
    d.Wire<&VSLPackGraphicsResponse::PackId>("pack_id").Wire<&VSLPackGraphicsResponse::Graphics>("graphics");
  }
};

struct VSLPacksDataResponse : VSLHttpResponseBody {
  std::vector<VSLPackGraphicsResponse> PacksGraphics;
  static void Describe(Description<VSLPacksDataResponse>& d) {
    d.Base<VSLHttpResponseBody>().Wire<&VSLPacksDataResponse::PacksGraphics>("packs_graphics");
  }
};

}  // namespace Vostrel
