/*
 * Shows a list of any length with a few cells that are taken and returned as the view moves. Child
 * i of the content shows item itemTypeStart + i, so children and counters have to change together.
 * UpdateItems compares the view with the cells and adds or removes lines at both ends; the refill
 * methods start again from an empty range. Positions in the whole list are estimates from the
 * average size of the present cells. Subclasses set directionSign in OnCreated, before the axis is
 * used.
 */
#include "Core/Scrolling/VSLLoopScrollRect.h"

#include <cmath>

#include "Core/Base/DRKException.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Scrolling/VSLLoopScrollRectItem.h"

namespace Vostrel {
namespace {

const Registered<VSLLoopVerticalScrollRect, VSLLoopHorizontalScrollRect> registered;

constexpr float kNothing = -1;  // no line was added or removed

float Along(Vector2 v, Axis axis) { return axis == Axis::X ? v.x : v.y; }

}  // namespace

void VSLLoopVerticalScrollRect::Describe(Description<VSLLoopVerticalScrollRect>& d) { d.Base<VSLLoopScrollRect>(); }

void VSLLoopHorizontalScrollRect::Describe(Description<VSLLoopHorizontalScrollRect>& d) { d.Base<VSLLoopScrollRect>(); }

void VSLLoopScrollRect::Describe(Description<VSLLoopScrollRect>& d) {
  d.Base<ScrollView>()
      .Fields<&VSLLoopScrollRect::m_interactive, &VSLLoopScrollRect::templateSource, &VSLLoopScrollRect::totalCount,
              &VSLLoopScrollRect::f_looped, &VSLLoopScrollRect::m_loopMax, &VSLLoopScrollRect::offsetOnStart, &VSLLoopScrollRect::threshold,
              &VSLLoopScrollRect::reverseDirection>();
}

// A loop without items is refused and changes nothing. The negative totalCount takes away the end,
// and DataIndex wraps by m_loopMax. Turning the loop off leaves totalCount alone, so the caller
// has to set a count.
void VSLLoopScrollRect::SetLooped(bool loop, int itemsCount) {
  if (loop && itemsCount <= 0) return;
  if (loop) totalCount = -1;
  m_loopMax = itemsCount;
  f_looped = loop;
}

void VSLLoopScrollRect::OnCreated() {
  if (content) m_GridLayout = content->Get<GridLayout>();
}

void VSLLoopVerticalScrollRect::OnCreated() {
  VSLLoopScrollRect::OnCreated();
  directionSign = -1;
  CheckGrid(GridLayout::Constraint::FixedColumnCount);
}

void VSLLoopHorizontalScrollRect::OnCreated() {
  VSLLoopScrollRect::OnCreated();
  directionSign = 1;
  CheckGrid(GridLayout::Constraint::FixedRowCount);
}

// The grid's constraintCount serves as the number of cells a line, which holds only if it counts
// across the scroll direction. A mismatch is logged and the list goes on.
void VSLLoopScrollRect::CheckGrid(GridLayout::Constraint supported) const {
  if (!m_GridLayout || m_GridLayout->constraint == supported) return;
  VSLLogger::LogException(DRKException("The grid of " + Name() + " has a constraint that is not supported"));
}

// Read once and kept, so later changes to the grid's count go unnoticed. It is at least 1, because
// callers take remainders by it.
int VSLLoopScrollRect::contentConstraintCount() const {
  if (m_ContentConstraintCount > 0) return m_ContentConstraintCount;
  m_ContentConstraintCount = m_GridLayout ? std::max(1, m_GridLayout->constraintCount) : 1;
  if (m_GridLayout && m_GridLayout->constraint == GridLayout::Constraint::Flexible) {
    VSLLogger::LogWarning("[VSLLoopScrollRect] Flexible constraint is not supported yet");
  }
  return m_ContentConstraintCount;
}

float VSLLoopScrollRect::contentSpacing() const {
  if (m_GridLayout) return std::abs(Vostrel::Along(m_GridLayout->spacing, MainAxis()));
  const auto* box = content->Get<BoxLayout>();
  return box ? box->spacing : 0;
}

// Includes the gap, so that line sizes add up to distances. Without an item component the
// preferred size counts, and the present size only if that is not positive.
float VSLLoopScrollRect::CellSize(const Node& cell, Axis axis) {
  // A grid gives its cells their size.
  if (m_GridLayout) return Vostrel::Along(m_GridLayout->cellSize, axis) + contentSpacing();
  const auto* item = cell.Get<VSLLoopScrollRectItem>();
  float size = item ? Vostrel::Along(item->Size(), axis) : WishOf(cell, axis).preferred;
  if (!item && size <= 0) size = Vostrel::Along(cell.Size(), axis);
  return size + contentSpacing();
}

// ---- Cells

int VSLLoopScrollRect::DataIndex(int index) const {
  if (!f_looped || m_loopMax <= 0) return index;
  // The second remainder handles negative indices: with 5 items, -1 becomes -1 + 5 = 4, and 7
  // becomes 2.
  return (index % m_loopMax + m_loopMax) % m_loopMax;
}

Node* VSLLoopScrollRect::TakeCell(int index) {
  Node* cell = templateSource->GetObject();
  if (!cell) return nullptr;
  cell->SetParent(content.Get(), Keep::LocalPlacement);
  cell->SetActive(true);
  Guarded([&] { dataSource->ProvideData(*cell, DataIndex(index)); });
  return cell;
}

void VSLLoopScrollRect::ReturnCell(Node& cell, int index) {
  // This has to take the cell out of the content, or ReturnAllCells would never end.
  templateSource->ReturnObject(cell);
  Guarded([&] { dataSource->Clear(cell, DataIndex(index)); });
}

void VSLLoopScrollRect::ReturnAllCells() {
  while (content->ChildCount() > 0) {
    const auto last = content->ChildCount() - 1;
    ReturnCell(content->Child(last), itemTypeStart + static_cast<int>(last));
  }
}

// Shifts the content, so that the visible cells stay in place when a line is added or removed before them.
void VSLLoopScrollRect::MakeRoom(float size, bool atStart) {
  // Relies on the content growing from its start, or from its end with reverseDirection, so only
  // changes at the opposite side of that growth move the visible cells. In a normal list, a line
  // of 100 added at the start shifts by 100, and its removal by -100.
  if (atStart == reverseDirection) return;
  ShiftContent(GetVector(atStart ? size : -size));
}

float VSLLoopScrollRect::NewItemAtEnd() {
  if (HasEnd() && itemTypeEnd >= totalCount) return kNothing;
  const int perLine = contentConstraintCount();
  float size = kNothing;
  // Completes an unfinished last line first: with 7 cells and 3 a line, i starts at 1 and two
  // cells are added.
  for (int i = CellCount() % perLine; i < perLine && !(HasEnd() && itemTypeEnd >= totalCount); ++i) {
    const Node* cell = TakeCell(itemTypeEnd);
    if (!cell) break;
    ++itemTypeEnd;
    size = std::max(size, GetSize(*cell));
  }
  if (size < 0) return kNothing;
  // A new line may reach almost its whole size beyond the view; 1.5 lines of threshold keep it
  // from being removed again at once.
  threshold = std::max(threshold, size * 1.5f);
  MakeRoom(size, false);
  return size;
}

float VSLLoopScrollRect::NewItemAtStart() {
  const int perLine = contentConstraintCount();
  // Only whole lines go before the first: with 3 a line and itemTypeStart at 2, nothing is added.
  if (HasEnd() && itemTypeStart - perLine < 0) return kNothing;
  float size = kNothing;
  for (int i = 0; i < perLine; ++i) {
    Node* cell = TakeCell(itemTypeStart - 1);
    if (!cell) break;
    --itemTypeStart;
    cell->SetAsFirstSibling();
    size = std::max(size, GetSize(*cell));
  }
  if (size < 0) return kNothing;
  threshold = std::max(threshold, size * 1.5f);
  MakeRoom(size, true);
  return size;
}

float VSLLoopScrollRect::DeleteItemAtEnd() {
  const int perLine = contentConstraintCount();
  // While a list with an end moves, its last cells stay as long as its first line is present.
  // DeleteItemAtStart does the same near the end.
  if (CellCount() == 0 || (HasEnd() && IsMoving() && itemTypeStart < perLine)) return kNothing;
  float size = 0;
  for (int i = 0; i < perLine && CellCount() > 0; ++i) {
    Node& cell = content->Child(content->ChildCount() - 1);
    size = std::max(size, GetSize(cell));
    ReturnCell(cell, --itemTypeEnd);
    // An unfinished last line counts as a line: with 3 a line and itemTypeEnd at 8, only items 7
    // and 6 go.
    if (itemTypeEnd % perLine == 0) break;
  }
  MakeRoom(-size, false);
  return size;
}

float VSLLoopScrollRect::DeleteItemAtStart() {
  if (CellCount() == 0 || (HasEnd() && IsMoving() && itemTypeEnd >= totalCount - 1)) return kNothing;
  float size = 0;
  for (int i = 0; i < contentConstraintCount() && CellCount() > 0; ++i) {
    Node& cell = content->Child(0);
    size = std::max(size, GetSize(cell));
    ReturnCell(cell, itemTypeStart++);
  }
  MakeRoom(-size, true);
  return size;
}

// ---- Recycling

VSLLoopScrollRect::Span VSLLoopScrollRect::Along(const Rect& bounds) const {
  // Vertical positions are negated to grow downwards: a rect from y -500 up to 0 becomes 0 to 500.
  return directionSign < 0 ? Span{-bounds.Top(), -bounds.y} : Span{bounds.x, bounds.Right()};
}

bool VSLLoopScrollRect::UpdateItems(const Rect& viewBounds, const Rect& contentBounds) {
  if (!templateSource) return false;
  const Span view = Along(viewBounds), cells = Along(contentBounds);
  bool changed = false;
  // Adds or removes lines until their sizes cover the distance. Returns what is left of it.
  const auto repeat = [&](float distance, float (VSLLoopScrollRect::*change)()) {
    while (distance > 0) {
      const float size = (this->*change)();
      if (size < 0) break;
      changed = true;
      distance -= size;
      // Lines without size would never cover the distance in an endless list; a list with an end
      // runs out of items instead.
      if (!GoesOn(size)) break;
    }
    return std::max(0.f, distance);
  };
  // Where no further lines follow, the content will move by the room that is left, which takes lines before it.
  float first = view.from;
  // With 300 to fill and only two lines of 100 left, 100 remains, so first moves 100 ahead of the
  // view and earlier lines cover it.
  if (view.to > cells.to) first -= repeat(view.to - cells.to, &VSLLoopScrollRect::NewItemAtEnd);
  else repeat(cells.to - threshold - view.to, &VSLLoopScrollRect::DeleteItemAtEnd);
  // Removal waits for the threshold: at 150, with cells reaching 260 before the view, the distance
  // is 110, so two lines of 100 go and 60 remains.
  if (first < cells.from) repeat(cells.from - first, &VSLLoopScrollRect::NewItemAtStart);
  else repeat(first - threshold - cells.from, &VSLLoopScrollRect::DeleteItemAtStart);
  return changed;
}

Vector2 VSLLoopScrollRect::CalculateOffset(Vector2 movement) const {
  Vector2 offset = ScrollView::CalculateOffset(movement);
  const float beyond = GetDimension(offset);
  // The content has an edge only where no further items follow its last cell.
  const bool isEdge = HasEnd() && (beyond > 0 ? itemTypeStart < contentConstraintCount() : itemTypeEnd >= totalCount);
  // More lines can still fill the gap in the scroll direction, so only the other axis keeps its
  // correction.
  if (!isEdge) (MainAxis() == Axis::X ? offset.x : offset.y) = 0;
  return offset;
}

void VSLLoopScrollRect::OnOutOfBounds(Vector2 offset) {
  if (std::max(std::abs(offset.x), std::abs(offset.y)) > m_offsetEpsilon) OnDragBoundOffset.SafeInvoke(this, offset);
}

// ---- Filling

float VSLLoopScrollRect::FillView(float (VSLLoopScrollRect::*add)()) {
  // Horizontal sizes come out negative here, hence the absolute value. In a view of 500, five
  // lines of 120 return 100, while a list of only three returns -140.
  const float room = std::abs(GetDimension(View().Size()));
  float filled = 0;
  while (filled < room) {
    const float size = (this->*add)();
    if (!GoesOn(size)) break;
    filled += size;
  }
  return filled - room;
}

void VSLLoopScrollRect::PutContentAt(float scrolled) {
  const Vector2 now = content->AnchoredPosition();
  // Sets an absolute position, since adding lines may have shifted the content while it was
  // filled.
  ShiftContent(GetVector(scrolled - GetDimension(now)));
  Layouts::Refresh(*content);
  UpdateBounds();
}

// Makes the range empty, so the old cells must be returned first. An index equal to totalCount is
// allowed, for filling backwards from the end.
void VSLLoopScrollRect::StartAt(int index) { itemTypeStart = itemTypeEnd = HasEnd() ? std::clamp(index, 0, totalCount) : index; }

void VSLLoopScrollRect::RefillCells(int offset) {
  if (!templateSource || !content) return;
  StopMovement();
  ReturnAllCells();
  // A reversed list is filled backwards: with 20 items and offset 3 it starts at 17 and adds 16,
  // 15 and so on.
  StartAt(reverseDirection ? totalCount - offset : offset);
  if (HasEnd() && itemTypeStart % contentConstraintCount() != 0) {
    VSLLogger::LogWarning("Grid will become strange since we can't fill items in the first line");
  }
  // With 10 items of 100, offset 8 and a view of 500, hidden is -300, so the refill from the end
  // shows items 5 to 9. Filling backwards takes whole lines, which is why totalCount must divide
  // evenly.
  const float hidden = FillView(reverseDirection ? &VSLLoopScrollRect::NewItemAtStart : &VSLLoopScrollRect::NewItemAtEnd);
  // Too few items follow: the list shows its end, without a gap below it.
  if (HasEnd() && offset > 0 && hidden < 0 && totalCount % contentConstraintCount() == 0) return RefillCellsFromEnd();
  PutContentAt(0);
}

void VSLLoopScrollRect::RefillCellsFromEnd(int offset) {
  if (!templateSource || !content) return;
  StopMovement();
  ReturnAllCells();
  StartAt(reverseDirection ? offset : totalCount - offset);
  if (HasEnd() && itemTypeStart % contentConstraintCount() != 0) {
    VSLLogger::LogWarning("Grid will become strange since we can't fill items in the last line");
  }
  const float hidden = FillView(reverseDirection ? &VSLLoopScrollRect::NewItemAtEnd : &VSLLoopScrollRect::NewItemAtStart);
  // Scrolls by the excess, so that the last line meets the view's edge: 600 filled in a view of
  // 500 gives 100. A list that is too short stays at 0.
  PutContentAt(std::max(0.f, hidden) * (reverseDirection ? -1.f : 1.f));
}

void VSLLoopScrollRect::RefreshCells() {
  if (!templateSource || !content || !IsActiveAndEnabled()) return;
  // The list has become shorter than the first shown index: show its end.
  if (HasEnd() && itemTypeStart >= totalCount && totalCount > 0) return RefillCellsFromEnd();
  // The end is counted anew. A returned cell leaves the content, so i stays where it is for the
  // next one. Missing lines are left to UpdateItems.
  itemTypeEnd = itemTypeStart;
  for (std::size_t i = 0; i < content->ChildCount();) {
    Node& cell = content->Child(i);
    if (HasEnd() && itemTypeEnd >= totalCount) {
      ReturnCell(cell, itemTypeStart + static_cast<int>(i));
      continue;
    }
    Guarded([&] { dataSource->ProvideData(cell, DataIndex(itemTypeEnd)); });
    ++itemTypeEnd;
    ++i;
  }
}

void VSLLoopScrollRect::ClearCells() {
  // Comes before the resets, because clearing a cell needs its old index and data source.
  if (templateSource && content) ReturnAllCells();
  itemTypeStart = itemTypeEnd = totalCount = 0;
  SetObjectsToFill(nullptr);
}

// ---- Position

float VSLLoopScrollRect::WholeSize(Axis axis) const {
  if (axis != MainAxis() || totalCount <= 0 || CellCount() <= 0) return ScrollView::WholeSize(axis);
  return ElementSize() * static_cast<float>(totalCount) - contentSpacing();
}

float VSLLoopScrollRect::ElementSize() const {
  // Cells have one gap fewer than their number, so one is added: 4 cells of 90 with gaps of 10
  // take 390, and 400 / 4 = 100. For 50 items WholeSize then gives 5000 - 10 = 4990. In a grid
  // this is one cell's share of its line. It needs at least one cell.
  return (Vostrel::Along(content->Size(), MainAxis()) + contentSpacing()) / static_cast<float>(CellCount());
}

float VSLLoopScrollRect::Scrolled() const {
  // Items before the first cell count at average size: with itemTypeStart at 10 and cells of 100
  // that begin 250 before the view, the result is 1250.
  return Along(View().GetRect()).from - Along(BoundsInView(*content)).from + ElementSize() * static_cast<float>(itemTypeStart);
}

float VSLLoopScrollRect::NormalizedPosition(Axis axis) {
  if (axis != MainAxis()) return ScrollView::NormalizedPosition(axis);
  UpdateBounds();
  if (totalCount <= 0 || CellCount() <= 0) return 0.5f;
  const float hidden = WholeSize(axis) - Along(_viewBounds).Length(), scrolled = Scrolled();
  // If everything fits the view there is nothing to divide by, so the result is 0 or 1.
  return hidden > 0 ? scrolled / hidden : scrolled > 0 ? 1 : 0;
}

void VSLLoopScrollRect::SetNormalizedPosition(float position, Axis axis) {
  if (axis != MainAxis()) return ScrollView::SetNormalizedPosition(position, axis);
  if (totalCount <= 0 || CellCount() <= 0) return;
  StopMovement();
  Layouts::Refresh(*content);
  UpdateBounds();
  const float room = Along(_viewBounds).Length(), hidden = std::max(0.f, WholeSize(axis) - room);
  const float target = position * hidden;
  // A far target is jumped to, without making the cells on the way.
  if (!reverseDirection && std::abs(target - Scrolled()) > 2 * room) {
    const int perLine = contentConstraintCount();
    // Near the end the list is filled backwards, so that the view is full. Elsewhere the index is
    // rounded down to a line's start: with 3 a line, 31 becomes 30.
    if (target > hidden - room && totalCount % perLine == 0) RefillCellsFromEnd();
    else RefillCells(static_cast<int>(target / ElementSize()) / perLine * perLine);
  }
  // Scrolled is measured again, because a jump brings other cells and so another average.
  SetContentAnchoredPosition(content->AnchoredPosition() + GetVector(target - Scrolled()));
  SetContentAnchoredPosition(content->AnchoredPosition() + CalculateOffset({}));
}

void VSLLoopScrollRect::OnBeginDrag(const PointerEvent& event) {
  if (m_interactive) ScrollView::OnBeginDrag(event);
}

// ---- Scrolling to a cell

void VSLLoopScrollRect::ScrollToCell(int index, float speed, bool useCenter, Callback<> onCompletion) {
  // Without an end every index is accepted: in a loop of 5 items, 7 is item 2 of the next round.
  if (HasEnd() && (index < 0 || index >= totalCount)) {
    VSLLogger::Log(Format("invalid index {0}", index));
    return onCompletion();
  }
  if (speed <= 0) {
    VSLLogger::Log(Format("invalid speed {0}", speed));
    return onCompletion();
  }
  StopAllRoutines();
  if (!GetNode().IsActiveInHierarchy()) {
    return VSLLogger::LogWarning("scroller: " + Name() + " 'ScrollToCellCoroutine' to cell request but game object is inactive ");
  }
  StartRoutine(ScrollToCellCoroutine(index, speed, useCenter, std::move(onCompletion)));
}

// Scrolls one frame's step towards the cell. True once the cell is in place.
bool VSLLoopScrollRect::StepTo(int index, float most, bool useCenter, float& step) {
  // A cell outside the present range has no bounds to measure, so the list takes a full step
  // towards it.
  step = index < itemTypeStart ? -most : most;
  if (index < itemTypeStart || index >= itemTypeEnd) return false;

  UpdateBounds();
  Rect view = _viewBounds;
  if (!useCenter) {
    view.x = View().AnchoredPosition().x - view.width / 2;
    view.y = View().AnchoredPosition().y - view.height / 2;
  }
  const auto cellSpan = [this](int item) { return Along(BoundsInView(content->Child(static_cast<std::size_t>(item - itemTypeStart)))); };
  const Span seen = Along(view), cell = cellSpan(index);
  const float distance = reverseDirection ? cell.to - seen.to : cell.from - seen.from;
  step = 0;
  // Nothing is left to come into view beyond the last item.
  const bool atEnd = !reverseDirection && distance > 0 && itemTypeEnd == totalCount && cellSpan(itemTypeEnd - 1).to <= seen.to;
  const bool atStart = reverseDirection && distance < 0 && itemTypeStart == 0 && cellSpan(0).from >= seen.from;
  if (HasEnd() && (atEnd || atStart)) return true;
  // The last step is only the rest: at 30 a frame, a distance of 75 takes steps of 30, 30 and 15.
  step = std::clamp(distance, -most, most);
  return std::abs(distance) <= most;
}

Routine VSLLoopScrollRect::ScrollToCellCoroutine(int index, float speed, bool useCenter, Callback<> onCompletion) {
  for (bool arrived = false; !arrived;) {
    co_await NextFrame();
    // A drag pauses the scroll without ending it.
    if (IsDragging()) continue;
    float step = 0;
    arrived = StepTo(index, Clock::RealDelta() * speed, useCenter, step);
    if (step == 0) continue;
    ShiftContent(GetVector(step));
    UpdateBounds(true);
  }
  StopMovement();
  UpdatePrevData();
  co_await EndOfFrame();
  onCompletion();
}

}  // namespace Vostrel
