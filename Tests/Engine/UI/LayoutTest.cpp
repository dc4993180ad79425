/*
 * Builds small trees of nodes, changes the settings of a layout, runs frames and compares the
 * rectangles that result. Most row and grid results are read as one string, with y counted
 * downwards from the parent's upper left corner. Settings are plain fields written without telling
 * anyone, so each change also checks that the layout notices it by itself. The last cases use
 * components that count passes or keep asking for new ones.
 */
#include "Engine/UI/LayoutGroup.h"

#include "Engine/UI/Text.h"
#include "Tests/Engine/UI/Stage.h"

namespace {

using namespace Engine;

struct LayoutTest : StageTest {
  // "x y width height" of each child from the upper left corner.
  static std::string Areas(const Node& parent) {
    std::string text;
    // Rounds to whole units, so a width of 36.875 reads as 37.
    const auto number = [](float value) { return std::to_string(int(std::lround(value))); };
    for (const auto& child : parent.Children()) {
      const auto corners = child->WorldCorners();
      // Corner 1 is the upper left one. World y grows upwards, so the y difference below is taken
      // the other way round than the x difference.
      const Vector2 corner = parent.WorldCorners()[1];
      text += (text.empty() ? "" : ", ") + number(corners[1].x - corner.x) + " " + number(corner.y - corners[1].y) + " " +
              number(child->Size().x) + " " + number(child->Size().y);
    }
    return text;
  }
  // A negative flexible or min stands for no wish, and the minimum then counts as 0.
  static Node& Child(Node& parent, Vector2 preferred, float flexible = -1, float min = -1) {
    Node& child = Node::New("child", &parent);
    auto& wish = child.Add<LayoutElement>();
    wish.preferredWidth = preferred.x;
    wish.preferredHeight = preferred.y;
    wish.flexibleWidth = flexible;
    wish.minWidth = min;
    return child;
  }
};

TEST_F(LayoutTest, ARowGivesSpaceByWish) {
  Node& node = Place("row", {0, 0, 300, 100});
  auto& row = node.Add<RowLayout>();
  row.childForceExpandWidth = row.childForceExpandHeight = false;
  row.spacing = 10;
  // The order is left, top, right, bottom, as the results show: the upper left child starts at 10
  // 20, and the lower right one ends at 300 - 30 and 100 - 40.
  row.padding = {10, 20, 30, 40};
  Child(node, {50, 20});
  Child(node, {50, 30}, -1, 20);
  Frames(1);
  EXPECT_EQ(Areas(node), "10 20 50 20, 70 20 50 30");
  row.childAlignment = Alignment::LowerRight;
  Frames(1);
  EXPECT_EQ(Areas(node), "160 40 50 20, 220 30 50 30");
  // The order along the row turns round, while the block of children stays at the lower right.
  row.reverseArrangement = true;
  Frames(1);
  EXPECT_EQ(Areas(node), "220 40 50 20, 160 30 50 30");
  row.reverseArrangement = false;
  row.childAlignment = Alignment::UpperLeft;
  // Of the width 300, padding takes 40 and spacing 10. The remaining 250 is shared, 125 for each
  // child, while the heights stay as wished.
  row.childForceExpandWidth = true;
  Frames(1);
  EXPECT_EQ(Areas(node), "10 20 125 20, 145 20 125 30");
  // Now 115 - 40 - 10 = 65 is left, between the least sum 0 + 20 and the preferred sum 50 + 50.
  // The share is (65 - 20) / (100 - 20) = 0.5625, which gives 0 + 50 * 0.5625 = 28.1 and 20 + 30 *
  // 0.5625 = 36.9.
  node.SetSize({115, 100});
  Frames(1);
  EXPECT_EQ(Areas(node), "10 20 28 20, 48 20 37 30") << "between least and preferred";
  row.childControlWidth = row.childControlHeight = row.childForceExpandWidth = false;
  node.SetSize({300, 100});
  Frames(1);
  // The row now just places its children. The second one keeps the 37 from the pass before and
  // starts at 10 + 30 + 10 = 50.
  node.Child(0).SetSize({30, 30});
  Frames(1);
  EXPECT_EQ(Areas(node), "10 20 30 30, 50 20 37 30") << "children keep their size";
}

TEST_F(LayoutTest, AGridWraps) {
  Node& node = Place("grid", {0, 0, 250, 400});
  auto& grid = node.Add<GridLayout>();
  grid.cellSize = {100, 50};
  grid.spacing = {10, 5};
  // Two cells take 100 + 10 + 100 = 210 of the 250, a third would need 320, so it wraps to y = 50
  // + 5.
  for (int i = 0; i < 3; ++i) Node::New("cell", &node);
  Frames(1);
  EXPECT_EQ(Areas(node), "0 0 100 50, 110 0 100 50, 0 55 100 50");
  // Filling starts at the lower right, so the first cell is at 250 - 100 and 400 - 50, and the
  // rows grow upwards.
  grid.startCorner = GridLayout::Corner::LowerRight;
  grid.childAlignment = Alignment::LowerRight;
  Frames(1);
  EXPECT_EQ(Areas(node), "150 350 100 50, 40 350 100 50, 150 295 100 50");
  grid.startCorner = GridLayout::Corner::UpperLeft;
  grid.childAlignment = Alignment::UpperLeft;
  grid.constraint = GridLayout::Constraint::FixedRowCount;
  grid.constraintCount = 2;
  // With two rows and a vertical axis, a column is filled before the next begins.
  grid.startAxis = GridLayout::Direction::Vertical;
  Frames(1);
  EXPECT_EQ(Areas(node), "0 0 100 50, 0 55 100 50, 110 0 100 50");
}

TEST_F(LayoutTest, FittersFollowContentAndParent) {
  Node& outer = Place("outer", {0, 0, 500, 500});
  outer.Add<ColumnLayout>().childForceExpandHeight = false;
  Node& bubble = Node::New("bubble", &outer);
  bubble.Add<RowLayout>().padding = {5, 5, 5, 5};
  Child(bubble, {40, 30});
  Node& below = Child(outer, {10, 10});
  auto& fitter = outer.Add<ContentFitter>();
  fitter.vertical = ContentFitter::Fit::Preferred;
  Frames(1);
  // The bubble needs 30 plus 5 above and below, and the child under it 10, which makes 50. The
  // width has no fit set and stays 500.
  EXPECT_EQ(outer.Size(), (Vector2{500, 50}));
  Child(bubble, {40, 70});
  Frames(1);
  EXPECT_EQ(outer.Size(), (Vector2{500, 90}));
  below.Get<LayoutElement>()->ignoresLayout = true;
  Frames(1);
  EXPECT_EQ(outer.Size(), (Vector2{500, 80}));
  below.Get<LayoutElement>()->ignoresLayout = false;
  // An inactive child takes no space, so just the 10 of the other one remains.
  bubble.SetActive(false);
  Layouts::RebuildNow(outer);
  EXPECT_EQ(outer.Size(), (Vector2{500, 10})) << "without waiting for the frame";

  Node& picture = Place("picture", {0, 0, 100, 100}, &Place("frame", {0, 0, 400, 100}));
  auto& aspect = picture.Add<AspectFitter>();
  aspect.ratio = 2;
  using Mode = AspectFitter::Mode;
  // The order matters, as the picture keeps its size from one mode to the next:
  // HeightControlsWidth starts from the height 50 that the first mode left. In a frame of 400 x
  // 100, fitting gives the largest 2:1 area inside, 200 x 100, and enveloping the smallest that
  // covers it, 400 x 200.
  for (const auto& [mode, size] : std::vector<std::pair<Mode, Vector2>>{{Mode::WidthControlsHeight, {100, 50}},
                                                                        {Mode::HeightControlsWidth, {100, 50}},
                                                                        {Mode::FitInParent, {200, 100}},
                                                                        {Mode::EnvelopeParent, {400, 200}}}) {
    aspect.mode = mode;
    Frames(1);
    EXPECT_EQ(picture.Size(), size);
  }
}

// Wishes for the same preferred size on both axes, with a minimum of 0. The width can be changed
// from outside without any notice to the layout.
struct Counting : Component, ILayoutInput {
  float width = 10;
  int sizes = 0;
  Wanted Wants(Axis axis) override { return {0, width, -1}; }
  void OnRectChanged() override { ++sizes; }
};
struct CountingRow : RowLayout {
  int placings = 0;
  // Called once for each axis in a pass, so a full pass adds 2.
  void Place(Axis axis) override {
    ++placings;
    RowLayout::Place(axis);
  }
};

TEST_F(LayoutTest, OnlyChangesAreLaidOut) {
  Node& node = Place("row", {0, 0, 300, 100});
  auto& row = node.Add<CountingRow>();
  row.childForceExpandWidth = false;
  auto& wish = Node::New("child", &node).Add<Counting>();
  Frames(3);
  EXPECT_EQ(row.placings, 2) << "one pass an axis";
  // One more pass has to follow, and just one: the count goes from 2 to 4 although three frames
  // run.
  wish.width = 20;
  Frames(3);
  EXPECT_EQ(row.placings, 4);
  EXPECT_EQ(wish.GetNode().Size().x, 20);
}

// Answers each change of its area by changing the row's spacing, which gives the row a reason for
// another pass. It needs a parent with a RowLayout.
struct Restless : Component {
  void OnRectChanged() override { GetNode().Parent()->Get<RowLayout>()->spacing += 1; }
};
struct Growing : Component, ILayoutInput {
  float width = 0;
  // The wish grows each time it is asked for, so two questions never get the same answer and the
  // layout can't settle.
  Wanted Wants(Axis axis) override { return {0, width += 1, -1}; }
};

TEST_F(LayoutTest, ALayoutThatChangesItselfDoesNotHang) {
  Node& node = Place("row", {0, 0, 300, 100});
  node.Add<RowLayout>().childForceExpandWidth = false;
  Node& child = Node::New("child", &node);
  child.Add<Restless>();
  child.Add<Growing>();
  // That this call returns is the main point. The size then shows that the child was laid out all
  // the same.
  Frames(3);
  EXPECT_GT(child.Size().x, 0);
}

}  // namespace
