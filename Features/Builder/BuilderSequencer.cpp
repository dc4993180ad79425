/*
 * Plays a build from the request to the updated book. Run starts Show as a routine of its own and
 * then calls Settle, which OnDisabled calls too. Show waits for BuilderManager's answer, flies the
 * price, visits the lobby, celebrates a finished chapter and returns to the book. As the model has
 * already moved on, Settle only has to end the effects and have the views follow the model.
 */
#include "Features/Builder/BuilderSequencer.h"

#include "App/AppManager.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Flights/GiftOpenEffectDisplay.h"
#include "App/Screens/HUDManager.h"
#include "Core/Helpers/AnimationUtilities.h"
#include "Core/Helpers/Sum.h"
#include "Core/Helpers/TextHelper.h"
#include "Engine/Assets/Assets.h"
#include "Engine/Loop/Clock.h"
#include "Engine/Loop/MainThread.h"
#include "Features/Builder/ArenaBookDialog.h"
#include "Features/Builder/BuilderManager.h"
#include "Features/Builder/BuilderView.h"

namespace Vostrel {
namespace {

const Registered<BuilderSequencer> registered;

constexpr float kHurriedScale = 3;
// Counted in real seconds, so that a quick answer shows no loading cover.
constexpr double kLoadingAfter = 0.5;

// Brings book, lobby and balances up to date, however far the sequence came.
void ShowTruth(const Ref<ArenaBookDialog>& book) {
  if (book) book->FollowModel();
  if (const auto lobby = BuilderView::Current()) {
    lobby->ShowState();
    lobby->Light(false);
  }
  BuilderManager::Instance()->ForgetFinishedPlaces();
  if (AppManager::Instance()->loggedIn) AppManager::Instance()->Send(VSLNetworkEnum::GET_BALANCE);
}

}  // namespace

void BuilderSequencer::OnCreated() { _book = GetNode().Get<ArenaBookDialog>(); }

void BuilderSequencer::Build(const ItemData& item) {
  // Sets the flag and reads its old value in one step; a second call during a sequence is ignored.
  if (std::exchange(_isRunning, true)) return;
  StartRoutine(Run(item));
}

// The faster clock stays until Settle sets it back to 1.
void BuilderSequencer::Hurry() { Clock::SetScale(kHurriedScale); }

void BuilderSequencer::Settle() {
  // Run and OnDisabled may both arrive here for one sequence; only the first of them does
  // anything.
  if (!std::exchange(_isRunning, false)) return;
  Clock::SetScale(1);
  _hurryCanvas->ownOrder = false;
  _hurryArea->SetActive(false);
  _reward.reset();
  // Runs later, when this component may be gone, so it captures the book and not `this`.
  PostToMainThread([book = _book] { ShowTruth(book); });
}

Routine BuilderSequencer::Run(ItemData item) {
  co_await StartRoutine(Show(item));  // a routine of its own, so that Settle also follows a failure
  Settle();
}

Routine BuilderSequencer::Show(ItemData item) {
  const auto builder = BuilderManager::Instance();
  if (!builder->Model()) co_return;
  // A copy of the state before the build, because Build rebuilds the model's chapters.
  ChapterModel chapter = *builder->Model()->GetChapter();
  const auto building = builder->Build(item);
  {
    std::optional<Loading> loading;
    const double since = Clock::RealTime();
    while (!building.IsDone()) {
      if (!loading && Clock::RealTime() > since + kLoadingAfter) loading.emplace();
      co_await NextFrame();
    }
  }
  const auto built = building.Result();
  if (!built || !builder->Model()) co_return;
  _hurryArea->SetActive(true);
  // Looks up the same chapter by its number, since the current one may already be the next. Number
  // 4 is index 3.
  const ChapterModel now = builder->Model()->Chapters().at(chapter.Number - 1);
  const bool isDone = now.State == ChapterState::completed;
  chapter.BuiltItems = now.BuiltItems;
  // A completed chapter has group 0 in the model, so the old copy keeps the group in which the
  // item was built.
  if (!isDone) chapter.CurrentItemGroup = now.CurrentItemGroup;

  VSLCurrenciesModel reward;
  // A currency may be listed twice: 100 and 50 become a single credit of 150.
  for (const auto& [type, amount] : built->reward) reward[type] = Sum(reward[type], amount);
  _reward = Hud().Credit(reward);
  // When the balances settled a lost answer, they already contain the price, so it doesn't fly.
  if (!built->isInBalances) co_await _book->FlyPrice(item);
  // Without a lobby or its progress bar, the build is shown in the book alone.
  if (const auto lobby = BuilderView::Current(); lobby && lobby->ProgressBar()) {
    Hud().EnableUI(false);
    co_await _book->Leave();
    co_await ShowInLobby(item, chapter, lobby);
    if (isDone) co_await Celebrate(chapter, built->reward, lobby);
    Hud().EnableUI(false);
    co_await _book->Return();
  }
  co_await _book->ShowBuilt(item.name, chapter);
  if (isDone) co_await _book->ShowNextChapter();
}

Routine BuilderSequencer::ShowInLobby(ItemData item, ChapterModel chapter, Ref<BuilderView> lobby) {
  co_await lobby->BuildItem(item.name);
  Hud().EnableUI(true, true);
  co_await lobby->FlyStars(item.name);
  co_await lobby->ProgressBar()->FillTo(std::int32_t(chapter.BuiltItems.size()), chapter.ItemsCount());
}

Routine BuilderSequencer::Celebrate(ChapterModel chapter, std::vector<ChapterRewardData> rewards, Ref<BuilderView> lobby) {
  if (!rewards.empty()) co_await GiveRewards(rewards, lobby->ProgressBar()->GetTrolleyPosition());
  const auto type = chapter.IsLastOfArena ? VSLDialogsEnum::completed_arena : VSLDialogsEnum::completed_chapter;
  // The last chapter of an arena is announced with the arena's name instead of its own.
  const auto& name = chapter.IsLastOfArena ? chapter.ArenaName : chapter.Data.name;
  lobby->Light(true);
  DialogsManager::Instance()->ShowDialog(type, Boxed(name));
  // The next place appears only after the dialog has closed.
  co_await Until([type] { return !DialogsManager::Instance()->IsShowing(type); });
  co_await lobby->ShowNextPlace();
}

// The rewards come out of a chest, and fly to their counters.
Routine BuilderSequencer::GiveRewards(std::vector<ChapterRewardData> rewards, Vector3 from) {
  const auto* chest = Assets::Load<GiftOpenEffectDisplay>("Prefabs/gifts/chest");
  const Ref gift(chest->GetNode().Copy(&GetNode()).Get<GiftOpenEffectDisplay>());
  std::vector<RewardAnimationData> shown;
  for (const auto& [type, amount] : rewards) {
    shown.push_back({.type = type, .amountText = TextHelper::CurrencyString(amount, true, "")});
  }
  gift->Initialize(from, shown);
  const std::function<void(Callback<>)> open = [gift](Callback<> done) { gift->RunStartAnimation(done); };
  // While the chest opens, the touch area has to lie above it, or taps wouldn't reach Hurry.
  _hurryCanvas->ownOrder = true;
  co_await AnimationUtilities::RunAnimationAndWaitForCompletion(open);
  _hurryCanvas->ownOrder = false;
  gift->RunEndAnimation([gift] { Destroy(&gift->GetNode()); });
  // The wait at the end needs at least one reward to complete it, which is why Celebrate skips
  // this routine for an empty list.
  const TaskSource<> landed;
  for (const auto& [type, amount] : rewards)
    Hud().RewardCurrency(type, amount, {.updateCurrencyModel = false}, [landed] { landed.Complete(); });
  // Show has credited the amounts already, so the flights leave the currency model alone and the
  // held-back part is released here.
  _reward.reset();
  co_await landed.Get();
}

void BuilderSequencer::Describe(Description<BuilderSequencer>& d) {
  using T = BuilderSequencer;
  d.Base<Component>().Fields<&T::_hurryArea, &T::_hurryCanvas>().Methods<&T::Hurry>();
}

}  // namespace Vostrel
