/*
 * Drives a scroll view and a pager by touches, the wheel and direct calls, with fixed frame times
 * so that speeds and glides can be calculated. Both fixtures build their content in the
 * constructor and run two frames, so that layout and fitter have set the content's size before a
 * case starts. The content's anchored position is the main result: y for the scroll view, x for
 * the pager. The pager also writes its events to a log.
 */
#include "Engine/UI/Button.h"
#include "Engine/UI/LayoutGroup.h"
#include "Engine/UI/Pager.h"
#include "Engine/UI/Slider.h"
#include "Engine/UI/Toggle.h"
#include "Tests/Engine/UI/Stage.h"

namespace {

using namespace Engine;

// A view of 400 x 400 over a column of buttons, 100 high each.
struct ScrollTest : StageTest {
  static constexpr double kFrame = 1 / 60.0;
  // These members are initialised in the order they are declared, and each uses the one before, so
  // the order must stay.
  Node& view = Box("view", {0, 0, 400, 400});
  Node& content = Place("content", {0, 0, 400, 400}, &view);
  ScrollView& scroll = view.Add<ScrollView>();

  ScrollTest() {
    // With anchor and pivot at the upper left, a position of 0 means scrolled to the top, and y
    // grows as the content moves up.
    content.SetAnchors({0, 1}, {0, 1});
    content.SetPivot({0, 1});
    content.SetAnchoredPosition({0, 0});
    scroll.content = &content;
    scroll.horizontal = false;
    // The rows keep their height of 100, so the fitter makes the content 1000 high. In a view of
    // 400 that leaves 600 to scroll.
    content.Add<ColumnLayout>().childControlHeight = false;
    content.Add<ContentFitter>().vertical = ContentFitter::Fit::Preferred;
    for (int i = 0; i < 10; ++i) Box("row" + std::to_string(i), {0, 0, 400, 100}, &content).Add<Button>();
    Frames(2, kFrame);
  }
  float Scrolled() const { return content.AnchoredPosition().y; }
  // Leaves the finger down, so the caller has to release it. The 21 is added to both moves and
  // cancels out: from 100 to 300 the finger goes 100, 121, 321, and the content follows by 200.
  void Hold(Vector2 from, Vector2 to) {
    Input::Press(from);
    Input::Drag(from + Vector2{0, 21});  // where the drag begins
    Input::Drag(to + Vector2{0, 21});
    Frames(1, kFrame);
  }
};

TEST_F(ScrollTest, TheContentFollowsAndGlidesOn) {
  int clicks = 0;
  content.Child(9).Get<Button>()->onClick.Add([&] { ++clicks; });
  Hold({200, 100}, {200, 300});
  EXPECT_NEAR(Scrolled(), 200, 0.1f);
  Input::Release();
  Frames(1, kFrame);
  const float speed = scroll.velocity.y;
  EXPECT_GT(speed, 100);
  // Six frames of 1/60 make a tenth of a second, after which 0.135 to the power of 0.1, about 82
  // percent of the speed, is left.
  Frames(6, kFrame);
  EXPECT_NEAR(scroll.velocity.y, speed * std::pow(0.135f, 0.1f), speed * 0.01f) << "what is left after a tenth";
  EXPECT_GT(Scrolled(), 250);
  Input::Press({200, 200});
  Frames(1, kFrame);
  EXPECT_EQ(scroll.velocity, Vector2()) << "a touch stops it";
  EXPECT_EQ(clicks, 0);
}

TEST_F(ScrollTest, EdgesAreElasticOrFirm) {
  Hold({200, 300}, {200, 100});
  const float pulled = 200, room = 400;
  // The further the pull, the less the content gives way: 200 * 0.55 / 400 + 1 = 1.275, and (1 - 1
  // / 1.275) * 400 is about 86 instead of 200.
  EXPECT_NEAR(Scrolled(), -(1 - 1 / (pulled * 0.55f / room + 1)) * room, 0.5f);
  Input::Release();
  // With the game clock stopped, the way back has to run on unscaled time. The scale is set back
  // before the next steps.
  Clock::SetScale(0);
  Frames(60, kFrame);
  Clock::SetScale(1);
  EXPECT_NEAR(Scrolled(), 0, 0.1f) << "also while the game is paused";

  scroll.movementType = ScrollView::MovementType::Clamped;
  Hold({200, 300}, {200, 100});
  EXPECT_EQ(Scrolled(), 0);
  Input::Release();
  // The wheel moves the content by its full amount, without a touch and without a glide.
  Input::Turn({200, 200}, {0, -90});
  Frames(1, kFrame);
  EXPECT_EQ(Scrolled(), 90);
}

TEST_F(ScrollTest, StaysAtItsTopInADialogThatGrows) {
  // A dialog that opens starts at a scale of 0, where positions can't be converted back into the
  // view, and passes through tiny ones. None of this may shift the content.
  for (const float scale : {0.f, 1e-6f, 1e-3f}) {
    view.SetScale({scale, scale, scale});
    Frames(2, kFrame);
  }
  view.SetScale({1, 1, 1});
  Frames(5, kFrame);
  EXPECT_EQ(Scrolled(), 0);
}

TEST_F(ScrollTest, PositionsAndScrollbarsAgree) {
  auto& bar = Box("bar", {400, 0, 20, 400}).Add<Scrollbar>();
  Node& handle = Box("handle", {0, 0, 20, 0}, &bar.GetNode());
  handle.SetSizeDelta({20, 0});
  bar.handle = &handle;
  bar.direction = Track::Direction::BottomToTop;
  // The view is off while it gets its bar, so that it is enabled with the bar already in place.
  scroll.SetEnabled(false);
  scroll.verticalScrollbar = &bar;
  scroll.verticalScrollbarVisibility = ScrollView::ScrollbarVisibility::AutoHide;
  scroll.SetEnabled(true);

  // On the y axis 1 is the top and 0 the bottom.
  EXPECT_EQ(scroll.NormalizedPosition(Axis::Y), 1);
  scroll.SetNormalizedPosition(0.5f, Axis::Y);
  Frames(1, kFrame);
  EXPECT_NEAR(Scrolled(), 300, 0.1f);
  EXPECT_NEAR(bar.Value(), 0.5f, 0.01f);
  // The handle shows the visible part: 400 of 1000, on a bar of 400, is 160.
  EXPECT_NEAR(handle.Size().y, 160, 0.1f);
  // At 0.5 the handle covers y 120 to 280, so this press grabs it. The move of 200 down is more
  // than the 120 left, and the value stops at 0, the bottom.
  Input::Press({410, 200});
  Input::Drag({410, 0});
  Frames(1, kFrame);
  EXPECT_NEAR(Scrolled(), 600, 0.1f);

  // Two rows of 100 fit into the view, so there is nothing to scroll and the bar hides.
  for (int i = 0; i < 8; ++i) content.Child(i).SetActive(false);
  Frames(3, kFrame);
  EXPECT_FALSE(bar.GetNode().IsActive());
}

struct PagerTest : StageTest {
  Node& view = Box("view", {0, 0, 400, 400});
  Node& content = Place("content", {0, 0, 0, 400}, &view);
  Pager& pager = view.Add<Pager>();
  // Collects "s" and a number when a page is selected, "c" and a number when one is centered.
  std::string log;

  PagerTest() {
    pager.content = &content;
    pager.vertical = false;
    pager.startingPage = 1;
    pager.pagination = &Node::New("dots");
    auto& group = pager.pagination->Add<ToggleGroup>();
    auto& row = content.Add<RowLayout>();
    row.childControlWidth = row.childControlHeight = false;
    content.Add<ContentFitter>().horizontal = ContentFitter::Fit::Preferred;
    for (int i = 0; i < 4; ++i) {
      pager.AddPage(Box("page", {0, 0, 400, 400}));
      // One dot for each page, in the same order, so the dot at an index belongs to the page at
      // that index.
      Node::New("dot", &*pager.pagination).Add<Toggle>().SetGroup(&group);
    }
    // Added before the first frames, so the log also holds the events of the starting page.
    pager.onPageCentered.Add([this](int page, int) { log += "c" + std::to_string(page); });
    pager.onPageSelected.Add([this](int page) { log += "s" + std::to_string(page); });
    Frames(2, 0.02);
  }
};

TEST_F(PagerTest, ItComesToRestOnAPage) {
  EXPECT_EQ(std::exchange(log, {}), "s1c1");
  EXPECT_NEAR(content.AnchoredPosition().x, -400, 0.1f);
  // A quarter of a page in 5 * 0.02 = 0.1 seconds is quick enough to turn it. The same way in 60
  // steps takes 1.2 seconds and is not.
  Swipe({300, 200}, {200, 200}, 5, 0.02);
  Frames(60, 0.02);
  EXPECT_EQ(std::exchange(log, {}), "s2c2") << "a short but quick swipe";
  EXPECT_NEAR(content.AnchoredPosition().x, -800, 0.01f);
  EXPECT_TRUE(pager.pagination->Child(2).Get<Toggle>()->IsOn());
  Swipe({300, 200}, {200, 200}, 60, 0.02);
  Frames(60, 0.02);
  EXPECT_EQ(log, "") << "a slow one returns";
  pager.GoToPage(0);
  // There is no page 9, so the call is ignored and the way to page 0 goes on. Page 1 is centered
  // in passing but never selected.
  pager.GoToPage(9);
  Frames(60, 0.02);
  EXPECT_EQ(log, "s0c1c0");
  EXPECT_NEAR(content.AnchoredPosition().x, 0, 0.01f);

  pager.GoToPage(3);
  Frames(60, 0.02);
  // From the back, so that removing one page can't move the index of the next.
  for (const int gone : {3, 2}) Destroy(pager.Page(gone));
  Frames(60, 0.02);
  EXPECT_EQ(pager.CenteredPage(), 1);
  EXPECT_NEAR(content.AnchoredPosition().x, -400, 0.01f) << "the last that is left";
  pager.AddPage(Box("page", {0, 0, 400, 400}));
  Frames(60, 0.02);
  EXPECT_EQ(pager.CenteredPage(), 1);
}

}  // namespace
