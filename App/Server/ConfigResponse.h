#pragma once

#include <limits>

#include "App/Session/InvitePushDisabledModel.h"
#include "Core/Server/VSLBaseResponse.h"
#include "Engine/Base/Json.h"

namespace Vostrel {

// Chips for linking an account.
struct LinkRewardConfig {
  std::string link_type;  // a member of VSLAuthenticaionType
  std::int64_t amount = 0;
  static void Describe(Description<LinkRewardConfig>& d);
};

// How a phone number is confirmed.
struct PhoneVerificationConfigResponse {
  std::string phone_verification_retry_text;  // "... {0}", with the seconds left
  std::string phone_verification_send_code_again;
  std::int32_t phone_verification_phone_min_chars = 0;
  std::int32_t phone_verification_send_sms_again_retry_time = 0;  // seconds
  static void Describe(Description<PhoneVerificationConfigResponse>& d);
};

// "gotConfig": what the server decides for the client. ModelsManager takes it over into ConfigModel.
struct ConfigResponse : VSLBaseResponse {
  struct ConfigData {
    std::string rest_api_url;
    std::int32_t reset_app_in_bg = 0, kick_timer = 0, responseTimer = 0, backgroundTimer = 0;   // seconds
    std::int32_t isShowMaxBuyin = 0, guest_mode = 0, block_users = 0, loadStorePerCountry = 0;  // 1: on
    std::string serverSuffix;
    std::int64_t registerBonus = 0, contactsBonus = 0, facebookBonus = 0, phoneBonus = 0, googleBonus = 0, appleBonus = 0;
    std::int64_t hello_cooldown = 0;  // seconds
    std::string fba_type, join_text;
    std::int32_t profile_cooldown = 0;         // seconds
    bool sesr = false;                         // show the reward for sharing outside of the game
    float inv_prmt_dur = 0, inv_prmt_itr = 0;  // the invite prompt: how long, and how often
    std::string support_type, signup_type;
    std::int32_t framerate = 0;
    std::string zendesk_url, facebook_text, guest_text, currency_sign;
    float store_close_suggestions_cooldown = 30;
    bool camera_overlay_active = false;
    std::string facebook_pic_url;
    std::int32_t sms_failure_contact_support_count = 0;
    float delay_banners_lobby = 0.5f;
    float action_response_timeout = 1;
    bool action_resend_enabled = false, back_button = true, show_permission_explanation_prompt = false, require_fullname = true;
    Json report_player_data;  // read by the report dialog
    bool static_lobby_bg = false, showDateTime = false, showStackTrace = false, showLogs = true, showTime = true,
         default_bet_active = false, show_vip_badge = false, is_disabled_push_active = false;
    std::optional<InvitePushDisabledModel> disabled_push_popup_data;
    bool loginWithPhoneFirst = false, is_table_quick_join_active = false;
    std::string name_validation_expression;
    std::vector<LinkRewardConfig> registration_rewards;
    Json pipeline_analytics_data;  // read by analytics
    bool should_show_ftue = false, facebook_override_enabled = false;
    std::optional<PhoneVerificationConfigResponse> phone_verification;
    static void Describe(Description<ConfigData>& d);
  };
  ConfigData config_data;
  static void Describe(Description<ConfigResponse>& d);
};

}  // namespace Vostrel
