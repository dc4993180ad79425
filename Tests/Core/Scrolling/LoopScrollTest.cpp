/*
 * Checks a list that keeps cells only for the rows near its view, driven by simulated touches and
 * by frames of a sixtieth of a second. The fixture builds a view of 1000 by 1000, a content node
 * that takes the height of its column, and an inactive row as the template. Cells and TopOf read
 * the content's children back by way of itemTypeStart and itemTypeEnd, so a test can say which
 * items exist and where they stand.
 */
#include "Core/Scrolling/VSLLoopScrollRect.h"
#include "Core/Scrolling/VSLLoopScrollRectItem.h"
#include "Tests/Engine/UI/Stage.h"

namespace Vostrel {
namespace {

struct Row : VSLLoopScrollRectItem {
  int index = -1;
  void ScrollCellIndex(int i) override {
    index = i;
    // The bound is the fixture's totalCount. A looped list has to hand over wrapped indices as
    // well, or its negative cells would fail here.
    if (index < 0 || index >= 10000) ADD_FAILURE() << "there is no item " << index;
  }
  Vector2 Size() const override { return GetNode().Size(); }
  void SetSize(Vector2 size) override { GetNode().SetSize(size); }
  static void Describe(Description<Row>& d) { d.Base<VSLLoopScrollRectItem>(); }
};

// 10 rows of 100 fit into the view.
struct LoopScrollTest : StageTest {
  static constexpr double kFrame = 1 / 60.0;
  Node& view = Box("view", {0, 0, 1000, 1000});
  Node& content = Place("content", {0, 0, 1000, 0}, &view);
  VSLLoopVerticalScrollRect& list = view.Add<VSLLoopVerticalScrollRect>();
  std::string log;

  LoopScrollTest() {
    // Anchored and pivoted at its upper left corner, the content grows downwards and its top edge
    // stays put when the fitter changes its height.
    content.SetAnchors({0, 1}, {0, 1});
    content.SetPivot({0, 1});
    content.SetAnchoredPosition({0, 0});
    auto& column = content.Add<ColumnLayout>();
    // The column leaves heights alone, so rows stay 100 high, which the numbers in the tests rely
    // on.
    column.childControlHeight = column.childForceExpandHeight = false;
    content.Add<ContentFitter>().vertical = ContentFitter::Fit::Preferred;
    Node& row = Place("Row", {0, 0, 1000, 100});
    row.Add<Row>();
    row.SetActive(false);
    list.content = &content;
    list.horizontal = false;
    list.templateSource = std::make_shared<VSLLoopScrollTemplateSource>();
    list.templateSource->templateObject = &row;
    list.totalCount = 10000;
    Frames(1, kFrame);
  }
  // The items from the first to the last cell; fails when they aren't in order.
  std::pair<int, int> Cells() const {
    // A child's place stands for its item only while there is one child per item, so spare nodes
    // under the content would break TopOf too.
    EXPECT_EQ(int(content.ChildCount()), list.itemTypeEnd - list.itemTypeStart);
    for (std::size_t i = 0; i < content.ChildCount(); ++i) {
      EXPECT_EQ(content.Child(i).Get<Row>()->index, list.itemTypeStart + int(i));
    }
    return {list.itemTypeStart, list.itemTypeEnd};
  }
  using Range = std::pair<int, int>;
  // Where an item's upper edge is, from that of the view.
  float TopOf(int item) const { return 1000 - content.Child(std::size_t(item - list.itemTypeStart)).WorldCorners()[1].y; }
};

TEST_F(LoopScrollTest, OnlyRowsNearTheViewAreAlive) {
  EXPECT_EQ(Cells(), (Range{0, 10}));
  // The fixture set only the template object; the name was filled in from its node.
  EXPECT_EQ(list.templateSource->templateName, "Row");
  std::size_t most = 0;
  for (int i = 0; i < 200; ++i) {
    Swipe({500, 100}, {500, 900}, 4, kFrame);
    most = std::max(most, content.ChildCount());
    const auto [first, end] = Cells();
    // Together these two rule out a gap: the first cell begins at or above the view's top and the
    // last one ends at or below its bottom.
    EXPECT_LE(TopOf(first), 0.1f);
    EXPECT_GE(TopOf(end - 1) + 100, 999.9f);
  }
  // The swipes move the finger 200 * 800 = 160000, the height of 1600 rows, so 1000 is a loose
  // lower bound.
  EXPECT_GT(list.itemTypeStart, 1000);
  EXPECT_LT(most, 20u);
  list.SetNormalizedPosition(1, Axis::Y);
  Frames(1, kFrame);
  EXPECT_EQ(Cells().second, 10000);
  EXPECT_NEAR(TopOf(9999), 900, 0.1f);
  EXPECT_NEAR(list.NormalizedPosition(Axis::Y), 1, 0.001f);
  list.SetNormalizedPosition(0, Axis::Y);
  Frames(1, kFrame);
  EXPECT_EQ(TopOf(0), 0);

  content.Get<ColumnLayout>()->spacing = 16;
  list.RefillCells();
  list.SetNormalizedPosition(1, Axis::Y);
  Frames(1, kFrame);
  // Nine rows and eight gaps take 900 + 128 = 1028 and cover the view; eight rows would take only
  // 912.
  EXPECT_EQ(Cells(), (Range{9991, 10000}));
  EXPECT_NEAR(TopOf(9999), 900, 0.1f);
}

TEST_F(LoopScrollTest, ALargerViewShowsMoreRows) {
  view.SetSize({1000, 400});
  list.RefillCells();
  Frames(1, kFrame);
  EXPECT_EQ(Cells(), (Range{0, 4}));
  view.SetSize({1000, 1000});
  Frames(1, kFrame);
  EXPECT_EQ(Cells(), (Range{0, 10}));

  view.SetSize({1000, 600});
  list.RefillCellsFromEnd();
  Frames(1, kFrame);
  // The last six rows filled 600. Nothing follows row 9999, so the new space has to be filled by
  // four rows before them, and two seconds of frames let the content settle.
  view.SetSize({1000, 1000});
  Frames(120, kFrame);
  EXPECT_EQ(Cells(), (Range{9990, 10000}));
  EXPECT_NEAR(TopOf(9999), 900, 0.1f) << "the last rows come down to the view's end";
}

TEST_F(LoopScrollTest, NothingJumpsWhenRowsComeAndGo) {
  content.Get<ColumnLayout>()->spacing = 7;
  // Starting at 500 leaves rows on both sides, so they can come and go at either end.
  list.RefillCells(500);
  Input::Press({500, 500});
  Input::Drag({500, 479});
  Frames(1, kFrame);
  for (const float y : {600.f, 900.f, 500.f, 200.f, 600.f}) {
    // The middle item is followed because it is the furthest from both ends, where rows are added
    // and removed.
    const int item = (list.itemTypeStart + list.itemTypeEnd) / 2;
    const float before = TopOf(item), from = Input::Touches()[0].position.y;
    Input::Drag({500, y});
    Frames(1, kFrame);
    ASSERT_TRUE(item >= list.itemTypeStart && item < list.itemTypeEnd);
    // Touches count y upwards and TopOf counts downwards: a drag from 479 to 600 must lower TopOf
    // by 121.
    EXPECT_NEAR(TopOf(item), before - (y - from), 0.1f);
  }
}

TEST_F(LoopScrollTest, RefreshingFollowsTheCount) {
  for (const auto& [count, cells] : std::vector<std::pair<int, Range>>{{10000, {20, 30}},
                                                                       {25, {20, 25}},
                                                                       {-1, {20, 30}},  // endless: all stay
                                                                       {12, {2, 12}},   // what is left is shown
                                                                       {0, {20, 20}}}) {
    // Each case begins with cells 20 to 29 of 10000. A count of 25 then cuts off the last five,
    // while with 12 none of them exists any more and the last ten items take their place.
    list.totalCount = 10000;
    list.RefillCells(20);
    list.totalCount = count;
    list.RefreshCells();
    EXPECT_EQ(Cells(), cells) << count;
  }
  list.RefillCells();
  // The table's last case left the count at 0, and without items the position reads as one half.
  EXPECT_EQ(list.NormalizedPosition(Axis::Y), 0.5f);
  list.totalCount = 50;
  list.RefillCells(47);
  // Rows 47 to 49 would fill only 300 of the view, so the list also takes the seven before them.
  EXPECT_EQ(Cells(), (Range{40, 50})) << "no gap below the last one";
  list.RefillCellsFromEnd();
  Frames(1, kFrame);
  EXPECT_NEAR(TopOf(49), 900, 0.1f);
  list.ClearCells();
  EXPECT_EQ(Cells(), (Range{0, 0}));
  EXPECT_EQ(list.totalCount, 0);
}

TEST_F(LoopScrollTest, ALoopStartsAgain) {
  list.SetLooped(true, 0);
  EXPECT_EQ(list.totalCount, 10000) << "nothing to repeat";
  list.SetLooped(true, 10);
  list.RefillCells();
  Swipe({500, 500}, {500, 200}, 3, kFrame);
  // The finger moves down, which brings up cells before the first. The range keeps their negative
  // numbers, while the row is given the wrapped index: with ten items, cell -1 shows item 9.
  // Cells() compares the two directly and can't be used here.
  ASSERT_LT(list.itemTypeStart, -2);
  EXPECT_EQ(content.Child(std::size_t(-1 - list.itemTypeStart)).Get<Row>()->index, 9);
  EXPECT_EQ(content.Child(std::size_t(-2 - list.itemTypeStart)).Get<Row>()->index, 8);
}

TEST_F(LoopScrollTest, ItScrollsToACell) {
  const auto done = [this] { log += "done"; };
  // An index past the end and a speed of zero both call done within the call, without moving the
  // list.
  list.ScrollToCell(10000, 1000, true, done);
  list.ScrollToCell(5, 0, true, done);
  EXPECT_EQ(std::exchange(log, {}), "donedone") << "nothing to be done";
  list.ScrollToCell(40, 3000, true, done);
  Frames(30, kFrame);
  EXPECT_EQ(log, "");
  Input::Press({500, 500});
  Input::Drag({500, 470});
  Frames(1, kFrame);
  const int first = list.itemTypeStart;
  Frames(30, kFrame);
  EXPECT_NEAR(list.itemTypeStart, first, 1) << "the finger holds it";
  Input::Release();
  // Without inertia the drag leaves no movement behind, so what moves the list from here is the
  // scroll to cell 40.
  list.inertia = false;
  Frames(60, kFrame);
  EXPECT_EQ(std::exchange(log, {}), "done");
  EXPECT_NEAR(TopOf(40), 0, 0.1f);

  list.totalCount = 12;
  list.RefillCells();
  // This shuts out fingers only; ScrollToCell still moves the list below.
  list.SetInteractive(false);
  Swipe({500, 100}, {500, 900}, 4, kFrame);
  EXPECT_EQ(TopOf(0), 0);
  list.ScrollToCell(11, 3000, true, done);
  Frames(20, kFrame);
  EXPECT_EQ(log, "done");
  // Twelve rows are 1200 high, so the view can travel just 200. Item 11 can't reach the top and
  // ends near 1100 - 200 = 900.
  EXPECT_NEAR(TopOf(11), 900, 60) << "the last one is in view, no more is needed";
}

TEST_F(LoopScrollTest, AGridKeepsWholeLines) {
  // The column has to go before the grid comes, or two layouts would place the same children.
  DestroyNow(content.Get<ColumnLayout>());
  auto& grid = content.Add<GridLayout>();
  grid.cellSize = {300, 200};
  grid.constraint = GridLayout::Constraint::FixedColumnCount;
  grid.constraintCount = 3;
  list.ClearCells();
  Node& other = view.Copy();
  Frames(1, kFrame);
  auto& copied = *other.Get<VSLLoopVerticalScrollRect>();
  copied.totalCount = 32;
  copied.RefillCells();
  // Lines are 200 high, so five of them with three cells each fill the view.
  EXPECT_EQ(copied.itemTypeEnd, 15);
  copied.SetNormalizedPosition(1, Axis::Y);
  EXPECT_EQ(copied.itemTypeEnd, 32);
  // The 32 items make ten full lines and one of two. A start that isn't a multiple of three would
  // move every item into another column.
  EXPECT_EQ(copied.itemTypeStart % 3, 0);
}

struct Plain : Component {
  int index = -1;
  std::string text;
  void ScrollCellIndex(int i) { index = i; }
  void ScrollCellContent(const std::string& t) { text = t; }
  // Without the item base the list can't call a virtual method, so the two methods are described
  // here to be found by name.
  static void Describe(Description<Plain>& d) { d.Base<Component>().Methods<&Plain::ScrollCellIndex, &Plain::ScrollCellContent>(); }
};

TEST_F(LoopScrollTest, CellsWithoutTheBaseGetMessages) {
  Node& cell = Place("Plain", {0, 0, 1000, 100});
  cell.Add<Plain>();
  list.ClearCells();
  list.templateSource = std::make_shared<VSLLoopScrollTemplateSource>();
  list.templateSource->templateObject = &cell;
  // ClearCells has set the count to 0, so it must be given again before the refill.
  list.totalCount = 3;
  list.RefillCells();
  ASSERT_EQ(content.ChildCount(), 3u);
  EXPECT_EQ(content.Child(2).Get<Plain>()->index, 2);
  list.SetObjectsToFill(std::vector<std::string>{"a", "b", "c"});
  list.RefreshCells();
  EXPECT_EQ(content.Child(2).Get<Plain>()->text, "c");
}

}  // namespace
}  // namespace Vostrel
