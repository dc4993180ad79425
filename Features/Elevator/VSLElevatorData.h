#pragma once

#include "App/Events/LiveEvent.h"
#include "Core/Server/VSLBaseResponse.h"

namespace Vostrel {

ENUMERATION(ElevatorGameState, Start, Guess, Lose, Quit, None)  // of the ride: none yet, before the doors, at the ghost
ENUMERATION(OptionType, STANDARD_WIN, SPECIAL_WIN, LOSE)
ENUMERATION(ElevatorSoundEvent, StepStart, Shuffle, RewardUpdate, Lose, Win, BigWin, GrandPrize)

// ---- From the server

struct VSLElevatorLoginData {
  bool wasSwitched = false;  // a new event has begun since the last login
  static void Describe(Description<VSLElevatorLoginData>& d);
};

// What is behind a door.
struct VSLElevatorOptionData {
  OptionType type = OptionType::STANDARD_WIN;
  std::vector<VSLItemBaseData> OptionRewards;
  static void Describe(Description<VSLElevatorOptionData>& d);
};

struct ElevatorStep {
  std::int32_t index = 0;
  std::int32_t fee = 0;  // tokens, to get in or to go on after a loss
  std::vector<VSLElevatorOptionData> options;
  static void Describe(Description<ElevatorStep>& d);
};

struct VSLGrandPrizeRewardData {
  VSLItemBaseData GrandPrizeReward;
  static void Describe(Description<VSLGrandPrizeRewardData>& d);
};

// The bar at the table.
struct VSLElevatorTableProgressResponse : VSLBaseResponse {
  std::vector<std::int32_t> prizes;  // tokens, one amount for each time that the bar has filled since the last news
  float progress = 0;                // from 0 to 1
  std::int32_t next_prize = 0;
  static void Describe(Description<VSLElevatorTableProgressResponse>& d);
};

struct VSLElevatorMetaData : LiveEventLooks {
  bool is_enabled = false, show_table_icon = false;
  std::vector<std::string> intro_pages_titles, intro_pages_descriptions;
  std::string step_tooltip_text, game_choose_option_text, game_lose_text, token_info_dialog, table_tooltip_text;
  std::int32_t timer_danger_threshold_seconds = 0, table_tooltip_show_duration = 0;
  float table_bar_fill_speed = 0;  // parts of the ring in a second
  std::string dont_quit_popup_title, dont_quit_popup_description, dont_quit_popup_button_text, dont_quit_popup_link_text;
  std::string quit_confirmation_popup_title, quit_confirmation_popup_description, quit_confirmation_popup_button_text,
      quit_confirmation_popup_link_text, quit_confirmation_popup_footer_text;
  std::string machine_play_button_with_price_text, machine_quit_button_with_rewards_text, machine_quit_button_without_rewards_text,
      machine_continue_playing_text;
  static void Describe(Description<VSLElevatorMetaData>& d);
};

struct VSLElevatorResponse : VSLBaseResponse {
  ElevatorGameState state = ElevatorGameState::None;
  std::uint32_t tokens_balance = 0;
  std::int32_t time_left_seconds = 0;
  std::optional<VSLElevatorMetaData> metadata;
  ElevatorStep currentStep;
  std::int32_t numberOfSteps = 0;
  std::vector<std::int32_t> special_indices;
  VSLElevatorTableProgressResponse bar;
  std::vector<VSLGrandPrizeRewardData> grand_prize;
  std::int32_t last_guess_index = -1;               // the option that the latest guess turned out to be
  std::vector<VSLItemBaseData> UpdateItemsBalance;  // after a ride: the new balances of what it gave
  std::vector<VSLItemBaseData> AllPizes;            // all that the ride has given so far
  static void Describe(Description<VSLElevatorResponse>& d);
};

struct VSLElevatorGuessResponse : VSLElevatorResponse {
  std::optional<std::int32_t> guess_index;
  static void Describe(Description<VSLElevatorGuessResponse>& d);
};

// ---- From its bundle

struct ElevatorSoundData {
  std::string Clip;
  float StartDelay = 0;
  static void Describe(Description<ElevatorSoundData>& d);
};

class VSLElevatorSettings : public Asset {
 public:
  Color TimerDangerColor;
  std::string TimerFinishedText;
  std::int32_t TableBarAnimationPreDelay = 0, TableBarAnimationPrePrizeDelay = 0, TableBarAnimationPostPrizeDelay = 0;  // ms
  UDictionary<ElevatorSoundEvent, ElevatorSoundData> SoundMap;
  static void Describe(Description<VSLElevatorSettings>& d);
};

// ---- What the client knows of the event and of the player's ride

struct VSLElevatorData : Object {
  VSLElevatorGuessResponse Response;  // the latest one
  ElevatorStep LastPlayedStep;        // where the player stood before that response
  Ref<VSLElevatorSettings> Settings;

  const VSLElevatorMetaData& MetaData() const { return *Response.metadata; }
  ElevatorGameState State() const { return Response.state; }
  const ElevatorStep& CurrentStep() const { return Response.currentStep; }
  bool IsRiding() const { return State() == ElevatorGameState::Guess || State() == ElevatorGameState::Lose; }
  bool IsSpecialStep(std::int32_t index) const { return std::ranges::count(Response.special_indices, index) > 0; }
  std::int32_t TotalSteps() const;  // no more than the column of floors can show
  std::vector<VSLItemBaseData> GrandPrize() const;

  // What the latest guess turned out to be; none when the server names an option that isn't there.
  std::optional<std::size_t> GuessResult() const;
  void Update(VSLElevatorGuessResponse response);
};

}  // namespace Vostrel
