#pragma once

#include "App/Analytics/PipelineAnalyticsData.h"
#include "App/Server/AuthenticationResponse.h"
#include "App/Session/ConfigModel.h"
#include "App/Session/ConversionDataStorage.h"
#include "App/Session/LobbyModel.h"
#include "App/Session/PlayerModel.h"
#include "App/Session/SettingsModel.h"
#include "Core/Base/VSLSingleton.h"
#include "Core/Data/IVSLPlayerState.h"
#include "Core/Events/VSLScreenEvents.h"

namespace Vostrel {

// The link that brought the player to install the game.
struct InviteModel {
  std::string invite_code, referrer_id;
};

// How a new player is shown around.
enum class NewUserState : std::int32_t { None, FTUE, QuickReadyRoom };

// The player, where he is, and what the server has configured. What it sends comes in by an operation below; screens
// read the models, which are none until then. Features have models of their own.
class ModelsManager : public VSLSingleton<ModelsManager>, public IVSLPlayerState {
 public:
  static void Describe(Description<ModelsManager>& d);

  ConfigModel configData;
  SettingsModel settingsData;

  // ---- The player
  std::shared_ptr<PlayerModel> playerModel;
  std::string userName, userPass, userEmail;  // what the last login saved
  std::string tempUsername;                   // a name that the server hasn't confirmed yet
  std::string appleUserId, appleTokenId;
  NewUserState newUserState = NewUserState::None;
  std::int32_t authenticationEnabledButtons = 0;  // ways to sign in that the server offers
  bool showLogout = true;
  bool isFirstLaunch = false;  // this session began with the player's registration
  bool isNewVersion = false;   // since the last run
  std::string advertisingID = "missing";

  bool AllowedToPlayWithoutCameraAndMic() const { return _allowedToPlayWithoutCameraAndMicServer; }
  void AllowToPlayWithoutCameraAndMic(bool isAllowed) { _allowedToPlayWithoutCameraAndMicServer = isAllowed; }
  // Whether a purchase is under way, whose end will change the balance.
  static bool IsPurchasing();
  bool isRegisteredWithFacebook() const;
  bool IsNewUserFlow() const { return newUserState != NewUserState::None; }
  void ResetNewUserState() { newUserState = NewUserState::None; }

  void CreatePlayerData(const AuthenticationResponse& response);
  void CheckDeleteAccount(const AuthenticationResponse& response);
  void SetFTUEBitMaskData(const LoginResponse::LoginData& login);
  void SetPlayerAttributes(const LoginResponse::LoginData& login);
  void TryUpdatePlayerAttributes(const std::string& key, std::int32_t value);
  void UpdatePlayerData(const VSLProfileData& profile, bool hasBalance = true);
  void UpdateBalance(std::int64_t newBalance);
  void UpdateCountry(const ChangeCountryResponse& response);
  void UpdateReboostActive(bool isActive);
  void SavePlayerData();
  void Logout();
  Callback<> LoggedOut;  // features forget what they know of the player

  // Chips that a new player gets for the way in which he registered.
  std::int64_t GetUserRegistrationReward() const;
  bool ShouldUserGetRegistrationReward(std::int64_t& reward) const;

  // IVSLPlayerState
  std::string PlayerId() const override { return playerModel ? playerModel->playerId : ""; }
  VSLCurrenciesModel* CurrenciesModel() override { return playerModel ? &playerModel->CurrenciesModel : nullptr; }
  std::optional<std::int32_t> FtueState(const std::string& feature) const override;
  void TryUpdateFeatureFTUEState(const std::string& feature, std::int32_t bits) override;

  // ---- Where he is
  std::shared_ptr<LobbyModel> lobbyData;
  bool isInsideGame = false;
  std::int32_t curGameId = 0, curTableId = 0;  // 0: at no table
  std::int32_t currentGameNo = -2;
  std::string tableSessionId = "none";

  // Null when there is no such table.
  const VSLTableData* GetTableDataById(std::int32_t tableId) const;
  const VSLTableData* GetCurrentTableData() const { return GetTableDataById(curTableId); }
  void CreateLobbyData(const LoginResponse::LobbyData& lobby);
  void SetTableArtData(const LoginResponse::LoginData& login);

  // ---- Configuration and settings
  std::shared_ptr<InvitePushDisabledModel> invitePushDisabledModel;
  PipelineAnalyticsData analyticsConfigurationModel;  // the server's

  void UpdateConfigData(const ConfigResponse::ConfigData& config);
  void SetAppSettingsToggleData(const std::string& id, bool isOn);

  // ---- Links that brought the player here
  std::string mostRecentInviteLink, shareMessage;
  std::optional<InviteModel> appsFlyerInviteData;
  std::string campaign_id;
  ConversionDataStorage ConversionData;
  std::string facebookDeepLinkCoupon;
  std::vector<std::string> facebookDeepLinkSentList;  // coupons claimed already
  std::string GetInstallID() const;

  // ---- The sign-in screens' notes
  void SaveTempPhone(const std::string& number, std::int32_t countryCodeIndex);
  std::string GetTempPhoneNumber() const;
  std::int32_t GetTempCountryCodeIndex() const;
  void SavePlayerOptInSelection(bool isSelected);
  std::string GetPlayerOptInSelection() const;  // "True" or "False"
  void SetLaterButtonClickedPhoneVerification();
  bool HasClikedLaterButtonPhoneVerification() const;

  void Init() override;

 private:
  bool _allowedToPlayWithoutCameraAndMicServer = false;
};

inline ModelsManager& Models() { return *ModelsManager::Instance(); }

}  // namespace Vostrel
