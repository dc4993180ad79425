#pragma once

#include "Core/Dialogs/VSLBaseDialog.h"
#include "Core/Scrolling/VSLLoopScrollRect.h"
#include "Features/Builder/ArenaBookScrollEntry.h"
#include "Features/Builder/BuilderDefinitions.h"

namespace Vostrel {

class BuilderSequencer;

// The book of all places, the latest at the top. A tap on a card of the current chapter builds that item; the
// BuilderSequencer on the same node shows what follows.
class ArenaBookDialog : public VSLBaseDialog {
 public:
  void Initialize(const Boxed& data = {}) override;
  void PerformBackAction() override { OnCloseClick(); }
  void OnCloseClick() override;
  void OnItemClick(const ItemData& item);
  void OnEntryVisibleAtIndex(ArenaBookScrollEntry& entry, int index);
  // Shows the book anew if the model differs from what it shows, and closes it when there is no model any more.
  void FollowModel();

  // ---- Parts of the sequence
  Routine FlyPrice(ItemData item);
  Routine Leave();  // lets the lobby be seen, and stays open
  Routine Return();
  Routine ShowBuilt(std::string item, ChapterModel chapter);
  Routine ShowNextChapter();

  static void Describe(Description<ArenaBookDialog>& d);

 private:
  void TakeChapters();
  void ShowChapters();
  void ShowTutorial();
  Routine LiftTutorialItem(std::string item);
  void OnTutorialClick(const ItemData& item);
  void OnScroll(Vector2);
  Routine Close();
  Routine ScrollTo(int index);
  // Scrolls to a chapter and gives its entry; `found` stays as it is when there is none.
  Routine Find(std::int32_t number, Ref<ArenaBookScrollEntry>* found);
  // Null when the item has no card in view.
  ItemView* CardOf(const std::string& item) const;
  int IndexOf(std::int32_t number) const { return int(_chapters.size()) - number; }

  Ref<Node> _topBarHolder, _ftue, _lifted;
  Ref<VSLLoopVerticalScrollRect> _list;
  Ref<Animator> _animator;
  Ref<BuilderSequencer> _sequencer;
  Ref<ItemView> _fakeItem;
  Ref<Text> _ftueText;
  std::vector<ChapterModel> _chapters;  // as shown, from the top; the first one is "coming soon"
  Ref<ChapterDefinitions> _content;     // from which the current chapter's pictures were taken
  std::string _edge;                    // the impression of the end that the list has come to, if any
  bool _isFilling = false;              // the list has no place yet
  bool _isClosing = false;
};

}  // namespace Vostrel
