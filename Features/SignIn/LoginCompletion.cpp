/*
 * Turns the server's answer to a login or registration into a running session. CompleteLogin first
 * deals with a forced update and a forced account connection, as both decide whether and with
 * which data to go on. Then it fills the models, reports the player to the analytics and push
 * services, starts the features and waits for them for a limited time. Only after that do the
 * post-login steps and the lobby come. Later steps read the player model, so its creation has to
 * stay ahead of them.
 */
#include "Features/SignIn/LoginCompletion.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/Analytics/AppsFlyerManager.h"
#include "App/AppManager.h"
#include "App/Boot/DeviceIDManager.h"
#include "App/Boot/GeoManager.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Notifications/OneSignalManager.h"
#include "App/Screens/HUDManager.h"
#include "App/Session/LoginPart.h"
#include "App/Session/ModelsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Economy/VSLPricingService.h"
#include "Core/Events/VSLPlayerEvents.h"
#include "Core/Helpers/TextHelper.h"
#include "Core/Popups/IVSLPopupService.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Kits/Kits.h"
#include "Engine/Kits/Phone.h"
#include "Engine/Kits/Reports.h"
#include "Features/SignIn/ForceAccountConnectionManager.h"
#include "Features/SignIn/PostLoginSequencer.h"

namespace Vostrel {

namespace {

constexpr double kLongestForFeatures = 15;

// Dereferences the player model unchecked, so it may be called only after CreatePlayerData. Of the
// display name just the first name is sent.
void TellAnalytics(VSLEventNames event, const ModelsManager& models) {
  const auto& player = *models.playerModel;
  const auto geo = GeoManager::Instance();
  const auto& place = geo->GeoData;
  using enum VSLDataKey;
  AnalyticsManager::LogTexts(event, {{device_type, DeviceIDManager::DeviceType},
                                     {device_model, TextHelper::EscapeURL(Kits::Phone().DeviceModel())},
                                     {connection_type, VSLGeneralUtils::GetConnectionType()},
                                     {city, place.city},
                                     {region_name, place.regionName},
                                     {region, place.region},
                                     {country_code, geo->countryIPSearchCode},
                                     {time_zone, place.timezone},
                                     {ip, place.query},
                                     {zip, place.zip},
                                     {login_type, player.LoginTypes()},
                                     {install_id, models.GetInstallID()},
                                     {name, TextHelper::FirstName(player.playerDisplay)}});
}

void FillModels(ModelsManager& models, const LoginResponse& reply) {
  // Both parts are fetched before a model is touched: value() throws if one is missing, and then
  // none of the four calls below has run.
  const auto& login = reply.login_data.value();
  const auto& lobby = reply.lobby_data.value();
  models.SetFTUEBitMaskData(login);
  models.SetPlayerAttributes(login);
  models.CreateLobbyData(lobby);
  models.SetTableArtData(login);
}

void TellFeatures(const LoginResponse& reply) {
  const auto& login = *reply.login_data;
  // Prices are set up before the event goes out, so that its listeners can already ask for them. A
  // reply without cashiers gives an empty price response.
  VSLPricingService::Instance()->Initialize(reply.cashiers.value_or(VSLPricingResponse()));
  GetService<IVSLEventsService>()->InvokeVSLEvent(VSLOnUserLoggedInEvent(login.playerId, login.features));
  if (const auto popups = FindService<IVSLPopupService>()) popups->OnLogin(reply.lobby_data->popup_priority);
}

}  // namespace

Task<> CompleteLogin(AuthenticationSuccessType type, AuthenticationResponse response) {
  const bool isLogin = type == AuthenticationSuccessType::Login;
  // A forced update ends everything here: no model is filled and no session starts. A registration
  // isn't checked for it.
  if (isLogin && response.login_data.value().login_data.value().isHardUpdate) {
    DialogsManager::Instance()->ShowDialog(VSLDialogsEnum::update, true);
    co_return;
  }
  if (isLogin) {
    const auto linked = co_await ForceAccountConnectionManager::ConnectIfForced(response.login_data->force_account_connection_data);
    // The linked answer may replace ours only if it has both the login and the lobby part, since
    // the steps below need them. Otherwise its registration data alone is taken over, and the rest
    // of the first answer stays.
    const bool isWhole = linked && linked->login_data && linked->login_data->login_data && linked->login_data->lobby_data;
    if (isWhole) response = *linked;
    else if (linked && linked->registration_data) response.registration_data = linked->registration_data;
  }
  // Taken only now, as the assignment above may have replaced the whole response. The reference
  // outlives the waits below because the response is a by-value parameter, which the coroutine
  // keeps until it ends.
  const auto& reply = response.login_data.value();
  const auto app = AppManager::Instance();
  if (const auto socket = VSLSocketIOHandler::Instance()) socket->UpdatePlayerId(reply.login_data->playerId);
  // Creates the player whose id and attributes nearly everything below reads.
  Models().CreatePlayerData(response);
  Models().CheckDeleteAccount(response);
  VSLLogger::Log("AppManager Login complete.");
  Guarded([&] { FillModels(Models(), reply); });

  Models().isFirstLaunch = !isLogin;
  // What a new player does isn't put down to who was here before.
  static bool isAnybodyAttributed = false;
  // Static, so it lasts as long as the process. A registration right after the start sets no
  // AppsFlyer id; after one login it stays true, and a later registration does set its id.
  isAnybodyAttributed |= isLogin;
  if (isAnybodyAttributed) Guarded([&] { AppsFlyerManager::SetUserID(Models().PlayerId()); });
  Kits::CrashReports().SetUserId(Models().PlayerId());
  app->Restarts.Init(reply.lobby_data ? reply.lobby_data->restart_app_config : std::nullopt);
  Models().ConversionData.ForceInvokeAllEvents(true);
  OneSignalManager::Instance()->SendPushToken();
  app->OnSessionStart(reply.login_data->session_id);
  TellAnalytics(VSLEventNames::user_login, Models());
  // A new player is reported twice, first as a login and then as a new user.
  if (!isLogin) TellAnalytics(VSLEventNames::create_new_user, Models());

  // Lives until the coroutine ends, so it covers the wait and the opening of the lobby too.
  const Loading loading;
  Guarded([&] { TellFeatures(reply); });
  // A feature that never finishes loading mustn't keep the player out of the lobby.
  const auto areFeaturesLoaded = [end = Clock::RealTime() + kLongestForFeatures] {
    return VSLServiceLocator::Instance()->IsFinishedLoadingFeatures || Clock::RealTime() >= end;
  };
  co_await Until(areFeaturesLoaded);
  LoginParts::Tell(reply);

  RunPostLoginSteps();
  Hud().ShowScreen(VSLScreensEnum::LOBBY, "login");
  app->OnLoggedIn();  // last, as a change of screen drops the notices that the kept pushes queue
}

}  // namespace Vostrel
