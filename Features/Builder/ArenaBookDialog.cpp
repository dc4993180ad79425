/*
 * Shows the builder's chapters as a scrolling book and keeps it in step with the model. Initialize
 * fills the list and subscribes to the manager's changes; a tap on a card goes through OnItemClick
 * to the sequencer. While the sequencer runs, FollowModel and closing stand back, because the
 * routines for the sequence change the book themselves. They all share _chapters, the copy of what
 * is shown, which has to be brought up to date whenever an entry is.
 */
#include "Features/Builder/ArenaBookDialog.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/AppManager.h"
#include "App/Screens/HUDManager.h"
#include "App/TopBar/VSLTopBarManager.h"
#include "Core/Helpers/AnimationUtilities.h"
#include "Features/Builder/BuilderManager.h"
#include "Features/Builder/BuilderSequencer.h"

namespace Vostrel {
namespace {

const Registered<ArenaBookDialog> registered;

// kAtOnce is a scroll speed so high that the list practically jumps; the sequence scrolls visibly
// with kScrollSpeed.
constexpr float kScrollSpeed = 2500, kAtOnce = 1e6f, kPriceFlies = 0.7f, kOpens = 0.4f, kEdge = 0.01f, kAwayFromEdge = 0.1f;
const std::string kTop = "arena_book_top", kBottom = "arena_book_bottom";

}  // namespace

void ArenaBookDialog::Initialize(const Boxed& data) {
  VSLBaseDialog::Initialize(data);
  StopAllRoutines();  // the book may be opened again while it closes
  _isClosing = false;
  _ftue->SetActive(false);
  const auto topBars = VSLTopBarManager::Instance();
  if (auto* bar = topBars->TryGetOrCreateTopBarOfType(VSLTopBarType::arena_book, *_topBarHolder)) {
    bar->GetNode().SetActive(true);
  }
  _list->onValueChanged.AddOnce(this, &ArenaBookDialog::OnScroll);
  BuilderManager::Instance()->Changed.AddOnce(this, &ArenaBookDialog::FollowModel);
  ShowChapters();
  _animator->Play("Show", 0);
  if (BuilderManager::Instance()->ShouldShowFtue()) ShowTutorial();
}

void ArenaBookDialog::TakeChapters() {
  _chapters = BuilderManager::Instance()->Model()->Chapters();
  // The empty chapter added here lands at index 0 after the reversal and serves as "coming soon".
  // IndexOf relies on this and on numbers that run from 1 in order: three chapters make a size of
  // 4, so chapter 3 is at index 1 and chapter 1 at index 3.
  _chapters.emplace_back();
  std::ranges::reverse(_chapters);
  _content = BuilderManager::Instance()->Chapter();
}

void ArenaBookDialog::ShowChapters() {
  TakeChapters();
  const auto index = IndexOf(BuilderManager::Instance()->Model()->GetChapter()->Number);
  _list->totalCount = int(_chapters.size());
  // Keeps OnScroll from counting positions that the list passes while it is being filled; the flag
  // falls when the jump to the current chapter has ended.
  _isFilling = true;
  _list->RefillCells(std::max(0, index - 1));
  _list->ScrollToCell(index, kAtOnce, true, [this] { _isFilling = false; });
}

void ArenaBookDialog::FollowModel() {
  if (!GetNode().IsActiveInHierarchy() || _isClosing || _sequencer->IsRunning()) return;
  const auto builder = BuilderManager::Instance();
  if (!builder->Model()) {
    // OnCloseClick refuses to close while the tutorial is active, so the tutorial has to go first.
    _ftue->SetActive(false);
    return OnCloseClick();
  }
  const auto isSame = [](const ChapterModel& a, const ChapterModel& b) { return a.State == b.State && a.BuiltItems == b.BuiltItems; };
  const auto& chapters = builder->Model()->Chapters();
  // The model runs from the first chapter up and the book from the latest down, hence the reverse
  // iterators; the + 1 skips "coming soon". Both ends are given, so a different number of chapters
  // counts as a difference too.
  const bool isShown = std::equal(chapters.rbegin(), chapters.rend(), _chapters.begin() + 1, _chapters.end(), isSame);
  // The definitions can change while the chapters stay equal, and the scene and the icons come
  // from them, so that also calls for a refill.
  if (!isShown || _content != builder->Chapter()) ShowChapters();
}

void ArenaBookDialog::OnEntryVisibleAtIndex(ArenaBookScrollEntry& entry, int index) {
  if (index >= 0 && index < std::ssize(_chapters)) entry.Show(_chapters[index]);
}

// Each arrival at an end counts once, until the list has been well away from it.
void ArenaBookDialog::OnScroll(Vector2) {
  if (_isFilling) return;
  const float position = _list->NormalizedPosition(Axis::Y);
  if (_edge.empty()) {
    // The top counts up to 0.01 and is forgotten only beyond 0.1, so a list that wavers between
    // 0.005 and 0.05 reports it once. The bottom mirrors this with 0.99 and 0.9.
    _edge = position <= kEdge ? kTop : position >= 1 - kEdge ? kBottom : "";
    if (!_edge.empty()) Impression("builder", _edge);
  } else if (_edge == kTop ? position > kAwayFromEdge : position < 1 - kAwayFromEdge) {
    _edge.clear();
  }
}

// ---- The player

void ArenaBookDialog::OnItemClick(const ItemData& item) {
  if (!_isClosing) _sequencer->Build(item);
}

void ArenaBookDialog::OnCloseClick() {
  // The exchange stands last on purpose: _isClosing is set only when neither the sequence nor the
  // tutorial holds the book open. A second tap finds it already true and starts no second Close.
  if (_sequencer->IsRunning() || _ftue->IsActive() || std::exchange(_isClosing, true)) return;
  StartRoutine(Close());
}

Routine ArenaBookDialog::Close() {
  co_await AnimationUtilities::RunAnimationCoroutine(_animator, "Hide");
  CloseNow();
}

// Points at the first item that the player can afford.
void ArenaBookDialog::ShowTutorial() {
  const auto builder = BuilderManager::Instance();
  const auto items = builder->Model()->GetChapter()->GetNonBuiltItemsInCurrentItemGroup();
  const auto item = std::ranges::find_if(items, &ChapterModel::IsAffordable);
  // Leaves before FinishFtue, so the tutorial is not marked as finished when there was nothing to
  // point at.
  if (item == items.end() || !builder->Chapter()) return;
  const auto& icons = builder->Chapter()->ItemsIcons;
  _ftue->SetActive(true);
  _ftueText->text = Format(builder->Definitions()->ArenaBookFTUEText, item->name);
  _fakeItem->GetNode().SetActive(true);
  _fakeItem->UpdateView(*item, icons.contains(item->name) ? icons.at(item->name) : nullptr);
  _fakeItem->OnClick.AddOnce(this, &ArenaBookDialog::OnTutorialClick);
  StartRoutine(LiftTutorialItem(item->name));
  builder->FinishFtue();
}

// The tutorial's card takes the place of the list's own, once the book has opened.
Routine ArenaBookDialog::LiftTutorialItem(std::string item) {
  // Hidden for the 0.4 seconds of the opening, as the place of the list's card is read only
  // afterwards. Without such a card the lifted one appears where it already was.
  _lifted->SetActive(false);
  co_await Seconds(kOpens);
  if (const auto* card = CardOf(item)) _lifted->SetPosition(card->GetNode().Position());
  _lifted->SetActive(true);
}

void ArenaBookDialog::OnTutorialClick(const ItemData& item) {
  _ftue->SetActive(false);
  OnItemClick(item);
}

// ---- Parts of the sequence

Routine ArenaBookDialog::ScrollTo(int index) {
  const TaskSource<> isThere;
  _list->ScrollToCell(index, kScrollSpeed, true, [isThere] { isThere.Complete(); });
  co_await isThere.Get();
}

Routine ArenaBookDialog::Find(std::int32_t number, Ref<ArenaBookScrollEntry>* found) {
  // Scrolls first, so that the chapter's entry can be among the list's children when they are
  // searched.
  co_await ScrollTo(IndexOf(number));
  for (auto* entry : _list->GetNode().GetAllInChildren<ArenaBookScrollEntry>()) {
    if (entry->Chapter().Number == number) *found = entry;
  }
}

ItemView* ArenaBookDialog::CardOf(const std::string& item) const {
  const auto cards = _list->GetNode().GetAllInChildren<ItemView>();
  const auto card = std::ranges::find_if(cards, [&](const auto* each) { return each->Item().name == item; });
  return card == cards.end() ? nullptr : *card;
}

Routine ArenaBookDialog::FlyPrice(ItemData item) {
  if (item.price.type == VSLCurrency::none) co_return;
  std::optional<Vector3> place;
  if (const auto* card = CardOf(item.name)) place = card->GetNode().Position();
  const TaskSource<> landed;
  Hud().ConsumeCurrency(item.price.type, item.Cost(), {.duration = kPriceFlies, .end = place}, [landed] { landed.Complete(); });
  co_await landed.Get();
}

Routine ArenaBookDialog::Leave() { return AnimationUtilities::RunAnimationCoroutine(_animator, "Hide"); }
Routine ArenaBookDialog::Return() { return AnimationUtilities::RunAnimationCoroutine(_animator, "Show"); }

Routine ArenaBookDialog::ShowBuilt(std::string item, ChapterModel chapter) {
  Ref<ArenaBookScrollEntry> entry;
  co_await Find(chapter.Number, &entry);
  if (entry) co_await entry->PlayItemBuilt(item, chapter);
  // Stores the new state even if no entry was found. FollowModel then sees no difference from the
  // model after the sequence, and an entry that scrolls into view later gets the built item as
  // well.
  _chapters.at(IndexOf(chapter.Number)) = chapter;
}

Routine ArenaBookDialog::ShowNextChapter() {
  AppManager::Instance()->Send(VSLNetworkEnum::GET_WHEEL);  // a finished chapter may change its prizes
  const auto* model = BuilderManager::Instance()->Model();
  if (!model) co_return;
  // A copy, because the model may change during the waits below.
  const ChapterModel next = *model->GetChapter();
  // If chapter 4 is current now, chapter 3 is the one just finished. When all arenas are completed
  // there is no later chapter, so the current one is itself the finished one.
  const auto done = next.Number - (model->HasCompletedAllArenas() ? 0 : 1);
  // Has to come before Find, since IndexOf counts from the size of _chapters and the entries are
  // filled from it.
  TakeChapters();
  Ref<ArenaBookScrollEntry> entry;
  co_await Find(done, &entry);
  if (entry) co_await entry->PlayChapterCompleted(_chapters.at(IndexOf(done)));
  if (next.Number == done) {  // the last place of the book: scroll to "coming soon"
    co_await ScrollTo(0);
    co_return;
  }
  // Find leaves the reference alone when it finds nothing; without the reset, the unlocking could
  // play on the entry of the finished chapter.
  entry = nullptr;
  co_await Find(next.Number, &entry);
  if (entry) co_await entry->PlayChapterUnlocked(next);
}

void ArenaBookDialog::Describe(Description<ArenaBookDialog>& d) {
  using T = ArenaBookDialog;
  d.Base<VSLBaseDialog>()
      .Fields<&T::_topBarHolder, &T::_ftue, &T::_lifted, &T::_list, &T::_animator, &T::_sequencer, &T::_fakeItem, &T::_ftueText>();
}

}  // namespace Vostrel
