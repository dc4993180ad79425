#include "App/Server/LoginResponse.h"

#include "Core/Data/VSLJsonParsers.h"

namespace Vostrel {
namespace {

class LoginResponseConverter : public ConverterOf<LoginResponse> {
  bool Read(const Json& token, LoginResponse& reply, const JsonSerializer& serializer) const override {
    if (!token.is_object()) return false;
    serializer.Fill(token.get_object(), reply);
    reply.whole = token;
    return true;
  }
  Json Write(const LoginResponse& reply, const JsonSerializer&) const override { return reply.whole; }
};

const bool isConverted = [] {
  VSLJsonParsers::AddConvertersToDefaults({std::make_shared<LoginResponseConverter>()});
  return true;
}();

}  // namespace

void VSLVIPData::Describe(Description<VSLVIPData>& d) {
  using T = VSLVIPData;
  d.Fields<&T::current_tier, &T::factor, &T::tiers, &T::bundle_name, &T::bundle_version>();
}

void LoginResponse::TableArtData::Describe(Description<TableArtData>& d) {
  using T = TableArtData;
  d.Fields<&T::enabled, &T::timeout>();
}

void LoginResponse::CameraMuteSettings::Describe(Description<CameraMuteSettings>& d) {
  using T = CameraMuteSettings;
  d.Fields<&T::is_enabled>();
}

void LoginResponse::FtueStateData::Describe(Description<FtueStateData>& d) {
  using T = FtueStateData;
  d.Fields<&T::feature, &T::bitfield>();
}

void LoginResponse::PlayerAttributeData::Describe(Description<PlayerAttributeData>& d) {
  using T = PlayerAttributeData;
  d.Fields<&T::key, &T::value>();
}

void LoginResponse::LoginData::Describe(Description<LoginData>& d) {
  using T = LoginData;
  d.Fields<&T::playerId, &T::playerDisplay, &T::password, &T::playerRank, &T::playerBankAmount,
           &T::currencies, &T::playerEmail, &T::playerAvatar, &T::playerLevel, &T::dailyBonus,
           &T::tournamentswon, &T::handsperc, &T::handsplayed, &T::tournamentsplayed, &T::country,
           &T::totalWin, &T::xpLvl, &T::isContactsBonus, &T::show_logout, &T::date_of_birth, &T::client_level,
           &T::show_cards_duration, &T::vip, &T::isHardUpdate, &T::table_art, &T::in_game_camera_timeout,
           &T::camera_mute_settings, &T::create_private_table_strategy, &T::login_phone_after_facebook,
           &T::session_id, &T::topbar_config, &T::allow_no_camera, &T::gdpr_delete_enabled,
           &T::ftue_state_bitmask, &T::ftue_states, &T::player_attributes, &T::bottom_bar, &T::lobby_ftue,
           &T::features>();
}

void LoginResponse::TableData::Describe(Description<TableData>& d) {
  using T = TableData;
  d.Fields<&T::tableId, &T::tablelow, &T::tablelimit, &T::tablename, &T::isPrivate, &T::sb, &T::bb,
           &T::default_min_raise, &T::leave_table_prompt, &T::enable_quick_join, &T::isRecommended,
           &T::isActive, &T::isVisible, &T::unlock_level, &T::game_type_int, &T::bundle,
           &T::bundle_version>();
}

void LoginResponse::NextOpenData::Describe(Description<NextOpenData>& d) {
  using T = NextOpenData;
  d.Fields<&T::start, &T::end, &T::active>();
}

void LoginResponse::TopIconOrderData::Describe(Description<TopIconOrderData>& d) {
  using T = TopIconOrderData;
  d.Fields<&T::icon, &T::container, &T::index>();
}

void LoginResponse::TipsData::Describe(Description<TipsData>& d) {
  using T = TipsData;
  d.Fields<&T::tipTime, &T::tipKeys>();
}

void LoginResponse::ReboostData::Describe(Description<ReboostData>& d) {
  using T = ReboostData;
  d.Fields<&T::reboostCount, &T::isAutoUseEnabled, &T::playerAutoUseState, &T::minReboostLevel>();
}

void LoginResponse::RestartConfig::Describe(Description<RestartConfig>& d) {
  using T = RestartConfig;
  d.Fields<&T::seconds_delay, &T::restart_type>();
}

void LoginResponse::LobbyData::Describe(Description<LobbyData>& d) {
  using T = LobbyData;
  d.Fields<&T::tables, &T::next_open, &T::lobby_icons, &T::tips_data, &T::reboost_enable, &T::tables_config_id,
           &T::reboost_data, &T::inviteBonus, &T::popup_priority, &T::restart_app_config>();
}

void LoginResponse::Describe(Description<LoginResponse>& d) {
  using T = LoginResponse;
  d.Base<VSLBaseResponse>();
  d.Fields<&T::login_data, &T::lobby_data, &T::cashiers, &T::force_account_connection_data>();
}

}  // namespace Vostrel
