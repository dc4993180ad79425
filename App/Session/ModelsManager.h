#pragma once

#include "App/Analytics/PipelineAnalyticsData.h"
#include "App/Server/AuthenticationResponse.h"
#include "App/Server/SocialResponses.h"
#include "App/Server/StoreResponses.h"
#include "App/Server/TableResponses.h"
#include "App/Session/ConfigModel.h"
#include "App/Session/ConversionDataStorage.h"
#include "App/Session/GameModel.h"
#include "App/Session/GiftsModel.h"
#include "App/Session/InviteModels.h"
#include "App/Session/LobbyModel.h"
#include "App/Session/PlayerModel.h"
#include "App/Session/SettingsModel.h"
#include "App/Session/WheelModels.h"
#include "Core/Base/VSLSingleton.h"
#include "Core/Data/IVSLPlayerState.h"
#include "Core/Events/VSLScreenEvents.h"
#include "Engine/Data/DateTime.h"

namespace Vostrel {

class HUDManager;

// What the sign-in screen is told when the game comes back.
struct MinimizedGameData {
  std::int32_t minimizedSeconds = 0;
};

// How a new player is shown around.
enum class NewUserState : std::int32_t { None, FTUE, QuickReadyRoom };

// All that the client knows of the session: the player, the lobby, his table and the server's configuration.
// What the server sends comes in by an operation below; screens read the models, which are none until the
// server has sent them.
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
  bool isFirstLaunch = false;  // of the game on this phone
  bool isNewVersion = false;   // since the last run
  std::string advertisingID = "missing";

  bool AllowedToPlayWithoutCameraAndMic() const { return _allowedToPlayWithoutCameraAndMicServer; }
  bool isRegisteredWithFacebook() const;
  bool IsNewUserFlow() const { return newUserState != NewUserState::None; }
  void ResetNewUserState() { newUserState = NewUserState::None; }

  void CreatePlayerData(const AuthenticationResponse& response);
  void CheckDeleteAccount(const AuthenticationResponse& response);
  void SetFTUEBitMaskData(const LoginResponse::LoginData& login);
  void SetPlayerAttributes(const LoginResponse::LoginData& login);
  void TryUpdatePlayerAttributes(const std::string& key, std::int32_t value);
  void UpdatePlayerData(const VSLProfileData& profile);
  void UpdateBalance(std::int64_t newBalance);
  void UpdateCountry(const ChangeCountryResponse& response);
  void UpdateReboostActive(bool isActive);
  void SavePlayerData();
  void Logout();

  // Chips that a new player gets for the way in which he registered; they are taken off the balance until
  // they are shown to arrive.
  std::int64_t GetUserRegistrationReward() const;
  bool ShouldUserGetRegistrationReward(std::int64_t& reward) const;

  // IVSLPlayerState
  std::string PlayerId() const override { return playerModel ? playerModel->playerId : ""; }
  VSLCurrenciesModel* CurrenciesModel() override {
    return playerModel ? &playerModel->CurrenciesModel : nullptr;
  }
  std::optional<std::int32_t> FtueState(const std::string& feature) const override;
  void TryUpdateFeatureFTUEState(const std::string& feature, std::int32_t bits) override;

  // ---- The lobby and its wheels
  std::shared_ptr<LobbyModel> lobbyData;
  std::shared_ptr<PrivateGameInvitesModel> privateGameInvitesData;
  std::shared_ptr<LuckyWheelModel> luckyWheelData;
  std::shared_ptr<Vostrel::GoldenWheelModel> GoldenWheelModel;
  bool isFirstLobby = true;  // it hasn't been shown yet in this run
  bool hasLobbyInvitations = false, isLobbyInvitaionsOpen = false;

  // Null when there is no such table.
  const VSLTableData* GetTableDataById(std::int32_t tableId) const;
  const VSLTableData* GetCurrentTableData() const { return GetTableDataById(curTableId); }

  void CreateLobbyData(const LoginResponse::LobbyData& lobby);
  void SetTableArtData(const LoginResponse::LoginData& login);
  void UpdateRabbitHunt(const Json& configuration) { configData.RabbitHuntConfiguration = configuration; }
  void CreatePrivateGameInvites(const PrivateGameInvitesResponse& response);
  void CreateLuckyWheelData(const WheelData& wheel);
  void UpdateWheelData(const SpinWheelResponse& response);
  void CreateGoldenWheelData(const GoldenWheelResponse& response);
  void UpdateGoldenWheelData(const WheelWinData& spin);
  void ClearLuckyWheelCounter();

  // ---- The player's table
  std::shared_ptr<GameModel> gameData;  // the hand in progress
  std::shared_ptr<JoinedGameModel> joinedGameData;
  std::shared_ptr<GameInvitesStatusModel> gameInvitesStatusData;
  std::shared_ptr<MiniGameModel> miniGameData;
  std::shared_ptr<GiftsModel> giftsData;
  JoinGameResponse::VideoSettings video_settings_game;
  Json bet_status;  // of the bet on the flop
  std::int32_t curGameId = 0, curTableId = 0, rejoinGameId = 0;
  std::int32_t gameIdError = 0;  // of the last table that couldn't be joined
  std::int64_t buyIn = 0;
  std::string joinType;
  bool isInsideGame = false, IsJoiningTable = false;
  bool isNewTableFromTable = false, isRejoinGame = false,
       isFriendJoinGame = false;  // how the next join comes about
  std::int32_t currentGameNo = -2;
  std::int32_t totalSeats = 5;
  std::int32_t gameInvitesWaitTimer = 60, gameInvitesRmoveTimer = 120;  // seconds
  Callback<std::int32_t> PlayerTurnTimerUpdated;                        // with the seconds left

  bool isPlayerTurn() const;
  bool IsTableEmpty() const { return !gameData || gameData->players.size() < 2; }
  bool IsPlayerWaitForNextHand() const;
  bool IsCurrentTableQuickJoinEnabled() const;
  bool isActionResendEnabled() const { return configData.isActionResendEnabled; }
  bool CanShowReboostFtue() const;

  void CreateGameData(const PokerResponse& response, bool updateBank);
  void CreateJoinedTableData(const JoinGameResponse::JoinData& join);
  void CreateMiniGameData(const JoinGameResponse::MiniGameData& race);
  void UpdateMiniGameData(const MiniGameRaceResponse::RaceData& race);
  void CreateGameInvites(const JoinGameInvitesStatusResponse& response);
  void UpdateGameInvites(const std::vector<GameInvitesStatusModel::PlayerData>& players);
  void UpdateGameInvitesOnlineUser(const std::string& username);
  bool RemoveGameInvites(const std::string& username);
  void CreateGiftsData(const GiftsResponse& response);
  void ResortGiftList();
  void UpdateOnSitOut(const SitoutResponse& response);
  bool CheckForRejoinData();
  void ClearGameData();
  void ResetGameData();

  // ---- Configuration and settings
  std::shared_ptr<InvitePushDisabledModel> invitePushDisabledModel;
  PipelineAnalyticsData analyticsConfigurationModel;  // the server's

  void UpdateConfigData(const ConfigResponse::ConfigData& config);
  void UpdateReelVaneData(std::optional<SlotConfiguration> configuration);
  // The hash of the slot machine's configuration that this phone has.
  std::string GetSlotHash() const;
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

  // ---- Away from the game
  DateTime lastMinimize, lastMinimizeForLuckyWheel;
  std::int32_t minimizedSeconds = 0;

  void Init() override;
  void OnApplicationPause(bool isPaused) override;

 private:
  void TakeOwnSeat(const GameModel::PlayerOnTableData& seat, bool updateBank);
  void OnTurnTimer(std::int32_t secondsLeft);
  // The balance is about to change again.
  static bool IsPurchasing();
  void CheckGameInvitesStatus();
  Routine LuckyWheelCounter(double seconds);
  void RestartLuckyWheelCounter();
  void SetLuckyWheelNotification() const;
  void OnAway(VSLScreensEnum screen);
  void OnBack(HUDManager& hud);
  void OnBackAtTable(HUDManager& hud);
  void OnBackInLobby();

  bool _allowedToPlayWithoutCameraAndMicServer = false;
  RoutineHandle _luckyWheelCounter;
};

}  // namespace Vostrel
