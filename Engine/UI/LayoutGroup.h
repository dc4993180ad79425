#pragma once

#include <array>

#include "Engine/UI/Layout.h"

namespace Engine {

// Wishes given by data; they go before those of texts and images.
class LayoutElement : public Component, public ILayoutInput {
 public:
  bool ignoresLayout = false;
  float minWidth = -1, minHeight = -1;  // negative: no wish
  float preferredWidth = -1, preferredHeight = -1;
  float flexibleWidth = -1, flexibleHeight = -1;
  int priority = 1;

  Wanted Wants(Axis axis) override;
  int LayoutPriority() const override { return priority; }
  static void Describe(Description<LayoutElement>& d);
};

ENUMERATION(Alignment, UpperLeft, UpperCenter, UpperRight, MiddleLeft, MiddleCenter, MiddleRight, LowerLeft, LowerCenter, LowerRight)

// Places the active children of its node.
class LayoutGroup : public LayoutController, public ILayoutInput {
 public:
  Sides padding;
  Alignment childAlignment = Alignment::UpperLeft;

  Wanted Wants(Axis axis) final;
  void Arrange(Axis axis) final;
  static void Describe(Description<LayoutGroup>& d);

 protected:
  using Settings = std::array<float, 12>;

  virtual Wanted Measure(Axis axis) = 0;
  virtual void Place(Axis axis) = 0;
  virtual Settings CurrentSettings() const = 0;  // all that subclasses let data set
  virtual bool ControlsSize(Axis) const { return true; }
  virtual bool MindsScale() const { return false; }  // whether the children's scale counts
  bool HasChanged() override;

  // The children that it lays out, in the order of siblings.
  const std::vector<Node*>& Children() const { return _children; }
  float PaddingAlong(Axis axis) const;
  float LeadingPadding(Axis axis) const { return axis == Axis::X ? padding.left : padding.top; }
  float AlignmentAlong(Axis axis) const;  // 0 at the left or top, 1 at the right or bottom
  // Where content of that size begins, from the left or top.
  float StartOffset(Axis axis, float contentSize) const;
  // Puts a child at a distance from the left or top; a negative size leaves its own.
  static void SetChildAlong(Node& child, Axis axis, float position, float size, float scale = 1);

 private:
  struct Seen {
    Vector2 size;
    Vector3 scale;
    SeenWishes wishes;
  };
  void Collect();

  std::vector<Node*> _children;  // stale once the node's children changed
  std::vector<Node*> _ignoring;
  std::vector<Seen> _seen;
  std::vector<SeenWishes> _seenIgnoring;
  Settings _settings{};
  Sides _padding;
  Alignment _alignment{};
  std::array<int, 2> _measuredIn{};
  std::array<Wanted, 2> _measured;
};

// Children in one row or column.
class BoxLayout : public LayoutGroup {
 public:
  float spacing = 0;
  bool childForceExpandWidth = true, childForceExpandHeight = true;  // share what is left
  bool childControlWidth = true, childControlHeight = true;          // off: children keep their size
  bool childScaleWidth = false, childScaleHeight = false;            // their scale counts
  bool reverseArrangement = false;
  static void Describe(Description<BoxLayout>& d);

 protected:
  virtual bool IsVertical() const = 0;
  Wanted CalcAlongAxis(Axis axis, bool isVertical);
  void SetChildrenAlongAxis(Axis axis, bool isVertical);
  static Wanted GetChildSizes(const Node& child, Axis axis, bool controlSize, bool childForceExpand);

  Wanted Measure(Axis axis) override { return CalcAlongAxis(axis, IsVertical()); }
  void Place(Axis axis) override { SetChildrenAlongAxis(axis, IsVertical()); }
  Settings CurrentSettings() const override;
  bool ControlsSize(Axis axis) const override { return axis == Axis::X ? childControlWidth : childControlHeight; }
  bool MindsScale() const override { return childScaleWidth || childScaleHeight; }

 private:
  bool Expands(Axis axis) const { return axis == Axis::X ? childForceExpandWidth : childForceExpandHeight; }
  float ScaleOf(const Node& child, Axis axis) const;
};

class RowLayout : public BoxLayout {
 public:
  static void Describe(Description<RowLayout>& d);

 protected:
  bool IsVertical() const override { return false; }
};

class ColumnLayout : public BoxLayout {
 public:
  static void Describe(Description<ColumnLayout>& d);

 protected:
  bool IsVertical() const override { return true; }
};

// Children of one size in lines that wrap.
class GridLayout : public LayoutGroup {
 public:
  enum class Constraint { Flexible, FixedColumnCount, FixedRowCount };
  enum class Corner { UpperLeft, UpperRight, LowerLeft, LowerRight };
  enum class Direction { Horizontal, Vertical };

  Vector2 cellSize{100, 100}, spacing;
  Constraint constraint = Constraint::Flexible;
  int constraintCount = 2;
  Corner startCorner = Corner::UpperLeft;
  Direction startAxis = Direction::Horizontal;  // how lines run
  static void Describe(Description<GridLayout>& d);

 protected:
  Wanted Measure(Axis axis) override;
  void Place(Axis axis) override;
  Settings CurrentSettings() const override;

 private:
  int FittingColumns() const;
  int FittingRows() const;
};
inline auto Members(GridLayout::Constraint) {
  using enum GridLayout::Constraint;
  return Enumerate<Flexible, FixedColumnCount, FixedRowCount>();
}
inline auto Members(GridLayout::Corner) {
  using enum GridLayout::Corner;
  return Enumerate<UpperLeft, UpperRight, LowerLeft, LowerRight>();
}
inline auto Members(GridLayout::Direction) {
  using enum GridLayout::Direction;
  return Enumerate<Horizontal, Vertical>();
}

// Gives its node the size that its content wants.
class ContentFitter : public LayoutController {
 public:
  enum class Fit { None, Min, Preferred };
  Fit horizontal = Fit::None, vertical = Fit::None;

  void Arrange(Axis axis) override;
  void OnRectChanged() override {}  // its size follows the content, not its own rectangle
  static void Describe(Description<ContentFitter>& d);

 protected:
  bool HasChanged() override;

 private:
  SeenWishes _seen;
  Fit _seenHorizontal{}, _seenVertical{};
};
inline auto Members(ContentFitter::Fit) {
  using enum ContentFitter::Fit;
  return Enumerate<None, Min, Preferred>();
}

// Keeps the proportion of its node's sides.
class AspectFitter : public LayoutController {
 public:
  enum class Mode { None, WidthControlsHeight, HeightControlsWidth, FitInParent, EnvelopeParent };
  Mode mode = Mode::None;
  float ratio = 1;  // width by height

  void Arrange(Axis axis) override;
  static void Describe(Description<AspectFitter>& d);

 protected:
  bool HasChanged() override { return mode != _seenMode || ratio != _seenRatio; }

 private:
  Mode _seenMode = Mode::None;
  float _seenRatio = 0;
};
inline auto Members(AspectFitter::Mode) {
  using enum AspectFitter::Mode;
  return Enumerate<None, WidthControlsHeight, HeightControlsWidth, FitInParent, EnvelopeParent>();
}

}  // namespace Engine
