/*
 * Plays the slot machine that the table offers between hands and checks that the chips shown agree
 * with the server's. UntilOpen folds and taps the button until the machine is idle, and Spin first
 * tells the practice server which hand to deal and then presses the button. The first test goes
 * through free spins, a paid one and several failing answers; those on OpenMachineTest begin with
 * the machine open and cover switching off, closing during a spin and alerts. The machine can
 * close by itself when a turn comes, so the helpers look it up again at each call.
 */
#include "App/AppManager.h"
#include "App/Dialogs/ErrorNotice.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Data/Preferences.h"
#include "Features/Reelvane/IVSLReelvaneManager.h"
#include "Features/Reelvane/ReelvaneDialog.h"
#include "Features/Reelvane/SlotButton.h"
#include "Features/Reelvane/SlotSettings.h"
#include "Tests/Features/AtTheTable.h"

namespace Vostrel {
namespace {

using State = ReelvaneDialog::State;

struct ReelvaneTest : TableGameTest {
  static constexpr auto kDialog = VSLDialogsEnum::reelvane;

  // Null whenever the machine isn't showing, which can happen between any two frames, so the
  // pointer isn't kept.
  static ReelvaneDialog* Machine() { return dynamic_cast<ReelvaneDialog*>(DialogsManager::Instance()->GetDialogIfShowing(kDialog)); }
  // Ready for the next spin, be it a free or a paid one. False while a spin runs and while the
  // machine is closed.
  static bool IsIdle() {
    return Machine() && (Machine()->CurrentState() == State::IdleBetSpins || Machine()->CurrentState() == State::IdleFreeSpins);
  }
  static std::int32_t FreeSpins() { return SlotSettings::Current().user_data->free_spins; }
  // The panel can exist while it is hidden, and a hidden one counts as none, so UntilOpen doesn't
  // tap it.
  static Node* SlotButtonNode() {
    const auto* places = World::Find<SlotButton>();
    auto* button = places ? places->GetNode().FindDescendant("slotButtonPanel") : nullptr;
    return button && button->IsActiveInHierarchy() ? button : nullptr;
  }
  // Folds and opens the machine, which is only there while the player is out of the hand.
  static bool UntilOpen() {
    AppManager::Instance()->CloseAllPopupsAndDialogs();  // closes the error notices
    return Until([] {
      Move(0);
      if (!Machine() && SlotButtonNode()) Input::Tap(*SlotButtonNode());
      return IsIdle();
    });
  }
  // For the messages of failed checks: the visible dialog and, while the machine is open, the
  // number of its state.
  static std::string Where() {
    return EnumName(DialogsManager::Instance()->VisibleDialogType()) +
           (Machine() ? std::to_string(static_cast<int>(Machine()->CurrentState())) : "");
  }
  void Spin(const char* hand) {
    // The hand has to be told before the press, as the server deals it in answer to that spin.
    server.Tell("/practice/slots", {{"hand", hand}});
    Press(kDialog, "spin");
  }
};

TEST_F(ReelvaneTest, FreeAndPaidSpinsLeaveTheBalanceRight) {
  WithoutPresents();
  server.OpenTables(JsonObject{{"seed", 7}, {"pace", 0.6}});
  ASSERT_TRUE(StartToLobby()) << Story();
  ASSERT_TRUE(SitDown()) << Story();

  ASSERT_TRUE(UntilOpen()) << Where() << Story();
  const auto before = Balance();
  // Two pairs, kings and sevens, win 300. The spin is free, so the balance rises by the full
  // prize.
  Spin("KS KD 7H 7C 2S");
  EXPECT_TRUE(Until([&] { return Balance() == before + 300; })) << Balance() - before << Story();
  EXPECT_EQ(Balance(), OnTheServer());
  // Uses up the free spins with hands that win nothing, so that the next spin has to be paid.
  // Waiting for the count to fall makes sure that the loop comes to an end.
  while (FreeSpins() > 0) {
    ASSERT_TRUE(UntilOpen()) << Where() << Story();
    const auto left = FreeSpins();
    Spin("KS QD 7H 5C 2S");
    ASSERT_TRUE(Until([&] { return FreeSpins() < left; })) << Story();
  }
  ASSERT_TRUE(UntilOpen()) << Where() << Story();
  const auto paid = Balance();
  Spin("KS QD 7H 5C 2S");
  // The stake alone isn't the end of the spin: the machine also has to be idle again before the
  // two balances are compared.
  EXPECT_TRUE(Until([&] { return Balance() < paid && IsIdle(); })) << Story();
  EXPECT_EQ(Balance(), OnTheServer());

  // However the answer fails, he gets the machine and his chips back, and a spin asked for again is paid once.
  const std::pair<const char*, JsonObject> troubles[] = {
      {"silence", {{"silent", true}, {"times", 1}}},
      {"too few chips", {{"refuse", {{"code", 39}, {"message", "no"}}}, {"times", 1}}},
      {"a short hand", {{"merge", {{"hand_data", {{"hand", JsonArray{"KS"}}, {"highlighted", 9}}}}}, {"times", 1}}},
      {"an error", {{"refuse", {{"code", 500}, {"message", "no"}}}, {"times", 1}}},
  };
  for (const auto& [name, trouble] : troubles) {
    SCOPED_TRACE(name);
    ASSERT_TRUE(UntilOpen()) << Where() << Story();
    // The trouble hits a single request, so the second spin of the round is answered as usual and
    // shows that the machine recovered.
    server.Scenario({{"reelvane_spin", trouble}});
    Spin("KS KD 7H 7C 2S");
    ASSERT_TRUE(Until([] { return !Machine() || IsIdle(); })) << Story();
    // Time for a late answer or a correction, so that a prize counted twice or a stake not given
    // back shows in the comparison.
    Wait(3);
    EXPECT_EQ(Balance(), OnTheServer());
    ASSERT_TRUE(UntilOpen()) << Where() << Story();
    Spin("KS KD 7H 7C 2S");
    ASSERT_TRUE(Until([] { return !Machine() || IsIdle(); })) << Story();
    Wait(3);
    EXPECT_EQ(Balance(), OnTheServer());
  }

  // The machine opens by itself for a player who chose that, until he sends it away.
  ASSERT_TRUE(UntilOpen()) << Where() << Story();
  ASSERT_TRUE(Press(kDialog, "closeButton"));
  ASSERT_TRUE(Until([] { return !Machine(); }));
  Preferences::SetString("reelvane_is-auto-open", "True");
  EXPECT_TRUE(Until([] { return Move(0), Machine(); })) << Story();
}

// Begins with the machine open and the player out of the hand, so what closes it afterwards is
// what the test does, or his next turn.
struct OpenMachineTest : ReelvaneTest {
  bool Start() {
    WithoutPresents();
    server.OpenTables(JsonObject{{"seed", 7}, {"pace", 0.6}, {"turn", 60}});
    return StartToLobby() && SitDown() && UntilOpen();
  }
  static bool IsAlertShown() { return GetService<IVSLPopupService>()->IsPopupActive("error_popup"); }
};

TEST_F(OpenMachineTest, SwitchedOffItTakesNoSpinAndCloses) {
  ASSERT_TRUE(Start()) << Story();
  server.Push("reelvane", JsonObject{{"error", {{"code", 500}, {"error", "broken"}, {"message", "Broken"}}}});
  Wait(1);
  EXPECT_TRUE(SlotSettings::Current().enabled) << "an error switches nothing off";
  server.Push("reelvane", JsonObject{{"enabled", false}});
  ASSERT_TRUE(Until([] { return !SlotSettings::Current().enabled; }));
  // The dialog may be gone already. If it isn't, a click in its last moments must not reach the
  // server as a spin, which the empty list below shows.
  if (const auto* spin = Find(kDialog, "spin")) spin->Get<Button>()->Click();
  EXPECT_TRUE(Until([] { return !Machine(); })) << Story();
  EXPECT_THAT(server.Received("reelvane_do_spin"), testing::IsEmpty());
  // With the slots disabled the manager refuses as well, so the button isn't the only thing that
  // keeps the machine closed.
  EXPECT_FALSE(GetService<IVSLReelvaneManager>()->ShowSlotDialog());
}

TEST_F(OpenMachineTest, ASpinAnsweredAfterClosingIsNotPlayedAgain) {
  ASSERT_TRUE(Start()) << Story();
  const auto free = FreeSpins();
  // Delays both kinds of spin, so the machine is closed well before the answer is there.
  server.Scenario({{"reelvane_spin", {{"delay", 2000}}}, {"reelvane_free_spin", {{"delay", 2000}}}});
  Spin("KS KD 7H 7C 2S");
  ASSERT_TRUE(Press(kDialog, "closeButton"));
  // The count falls while the machine is away, so a late answer is still booked.
  ASSERT_TRUE(Until([&] { return !Machine() && FreeSpins() < free; })) << Story();
  ASSERT_TRUE(UntilOpen()) << Where() << Story();
  Spin("KS QD 7H 5C 2S");
  ASSERT_TRUE(Until([&] { return server.Received("reelvane_do_spin").size() == 2; })) << Story();
  const auto spins = server.Received("reelvane_do_spin");
  // An equal id would mean that the first spin was sent again in place of a new one.
  EXPECT_NE(spins[0].at("spin_id"), spins[1].at("spin_id"));
}

TEST_F(OpenMachineTest, ItsAlertEndsWithTheTurnAndItOpensOverNoOther) {
  ASSERT_TRUE(Start()) << Story();
  // Without "times" the refusal holds for every free spin of this test.
  server.Scenario({{"reelvane_free_spin", {{"refuse", {{"code", 500}, {"message", "Broken"}}}}}});
  Spin("KS KD 7H 7C 2S");
  ASSERT_TRUE(Until(&IsAlertShown)) << Story();
  // The alert has to make way when his turn comes, as it would lie over the table while he has to
  // act.
  ASSERT_TRUE(Until(&IsTurn)) << Story();
  Wait(2);
  EXPECT_FALSE(IsAlertShown());

  ASSERT_FALSE(Machine());
  Preferences::SetString("reelvane_is-auto-open", "True");
  // An alert that doesn't belong to the machine. The button appears as usual, but opening by
  // itself has to wait while the alert is there.
  ShowError({"Something else"});
  ASSERT_TRUE(Until(&IsAlertShown)) << Story();
  ASSERT_TRUE(Until([] { return Move(0), SlotButtonNode() != nullptr; })) << Story();
  EXPECT_FALSE(Machine());
}

}  // namespace
}  // namespace Vostrel
