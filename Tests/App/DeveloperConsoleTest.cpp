/*
 * Operates the testers' console through its own buttons and checks what it sends and how it
 * changes the speed of the game's clock. Messages end in a sender that keeps them as text, so no
 * server is needed. That sender has to exist before a button is pressed.
 */
#include "App/Developer/DeveloperConsole.h"
#include "Core/Server/IVSLMessageSender.h"
#include "Engine/Loop/Clock.h"
#include "Engine/UI/Button.h"
#include "Tests/Core/Views/Templates.h"

namespace Vostrel {
namespace {

struct Sent : Object, IVSLMessageSender {
  // Makes itself the current sender, so the console's messages come here.
  Sent() { Current = this; }
  bool Send(const VSLServerMessageBase& message) override {
    texts.push_back(message.EventName + JsonText(message.Parameters()));
    return true;
  }
  std::vector<std::string> texts;
};

TEST_F(TemplatesTest, TestersChangeBalancesAndSpeed) {
  Sent sent;
  Node& node = Make<DeveloperConsole>("Prefabs/developer/console").GetNode();
  // Finds a button by its label, hidden ones included, and clicks the first match. An unknown
  // label fails the test.
  const auto press = [&](const char* text) {
    for (auto* button : node.GetAllInChildren<Button>(Inactive::Included)) {
      const auto* label = button->GetNode().GetInChildren<Text>(Inactive::Included);
      if (label && label->text == text) return button->Click();
    }
    FAIL() << "There is no button " << text;
  };
  node.FindDescendant("opener")->Get<Button>()->Click();
  Frames(1);
  auto& currency = *node.FindDescendant("CurrencyType")->Get<Dropdown>();
  // The dropdown's value is the currency's own number, not its place in the list; diamonds arrive
  // as currency_type 10.
  currency.SetValue(static_cast<int>(VSLCurrency::diamonds));
  node.FindDescendant("CurrencyAmount")->Get<TextField>()->SetText("250");
  press("Subtract");
  EXPECT_THAT(sent.texts, testing::ElementsAre(R"(cheats{"cheat_type":"currency_subtract","currency_amount":"250","currency_type":10})"));
  // More presses than it takes to stop the clock: the speed must end at 0 and not below.
  for (int i = 0; i < 12; ++i) press("Slower");
  EXPECT_EQ(Clock::Scale(), 0);
  press("Usual");
  EXPECT_EQ(Clock::Scale(), 1);
}

}  // namespace
}  // namespace Vostrel
