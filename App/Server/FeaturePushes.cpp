// The vault, banners, reboosts, wheels and the slot machine.

#include "App/AppManager.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Screens/HUDManager.h"
#include "App/Server/ServerPlayerAttributesManager.h"
#include "App/Session/ModelsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Server/ServerPush.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Data/Format.h"
#include "Features/Banners/IVSLBannersService.h"
#include "Features/Vault/IVSLVaultService.h"
#include "Features/Vault/VaultMilestones.h"

namespace Vostrel {

// Turns the shares of the cap that the server sends into amounts, in rising order and at most
// three of them. Milestones without rewards are left out, so the result can be shorter or empty.
std::vector<VSLMilestone> GetMilestones(const VaultResponse& response) {
  constexpr std::size_t MAX_MILESTONES_COUNT = 3;
  auto sorted = response.milestones;
  // This sorts a copy, as the response is const. Milestones with equal percentages stay in the
  // order in which they were sent.
  std::ranges::stable_sort(sorted, {}, &VaultResponse::Milestone::percentage);
  // The cut comes before those without rewards are dropped, so such a milestone still takes up one
  // of the three places.
  if (sorted.size() > MAX_MILESTONES_COUNT) {
    VSLLogger::LogError(Format("VaultResponse has {0} milestones, only the first {1} are taken",
                               sorted.size(), MAX_MILESTONES_COUNT));
    sorted.resize(MAX_MILESTONES_COUNT);
  }
  std::vector<VSLMilestone> milestones;
  // The share is cut to whole hundredths before it is applied: 0.255 becomes 25, and with a cap of
  // 2000 the amount is 2000 * 25 / 100 = 500.
  for (const auto& [rewards, percentage] : sorted) {
    if (!rewards.empty())
      milestones.push_back({rewards, response.cap * static_cast<std::int32_t>(percentage * 100) / 100});
  }
  return milestones;
}

// There are three outcomes, which a caller has to tell apart: default data for a vault that isn't
// active, nothing for an active one that lacks its meta or offers, and full data otherwise.
std::optional<VSLVaultData> GetVaultData(const VaultResponse& response) {
  if (!response.is_active) return VSLVaultData();
  if (!response.meta) {
    VSLLogger::LogException("VaultResponce meta is null");
    return std::nullopt;
  }
  if (!response.cashier || response.cashier->offers.empty()) {
    VSLLogger::LogException("VaultResponce offer data missing");
    return std::nullopt;
  }
  // The price is that of the first offer, which exists because an empty list was turned away
  // above.
  return VSLVaultData{.meta = *response.meta,
                      .IsActive = true,
                      .Cashier = *response.cashier,
                      .Amount = response.amount,
                      .Cap = response.cap,
                      .PriceAmount = response.cashier->offers[0].price.amount,
                      .TimeLeft = response.time_left,
                      .milestones = GetMilestones(response)};
}

namespace {

ModelsManager& Models() {
  return *ModelsManager::Instance();
}

void SetReboosts(std::int64_t amount) {
  VSLCurrenciesService::Instance()->TrySetCurrencyAmount(VSLCurrency::reboosts, amount);
}

// The profile shows the player's reboosts when it is open, else the table does.
void TellProfileOrTable(const Boxed& data) {
  const auto dialogs = DialogsManager::Instance();
  if (dialogs->IsShowing(VSLDialogsEnum::profile))
    return dialogs->UpdateDialog(VSLDialogsEnum::profile, data);
  // Without a HUD the news is dropped.
  if (const auto hud = HUDManager::Instance()) hud->UpdateScreen(VSLScreensEnum::GAME, data);
}

// ---- The vault

void OnGotVault(const VaultResponse& response) {
  // 0 stands for a response without a cashier.
  const auto cashierId = response.cashier ? response.cashier->id : 0;
  VSLLogger::Log(Format("[IsActive: {0}] [Amount: {1}] [Cap: {2}] [ID: {3}]", response.is_active,
                        response.amount, response.cap, cashierId));
  const auto vault = FindService<IVSLVaultService>();
  // A vault that isn't active is only logged; the service isn't told of it.
  if (vault && response.is_active)
    vault->OnGotVault(response.amount, response.cap, cashierId, GetMilestones(response));
}

void OnGotVaultTableProgress(const VaultTableProgressResponse& response) {
  VSLLogger::Log(Format("[Gain: {0}]", response.gain));
  if (const auto vault = FindService<IVSLVaultService>()) {
    // The service counts in whole numbers, so a gain of 12.9 is passed on as 12.
    vault->OnGotVaultTableProgress(static_cast<std::int64_t>(response.gain));
  }
}

// ---- Banners

void OnGotBanners(const BannersResponse& response) {
  if (const auto banners = FindService<IVSLBannersService>()) banners->OnGotBannersData(response.banners);
}
void OnGotBannerRefresh(const BannersRefreshResponse& response) {
  if (const auto banners = FindService<IVSLBannersService>())
    banners->RefreshBannerInfoData(response.banners);
}
void OnGotBannerClaimReward(std::string_view text) {
  if (const auto banners = FindService<IVSLBannersService>())
    banners->UpdateClaimedRewardBanner(ParseJson(text));
}
void OnGotBannerViewResponse(std::string_view text) {
  const auto banners = FindService<IVSLBannersService>();
  // The text is read twice: first as a bare response, just to see whether it is an error, then as
  // JSON for the service, which gets all of it.
  if (banners && !FieldNameJson().Read<VSLBaseResponse>(text).IsError())
    banners->OnGotBannerViewResponse(ParseJson(text));
}
void OnGotBannerActivate() {
  // Nothing in the reply is read; its coming is enough to take the loader away.
  if (const auto hud = HUDManager::Instance()) hud->ClearLoader();
}

// ---- Reboosts

void ShowReboostTutorial() {
  // The text is a mere signal. It takes the same way as the ReboostResponse in OnGotReboost, so
  // the profile and the table must tell the two apart by what is in the box.
  if (Models().CanShowReboostFtue()) TellProfileOrTable("show_reboost_ftue");
}

void OnGotReboost(const ReboostResponse& response) {
  // Only a success may touch the balance and the active state. The reply is passed on in either
  // case, so that the profile or the table learns of a failure too.
  if (!response.IsError()) {
    SetReboosts(response.reboostAmount);
    Models().UpdateReboostActive(true);
  }
  TellProfileOrTable(response);
}

void OnGotReboostAmount(const ReboostResponse& response) {
  SetReboosts(response.reboostAmount);
  ShowReboostTutorial();
}

void OnGotReboostAvailable(const ReboostAvailableResponse& response) {
  if (!response.is_available) return;
  ShowReboostTutorial();
  const auto& lobby = Models().lobbyData;
  // The lobby's data may not be there yet. The reboost is used without asking only if both the
  // feature's switch and the player's own are on.
  if (!lobby || !lobby->reboostData.isAutoUseEnabled || !lobby->reboostData.playerAutoUseState) return;
  AppManager::Instance()->Send(VSLNetworkEnum::REBOOST);
}

// ---- Wheels

// None when the server refused, in whatever form.
template <class Reply>
std::optional<Reply> ReadSpin(std::string_view text) {
  // The error is looked for in the raw JSON, as it may be a text or an object and need not fit a
  // field of Reply. An error of null counts as none.
  const auto json = ParseJson(text);
  const auto* error = json.is_object() ? json.get_object().if_contains("error") : nullptr;
  if (error && !error->is_null()) return std::nullopt;
  return FieldNameJson().Read<Reply>(text);
}

// Without a prize there is nothing to turn for.
void LeaveWheel(const std::shared_ptr<WheelModelBase>& wheel) {
  // The wheel may not have been created yet. Clearing winData keeps the prize of an earlier spin
  // from being taken for this one's.
  if (wheel) wheel->winData.reset();
  if (const auto hud = HUDManager::Instance()) hud->ShowScreen(VSLScreensEnum::LOBBY);
}

void OnGotWheel(std::string_view text) {
  const auto response = ReadSpin<SpinWheelResponse>(text);
  if (!response) return LeaveWheel(Models().luckyWheelData);
  Models().UpdateWheelData(*response);
  // The model is updated first, so that listeners find the new result in it.
  AppManager::Instance()->onSpinWheel.SafeInvoke();
}

void OnGotGoldenWheelSpin(std::string_view text) {
  const auto response = ReadSpin<SpinGoldenWheelResponse>(text);
  if (!response) return LeaveWheel(Models().GoldenWheelModel);
  Models().UpdateGoldenWheelData(response->golden_spin_results);
  // Both wheels raise this same event, so it doesn't tell a listener which of them was spun.
  AppManager::Instance()->onSpinWheel.SafeInvoke();
}

void OnGotWheelData(const WheelDataResponse& response) {
  // The data must be in the model before the screen takes touches again and the listeners are
  // called.
  Models().CreateLuckyWheelData(response.wheel_data);
  if (const auto hud = HUDManager::Instance()) hud->EnableUI(true);
  AppManager::Instance()->OnCreatedWheelData.SafeInvoke();
}

void OnGotGoldenWheelData(const GoldenWheelResponse& response) {
  // After an error the model stays as it was.
  if (!response.error) return Models().CreateGoldenWheelData(response);
  VSLLogger::Log("Error received on OnGotGoldenWheelData and it is " + response.error->message);
}

// ---- The slot machine

void OnSlotConfiguration(const SlotConfiguration& response) {
  Models().UpdateReelVaneData(response);
}

// Ties the name of each message to its handler. What a handler gets depends on its parameter: a
// string_view is the raw text, another type is the reply already read, and OnGotBannerActivate
// takes nothing. The handlers above are local to this file, so one that isn't listed here is never
// reached.
const ServerPushes pushes{
    {"vault", WirePush<OnGotVault>},
    {"vault_bar_progress", Push<OnGotVaultTableProgress>},
    {"banners", WirePush<OnGotBanners>},
    {"banners_refresh", Push<OnGotBannerRefresh>},
    {"banner_claim", Push<OnGotBannerClaimReward>},
    {"banner_activate", Push<OnGotBannerActivate>},
    {"banner_view", Push<OnGotBannerViewResponse>},
    {"reboost", Push<OnGotReboost>},
    {"reboost_amount", Push<OnGotReboostAmount>},
    {"is_reboost_available", Push<OnGotReboostAvailable>},
    {"gotWheel", Push<OnGotWheel>},
    {"gotWheelData", Push<OnGotWheelData>},
    {"get_golden_wheel_data", Push<OnGotGoldenWheelData>},
    {"spin_golden_wheel", Push<OnGotGoldenWheelSpin>},
    {"reelvane", Push<OnSlotConfiguration>},
    {"set_player_attribute", Push<ServerPlayerAttributesManager::OnPlayerAttributeUpdateResponse>},
};

}  // namespace
}  // namespace Vostrel
