/*
 * Holds the signed-in player, the lobby and the configuration, and turns server replies into these
 * models. CreatePlayerData replaces playerModel as a whole; SetFTUEBitMaskData and
 * SetPlayerAttributes then fill that model, so they must follow it, just as SetTableArtData must
 * follow CreateLobbyData. Chips go through VSLCurrenciesService instead of being assigned here.
 * SavePlayerData copies the player to Preferences, SecureStorage and the user fields, which Logout
 * empties before it raises LoggedOut.
 */
#include "App/Session/ModelsManager.h"

#include "App/Analytics/AnalyticsConfiguration.h"
#include "App/Boot/GeoManager.h"
#include "App/Session/AuthenticationDataService.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Economy/IVSLPurchaseService.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Helpers/Masked.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Core/Tutorials/VSLFtueStateManager.h"
#include "Engine/Data/Format.h"
#include "Engine/Data/Preferences.h"
#include "Engine/Data/SecureStorage.h"
#include "Engine/Data/Settings.h"
#include "Engine/Kits/Kits.h"
#include "Engine/Kits/Reports.h"

namespace Vostrel {

namespace {

const Registered<ModelsManager> registered;

constexpr std::int32_t DEFAULT_CAMERA_TIMEOUT = 15;
constexpr std::string_view passwordKey = "playerPass", laterKey = "authenticator_phone_verification_later_button_click_key",
                           tempPhoneKey = "authentication_temp_phone_number",
                           tempCountryKey = "authentication_temp_phone_country_code_index", optInKey = "opt_in_player_selection";

bool IsBlank(std::string_view text) { return Trimmed(text).empty(); }

// Splits one number into a whole level and the progress to the next: a sane level of 12.25 gives
// playerLevel 12 and playerLevelPrg 0.25.
void SetLevel(PlayerModel& player, float told) {
  const float level = SaneLevel(told), whole = std::floor(level);
  player.playerLevel = static_cast<std::int64_t>(whole);
  player.playerLevelPrg = level - whole;
}

// A negative amount is logged under the given complaint and becomes 0; others pass unchanged.
std::int64_t SaneChips(std::int64_t chips, const char* complaint) {
  if (chips < 0) VSLLogger::LogException(complaint);
  return std::max<std::int64_t>(0, chips);
}

void SetChips(std::int64_t amount) { VSLCurrenciesService::Instance()->TrySetCurrencyAmount(VSLCurrency::chips, amount); }

// Tutorials used to be kept as bits of one number.
struct OldTutorial {
  const char* feature;
  // The bit is tested in the login's ftue_state_bitmask; the state is what is then requested for
  // the feature.
  std::int32_t bit, state;
};
// One feature may have several bits, tried from top to bottom. A mask of 6 holds bits 2 and 4, so
// it asks for state 1 of "builder" and state 1 of "btf", unless they have a state already.
constexpr OldTutorial oldTutorials[] = {{"builder", 2, 1}, {"reboost", 1, 1}, {"btf", 4, 1}, {"btf", 8, 2}, {"btf", 16, 4}};

}  // namespace

void ModelsManager::Describe(Description<ModelsManager>& d) { d.Base<VSLSingleton<ModelsManager>>(); }

void ModelsManager::Init() {
  World::SurviveScenes(GetNode());
  IVSLPlayerState::Current = this;
  configData.gameServerType = Settings::Get("server", configData.gameServerType);
  // Copied after the setting is read, so that an overridden server applies to the asset bundles
  // too.
  configData.assetBundleServerType = configData.gameServerType;
  configData.isTest = configData.gameServerType != ConfigModel::GameServerType::PRO;
  configData.zendesk_url = Settings::Get("support.page", "");
  for (const auto& toggle : SettingsModel::Toggles()) {
    // A toggle that was never saved keeps the default it has in settingsData; a saved one is on
    // only when its number is 1.
    settingsData.*toggle.enabled = Preferences::GetInt(toggle.id, settingsData.*toggle.enabled) == 1;
  }
}

// ---- The player

void ModelsManager::CreatePlayerData(const AuthenticationResponse& response) {
  // The reply must carry both login parts, since value() throws without them. That happens before
  // the current player is touched. The credentials may be absent and are then blank.
  const auto& reply = response.login_data.value();
  const auto& login = reply.login_data.value();
  const auto credentials = response.registration_data.value_or(AuthenticationCredentials());

  // Filled aside and put in place only when complete. Whoever still holds the old pointer keeps
  // the old player, and states or attributes set on that one don't carry over.
  auto player = std::make_shared<PlayerModel>();
  player->playerId = login.playerId;
  player->playerDisplay = login.playerDisplay;
  player->playerRank = login.playerRank;
  player->playerAvatar = login.playerAvatar;
  player->client_level = login.client_level;
  player->vip = login.vip;
  player->dailyBonus = login.dailyBonus;
  player->handsperc = login.handsperc;
  player->tournamentswon = login.tournamentswon;
  player->handsplayed = login.handsplayed;
  player->tournamentsplayed = login.tournamentsplayed;
  player->country = login.country;
  player->facebookId = credentials.facebookId;
  player->googleId = credentials.googleId;
  player->appleId = credentials.appleId;
  player->playerPhone = credentials.phoneId;
  SetLevel(*player, login.xpLvl);
  // The server's number is turned round: 0 gives true, anything else false.
  player->isContactsBonus = login.isContactsBonus == 0;
  player->dateOfBirth = login.date_of_birth;
  // The server sends 0 for no timeout of its own, which then becomes 15.
  player->inGameCameraTimeout = login.in_game_camera_timeout == 0 ? DEFAULT_CAMERA_TIMEOUT : login.in_game_camera_timeout;
  // For 1 and below the model keeps its own default strategy.
  if (login.create_private_table_strategy > 1) {
    player->createPrivateTableStrategy = static_cast<PrivateTableStrategy>(login.create_private_table_strategy);
  }
  if (!IsBlank(userPass)) player->password = userPass;
  else if (!login.password.empty()) player->password = credentials.password;
  // Must come before the currencies and the save below: CurrenciesModel() is null without a
  // player, and SavePlayerData reads through this pointer.
  playerModel = std::move(player);

  configData.topbar_config = login.topbar_config;
  configData.bottomBarResponse = login.bottom_bar;
  configData.ftue_config = login.lobby_ftue;
  configData.showCardsDuration = login.show_cards_duration;
  configData.cameraMuteSettings = login.camera_mute_settings;
  showLogout = login.show_logout;
  _allowedToPlayWithoutCameraAndMicServer = login.allow_no_camera;
  // A blank country leaves the code that GeoManager already has.
  if (!IsBlank(playerModel->country)) GeoManager::Instance()->SetCountryCode(playerModel->country);
  VSLCurrenciesService::Instance()->TrySetCurrencyData(login.currencies, true);
  SavePlayerData();
}

// Needs a playerModel. Besides the stored copies it refreshes userName, userPass and userEmail,
// and CreatePlayerData prefers a userPass that isn't blank over the reply's credentials.
void ModelsManager::SavePlayerData() {
  const auto& player = *playerModel;
  const auto chips = VSLCurrenciesService::Instance()->Balance(VSLCurrency::chips);
  VSLLogger::Log(Format("SavePlayerData ID: {0} amount: {1} playerPhone: {2} playerDisplay: {3} FB: {4}", Masked(player.playerId), chips,
                        Masked(player.playerPhone), Masked(player.playerDisplay), isRegisteredWithFacebook()));

  Preferences::SetString("playerId", player.playerId);
  Preferences::SetString("playerPhone", player.playerPhone);
  Preferences::SetString("playerName", player.playerId);
  Preferences::SetString("playerEmail", player.playerEmail);
  Preferences::SetString("playerAvatar", player.playerAvatar);
  // An empty display name doesn't wipe the one saved earlier.
  if (!player.playerDisplay.empty()) Preferences::SetString("displayName", player.playerDisplay);
  Guarded([&] {
    // Compared first, so that the secure storage is written only when the password has changed.
    if (SecureStorage::Get(passwordKey) != player.password) SecureStorage::Set(passwordKey, player.password);
    // Leaves just this lambda; Preferences::Save and the rest below still run. The Apple values
    // are stored as a pair or not at all.
    if (appleTokenId.empty() || appleUserId.empty()) return;
    SecureStorage::Set("appleTokenId", appleTokenId);
    SecureStorage::Set("appleUserId", appleUserId);
  });
  Preferences::Save();

  // The id serves as the user name here, not the display name.
  userName = player.playerId;
  userPass = player.password;
  userEmail = player.playerEmail;
  Guarded([&] {
    Kits::CrashReports().SetUserId(player.playerId);
    Kits::CrashReports().SetCustomKey("user_id", userName);
  });
}

void ModelsManager::Logout() {
  playerModel.reset();
  tempUsername.clear();
  userName.clear();
  userPass.clear();
  userEmail.clear();
  appleUserId.clear();
  appleTokenId.clear();
  mostRecentInviteLink.clear();
  isFirstLaunch = false;
  ResetNewUserState();
  for (const auto key : {tempPhoneKey, tempCountryKey, optInKey, laterKey}) Preferences::DeleteKey(key);
  // Raised last, so that listeners find the player gone and the fields above already empty.
  LoggedOut.SafeInvoke();
}

void ModelsManager::CheckDeleteAccount(const AuthenticationResponse& response) {
  const bool isOffered = response.login_data.value().login_data.value().gdpr_delete_enabled;
  Preferences::SetString("gdpr_enabled", isOffered ? "True" : "false");
}

// Overwrites only what a profile carries; the country, the tutorial states and the other fields of
// an existing player stay. Without a player it starts a blank one, so SavePlayerData below has
// something to read.
void ModelsManager::UpdatePlayerData(const VSLProfileData& profile, bool hasBalance) {
  if (!playerModel) playerModel = std::make_shared<PlayerModel>();
  auto& player = *playerModel;
  player.playerId = profile.player_id;
  player.playerDisplay = profile.full_name;
  player.playerAvatar = profile.avatar;
  player.handsperc = profile.hands_pct;
  player.handsplayed = profile.hands_played;
  player.bestHandCards = profile.best_cards;
  player.biggestWinpot = profile.balance_rec;
  player.biggestPot = profile.pot_rec;
  player.fold_pf = profile.fold_pf;
  player.fold_f = profile.fold_f;
  player.fold_t = profile.fold_t;
  player.fold_r = profile.fold_r;
  SetLevel(player, profile.level);

  // Callers pass false when the profile's chips shouldn't replace the current balance.
  if (hasBalance) {
    SetChips(SaneChips(profile.balance_chip, "Attempt to update player data with negative bank amount in ModelsManager!"));
  }
  SavePlayerData();
}

void ModelsManager::UpdateBalance(std::int64_t newBalance) { SetChips(newBalance); }

bool ModelsManager::IsPurchasing() {
  const auto purchases = FindService<IVSLPurchaseService>();
  // Without a purchase service the answer is no.
  return purchases && purchases->PurchasingInProcess;
}

void ModelsManager::UpdateCountry(const ChangeCountryResponse& response) {
  const auto& country = response.change_country.country;
  // An error or a blank country leaves both the player and GeoManager as they were.
  if (response.IsError() || IsBlank(country)) return;
  if (playerModel) playerModel->country = country;
  // Told even when there is no player yet.
  GeoManager::Instance()->SetCountryCode(country);
}

void ModelsManager::UpdateReboostActive(bool isActive) {
  if (playerModel) playerModel->reboostActive = isActive;
}

bool ModelsManager::isRegisteredWithFacebook() const { return playerModel && playerModel->HasFacebook(); }

std::int64_t ModelsManager::GetUserRegistrationReward() const {
  const auto credentials = AuthenticationDataService::TryLoadCredentials();
  // The ways to sign in are bits of one number, and 0 stands for no stored credentials.
  const int held = credentials ? static_cast<int>(credentials->GetAuthTypes()) : 0;
  std::int64_t best = 0;
  for (const auto& [type, amount] : configData.registration_rewards) {
    // A reward counts when all bits of its type are held. With 5 held (4 and 1), type 4 fits
    // because 4 & ~5 is 0, while type 6 doesn't because bit 2 remains. The highest fitting amount
    // wins; amounts aren't added up.
    if ((static_cast<int>(type) & ~held) == 0) best = std::max(best, amount);
  }
  return best;
}

bool ModelsManager::ShouldUserGetRegistrationReward(std::int64_t& reward) const {
  // The output is written in every case, so outside the new user flow the caller gets 0 and not an
  // old value.
  reward = IsNewUserFlow() ? GetUserRegistrationReward() : 0;
  return reward > 0;
}

// ---- Tutorials and attributes

std::optional<std::int32_t> ModelsManager::FtueState(const std::string& feature) const {
  // No value means that nothing is recorded or nobody is signed in, which differs from a recorded
  // state of 0.
  if (!playerModel) return std::nullopt;
  const auto found = playerModel->ftueStates.find(feature);
  return found == playerModel->ftueStates.end() ? std::nullopt : std::optional(found->second);
}

void ModelsManager::TryUpdateFeatureFTUEState(const std::string& feature, std::int32_t bits) {
  // The number replaces the recorded one whole; its bits aren't merged with the old ones.
  if (playerModel && bits >= 0 && !IsBlank(feature)) playerModel->ftueStates[feature] = bits;
  else VSLLogger::LogException(Format("Cannot update feature {0} with value {1}", feature, bits));
}

// Needs a playerModel, and newUserState must be settled before, as the last step reads it.
void ModelsManager::SetFTUEBitMaskData(const LoginResponse::LoginData& login) {
  // A missing list keeps the states already held, while an empty one clears them.
  if (login.ftue_states) {
    playerModel->ftueStates.clear();
    for (const auto& state : *login.ftue_states) TryUpdateFeatureFTUEState(state.feature, state.bitfield);
  }
  for (const auto& [feature, bit, state] : oldTutorials) {
    // The server's own record of a feature goes before the old bit, so a converted tutorial isn't
    // requested again.
    if ((login.ftue_state_bitmask & bit) == 0 || FtueState(feature)) continue;
    VSLLogger::Log("Found builder flag, converting...");
    VSLFtueStateManager::RequestFTUEStateUpdate(feature, state);
  }
  if (FtueState("lobby_ftue")) return;
  // Without a record, 0 is requested for a player in the FTUE flow, who still has to see the tour,
  // and 1 for others, who count as having seen it.
  const bool isShownAround = newUserState == NewUserState::FTUE;
  VSLLogger::Log(isShownAround ? "Found Lobby FTUE flag, converting..." : "Found NO Lobby FTUE flag, setting as 'saw FTUE'");
  VSLFtueStateManager::RequestFTUEStateUpdate("lobby_ftue", isShownAround ? 0 : 1);
}

void ModelsManager::SetPlayerAttributes(const LoginResponse::LoginData& login) {
  // The login's list replaces the old one, so attributes that it no longer names disappear.
  playerModel->playerAttributes.clear();
  for (const auto& [key, value] : login.player_attributes) TryUpdatePlayerAttributes(key, value);
}

void ModelsManager::TryUpdatePlayerAttributes(const std::string& key, std::int32_t value) {
  // A negative value or a blank key is dropped without a log entry, and an earlier value stays.
  if (playerModel && value >= 0 && !IsBlank(key)) playerModel->playerAttributes[key] = value;
}

// ---- The lobby

const VSLTableData* ModelsManager::GetTableDataById(std::int32_t tableId) const {
  // Id 0 stands for no table and is never looked up.
  return lobbyData && tableId != 0 ? std::as_const(*lobbyData).GetTableData(tableId) : nullptr;
}

void ModelsManager::CreateLobbyData(const LoginResponse::LobbyData& lobby) {
  // A fresh model takes the old one's place, so table art set before is lost until SetTableArtData
  // is called again.
  auto model = std::make_shared<LobbyModel>();
  model->currentTableConfigId = lobby.tables_config_id;
  model->inviteBonus = lobby.inviteBonus;
  model->isReboostEnabled = lobby.reboost_enable;
  for (const auto& table : lobby.tables) {
    // The private flag and the leave prompt come as numbers, and only 1 means yes.
    model->tables.push_back({.gameType = static_cast<VSLTableData::GameType>(table.game_type_int),
                             .tableId = table.tableId,
                             .tablelow = table.tablelow,
                             .tablelimit = table.tablelimit,
                             .tablename = table.tablename,
                             .isPrivateTable = table.isPrivate == 1,
                             .sb = table.sb,
                             .bb = table.bb,
                             .default_min_raise = table.default_min_raise,
                             .enable_quick_join = table.enable_quick_join,
                             .isRecommended = table.isRecommended,
                             .isActive = table.isActive,
                             .isVisible = table.isVisible,
                             .unlock_level = table.unlock_level,
                             .bundle = table.bundle,
                             .bundle_version = table.bundle_version,
                             .leave_table_prompt = table.leave_table_prompt == 1});
  }
  // Without active hours the default 0 to 24 stays, which is open at every hour.
  if (lobby.next_open && lobby.next_open->active) model->nextOpen = {lobby.next_open->start, lobby.next_open->end};
  model->lobbyTopIconsOrderData = lobby.lobby_icons;
  if (lobby.tips_data) model->tips = lobby.tips_data->tipKeys;
  if (lobby.reboost_data) {
    model->reboostData = {*lobby.reboost_data};
    VSLLogger::Log(Format("reboost auto use feature is: {0} , the user state is {1} and the minimum reboost level is {2}",
                          lobby.reboost_data->isAutoUseEnabled, lobby.reboost_data->playerAutoUseState,
                          lobby.reboost_data->minReboostLevel));
  }
  lobbyData = std::move(model);
}

void ModelsManager::SetTableArtData(const LoginResponse::LoginData& login) {
  // Without a lobby the art is dropped, not kept for later.
  if (lobbyData) lobbyData->tableArtData = login.table_art;
}

// ---- Configuration and settings

void ModelsManager::UpdateConfigData(const ConfigResponse::ConfigData& config) {
  configData.Update(config);
  // A configuration without popup texts keeps the model built from an earlier one.
  if (config.disabled_push_popup_data) {
    invitePushDisabledModel = std::make_shared<InvitePushDisabledModel>(*config.disabled_push_popup_data);
  }
  // Once the held analytics configuration is valid, later ones don't reach it through here.
  if (!analyticsConfigurationModel.IsValid()) AnalyticsConfiguration::Take(config.pipeline_analytics_data);
}

void ModelsManager::SetAppSettingsToggleData(const std::string& id, bool isOn) {
  // Stored under the id that Init reads back at the next start.
  Preferences::SetInt(id, isOn);
  Preferences::Save();
  settingsData.SaveToggleDataById(id, isOn);
}

std::string ModelsManager::GetInstallID() const {
  std::string id;
  Guarded([&] { id = Kits::Attribution().InstallId(); });
  // If no id could be had the string is still empty, and "missing" is returned.
  return IsBlank(id) ? "missing" : id;
}

// ---- The sign-in screens' notes

void ModelsManager::SaveTempPhone(const std::string& number, std::int32_t countryCodeIndex) {
  Preferences::SetString(tempPhoneKey, number);
  Preferences::SetInt(tempCountryKey, countryCodeIndex);
}
std::string ModelsManager::GetTempPhoneNumber() const { return Preferences::GetString(tempPhoneKey); }
// Returns -1 when no index is saved, since 0 could be a real index.
std::int32_t ModelsManager::GetTempCountryCodeIndex() const { return Preferences::GetInt(tempCountryKey, -1); }

void ModelsManager::SavePlayerOptInSelection(bool isSelected) { Preferences::SetString(optInKey, isSelected ? "True" : "False"); }
std::string ModelsManager::GetPlayerOptInSelection() const { return Preferences::GetString(optInKey, "False"); }

void ModelsManager::SetLaterButtonClickedPhoneVerification() {
  // Only the key's presence counts, not its text; Logout deletes the key.
  Preferences::SetString(laterKey, "authenticator_phone_verification_later_button_click");
}
bool ModelsManager::HasClikedLaterButtonPhoneVerification() const { return Preferences::HasKey(laterKey); }

}  // namespace Vostrel
