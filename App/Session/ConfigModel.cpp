/*
 * Works out server addresses from the settings and takes over the configuration that the server
 * sends. Each address goes through ServerOf, which maps a server type to the settings entries for
 * its host, port and services. Update copies a ConfigData into the model, and each kind of value
 * has its own rule for when a sent one counts. It also hands the name pattern and the currency
 * sign to TextHelper, so these must be set before it passes them on.
 */
#include "App/Session/ConfigModel.h"

#include "Core/Helpers/TextHelper.h"
#include "Engine/Data/Format.h"
#include "Engine/Data/Settings.h"

namespace Vostrel {

namespace {

// The default rule for names: one or two words that begin with a letter and go on with letters or digits.
const std::string defaultNamePattern = R"([\p{L}]+([\p{L}]|[\d])+([ ]?[\p{L}]+([\p{L}]|[\d])+)?)";

using Types = ConfigModel::GameServerType;

// Host, port and services are named apart, because one type may mix the entries of several
// servers.
struct Server {
  std::string_view type, scheme;
  std::string_view host, port, services;  // of which server, in the settings
};
// PRO must stay first, as ServerOf falls back to the front entry. SEC takes its host from DEV but
// its port and services from PRO.
constexpr std::array servers{
    Server{Types::PRO, "https://", "PRO", "PRO", "PRO"},
    Server{Types::DEV, "http://", "DEV", "DEV", "DEV"},
    Server{Types::STG, "https://", "STG", "STG", "STG"},
    Server{Types::SEC, "https://", "DEV", "PRO", "PRO"},
};

// An unknown server type counts as production.
const Server& ServerOf(std::string_view type) {
  const auto found = std::ranges::find(servers, type, &Server::type);
  return found == servers.end() ? servers.front() : *found;
}

// Builds the dotted key of a setting: "DEV" and "host" read "servers.DEV.host".
std::string Setting(std::string_view server, std::string_view name) {
  return Settings::Get("servers." + std::string(server) + "." + std::string(name));
}

// "https://host:443"
std::string Root(std::string_view type) {
  const auto& server = ServerOf(type);
  return std::string(server.scheme) + Setting(server.host, "host") + ":" + Setting(server.port, "port");
}

}  // namespace

// With a custom host the server type plays no part, and the scheme is plain http.
std::string ConfigModel::GetGameServerPath(std::string_view serverType, std::string_view customHost) {
  if (!customHost.empty()) return "http://" + std::string(customHost) + ":3007/socket.io/";
  return Root(serverType) + "/socket.io/";
}

std::string ConfigModel::GetApiServerPath() const { return Root(gameServerType) + "/api"; }

std::string ConfigModel::GetServiceAddress(std::string_view name) const {
  // The key is the service, then the server entry: "maintenance" reads "maintenance.PRO" for both
  // PRO and SEC.
  return Settings::Get(Format("{0}.{1}", name, ServerOf(gameServerType).services));
}

std::string ConfigModel::GetCleanServerPath(std::string_view serverType) {
  // SEC is replaced by PRO, so the address gets the production host rather than the DEV host that
  // SEC has otherwise.
  return Root(serverType == Types::SEC ? Types::PRO : serverType) + "/";
}

std::string ConfigModel::GetGameServerAPIPath(std::string_view api, std::string_view serverType, const LinkParameters& parameters,
                                              bool isEscaped) {
  LinkParameters written;
  // Escapes into a copy when isEscaped is set, so the caller's parameters stay as they were. Names
  // are never escaped here.
  for (const auto& [name, value] : parameters) written[name] = isEscaped ? TextHelper::EscapeURL(value) : value;
  return VSLGeneralUtils::BuildUrl(Root(serverType) + "/api/" + std::string(api), written);
}

std::string ConfigModel::GetAgoraAppId() const { return Setting(ServerOf(gameServerType).services, "videoCalls"); }

// Overwrites only the DEV host, which SEC shares; PRO and STG keep theirs.
void ConfigModel::SetCustomServer(std::string_view host) { Settings::Set("servers.DEV.host", Json(host)); }

void ConfigModel::SetCustomPort(std::string_view port) {
  // SEC needs no entry of its own, since it reads the port of PRO.
  for (const auto* server : {"DEV", "STG", "PRO"}) {
    Settings::Set("servers." + std::string(server) + ".port", Json(port));
  }
}

// Can run again with a later answer. Fields that pass through the helpers below keep their value
// when the sent one doesn't count, while plainly assigned ones are overwritten even by an empty
// text, zero or false.
void ConfigModel::Update(const ConfigResponse::ConfigData& d) {
  const auto filled = [](std::string& value, const std::string& sent) {
    if (!sent.empty()) value = sent;
  };
  const auto positive = [](std::int32_t& value, std::int32_t sent) {
    if (sent > 0) value = sent;
  };
  // Unlike positive, lets negative numbers through; only 0 means that nothing was sent.
  const auto nonZero = [](std::int32_t& value, std::int32_t sent) {
    if (sent != 0) value = sent;
  };
  // For fractions NaN means that nothing was sent, so a sent 0 counts and can switch a delay off.
  const auto number = [](float& value, float sent) {
    if (!std::isnan(sent)) value = sent;
  };

  filled(RestApiUrl, d.rest_api_url);
  filled(currency_sign, d.currency_sign);
  filled(joinText, d.join_text);
  filled(serverSuffix, d.serverSuffix);
  filled(zendesk_url, d.zendesk_url);
  filled(facebook_text, d.facebook_text);
  filled(guest_text, d.guest_text);
  filled(facebook_pic_url, d.facebook_pic_url);
  support_type = d.support_type;
  // A blank pattern brings back the default rather than keeping an earlier one from the server.
  name_validation_expression = Trimmed(d.name_validation_expression).empty() ? defaultNamePattern : d.name_validation_expression;
  TextHelper::PrepareRegex(name_validation_expression);
  // Uses the member, not the sent value, so an empty currency_sign in the answer keeps the sign
  // already known.
  TextHelper::currencySign = currency_sign;

  nonZero(profileCooldown, d.profile_cooldown);
  nonZero(resetAppInBg, d.reset_app_in_bg);
  positive(kickTimer, d.kick_timer);
  positive(backgroundTimer, d.backgroundTimer);
  positive(responseTimer, d.responseTimer);
  // Accepts 1 to 60 and ignores the rest: 0 or 120 leaves the present rate.
  if (d.framerate >= 1 && d.framerate <= 60) framerate = d.framerate;
  timeBetweenSendHiSeconds = static_cast<float>(d.hello_cooldown);
  sms_failure_contact_support_count = d.sms_failure_contact_support_count;
  number(invite_prompt_duration, d.inv_prmt_dur);
  number(invite_prompt_cooldown, d.inv_prmt_itr);
  number(delay_banners_lobby, d.delay_banners_lobby);
  number(store_close_suggestions_cooldown, d.store_close_suggestions_cooldown);
  number(actionResponseTimeOut, d.action_response_timeout);

  registerBonus = d.registerBonus;
  facebookBonus = d.facebookBonus;
  appleBonus = d.appleBonus;
  googleBonus = d.googleBonus;
  phoneBonus = d.phoneBonus;
  contactsBonus = d.contactsBonus;
  // A filled list replaces the old one whole, so rewards that are no longer sent disappear. An
  // empty list changes nothing.
  if (!d.registration_rewards.empty()) {
    registration_rewards.clear();
    for (const auto& [name, amount] : d.registration_rewards) {
      // Names that match no authentication type are skipped; if none match, the map ends up empty.
      if (const auto type = EnumFrom<VSLAuthenticaionType>(name)) registration_rewards[*type] = amount;
    }
  }

  // These four come as numbers, and only exactly 1 switches them on.
  isShowMaxBuyin = d.isShowMaxBuyin == 1;
  loadStorePerCountry = d.loadStorePerCountry == 1;
  isGuestMode = d.guest_mode == 1;
  isBlockMode = d.block_users == 1;
  show_external_share_reward = d.sesr;
  should_show_ftue = d.should_show_ftue;
  facebook_override_enabled = d.facebook_override_enabled;
  show_vip_badge = d.show_vip_badge;
  isTableQuickJoinActive = d.is_table_quick_join_active;
  back_button = d.back_button;
  require_fullname = d.require_fullname;
  default_bet_active = d.default_bet_active;
  camera_overlay_active = d.camera_overlay_active;
  isActionResendEnabled = d.action_resend_enabled;
  show_permission_explanation_prompt = d.show_permission_explanation_prompt;
  showDateTime = d.showDateTime;
  showStackTrace = d.showStackTrace;
  showLogs = d.showLogs;
  showTime = d.showTime;
  loginWithPhoneFirst = d.loginWithPhoneFirst;
  is_disabled_push_active = d.is_disabled_push_active;
  static_lobby_bg = d.static_lobby_bg;
  // Other texts, the empty one included, match neither line and leave the type as it is.
  if (d.signup_type == "phone_reward") signup_type = SignupType::Current;
  if (d.signup_type == "default") signup_type = SignupType::Old;
  phoneVerification = d.phone_verification;
}

void ConfigModel::SetMicMute(bool isMute) {
  // Stored before the callback runs, so a listener that asks IsMicMute gets the new state. The
  // callback runs even when the value didn't change.
  isMicMute = isMute;
  OnMicMuteChanged(isMute);
}

void ConfigModel::SetCamMute(bool isMute) {
  isCamMute = isMute;
  OnCameraMuteChanged(isMute);
}

}  // namespace Vostrel
