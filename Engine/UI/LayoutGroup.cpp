/*
 * Measures and places the children of rows, columns and grids, and sizes nodes by their content or
 * a fixed proportion. In a group, Wants collects and measures the children; Arrange then places
 * them and records what it relied on, for HasChanged to compare later. Widths must be arranged
 * before heights: the width pass starts the records that the height pass completes, and a flexible
 * grid derives its rows from the width already set.
 */
#include "Engine/UI/LayoutGroup.h"

#include <algorithm>
#include <cmath>

namespace Engine {
namespace {

const Registered<LayoutElement, RowLayout, ColumnLayout, GridLayout, ContentFitter, AspectFitter> registered;

float Along(Vector2 v, Axis axis) { return axis == Axis::X ? v.x : v.y; }
Vector2 With(Vector2 v, Axis axis, float value) { return axis == Axis::X ? Vector2{value, v.y} : Vector2{v.x, value}; }

}  // namespace

void RowLayout::Describe(Description<RowLayout>& d) { d.Base<BoxLayout>(); }

void ColumnLayout::Describe(Description<ColumnLayout>& d) { d.Base<BoxLayout>(); }

// ---- LayoutElement

Wanted LayoutElement::Wants(Axis axis) {
  return axis == Axis::X ? Wanted{minWidth, preferredWidth, flexibleWidth} : Wanted{minHeight, preferredHeight, flexibleHeight};
}

void LayoutElement::Describe(Description<LayoutElement>& d) {
  d.Base<Component>()
      .Fields<&LayoutElement::ignoresLayout, &LayoutElement::minWidth, &LayoutElement::minHeight, &LayoutElement::preferredWidth,
              &LayoutElement::preferredHeight, &LayoutElement::flexibleWidth, &LayoutElement::flexibleHeight, &LayoutElement::priority>();
}

// ---- LayoutGroup

void LayoutGroup::Describe(Description<LayoutGroup>& d) {
  d.Base<LayoutController>().Fields<&LayoutGroup::padding, &LayoutGroup::childAlignment>();
}

void LayoutGroup::Collect() {
  _children.clear();
  _ignoring.clear();
  for (const auto& child : GetNode().Children()) {
    if (!child->IsActive() || child->IsRetired()) continue;
    const auto* element = child->Get<LayoutElement>();
    // A disabled element cannot take its node out of the layout. Ignoring nodes are kept, so that
    // HasChanged sees the flag turned off again.
    const bool ignores = element && element->IsEnabled() && element->ignoresLayout;
    (ignores ? _ignoring : _children).push_back(child.get());
  }
}

Wanted LayoutGroup::Wants(Axis axis) {
  const auto index = static_cast<std::size_t>(axis);
  // Within a pass the first call measures, and later ones, from a parent's layout or the group's
  // own Arrange, get the stored result. Outside a pass it measures afresh.
  if (Layouts::_pass && _measuredIn[index] == Layouts::_pass) return _measured[index];
  Collect();
  _measured[index] = Measure(axis);
  _measuredIn[index] = Layouts::_pass;
  return _measured[index];
}

void LayoutGroup::Arrange(Axis axis) {
  // Called for its effect: it makes the child list and the measurement current before Place runs.
  Wants(axis);
  if (axis == Axis::X) {
    _seen.clear();
    for (const Node* child : _children) _seen.push_back({child->Size(), child->Scale(), {}});
  } else {
    // Heights are noted only now, as they may have changed since the width pass.
    for (std::size_t i = 0; i < _seen.size() && i < _children.size(); ++i) _seen[i].size.y = _children[i]->Size().y;
  }
  Place(axis);
  if (axis == Axis::X) return;
  // Wishes are taken after placing, because a height wish can depend on the width, as with text
  // that wraps.
  for (std::size_t i = 0; i < _seen.size() && i < _children.size(); ++i) _seen[i].wishes.Take(*_children[i]);
  _seenIgnoring.resize(_ignoring.size());
  for (std::size_t i = 0; i < _ignoring.size(); ++i) _seenIgnoring[i].Take(*_ignoring[i]);
  _settings = CurrentSettings();
  _padding = padding;
  _alignment = childAlignment;
}

bool LayoutGroup::HasChanged() {
  if (_settings != CurrentSettings() || _padding != padding || _alignment != childAlignment) return true;
  // Only the count is compared: a change of children marks the group for a rebuild.
  if (_seen.size() != _children.size()) return true;
  for (std::size_t i = 0; i < _seen.size(); ++i) {
    const Node& child = *_children[i];
    for (const auto axis : {Axis::X, Axis::Y}) {
      // A size that the group sets itself does not count; one that the child keeps affects where
      // things go.
      if (!ControlsSize(axis) && Along(child.Size(), axis) != Along(_seen[i].size, axis)) return true;
    }
    if (MindsScale() && !(child.Scale() == _seen[i].scale)) return true;
    if (_seen[i].wishes.HaveChanged()) return true;
  }
  return std::ranges::any_of(_seenIgnoring, &SeenWishes::HaveChanged);
}

float LayoutGroup::PaddingAlong(Axis axis) const { return axis == Axis::X ? padding.left + padding.right : padding.top + padding.bottom; }

float LayoutGroup::AlignmentAlong(Axis axis) const {
  // Relies on the order of Alignment, three to a row: MiddleRight is 5, so 5 % 3 = 2 gives 1
  // across and 5 / 3 = 1 gives 0.5 down.
  const int place = static_cast<int>(childAlignment);
  return 0.5f * static_cast<float>(axis == Axis::X ? place % 3 : place / 3);
}

float LayoutGroup::StartOffset(Axis axis, float contentSize) const {
  // In a width of 200 with 10 of padding on both sides, content of 100 leaves 80, and centred it
  // begins at 10 + 40 = 50. Oversized content makes the surplus negative.
  const float surplus = Along(GetNode().Size(), axis) - PaddingAlong(axis) - contentSize;
  return LeadingPadding(axis) + surplus * AlignmentAlong(axis);
}

void LayoutGroup::SetChildAlong(Node& child, Axis axis, float position, float size, float scale) {
  if (size < 0) size = Along(child.Size(), axis);
  // Both anchors go to one edge, left or top, so that the size delta is the size itself and the
  // parent's size has no part in it.
  const float edge = axis == Axis::X ? 0.f : 1.f;
  if (Along(child.AnchorMin(), axis) != edge || Along(child.AnchorMax(), axis) != edge) {
    child.SetAnchors(With(child.AnchorMin(), axis, edge), With(child.AnchorMax(), axis, edge));
  }
  child.SetSizeDelta(With(child.SizeDelta(), axis, size));
  // The anchored position is that of the pivot, with y growing upwards. At a distance of 10 and a
  // middle pivot, a width of 100 gives x = 60, a height of 40 gives y = -30.
  const float pivot = Along(child.Pivot(), axis);
  const float at = axis == Axis::X ? position + size * pivot * scale : -position - size * (1 - pivot) * scale;
  child.SetAnchoredPosition(With(child.AnchoredPosition(), axis, at));
}

// ---- BoxLayout

void BoxLayout::Describe(Description<BoxLayout>& d) {
  d.Base<LayoutGroup>()
      .Fields<&BoxLayout::spacing, &BoxLayout::childForceExpandWidth, &BoxLayout::childForceExpandHeight, &BoxLayout::childControlWidth,
              &BoxLayout::childControlHeight, &BoxLayout::childScaleWidth, &BoxLayout::childScaleHeight, &BoxLayout::reverseArrangement>();
}

// Entries beyond these eight are zero and so compare equal. A field left out here could change
// without HasChanged noticing.
LayoutGroup::Settings BoxLayout::CurrentSettings() const {
  return {spacing,
          float(childForceExpandWidth),
          float(childForceExpandHeight),
          float(childControlWidth),
          float(childControlHeight),
          float(childScaleWidth),
          float(childScaleHeight),
          float(reverseArrangement)};
}

float BoxLayout::ScaleOf(const Node& child, Axis axis) const {
  if (axis == Axis::X) return childScaleWidth ? child.Scale().x : 1;
  return childScaleHeight ? child.Scale().y : 1;
}

Wanted BoxLayout::GetChildSizes(const Node& child, Axis axis, bool controlSize, bool childForceExpand) {
  const float size = Along(child.Size(), axis);
  // A child that keeps its size wants just that, as minimum and preferred alike, so it is never
  // asked to shrink.
  Wanted wish = controlSize ? WishOf(child, axis) : Wanted{size, size, 0};
  if (childForceExpand) wish.flexible = std::max(wish.flexible, 1.f);
  return wish;
}

Wanted BoxLayout::CalcAlongAxis(Axis axis, bool isVertical) {
  const float around = PaddingAlong(axis);
  const bool isMain = isVertical == (axis == Axis::Y);
  // Along the line the wishes add up; across it the largest counts, padding included. Three
  // children of 50 with spacing 10 and padding 20 in all give 20 + 3 * 60 - 10 = 190.
  Wanted total{around, around, 0};
  for (const Node* child : Children()) {
    const auto wish = GetChildSizes(*child, axis, ControlsSize(axis), Expands(axis));
    const float scale = ScaleOf(*child, axis);
    if (isMain) {
      total.min += wish.min * scale + spacing;
      total.preferred += wish.preferred * scale + spacing;
      total.flexible += wish.flexible * scale;
    } else {
      total.min = std::max(total.min, wish.min * scale + around);
      total.preferred = std::max(total.preferred, wish.preferred * scale + around);
      total.flexible = std::max(total.flexible, wish.flexible * scale);
    }
  }
  if (isMain && !Children().empty()) {
    total.min -= spacing;
    total.preferred -= spacing;
  }
  total.preferred = std::max(total.preferred, total.min);
  return total;
}

void BoxLayout::SetChildrenAlongAxis(Axis axis, bool isVertical) {
  const float size = Along(GetNode().Size(), axis);
  const bool controls = ControlsSize(axis);
  // A child smaller than the space given to it is placed in that space by the alignment.
  const auto place = [&](Node& child, float at, float given, float scale) {
    if (controls) return SetChildAlong(child, axis, at, given, scale);
    SetChildAlong(child, axis, at + (given - Along(child.Size(), axis)) * AlignmentAlong(axis), -1, scale);
  };

  if (isVertical != (axis == Axis::Y)) {
    const float inner = size - PaddingAlong(axis);
    for (Node* child : Children()) {
      const auto wish = GetChildSizes(*child, axis, controls, Expands(axis));
      const float scale = ScaleOf(*child, axis);
      // A flexible child fills the inner space, others take their preferred size as far as it
      // fits. The minimum wins over both: with 180 inside, a minimum of 200 gives 200.
      const float given = std::max(wish.min, std::min(inner, wish.flexible > 0 ? size : wish.preferred));
      place(*child, StartOffset(axis, given * scale), given, scale);
    }
    return;
  }

  const Wanted total = Wants(axis);
  float at = LeadingPadding(axis), share = 0;
  // Surplus goes by flexible weight: 100 left over for weights 1 and 3 makes a share of 25, so
  // they gain 25 and 75. Without weights the whole line is shifted by the alignment.
  if (const float surplus = size - total.preferred; surplus > 0) {
    if (total.flexible > 0) share = surplus / total.flexible;
    else at = StartOffset(axis, total.preferred - PaddingAlong(axis));
  }
  // Below the preferred total the children shrink together: 150 between a minimum of 100 and a
  // preferred 200 puts each halfway. Under the minimum it stays 0 and the line runs over the end.
  const float towardsPreferred =
      total.min == total.preferred ? 0 : std::clamp((size - total.min) / (total.preferred - total.min), 0.f, 1.f);
  // A copy, since the records in _seen match the group's own list by index.
  auto children = Children();
  if (reverseArrangement) std::ranges::reverse(children);
  for (Node* child : children) {
    const auto wish = GetChildSizes(*child, axis, controls, Expands(axis));
    const float scale = ScaleOf(*child, axis);
    const float given = Lerp(wish.min, wish.preferred, towardsPreferred) + wish.flexible * share;
    place(*child, at, given, scale);
    at += given * scale + spacing;
  }
}

// ---- GridLayout

void GridLayout::Describe(Description<GridLayout>& d) {
  d.Base<LayoutGroup>()
      .Fields<&GridLayout::cellSize, &GridLayout::spacing, &GridLayout::constraint, &GridLayout::constraintCount, &GridLayout::startCorner,
              &GridLayout::startAxis>();
}

LayoutGroup::Settings GridLayout::CurrentSettings() const {
  return {cellSize.x, cellSize.y, spacing.x, spacing.y, float(constraint), float(constraintCount), float(startCorner), float(startAxis)};
}

namespace {

int LinesOf(int count, int perLine) { return (count + perLine - 1) / std::max(1, perLine); }
float Extent(int cells, float size, float gap) { return cells > 0 ? cells * (size + gap) - gap : 0; }
// The last cell needs no gap after it, so one is added to the space: 320 holds (320 + 10) / 110 =
// 3 cells of 100 with gaps of 10. The small extra keeps rounding from losing an exact fit.
int Fitting(float space, float size, float gap) {
  if (size + gap <= 0) return std::numeric_limits<int>::max();
  return std::max(1, static_cast<int>(std::floor((space + gap + 0.001f) / (size + gap))));
}

}  // namespace

int GridLayout::FittingColumns() const {
  const int count = static_cast<int>(Children().size());
  if (constraint == Constraint::FixedColumnCount) return std::max(1, constraintCount);
  if (constraint == Constraint::FixedRowCount) return std::max(1, LinesOf(count, std::max(1, constraintCount)));
  return Fitting(GetNode().Size().x - PaddingAlong(Axis::X), cellSize.x, spacing.x);
}

int GridLayout::FittingRows() const {
  const int count = static_cast<int>(Children().size());
  if (constraint == Constraint::FixedRowCount) return std::max(1, constraintCount);
  if (constraint == Constraint::FixedColumnCount) return std::max(1, LinesOf(count, std::max(1, constraintCount)));
  return Fitting(GetNode().Size().y - PaddingAlong(Axis::Y), cellSize.y, spacing.y);
}

Wanted GridLayout::Measure(Axis axis) {
  const int count = static_cast<int>(Children().size());
  const float around = PaddingAlong(axis), size = Along(cellSize, axis), gap = Along(spacing, axis);
  if (constraint != Constraint::Flexible) {
    const int lines = axis == Axis::X ? FittingColumns() : FittingRows();
    const float wish = around + Extent(lines, size, gap);
    return {wish, wish, -1};
  }
  if (axis == Axis::X) {
    // With no width to go by, it prefers a near square: 10 children ask for 4 columns. The minimum
    // is a single column.
    const int square = static_cast<int>(std::ceil(std::sqrt(static_cast<float>(count))));
    return {around + Extent(std::min(count, 1), size, gap), around + Extent(square, size, gap), -1};
  }
  // Uses the node's width, which the width pass has dealt with by now.
  const float wish = around + Extent(LinesOf(count, FittingColumns()), size, gap);
  return {wish, wish, -1};
}

void GridLayout::Place(Axis axis) {
  const int count = static_cast<int>(Children().size());
  if (count == 0) return;
  const bool horizontal = startAxis == Direction::Horizontal;
  // No more cells than children, so that a single short line is aligned by what it really holds.
  const int perLine = std::clamp(horizontal ? FittingColumns() : FittingRows(), 1, count);
  const int lines = LinesOf(count, perLine);
  const bool alongLine = horizontal == (axis == Axis::X);
  const int across = alongLine ? perLine : lines;

  const float size = Along(cellSize, axis), gap = Along(spacing, axis);
  const float start = StartOffset(axis, Extent(across, size, gap));
  const bool fromEnd = axis == Axis::X ? startCorner == Corner::UpperRight || startCorner == Corner::LowerRight
                                       : startCorner == Corner::LowerLeft || startCorner == Corner::LowerRight;
  for (int i = 0; i < count; ++i) {
    // With 3 per line running horizontally, child 3 is cell 0 of row 1; from a right-hand corner
    // that becomes column 3 - 1 - 0 = 2.
    const int cell = alongLine ? i % perLine : i / perLine;
    SetChildAlong(*Children()[i], axis, start + (fromEnd ? across - 1 - cell : cell) * (size + gap), size);
  }
}

// ---- Fitters

void ContentFitter::Describe(Description<ContentFitter>& d) {
  d.Base<LayoutController>().Fields<&ContentFitter::horizontal, &ContentFitter::vertical>();
}

void ContentFitter::Arrange(Axis axis) {
  const Fit fit = axis == Axis::X ? horizontal : vertical;
  if (fit != Fit::None) {
    // Fitters run before groups on the same node, so a group there places its children in the new
    // size.
    const auto wish = WishOf(GetNode(), axis);
    GetNode().SetSize(With(GetNode().Size(), axis, fit == Fit::Min ? wish.min : wish.preferred));
  }
  if (axis == Axis::X) return;
  _seen.Take(GetNode());
  _seenHorizontal = horizontal;
  _seenVertical = vertical;
}

bool ContentFitter::HasChanged() { return horizontal != _seenHorizontal || vertical != _seenVertical || _seen.HaveChanged(); }

void AspectFitter::Describe(Description<AspectFitter>& d) {
  d.Base<LayoutController>().Fields<&AspectFitter::mode, &AspectFitter::ratio>();
}

void AspectFitter::Arrange(Axis axis) {
  // Recorded before the early return, so an idle fitter does not keep reporting a change.
  _seenMode = mode;
  _seenRatio = ratio;
  if (mode == Mode::None || ratio <= 0) return;
  Node& node = GetNode();
  if (mode == Mode::WidthControlsHeight) {
    if (axis == Axis::Y) node.SetSize({node.Size().x, node.Size().x / ratio});
    return;
  }
  if (mode == Mode::HeightControlsWidth) {
    // Runs in both passes, since the height may still change after the first.
    node.SetSize({node.Size().y * ratio, node.Size().y});
    return;
  }
  const Vector2 space = node.Parent() ? node.Parent()->Size() : World::ScreenSize();
  // space.x / ratio is the height at full width. For a parent of 400 by 300 and ratio 1 that is
  // 400, too tall: enveloping takes it, 400 by 400, while fitting uses the full height, 300 by
  // 300.
  const bool byWidth = (space.x / ratio > space.y) == (mode == Mode::EnvelopeParent);
  node.SetAnchors({0, 0}, {1, 1});
  node.SetAnchoredPosition({});
  node.SetSize(byWidth ? Vector2{space.x, space.x / ratio} : Vector2{space.y * ratio, space.y});
}

}  // namespace Engine
