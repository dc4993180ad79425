/*
 * Lays out the cards of a tier, brings them in one after another and turns up today's. Initialize
 * fills _cards and _today, from which the routines and the position getters work, so it has to
 * come first, and once, because it appends to both. Each card likewise prepares its reward views
 * in Initialize, and Reveal and FindReward reach them by the index of the reward.
 */
#include "Features/DailyBonus/MilestoneGridView.h"

#include "Core/Base/VSLLogger.h"
#include "Core/Data/VSLSoundsEnum.h"
#include "Core/Helpers/AnimationUtilities.h"
#include "Engine/Sound/Sound.h"

namespace Vostrel {
namespace {

const Registered<DailyBonusMilestoneView, MilestoneGridView> registered;

constexpr double kBetweenCards = 0.05, kBetweenReveals = 0.12, kForConversion = 0.5;
constexpr std::size_t kMostLastDayCards = 8;

}  // namespace

// ---- A card

void DailyBonusMilestoneView::Initialize(DailyBonusMilestoneData data) {
  _data = std::move(data);
  if (_data.rewards.empty()) return;
  if (_data.rewards.size() > _layouts.size()) {
    VSLLogger::LogException(Format("A day has {0} rewards, its card shows {1}", _data.rewards.size(), _layouts.size()));
    // Rewards beyond the largest layout are dropped from the card's data, so FindReward doesn't
    // find them either.
    _data.rewards.resize(_layouts.size());
  }
  const auto& layout = _layouts[_data.rewards.size() - 1];
  layout->SetActive(true);
  // The views must follow the order of the rewards, and the layout needs at least one for each,
  // since both are walked by the same index. Inactive views count as well.
  _rewardDisplays = layout->GetAllInChildren<VSLBaseItemView>(Inactive::Included);
  for (std::size_t i = 0; i < _data.rewards.size(); ++i) {
    const auto& converted = _data.rewards[i].ConvertItemData;
    // A converted reward first shows the item in ConvertItemData; Reveal swaps it for the reward
    // itself.
    _rewardDisplays[i]->Init(converted ? *converted : _data.rewards[i]);
  }
}

void DailyBonusMilestoneView::Appear() { _animator->Play(EnumName(_data.state)); }

bool DailyBonusMilestoneView::IsToday() const {
  return _data.state == DailyBonusMilestoneState::Current || _data.state == DailyBonusMilestoneState::CurrentInstant;
}

Routine DailyBonusMilestoneView::Reveal() {
  const bool isCovered = _data.state == DailyBonusMilestoneState::Current;
  co_await AnimationUtilities::RunAnimationCoroutine(_animator, isCovered ? "RevealCard" : "InstantRevealCard");
  bool isConverted = false;
  for (std::size_t i = 0; i < _data.rewards.size(); ++i) {
    if (!_data.rewards[i].ConvertItemData) continue;
    _rewardDisplays[i]->SetAnimationReady();
    _rewardDisplays[i]->Init(_data.rewards[i]);
    isConverted = true;
  }
  // One pause serves all the converted rewards of the card, and a card without any ends at once.
  if (isConverted) co_await Seconds(kForConversion);
}

// The first reward of the type wins. The amount is left untouched when null is returned.
const Node* DailyBonusMilestoneView::FindReward(VSLItemType type, std::int64_t& amount) const {
  for (std::size_t i = 0; i < _data.rewards.size(); ++i) {
    if (_data.rewards[i].ItemType != type) continue;
    amount = _data.rewards[i].ItemAmount;
    return &_rewardDisplays[i]->GetNode();
  }
  return nullptr;
}

FIELDS_OF(Component, DailyBonusMilestoneView, &T::_animator, &T::_checkmark, &T::_layouts)

// ---- The grid

void MilestoneGridView::Initialize(const DailyBonusSettings& settings) {
  const auto days = settings.DisplayMilestones();
  // The settings guarantee at least one day, so the subtraction can't wrap. With 7 days, 6 places
  // and 3 rewards on the last day, 6 cards are ordinary and 3 go into the last day's container.
  const auto ordinary = std::min(static_cast<std::size_t>(settings.DaysPerTier()) - 1, weekDays.size());
  const auto shown = std::min(days.size(), ordinary + kMostLastDayCards);
  if (shown < days.size()) VSLLogger::LogException(Format("{0} cards don't fit into the calendar", days.size()));
  // Places that a short tier doesn't need stay hidden, as the loop below turns on only those it
  // fills.
  for (const auto& card : weekDays) card->GetNode().SetActive(false);
  for (std::size_t i = 0; i < shown; ++i) {
    Ref<DailyBonusMilestoneView> card;
    if (i < ordinary) card = weekDays[i];
    else card = lastDayCard->GetNode().Copy(lastDayContainer.Get()).Get<DailyBonusMilestoneView>();
    card->GetNode().SetActive(true);
    card->Initialize(days[i]);
    _cards.push_back(card);
    // On the last day several cards can be today's, one for each reward.
    if (card->IsToday()) _today.push_back(card);
  }
  lastDayFrame->SetBool("IsToday", settings.IsLastDay());
}

// Today has no card when the tier is longer than the calendar.
Vector3 MilestoneGridView::FetchTodaysCardWorldPosition() const {
  return _today.empty() ? lastDayContainer->Position() : _today.back()->GetNode().Position();
}

Vector3 MilestoneGridView::FetchTodaysCardCheckmarkWorldPosition() const {
  return _today.empty() ? lastDayContainer->Position() : _today.back()->FetchCheckmarkWorldPosition();
}

Routine MilestoneGridView::Appear() {
  for (const auto& card : _cards) {
    card->Appear();
    // The wait also follows the last card, so the routine ends slightly after that card has
    // started to appear.
    co_await Seconds(kBetweenCards);
  }
}

Routine MilestoneGridView::RevealToday() {
  Sound::Play(VSLSoundsEnum::SELECT);
  // The reveals overlap, each starting 0.12 seconds after the one before. Waiting for all the
  // handles at the end keeps the routine running until the slowest card is done.
  std::vector<RoutineHandle> reveals;
  for (const auto& card : _today) {
    reveals.push_back(StartRoutine(card->Reveal()));
    co_await Seconds(kBetweenReveals);
  }
  for (const auto& reveal : reveals) co_await reveal;
}

FIELDS_OF(Component, MilestoneGridView, &T::weekDays, &T::lastDayCard, &T::lastDayContainer, &T::lastDayFrame)

}  // namespace Vostrel
