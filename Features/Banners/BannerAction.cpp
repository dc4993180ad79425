/*
 * Supplies actions for the buttons of action banners: joining a table, linking an account, opening
 * the store, sharing a link and opening the device settings. The objects at the end enter each
 * function under its action name, where BannerAction::Find looks it up. Their Runs value settles
 * who claims and closes the banner, so it has to agree with what the function does: QuickJoin and
 * ShareLink close it themselves, LinkAccount also claims it, and the others start when both are
 * done.
 */
#include "Features/Banners/BannerAction.h"

#include "App/Dialogs/DialogsManager.h"
#include "App/Purchases/AfterPurchases.h"
#include "App/Purchases/FreeOffers.h"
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

void CloseBanner(std::int32_t id, const Callback<>& closed = {}) {
  GetService<IVSLBannersService>()->CloseBannerRequest.SafeInvoke(id, closed);
}

// Takes an id and looks the table up anew, because the call may come from a callback after the
// banner has closed. A table that is gone by then is passed over silently.
void JoinFromBanner(std::int32_t tableId) {
  const auto* table = Models().GetTableDataById(tableId);
  if (!table) return;
  // With this setting the buy-in dialog opens and chips aren't compared here.
  if (Models().configData.isShowMaxBuyin) {
    const VSLRebuyItemData entry{VSLDialogPurchaseType::BANNER_JOIN, *table};
    DialogsManager::Instance()->ShowDialog(VSLDialogsEnum::buy_in, entry);
    return;
  }
  if (VSLCurrenciesService::Instance()->HasEnoughCurrency(VSLCurrency::chips, table->tablelow)) {
    return JoinTableManager::Instance()->JoinTableFromBanner(TriggerHere(), *table);
  }
  DialogsManager::Instance()->ShowNoChipsDialog(*table, VSLDialogPurchaseType::BANNER_JOIN, VSLPurchaseTrigger::join_table);
}

// To the table that the banner names, else to the one that the server chooses.
void QuickJoin(const VSLBannerInfo& banner) {
  // extra is set, since Find returns no action for a banner without it. Text that isn't a number
  // leaves tableId empty, which means the server chooses.
  const auto tableId = ParseNumber<std::int32_t>(Trimmed(banner.extra->action_extra));
  const auto* table = tableId ? Models().GetTableDataById(*tableId) : nullptr;
  // If the banner can't be closed otherwise, the code goes on to close it; JoinFromBanner then
  // finds no table and returns.
  if (tableId && !table) {
    VSLLogger::LogException("Could not find table data for table id " + std::to_string(*tableId));
    if (banner.closable > 0) return;  // otherwise this button is the only way out
  }
  // Who is short of chips is offered some over the banner, and joins from it once he has them.
  const bool isShort = table && !Models().configData.isShowMaxBuyin &&
                       !VSLCurrenciesService::Instance()->HasEnoughCurrency(VSLCurrency::chips, table->tablelow);
  if (isShort && banner.closable > 0) return JoinFromBanner(*tableId);
  CloseBanner(banner.id, [tableId] {
    // With no table named, a player who is already in a game stays there and just sees the banner
    // close.
    if (tableId) JoinFromBanner(*tableId);
    else if (!Hud().IsInsideGame()) JoinTableManager::Instance()->QuickJoinTable();
  });
}

void ShareLink(const VSLBannerInfo& banner) {
  if (banner.closable < 1) CloseBanner(banner.id);  // the link may never come
  InviteSharing::Instance()->InviteLinkFromBanner([id = banner.id] { CloseBanner(id); });
}

// The banner is claimed only once the account is linked. A player who cancels is back at the banner.
template <VSLAuthenticaionType Type>
void LinkAccount(const VSLBannerInfo& banner) {
  const auto close = [id = banner.id] { CloseBanner(id); };
  Callback<> refused;
  refused.Add(close);
  auto linked = LinkCallbackHandler::ForBanner(Type, refused);
  linked.Add([id = banner.id, close](const VSLAuthenticationResult& result, const AuthenticationResponse*) {
    // After a failed attempt the banner is neither claimed nor closed here.
    if (!result.IsSuccess()) return;
    GetService<IVSLBannersService>()->ClaimReward(id);
    close();
  });
  AuthenticationService::TryLink(Type, linked);
}

void OpenStore(const VSLBannerInfo&) {
  StoreManager::Instance()->ShowDialog({.Source = VSLPurchaseSource::store, .Trigger = TriggerHere()});
}

using enum BannerAction::Runs;

// Functions are plain pointers, so a lambda here can't capture anything. The map keeps the first
// entry for a name; a second object with the same name would have no effect.
const BannerAction quickJoin{VSLBannerActions::QUICK_JOIN, &QuickJoin, OverBanner},
    facebook{VSLBannerActions::ADD_FACEBOOK, &LinkAccount<VSLAuthenticaionType::Facebook>, Alone},
    phone{VSLBannerActions::ADD_PHONE, &LinkAccount<VSLAuthenticaionType::Phone>, Alone}, store{VSLBannerActions::OPEN_STORE, &OpenStore},
    share{VSLBannerActions::SHARE_LINK, &ShareLink, OverBanner},
    notifications{VSLBannerActions::ALLOW_PUSH, [](const VSLBannerInfo&) { VSLPermissionsService::OpenDeviceSettings(); }};

const AfterPurchases afterPurchases{
    {VSLDialogPurchaseType::BANNER_JOIN, [](const VSLAfterPurchaseData&) { DialogsManager::Instance()->CloseAllDialogsBesides({}); }}};

}  // namespace
}  // namespace Vostrel
