/*
 * Runs a two-tab popup, with missions on one tab and a season pass generated into the other. Init
 * fills the views and subscribes to both services, whose messages then refresh the indicators and
 * the header or close the popup. Tab changes asked for in code go through the tab menu, and
 * OnTabClicked starts the slide that moves the strip. The pass arrives some frames after Init, so
 * the tutorial can be tried from two places and starts from whichever comes when everything is
 * ready.
 */
#include "Features/Missions/VSLDailyMissionsPopup.h"

#include "App/TopBar/VSLTopBarManager.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Core/Tutorials/VSLFtueStateManager.h"

namespace Vostrel {
namespace {

const Registered<VSLDailyMissionsPopup> registered;

// Seconds that the tutorial waits before its first step.
constexpr float kBeforeFirstStep = 0.3f;

Task<> WaitForSeconds(float seconds) { co_await Seconds(seconds); }

}  // namespace

void VSLDailyMissionsPopup::Describe(Description<VSLDailyMissionsPopup>& d) {
  using T = VSLDailyMissionsPopup;
  d.Base<VSLBasePopup>().Injected<&T::_dailyMissionsService>();
  d.Fields<&T::header, &T::missionsTab, &T::tabs, &T::strip, &T::seasonPassPlace, &T::topBarContainer, &T::infoScreen,
           &T::_dailyMissionsIndicator, &T::_seasonPassIndicator, &T::_toolTip, &T::TabSwitchDuration>();
  d.Methods<&T::OnTabClicked, &T::OnPurchasePassButtonClicked, &T::OnProgressToolTipButtonClicked>();
}

void VSLDailyMissionsPopup::Init(std::shared_ptr<VSLBasePopupData> data) {
  VSLBasePopupOf::Init(std::move(data));
  using T = VSLDailyMissionsPopup;
  // Looked up here and not injected, as there may be no season service; the code that can run
  // without one checks for null.
  _seasonPassService = FindService<IVSLSeasonPassService>();
  if (auto* bar = VSLTopBarManager::Instance()->TryGetOrCreateTopBarOfType(VSLTopBarType::daily_missions, *topBarContainer)) {
    bar->GetNode().SetActive(true);
  }
  header->Init();
  missionsTab->Init();
  tabs->GetNode().SetActive(header->GetNode().IsActive());
  tabs->ActivateTabItemByIndex(0);
  infoScreen->SetActive(Data().OpenState == VSLDailyMissionsPopupOpenState::InfoScreen);

  _dailyMissionsService->OnCollectResponseFlow.Add(this, &T::OnCollected);
  _dailyMissionsService->OnDailyMissionsModelUpdatedMessage.Add(this, &T::UpdateTabIndicators);
  _dailyMissionsService->OnDailyMissionsGotMissionProgressionMessage.Add(
      this, [this](const VSLDailyMissionsMissionProgressUpdate&) { UpdateTabIndicators(); });
  if (_seasonPassService) _seasonPassService->OnSeasonPassModelUpdatedMessage.Add(this, &T::OnSeasonChanged);
  // The header's active state after its Init stands for a season being shown, here and in
  // OnSeasonChanged.
  if (header->GetNode().IsActive()) BringSeason();
  UpdateTabIndicators();
}

// Uses _seasonPassService without a null check, so call it only while the header's node is active,
// as both callers do.
void VSLDailyMissionsPopup::BringSeason() {
  using T = VSLDailyMissionsPopup;
  tabs->GetNode().SetActive(true);
  _seasonPassService->SeasonPassRewardsCollected.Add(this, &T::UpdateTabIndicators);
  _seasonPassService->PurchasePassSuccessMessage.Add(this, &T::OnPassPurchaseSuccess);
  _seasonPassService->OnSeasonPassTimerUpdate.Add(this, &T::OnSeasonTime);
  BringSeasonPassTab();
}

void VSLDailyMissionsPopup::OnPopupOpened() {
  VSLBasePopupOf::OnPopupOpened();
  TryShowFtue();
}

void VSLDailyMissionsPopup::OnBackPressed() {
  // The info screen lies over the popup's content, so the first press closes just that and the
  // next one reaches the base class.
  if (infoScreen->IsActive()) infoScreen->SetActive(false);
  else VSLBasePopupOf::OnBackPressed();
}

// ---- Tabs

Task<> VSLDailyMissionsPopup::BringSeasonPassTab() {
  co_await EndWith(this);
  co_await NextFrame();  // this popup has its size then
  _seasonPassTab = co_await _seasonPassService->GenerateSeasonPassTabComponent(seasonPassPlace);
  // Without a component the tab menu is hidden again and _seasonPassTab stays null, which SlideTo
  // and ShowFtue check before they use it.
  tabs->GetNode().SetActive(bool(_seasonPassTab));
  if (!_seasonPassTab) co_return;
  // A tutorial that is due wins over SeasonPassView. The earlier try in OnPopupOpened may have
  // been held back because this component was missing, so it is repeated now.
  if (VSLDailyMissionsModel::ShouldShowFtue()) co_return TryShowFtue();  // the tutorial begins with the missions
  if (Data().OpenState != VSLDailyMissionsPopupOpenState::SeasonPassView) co_return;
  SwitchTab(VSLContentTab::Progress);
  // Jumps to the end of the slide that SwitchTab has set off, so the popup appears on the pass
  // without a visible move.
  _slide.Complete();
}

// A request for the current tab does nothing, which spares a running slide from being killed and
// started again.
void VSLDailyMissionsPopup::SwitchTab(VSLContentTab tab) {
  if (tab != _currentTab) tabs->ActivateTabItemByIndex(static_cast<std::int32_t>(tab));
}

Tween VSLDailyMissionsPopup::SlideTo(VSLContentTab tab) {
  // Set before the strip moves, so a press during the slide already counts for the tab it is
  // heading to.
  _currentTab = tab;
  // Two tweens on the same strip would fight over its x, so the old one goes first.
  _slide.Kill();
  const float width = strip->Parent()->Size().x;
  // The pass lies one parent width to the right of the missions: with a parent 1080 wide the strip
  // goes to -1080 for the pass and back to 0 for the missions.
  _slide = Tween::MoveX(*strip, tab == VSLContentTab::Progress ? -width : 0, TabSwitchDuration).Ease(Ease::OutCubic);
  _slide.OnComplete(this, [this] {
    _tooltipComponentsHandler.Clear();
    missionsTab->ClearAllTooltips();
    if (!_seasonPassTab) return;
    _seasonPassTab->ClearAllTooltips();
    _seasonPassTab->OnTabFocusChanged(_currentTab == VSLContentTab::Progress);
  });
  return _slide;
}

void VSLDailyMissionsPopup::UpdateTabIndicators() {
  _dailyMissionsIndicator->SetActive(_dailyMissionsService->HasMissionToCollect());
  _seasonPassIndicator->SetActive(_seasonPassService && _seasonPassService->GetIndicatorCount() > 0);
}

// ---- Following the services

void VSLDailyMissionsPopup::OnCollected(const VSLDailyMissionsMissionCollectResponse& response) {
  UpdateTabIndicators();
  // Rewards of 500 of some currency and 30 season tokens give 30 here; with no season reward the
  // search reaches the end and 0 is passed on.
  const auto tokens = std::ranges::find(response.rewards, VSLItemType::SeasonPass, &VSLItemBaseData::ItemType);
  // The slot may have no card, and then a zero vector serves as the starting point.
  const auto* card = missionsTab->Mission(response.index, response.type);
  StartRoutine(FollowCollect(tokens == response.rewards.end() ? 0 : tokens->ItemAmount, card ? card->ClaimPosition() : Vector3()));
}

// Receive is awaited before CatchUp, so the header takes in the tokens first. With no tokens, or a
// hidden header, it goes straight to CatchUp.
Routine VSLDailyMissionsPopup::FollowCollect(std::int64_t tokens, Vector3 from) {
  if (tokens > 0 && header->GetNode().IsActive()) {
    co_await header->Receive(tokens, from);
  }
  header->CatchUp();
}

// The season's content may come after the missions'. Nothing moves then under a card that the tutorial has lifted.
void VSLDailyMissionsPopup::OnSeasonChanged() {
  if (!header->GetNode().IsActive()) {
    if (_hasTutorial) return;
    // Init is run again to learn whether the header has a season to show now.
    header->Init();
    if (header->GetNode().IsActive()) BringSeason();
    return UpdateTabIndicators();
  }
  if (!_seasonPassService->IsEnabled()) return CloseOnceOpen();
  UpdateTabIndicators();
  header->RefreshPass();
  // During a collect the catching up is left to FollowCollect, which does it after the tokens have
  // been received.
  if (!_dailyMissionsService->IsUpdateSeasonViewOnCollectInProcess()) header->CatchUp();
}

void VSLDailyMissionsPopup::OnSeasonTime(std::int64_t secondsLeft) {
  if (secondsLeft == 0) CloseOnceOpen();
}

void VSLDailyMissionsPopup::OnPassPurchaseSuccess() { SwitchTab(VSLContentTab::Progress); }

// ---- Presses

void VSLDailyMissionsPopup::OnPurchasePassButtonClicked() {
  _seasonPassService->PurchasePassButtonClicked.SafeInvoke(_currentTab == VSLContentTab::Progress ? VSLPurchaseTrigger::season_pass
                                                                                                  : VSLPurchaseTrigger::daily_missions);
}

void VSLDailyMissionsPopup::OnProgressToolTipButtonClicked() {
  _tooltipComponentsHandler.HandleTooltip({_toolTip, VSLDailyMissionsTooltipType::DailyMissionsProgression});
}

// ---- The tutorial

Task<> VSLDailyMissionsPopup::SwitchToPassTabAsync() {
  SwitchTab(VSLContentTab::Progress);
  // Keeps a tutorial step waiting until the strip has arrived. If the pass is already the current
  // tab, SwitchTab starts nothing and this awaits the earlier slide.
  co_await _slide;
}

// It leads through the season too, so it waits for one whose content is still on its way.
void VSLDailyMissionsPopup::TryShowFtue() {
  const bool isSeasonComing = !_seasonPassTab && _seasonPassService && _seasonPassService->SecondsLeft() > 0;
  // Called on opening and again when the pass arrives; _hasTutorial keeps the second call from
  // starting another one.
  if (IsInitialized && !isSeasonComing && !_hasTutorial && VSLDailyMissionsModel::ShouldShowFtue()) ShowFtue();
}

// Steps about a season are left out when there is none.
void VSLDailyMissionsPopup::ShowFtue() {
  const auto* card = missionsTab->Mission(0, VSLMissionType::Regular);
  // Returning here leaves _hasTutorial false, so a later call can still start the tutorial.
  if (!card || !card->GetNode().ChildCount() || !_dailyMissionsService->Model()) return;
  std::vector<VSLFtueStep> steps{{0, "daily_mission", "open_welcome_tutorial", nullptr, [] { return WaitForSeconds(kBeforeFirstStep); }},
                                 {1, "daily_mission", "open_huge_rewards_tutorial", &card->GetNode().Child(0)}};
  if (_seasonPassTab) {
    const auto& rewards = _dailyMissionsService->Model()->Find(0, VSLMissionType::Regular)->rewards;
    const auto tokens = std::ranges::find(rewards, VSLItemType::SeasonPass, &VSLItemBaseData::ItemType) - rewards.begin();
    Node* track = &_seasonPassTab->TabNode();
    // A position equal to the number of rewards means that none is a season reward. With 3
    // rewards, 2 slots on the card and the tokens at position 2, the test is 2 < 2 and the step is
    // left out, as no slot shows them.
    if (tokens < std::min(std::ssize(rewards), card->RewardSlots())) {
      steps.push_back({2, "daily_mission", "open_tokens_tutorial", &card->RewardNode(static_cast<std::size_t>(tokens)).Child(0)});
    }
    steps.push_back({3, "season_pass", "open_season_bar_progress_tutorial", &header->GetNode().Child(0)});
    steps.push_back({4, "season_pass", "open_bigger_prizes_tutorial", track, [this] { return SwitchToPassTabAsync(); }});
    steps.push_back({5, "season_pass", "open_first_reward_tutorial", track, [this]() -> Task<> {
                       // Started and not awaited, so the slider moves while the step waits for the
                       // tab.
                       StartRoutine(_seasonPassTab->ShowSliderProgressAsync(1, false, true));
                       return SwitchToPassTabAsync();
                     }});
  }
  _hasTutorial = true;
  Node& layer = _dailyMissionsService->Model()->Settings().FtueStepsContainerTemplate->Copy(&GetNode());
  layer.SetActive(true);
  Callback<> finished;
  finished.Add(this, [this] {
    VSLFtueStateManager::RequestFTUEStateUpdate(VSLDailyMissionsModel::FEATURE_NAME, VSLDailyMissionsModel::FTUE_BIT);
    // The tab has hidden its button until now. A prize that the player leaves there is offered by it.
    Callback<> closed;
    // Raises the message that a season update raises, so OnSeasonChanged runs here as well.
    closed.Add(this, [this] { _seasonPassService->OnSeasonPassModelUpdatedMessage.SafeInvoke(); });
    if (_seasonPassTab) _seasonPassService->ShowCollectPopup(false, {}, closed);
  });
  layer.Get<VSLDailyMissionsFtueController>()->Init(std::move(steps), finished);
}

}  // namespace Vostrel
