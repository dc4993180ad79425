/*
 * Binds events to methods by text and checks what a click or a call then runs. Bind looks names up
 * from root: methods of its components, their fields and its child nodes. The calls go into the
 * event's bound list, apart from the listeners that code adds, and run in order; an exception in
 * one is reported and the next still runs.
 */
#include "Engine/UI/Button.h"
#include "Tests/Engine/UI/Stage.h"

namespace {

using namespace Engine;

struct Owner : Component {
  int shown = 0;
  void Show(int page) { shown = page; }
  static void Describe(Description<Owner>& d) { d.Base<Component>().Methods<&Owner::Show>(); }
};

struct Dialog : Component {
  Ref<Owner> _owner;
  std::string log;
  void OnBackClick() { log += "back "; }
  void OnName(const std::string& name) { log += name + " "; }
  void Fail() { throw std::runtime_error("no"); }
  static void Describe(Description<Dialog>& d) {
    d.Base<Component>().Fields<&Dialog::_owner>().Methods<&Dialog::OnBackClick, &Dialog::OnName, &Dialog::Fail>();
  }
};

struct EventTest : StageTest {
  Node& root = Node::New("root");
  Dialog& dialog = root.Add<Dialog>();
  Node& panel = Node::New("panel", &root);
  Owner& owner = panel.Add<Owner>();
  Button& button = Node::New("button", &root).Add<Button>();
};

TEST_F(EventTest, TextLeadsToMethods) {
  std::string error;
  const auto bind = [&](std::string_view text) { return Bind(button.onClick.bound, root, text, error); };
  // The name owner means the field _owner, and panel the child node. Spaces around an argument are
  // dropped.
  EXPECT_TRUE(bind("OnBackClick; OnName( two words );owner.Show(3);panel.Show(4)"));
  EXPECT_TRUE(bind("panel.SetActive(false)"));
  // A wrong text is refused when it is bound and adds no call. For owner.Missing the type of the
  // field is enough, as _owner is still empty.
  for (const auto* wrong : {"Missing", "nobody.Show(1)", "panel.Missing", "OnName(x", "owner.Missing"}) {
    error.clear();
    EXPECT_FALSE(bind(wrong)) << wrong;
    EXPECT_NE(error, "");
  }
  std::string reported;
  SetReportSink({{}, [&](const std::exception& failure, const auto&) { reported += failure.what(); }});
  button.Click();
  EXPECT_EQ(dialog.log, "back two words ");
  EXPECT_EQ(reported, "Dialog._owner.Show: nothing is there");
  EXPECT_EQ(owner.shown, 4);
  EXPECT_FALSE(panel.IsActive());
  dialog._owner = &owner;
  panel.Get<Owner>()->shown = 0;
  // Takes away SetActive and panel.Show, so the 3 can come just from owner.Show.
  button.onClick.bound.calls.pop_back();
  button.onClick.bound.calls.pop_back();
  button.Click();
  EXPECT_EQ(owner.shown, 3);
  SetReportSink({});
}

TEST_F(EventTest, ListenersAreKeptApartFromWhatDataBound) {
  std::string error, reported;
  ASSERT_TRUE(Bind(button.onClick.bound, root, "Fail;OnBackClick", error));
  int calls = 0;
  button.onClick.Add([&] { ++calls; });
  SetReportSink({{}, [&](const std::exception& failure, const auto&) { reported = failure.what(); }});
  button.Click();
  EXPECT_EQ(reported, "no");
  button.onClick.RemoveAllListeners();
  button.Click();
  EXPECT_EQ(calls, 1);
  EXPECT_EQ(dialog.log, "back back ");
  SetReportSink({});

  button.onClick.Add([&] { ++calls; });
  Node& copy = root.Copy();
  copy.GetInChildren<Button>()->Click();
  // The copy keeps the bound calls, aimed at its own Dialog, but not the listener added by code.
  EXPECT_EQ(copy.Get<Dialog>()->log, "back ") << "a copy calls itself";
  EXPECT_EQ(dialog.log, "back back ");
  EXPECT_EQ(calls, 1);
}

TEST_F(EventTest, AValueIsPassedOnUnlessOneWasGiven) {
  Event<std::string> event;
  Event<int> number;
  std::string error;
  // Without brackets the event's value is passed, with them the one written there, and a method
  // without parameters takes none.
  ASSERT_TRUE(Bind(event.bound, root, "OnName;OnName(fixed);OnBackClick", error));
  event("given");
  EXPECT_EQ(dialog.log, "given fixed back ");
  ASSERT_TRUE(Bind(number.bound, root, "panel.Show", error));
  number(12);
  EXPECT_EQ(owner.shown, 12);
}

}  // namespace
