/*
 * Checks how text is measured, broken into lines, shaped and drawn. One label with its upper left
 * corner at 100, 1400 serves the tests; it is made before the window opens, and SetUp then aligns
 * its text to that corner. Measuring goes through Width or MeasuredSize and needs no frame, while
 * tests of the drawn result call Show and read colours or light from the picture. The last test
 * counts allocations through the address sanitizer and is skipped without it.
 */
#if defined(__SANITIZE_ADDRESS__)
extern "C" int __sanitizer_install_malloc_and_free_hooks(void (*onMalloc)(const volatile void*, std::size_t),
                                                         void (*onFree)(const volatile void*));
#endif

#include "Engine/Render/Painter.h"
#include "Tests/Engine/Render/Shown.h"

namespace {

using namespace Engine;

struct Words : Shown {
  Text& label = Write(Box(100, 1000, 800, 400), "", 40);
  void SetUp() override {
    Shown::SetUp();
    label.align = Text::Align::Left;
    label.verticalAlign = Text::VerticalAlign::Top;
  }
  // Leaves the text in the label, so each call replaces that of the one before.
  float Width(std::string text) {
    label.text = std::move(text);
    return label.MeasuredSize().x;
  }
};

TEST_F(Words, TagsChangeTheLookAndNotTheText) {
  const float plain = Width("Bonus");
  for (const char* same : {"<color=#ff0000>Bonus</color>", "<alpha=#80>Bo</alpha>nus", "<link=\"a\">Bonus</link>",
                           "<size=100%>Bonus</size>", "</b>Bonus", "Bonus<link=a></link>"}) {
    EXPECT_NEAR(Width(same), plain, 3) << same;
  }
  EXPECT_NEAR(Width("<size=80>Bonus</size>"), plain * 2, 1);
  // A tag left open holds to the end of the text.
  EXPECT_NEAR(Width("<size=50%>Bonus"), plain / 2, 1);
  EXPECT_GT(Width("<b>Bonus</b>"), plain);
  EXPECT_GT(Width("a < b > c"), Width("a  c"));  // no tag, so text
  EXPECT_GT(Width("<unknown>Bonus"), plain * 2);
  label.rich = false;
  EXPECT_GT(Width("<b>Bonus</b>"), plain * 1.5f);
}

TEST_F(Words, ColoursReachThePicture) {
  label.text = "<color=#ff0000>MMM</color> <color=#00ff0080>MMM</color>";
  label.size = 120;
  Show();
  Color left{0, 0, 0, 1}, right = left;
  // Strokes have soft edges and gaps between them, so the brightest place on each side of 430
  // stands for the colour. An alpha of 0x80 over black leaves half the green.
  for (float x = 100; x < 900; x += 2) {
    const Color here = At(x, 1330);
    Color& side = x < 430 ? left : right;
    if (here.r + here.g > side.r + side.g) side = here;
  }
  EXPECT_TRUE(IsNear(left, {1, 0, 0, 1}, 0.05f));
  EXPECT_TRUE(IsNear(right, {0, 0.5f, 0, 1}, 0.05f));
}

TEST_F(Words, LinesBreakShrinkAndEndInDots) {
  label.GetNode().SetSize({200, 100});
  label.text = "one two three four five six";
  const int lines = label.LineCount();
  EXPECT_GE(lines, 3);
  EXPECT_LE(label.MeasuredSize().x, 200);
  EXPECT_GT(label.MeasuredSize().y, 100);
  label.overflow = Text::Overflow::Shrink;
  // A low floor, so that it does not stop the shrinking. More than 60 high shows that the text
  // gets no smaller than it must.
  label.minSize = 5;
  EXPECT_LE(label.MeasuredSize().x, 200.1f);
  EXPECT_LE(label.MeasuredSize().y, 100.1f);
  EXPECT_GT(label.MeasuredSize().y, 60);
  label.overflow = Text::Overflow::Ellipsis;
  // Back at full size, 100 units hold two lines of 50.
  EXPECT_EQ(label.LineCount(), 2);
  label.wraps = false;
  EXPECT_EQ(label.LineCount(), 1);
  EXPECT_LE(label.MeasuredSize().x, 200.1f);
  EXPECT_GT(label.MeasuredSize().x, 150);
  label.text = "a\nb<br>c";
  label.overflow = Text::Overflow::Visible;
  EXPECT_EQ(label.LineCount(), 3);
  label.wraps = true;
  label.text = "Donaudampfschifffahrtsgesellschaft";  // no place to break
  EXPECT_GT(label.LineCount(), 1);
  label.text = "";
  EXPECT_EQ(label.LineCount(), 0);
}

TEST_F(Words, WishesAreThoseOfTheUnbrokenText) {
  label.text = "one two three four five six";
  const float whole = label.Wants(Axis::X).preferred;
  label.GetNode().SetSize({whole, 50});
  EXPECT_EQ(label.LineCount(), 1);  // exactly enough room
  EXPECT_NEAR(label.Wants(Axis::Y).preferred, 50, 1);
  // The 20 units more than half leave room for a break that does not come exactly in the middle.
  EXPECT_NEAR(label.MeasuredSize(whole / 2 + 20).y, 100, 1);
}

TEST_F(Words, CaretsAndLinksFollowTheLetters) {
  label.text = "ab <link=shop>cd</link>";
  // Places count letters without tags, so 5 is the end. CaretAt measures from the node's left
  // side, while CharacterAt and LinkAt take places of the scene, hence the 100 added; 1380 is in
  // the first line.
  const float start = label.CaretAt(0).x, behind = label.CaretAt(5).x;
  EXPECT_NEAR(start, 0, 0.1f);
  EXPECT_NEAR(behind, label.MeasuredSize().x, 0.1f);
  EXPECT_LT(label.CaretAt(1).x, label.CaretAt(2).x);
  EXPECT_EQ(label.CharacterAt({100 + label.CaretAt(2).x + 1, 1380}), 2u);
  EXPECT_EQ(label.CharacterAt({2000, 1380}), 5u);
  EXPECT_EQ(label.LinkAt({100 + label.CaretAt(4).x, 1380}), "shop");
  EXPECT_FALSE(label.LinkAt({100 + label.CaretAt(1).x, 1380}));

  label.text = "\u05d0\u05d1\u05d2";  // Hebrew: the first letter is the rightmost
  EXPECT_GT(label.CaretAt(0).x, label.CaretAt(1).x);
  EXPECT_NEAR(label.CaretAt(3).x, 0, 0.1f);
  EXPECT_EQ(label.CharacterAt({100, 1380}), 3u);
  label.leftToRight = true;
  EXPECT_LT(label.CaretAt(0).x, label.CaretAt(1).x);
}

TEST_F(Words, ArabicLettersJoin) {
  // Apart, the letters take more room than joined.
  const std::string joined = "\u0628\u0628\u0628", apart = "\u0628\u200c\u0628\u200c\u0628";
  // The character U+200C between the letters keeps them from joining.
  EXPECT_LT(Width(joined), Width(apart) * 0.9f);
  EXPECT_NEAR(Width("\u0628\u064e"), Width("\u0628"), 0.1f);  // a vowel sign takes none
}

TEST_F(Words, WhatPeopleWriteIsNoTag) {
  for (const char* name : {"<color=red>ADMIN", "</b>", "a<b>c", "b", "><", "<<b>>"}) {
    label.rich = false;
    const float plain = Width(name), bracketed = Width("<" + std::string(name) + ">");
    label.rich = true;
    EXPECT_NEAR(Width(Text::Plain(name)), plain, 0.1f) << name;
    // The name b between brackets makes a real tag, as Plain does not see the brackets put around
    // its result.
    if (std::string_view(name) != "b") {
      EXPECT_NEAR(Width("<" + Text::Plain(name) + ">"), bracketed, 0.1f) << name;
    }
  }
}

TEST_F(Words, EveryCharacterShowsSomething) {
  const Rect area{100, 1300, 300, 100};
  label.size = 80;
  for (const char* text : {"中", "の", "한", "ไ", "♥", "☎", "a\xff", "\xef\xb7\x90"}) {
    label.text = text;
    Show();
    // Both are asked, as a letter that has a width could still be drawn blank.
    EXPECT_GT(Light(area), 0.01f) << text;
    EXPECT_GT(label.MeasuredSize().x, 20) << text;
  }
}

TEST_F(Words, AnEmojiIsOneColouredPicture) {
  label.size = 80;
  const float one = Width("😀");
  EXPECT_NEAR(one, 80, 10);
  // Each of these is several code points that must take the room of one picture.
  for (const char* emoji : {"👨‍👩‍👧", "👍🏽", "🇮🇱", "❤️", "1️⃣", "🏴󠁧󠁢󠁳󠁣󠁴󠁿"})
    EXPECT_NEAR(Width(emoji), one, 12) << emoji;
  EXPECT_NEAR(Width("😀😀"), one * 2, 1);
  label.text = "😀";
  Show();
  const Color face = At(100 + one / 2, 1340);
  // Much more red than blue: the picture keeps colours of its own and is no plain white shape.
  EXPECT_GT(face.r, face.b + 0.3f);
}

TEST_F(Words, FollowTheirNodeAndItsSize) {
  label.text = "IIII";
  label.size = 80;
  Show();
  const float light = Light({100, 1300, 200, 100});
  Node& node = label.GetNode();
  // The second place is a quarter pixel further right and 2.5 pixels lower, so the letters must
  // keep their light between pixels too.
  for (const Vector2 place : {Vector2{300, 700}, Vector2{301, 690}}) {
    node.SetAnchoredPosition(place);
    Show();
    EXPECT_NEAR(Light({place.x, place.y + 300, 200, 100}), light, 0.03f);
    EXPECT_EQ(Light({100, 1300, 200, 100}), 0);
  }
  node.SetScale({3, 3, 1});
  Show();
  // The node grows from its lower left corner: 690 + 3 * 300 = 1590.
  EXPECT_NEAR(Light({301, 1590, 600, 300}), light, 0.03f);
  node.SetScale({0.5f, 1, 1});  // half turned away
  Show();
  EXPECT_NEAR(Light({301, 990, 100, 100}), light, 0.03f);
}

TEST_F(Words, OutlinesAndShadowsWiden) {
  label.text = "IIII";
  label.size = 80;
  const Rect area{90, 1290, 200, 110};
  Show();
  const float plain = Light(area);
  label.outline = 4;
  label.outlineColor = Color::White();
  Show();
  const float outlined = Light(area);
  EXPECT_GT(outlined, plain * 1.5f);
  label.shadow = {0, -20};
  label.shadowColor = Color::White();
  Show();
  EXPECT_GT(Light(area), outlined);
}

TEST_F(Words, AnUnchangedFrameAllocatesNothing) {
#if !defined(__SANITIZE_ADDRESS__)
  GTEST_SKIP() << "counted by the sanitizer's allocator";
#else
  ASSERT_TRUE(Screen::Open({Screen::Kind::Measured, 270, 480, ""}));
  label.text = "A <b>rich</b> text \u05d0\u05d1\u05d2";
  label.outline = 2;
  Node& masked = Box(0, 0, 500, 500);
  masked.Add<Mask>().radius = 30;
  Fill(Box(10, 10, 900, 900, &masked), {1, 0, 0, 1}).mode = Image::Mode::Filled;
  // The first frames may still allocate what later ones use again.
  Frames(3);
  // Static because the hook is a plain function, which cannot capture. The flag is per thread, so
  // that just this thread's allocations add to the count.
  static int allocations;
  static thread_local bool isCounting;
  isCounting = true;
  allocations = 0;
  // Installed once, even if the test is repeated; afterwards the flag keeps the hook from
  // counting.
  static const bool hooked = __sanitizer_install_malloc_and_free_hooks([](const volatile void*, std::size_t) { allocations += isCounting; },
                                                                       [](const volatile void*) {});
  ASSERT_TRUE(hooked);
  Frames(2);
  // Copied first, as the checks may allocate themselves.
  const int counted = allocations;
  EXPECT_EQ(counted, 0);
  const auto noticed = std::make_unique<int>(1);  // proves that allocations are counted
  EXPECT_GT(allocations, counted);
  isCounting = false;
#endif
}

}  // namespace
