/*
 * Reads the reply to a login into typed records and also keeps the whole JSON beside them. The
 * field lists below describe the typed part, from the small nested records up to LoginResponse
 * itself. A converter, registered while the program's statics are set up, fills those fields and
 * then stores the reply in `whole`, from which other code can take members that no list names.
 */
#include "App/Server/LoginResponse.h"

#include "Core/Data/VSLJsonParsers.h"

namespace Vostrel {
namespace {

// Needed because the description alone can't fill `whole`: that field stands in no list, being the
// entire reply and not a member of it.
class LoginResponseConverter : public ConverterOf<LoginResponse> {
  // False for anything but a JSON object, in which case the reply isn't touched. Otherwise Fill
  // sets the described fields of the object that the caller passed in.
  bool Read(const Json& token, LoginResponse& reply, const JsonSerializer& serializer) const override {
    if (!token.is_object()) return false;
    serializer.Fill(token.get_object(), reply);
    reply.whole = token;
    return true;
  }
  // Gives back the JSON as it was read. A typed field that was changed since then doesn't show in
  // the output, and a reply that was never read gives the initial value of `whole`.
  Json Write(const LoginResponse& reply, const JsonSerializer&) const override { return reply.whole; }
};

// Exists only for its side effect: computing the value registers the converter, with no call from
// elsewhere. The bool itself carries no information.
const bool isConverted = [] {
  VSLJsonParsers::AddConvertersToDefaults({std::make_shared<LoginResponseConverter>()});
  return true;
}();

}  // namespace

// The lists give no separate keys, so the odd spellings, such as `tournamentswon` beside
// `playerLevel`, have to stay in step with the server's.
FIELDS(VSLVIPData, &T::current_tier, &T::factor, &T::tiers, &T::bundle_name, &T::bundle_version)
FIELDS(LoginResponse::TableArtData, &T::enabled, &T::timeout)
FIELDS(LoginResponse::CameraMuteSettings, &T::is_enabled)
FIELDS(LoginResponse::FtueStateData, &T::feature, &T::bitfield)
FIELDS(LoginResponse::PlayerAttributeData, &T::key, &T::value)
FIELDS(LoginResponse::LoginData, &T::playerId, &T::playerDisplay, &T::password, &T::playerRank, &T::playerBankAmount, &T::currencies,
       &T::playerEmail, &T::playerAvatar, &T::playerLevel, &T::dailyBonus, &T::tournamentswon, &T::handsperc, &T::handsplayed,
       &T::tournamentsplayed, &T::country, &T::totalWin, &T::xpLvl, &T::isContactsBonus, &T::show_logout, &T::date_of_birth,
       &T::client_level, &T::show_cards_duration, &T::vip, &T::isHardUpdate, &T::table_art, &T::in_game_camera_timeout,
       &T::camera_mute_settings, &T::create_private_table_strategy, &T::login_phone_after_facebook, &T::session_id, &T::topbar_config,
       &T::allow_no_camera, &T::gdpr_delete_enabled, &T::ftue_state_bitmask, &T::ftue_states, &T::player_attributes, &T::bottom_bar,
       &T::lobby_ftue, &T::features)
FIELDS(LoginResponse::TableData, &T::tableId, &T::tablelow, &T::tablelimit, &T::tablename, &T::isPrivate, &T::sb, &T::bb,
       &T::default_min_raise, &T::leave_table_prompt, &T::enable_quick_join, &T::isRecommended, &T::isActive, &T::isVisible,
       &T::unlock_level, &T::game_type_int, &T::bundle, &T::bundle_version)
FIELDS(LoginResponse::NextOpenData, &T::start, &T::end, &T::active)
FIELDS(LoginResponse::TopIconOrderData, &T::icon, &T::container, &T::index)
FIELDS(LoginResponse::TipsData, &T::tipTime, &T::tipKeys)
FIELDS(LoginResponse::ReboostData, &T::reboostCount, &T::isAutoUseEnabled, &T::playerAutoUseState, &T::minReboostLevel)
FIELDS(LoginResponse::RestartConfig, &T::seconds_delay, &T::restart_type)
FIELDS(LoginResponse::LobbyData, &T::tables, &T::next_open, &T::lobby_icons, &T::tips_data, &T::reboost_enable, &T::tables_config_id,
       &T::reboost_data, &T::inviteBonus, &T::popup_priority, &T::restart_app_config)
FIELDS_OF(VSLBaseResponse, LoginResponse, &T::login_data, &T::lobby_data, &T::cashiers, &T::force_account_connection_data)

}  // namespace Vostrel
