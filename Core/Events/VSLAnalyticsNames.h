#pragma once

#include "Core/Base/Vostrel.h"

namespace Vostrel {

// The members' names are sent; the numbers stand in the server's configuration.
ENUMERATION(VSLEventNames, first_launch, game_launched, create_new_user, end_session, friend_request_send, friend_request_cancel,
            friend_request_accept, friend_request_ignore, friend_request_remove, game_start, got_contacts, invite_friends,
            invite_new_friends, invite_friends_to_table, level_up, lobby_opened, purchase_failed, purchase_initiated, purchase_cancelled,
            purchase_verified, start_session = 25, user_login = 27, sent_login, facebook_login_sdk_response, contact_list_permission = 34,
            request_game_join, coupon_claim, client_start_flow = 38, liveops_icon_click, liveops_popup_close, liveop_popup_opened,
            bar_completed, table_bar_visible, purchase_animation_shown = 45, ad_icon_clicked, ad_popup_opened, ad_popup_closed,
            ad_video_shown, ad_reward_collected, invite_popup_opened, invite_icon_clicked, friends_list_opened, new_friends_popup_opened,
            friends_popup_reward_collected, wheel_icon_clicked, slot_icon_clicked, slot_closed, slot_pay_table_shown, slot_pay_table_closed,
            slot_auto_open_clicked, daily_bonus_tooltip_opened, mute, unmute, stop_camera, connect_support_from_registration,
            login_scene_name_entered_valid = 75, login_scene_name_pressed_facebook = 77, temporary_cid_created = 89, login_scene_page,
            login_scene_page_button, phone_verification, reached_level_5, reached_level_10, reached_level_20, reached_level_25,
            reached_level_33, reached_level_45, reached_level_52, reached_level_60, reached_level_70, reached_level_100, first_purchase,
            request_game_join_friends_in_table, opened_from_push_notification = 128, chipmaster_initial_popup_shown,
            chipmaster_initial_popup_closed, chipmaster_leaderboard_shown, report_type_button_clicked,
            report_issue_popup_close_x_button_clicked, report_issue_button_clicked, report_submited,
            submit_report_popup_close_x_button_clicked, showface_dialog, showface_scan, showface_session_score, showface_face_performance,
            ready_room_entered = 142, ready_room_selected_table, permissions_closed_camera_permissions_popup = 145,
            permissions_closed_mic_permissions_popup, permissions_closed_app_settings, finished_ftue, push_notifications_off_popup_opened,
            ftue_lobby_instructions = 153, name_verification, apple_sdk_response, face_time_tooltip_opened = 157, bundle_download_status,
            permissions_pre_allowed, mini_game, impression, update_permissions, ar_filter_update, rolling_offer_timeout,
            banner_client_receipt, failure_events, app_start, app_loaded, bet_on_flop_cancelled, bet_on_flop_initiated, user_turn,
            camera_shown, technical_event, pachinko_run, request_socket_connect, request_user_init, request_essential_bundles,
            download_essential_bundle_start, download_essential_bundle_end, request_geo, received_geo, phone_login_sdk_response,
            google_login_sdk_response, apple_login_sdk_response, hand_end_status, player_relogin)

// The parameters of events. The members' names are sent.
ENUMERATION(VSLDataKey, action, balance_chips, balance_chips_before, campaign, chips, conversionData, count, country, device, game_id,
            game_number, hands_total, info, iso_code, join_type, level, login_type, message, mutual_friends_count, name, order_id,
            orig_cost, os, other_user_id, platform, price, product_id, seat, session_id, sender_user_id, source, stake, spins, status,
            reward, table_id, table_type, target_user_id, time_left, trigger, type, user_id, version, instance_id, instance_type, device_id,
            progress, duration, advertising_id, install_id, target, gain, enabled, promotion_id, priority, liveop_level, ad_number,
            new_friends_count, friend_reward, starting_bet, bet_amount, rank, user_status, max_claims, claimed, error, number, phone_number,
            wallet, delta_timestamp, temp_id, device_type, device_model, connection_type, region_name, city, table_session_id,
            ready_room_initial_state, camera_is_allowed, mic_is_allowed, ready_room_inviter, ready_room_invitees, sessions,
            successful_sessions, appsflyer_id, email, tooltip_type, config_id, is_click_event, length, size, is_first_time, quality,
            country_code, balance_spins, region, time_zone, ip, zip, reboost, xp, game_type, bet_option, is_free_bet, mini_game_type,
            bundle_version, bundle_id, cashier_id, offer_id, event_type, endpoint, method, feature_name, impression_name, purchased,
            segment_id, segment_type, banner_id, banner_type, rolling_index_capacity, rolling_index, auto_shown, rolling_offer_id, id,
            game_no, flow_id, unity_version, appsflyer_sdk_version, isp, offers, offer_index, time_stamp, bet_type, chip_amount, btf_amount,
            flop, win_amount, btf_value, reason, data, table_turn_time, turn_time, turn_time_left, offers_capacity, manager_name,
            event_name, service_name, page_name, asset_name, currency_type, run_time, run_key, x_pos, result, hand_phase,
            time_in_background, max_time_before_relogin, restart_type, current_scene, restart_duration)

}  // namespace Vostrel
