/*
 * Draws one chapter of the book and plays its changes. When the list gives the entry an index,
 * ScrollCellIndex asks the book, which answers by calling Show with the chapter; Show lays out the
 * state and starts loading the picture on the side. The routines that play a build, a completion
 * or an unlocking replace _chapter with the newer state as they go. Taps on the cards travel the
 * other way, up the node tree to the book.
 */
#include "Features/Builder/ArenaBookScrollEntry.h"

#include "Core/Base/VSLLogger.h"
#include "Core/Helpers/AnimationUtilities.h"
#include "Core/Helpers/Numbers.h"
#include "Engine/Animation/Tween.h"
#include "Features/Builder/ArenaBookDialog.h"
#include "Features/Builder/BuilderManager.h"

namespace Vostrel {
namespace {

const Registered<ArenaBookScrollEntry> registered;

constexpr float kFills = 0.5f;

}  // namespace

void ArenaBookScrollEntry::ScrollCellIndex(int index) {
  if (auto* book = GetNode().GetInParents<ArenaBookDialog>()) book->OnEntryVisibleAtIndex(*this, index);
}

void ArenaBookScrollEntry::Show(const ChapterModel& chapter) {
  _chapter = chapter;
  ShowState();
  // The animator's states have to bear the names of the ChapterState values.
  _animator->Play(EnumName(chapter.State), 1);
  // An entry can be given another chapter while a picture is still loading; without the stop, the
  // older load could put its picture on the new chapter.
  _picture.Stop();
  _background->sprite = nullptr;
  _picture = StartRoutine(ShowPicture());
}

void ArenaBookScrollEntry::ShowState() {
  using enum ChapterState;
  const bool isOpen = _chapter.State == in_progress, isLast = _chapter.IsLastOfArena;
  _arenaHeaderPlace->SetActive(isLast);
  _arenaHeader->text = _chapter.ArenaName;
  const float header = isLast ? _arenaHeaderHeight : 0;
  const float height = _chapter.State == coming_soon ? _comingSoonHeight : isOpen ? _inProgressHeight : _lockedHeight;
  _work->SetActive(isOpen);
  // The body gives up at the top exactly what the next line adds to the entry. With a locked
  // height of 300 and a header of 80, the entry takes 380 and leaves 300 below the header.
  _body->SetOffsets({0, 0}, {0, -header});
  _layout->preferredHeight = height + header;
  _header->text = _chapter.Data.name;
  _headerBadge->text = std::to_string(_chapter.Number);
  _background->material = _chapter.State == locked ? _desaturatedMaterial : nullptr;
  const auto built = std::ssize(_chapter.BuiltItems);
  const auto all = _chapter.ItemsCount();
  _progressBarText->text = Format("{0}/{1}", built, all);
  _progressBarSlider->fillAmount = VSLGeneralUtils::PartOf(built, all);
  ShowItems();
  ShowScene();
}

// The chapter in progress shows its scene with the items built so far.
void ArenaBookScrollEntry::ShowScene() {
  // The old scene goes before the early return below, so an entry reused for a locked chapter
  // keeps none. _view is then null, which PlayItemBuilt checks.
  if (_view) Destroy(&_view->GetNode());
  _view = nullptr;
  const auto content = BuilderManager::Instance()->Chapter();
  if (_chapter.State != ChapterState::in_progress || !content) return;
  auto& scene = content->BackgroundViewTemplate->Copy(_scene.Get());
  scene.SetActive(true);
  _view = scene.Get<ChapterBackgroundView>();
  _view->Show(_chapter.BuiltItems);
}

void ArenaBookScrollEntry::ShowItems() {
  std::vector<ItemData> items;
  if (_chapter.State == ChapterState::in_progress) items = _chapter.GetNonBuiltItemsInCurrentItemGroup();
  const auto content = BuilderManager::Instance()->Chapter();
  // Cards are added but not removed: with three cards and two items, the third is only hidden. The
  // click handler is therefore attached once, when the card is made.
  while (_cards.size() < items.size()) {
    auto* card = _itemTemplate->GetNode().Copy(_itemsParent.Get()).Get<ItemView>();
    card->OnClick.Add(this, [this](const ItemData& item) {
      if (auto* book = GetNode().GetInParents<ArenaBookDialog>()) book->OnItemClick(item);
    });
    _cards.emplace_back(card);
  }
  for (std::size_t i = 0; i < _cards.size(); ++i) {
    const auto& card = _cards[i];
    card->GetNode().SetActive(i < items.size());
    if (i >= items.size()) continue;
    const auto& name = items[i].name;
    const bool hasIcon = content && content->ItemsIcons.contains(name);
    // Without the chapter's definitions no icon can be expected, so only a gap in definitions that
    // are there is logged. The card is shown either way.
    if (content && !hasIcon) VSLLogger::LogError(Format("{0} icon is not set in the bundle", name));
    card->UpdateView(items[i], hasIcon ? content->ItemsIcons.at(name) : nullptr);
  }
}

Routine ArenaBookScrollEntry::ShowPicture() {
  _loadingBackground->SetActive(_chapter.State != ChapterState::coming_soon);
  if (_chapter.State == ChapterState::coming_soon) co_return;
  const auto preview = co_await BuilderManager::Instance()->LoadPreview(_chapter);
  _background->sprite = preview;
  // The loading background stays when no sprite came back.
  _loadingBackground->SetActive(!_background->sprite);
}

ItemView* ArenaBookScrollEntry::CardOf(const std::string& item) const {
  // Hidden cards still hold the item they showed last, so the name alone could match a card that
  // is out of use.
  const auto isShown = [&](const auto& card) { return card->GetNode().IsActive() && card->Item().name == item; };
  const auto found = std::ranges::find_if(_cards, isShown);
  return found == _cards.end() ? nullptr : found->Get();
}

Routine ArenaBookScrollEntry::PlayItemBuilt(std::string item, ChapterModel chapter) {
  const auto built = std::ssize(chapter.BuiltItems), all = std::ptrdiff_t(chapter.ItemsCount());
  _progressBarText->text = Format("{0}/{1}", built, all);
  // The test avoids dividing by zero for a chapter without items. With 2 of 5 built, the bar moves
  // to 0.4 in half a second.
  if (all > 0) Tween::Fill(*_progressBarSlider, float(built) / float(all), kFills).Ease(Ease::OutCubic);
  if (_view) _view->Show(chapter.BuiltItems);
  if (auto* card = CardOf(item)) co_await card->PlayItemCompletedAnimation();
  // Adds the item to the old state to learn which cards should remain after this build alone. If
  // lamp is built out of lamp, bench and tree, and the new state also offers bench and tree, the
  // cards stay untouched; if it offers other items, they are filled anew.
  _chapter.BuiltItems.push_back(item);
  const auto cardsLeft = _chapter.GetNonBuiltItemsInCurrentItemGroup();
  _chapter = std::move(chapter);
  if (!std::ranges::equal(cardsLeft, _chapter.GetNonBuiltItemsInCurrentItemGroup(), {}, &ItemData::name, &ItemData::name)) ShowItems();
}

Routine ArenaBookScrollEntry::PlayChapterCompleted(ChapterModel chapter) {
  _chapter = std::move(chapter);
  // ShowPicture reads _chapter, so the new state is stored first. Its picture is awaited before
  // ShowState closes the work area and removes the scene, so the animation starts with the picture
  // in place.
  co_await ShowPicture();
  ShowState();
  co_await PlayState(_animator, "completed", 0);
}

Routine ArenaBookScrollEntry::PlayChapterUnlocked(ChapterModel chapter) {
  _chapter = std::move(chapter);
  // Opens the work area with its scene and cards before the animation that presents them.
  ShowState();
  co_await PlayState(_animator, "in_progress", 0);
}

FIELDS_OF(VSLLoopScrollRectItem, ArenaBookScrollEntry, &T::_animator, &T::_layout, &T::_arenaHeaderPlace, &T::_body, &T::_work,
          &T::_itemsParent, &T::_scene, &T::_loadingBackground, &T::_arenaHeader, &T::_header, &T::_headerBadge, &T::_progressBarText,
          &T::_background, &T::_progressBarSlider, &T::_desaturatedMaterial, &T::_itemTemplate, &T::_lockedHeight, &T::_inProgressHeight,
          &T::_comingSoonHeight, &T::_arenaHeaderHeight)

}  // namespace Vostrel
