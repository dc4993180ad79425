/*
 * Hangs the builder's place and its progress bar into the lobby and keeps both in step with the
 * builder's model. JoinLobby adds the component to the screen, and from then on ShowState is the
 * one way in: it runs on creation, on changes of the model, after loading and when a new place
 * takes over. While the chapter's content is missing, ShowState starts Fill, which calls it again
 * at the end. OnUpdate fits the place into the gap between the lobby's widgets frame by frame. To
 * show a purchase, BuildItem comes first and FlyStars second, as one takes the dimming off and the
 * other brings it back.
 */
#include "Features/Builder/BuilderView.h"

#include "App/AppManager.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Lobby/LobbyStep.h"
#include "App/Screens/HUDManager.h"
#include "Core/Events/VSLPlayerEvents.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/UI/LayoutGroup.h"
#include "Features/Builder/BuilderManager.h"
#include "Features/Lobby/TableCarouselView.h"

namespace Vostrel {
namespace {

const Registered<BuilderView> registered;

// All in seconds, as are the lengths in the next line.
constexpr double kAskAgainAfter = 30, kLongestForTutorial = 4, kLongestForPlace = 5;
constexpr float kAppears = 0.6f, kLights = 0.35f, kStarFlies = 0.55f, kBetweenStars = 0.05f;
constexpr float kDim = 0.4f;                       // of the lobby's usual dimming, which would hide the place
constexpr float kBehindTip = 40, kBarHeight = 84;  // the items may reach behind the lobby's tip, and stand on the bar
constexpr int kStars = 7;

Routine ShowTutorial() {
  if (const auto view = BuilderView::Current()) co_await view->TryShowProgressBarFTUE();
}

// The lobby leaves empty nodes for the builder, and knows nothing else of it.
Routine JoinLobby() {
  if (const auto lobby = Hud().CurrentScreen()) lobby->GetNode().FindDescendant("view")->Add<BuilderView>();
  co_return;
}
const LobbyStep joining{LobbyStart::Widgets, &JoinLobby}, step{LobbyStart::BuilderTutorial, &ShowTutorial};

Ref<BuilderManager> Builder() { return BuilderManager::Instance(); }

}  // namespace

Ref<BuilderView> BuilderView::Current() {
  // Inactive nodes are searched too, so the view is found even while its part of the lobby is
  // switched off.
  const auto screen = Hud().CurrentScreen();
  return screen ? screen->GetNode().GetInChildren<BuilderView>(Inactive::Included) : nullptr;
}

void BuilderView::OnCreated() {
  _backgroundParent = GetNode().FindDescendant("_backgroundParent");
  _progressBarParent = GetNode().FindDescendant("_progressBarParent");
  _evening = GetNode().FindDescendant("evening")->Get<Group>();
  Builder()->Changed.AddOnce(this, &BuilderView::ShowState);
  GetService<IVSLEventsService>()->AddEventListener(this, &BuilderView::OnBalance);
  // Needs the three nodes found above, and comes after the subscriptions so that no change is
  // missed in between.
  ShowState();
}

void BuilderView::OnUpdate() {
  if (!_background) return;
  // The carousel may come later than this view, so the search is repeated each frame until it
  // succeeds. Until then the place stands straight, with aside at 0.
  if (!_tables) {
    const auto* carousel = GetNode().GetInChildren<TableCarouselView>();
    _tables = carousel ? carousel->GetNode().GetInChildren<Pager>() : nullptr;
  }
  const Rect gap = _progressBarParent->GetRect();
  // The gap is measured in the bar's parent but used in the background's, so the difference in
  // height between the two nodes is added.
  const float middle = _progressBarParent->Position().y - _backgroundParent->Position().y + gap.Center().y;
  // The pager's 0 to 1 becomes -1 to 1: the first table gives -1, the middle 0, the last 1. The
  // fit follows the dimming: at an alpha of 0.4 it is 1, at 0.2 it is 0.5, at 0 it is 0. So the
  // items grow to their full size while Light takes the dimming off, and shrink again when it
  // returns.
  _background->Frame({.aside = _tables ? std::clamp(2 * _tables->NormalizedPosition(Axis::X) - 1, -1.f, 1.f) : 0,
                      .top = middle + gap.height / 2 + kBehindTip,
                      .bottom = middle - gap.height / 2 + kBarHeight,
                      .fit = std::min(_evening->alpha / kDim, 1.f)});
}

// ---- What there is

// Loads the content, again and again until it is there. The lobby doesn't wait for it.
Routine BuilderView::Fill() {
  while (Builder()->Model() && !co_await Builder()->LoadContent()) co_await RealSeconds(kAskAgainAfter);
  // The loop also ends when the model goes away. ShowState then hides the place instead of filling
  // it.
  ShowState();
}

void BuilderView::ShowState() {
  const auto* model = Builder()->Model();
  // ShowState is called often, so the handle keeps a second load from starting while one is
  // running.
  if (model && !Builder()->Chapter() && !_filling.IsRunning()) _filling = StartRoutine(Fill());
  const bool isThere = model && Builder()->Chapter();
  _progressBarParent->SetActive(isThere);
  // The node's own active flag remembers what was shown last. The dimming is set only when that
  // changes, or else any change of the model would cut short a fade begun by Light. The fade is
  // killed first, as it would go on writing the alpha.
  if (_backgroundParent->IsActive() != isThere) {
    _backgroundParent->SetActive(isThere);
    _light.Kill();
    _evening->alpha = isThere ? kDim : 1;
  }
  if (!isThere) return;
  // The bar is made once and then kept for later chapters; only its contents change.
  if (!_progressBar) {
    auto& bar = Builder()->Definitions()->ProgressBarTemplate->Copy(_progressBarParent.Get());
    bar.SetActive(true);
    _progressBar = bar.Get<BuilderProgressBarView>();
    // TryShowProgressBarFTUE waits for this flag and then for the book to close. A click therefore
    // ends the first wait and opens the second, while a skip ends both.
    _progressBar->OnClicked.Add(this, [this] {
      _isTutorialOn = false;
      Builder()->ShowArenaBook();
    });
    _progressBar->OnSkipped.Add(this, [this] { _isTutorialOn = false; });
  }
  _progressBar->Show(*model->GetChapter());
  // Has to precede the next line, which marks the built items on whatever copy _background refers
  // to by then.
  ShowBackground();
  _background->Show(model->GetChapter()->BuiltItems);
}

void BuilderView::ShowBackground() {
  const auto wanted = Builder()->Chapter()->BackgroundViewTemplate;
  // The template tells whether the chapter's place has changed. For the same one the copy stays,
  // without a new fade.
  if (_background && _template == wanted) return;
  const Ref before = _background;
  _template = wanted;
  auto& node = wanted->Copy(_backgroundParent.Get());
  node.SetActive(true);
  _background = node.Get<ChapterBackgroundView>();
  auto* group = node.Get<Group>();
  if (!group) group = &node.Add<Group>();
  group->alpha = 0;
  // The former place stays until the new one is opaque, so the lobby's bare background doesn't
  // show through. It is captured here because _background already means the new one; for the first
  // place it is null and nothing is destroyed.
  Tween::Fade(*group, 1, kAppears).OnComplete(this, [before] {
    if (before) Destroy(&before->GetNode());
  });
}

// A new balance changes only what the player can afford, so the red dot is enough. The event may
// come before there is a bar.
void BuilderView::OnBalance(const VSLOnCurrencyChangeEvent&) {
  const auto* model = Builder()->Model();
  if (_progressBar && model) _progressBar->UpdateRedDot(model->GetChapter()->GetCurrentPurchasableItemsCount());
}

// ---- Building

void BuilderView::Light(bool isOn) {
  _light.Kill();
  // Without a place the usual dimming of 1 returns instead of 0.4, just as ShowState sets it.
  _light = Tween::Fade(*_evening, isOn ? 0 : _backgroundParent->IsActive() ? kDim : 1, kLights);
}

Routine BuilderView::BuildItem(std::string item) {
  if (!_background) co_return;
  Light(true);
  // Waits until the fade is through, so the building isn't played in the dark. The light stays on
  // afterwards, until FlyStars.
  co_await Seconds(kLights);
  co_await _background->BuildChapterItem(item);
}

Routine BuilderView::FlyStars(std::string item) {
  // Comes before the search for the item, so the dimming returns even if there is nothing to fly
  // from.
  Light(false);
  const auto* from = _background ? _background->ItemOf(item) : nullptr;
  if (!from) co_return;
  const Vector3 start(from->ToWorld()(from->GetRect().Center())), end = _progressBar->GetTrolleyPosition();
  Tween last;
  for (int i = 0; i < kStars; ++i) {
    Node& star = Assets::Load<Node>("Prefabs/builder/star")->Copy(&GetNode());
    star.SetPosition(start);
    star.SetActive(true);
    // Spreads the stars into a fan: with seven of them i - 3 runs from -3 to 3, which puts the
    // middle of the paths at -270, -180 and so on up to 270 beside the straight line.
    const float aside = 90.f * float(i - kStars / 2);
    const Vector3 middle{(start.x + end.x) / 2 + aside, (start.y + end.y) / 2 + 60, 0};
    // All flights take equally long, so the star that starts last also lands last, and waiting for
    // it is enough. It starts after 0.3 seconds and lands after about 0.85. Each star destroys
    // itself on arrival.
    last = Tween::Follow(star, Path({start, middle, end}, PathType::CatmullRom), kStarFlies)
               .Ease(Ease::InQuad)
               .OnComplete([node = Ref(&star)] { Destroy(node.Get()); });
    co_await Seconds(kBetweenStars);
  }
  co_await last;
}

Routine BuilderView::ShowNextPlace() {
  // The load is polled rather than awaited, so the wait can be given up after five seconds. If
  // there is no chapter by then, ShowState hides place and bar, and leaves the rest to Fill.
  const auto loading = Builder()->LoadContent();
  const double latest = Clock::RealTime() + kLongestForPlace;
  while (!loading.IsDone() && Clock::RealTime() < latest) co_await NextFrame();
  ShowState();
  // Long enough for the new place to fade in, and to be seen for as long again.
  co_await Seconds(2 * kAppears);
}

// ---- The tutorial

Routine BuilderView::TryShowProgressBarFTUE() {
  if (!Builder()->ShouldShowFtue() || !AppManager::Instance()->MayOffer()) co_return;  // not before the player's first hand
  // The bar appears only once the content is loaded. If that takes more than four seconds, the
  // tutorial is left out this time.
  const double latest = Clock::Time() + kLongestForTutorial;
  while (!_progressBar && Clock::Time() < latest) co_await NextFrame();
  if (!_progressBar) co_return;
  while (DialogsManager::Instance()->IsScreenCovered()) co_await NextFrame();
  // Set before the hint appears, so that a click or skip can only clear it afterwards and isn't
  // overwritten.
  _isTutorialOn = true;
  _progressBar->SetFTUEEnabled(true, Builder()->Definitions()->ProgressBarFTUEText);
  while (_isTutorialOn || DialogsManager::Instance()->IsShowing(VSLDialogsEnum::arena_book)) co_await NextFrame();
}

void BuilderView::Describe(Description<BuilderView>& d) { d.Base<Component>(); }

}  // namespace Vostrel
