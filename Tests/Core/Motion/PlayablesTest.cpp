/*
 * Plays tweens, clips, triggers and small effects on nodes built from XML and checks what they do
 * at given times. A test makes a stage, starts something, lets frames pass and then compares
 * callback notes, node state or reported errors. A frame lasts 0.1 seconds unless a test passes
 * another length, so the frame counts are chosen to fall just before or after a duration given in
 * the XML. Notes gather in seen, and Seen empties it, so each check covers only what came since
 * the one before.
 */
#include "Core/Motion/VSLAnimationPlay.h"
#include "Core/Motion/VSLAnimationView.h"
#include "Core/Motion/VSLEffects.h"
#include "Core/Motion/VSLPlayables.h"
#include "Core/Motion/VSLPlayablesSequencer.h"
#include "Core/Motion/VSLTweenScaleVertical.h"
#include "Core/Views/VSLGenericLayoutsHolderComponent.h"
#include "Engine/UI/Canvas.h"
#include "Engine/UI/Toggle.h"
#include "Tests/Core/Motion/Stage.h"

namespace Vostrel {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

constexpr auto kAnimations = R"(<animator start="Idle"><trigger name="Play"/>
  <state name="Idle" length="0.5"/><state name="Glow" length="0.3"/>
  <transition to="Glow" when="Play"/></animator>)";

struct Playables : StageTest {
  // Written before a test calls Make, which opens the data folder where the templates look for
  // "glow".
  Playables() { WriteFile(Folders::Data() / "glow.xml", kAnimations); }

  auto Note(std::string text) {
    return [this, text] { seen.push_back(text); };
  }
  std::vector<std::string> Seen() { return std::exchange(seen, {}); }

  std::vector<std::string> seen;
};

TEST_F(Playables, PlayInEveryOrder) {
  const std::string stage = R"(<node><VSLPlayablesSequencer timeOffsetSeconds="0.5" offsetOption="OPTION"/>
    <node name="playables">
      <node><Group/><VSLUiFadePlayableTweenComponent duration="0.2"/></node>
      <node><VSLUiScalePlayableTweenComponent duration="0.2"/></node>
      <node><Animator animations="glow"/><VSLPlayableAnimatorComponent/></node>
    </node></node>)";
  // Expected notes right after PlayAll, after 24 frames of 0.05 (1.2 seconds) and after 16 more (2
  // seconds). "Spaced" starts the three playables 0.5 seconds apart, at 0, 0.5 and 1, so the third
  // is still playing at 1.2. "Together" calls "all" at once, before any single one has ended.
  const struct {
    const char* option;
    std::vector<std::string> atOnce, after1s, after2s;
  } cases[] = {{"AfterEachOther", {}, {"each", "each", "each", "all"}, {}},
               {"Spaced", {}, {"each", "each"}, {"each", "all"}},
               {"Together", {"all"}, {"each", "each", "each"}, {}}};
  for (const auto& one : cases) {
    // A fresh copy for each case, since replace changes the text and the next case needs the
    // placeholder again.
    auto text = stage;
    Node& node = Make(text.replace(text.find("OPTION"), 6, one.option));
    auto& sequencer = *node.Get<VSLPlayablesSequencer>();
    // Two records for three playables: the last one has to play without a record.
    const VSLPlayablesSequencer::Records records{std::make_shared<VSLFadePlayableTweenData>(),
                                                 std::make_shared<VSLScalePlayableTweenData>()};
    Frames(2);
    for (int run = 0; run < 2; ++run) {  // with the same records
      sequencer.PlayAll(Note("all"), Note("each"), records);
      EXPECT_EQ(Seen(), one.atOnce) << one.option;
      Frames(24, 0.05);
      EXPECT_EQ(Seen(), one.after1s) << one.option;
      Frames(16, 0.05);
      auto later = Seen();
      // "each" and "all" may come in either order in this last stretch, so both sides are sorted
      // before they are compared.
      std::ranges::sort(later, std::greater());
      auto expected = one.after2s;
      std::ranges::sort(expected, std::greater());
      EXPECT_EQ(later, expected) << one.option;
    }
    EXPECT_THAT(Reported(), IsEmpty());
    // The old stage goes and the assets are closed before Make writes and opens the template of
    // the next case.
    DestroyNow(&node);
    Assets::Close();
  }
  // With nothing to play, the end is told at once, without a frame.
  Node::New("none").Add<VSLPlayablesSequencer>().PlayAll(Note("all"));
  EXPECT_THAT(Seen(), ElementsAre("all"));
}

TEST_F(Playables, KeepWhatARecordSet) {
  Node& node = Make(R"(<node><VSLUiMovePlayableTweenComponent startPosition="1 2" endPosition="3 4"/></node>)");
  auto& mover = *node.Get<VSLUiMovePlayableTweenComponent>();
  const auto record = std::make_shared<VSLMovePlayableTweenData>();
  record->EndPosition = Vector3(50, 60);
  mover.Play(record);
  // The record sets no start, so the position from the template is used, and it is applied within
  // Play.
  EXPECT_EQ(node.Position(), Vector3(1, 2));
  Frames(11);
  EXPECT_EQ(node.Position(), Vector3(50, 60));
  // This record sets nothing, and the end stays at 50, 60: what the earlier record set has
  // replaced the 3, 4 of the template for good.
  mover.Play(std::make_shared<VSLMovePlayableTweenData>());
  Frames(11);
  EXPECT_EQ(node.Position(), Vector3(50, 60));

  // A record of the wrong type is reported with the node and the type it needs.
  mover.Play(std::make_shared<VSLBasePlayableData>());
  EXPECT_THAT(Reported(), ElementsAre(HasSubstr("stage(Clone) can't play this record: it needs a VSLMovePlayableTweenData")));
}

// ---- Animations

TEST_F(Playables, AViewTellsWhenItsClipHasEnded) {
  Node& node = Make(R"(<node><ClipPlayer animations="glow"/><VSLAnimationView/></node>)");
  auto& view = *node.Get<VSLAnimationView>();
  view.Play(Note("idle"));
  view.Play("Glow", Note("glow"));
  // After 0.4 seconds "Glow" (0.3) is over and the idle clip (0.5) is not. Both callbacks stay
  // alive side by side, so the idle one follows at 0.6.
  Frames(4);
  EXPECT_THAT(Seen(), ElementsAre("glow"));
  Frames(2);
  EXPECT_THAT(Seen(), ElementsAre("idle"));
  view.Play(Note("cancelled"), true);
  view.Cancel();
  node.SetActive(false);
  view.Play("Glow", Note("hidden"));
  // Longer than either clip, so neither the cancelled callback nor the one given while the node
  // was inactive is merely late.
  Frames(9);
  EXPECT_THAT(Seen(), IsEmpty());

  Node& empty = Node::New("empty");
  empty.Add<ClipPlayer>();
  empty.Add<VSLAnimationView>().Play(Note("nothing to play"));
  EXPECT_THAT(Seen(), ElementsAre("nothing to play"));
}

TEST_F(Playables, AnAnimationBeginsWhenItsNodeAppears) {
  Node& node = Make(R"(<node><Animator animations="glow"/>
    <VSLAnimationPlay animationType="Trigger" triggerName="Play" delayBeforePlay="0.3"/></node>)");
  const auto& animator = *node.Get<Animator>();
  // The delay of 0.3 falls between the checks at 0.2 and 0.4 seconds. The second round shows that
  // switching the node off and on takes the animator back to "Idle" and starts the delay anew.
  for (int i = 0; i < 2; ++i) {
    Frames(2);
    EXPECT_EQ(animator.CurrentState().name, "Idle");
    Frames(2);
    EXPECT_EQ(animator.CurrentState().name, "Glow");
    node.SetActive(false);
    node.SetActive(true);
  }
}

TEST_F(Playables, AnAnimationBeginsWhenSomethingComesNear) {
  Node& node = Make(R"(<node><Animator animations="glow"/><VSLAnimationPlayByDistanceComponent/></node>)");
  auto& animator = *node.Get<Animator>();
  auto& watch = *node.Get<VSLAnimationPlayByDistanceComponent>();
  Node& ball = Node::New("ball");
  ball.SetLocalPosition(node.LocalPosition() + Vector3(0, 0, 70));
  watch.Init(&ball);
  std::vector<int> triggered;
  for (int tenth = 1; tenth <= 50; ++tenth) {
    // Slightly more than a tenth, so that sums of steps don't fall just short of a limit by
    // rounding.
    Frames(1, 0.1001);
    if (animator.CurrentState().Is("Glow")) {
      triggered.push_back(tenth);
      // Back to "Idle", or the steps while "Glow" still runs would be counted as new triggers.
      animator.Play("Idle");
    }
  }
  // The triggers repeat every 22 steps, about 2.2 seconds, while the ball stays where it is.
  EXPECT_THAT(triggered, ElementsAre(2, 24, 46));
  watch.Init(nullptr);
  EXPECT_THAT(Reported(), ElementsAre(HasSubstr("VSLAnimationPlayByDistanceComponent: No target transform was injected!")));
}

// ---- Effects and layouts

TEST_F(Playables, APanelOpensAndCloses) {
  Node& node = Make(R"(<node><Toggle onValueChanged="OnTogglePressed"/><VSLTweenScaleVertical speedOpen="0.2"
    actionOnClose="late.SetActive(true);"/><node name="late" active="false"/></node>)");
  Toggle& toggle = *node.Get<Toggle>();
  toggle.SetOn(true);
  Frames(1);
  // Closes the panel after 0.1 seconds, while it is still opening at a speed of 0.2. The close
  // action must wait for the end of closing: not yet done after 0.9 seconds, done after 1.1.
  toggle.SetOn(false);
  Frames(9);
  EXPECT_FALSE(node.Find("late")->IsActive());
  Frames(2);
  EXPECT_EQ(node.Scale(), Vector3());
  EXPECT_TRUE(node.Find("late")->IsActive());
}

TEST_F(Playables, AShakeEndsAtTheUsualSize) {
  Node& node = Make(R"(<node><VSLShakeEffectComponent animatedNode="box" duration="0.5"/>
    <VSLRotate rotationSpeed="90"/><node name="box"/></node>)");
  node.Get<VSLShakeEffectComponent>()->PlayEffect();
  Frames(3);
  EXPECT_NE(node.Find("box")->Scale(), Vector3(1, 1, 1));
  Frames(8);
  EXPECT_EQ(node.Find("box")->Scale(), Vector3(1, 1, 1));
  // Eleven frames of 0.1 seconds at 90 degrees a second make 99.
  EXPECT_NEAR(node.Rotation().z, 99, 0.01);
}

TEST_F(Playables, ALayoutShowsForItsCount) {
  Node& node = Make(R"(<node><VSLGenericLayoutsHolderComponent/><node name="layouts"><node name="1" active="false"/>
    <node name="2" active="false"/><node name="3" active="false"/></node></node>)");
  auto& holder = *node.Get<VSLGenericLayoutsHolderComponent>();
  // Joins the names of all active layouts, so two shown at the same time would give a text such as
  // "13" and fail.
  const auto shown = [&] {
    std::string names;
    for (const auto& layout : node.Find("layouts")->Children()) names += layout->IsActive() ? layout->name : "";
    return names;
  };
  // There is no layout for 0 or 4, and then none is shown.
  const std::pair<int, const char*> cases[] = {{3, "3"}, {0, ""}, {1, "1"}, {4, ""}};
  for (const auto& [count, expected] : cases) {
    holder.Init(count);
    EXPECT_EQ(shown(), expected);
    holder.OnReset();
    EXPECT_EQ(shown(), "");
  }
}

}  // namespace
}  // namespace Vostrel
