/*
 * Describes how the elevator's server messages and bundle settings map to their structs, and keeps
 * the client's record of the ride. Update takes in each new answer and moves the floor that was
 * current until then to LastPlayedStep. GuessResult reads the answer against that earlier floor,
 * so it has a meaning only once Update has run for the guess.
 */
#include "Features/Elevator/VSLElevatorData.h"

namespace Vostrel {
namespace {

const Registered<VSLElevatorSettings> registered;

// Bounds the server's numberOfSteps in TotalSteps: 45 becomes 30, and -2 becomes 0.
constexpr std::int32_t kMostFloors = 30;

}  // namespace

void VSLElevatorOptionData::Describe(Description<VSLElevatorOptionData>& d) {
  // Wire names the key where it differs from the member's own name, here option_rewards for
  // OptionRewards.
  d.Fields<&VSLElevatorOptionData::type>().Wire<&VSLElevatorOptionData::OptionRewards>("option_rewards");
}
void VSLGrandPrizeRewardData::Describe(Description<VSLGrandPrizeRewardData>& d) {
  d.Wire<&VSLGrandPrizeRewardData::GrandPrizeReward>("grand_prize_reward");
}
FIELDS(VSLElevatorLoginData, &T::wasSwitched)
FIELDS(ElevatorStep, &T::index, &T::fee, &T::options)
FIELDS_OF(VSLBaseResponse, VSLElevatorTableProgressResponse, &T::prizes, &T::progress, &T::next_prize)
FIELDS_OF(LiveEventLooks, VSLElevatorMetaData, &T::is_enabled, &T::show_table_icon, &T::intro_pages_titles, &T::intro_pages_descriptions,
          &T::step_tooltip_text, &T::game_choose_option_text, &T::game_lose_text, &T::token_info_dialog, &T::timer_danger_threshold_seconds,
          &T::table_tooltip_text, &T::table_tooltip_show_duration, &T::table_bar_fill_speed, &T::dont_quit_popup_title,
          &T::dont_quit_popup_description, &T::dont_quit_popup_button_text, &T::dont_quit_popup_link_text,
          &T::quit_confirmation_popup_title, &T::quit_confirmation_popup_description, &T::quit_confirmation_popup_button_text,
          &T::quit_confirmation_popup_link_text, &T::quit_confirmation_popup_footer_text, &T::machine_play_button_with_price_text,
          &T::machine_quit_button_with_rewards_text, &T::machine_quit_button_without_rewards_text, &T::machine_continue_playing_text)

void VSLElevatorResponse::Describe(Description<VSLElevatorResponse>& d) {
  using T = VSLElevatorResponse;
  d.Base<VSLBaseResponse>()
      .Fields<&T::state, &T::tokens_balance, &T::time_left_seconds, &T::metadata, &T::currentStep, &T::numberOfSteps, &T::special_indices,
              &T::bar, &T::grand_prize, &T::last_guess_index>();
  d.Wire<&T::UpdateItemsBalance>("updated_items_balance").Wire<&T::AllPizes>("player_all_prizes");
}
FIELDS_OF(VSLElevatorResponse, VSLElevatorGuessResponse, &T::guess_index)

FIELDS(ElevatorSoundData, &T::Clip, &T::StartDelay)
FIELDS_OF(Asset, VSLElevatorSettings, &T::TimerDangerColor, &T::TimerFinishedText, &T::TableBarAnimationPreDelay,
          &T::TableBarAnimationPrePrizeDelay, &T::TableBarAnimationPostPrizeDelay, &T::SoundMap)

std::int32_t VSLElevatorData::TotalSteps() const { return std::clamp(Response.numberOfSteps, 0, kMostFloors); }

std::vector<VSLItemBaseData> VSLElevatorData::GrandPrize() const {
  std::vector<VSLItemBaseData> items;
  for (const auto& prize : Response.grand_prize) items.push_back(prize.GrandPrizeReward);
  return items;
}

// guess_index takes precedence, and last_guess_index stands in when the answer has none. The index
// counts in the options of LastPlayedStep, as currentStep may already be the next floor. With
// three options 0 to 2 are valid; 3, or the default of -1, gives none.
std::optional<std::size_t> VSLElevatorData::GuessResult() const {
  const auto index = Response.guess_index.value_or(Response.last_guess_index);
  if (index < 0 || index >= std::ssize(LastPlayedStep.options)) return std::nullopt;
  return static_cast<std::size_t>(index);
}

void VSLElevatorData::Update(VSLElevatorGuessResponse response) {
  // Must come before Response is replaced, or the floor that was just played would be lost.
  LastPlayedStep = Response.currentStep;
  // An answer may leave out the metadata. The known one is carried over, because MetaData()
  // dereferences it without a check.
  if (!response.metadata) response.metadata = Response.metadata;
  Response = std::move(response);
}

}  // namespace Vostrel
