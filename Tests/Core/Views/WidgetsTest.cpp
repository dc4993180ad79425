/*
 * Drives interface components with simulated touches, typing and frames, then reads back what a
 * player would see: texts, positions, colours and active nodes. Some tests assemble a component by
 * hand on the fixture's node, others make it from a template and look up its parts by name. Time
 * moves only when Frames is called, by 0.1 s a frame unless a length is given, so the delays and
 * speeds checked below are counted in frames.
 */
#include "Core/Base/VSLBehaviours.h"
#include "Core/Helpers/VSLFormatters.h"
#include "Core/Views/SpriteScale.h"
#include "Core/Views/TabMenu.h"
#include "Core/Views/VSLButtons.h"
#include "Core/Views/VSLInputFields.h"
#include "Core/Views/VSLNumberLabels.h"
#include "Core/Views/VSLRadialProgressBar.h"
#include "Core/Views/VSLSwipeDetectors.h"
#include "Core/Views/VSLTextComponent.h"
#include "Engine/Kits/StandIn.h"
#include "Tests/Core/Content.h"
#include "Tests/Core/Views/Templates.h"

namespace Vostrel {
namespace {

using testing::ElementsAre;

// The test framework constructs a new fixture for each test, so the node starts without the
// components another test added.
struct Widgets : TemplatesTest {
  Node& node = Node::New("widget");
};

TEST_F(Widgets, AButtonsIconSinksWhileItIsPressed) {
  auto& button = Make<Button>("ui/icon_button");
  const auto& icon = *button.GetNode().Find("icon");
  // Returns how far the icon dropped while held: y grows upwards, so a sunk icon gives a positive
  // number and an unmoved one gives 0. It also checks that letting go brings the icon back to
  // exactly where it was.
  const auto pressed = [&] {
    const auto rest = icon.AnchoredPosition().y;
    const auto place = button.GetNode().Position();
    Input::Press({place.x, place.y});
    Frames(1);
    const auto sunk = rest - icon.AnchoredPosition().y;
    Input::Release();
    Frames(1);
    EXPECT_EQ(icon.AnchoredPosition().y, rest);
    return sunk;
  };
  Frames(1);
  EXPECT_GT(pressed(), 0);
  button.interactable = false;
  EXPECT_EQ(pressed(), 0);
  button.interactable = true;
  // The button is interactable again here, so it is the switched-on toggle alone that keeps the
  // icon still.
  button.GetNode().Add<Toggle>().SetOn(true);
  EXPECT_EQ(pressed(), 0);
}

// ---- Texts

TEST_F(Widgets, LabelsFormatTheirValues) {
  auto& text = node.Add<Text>();
  auto& label = node.Add<VSLTextComponent>();
  label.SetText(5);
  EXPECT_EQ(text.text, "5");
  label.textFormat = "{0} of {1}";
  label.SetText(5, 7);
  EXPECT_EQ(text.text, "5 of 7");
  // A format passed with the call wins over textFormat, which still holds "{0} of {1}" at this
  // point.
  label.SetText(5, false, "<b>{0}</b>");
  EXPECT_EQ(text.text, "<b>5</b>");
  label.textFormat = "{0}!";
  label.SetFormatProvider(std::make_shared<VSLCurrencyFormatProvider>());
  // The provider turns the number into "12.3K" and textFormat then adds the exclamation mark, so
  // both take part.
  label.SetText(12'300);
  EXPECT_EQ(text.text, "12.3K!");
}

TEST_F(Widgets, ALaterTextReplacesOneThatWaits) {
  auto& text = node.Add<Text>();
  auto& label = node.Add<VSLTextComponent>();
  label.SetText("now", true);
  EXPECT_EQ(text.text, "now");
  label.delaySeconds = 0.5f;
  // The flag asks for the delay. "first" would be due after 0.5 s, but "second" comes at 0.3 s and
  // starts a new wait that ends at 0.8 s. At 0.7 s the old text must still stand, which shows that
  // "first" was dropped and not merely overtaken.
  label.SetText("first", true);
  Frames(3);
  label.SetText("second", true);
  Frames(4);
  EXPECT_EQ(text.text, "now");
  Frames(2);
  EXPECT_EQ(text.text, "second");
  node.SetActive(false);
  // On an inactive node the text is set at once, although the delay is still 0.5 s.
  label.SetText("hidden", true);
  EXPECT_EQ(text.text, "hidden");
}

TEST_F(Widgets, NumbersRollExactlyAndBack) {
  auto& text = node.Add<Text>();
  auto& label = node.Add<VSLTextComponent>();
  // This is 2^53 - 1, the end of the range in which a double holds every integer. A roll that
  // ended on a float would miss it by many units, so the last step has to land on the integer
  // itself.
  label.RollTo(9'007'199'254'740'991);
  Frames(5);
  EXPECT_NE(text.text, "");
  EXPECT_NE(text.text, "9,007,199,254,740,991");
  Frames(7);
  EXPECT_EQ(text.text, "9,007,199,254,740,991");
  // The roll back is cut short after 0.5 s, so the next one sets out from somewhere in between and
  // must still end on the exact number.
  label.RollTo(0);
  Frames(5);
  label.RollTo(9'007'199'254'740'991);
  Frames(12);
  EXPECT_EQ(text.text, "9,007,199,254,740,991");
}

TEST_F(Widgets, CountersEndWithAPlus) {
  auto& text = node.Add<Text>();
  auto& limited = node.Add<VSLTextNumberLimited>();
  limited.SetValue(999);
  EXPECT_EQ(text.text, "999");
  limited.SetValue(1000);
  EXPECT_EQ(text.text, "999+");

  auto& counter = Make<VSLCounterIndicator>("ui/counter");
  const Node& badge = *counter.GetNode().Find("indicator");
  // A hidden badge counts as an empty text, so one string tells both whether the badge is shown
  // and what it says.
  const auto shown = [&](std::uint32_t count) {
    counter.SetCounter(count);
    return badge.IsActive() ? Label(counter, "text").text : "";
  };
  // A braced list is evaluated from left to right, so these calls run in this order on one
  // counter. The last 0 therefore checks that a badge already shown is hidden again.
  EXPECT_THAT((std::vector{shown(0), shown(5), shown(1200), shown(0)}), ElementsAre("", "5", "999+", ""));
}

TEST_F(Widgets, RingsFillFromTheTop) {
  auto& ring = Make<VSLRadialProgressBar>("ui/progress_ring");
  const Node& pearl = *ring.GetNode().Find("_progressBarEndElementsHolder");
  struct Case {
    float progress, filled;
    Vector2 end;
  };
  // The end piece runs clockwise on a circle of radius 88: a quarter lies at the right, a half at
  // the bottom. 1.7 is cut to 1, which brings the piece back to the top, where 0 has it too.
  for (const auto& [progress, filled, end] : {Case{0, 0, {0, 88}}, {0.25f, 0.25f, {88, 0}}, {0.5f, 0.5f, {0, -88}}, {1.7f, 1, {0, 88}}}) {
    ring.UpdateProgress(progress);
    EXPECT_FLOAT_EQ(ring.CurrentFillAmount(), filled);
    EXPECT_LT((Vector2(pearl.LocalPosition()) - end).Length(), 0.01f) << progress;
  }
}

// ---- Buttons and fields

TEST_F(Widgets, ButtonsCanWantSeveralClicks) {
  auto& button = node.Add<Button>();
  auto& several = node.Add<MultiClickButton>();
  int fired = 0, told = 0;
  button.onClick.Add([&] { ++fired; });
  several.onMultiClick.Add([&](MultiClickButton&) { ++told; });
  Frames(10);
  // The time passes as one long frame before the click. The result is the running total of
  // onClick, so an unchanged number means that the click was held back.
  const auto click = [&](double secondsLater) {
    Frames(1, secondsLater);
    button.Click();
    return fired;
  };
  EXPECT_EQ(click(1), 0);
  EXPECT_EQ(click(0.3), 0);  // too late: it counts as the first of a new series
  EXPECT_EQ(click(0.2), 1);
  // The click before completed a pair, so this one opens a new pair and fires nothing. The next
  // completes it, 0.1 s later.
  EXPECT_EQ(click(0.1), 1);
  EXPECT_EQ(click(0.1), 2);
  EXPECT_EQ(told, 2);
}

TEST_F(Widgets, ButtonsLookDisabledAndCanStillBePressed) {
  node.Add<Image>();
  auto& button = node.Add<Button>();
  auto& look = node.Add<VSLCustomUIButtonComponent>();
  button.transition = Selectable::Transition::Tint;
  button.colors.disabled = {1, 0, 0, 1};
  // The disabled look is put into the pressed colour, while the disabled colour and interactable
  // stay as they were. That is how the button can look grey and still take clicks.
  look.SetState(false);
  EXPECT_EQ(button.colors.pressed, Color(0.5f, 0.5f, 0.5f, 1));
  EXPECT_EQ(button.colors.disabled, Color(1, 0, 0, 1));
  EXPECT_TRUE(button.interactable);
}

TEST_F(Widgets, NameFieldsKeepTheCaretWhereTheNameGrows) {
  auto& field = Make<RTLInputFieldView>("ui/name_field");
  const Node& caret = *field.GetNode().FindDescendant("_caret");
  const Node& hint = *field.GetNode().FindDescendant("_placeholder");
  std::string told;
  field.Init("Amelia", [&](const std::string& name) { told = name; });
  EXPECT_FALSE(hint.IsActive());
  EXPECT_TRUE(caret.IsActive());
  // Typing replaces the whole name, "Amelia" leaves no trace. The two spaces at the end must reach
  // the callback and also push the caret on, which a text measured without its trailing spaces
  // would not do.
  Input::Type("Ann  ");
  Frames(1);
  EXPECT_EQ(told, "Ann  ");
  EXPECT_EQ(caret.AnchorMin().x, 1);
  EXPECT_EQ(caret.AnchoredPosition().x, 18);
  // The Hebrew word is handed on with its letters in reverse order, while the Latin part keeps its
  // own. The caret moves to the left edge, since that is where such a name grows.
  field.SetText("Ann שלום");
  EXPECT_EQ(told, "Ann םולש");
  EXPECT_EQ(caret.AnchorMin().x, 0);
  Input::Select(nullptr);
  EXPECT_FALSE(caret.IsActive());
  EXPECT_FALSE(hint.IsActive());
  // The hint needs both an empty name and a field that is not selected. With a name present,
  // leaving the field above hid the caret but brought no hint.
  field.SetText("");
  Input::Select(&field.GetNode());
  Input::Select(nullptr);
  EXPECT_TRUE(hint.IsActive());
}

TEST_F(Widgets, LabelsOpenTheirLinks) {
  StandIn kits;
  auto& label = Label(Make<Component>("ui/speech"), "text");
  label.touchable = true;
  label.GetNode().Add<VSLHyperlinkHandler>().textLabel = &label;
  // One tap on a web address and one on a plain word: the first must open the phone's browser, the
  // second is only logged. The count of 1 after both taps shows that the word was not opened as
  // well.
  for (const std::string link : {"https://dravik.example/terms", "terms"}) {
    label.text = "<link=" + link + ">These are our terms</link>";
    Input::Tap(label.GetNode());
    Frames(1);
  }
  EXPECT_EQ(kits.Count("phone.openUrl"), 1u);
  EXPECT_THAT(Logged(), testing::Contains("Clicked link with ID: terms"));
}

TEST_F(Widgets, ListsCanOpenElsewhere) {
  node.Add<Image>();
  auto& dropdown = node.Add<FocusDropdown>();
  dropdown.options = {{"One"}, {"Two"}};
  // The template is made inactive. The tap brings up a separate child named "Dropdown List", which
  // is the node examined below.
  dropdown.listTemplate = &Node::New("list", &node, false);
  Node::New("item", dropdown.listTemplate.Get()).Add<DropdownItem>();
  dropdown.dropDownRect = &Node::New("place");
  dropdown.dropDownRect->SetPosition({300, 700, 0});
  Input::Tap(node);
  Frames(1);
  const Node* list = node.Find("Dropdown List");
  ASSERT_TRUE(list);
  EXPECT_EQ(list->Position(), dropdown.dropDownRect->Position());
}

TEST_F(Widgets, FieldsAskForTheirKeyboard) {
  auto& number = Node::New("number").Add<FocusInputField>();
  auto& text = Node::New("text").Add<FocusRichInputField>();
  text.isIntegerNumber = false;
  // Select on the number field brings up no keyboard by itself; selecting its node through Input
  // does. The rich field below shows its keyboard straight from Select.
  number.Select();
  EXPECT_EQ(Input::ShownKeyboard(), Keyboard::None);
  Input::Select(&number.GetNode());
  EXPECT_EQ(Input::ShownKeyboard(), Keyboard::Number);
  text.Select();
  EXPECT_EQ(Input::ShownKeyboard(), Keyboard::Text);
}

// ---- Tabs and swipes

TEST_F(Widgets, OneTabIsCurrent) {
  auto& tabs = Make<TabMenu>("ui/tabs");
  // Joins the names of the tabs shown as active, so two active tabs at once would give a longer
  // string and fail. On the way it checks that each name is opaque when its tab is active and at a
  // quarter otherwise.
  const auto current = [&] {
    std::string names;
    for (const auto& tab : tabs.GetNode().Children()) {
      const bool isShown = tab->Find("activeSprite")->IsActive();
      EXPECT_EQ(tab->Find("nameText")->Get<Text>()->Alpha(), isShown ? 1 : 0.25f);
      if (isShown) names += tab->name;
    }
    return names;
  };
  tabs.ActivateTabItemByIndex(0);
  EXPECT_EQ(current(), "one");
  Frames(1);
  Input::Tap(*tabs.GetNode().Find("three"));
  Frames(1);
  EXPECT_EQ(current(), "three");
  // Choosing the current tab again must not switch it off, and an index past either end of the
  // list is ignored.
  tabs.ActivateTabItemByIndex(2);
  tabs.ActivateTabItemByIndex(3);
  tabs.ActivateTabItemByIndex(-1);
  EXPECT_EQ(current(), "three");
}

TEST_F(Widgets, ATouchGivesOneSwipe) {
  World::SetScreenSize({1080, 1920});
  std::vector<Vector2> swipes;
  node.Add<VSLSwipeDetectorComponent>().OnSwipeDetected.Add([&](Vector2 direction) { swipes.push_back(direction); });
  Frames(1);
  // Plays one whole touch along the given horizontal offsets from its starting point and returns
  // the swipes heard during it. The list is cleared first, so touches don't add up.
  const auto touch = [&](std::vector<float> path) {
    swipes.clear();
    Input::Press({500, 500});
    Frames(1);
    for (const float x : path) {
      Input::Drag({500 + x, 500});
      Frames(1);
    }
    Input::Release();
    Frames(2);
    return swipes;
  };
  // A drag of 54 is still too short on this screen, 55 is enough.
  EXPECT_THAT(touch({54}), ElementsAre());
  // The swipe is settled by the first offset that is long enough. Going on to 300 and then back to
  // -300 within the same touch adds nothing.
  EXPECT_THAT(touch({55, 300, -300}), ElementsAre(Vector2{1, 0}));
  EXPECT_THAT(touch({-200}), ElementsAre(Vector2{-1, 0}));
}

TEST_F(Widgets, SwipesOverANodeGoTwoWays) {
  const Content content{{{"Resources/book.xml",
                          "<node size='1000'><TouchArea/><BasicSwipeDetector _swipeMethod1='back.SetActive(true)' "
                          "_swipeMethod2='next.SetActive(true)'/><node name='back' active='false'/>"
                          "<node name='next' active='false'/></node>"}}};
  // A book keeps its opened page active, so each drag gets a book of its own. Dragging right runs
  // the first method and shows "back", dragging left the second and shows "next"; 90 either way is
  // too short for both.
  for (const auto& [way, seen] : std::map<float, std::string>{{-300, "next"}, {-90, ""}, {90, ""}, {300, "back"}}) {
    Node& book = Make<BasicSwipeDetector>("book").GetNode();
    Input::Press({540, 960});
    Input::Drag({540 + way, 960});
    Input::Release();
    Frames(1);
    std::string shown;
    for (const auto& page : book.Children()) shown += page->IsActive() ? page->name : "";
    EXPECT_EQ(shown, seen) << way;
    DestroyNow(&book);
  }
}

// ---- Small behaviours

TEST_F(Widgets, DrawnNumbersReachBothEnds) {
  const Content content{{{"Resources/dice.xml",
                          "<node><VSLRandomNumberGenerator _minRange='1' _maxRange='3' receiverEventNumberFormat='String' "
                          "_stringReceiverEvent='label.SetText'/><node name='label'><TextView _texts='.'/><Text/></node></node>"}}};
  auto& dice = Make<VSLRandomNumberGenerator>("dice");
  std::set<std::string> drawn;
  // With even draws, the chance that one of three numbers stays away for 200 rounds is below one
  // in 10^34. The set sorts its texts and drops repeats, so anything outside 1 to 3 would show up
  // as a further element.
  for (int i = 0; i < 200; ++i) {
    dice.GenerateRandomNumber();
    drawn.insert(Label(dice, "label").text);
  }
  EXPECT_THAT(drawn, ElementsAre("1", "2", "3"));
}

TEST_F(Widgets, SpritesKeepTheirShareOfTheWidth) {
  node.SetScale({0.5f, 0.6f, 1});
  node.Add<SpriteScale>();
  World::SetScreenSize({1620, 1920});
  Frames(1);
  // The width grew from 1080 to 1620, so x is multiplied by 1.5: 0.5 becomes 0.75. y is not
  // multiplied, which would give 0.9, but raised by the same 0.25 as x: 0.6 becomes 0.85.
  EXPECT_FLOAT_EQ(node.Scale().x, 0.75f);
  EXPECT_FLOAT_EQ(node.Scale().y, 0.85f);
  World::SetScreenSize({1080, 1920});
}

}  // namespace
}  // namespace Vostrel
