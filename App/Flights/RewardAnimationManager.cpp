/*
 * Lets icons of a reward fly to the place that counts it, with a label for the amount. Init fills
 * rewardMap and has to run first. RunShowRewardAnimation bundles a request into a Show, which the
 * spawning routine and the icons' callbacks share. ShowRewardAnimation launches the icons;
 * OnIconLanded counts them in, updates the balance at the first and starts Finish at the last,
 * which then calls back.
 */
#include "App/Flights/RewardAnimationManager.h"

#include "App/Dialogs/DialogsManager.h"
#include "App/Screens/HUDManager.h"
#include "App/TopBar/VSLTopBarManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Helpers/AnimationUtilities.h"
#include "Core/Helpers/TextHelper.h"

namespace Vostrel {
namespace {

// The label of a cost stands below the middle of its counter, not below the counter's icon.
Vector2 PriceLabelPlace(VSLCurrency type, Vector2 start) {
  const auto manager = VSLTopBarManager::Instance();
  const auto icon = manager->GetCurrencyBPoint(type);
  const auto* bar = manager->VisibleTopBar();
  // The label moves just when the show starts exactly at the counter's icon; x then goes to the
  // middle of the counter and y stays.
  if (!icon || !bar || Vector2(*icon) != start) return start;
  const auto* counter = bar->SubView(type);
  if (!counter) return start;
  const Node& node = counter->GetNode();
  return {node.ToWorld()(node.GetRect().Center()).x, start.y};
}

}  // namespace

const Registered<RewardAnimationManager> registered;

// State of one show. It lives as long as a callback or routine holds it, so shows can overlap
// without mixing their counts.
struct RewardAnimationManager::Show {
  RewardAnimationData data;
  RewardSettings settings;
  Ref<MovementData> movement;
  Callback<> onDone, updateBalance;
  bool showsText = false;
  Vector2 end;
  std::int32_t count = 0, burst = 0, landed = 0;  // icons
};

void RewardAnimationManager::Init() {
  World::SurviveScenes(GetNode());
  flightController = GetNode().Get<GenericFlyingObjectsController>();
  if (rewardSettings.empty()) VSLLogger::LogException("Some editor references were not set!");
  for (const auto& settings : rewardSettings) {
    // Entries without a currency or prefab are left out, so a show that finds its settings has a
    // prefab to copy. For a repeated currency the last entry counts.
    if (settings.rewardType != VSLCurrency::none && settings.prefab) rewardMap[settings.rewardType] = settings;
  }
  if (_rewardAmountTextAnimationView) _rewardAmountTextAnimationView->GetNode().SetActive(false);
}

void RewardAnimationManager::RunShowRewardAnimation(RewardAnimationData data, Callback<> onAnimationDone, Callback<> updateBalanceMethod,
                                                    Ref<MovementData> movementData, bool showAdditionText) {
  const auto settings = rewardMap.find(data.type);
  if (settings == rewardMap.end()) {
    // Nothing flies without settings, but both callbacks still run, so the caller isn't left
    // waiting and the balance is updated.
    onAnimationDone.SafeInvoke();
    updateBalanceMethod.SafeInvoke();
    return;
  }
  // Filled by position: the order has to match the fields of Show.
  const auto show = std::make_shared<Show>(Show{std::move(data), settings->second, std::move(movementData), std::move(onAnimationDone),
                                                std::move(updateBalanceMethod), showAdditionText});
  if (!show->movement) show->movement = show->settings.movementData;
  StartRoutine(ShowRewardAnimation(show));
}

bool RewardAnimationManager::FetchDelayForType(VSLCurrency type, float& delay) const {
  const auto settings = rewardMap.find(type);
  delay = settings == rewardMap.end() ? -1 : settings->second.delayAfterStart;
  return settings != rewardMap.end();
}

// The first place that exists wins: the override, a registered counter that is active, the top
// bar's counter, the local player unless the store is open, and last the settings' destination.
Vector2 RewardAnimationManager::TargetOf(const Show& show) const {
  if (const auto& target = show.data.OverrideTargetLocation) return *target;
  const auto own = counters.find(show.data.type);
  if (own != counters.end() && own->second && own->second->IsActiveInHierarchy()) return own->second->Position();
  if (const auto counter = VSLTopBarManager::Instance()->GetCurrencyBPoint(show.data.type)) return *counter;
  const auto screen = Hud().CurrentScreen();
  const auto player = screen ? screen->LocalPlayerPosition() : std::nullopt;
  if (player && !DialogsManager::Instance()->IsShowing(VSLDialogsEnum::store)) return *player;
  return show.settings.destination->Position();
}

Routine RewardAnimationManager::ShowRewardAnimation(std::shared_ptr<Show> show) {
  const auto& movement = show->movement;
  auto start = show->data.OverrideStartLocation;
  if (!start) start = VSLTopBarManager::Instance()->GetCurrencyAPoint(show->data.type);
  if (!start) start = show->settings.startPosition->Position();
  show->end = TargetOf(*show);
  // Without movement data the count stays 1, so the loop below doesn't reach
  // movement->delayBetweenSpawn.
  show->count = 1;
  if (movement && show->data.overrideBurstWithRewardAmount) {
    const double most = movement->maxObjectCount();
    // With a maximum of 10, an amount of 250 gives 10 icons, 3.4 gives 3 and 0.2 gives 1. Taking
    // the minimum as a double keeps huge amounts out of the cast.
    show->count = std::max(1, static_cast<std::int32_t>(std::nearbyint(std::min(show->data.amount, most))));
  } else if (movement) {
    show->count = movement->FetchRandomObjectCount();
  }

  // A cost is told as the icons leave, a gain in Finish when they have arrived.
  if (show->showsText && show->data.isCost) TellAmount(*show, PriceLabelPlace(show->data.type, *start));
  const bool waitsForAll = movement && movement->spawnAllBeforeMove;
  for (std::int32_t i = 0; i < show->count; ++i) {
    if (i > 0) co_await Seconds(AnimationUtilities::FetchRandomValue(movement->delayBetweenSpawn, 0));
    const auto icon = flightController->CreateObject(show->settings.prefab, *start, movement && movement->spawnBelow);
    FlightExtras extras;
    extras.onBurstDone = [show] { ++show->burst; };
    // The count is fixed before the first launch, so of five icons the first two still wait after
    // their bursts, 2 not being 5, even if the third hasn't been made yet.
    extras.startFlightCheck = [show, waitsForAll] { return !waitsForAll || show->burst == show->count; };
    extras.runsBehaviours = true;
    Callback<> landed;
    landed.Add(this, [this, show, icon] { OnIconLanded(show, icon); });
    flightController->RunFlight(icon, show->end, movement, landed, extras);
  }
}

void RewardAnimationManager::OnIconLanded(const std::shared_ptr<Show>& show, const Ref<Node>& icon) {
  if (++show->landed == 1) show->updateBalance.SafeInvoke();
  if (show->landed == show->count) StartRoutine(Finish(show));
  flightController->PoolObject(icon);
  const auto* bar = show->data.OverrideTargetLocation ? nullptr : VSLTopBarManager::Instance()->VisibleTopBar();
  if (auto* counter = bar ? bar->SubView(show->data.type) : nullptr) counter->Bounce();
}

void RewardAnimationManager::TellAmount(const Show& show, Vector2 place) {
  const auto& [type, amount, isCost] = std::tie(show.data.type, show.data.amount, show.data.isCost);
  const auto sign = type == VSLCurrency::chips ? TextHelper::Prefix() : TextHelper::Prefix("");
  _rewardAmountText->text = (isCost ? "-" : "+") + TextHelper::CurrencyString(std::llround(amount), !isCost, sign);
  Node& label = _rewardAmountTextAnimationView->GetNode();
  label.SetActive(true);
  label.SetPosition(place);
  Callback<> hide;
  hide.Add(&label, [&label] { label.SetActive(false); });
  // One label serves overlapping shows: the newer one takes it over.
  _rewardAmountTextAnimationView->Cancel();
  _rewardAmountTextAnimationView->Play(hide, true);
}

Routine RewardAnimationManager::Finish(std::shared_ptr<Show> show) {
  // Holds onDone back by kRewardTextDelay after the label appears; costs and shows without text
  // finish at once.
  if (show->showsText && !show->data.isCost) {
    TellAmount(*show, show->end);
    co_await Seconds(kRewardTextDelay);
  }
  show->onDone.SafeInvoke();
}

FIELDS(RewardSettings, &T::rewardType, &T::movementData, &T::prefab, &T::startPosition, &T::destination, &T::delayAfterStart)
FIELDS_OF(VSLSingleton, RewardAnimationManager, &T::rewardSettings, &T::_rewardAmountTextAnimationView, &T::_rewardAmountText)

}  // namespace Vostrel
