/*
 * Keeps two rows of mission cards in line with the model and passes the service's news on to them.
 * Init subscribes and then shows what the model already has; after that, a model update rebuilds
 * through ShowAll, while progress and answers go to single cards found by row and index. The
 * timer's ticks reach both rows. Locked premium missions also depend on the season pass service,
 * which may be absent.
 */
#include "Features/Missions/VSLDailyMissionsMissionsTabComponent.h"

#include "Core/Helpers/Times.h"
#include "Core/Services/VSLServiceLocator.h"

namespace Vostrel {
namespace {

const Registered<VSLDailyMissionsMissionsTabComponent> registered;

}  // namespace

void VSLDailyMissionsMissionsTabComponent::Describe(Description<VSLDailyMissionsMissionsTabComponent>& d) {
  using T = VSLDailyMissionsMissionsTabComponent;
  d.Base<VSLBaseMono>().Injected<&T::_dailyMissionsService>();
  d.Fields<&T::regularMissions, &T::premiumMissions, &T::premiumTitle, &T::timerView>();
}

void VSLDailyMissionsMissionsTabComponent::Init() {
  VSLBaseMono::Init();
  using T = VSLDailyMissionsMissionsTabComponent;
  _dailyMissionsService->OnTimerUpdate.AddOnce(this, &T::ShowTime);
  _dailyMissionsService->OnDailyMissionsModelUpdatedMessage.AddOnce(this, &T::ShowAll);
  _dailyMissionsService->OnDailyMissionsGotMissionProgressionMessage.AddOnce(this, &T::OnProgress);
  _dailyMissionsService->OnSlotAnswered.AddOnce(this, &T::OnSlotAnswered);
  _dailyMissionsService->OnPremiumUnlocked.AddOnce(this, &T::UnlockPremiumMissions);
  // Looked up by hand because it may be missing; each use checks for that.
  _seasonPassService = FindService<IVSLSeasonPassService>();
  if (_seasonPassService) _seasonPassService->OnSeasonPassModelUpdatedMessage.AddOnce(this, &T::ShowPremium);
  ShowAll();
}

void VSLDailyMissionsMissionsTabComponent::ShowAll() {
  // Until there is a model nothing is drawn; the update message calls this again.
  if (!_dailyMissionsService->Model()) return;
  ShowRow(_regularPanelsViews, VSLMissionType::Regular, *regularMissions);
  ShowRow(_premiumPanelsViews, VSLMissionType::Premium, *premiumMissions);
  // After the rows, since it tests whether there are premium cards.
  ShowPremium();
  ShowTime(_dailyMissionsService->SecondsLeft());
}

// Locked premium missions are hidden while no season sells its pass.
void VSLDailyMissionsMissionsTabComponent::ShowPremium() {
  const auto* model = _dailyMissionsService->Model();
  const bool isUnlocked = model && !model->IsLocked(VSLMissionType::Premium);
  const bool isOffered = _seasonPassService && _seasonPassService->IsEnabled();
  for (const auto& part : {premiumTitle, premiumMissions}) {
    // Title and row go together, and both are hidden when the day has no premium missions.
    part->SetActive(!_premiumPanelsViews.empty() && (isUnlocked || isOffered));
  }
}

// Another day may have more missions, or fewer.
void VSLDailyMissionsMissionsTabComponent::ShowRow(Cards& cards, VSLMissionType type, Node& parent) {
  const auto& model = *_dailyMissionsService->Model();
  const auto count = model.Missions(type).size();
  // Cards leave from the end, so the others keep their index. With five cards and three missions,
  // 4 and 3 go and 0 to 2 are refreshed; with three cards and four missions, one card with index 3
  // is made.
  for (; cards.size() > count; cards.pop_back()) Destroy(&cards.back()->GetNode());
  // Before the new cards are made, as those refresh themselves in Initialize.
  for (const auto& card : cards) card->Refresh();
  while (cards.size() < count) {
    Node& made = model.Settings().MissionPanelViewTemplate->Copy(&parent);
    made.SetActive(true);
    auto* card = made.Get<VSLDailyMissionsMissionPanelComponent>();
    // The size before push_back is the new card's index.
    card->Initialize(static_cast<std::int32_t>(cards.size()), type);
    card->OnToolTipButtonClicked.Add(this, &VSLDailyMissionsMissionsTabComponent::ShowTooltip);
    cards.push_back(card);
  }
}

VSLDailyMissionsMissionPanelComponent* VSLDailyMissionsMissionsTabComponent::Mission(std::int32_t index, VSLMissionType type) const {
  const auto& cards = type == VSLMissionType::Premium ? _premiumPanelsViews : _regularPanelsViews;
  return index >= 0 && index < std::ssize(cards) ? cards[static_cast<std::size_t>(index)].Get() : nullptr;
}

void VSLDailyMissionsMissionsTabComponent::UnlockPremiumMissions() {
  // Shows the row first, so that the cards are visible when their unlocking plays.
  ShowPremium();
  for (const auto& card : _premiumPanelsViews) card->StartRoutine(card->UnlockAsync());
}

// A slot that empties or fills changes which of its neighbours sell an extra mission.
void VSLDailyMissionsMissionsTabComponent::OnSlotAnswered(std::int32_t index, VSLMissionType type, bool isNew) {
  // None for an unknown slot; then the whole row just refreshes its offers.
  auto* answered = Mission(index, type);
  for (const auto& card : type == VSLMissionType::Premium ? _premiumPanelsViews : _regularPanelsViews) {
    if (card.Get() == answered) card->OnAnswered(isNew);
    else card->RefreshOffer();
  }
}

void VSLDailyMissionsMissionsTabComponent::ShowTime(std::int64_t secondsLeft) {
  const auto* model = _dailyMissionsService->Model();
  if (!model) return;
  timerView->SetText(secondsLeft > 0 ? VSLGeneralUtils::GetTimeFormattedText(secondsLeft, true) : model->TimerFinishedText());
  for (const auto* cards : {&_regularPanelsViews, &_premiumPanelsViews}) {
    for (const auto& card : *cards) {
      card->SetTimerText(secondsLeft);
      // At zero the loaders stay on until Refresh sets them again from the service's state.
      if (secondsLeft == 0) card->SetLoader(true);  // until the new day's missions come
    }
  }
}

void VSLDailyMissionsMissionsTabComponent::OnProgress(const VSLDailyMissionsMissionProgressUpdate& update) {
  // Progress for a slot without a card is dropped; the card reads the model at its next refresh.
  if (auto* card = Mission(update.index, update.type)) card->AnimateProgress(update);
}

void VSLDailyMissionsMissionsTabComponent::ShowTooltip(VSLGenericTooltipComponent& tooltip) {
  _tooltipComponentsHandler.HandleTooltip({&tooltip, VSLDailyMissionsTabTooltipType::LockedTask});
}

}  // namespace Vostrel
