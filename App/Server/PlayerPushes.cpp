// Pushes about the player's profile, name, country, balance and coupons, and about maintenance.

#include "App/Analytics/AnalyticsManager.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Dialogs/ErrorNotice.h"
#include "App/Screens/HUDManager.h"
#include "App/Server/StoreResponses.h"
#include "App/Session/ModelsManager.h"
#include "App/Session/RewardData.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Events/VSLAlertEvents.h"
#include "Core/Events/VSLPlayerEvents.h"
#include "Core/Server/ServerPush.h"
#include "Core/Services/VSLServiceLocator.h"

namespace Vostrel {
namespace {

// Takes the raw message instead of a typed reply because it must know whether the server told a
// balance at all: in the filled struct, a missing balance and one of 0 could look the same. A
// reply that can't be read or carries an error changes nothing.
void OnGotProfile(const Json& message) {
  VSLProfileResponse response;
  if (!FieldNameJson().ReadJson(message, response) || response.IsError()) return;
  const auto profile = std::make_shared<VSLProfileData>(response.profile_data);
  const auto* told = message.get_object().if_contains("profile_data");
  const bool hasBalance = told && told->is_object() && told->get_object().contains("balance_chip");
  // Only the signed-in player's own profile goes into the models. This comes before the clamp
  // below, so the models get the balance as it was told: for -50 they are given -50, while the
  // dialog and the event get 0.
  if (profile->player_id == Models().PlayerId()) Models().UpdatePlayerData(*profile, hasBalance);
  profile->balance_chip = std::max<std::int64_t>(0, profile->balance_chip);
  DialogsManager::Instance()->UpdateDialog(VSLDialogsEnum::profile, *profile);
  GetService<IVSLEventsService>()->InvokeVSLEvent(VSLOnGotProfileEvent(profile));
}

// The pending name and the loader are cleared on an error too, so a refused name doesn't leave the
// loader up. The model may not exist yet, as this push can come before the login is complete; then
// no name is stored here.
void OnChangeName(const ChangeNameResponse& response) {
  Models().tempUsername.clear();
  Hud().ClearLoader();
  if (!response.IsError() && Models().playerModel) Models().playerModel->playerDisplay = response.displayName;
}

void OnChangeCountry(const ChangeCountryResponse& response) { Models().UpdateCountry(response); }

// Chips are kept by the models, the other currencies by the currency service, so each entry goes
// to one of the two. The HUD is told once, after the loop, when the whole list has been applied.
void OnBalanceUpdated(const BalanceUpdatedResponse& response) {
  if (response.IsError() || !Models().playerModel) return;
  const auto currencies = VSLCurrenciesService::Instance();
  for (const auto& currency : response.currencies) {
    if (currency.CurrencyType == VSLCurrency::chips) Models().UpdateBalance(currency.Amount);
    else currencies->TrySetCurrencyData(currency, true);
  }
  Hud().OnBalanceTold();
  std::string state = "Currencies state:\n";
  // The pointer can be null; the log then has just its heading.
  if (const auto* all = currencies->TryGetAllCurrenciesAmounts()) {
    for (const auto& [currency, amount] : *all) state += EnumName(currency) + " = " + std::to_string(amount) + "\n";
  }
  VSLLogger::Log(state);
}

void OnClaimCoupon(const CouponClaimResponse& response) {
  // The exchange empties the pending coupon and puts it in the list of sent ones. It stands before
  // the error check, so a refused coupon counts as sent as well.
  if (auto& coupon = Models().facebookDeepLinkCoupon; !coupon.empty()) {
    Models().facebookDeepLinkSentList.push_back(std::exchange(coupon, {}));
  }
  const auto& coupon = response.coupon_data;
  AnalyticsManager::Parameters parameters;
  if (response.IsError()) {
    ShowError({response.error->message, "Sorry"});
    parameters = {{VSLDataKey::message, Boxed(response.error->message)}, {VSLDataKey::status, "failed"}};
  } else {
    // Chips are credited first because the lobby screen is handed the result. A coupon with 0
    // coins and 5 spins skips both steps, yet its event still reports chips 0 and spins 5.
    if (coupon.coins > 0) {
      const auto credited = Hud().Credit({{VSLCurrency::chips, coupon.coins}});
      Hud().UpdateScreen(VSLScreensEnum::LOBBY, ClaimCouponData{coupon.coins, coupon.spins, credited});
    }
    parameters = {{VSLDataKey::chips, coupon.coins}, {VSLDataKey::spins, coupon.spins}, {VSLDataKey::status, "success"}};
  }
  // Added after the branches, since each of them assigns a whole new set of parameters and would
  // wipe out an earlier entry.
  parameters[VSLDataKey::instance_id] = Boxed(coupon.coupon_id);
  AnalyticsManager::LogEvent(VSLEventNames::coupon_claim, parameters);
}

// At a table the hand goes on, and the notice waits in the lobby.
void OnGotMaintenance(const MaintenanceResponse& response) {
  if (response.IsError()) return;
  const auto& [isOn, message] = response.maintenance_data;
  // Only 1 means that the break is on; 0, 2 or any other number ends it. The state is stored
  // before the screen and the dialogs are told, so they can already read the new one.
  Models().configData.isMaintenanceBreak = isOn == 1;
  Models().configData.maintenanceMessage = message;
  Hud().UpdateScreen(VSLScreensEnum::GAME, isOn == 1 ? "maintenance_break" : "maintenance_over");
  if (isOn != 1) DialogsManager::Instance()->CloseDialogByType(VSLDialogsEnum::maintenance);
  else if (!Hud().IsInsideGame()) DialogsManager::Instance()->ShowDialog(VSLDialogsEnum::maintenance);
}

// The handlers take either the raw JSON or a typed reply, and Push makes the same kind of entry of
// both. The keys are the server's event names and must match them exactly.
const ServerPushes pushes{
    {"gotProfile", Push<OnGotProfile>},
    {"gotChangeCountry", Push<OnChangeCountry>},
    {"balance_update", Push<OnBalanceUpdated>},
    {"claim_coupon", Push<OnClaimCoupon>},
};
// A new player chooses his name before the login is complete.
const AnybodysPushes signInPushes{{"change_name", Push<OnChangeName>}, {"gotMaintenance", Push<OnGotMaintenance>}};

}  // namespace
}  // namespace Vostrel
