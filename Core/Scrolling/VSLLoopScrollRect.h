#pragma once

#include "Core/Scrolling/VSLLoopScrollDataSource.h"
#include "Core/Scrolling/VSLLoopScrollTemplateSource.h"
#include "Engine/UI/LayoutGroup.h"
#include "Engine/UI/ScrollView.h"

namespace Vostrel {

// A list of any length that keeps only the cells in and near its view. They are the children of its content,
// whose layout places them: items itemTypeStart to itemTypeEnd - 1, in order. Positions along the list grow
// towards later items, whichever way it runs.
class VSLLoopScrollRect : public ScrollView {
 public:
  static void Describe(Description<VSLLoopScrollRect>& d);

  std::shared_ptr<VSLLoopScrollTemplateSource> templateSource;
  std::shared_ptr<VSLLoopScrollDataSource> dataSource = VslLoopScrollSendIndexSource::Instance();
  int totalCount = 0;                                       // negative: no end
  int offsetOnStart = 0;                                    // the first item shown
  bool reverseDirection = false;                            // the last items are shown first
  Callback<VSLLoopScrollRect*, Vector2> OnDragBoundOffset;  // each frame, how far it is beyond its edges

  int itemTypeStart = 0, itemTypeEnd = 0;
  float threshold = 0;  // how far beyond the view cells are kept; grows with the largest line

  bool Interactive() const { return m_interactive; }
  void SetInteractive(bool interactive) { m_interactive = interactive; }
  // A looped list has no end: it shows the same items again and again. It needs items.
  void SetLooped(bool loop, int itemsCount = 0);

  // Cells get these objects instead of an index, until there are none.
  template <class T>
  void SetObjectsToFill(std::vector<T> objects) {
    dataSource = std::make_shared<VslLoopScrollArraySource<T>>(std::move(objects));
  }
  void SetObjectsToFill(std::nullptr_t) { dataSource = VslLoopScrollSendIndexSource::Instance(); }

  // Refills the list with that item first; the variant from the end leaves that many items out.
  void RefillCells(int offset = 0);
  void RefillCellsFromEnd(int offset = 0);
  // Refills the existing cells, after the data or the count changed.
  void RefreshCells();
  void ClearCells();
  // Scrolls to a cell; `speed` is units a second. `onCompletion` comes once the cell is in place, or at once when there is
  // nothing to do.
  void ScrollToCell(int index, float speed, bool useCenter = true, Callback<> onCompletion = {});

  // How far the list is scrolled, from 0 to 1, by the average size of its cells; 0.5 without cells.
  using ScrollView::NormalizedPosition;
  using ScrollView::SetNormalizedPosition;
  float NormalizedPosition(Axis axis) override;
  void SetNormalizedPosition(float position, Axis axis) override;

  void OnCreated() override;
  void OnStart() override { RefillCells(offsetOnStart); }
  void OnBeginDrag(const PointerEvent& event) override;

 protected:
  int directionSign = 0;  // -1: down, 1: to the right

  virtual float GetSize(const Node& cell) = 0;           // with the gap after it
  virtual float GetDimension(Vector2 vector) const = 0;  // how far the list scrolls when its content moves so
  virtual Vector2 GetVector(float value) const = 0;      // the movement that scrolls so far
  bool UpdateItems(const Rect& view, const Rect& content) override;
  void OnOutOfBounds(Vector2 offset) override;
  Vector2 CalculateOffset(Vector2 movement) const override;
  float WholeSize(Axis axis) const override;

  float CellSize(const Node& cell, Axis axis);
  void CheckGrid(GridLayout::Constraint supported) const;
  int contentConstraintCount() const;
  float contentSpacing() const;

 private:
  struct Span {
    float from, to;
    float Length() const { return to - from; }
  };
  Axis MainAxis() const { return directionSign < 0 ? Axis::Y : Axis::X; }
  Span Along(const Rect& bounds) const;
  bool HasEnd() const { return totalCount >= 0; }
  int CellCount() const { return itemTypeEnd - itemTypeStart; }
  bool IsMoving() const { return IsDragging() || !(velocity == Vector2()); }
  int DataIndex(int index) const;
  float ElementSize() const;  // of an average cell, with the gap after it
  float Scrolled() const;     // the distance from the first item's start

  Node* TakeCell(int index);
  void ReturnCell(Node& cell, int index);
  void ReturnAllCells();
  float NewItemAtStart();
  float NewItemAtEnd();
  float DeleteItemAtStart();
  float DeleteItemAtEnd();
  // Whether another line may follow one of that size.
  bool GoesOn(float size) const { return size > 0 || (size == 0 && HasEnd()); }
  float FillView(float (VSLLoopScrollRect::*add)());
  void StartAt(int index);
  void PutContentAt(float scrolled);
  void MakeRoom(float size, bool atStart);

  Routine ScrollToCellCoroutine(int index, float speed, bool useCenter, Callback<> onCompletion);
  bool StepTo(int index, float most, bool useCenter, float& step);

  bool m_interactive = true;
  bool f_looped = false;
  int m_loopMax = 0;
  float m_offsetEpsilon = 0.1f;
  mutable int m_ContentConstraintCount = 0;  // cells a line; 0 until it is known
  Ref<GridLayout> m_GridLayout;
};

class VSLLoopVerticalScrollRect : public VSLLoopScrollRect {
 public:
  static void Describe(Description<VSLLoopVerticalScrollRect>& d);
  void OnCreated() override;

 protected:
  float GetSize(const Node& cell) override { return CellSize(cell, Axis::Y); }
  float GetDimension(Vector2 vector) const override { return vector.y; }
  Vector2 GetVector(float value) const override { return {0, value}; }
};

class VSLLoopHorizontalScrollRect : public VSLLoopScrollRect {
 public:
  static void Describe(Description<VSLLoopHorizontalScrollRect>& d);
  void OnCreated() override;

 protected:
  float GetSize(const Node& cell) override { return CellSize(cell, Axis::X); }
  float GetDimension(Vector2 vector) const override { return -vector.x; }
  Vector2 GetVector(float value) const override { return {-value, 0}; }
};

}  // namespace Vostrel
