#include "Features/Banners/BannerAction.h"

#include "App/Dialogs/DialogsManager.h"
#include "App/Screens/HUDManager.h"
#include "App/Session/ModelsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Services/VSLPermissionsService.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Data/Format.h"
#include "Features/Banners/IVSLBannersService.h"
#include "Features/Friends/InviteSharing.h"
#include "Features/SignIn/AuthenticationService.h"
#include "Features/SignIn/LinkCallbackHandler.h"
#include "Features/Store/StoreManager.h"
#include "Features/Table/JoinTableManager.h"

namespace Vostrel {
namespace {

VSLPurchaseTrigger Place() {
  return Hud().curScreenType == VSLScreensEnum::LOBBY ? VSLPurchaseTrigger::lobby : VSLPurchaseTrigger::poker_table;
}

// To the table that the banner names, else to the one that the server chooses.
void QuickJoin(const VSLBannerInfo& banner) {
  const auto id = ParseNumber<std::int32_t>(Trimmed(banner.extra->action_extra));
  if (!id) {
    if (!Hud().IsInsideGame()) JoinTableManager::Instance()->QuickJoinTable();
    return;
  }
  const auto* table = Models().GetTableDataById(*id);
  if (!table) return VSLLogger::LogException("Could not find table data for table id " + std::to_string(*id));
  if (VSLCurrenciesService::Instance()->HasEnoughCurrency(VSLCurrency::chips, table->tablelow)) {
    return JoinTableManager::Instance()->JoinTableFromBanner(Place(), *table);
  }
  DialogsManager::Instance()->ShowNoChipsDialog(*table, VSLDialogPurchaseType::BANNER_JOIN,
                                                VSLPurchaseTrigger::join_table);
}

// Claimed by who has really linked an account.
template <VSLAuthenticaionType Type>
void LinkAccount(const VSLBannerInfo& banner) {
  auto linked = LinkCallbackHandler::For(Type);
  linked.Add([id = banner.id](const VSLAuthenticationResult& result, const AuthenticationResponse*) {
    if (result.IsSuccess()) GetService<IVSLBannersService>()->ClaimReward(id);
  });
  AuthenticationService::TryLink(Type, linked, "Banner", std::to_string(banner.id));
}

void OpenStore(const VSLBannerInfo&) {
  StoreManager::Instance()->ShowDialog({.Source = VSLPurchaseSource::store, .Trigger = Place()});
}

const BannerAction quickJoin{VSLBannerActions::QUICK_JOIN, &QuickJoin},
    facebook{VSLBannerActions::ADD_FACEBOOK, &LinkAccount<VSLAuthenticaionType::Facebook>},
    phone{VSLBannerActions::ADD_PHONE, &LinkAccount<VSLAuthenticaionType::Phone>},
    store{VSLBannerActions::OPEN_STORE, &OpenStore},
    share{VSLBannerActions::SHARE_LINK,
          [](const VSLBannerInfo&) { InviteSharing::Instance()->InviteLinkFromBanner({}); }},
    notifications{VSLBannerActions::ALLOW_PUSH,
                  [](const VSLBannerInfo&) { VSLPermissionsService::OpenDeviceSettings(); }};

}  // namespace
}  // namespace Vostrel
