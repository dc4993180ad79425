/*
 * Presses keys on number pads, types into a date validator and taps the screen, then checks the
 * text or the number of calls that results. The pads are built from XML written by the test, one
 * file per case, while the validator is called directly, without any nodes.
 */
#include "App/Dialogs/DialogsManager.h"
#include "Core/Helpers/KeyPads.h"
#include "Engine/Assets/Assets.h"
#include "Tests/Core/Content.h"
#include "Tests/Core/Program.h"

namespace Vostrel {
namespace {

struct InputParts : ProgramTest {
  ~InputParts() override {
    Input::Clear();
    World::Clear();
  }
};

TEST_F(InputParts, KeyPadsMakeDatesThatCanBe) {
  // A "-" in the keys means the back button. Days are kept within 01 to 31, so 55 gives 31 and 00
  // gives 01. When the field is full, the next digit starts over: 055 with limit 2 gives 5. With
  // _hardCharacterLimit the extra digit is dropped instead, which leaves 05.
  const struct {
    std::string pad, field, limit, keys, text;
  } cases[] = {
      {"KeyPad", "code", "9", "5050-", "505"},
      {"KeyPad", "code", "2", "-", ""},
      {"TMPKeyPad", "dayInput", "2", "55", "31"},
      {"TMPKeyPad", "dayInput", "2", "00", "01"},
      {"TMPKeyPad", "MonthInput", "2", "50", "12"},
      {"TMPKeyPad", "yearInput", "4", "0000", "0001"},
      {"TMPKeyPad", "yearInput", "4", "5555-", "555"},
      {"TMPKeyPad", "dayInput", "2", "055", "5"},
      {R"(TMPKeyPad _hardCharacterLimit="true")", "dayInput", "2", "055", "05"},
  };
  Content content{{}};
  for (const auto& one : cases) {
    SCOPED_TRACE(one.pad + " " + one.field + " " + one.keys);
    // The index of the case gives each one a path of its own, so no case loads the pad of another.
    const auto path = "pad" + std::to_string(&one - cases);
    // The pad has buttons for 0, 5 and back, so a new case can't use other digits unless they are
    // added here.
    content.Add("Resources/" + path + ".xml",
                "<node><" + one.pad + " input=\"" + one.field + "\"/><node name=\"" + one.field + "\"><TextField characterLimit=\"" +
                    one.limit +
                    "\" label=\"\" placeholder=\"\" caret=\"\" selection=\"\"/></node>"
                    "<node name=\"pad0\"><Button/></node><node name=\"pad5\"><Button/></node><node name=\"back\"><Button/></node></node>");
    Assets::Open(content.Folder() / "Resources");
    const Node& pad = Assets::Load<Node>(path)->Copy();
    for (const char key : one.keys) {
      pad.Find(key == '-' ? "back" : std::string("pad") + key)->Get<Button>()->Click();
    }
    EXPECT_EQ(pad.Get<KeyPad>()->input->GetText(), one.text);
  }
}

TEST_F(InputParts, TypedDatesAreLimitedToo) {
  TMPDateInputValidator day;
  // Letters are skipped, so 1x2 gives 12, and a third digit starts over, so 123 gives 3.
  for (const auto& [keys, text] : {std::pair("45", "31"), {"00", "01"}, {"1x2", "12"}, {"123", "3"}}) {
    std::string typed;
    int caret = 0;
    for (const char* key = keys; *key; ++key) day.Validate(typed, caret, static_cast<char32_t>(*key));
    EXPECT_EQ(typed, text) << keys;
  }
}

TEST_F(InputParts, TheNextTouchCallsOnce) {
  Boot();
  int calls = 0;
  for (int i = 0; i < 2; ++i) DialogsManager::Instance()->ActivatePointerDownWith([&] { ++calls; });
  Frames(2);
  EXPECT_EQ(calls, 0);
  for (int i = 0; i < 2; ++i) {
    Input::Tap(Vector2{500, 500});
    Frames(2);
  }
  // Two callbacks and two taps make 2 calls, not 4, because a callback is used up once it has been
  // called.
  EXPECT_EQ(calls, 2);
}

}  // namespace
}  // namespace Vostrel
