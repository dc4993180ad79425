/*
 * Decides which pictures a banner needs, fetches those that are missing and tells whether enough
 * of them came. AreNamed checks only the names that the server sent, Fetch fills the sprites of a
 * shared VSLBannerAssetsInfo, and AreEnough judges those sprites afterwards. The banner's type
 * picks the pictures in each of the three, so a change to one type's needs has to be made in all
 * of them.
 */
#include "Features/Banners/BannerPictures.h"

#include "App/Content/DownloadManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Content/DravikStorageUtils.h"
#include "Engine/Data/Folders.h"

namespace Vostrel {
namespace {

using enum VSLBannerType;

// Rests on the order of VSLBannerType: None lies before Info, and RollingOffer and DynamicBanner
// lie after Action. A type inserted between Info and Action becomes plain too.
bool IsPlain(VSLBannerType type) { return type >= Info && type <= Action; }

bool StaysInFolder(const std::string& path, const std::string& name) {
  try {
    // The joined path is dropped. The call is made for its std::invalid_argument, which turns into
    // a refusal; an empty path is refused as well.
    JoinBelow(JoinBelow(BannerPictures::Folder(), path), name);
    return !path.empty();
  } catch (const std::invalid_argument&) {
    return false;
  }
}

// The strings are taken by value, as the coroutine must own them across its co_await.
Task<> FetchOne(std::string path, std::string name, std::function<void(Ref<Sprite>)> take) {
  if (!StaysInFolder(path, name)) {
    VSLLogger::LogException("Refused the picture " + path + "/" + name);
    co_return;
  }
  const Ref<Sprite> sprite = co_await DravikStorageUtils::FetchSpriteAndSave(BannerPictures::Folder(), path, name);
  if (sprite) take(sprite);
  else VSLLogger::LogError("Loading asset " + path + "/" + name + " failed.");
}

}  // namespace

std::filesystem::path BannerPictures::Folder() { return Folders::Data() / "banners"; }

bool BannerPictures::AreNamed(const VSLBannerInfo& banner) {
  std::vector<std::pair<const char*, const std::string*>> needed{{"small_icon", &banner.small_icon}};
  if (banner.banner_type == None) return false;
  if (IsPlain(banner.banner_type)) {
    needed.insert(needed.end(), {{"bg_image", &banner.bg_image}, {"cta_image", &banner.cta_image}, {"close_image", &banner.close_image}});
  }
  // A rolling offer can't do without its header, while for the plain types a header is fetched if
  // named but not demanded. A dynamic banner's own images are checked only in AreEnough.
  if (banner.banner_type == RollingOffer) needed.emplace_back("header_image", &banner.header_image);
  for (const auto& [field, name] : needed) {
    if (!name->empty()) continue;
    VSLLogger::LogError(Format("Banner validation failed. Missing {0} in bannerInfo for banner {1}", field, banner.path));
    return false;
  }
  return true;
}

Task<> BannerPictures::Fetch(std::shared_ptr<const VSLBannerInfo> banner, std::shared_ptr<VSLBannerAssetsInfo> pictures) {
  std::vector<Task<>> fetching;
  const auto fetch = [&](const std::string& name, Ref<Sprite> VSLBannerAssetsInfo::* sprite) {
    // Skipping the sprites that are there lets Fetch be called again to get only what failed
    // before.
    if (name.empty() || (*pictures).*sprite) return;
    fetching.push_back(FetchOne(banner->path, name, [pictures, sprite](Ref<Sprite> one) { (*pictures).*sprite = one; }));
  };
  fetch(banner->small_icon, &VSLBannerAssetsInfo::small_icon_sprite);
  if (IsPlain(banner->banner_type) || banner->banner_type == RollingOffer) {
    fetch(banner->header_image, &VSLBannerAssetsInfo::header_sprite);
  }
  if (IsPlain(banner->banner_type)) {
    fetch(banner->bg_image, &VSLBannerAssetsInfo::bg_sprite);
    fetch(banner->cta_image, &VSLBannerAssetsInfo::cta_sprite);
    fetch(banner->close_image, &VSLBannerAssetsInfo::close_sprite);
    if (banner->extra) fetch(banner->extra->po_badge.bg, &VSLBannerAssetsInfo::badge_sprite);
  }
  if (banner->banner_type == DynamicBanner && banner->extra) {
    for (const auto& [key, name] : banner->extra->images) {
      if (pictures->extra_sprites.contains(key)) continue;
      // The picture is filed under its key, not its file name. The key is copied, since the task
      // may outlive this turn of the loop.
      fetching.push_back(FetchOne(banner->path, name, [pictures, key = key](Ref<Sprite> one) { pictures->extra_sprites[key] = one; }));
    }
  }
  for (const auto& one : fetching) co_await one;
}

bool BannerPictures::AreEnough(const VSLBannerInfo& banner, const VSLBannerAssetsInfo& pictures) {
  if (!pictures.small_icon_sprite) return false;
  const auto& extra = banner.extra;
  if (IsPlain(banner.banner_type)) {
    // A badge counts as lacking only if the banner names one: no name and no sprite is fine, a
    // name without a sprite is not.
    const bool lacksBadge = extra && !Trimmed(extra->po_badge.bg).empty() && !pictures.badge_sprite;
    return pictures.bg_sprite && pictures.cta_sprite && pictures.close_sprite && !lacksBadge;
  }
  if (banner.banner_type == RollingOffer) return static_cast<bool>(pictures.header_sprite);
  // The test for empty images is needed because all_of is true for an empty list. The type None
  // ends here as false.
  return banner.banner_type == DynamicBanner && extra && !extra->images.empty() &&
         std::ranges::all_of(extra->images, [&](const auto& one) { return pictures.extra_sprites.contains(one.key); });
}

void BannerPictures::FetchBundles(const std::vector<VSLBundleConfigData>& bundles) {
  for (const auto& [name, version] : bundles) DownloadManager::Instance()->RequestAssetBundle(name, version);
}

}  // namespace Vostrel
