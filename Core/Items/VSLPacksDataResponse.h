/*
 * Holds the server's answer about how the album's packs look, which the items service searches for
 * a pack's icon.
 */
#pragma once

#include "Core/Content/VSLAssetConfigData.h"
#include "Core/Server/IVSLHttpService.h"

namespace Vostrel {

// The looks of the album's packs of cards.
struct VSLPackGraphicsData {
  // Either may be null; without RewardsGraphics no icon is loaded for the pack.
  std::shared_ptr<VSLAssetConfigData> UnpackGraphics, RewardsGraphics;
  static void Describe(Description<VSLPackGraphicsData>& d);
};

struct VSLPackGraphicsResponse {
  // Compared with the ItemID in a pack item's extra data.
  std::string PackId;
  VSLPackGraphicsData Graphics;
  static void Describe(Description<VSLPackGraphicsResponse>& d);
};

struct VSLPacksDataResponse : VSLHttpResponseBody {
  std::vector<VSLPackGraphicsResponse> PacksGraphics;
  static void Describe(Description<VSLPacksDataResponse>& d);
};

}  // namespace Vostrel
