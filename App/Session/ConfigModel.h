#pragma once

#include "App/Server/ConfigResponse.h"
#include "App/Server/LoginResponse.h"
#include "Core/Helpers/Links.h"
#include "Core/Helpers/Platform.h"

namespace Vostrel {

enum class SignupType : std::int32_t { Current, Old };
inline auto Members(SignupType) { return Enumerate<SignupType::Current, SignupType::Old>(); }

// What the server decides for the client, with the values until it does. ModelsManager has the one that
// counts.
struct ConfigModel {
  // ---- Servers. Where they are stands in Settings/build.json.
  struct GameServerType {
    static constexpr std::string_view DEV = "DEV", STG = "STG", PRO = "PRO", SEC = "SEC";
  };
  static constexpr std::string_view PARAMETER_KEY_OS = "os", PARAMETER_KEY_IDENTIFIER = "identifier", PARAMETER_KEY_DEVICEID = "device_id",
                                    PARAMETER_KEY_APPSFLYERID = "appsflyer_id", PARAMETER_KEY_OSVERSION = "os_version",
                                    PARAMETER_KEY_ATTSTATUS = "att_status", PARAMETER_KEY_COUNTRY = "country", PARAMETER_KEY_IDFA = "idfa",
                                    PARAMETER_KEY_VERSION = "version", PARAMETER_KEY_CONNECTIONTYPE = "connection_type",
                                    PARAMETER_KEY_DEVICENAME = "device", PARAMETER_KEY_RESOLUTION = "resolution",
                                    PARAMETER_KEY_CARRIER = "carrier", PARAMETER_KEY_FLOW_ID = "flow_id",
                                    PARAMETER_KEY_CUSTOM_PREFIX = "custom_prefix";

  std::string gameServerType{GameServerType::PRO};
  std::string assetBundleServerType{GameServerType::PRO};

  std::string GetGameServer() const { return GetGameServerPath(gameServerType); }
  std::string GetApiServerPath() const;  // ".../api"
  std::string GetAgoraAppId() const;     // of the video calls
  // "https://host:443/socket.io/". A custom host has it on port 3007.
  static std::string GetGameServerPath(std::string_view serverType, std::string_view customHost = {});
  // A service beside the game server, such as "maintenance", as the settings have it for players or for development.
  std::string GetServiceAddress(std::string_view name) const;
  static std::string GetCleanServerPath(std::string_view serverType);  // ".../"
  // ".../api/status?os=android&version=120"
  static std::string GetGameServerAPIPath(std::string_view api, std::string_view serverType, const LinkParameters& parameters = {},
                                          bool isEscaped = false);
  // Chooses another server for the rest of the run.
  static void SetCustomServer(std::string_view host);
  static void SetCustomPort(std::string_view port);

  // Takes over what the server decides. Where it is silent, most values stay.
  void Update(const ConfigResponse::ConfigData& config);

  // ---- Switches
  bool loginWithPhoneFirst = false;  // else the name that the player chose before the login goes with it
  bool isTest = false;               // the country can be changed
  bool isMustUpdate = false;
  bool isGuestMode = false;
  bool isBlockMode = false;  // players can be blocked
  bool showDateTime = false, showStackTrace = false, showLogs = false, showFrameCount = false, showTime = false;
  bool isShowMaxBuyin = false;
  bool isMaintenanceBreak = false;
  bool isAskNotificationInLobby = true;
  bool loadStorePerCountry = false;
  bool back_button = true;
  bool require_fullname = true;
  bool default_bet_active = false;
  bool camera_overlay_active = false;
  bool show_external_share_reward = false;
  bool isActionResendEnabled = false;
  bool show_permission_explanation_prompt = false;
  bool show_vip_badge = false;
  bool isTableQuickJoinActive = false;
  bool is_disabled_push_active = false;  // friends whom no notification reaches are told apart
  bool static_lobby_bg = false;
  bool should_show_ftue = false;
  bool facebook_override_enabled = false;
  std::int32_t apple_signin = 0;
  SignupType signup_type = SignupType::Current;

  // ---- Times in seconds
  std::int32_t resetAppInBg = 10;
  std::int32_t kickTimer = 15;
  std::int32_t responseTimer = 10;    // to wait for the answer to a table update
  std::int32_t backgroundTimer = 10;  // away for longer, the player joins his table anew
  std::int32_t profileCooldown = 30;
  std::int32_t showCardsDuration = 0;
  float delay_banners_lobby = 0.5f;  // before the lobby's first popup
  float timeBetweenSendHiSeconds = 60;
  float invite_prompt_duration = 10, invite_prompt_cooldown = 50;
  float store_close_suggestions_cooldown = 30;
  float actionResponseTimeOut = 1;  // before a move is sent again

  // ---- Numbers
  std::int64_t registerBonus = 0, contactsBonus = 0, facebookBonus = 0, appleBonus = 0, googleBonus = 0,
               phoneBonus = 0;                                        // chips
  std::map<VSLAuthenticaionType, std::int64_t> registration_rewards;  // chips
  std::int32_t sms_failure_contact_support_count = 0;
  std::int32_t framerate = 60;

  // ---- Texts
  std::string joinText, maintenanceMessage, serverSuffix, support_type, facebook_text, guest_text, currency_sign;
  std::string facebook_pic_url = "{0}/picture?width={1}&height={1}&type=large&access_token={2}";
  std::string zendesk_url;
  std::string name_validation_expression;  // of the names that players may choose
  std::string RestApiUrl;

  // ---- Features, as the server sent them
  Json ftue_config, bottomBarResponse;
  VSLTopBarConfig topbar_config;
  std::optional<PhoneVerificationConfigResponse> phoneVerification;
  std::optional<LoginResponse::CameraMuteSettings> cameraMuteSettings;

  // ---- The player's microphone and camera at the table
  Callback<bool> OnCameraMuteChanged, OnMicMuteChanged;
  bool IsMicMute() const { return isMicMute; }
  bool IsCamMute() const { return isCamMute; }
  void SetMicMute(bool isMute);
  void SetCamMute(bool isMute);

 private:
  bool isMicMute = false, isCamMute = false;
};

}  // namespace Vostrel
