/*
 * Runs four short steps in a fixed order after the login: it asks for the banners, requests the
 * bundle of the bottom bar, sets up the currency icons and holds back the registration reward. The
 * steps share no data with each other, and each goes through Guarded.
 */
#include "Features/SignIn/PostLoginSequencer.h"

#include "App/AppManager.h"
#include "App/Content/DownloadManager.h"
#include "App/Screens/HUDManager.h"
#include "App/Session/ModelsManager.h"
#include "App/TopBar/VSLCurrenciesUpdateRegistry.h"
#include "Core/Economy/VSLCurrenciesAssetsProvider.h"
#include "Features/SignIn/RegistrationRewardController.h"

namespace Vostrel {
namespace {

void GetBanners() { AppManager::Instance()->Send(VSLNetworkEnum::GET_BANNERS); }

void LoadBottomBar() {
  struct BottomBar {
    std::string bundle_name;
    std::int32_t bundle_version = 1;
    static void Describe(Description<BottomBar>& d) { d.Fields<&BottomBar::bundle_name, &BottomBar::bundle_version>(); }
  } bar;
  const auto& configuration = Models().configData.bottomBarResponse;
  // Without a configuration object there is no bar to load, and that is no error.
  if (!configuration.is_object()) return;
  FieldNameJson().ReadJson(configuration, bar);
  if (!bar.bundle_name.empty()) DownloadManager::Instance()->RequestAssetBundle(bar.bundle_name, bar.bundle_version);
}

void LoadIcons() { VSLCurrenciesAssetsProvider::Instance()->Initialize(); }

void HoldBackRegistrationReward() {
  std::int64_t reward = 0;
  const bool isDue = Models().ShouldUserGetRegistrationReward(reward);
  // When no reward is due, the null also drops a hold that an earlier login left in this static
  // field.
  RegistrationRewardController::Reward = isDue ? Hud().HoldBack({{VSLCurrency::chips, reward}}) : nullptr;
  VSLCurrenciesUpdateRegistry::Instance()->StartAnew();
}

}  // namespace

void RunPostLoginSteps() {
  // A step that fails is reported and keeps nobody out.
  for (const auto step : {GetBanners, LoadBottomBar, LoadIcons, HoldBackRegistrationReward}) Guarded(step);
}

}  // namespace Vostrel
