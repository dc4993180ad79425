#pragma once

#include <filesystem>

#include "Engine/Loop/Task.h"
#include "Features/Banners/VSLBannerInfo.h"

// The pictures that a banner is drawn with, from the content store.
namespace Vostrel::BannerPictures {

std::filesystem::path Folder();

// Whether the server names all that a banner of its type needs.
bool AreNamed(const VSLBannerInfo& banner);
// Fetches the pictures that aren't there yet, all at once. One that fails stays none.
Task<> Fetch(std::shared_ptr<const VSLBannerInfo> banner, std::shared_ptr<VSLBannerAssetsInfo> pictures);
bool AreEnough(const VSLBannerInfo& banner, const VSLBannerAssetsInfo& pictures);

// Fetches bundles ahead, so that they are there when they are needed.
void FetchBundles(const std::vector<VSLBundleConfigData>& bundles);

}  // namespace Vostrel::BannerPictures
