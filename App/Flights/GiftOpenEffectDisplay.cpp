/*
 * Shows a gift flying in, opening and giving out its rewards. Initialize has to come before
 * RunStartAnimation, as it stores the start point and the rewards. StartAnimation then lays out
 * the displays through the virtual CreateDisplays, runs the gift's flight beside its own waits,
 * and calls back once the displays have finished their end animations. startAnimCycle lets
 * RunEndAnimation cut this short until the gift has landed and opened. PlayGiftAnimation does the
 * whole for a keyed template, on a copy that it destroys afterwards.
 */
#include "App/Flights/GiftOpenEffectDisplay.h"

#include "App/Dialogs/DialogsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Engine/Assets/Assets.h"

namespace Vostrel {

FIELDS(GiftAnimationSettings, &T::gifts)

const Registered<GiftOpenEffectSettings, GiftRewardDisplay, GiftOpenEffectDisplay, DailyBonusGiftOpenEffectDisplay, GiftAnimationSettings>
    registered;

static constexpr float kCrowded = 0.66f;

// ---- One reward

void GiftRewardDisplay::Show(const std::string& displayText, const VSLItemBaseData* item) {
  if (text) text->text = displayText;
  GetNode().SetActive(true);
  if (item && _rewardView) _rewardView->Init(*item);
}

void GiftRewardDisplay::RunStartAnimation(Callback<> onAnimationComplete) {
  Callback<> done;
  // Added apart from the caller's callback, so the display goes over to idling even when none is
  // given.
  done.Add(this, [this] { RunAnimation("Idle"); });
  done.Add(onAnimationComplete);
  BaseAnimatedView::RunStartAnimation(done);
}

void GiftRewardDisplay::Describe(Description<GiftRewardDisplay>& d) {
  using D = GiftRewardDisplay;
  d.Base<BaseAnimatedView>().Fields<&D::rewardType>().Optional<&D::text, &D::_rewardView>();
}

// ---- The gift

void GiftOpenEffectDisplay::Initialize(Vector2 chestStartWorldPosition, std::vector<RewardAnimationData> data) {
  SetStart(chestStartWorldPosition);
  rewards = std::move(data);
}

void GiftOpenEffectDisplay::RunStartAnimation(Callback<> onAnimationComplete) {
  GetNode().SetActive(true);
  startAnimCycle = StartRoutine(StartAnimation(std::move(onAnimationComplete)));
}

void GiftOpenEffectDisplay::RunEndAnimation(Callback<> onAnimationComplete) {
  // While the handle is set, stopping the routine drops the callback given to RunStartAnimation,
  // and just this method's own one is called.
  std::exchange(startAnimCycle, {}).Stop();
  BaseAnimatedView::RunEndAnimation(std::move(onAnimationComplete));
}

void GiftOpenEffectDisplay::RemoveBackground() {
  // Disabled first, since a running animator could write the colour back.
  if (giftAnimator) giftAnimator->SetEnabled(false);
  if (darkBg) darkBg->color = {0, 0, 0, 0};
}

// More rewards than the rows are meant for stand closer together.
Node& GiftOpenEffectDisplay::RowOf(std::size_t reward, std::size_t count) const {
  const auto rows = std::max<std::size_t>(1, rewardRows.size()), perRow = static_cast<std::size_t>(std::max(1, settings->rewardsPerRow));
  // Rounds count / rows up: with three rows and rewardsPerRow 2, eight rewards make (8 + 2) / 3 =
  // 3 per row, and reward 7 lands in row 2. Four rewards stay at two per row. There must be a row,
  // as at() throws on an empty list.
  return *rewardRows.at(reward / std::max(perRow, (count + rows - 1) / rows));
}

GiftOpenEffectDisplay::Displays GiftOpenEffectDisplay::CreateDisplays() {
  std::map<VSLCurrency, Ref<GiftRewardDisplay>> byType;
  // If two displays have the same type, the later one is used. They start hidden, and Initialize
  // shows those that are needed.
  for (auto* display : GetNode().GetAllInChildren<GiftRewardDisplay>(Inactive::Included)) {
    byType[display->rewardType] = display;
    display->GetNode().SetActive(false);
  }
  Displays shown;
  for (std::size_t i = 0; i < rewards.size(); ++i) {
    const auto display = byType.find(rewards[i].type);
    if (rewards[i].type == VSLCurrency::none || display == byType.end()) {
      VSLLogger::LogWarning("GiftOpenEffectDisplay does not have GiftRewardDisplay for type " + EnumName(rewards[i].type) +
                            " in children!");
      continue;
    }
    display->second->GetNode().SetParent(&RowOf(i, rewards.size()), Keep::LocalPlacement);
    display->second->Initialize(rewards[i].amountText);
    // Rewards of one currency share a display, which keeps the last amount. Listing it once keeps
    // the count in StartAnimation at one per display.
    if (std::ranges::find(shown, display->second) == shown.end()) shown.push_back(display->second);
  }
  return shown;
}

Routine GiftOpenEffectDisplay::StartAnimation(Callback<> done) {
  // Has to come before the crowding test, which looks at what now stands in the third row.
  const Displays displays = CreateDisplays();
  const bool isCrowded = rewardRows.size() > 2 && rewardRows[2]->ChildCount() > 0;  // three rows would cover each other
  if (isCrowded) std::ranges::for_each(rewardRows, [](const auto& row) { row->SetScale({kCrowded, kCrowded, 1}); });
  // Shared, because the callback may outlive this routine if RunEndAnimation stops it.
  const auto hasLanded = std::make_shared<bool>(false);
  StartRoutine(RunGiftAnimation([hasLanded] { *hasLanded = true; }));
  co_await Seconds(settings->waitBeforeShowingRewards);
  for (const auto& display : displays) display->RunStartAnimation();
  // The display time is a minimum: with waits of 2 and 1 seconds and a gift that has landed and
  // opened after 4, the rewards stay until second 4.
  co_await Seconds(settings->rewardsDisplayTime);
  while (!*hasLanded) co_await NextFrame();

  const auto left = std::make_shared<std::size_t>(displays.size());
  for (const auto& display : displays) display->RunEndAnimation([left] { --*left; });
  while (*left > 0) co_await NextFrame();
  // Cleared before the callback, so that a RunEndAnimation called from there doesn't stop the
  // routine that is running it.
  startAnimCycle = {};
  done.SafeInvoke();
}

Routine GiftOpenEffectDisplay::RunGiftAnimation(Callback<> done) {
  chestIconContainer->SetPosition(_chestStart);
  const Vector3 end = destinationPoint->Position();
  // One tween per axis lets each have its own duration and ease, which can bend the way; with 0.5
  // and 0.8 seconds the gift arrives after 0.8.
  const auto x = Tween::MoveWorld(*chestIconContainer, end, settings->moveDurations.x).Only(Axis::X).Ease(settings->moveEaseX);
  const auto y = Tween::MoveWorld(*chestIconContainer, end, settings->moveDurations.y).Only(Axis::Y).Ease(settings->moveEaseY);
  const auto hasOpened = std::make_shared<bool>(false);
  BaseAnimatedView::RunStartAnimation([hasOpened] { *hasOpened = true; });
  co_await x;
  co_await y;
  while (!*hasOpened) co_await NextFrame();
  startAnimCycle = {};  // RunEndAnimation no longer stops this routine
  done.SafeInvoke();
}

void GiftOpenEffectDisplay::Describe(Description<GiftOpenEffectDisplay>& d) {
  using D = GiftOpenEffectDisplay;
  d.Base<BaseAnimatedView>().Fields<&D::settings, &D::chestIconContainer, &D::destinationPoint, &D::rewardRows>();
  d.Optional<&D::darkBg, &D::giftAnimator>();
}

// ---- With items

void DailyBonusGiftOpenEffectDisplay::Initialize(Vector2 chestStartWorldPosition, std::vector<VSLItemBaseData> items) {
  SetStart(chestStartWorldPosition);
  rewards = std::move(items);
}

GiftOpenEffectDisplay::Displays DailyBonusGiftOpenEffectDisplay::CreateDisplays() {
  Displays shown;
  for (std::size_t i = 0; i < rewards.size(); ++i) {
    auto* display = _rewardDisplayPrefab->GetNode().Copy(&RowOf(i, rewards.size())).Get<GiftRewardDisplay>();
    display->Initialize(rewards[i]);
    shown.push_back(display);
  }
  return shown;
}

FIELDS_OF(GiftOpenEffectDisplay, DailyBonusGiftOpenEffectDisplay, &T::_rewardDisplayPrefab)

// ---- By key

FIELDS(GiftOpenEffectSettings, &T::waitBeforeShowingRewards, &T::rewardsPerRow, &T::rewardsDisplayTime, &T::moveDurations, &T::moveEaseX,
       &T::moveEaseY)

static const GiftOpenEffectDisplay* GiftOf(const std::string& animationKey) {
  // Null comes back alike for a missing table, an unknown key and an entry with no gift.
  const auto* table = Assets::Load<GiftAnimationSettings>("Settings/GiftAnimationSettings");
  return table && table->gifts.contains(animationKey) ? table->gifts.at(animationKey).Get() : nullptr;
}

bool AnimationUtilities::HasGiftAnimation(const std::string& animationKey) { return GiftOf(animationKey); }

void AnimationUtilities::PlayGiftAnimation(const std::string& animationKey, Vector2 startPos, RewardAnimationData animData,
                                           Callback<> onComplete) {
  const auto* gift = GiftOf(animationKey);
  // onComplete isn't called here, so a caller that waits for it should ask HasGiftAnimation first.
  if (!gift) return VSLLogger::LogException("Couldn't show gift animation, prefab was null");
  auto& effect = *gift->GetNode().Copy(&DialogsManager::Instance()->GetNode()).Get<GiftOpenEffectDisplay>();
  effect.Initialize(startPos, {std::move(animData)});
  Callback<> done = onComplete;
  done.Add(&effect, [&effect] { Destroy(&effect.GetNode()); });
  effect.RunStartAnimation(done);
}

}  // namespace Vostrel
