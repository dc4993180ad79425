/*
 * Runs a visit to the elevator as one routine, Visit, which goes from the introduction into a ride
 * and back until the popup closes. On each page TurnTo brings the page in, Choose unlocks the
 * buttons and waits, and Take stores the press in _press, on which the caller branches. Requests
 * go through WaitFor, which leaves the outcome in _hasHappened. The next choice or request
 * overwrites these two fields, so they must be read before it. Where the ride stands is read from
 * _data after each answer.
 */
#include "Features/Elevator/VSLElevatorPopupComponent.h"

#include "App/TopBar/VSLTopBarManager.h"
#include "Core/Events/VSLAnalyticEvents.h"
#include "Core/Helpers/AnimationUtilities.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Loop/Clock.h"
#include "Features/Banners/IVSLBannersService.h"

namespace Vostrel {
namespace {

const Registered<VSLElevatorPopupComponent, VSLElevatorTokenInfoDialog> registered;

using Meta = VSLElevatorMetaData;

constexpr float kBeforeRoof = 0.5f, kForFlights = 1.9f, kPageComes = 0.25f, kUnseenWait = 0.8f;
constexpr float kAboveWinnings = 0.8f;  // how large the introduction is above what an unfinished ride has brought

}  // namespace

// What the player can do on a page, and its names in analytics.
struct VSLElevatorPopupComponent::Page {
  // A null name means that nothing is told: the welcome pages have no name for being shown, and
  // the roof has neither.
  const char *shown, *pressed;
  MachineButtonState button = MachineButtonState::Play;
  std::string Meta::* caption = nullptr;  // none: the page has a button of its own
  bool hasPrice = false, canClose = true;
};

void VSLElevatorPopupComponent::Describe(Description<VSLElevatorPopupComponent>& d) {
  using T = VSLElevatorPopupComponent;
  d.Base<VSLBasePopup>().Injected<&T::_elevatorService>().Methods<&T::OnTap, &T::OnCollect>();
  d.Fields<&T::ProgressBarComponent, &T::GameComponent, &T::QuitPopupComponent, &T::MachineButtonComponent, &T::IntroComponent,
           &T::GrandPrizeComponent, &T::Timer, &T::intro, &T::doorsPage, &T::ghostPage, &T::gettingOffPage, &T::roofPage,
           &T::topBarContainer, &T::bannerIconsHolder, &T::winnings, &T::tapArea, &T::pause, &T::waiting>();
}

void VSLElevatorPopupComponent::Init(std::shared_ptr<VSLBasePopupData> data) {
  VSLBasePopup::Init(std::move(data));
  _data = _elevatorService->GetData();
  // Without data the popup only closes. This has to come before the components are set up, as
  // GameComponent reads the data in its own Init.
  if (!_data) return CloseOnceOpen();
  ProgressBarComponent->Init();
  GameComponent->Init();
  Timer->Init(VSLTimerComponentData{
      .TimeToEndUtc = _elevatorService->EndTimeUtc(),
      .ColorData = VSLTimerColorData{_data->MetaData().timer_danger_threshold_seconds, _data->Settings->TimerDangerColor},
      .TimerEndedText = _data->Settings->TimerFinishedText});
  if (auto* bar = VSLTopBarManager::Instance()->TryGetOrCreateTopBarOfType(VSLTopBarType::elevator, *topBarContainer)) {
    bar->GetNode().SetActive(true);
  }
  if (const auto banners = FindService<IVSLBannersService>()) banners->RequestElevatroBannerIcon(*bannerIconsHolder);

  GameComponent->OnSendOptionClickedAction.Add(this, [this] { Take(Press::Door); });
  // The quit popup's buttons yield the same presses as the large button, so a routine needs to
  // look only at _press, whichever was used.
  for (auto* play : {&MachineButtonComponent->OnPlayClickAction, &QuitPopupComponent->OnKeepPlayClickAction}) {
    play->Add(this, [this] { Take(Press::Play); });
  }
  for (auto* quit : {&MachineButtonComponent->OnQuitClickAction, &QuitPopupComponent->OnQuitButtonClickAction}) {
    quit->Add(this, [this] { Take(Press::Quit); });
  }
  StartRoutine(Visit());
}

// Prizes that weren't shown yet are shown now, however the popup goes.
void VSLElevatorPopupComponent::OnPopupClosed() {
  if (_elevatorService) _elevatorService->ClaimPrizes(winnings->Position());
  VSLBasePopup::OnPopupClosed();
}

// Going back works only at the introduction. During a ride it does nothing, so a ride can't be
// left without the quit pages.
void VSLElevatorPopupComponent::OnBackPressed() {
  if (_isAtIntro) Take(Press::Quit);
}

// ---- The course of a visit

Routine VSLElevatorPopupComponent::Visit() {
  constexpr Page kWelcome{nullptr, "description_pop_up", MachineButtonState::Play, &Meta::machine_play_button_with_price_text, true};
  constexpr Page kWelcomeBack{nullptr, "description_pop_up", MachineButtonState::Play, &Meta::machine_continue_playing_text};
  Tell("open_elevator_screen", GetNode().name);
  while (!IsClosing) {
    ProgressBarComponent->ShowRide();
    co_await TurnTo(intro);
    // Read once before the choice; it selects the page and later decides whether a fee has to be
    // paid.
    const bool isUnderWay = _data->IsRiding();
    _isAtIntro = true;
    co_await Choose(isUnderWay ? kWelcomeBack : kWelcome);
    _isAtIntro = false;
    if (_press == Press::Quit) {
      CloseOnceOpen();
      co_return;
    }
    // Lives until the end of this pass of the loop, so the event is held through the payment and
    // the whole ride, and released before the introduction returns.
    const auto hold = _elevatorService->Hold();
    if (!isUnderWay) co_await StartPlay("description_pop_up");
    // _hasHappened counts only if StartPlay has just run. For a ride under way it may be left from
    // an older request, which is why isUnderWay is tested first.
    if (isUnderWay || _hasHappened) co_await Ride();
  }
}

Routine VSLElevatorPopupComponent::Ride() {
  constexpr Page kFirstDoors{nullptr, "quit_guess_screen", MachineButtonState::Quit, &Meta::machine_quit_button_without_rewards_text, false,
                             false};
  constexpr Page kDoors{nullptr, "quit_guess_screen", MachineButtonState::Quit, &Meta::machine_quit_button_with_rewards_text, false, false};
  // No floor has the index -1, so the first doors of a visit count as new, also when a ride is
  // resumed on a higher floor.
  _floorOfDoors = -1;
  _isQuitFailed = false;
  GameComponent->SetRewards(_data->Response.AllPizes);
  // Each pass handles one choice and then looks at the state again. A failed quit leaves the ride
  // as it is but ends the loop, and Visit then offers to continue it.
  while (_data->IsRiding() && !_isQuitFailed) {
    if (_data->State() == ElevatorGameState::Lose) {
      co_await MeetGhost();
      continue;
    }
    co_await StepToDoors();
    co_await Choose(_data->CurrentStep().index == 0 ? kFirstDoors : kDoors);
    if (_press == Press::Door) co_await OpenDoor();
    else co_await ThinkOfGettingOff();
  }
  GameComponent->SetRewards({});
}

Routine VSLElevatorPopupComponent::StepToDoors() {
  const auto floor = _data->CurrentStep().index;
  // Stores the floor and compares it with the one before. From 2 to 3 it is new; back on 3 after
  // the quit page it isn't, and the doors go on as they were.
  const bool isNew = std::exchange(_floorOfDoors, floor) != floor;
  ProgressBarComponent->SetStepState(floor, StepState::Current);
  // Coming from another page, the old doors must be gone before the page appears. If the page is
  // already showing, RunStartStepFlow lets them leave in view.
  if (isNew && _shown != doorsPage) GameComponent->HideDoors();
  co_await TurnTo(doorsPage);
  if (!isNew) {
    GameComponent->RunContinueStepFlow();
    co_return;
  }
  _elevatorService->PlaySound(ElevatorSoundEvent::StepStart);
  co_await GameComponent->RunStartStepFlow();
}

Routine VSLElevatorPopupComponent::OpenDoor() {
  co_await WaitFor(_elevatorService->SendGuessRequest());
  // The press is undone and the floor stays the same, so the loop in Ride offers the doors again.
  if (!_hasHappened) {
    GameComponent->ResetLastGuess();
    co_return;
  }
  co_await GameComponent->RunShowGuessResultFlow();
  if (_data->State() == ElevatorGameState::Lose) {
    ProgressBarComponent->SetStepState(_data->CurrentStep().index, StepState::Failed);
    co_return;
  }
  // After a win currentStep may be the next floor, so the floor just passed is found in
  // LastPlayedStep.
  ProgressBarComponent->SetStepState(_data->LastPlayedStep.index, StepState::Past);
  co_await GameComponent->RunWinFlow();
  // A win that ends the ride means that there are no more floors.
  if (!_data->IsRiding()) co_await ReachRoof();
}

Routine VSLElevatorPopupComponent::MeetGhost() {
  constexpr Page kGhost{"open_lose_pop_up", "lose_pop_up", MachineButtonState::Play, &Meta::machine_play_button_with_price_text, true};
  co_await TurnTo(ghostPage);
  co_await Choose(kGhost);
  // AskToQuit replaces _press, which is why it is tested twice. A player who decides there to keep
  // playing goes straight on to StartPlay and pays the fee.
  if (_press == Press::Quit) co_await AskToQuit();
  if (_press == Press::Quit) co_await GetOff();
  else co_await StartPlay("lose_pop_up");
}

Routine VSLElevatorPopupComponent::ThinkOfGettingOff() {
  constexpr Page kGettingOff{"open_quit_pop_up", "quit_pop_up", MachineButtonState::Play, &Meta::machine_continue_playing_text};
  co_await TurnTo(gettingOffPage);
  co_await Choose(kGettingOff);
  if (_press == Press::Quit) co_await AskToQuit();
  // Whoever changes his mind returns to the loop in Ride, which brings back the same floor without
  // a new shuffle.
  if (_press != Press::Quit) co_return;
  co_await GetOff();
  if (_isQuitFailed) co_return;
  co_await Collect(winnings->Position());
  CloseOnceOpen();
}

Routine VSLElevatorPopupComponent::StartPlay(const char* page) {
  // Told before the request, as the answer may replace the step whose fee is reported.
  Tell(page, _data->MetaData().dialog_name, "play");
  co_await WaitFor(_elevatorService->StartPlay());
}

Routine VSLElevatorPopupComponent::GetOff() {
  co_await WaitFor(_elevatorService->SendQuitRequest());
  _isQuitFailed = !_hasHappened;
}

Routine VSLElevatorPopupComponent::ReachRoof() {
  // Has no caption, so the large button stays hidden, and the popup can't be closed from here.
  constexpr Page kRoof{nullptr, nullptr, MachineButtonState::Play, nullptr, false, false};
  ProgressBarComponent->ReachRoof();
  co_await Seconds(kBeforeRoof);
  _elevatorService->PlaySound(ElevatorSoundEvent::GrandPrize);
  GrandPrizeComponent->Init(_data->GrandPrize());
  co_await TurnTo(roofPage);
  co_await Choose(kRoof);
  co_await Collect(GrandPrizeComponent->GetNode().Position());
}

// ---- Pages, choices and waits

Routine VSLElevatorPopupComponent::Collect(Vector3 from) {
  // Starts the flight of the prizes and empties the stack that they leave. The wait gives them
  // time to arrive before the page changes or the popup closes.
  MachineButtonComponent->GetNode().SetActive(false);
  _elevatorService->ClaimPrizes(from);
  GameComponent->SetRewards({});
  co_await Seconds(kForFlights);
}

Routine VSLElevatorPopupComponent::TurnTo(Ref<Node> page) {
  // Turning to the page that is already shown costs no time and leaves its buttons alone.
  if (_shown == page) co_return;
  // Both buttons are hidden during the change; Choose brings back those that the new page allows.
  MachineButtonComponent->GetNode().SetActive(false);
  closeButton->GetNode().SetActive(false);
  if (_shown) {
    co_await PlayState(_shown->Get<Animator>(), "Hide");
    _shown->SetActive(false);
  }
  _shown = page;
  _shown->SetActive(true);
  const auto& won = _data->Response.AllPizes;
  // The introduction shows winnings only if an unfinished ride has some, and then shrinks to 0.8
  // to make room. The other pages have them in view throughout.
  const bool showsWinnings = page != intro || (_data->IsRiding() && !won.empty());
  if (page == intro) {
    FillIntro();
    const float scale = showsWinnings ? kAboveWinnings : 1;
    IntroComponent->GetNode().SetScale({scale, scale, 1});
    // Ride empties the stack when it ends, so it is filled again here.
    if (showsWinnings) GameComponent->SetRewards(won);
  }
  winnings->SetActive(showsWinnings);
  co_await Seconds(kPageComes);
}

void VSLElevatorPopupComponent::FillIntro() {
  const auto& titles = _data->MetaData().intro_pages_titles;
  const auto& descriptions = _data->MetaData().intro_pages_descriptions;
  const auto shown = IntroComponent->GetNode().GetAllInChildren<VSLBaseGenericViewPage>(Inactive::Included);
  VSLBaseInfoPagerData pages;
  // The pages in the scene set the count. With three pages and two titles the third keeps its own
  // title; a fourth title would be ignored.
  for (std::size_t i = 0; i < shown.size(); ++i) {
    const auto& labels = *Ref(shown[i]->GetNode().FindDescendant("infoText"));
    const auto textOf = [&](const std::vector<std::string>& texts, std::size_t label) {
      return i < texts.size() ? texts[i] : labels.Child(label).Get<Text>()->text;  // what the server leaves out stays as it is
    };
    pages.PagesData.push_back({.Texts = {textOf(titles, 0), textOf(descriptions, 1)}});
  }
  IntroComponent->Init(std::move(pages));
}

// Returns once Take has accepted a press, which is then in _press. The buttons are unlocked last,
// when the page is complete.
Routine VSLElevatorPopupComponent::Choose(Page page) {
  if (page.shown) Tell(page.shown, GameComponent->GetNode().name);
  MachineButtonComponent->GetNode().SetActive(page.caption != nullptr);
  if (page.caption) {
    const auto price = page.hasPrice ? std::optional(_data->CurrentStep().fee) : std::nullopt;
    MachineButtonComponent->Show(page.button, _data->MetaData().*page.caption, price);
  }
  closeButton->GetNode().SetActive(page.canClose);
  SetButtonsEnabled(true);
  while (_isChoosing) co_await NextFrame();
  // Only quitting is told here; StartPlay tells of the presses that pay.
  if (page.pressed && _press == Press::Quit) Tell(page.pressed, _data->MetaData().dialog_name, "close");
}

Routine VSLElevatorPopupComponent::AskToQuit() {
  const bool isLost = _data->State() == ElevatorGameState::Lose;
  const auto& panel = QuitPopupComponent->GetNode().name;
  Tell(isLost ? "open_are_you_sure_pop_up" : "open_quit_confirm_pop_up", panel);
  QuitPopupComponent->Show(*_data);
  // Take has locked the buttons with the press that led here, so they must be released for a
  // second choice.
  SetButtonsEnabled(true);
  while (_isChoosing) co_await NextFrame();
  QuitPopupComponent->GetNode().SetActive(false);
  Tell(isLost ? "are_you_sure_pop_up" : "quit_confirm_pop_up", panel, _press == Press::Play ? "play" : "close");
}

Routine VSLElevatorPopupComponent::WaitFor(Task<bool> answer) {
  _isWaiting = true;
  for (const double start = Clock::Time(); !answer.IsDone(); co_await NextFrame()) {
    // The sign appears only after 0.8 seconds, so an answer that takes 0.5 never shows it. It also
    // goes as soon as IsAsking turns false, even if the task is still running.
    waiting->SetActive(_elevatorService->IsAsking() && Clock::Time() > start + kUnseenWait);
  }
  waiting->SetActive(false);
  _hasHappened = answer.Result();
  _isWaiting = false;
}

void VSLElevatorPopupComponent::Take(Press press) {
  // The first press wins; later ones are dropped until the next choice begins.
  if (!_isChoosing) return;
  _press = press;
  SetButtonsEnabled(false);
  if (press == Press::Door) MachineButtonComponent->GetNode().SetActive(false);
}

void VSLElevatorPopupComponent::SetButtonsEnabled(bool areEnabled) {
  _isChoosing = areEnabled;
  // A hurry lasts no longer than the stretch between two choices, so it is dropped both when a
  // choice begins and when it ends.
  _hurry.reset();
  tapArea->SetActive(!areEnabled);
  pause->SetActive(areEnabled);  // he may still be tapping to hurry
  closeButton->interactable = areEnabled;
  MachineButtonComponent->SetInteractable(areEnabled);
}

void VSLElevatorPopupComponent::OnTap() {
  // Taps start one hurry at most, and none while an answer is awaited, since tapping can't speed
  // up the server.
  if (!_isWaiting && !_hurry) _hurry.emplace();
}

void VSLElevatorPopupComponent::Tell(const std::string& impression, const std::string& asset, const std::string& action) {
  // The fee goes along only when a new ride is paid for at the introduction. Going on after a loss
  // is told as lose_pop_up, without it.
  const bool hasFee = impression == "description_pop_up" && action == "play";
  InvokeImpressionEvent(
      {action.empty(), "elevator", impression, action, asset, {}, hasFee ? Boxed(std::to_string(_data->CurrentStep().fee)) : Boxed()});
}

}  // namespace Vostrel
