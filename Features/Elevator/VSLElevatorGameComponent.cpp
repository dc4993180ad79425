/*
 * Plays a floor of the elevator: doors that open, shut and are shuffled, the guess, and the flight
 * of what was won to the stack below. RunStartStepFlow sets up a new floor and ends in
 * RunContinueStepFlow, which unlocks the doors. A press is noted in _clickedOptionsIDs and
 * reported through OnSendOptionClickedAction; the owner then calls RunShowGuessResultFlow, and
 * RunWinFlow after a win, or ResetLastGuess if the guess didn't go through. The service must have
 * data before Init, since SetRewards reads it.
 */
#include "Features/Elevator/VSLElevatorGameComponent.h"

#include "Core/Base/VSLLogger.h"
#include "Core/Helpers/AnimationUtilities.h"
#include "Core/Helpers/Random.h"
#include "Engine/Animation/Tween.h"
#include "Engine/Data/Format.h"

namespace Vostrel {
namespace {

const Registered<VSLElevatorGameComponent> registered;

constexpr float kBeforeClosing = 1;

ElevatorSoundEvent SoundOf(OptionType found) {
  switch (found) {
    case OptionType::LOSE: return ElevatorSoundEvent::Lose;
    case OptionType::SPECIAL_WIN: return ElevatorSoundEvent::BigWin;
    default: return ElevatorSoundEvent::Win;
  }
}

}  // namespace

void VSLElevatorGameComponent::Describe(Description<VSLElevatorGameComponent>& d) {
  using T = VSLElevatorGameComponent;
  d.Base<VSLBaseMono>().Injected<&T::_elevatorService>().Methods<&T::OnGuessButtonClicked>();
  d.Fields<&T::options, &T::doors, &T::titleText, &T::rewardsStack, &T::emptyStack, &T::golden, &T::DelayBeforeShowingOtherOptionsResult,
           &T::DelayAfterShowingOtherOptions, &T::rewardsFlight>();
}

void VSLElevatorGameComponent::Init() {
  VSLBaseMono::Init();
  for (const auto& option : options) option->Init();
  SetRewards({});
}

// ---- A floor

void VSLElevatorGameComponent::HideDoors() {
  _clickedOptionsIDs.clear();
  doors->Play("Away", 0);
}

Routine VSLElevatorGameComponent::RunStartStepFlow() {
  // Doors pressed on the previous floor are still on show and leave first. After HideDoors the
  // list is empty, so this is skipped.
  if (!_clickedOptionsIDs.empty()) co_await PlayState(doors, "Leave");
  _clickedOptionsIDs.clear();
  _guessResultsIDs.clear();
  const auto data = _elevatorService->GetData();
  const auto& found = data->CurrentStep().options;
  if (found.size() != options.size()) VSLLogger::LogError(Format("{0} options for {1} doors", found.size(), options.size()));
  // Stops at the shorter of the two lists, so a mismatch is logged but never reads past the end of
  // either.
  for (std::size_t i = 0; i < std::min(found.size(), options.size()); ++i) options[i]->SetOption(found[i]);
  ShowFloor();
  SetOptionsInteractable(false);
  for (const auto& option : options) option->AnimateOption("Open");
  co_await PlayState(doors, "ShowOptions");
  co_await Seconds(kBeforeClosing);
  for (const auto& option : options) option->AnimateOption("Close");
  co_await Seconds(0.3f);
  _elevatorService->PlaySound(ElevatorSoundEvent::Shuffle);
  co_await PlayState(doors, "Shuffle");
  RunContinueStepFlow();
}

// Also resumes a floor that was left for another page or after a loss. Doors in _clickedOptionsIDs
// stay locked and are shown open again.
void VSLElevatorGameComponent::RunContinueStepFlow() {
  titleText->text = _elevatorService->GetData()->MetaData().game_choose_option_text;
  SetOptionsInteractable(true);
  for (const auto door : _clickedOptionsIDs) options[door]->AnimateOption("Reveal");
}

void VSLElevatorGameComponent::SetOptionsInteractable(bool isInteractable) {
  // A door that was pressed on this floor stays locked even when the others are released.
  for (std::size_t i = 0; i < options.size(); ++i) options[i]->SetButtonInteractiveStatus(isInteractable && !IsOpen(i));
}

void VSLElevatorGameComponent::OnGuessButtonClicked(std::int32_t door) {
  // Locks the doors at once, so that a second press can't add another door while the first waits
  // for its answer.
  SetOptionsInteractable(false);
  _clickedOptionsIDs.push_back(static_cast<std::size_t>(door));
  ShowFloor();
  LastClicked().AnimateOption("Knock");
  OnSendOptionClickedAction.SafeInvoke();
}

// Takes back the press whose request failed. The door has to leave _clickedOptionsIDs before the
// doors are released, or it would stay locked and be shown as open. There must be a pressed door
// to take back.
void VSLElevatorGameComponent::ResetLastGuess() {
  LastClicked().AnimateOption("Close");
  _clickedOptionsIDs.pop_back();
  RunContinueStepFlow();
}

void VSLElevatorGameComponent::ShowFloor() {
  const auto data = _elevatorService->GetData();
  const auto floor = data->CurrentStep().index;
  golden->SetActive(data->IsSpecialStep(floor));
  // Floors count from 0 in the data and from 1 on the sign, so index 4 reads as floor 5.
  titleText->text = Format(data->IsSpecialStep(floor) ? "Golden floor {0}" : "Floor {0}", floor + 1);
}

// ---- The answer

Routine VSLElevatorGameComponent::RunShowGuessResultFlow() {
  const auto data = _elevatorService->GetData();
  const auto result = data->GuessResult();
  if (!result) {
    VSLLogger::LogError("The elevator opened a door that isn't there");
    co_return;
  }
  // Noted before SetOthers, which leaves out the options in this list.
  _guessResultsIDs.push_back(*result);
  const auto found = data->LastPlayedStep.options[*result];  // the data may be renewed while the door opens
  auto& door = LastClicked();
  // The pressed door gets its true content only now; until the answer it held whatever
  // RunStartStepFlow or SetOthers had put there.
  door.SetOption(found);
  SetOthers();
  co_await door.AnimateOption("Show");
  if (found.type == OptionType::LOSE) titleText->text = data->MetaData().game_lose_text;
  else door.Celebrate();
  _elevatorService->PlaySound(SoundOf(found.type));
  co_await door.AnimateOption("Selected");
  // The other doors stay shut here, since revealing them would give away what a paid second guess
  // can find.
  if (data->State() == ElevatorGameState::Lose) co_return;  // he may pay to open another one
  co_await Seconds(DelayBeforeShowingOtherOptionsResult);
  for (std::size_t i = 0; i < options.size(); ++i) {
    if (!IsOpen(i)) options[i]->AnimateOption("Reveal");
  }
  co_await Seconds(DelayAfterShowingOtherOptions);
}

// Puts the options that weren't found behind the closed doors, in any order.
void VSLElevatorGameComponent::SetOthers() {
  const auto& all = _elevatorService->GetData()->LastPlayedStep.options;
  std::vector<VSLElevatorOptionData> others;
  // Options are told apart by index and not by content, so two equal prizes both stay in the game.
  // If option 2 of four was found behind door 0, then options 0, 1 and 3 are spread over doors 1
  // to 3.
  for (std::size_t i = 0; i < all.size(); ++i) {
    if (std::ranges::count(_guessResultsIDs, i) == 0) others.push_back(all[i]);
  }
  VSLGeneralUtils::ShuffleList(others, VSLGeneralUtils::RandomGenerator());
  for (std::size_t i = 0; i < options.size() && !others.empty(); ++i) {
    if (IsOpen(i)) continue;
    options[i]->SetOption(others.back());
    others.pop_back();
  }
}

// Call it after RunShowGuessResultFlow, while the winning door is still the last one pressed. A
// copy of the rewards makes the flight, so the door's own node never leaves its place.
Routine VSLElevatorGameComponent::RunWinFlow() {
  auto& door = LastClicked();
  const Ref<Node> won = &door.Rewards().Copy(&GetNode());
  won->SetPosition(door.Rewards().Position());
  door.Rewards().SetActive(false);
  Tween::Scale(*won, 0.6f, rewardsFlight).Ease(Ease::InQuad);
  co_await Tween::MoveWorld(*won, RewardsPosition(), rewardsFlight).Ease(Ease::InBack);
  Destroy(won.Get());
  _elevatorService->PlaySound(ElevatorSoundEvent::RewardUpdate);
  emptyStack->SetActive(false);
  // Added only when the copy has landed, so the stack doesn't grow before the prize gets there.
  _rewards->AddRewards(door.Option().OptionRewards);
  co_await Seconds(0.5f);
  // The node is needed again for later floors, and SetOption itself switches only its children.
  door.Rewards().SetActive(true);
}

void VSLElevatorGameComponent::SetRewards(const std::vector<VSLItemBaseData>& rewards) {
  for (const auto& shown : rewardsStack->GetNode().Children()) shown->SetActive(false);
  // The empty sign appears only during a ride; without one, an empty stack shows nothing.
  emptyStack->SetActive(rewards.empty() && _elevatorService->GetData()->IsRiding());
  // The view is given the same object that RunWinFlow adds to later. Each call starts a new one,
  // so earlier winnings don't add up with these.
  _rewards = std::make_shared<VSLItemsDataAggregated>(rewards);
  rewardsStack->Init(_rewards);
}

}  // namespace Vostrel
