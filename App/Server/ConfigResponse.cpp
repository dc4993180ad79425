/*
 * Lists the members through which the config and its parts are described, so that they can be read
 * by name from what the server sends. The members themselves, with their types and defaults, are
 * declared in the header.
 */
#include "App/Server/ConfigResponse.h"

namespace Vostrel {

// A new setting needs both its declaration in the struct and an entry in the list here; with the
// declaration alone it keeps its default. Renaming a member also changes the name under which it
// is described. FIELDS_OF names the base first, so a ConfigResponse is described as a
// VSLBaseResponse with config_data added.
FIELDS(LinkRewardConfig, &T::link_type, &T::amount)
FIELDS(PhoneVerificationConfigResponse, &T::phone_verification_retry_text, &T::phone_verification_send_code_again,
       &T::phone_verification_phone_min_chars, &T::phone_verification_send_sms_again_retry_time)
FIELDS(ConfigResponse::ConfigData, &T::rest_api_url, &T::reset_app_in_bg, &T::kick_timer, &T::responseTimer, &T::backgroundTimer,
       &T::isShowMaxBuyin, &T::guest_mode, &T::block_users, &T::loadStorePerCountry, &T::serverSuffix, &T::registerBonus, &T::contactsBonus,
       &T::facebookBonus, &T::phoneBonus, &T::googleBonus, &T::appleBonus, &T::hello_cooldown, &T::fba_type, &T::join_text,
       &T::profile_cooldown, &T::sesr, &T::inv_prmt_dur, &T::inv_prmt_itr, &T::support_type, &T::signup_type, &T::framerate,
       &T::zendesk_url, &T::facebook_text, &T::guest_text, &T::currency_sign, &T::store_close_suggestions_cooldown,
       &T::camera_overlay_active, &T::facebook_pic_url, &T::sms_failure_contact_support_count, &T::delay_banners_lobby,
       &T::action_response_timeout, &T::action_resend_enabled, &T::back_button, &T::show_permission_explanation_prompt,
       &T::require_fullname, &T::report_player_data, &T::static_lobby_bg, &T::showDateTime, &T::showStackTrace, &T::showLogs, &T::showTime,
       &T::default_bet_active, &T::show_vip_badge, &T::is_disabled_push_active, &T::disabled_push_popup_data, &T::loginWithPhoneFirst,
       &T::is_table_quick_join_active, &T::name_validation_expression, &T::registration_rewards, &T::pipeline_analytics_data,
       &T::should_show_ftue, &T::facebook_override_enabled, &T::phone_verification)
FIELDS_OF(VSLBaseResponse, ConfigResponse, &T::config_data)

}  // namespace Vostrel
