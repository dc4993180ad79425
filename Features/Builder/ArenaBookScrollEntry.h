#pragma once

#include "Core/Scrolling/VSLLoopScrollRectItem.h"
#include "Engine/Render/Material.h"
#include "Engine/UI/LayoutGroup.h"
#include "Features/Builder/ChapterBackgroundView.h"
#include "Features/Builder/ItemView.h"

namespace Vostrel {

// A chapter of the book: its picture, and what can be built there now.
class ArenaBookScrollEntry : public VSLLoopScrollRectItem {
 public:
  void Show(const ChapterModel& chapter);
  const ChapterModel& Chapter() const { return _chapter; }
  // Null when the item has no card now.
  ItemView* CardOf(const std::string& item) const;

  // `chapter` is the state after the build.
  Routine PlayItemBuilt(std::string item, ChapterModel chapter);
  Routine PlayChapterCompleted(ChapterModel chapter);
  Routine PlayChapterUnlocked(ChapterModel chapter);

  void ScrollCellIndex(int index) override;
  Vector2 Size() const override { return GetNode().Size(); }
  void SetSize(Vector2 size) override { GetNode().SetSize(size); }
  static void Describe(Description<ArenaBookScrollEntry>& d);

 private:
  void ShowState();
  void ShowItems();
  void ShowScene();
  Routine ShowPicture();

  Ref<Animator> _animator;
  Ref<LayoutElement> _layout;
  Ref<Node> _arenaHeaderPlace, _body, _work, _itemsParent, _scene, _loadingBackground;
  Ref<Text> _arenaHeader, _header, _headerBadge, _progressBarText;
  Ref<Image> _background, _progressBarSlider;
  Ref<Material> _desaturatedMaterial;
  Ref<ItemView> _itemTemplate;
  float _lockedHeight = 0, _inProgressHeight = 0, _comingSoonHeight = 0, _arenaHeaderHeight = 0;

  ChapterModel _chapter;
  std::vector<Ref<ItemView>> _cards;
  RoutineHandle _picture;
  Ref<ChapterBackgroundView> _view;  // of the chapter that is being built
};

}  // namespace Vostrel
