/*
 * Checks buttons, toggles, sliders, text fields and a dropdown by touching and typing as a player
 * would, then reading their state, their look and the values their events reported. Most cases
 * collect the events in a string or vector, which shows the order and also that nothing was
 * reported twice. Gestures take effect when a frame runs, while setters such as SetValue, SetOn
 * and SetText report at once. Text fields have a fixture of their own, as they need a label and a
 * placeholder.
 */
#include "Engine/UI/Button.h"
#include "Engine/UI/Canvas.h"
#include "Engine/UI/Dropdown.h"
#include "Engine/UI/Image.h"
#include "Engine/UI/LayoutGroup.h"
#include "Engine/UI/Slider.h"
#include "Engine/UI/Text.h"
#include "Engine/UI/TextField.h"
#include "Engine/UI/Toggle.h"
#include "Tests/Engine/UI/Stage.h"

namespace {

using namespace Engine;

struct WidgetTest : StageTest {
  // Puts the component on a Box, whose TouchArea makes it touchable.
  template <class T>
  static T& Widget(const std::string& name, Rect area, Node* parent = nullptr) {
    return Box(name, area, parent).Add<T>();
  }
};

// ---- States

TEST_F(WidgetTest, StatesShowAsTint) {
  auto& button = Widget<Button>("button", {0, 0, 100, 100});
  // A frame lasts 0.1 seconds here unless told otherwise, so one frame is half of this fade and
  // two complete it.
  button.colors = {.normal = {1, 1, 1, 1}, .pressed = {0, 1, 1, 1}, .selected = {1, 0, 1, 1}, .disabled = {0, 0, 0, 1}, .fadeTime = 0.2f};
  // A reference, so it shows the current tint after each frame.
  const Color& tint = button.GetNode().Get<TouchArea>()->tint;
  Input::Press({10, 10});
  Frames(1);
  EXPECT_NEAR(tint.r, 0.5f, 0.001f) << "half way";
  Frames(1);
  EXPECT_EQ(tint, button.colors.pressed);
  Input::Release();
  Frames(10);
  // The press also selected the button, so it doesn't go back to the normal color until the
  // selection is taken away below.
  EXPECT_EQ(tint, button.colors.selected);
  button.interactable = false;
  Frames(10);
  EXPECT_EQ(tint, button.colors.disabled);
  button.interactable = true;
  Input::Select(nullptr);
  Frames(10);
  EXPECT_EQ(tint, button.colors.normal);
}

TEST_F(WidgetTest, StatesShowAsSpriteWithoutLosingWhatTheProgramSets) {
  Sprite own, pressed, other;
  // No Box is needed, as the Image itself receives the touches.
  Node& node = Place("button", {0, 0, 100, 100});
  auto& image = node.Add<Image>();
  image.sprite = &own;
  auto& button = node.Add<Button>();
  button.transition = Selectable::Transition::Sprite;
  button.sprites.pressed = &pressed;
  Input::Press({10, 10});
  Frames(1);
  EXPECT_EQ(image.sprite, &pressed);
  Input::Release();
  Frames(1);
  EXPECT_EQ(image.sprite, &own);
  // The handler sets a sprite while the button is about to put its own one back. The new sprite
  // has to win.
  button.onClick.Add([&] { image.sprite = &other; });
  Input::Press({10, 10});
  Frames(1);
  Input::Release();
  Frames(2);
  EXPECT_EQ(image.sprite, &other);
}

TEST_F(WidgetTest, APressedButtonShrinksAndReturns) {
  auto& button = Widget<Button>("button", {0, 0, 100, 100});
  button.transition = Selectable::Transition::Scale;
  button.GetNode().SetScale({2, 2, 1});
  Input::Press({10, 10});
  Frames(5);
  // The button shrinks to 95 percent of the scale it had, 2 * 0.95 = 1.9, not to a fixed size, and
  // later returns to that scale.
  EXPECT_NEAR(button.GetNode().Scale().x, 1.9f, 0.001f);
  Input::Release();
  Frames(5);
  EXPECT_NEAR(button.GetNode().Scale().x, 2, 0.001f);
}

TEST_F(WidgetTest, ClicksNeedAnInteractableButton) {
  Node& panel = Place("panel", {0, 0, 500, 500});
  auto& group = panel.Add<Group>();
  auto& button = Widget<Button>("button", {0, 0, 100, 100}, &panel);
  int clicks = 0, sounds = 0;
  button.onClick.Add([&] { ++clicks; });
  // This event is static and shared by all buttons. The handler refers to a local variable, so it
  // must be removed before the function ends.
  const auto id = Button::clicked.Add(&button, [&](Button&) { ++sounds; });
  Tap(button.GetNode());
  EXPECT_EQ(clicks, 1);
  button.interactable = false;
  Tap(button.GetNode());
  button.interactable = true;
  // A group further up switches off the buttons below it, even if they are interactable
  // themselves.
  group.interactable = false;
  Tap(button.GetNode());
  EXPECT_EQ(clicks, 1);
  // The button's own group cuts the link to the panel's group, so clicks count again.
  button.GetNode().Add<Group>().ignoresParentGroups = true;
  Tap(button.GetNode());
  EXPECT_EQ(clicks, 2);
  EXPECT_EQ(sounds, 2);
  Button::clicked.Remove(id);
}

// ---- Toggles

TEST_F(WidgetTest, AGroupHoldsOneToggleOn) {
  auto& group = Node::New("group").Add<ToggleGroup>();
  std::vector<Toggle*> toggles;
  std::string log;
  for (int i = 0; i < 3; ++i) {
    auto& toggle = Widget<Toggle>(std::to_string(i), {i * 100.f, 0, 90, 90});
    toggle.SetGroup(&group);
    // Takes i by value, as the handlers run after the loop's variable is gone.
    toggle.onValueChanged.Add([&log, i](bool on) { log += (on ? "+" : "-") + std::to_string(i); });
    toggles.push_back(&toggle);
  }
  Frames(1);
  EXPECT_EQ(std::exchange(log, {}), "+0") << "one has to be on";
  Tap(toggles[2]->GetNode());
  // The old toggle reports off before the new one reports on.
  EXPECT_EQ(std::exchange(log, {}), "-0+2");
  Tap(toggles[2]->GetNode());
  toggles[2]->SetOn(false);
  EXPECT_EQ(log, "") << "the last one stays on";
  EXPECT_EQ(group.FirstActive(), toggles[2]);
  // Unlike a tap or SetOn(false), this may turn off the last one too.
  group.SetAllOff();
  EXPECT_EQ(std::exchange(log, {}), "-2");
  EXPECT_FALSE(group.IsAnyOn());
  group.allowsNone = true;
  toggles[1]->SetOn(true);
  // Turns the toggle off silently, so the log holds just the "+1" from before.
  toggles[1]->SetOnWithoutNotify(false);
  EXPECT_EQ(log, "+1");
}

// ---- Sliders

TEST_F(WidgetTest, ASliderFollowsTheFinger) {
  auto& slider = Widget<Slider>("slider", {100, 0, 200, 50});
  Node& handle = Box("handle", {0, 0, 20, 50}, &slider.GetNode());
  // With the pivot in the middle, Position is the handle's center.
  handle.SetPivot({0.5f, 0.5f});
  Node& fill = Place("fill", {0, 0, 0, 50}, &slider.GetNode());
  slider.handle = &handle;
  slider.fill = &fill;
  slider.maxValue = 10;
  slider.wholeNumbers = true;
  std::vector<float> values;
  slider.onValueChanged.Add([&](float value) { values.push_back(value); });
  // Whole numbers round 4.3 to 4, so the second call changes nothing and is not reported. The
  // slider is 200 wide for 10 steps, 20 each: the fill is 80 wide and the handle sits at 100 + 80.
  slider.SetValue(4.3f);
  slider.SetValue(4);
  EXPECT_EQ(values, std::vector<float>{4});
  EXPECT_NEAR(fill.Size().x, 80, 0.01f);
  EXPECT_NEAR(handle.Position().x, 180, 0.01f);

  // The press lands on the handle, 5 right of its center, and changes no value. At 225 the center
  // goes to 220, which is (220 - 100) / 20 = 6, and 1000 is held at the maximum.
  Input::Press({185, 25});
  Input::Drag({225, 25});
  Input::Drag({1000, 25});
  Input::Release();
  Frames(1);
  EXPECT_EQ(values, (std::vector<float>{4, 6, 10})) << "it keeps its distance to the finger";
  // Beside the handle the value jumps to the finger: (120 - 100) / 20 = 1.
  Input::Tap(Vector2{120, 25});
  Frames(1);
  EXPECT_EQ(slider.Value(), 1);
  // Value respects the new limit at once, but the listeners hear of it with the next frame.
  slider.minValue = 3;
  EXPECT_EQ(slider.Value(), 3);
  Frames(1);
  EXPECT_EQ(values.back(), 3);
  // Now the maximum lies at the left end, x = 100.
  slider.direction = Track::Direction::RightToLeft;
  slider.SetValue(10);
  EXPECT_NEAR(handle.Position().x, 100, 0.01f);
}

// ---- Text fields

struct TextFieldTest : WidgetTest {
  TextField& field = Widget<TextField>("field", {0, 0, 300, 60});
  std::string log;
  TextFieldTest() {
    field.label = &Place("label", {0, 0, 300, 60}, &field.GetNode()).Add<Text>();
    field.placeholder = &Place("placeholder", {0, 0, 300, 60}, &field.GetNode());
    field.onValueChanged.Add([this](const std::string& text) { log += text + "|"; });
    field.onEndEdit.Add([this](const std::string& text) { log += "end " + text + "|"; });
  }
  ~TextFieldTest() override { World::Clear(); }  // ending an edit writes to the log, which must still exist
  // The frame is what hands the typed text to the field. Keys pushed before it are handled first,
  // in their order.
  void Type(const std::string& text) {
    Input::Type(text);
    Frames(1);
  }
};

TEST_F(TextFieldTest, TypingGoesToTheFocusedField) {
  // No field has the focus yet, so this text is dropped and must not turn up later.
  Type("lost");
  Tap(field.GetNode());
  EXPECT_TRUE(field.IsFocused());
  EXPECT_EQ(Input::ShownKeyboard(), Keyboard::Text);
  Type("añ");
  // The caret steps over a whole character, though ñ takes two bytes in UTF-8. The b then lands
  // between the two, and Backspace later removes ñ as a whole.
  Input::Push(Key::Left);
  Type("b");
  EXPECT_EQ(field.GetText(), "abñ");
  EXPECT_EQ(field.label->text, "abñ");
  EXPECT_FALSE(field.placeholder->IsActive());
  Input::Push(Key::End);
  Input::Push(Key::Backspace);
  Frames(1);
  EXPECT_EQ(std::exchange(log, {}), "a|añ|abñ|ab|");
  Input::Push(Key::SelectAll);
  // Typing over a selection reports twice: the empty text once the selection is gone, then the new
  // character.
  Type("x");
  EXPECT_EQ(field.GetText(), "x");
  Input::Tap(Vector2{900, 900});
  Frames(1);
  EXPECT_EQ(log, "|x|end x|");
  EXPECT_EQ(Input::ShownKeyboard(), Keyboard::None);
  // After the tap elsewhere the field no longer listens, so y is not in the log. SetText still
  // reports, which adds the last bar.
  Type("y");
  field.SetText("");
  EXPECT_EQ(log, "|x|end x||");
  EXPECT_TRUE(field.placeholder->IsActive());
}

TEST_F(TextFieldTest, OnlyFittingCharactersAreTaken) {
  using Kind = TextField::ContentKind;
  struct Case {
    Kind kind;
    std::string typed, text, shown;
  };
  // A minus counts just at the start of an integer. A comma becomes the decimal point, and a
  // second point is dropped. Alphanumeric refuses ñ, while names take letters of other scripts,
  // hyphens and spaces but no digits. Hidden text shows one star for each character, not for each
  // byte.
  for (const auto& [kind, typed, text, shown] : std::vector<Case>{{Kind::Standard, "a b\n7", "a b7", "a b7"},
                                                                  {Kind::Integer, "-1-2.a3", "-123", "-123"},
                                                                  {Kind::Decimal, "1,5.2", "1.52", "1.52"},
                                                                  {Kind::Alphanumeric, "a_b 9ñ", "ab9", "ab9"},
                                                                  {Kind::Name, "Ana-דנה 3", "Ana-דנה ", "Ana-דנה "},
                                                                  {Kind::Email, "a b@c.d;", "ab@c.d", "ab@c.d"},
                                                                  {Kind::Password, "pä", "pä", "**"},
                                                                  {Kind::Pin, "12x", "12", "**"}}) {
    // Emptied before the kind changes, so that no case starts with text from the one before.
    field.SetText("");
    field.contentKind = kind;
    field.Activate();
    Type(typed);
    EXPECT_EQ(field.GetText(), text);
    EXPECT_EQ(field.label->text, shown);
  }
  field.contentKind = Kind::Standard;
  field.SetText("");
  field.characterLimit = 3;
  // Returning 0 drops the character, anything else replaces it. So a, b and c become b, c and d, x
  // is dropped, and the last d no longer fits the limit of 3.
  field.onValidateInput = [](const std::string&, int, char32_t typed) { return typed == 'x' ? 0 : typed + 1; };
  Type("axbcd");
  EXPECT_EQ(field.GetText(), "bcd");
  // SetText is cut to the limit but doesn't pass the validator, which would have made it 234.
  field.SetText("12345");
  EXPECT_EQ(field.GetText(), "123");
}

// Edits the text and the caret itself instead of just judging the character. A digit that comes
// when two are there starts a new text.
struct TwoDigits : Component, ITextValidator {
  char32_t Validate(std::string& text, int& caret, char32_t typed) override {
    if (typed < '0' || typed > '9') return 0;
    if (text.size() == 2) text.clear();
    text += char(typed);
    caret = int(text.size());
    return typed;
  }
};

TEST_F(TextFieldTest, AValidatorMayStartAnew) {
  // The limit must not stop the third digit before the validator sees it. Typing 1a23 gives 1,
  // then 12 with the a refused, then 3 alone with the caret behind it.
  field.characterLimit = 2;
  field.validator = &field.GetNode().Add<TwoDigits>();
  field.Activate();
  Type("1a23");
  EXPECT_EQ(field.GetText(), "3");
  EXPECT_EQ(field.CaretPosition(), 1);
}

// ---- Dropdown

TEST_F(WidgetTest, ADropdownOffersItsOptionsAboveEverything) {
  Node& screen = Place("screen", {0, 0, 1080, 1920});
  auto& dropdown = Widget<Dropdown>("dropdown", {100, 1000, 200, 100}, &screen);
  dropdown.options = {{"one"}, {"two"}, {"three"}};
  dropdown.captionText = &Place("caption", {0, 0, 200, 100}, &dropdown.GetNode()).Add<Text>();
  dropdown.captionText->touchable = false;
  // Hangs directly below the dropdown, from y = -300 to 0 in its parent.
  Node& list = Place("template", {0, -300, 200, 300}, &dropdown.GetNode());
  list.Add<ColumnLayout>().childControlHeight = false;
  dropdown.listTemplate = &list;
  Node& item = Box("item", {0, 0, 200, 80}, &list);
  auto& parts = item.Add<DropdownItem>();
  parts.toggle = &item.Add<Toggle>();
  parts.text = &Place("text", {0, 0, 200, 80}, &item).Add<Text>();
  // The template stays inactive and serves as a pattern. What opens is a separate node, found
  // below by its name.
  list.SetActive(false);
  // As first sibling the cover lies beneath the dropdown, so the tap still reaches the dropdown.
  Box("cover", {0, 0, 1080, 1920}, &screen).SetAsFirstSibling();
  int chosen = -1;
  dropdown.onValueChanged.Add([&](int value) { chosen = value; });

  Tap(dropdown.GetNode());
  Frames(1);
  const Node* shown = dropdown.GetNode().Find("Dropdown List");
  ASSERT_TRUE(shown);
  // The nodes are named after index and text of their option, so these strings are part of what is
  // checked.
  const Node* second = shown->Find("Item 1: two");
  ASSERT_TRUE(second);
  EXPECT_EQ(second->Get<DropdownItem>()->text->text, "two");
  EXPECT_TRUE(shown->Find("Item 0: one")->Get<Toggle>()->IsOn());
  // Choosing an option reports its index, updates the caption and removes the list.
  Tap(*second);
  EXPECT_EQ(chosen, 1);
  EXPECT_EQ(dropdown.captionText->text, "two");
  EXPECT_FALSE(dropdown.GetNode().Find("Dropdown List"));

  Tap(dropdown.GetNode());
  // Lies outside both the dropdown and its list. The Blocker, a node under the screen while the
  // list is open, must be gone afterwards, and the value stays as it was.
  Input::Tap(Vector2{900, 100});
  Frames(1);
  EXPECT_FALSE(dropdown.IsShown()) << "a touch beside it closes it";
  EXPECT_FALSE(screen.Find("Blocker"));
  EXPECT_EQ(dropdown.Value(), 1);
}

}  // namespace
