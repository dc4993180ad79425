/*
 * Checks progress bars, and cards that fly along paths to their places in a layout. Flights builds
 * the stage for the cards from XML, and the tests then start a tween, let frames pass and compare
 * the positions and the notes that the cards leave in a shared list. The flights last one second
 * and a frame 0.1 seconds unless a test says otherwise, so the frame counts show whether something
 * is still on its way or has arrived.
 */
#include "Core/Motion/VSLFillTween.h"
#include "Core/Motion/VSLMultiPathTweenComponent.h"
#include "Core/Motion/VSLTweenPercentageActionsComponent.h"
#include "Core/Motion/VSLTweensToLayoutComponent.h"
#include "Core/Views/VSLTextComponent.h"
#include "Engine/UI/Canvas.h"
#include "Tests/Core/Motion/Stage.h"

namespace Vostrel {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// Writes down what happens to it.
struct FlyingCard : Component, IVSLTweenChild {
  // Shared by all cards and by all tests of the process, so the fixture clears it before each
  // test.
  static inline std::vector<std::string> seen;
  Ref<VSLTweenPercentageActionsComponent> GetPercentageActionsComponent() override {
    return Component::GetNode().Get<VSLTweenPercentageActionsComponent>();
  }
  void CallTweenSequenceStartMethod() override { Note("start"); }
  void CallTweenSequenceEndMethod() override { Note("end"); }
  // The qualified name is needed: a plain GetNode() here would call itself without end.
  Node& GetNode() const override { return Component::GetNode(); }
  void Note(const std::string& what) { seen.push_back(Name() + " " + what); }
  void Early() { Note("early"); }
  void Late() { Note("late"); }
  static void Describe(Description<FlyingCard>& d) {
    // Early and Late are listed here so that a template can name them as text, as in
    // OnCompleteMethods="Early".
    d.Base<Component>().Implements<IVSLTweenChild>().Methods<&FlyingCard::Early, &FlyingCard::Late>();
  }
};

// Makes the type known before the tests run, so that the element FlyingCard in a template can
// create one.
const Registered<FlyingCard> registered;

// The stage has places at 100, 200 and 300 and three path tweens.
struct WidgetTweens : StageTest {
  WidgetTweens() { FlyingCard::seen.clear(); }

  // Puts the given attributes on the layout tween and returns the stage. Flight f0 uses path0 and
  // so on; cards c0 to c2 start in the middle.
  Node& Flights(const std::string& settings) {
    std::string flights, cards, places;
    for (const std::string i : {"0", "1", "2"}) {
      flights += R"(<node name="f)" + i + R"("><VSLGenericPathTween duration="1" pathTweenSettings.Path="path)" + i +
                 R"("/><node name="tweeningHolder"/><node name="path)" + i +
                 R"("><VSLPathComponent/><node name="Points"><node/><node position="0 50"/><node/></node></node></node>)";
      cards += R"(<node name="c)" + i + R"("><FlyingCard/></node>)";
      // The digit becomes a distance: "2" gives 100 * (2 + 1) = 300.
      places += R"(<node position=")" + std::to_string(100 * (i[0] - '0' + 1)) + R"( 0"/>)";
    }
    Node& stage = Make(R"(<node size="0"><VSLTweensToLayoutComponent )" + settings + R"(/>
      <VSLMultiLayoutComponent><LayoutsOptions><item ItemCount="3"/></LayoutsOptions></VSLMultiLayoutComponent>
      <VSLMultiPathTweenComponent tweens="f0, f1, f2"/>)" +
                       flights + cards + "<node name=\"places\">" + places + "</node></node>");
    // The only layout is the one for three items, and its nodes are filled in here from the
    // places. Any other number of cards finds no layout.
    auto& layouts = stage.Get<VSLMultiLayoutComponent>()->LayoutsOptions;
    for (const auto& place : stage.Find("places")->Children()) layouts[0].Nodes.push_back(place.get());
    for (const auto* name : {"c0", "c1", "c2"}) items.push_back(stage.Find(name)->Get<FlyingCard>());
    return stage;
  }
  // How far the cards are from the middle of the stage.
  std::vector<int> Places(const Node& stage) const {
    std::vector<int> places;
    for (const auto& item : items) {
      places.push_back(static_cast<int>(std::lround(item->GetNode().Position().x - stage.Position().x)));
    }
    return places;
  }

  std::vector<Ref<IVSLTweenChild>> items;
};

// ---- Bars

TEST_F(WidgetTweens, ABarFollowsItsRecordAndTheNextOne) {
  Node& node = Make(R"(<node><VSLFillTween/><node name="topFill"><Image/></node><node name="underFill"><Image/></node>
    <node name="textComponent"><Text/><VSLTextComponent textFormat="{0}/{1}"/></node>
    <node name="completeStateGroupFader"><Group/></node></node>)");
  auto& bar = *node.Get<VSLFillTween>();
  auto& top = *node.Find("topFill")->Get<Image>();
  auto& under = *node.Find("underFill")->Get<Image>();
  auto& full = *node.Find("completeStateGroupFader")->Get<Group>();
  const VSLProgressData first{80, 100}, second{150, 100};

  // 80 of 100 gives a fill of 0.8 at once, without a frame.
  bar.Init(first);
  EXPECT_EQ(top.fillAmount, 0.8f);
  EXPECT_EQ(full.alpha, 0);
  EXPECT_EQ(node.Find("textComponent")->Get<Text>()->text, "80/100");
  first.CurrentAmount.SetValueAndInvoke(100);
  // After 0.4 seconds the top has reached the new amount while the fill under it still shows the
  // old one; it catches up later, and only then is the full state checked.
  Frames(4);
  EXPECT_EQ(top.fillAmount, 1);
  EXPECT_EQ(under.fillAmount, 0.8f);
  Frames(12);
  EXPECT_EQ(under.fillAmount, 1);
  EXPECT_EQ(full.alpha, 1);

  int done = 0;
  // Takes an amount, not a fraction: 40 of 100 gives 0.4. The full state fades out before the fill
  // has arrived.
  bar.FillTo(40, [&] { ++done; });
  Frames(4);
  EXPECT_EQ(full.alpha, 0);
  Frames(12);
  EXPECT_EQ(top.fillAmount, 0.4f);
  EXPECT_EQ(done, 1);

  bar.Init(second);
  // 150 of 100 is held at 1.
  EXPECT_EQ(top.fillAmount, 1);
  // The bar has let go of its first record, so changing that one moves nothing and leaves no
  // listener on it.
  first.CurrentAmount.SetValueAndInvoke(0);
  Frames(10);
  EXPECT_EQ(top.fillAmount, 1);
  EXPECT_EQ(first.CurrentAmount.OnChange().Count(), 0u);

  bar.FillTo(10);
  bar.FillTo(20);
  // Ends both fills begun above, or one of them would move the bar again in the next ten frames.
  // An amount below zero is held at 0.
  bar.SetFillImmediate(-5);
  Frames(10);
  EXPECT_EQ(top.fillAmount, 0);
  // A goal of zero gives an empty bar and no division by zero in the fill.
  bar.Init({0, 0});
  EXPECT_EQ(top.fillAmount, 0);
  DestroyNow(&node);
  // The record outlives the bar; a listener left on it would now reach a destroyed node.
  second.CurrentAmount.SetValueAndInvoke(1);
  EXPECT_THAT(Reported(), IsEmpty());
}

TEST_F(WidgetTweens, ABarWithRoundEndsGrowsWider) {
  Node& node = Make(R"(<node><VSLNineSliceFillTween/>
    <node name="fillContainer" size="200 20"><node name="fill" size="50 16"/></node></node>)");
  auto& bar = *node.Get<VSLNineSliceFillTween>();
  const Node& fill = *node.FindDescendant("fill");
  bar.PrepareChildren();
  bar.Init({5, 10});
  // Progress changes the width and not the scale: 5 of 10 in a container of 200 is 100, and the
  // height stays 16.
  EXPECT_EQ(fill.Size(), Vector2(100, 16));
  EXPECT_EQ(fill.AnchoredPosition().x, 0);
  bar.FillTo(10);
  Frames(5);
  EXPECT_EQ(fill.Size(), Vector2(200, 16));
}

// ---- Flights

TEST_F(WidgetTweens, SeveralThingsFlyToOnePlaceAndActOnTheWay) {
  Node& stage = Flights("");
  auto& actions = stage.Find("c0")->Add<VSLTweenPercentageActionsComponent>();
  stage.Find("c0")->SetPosition(stage.Position() + Vector3(-100, 0));
  // The cast to void* gives the start of the whole object, from which the described field is found
  // and read.
  void* start = dynamic_cast<void*>(&actions);
  const auto* field = actions.Type().FindField("percentageActions", start);
  auto& list = *static_cast<std::vector<VSLTweenPercentageActionData>*>(field->In(start));
  list.resize(2);
  // The numbers are parts of the way: the first action runs after a fifth of it, the second after
  // four fifths.
  list[0] = {{[] { FlyingCard::seen.push_back("early"); }}, 0.2f};
  list[1] = {{[] { FlyingCard::seen.push_back("late"); }}, 0.8f};

  auto& flights = *stage.Get<VSLMultiPathTweenComponent>();
  const auto routine = flights.StartRoutine(
      flights.Tween(items, &stage.Find("places")->Child(2), [](auto child) { FlyingCard::seen.push_back(child->GetNode().name); }));
  EXPECT_EQ(Places(stage)[0], -100);
  // 19 steps of 0.05 make 0.95 seconds, so both actions have run but the flight of one second
  // isn't over.
  Frames(19, 0.05);
  EXPECT_TRUE(routine.IsRunning());
  EXPECT_THAT(FlyingCard::seen, ElementsAre("early", "late"));
  Frames(5, 0.05);  // each of its four waits may end a frame later, by rounding
  EXPECT_FALSE(routine.IsRunning());
  Frames(20, 0.05);
  EXPECT_THAT(FlyingCard::seen, ElementsAre("early", "late", "c0", "c1", "c2"));
  // Child(2) is the place at 300, and all three cards share it.
  EXPECT_THAT(Places(stage), ElementsAre(300, 300, 300));
  EXPECT_FALSE(stage.Find("f0")->IsActive());
}

TEST_F(WidgetTweens, CardsFlyTogetherToTheirPlaces) {
  Node& stage = Flights(R"(hasSequenceStartAction="true" hasSequenceEndAction="true" delaySequenceEndAction="0.5")");
  auto& tweens = *stage.Get<VSLTweensToLayoutComponent>();
  stage.Get<VSLMultiPathTweenComponent>()->StartRoutine(tweens.TweenToLayout(items));
  Frames(2);
  EXPECT_THAT(std::exchange(FlyingCard::seen, {}), ElementsAre("c0 start", "c1 start", "c2 start"));
  // At 1.3 seconds the cards have landed, but the end action waits another 0.5 after the flight of
  // one second. At 2 seconds it has run.
  Frames(11);
  EXPECT_THAT(Places(stage), ElementsAre(100, 200, 300));
  EXPECT_THAT(FlyingCard::seen, IsEmpty());
  Frames(7);
  EXPECT_THAT(FlyingCard::seen, ElementsAre("c0 end", "c1 end", "c2 end"));
}

TEST_F(WidgetTweens, CardsFlyOneAfterAnotherUntilSkipped) {
  Node& stage = Flights(R"(isSequence="true" hasSequenceEndAction="true")");
  auto& tweens = *stage.Get<VSLTweensToLayoutComponent>();
  const auto routine = tweens.StartRoutine(tweens.TweenToLayout(items));
  // The routine ends at once although the cards still fly, so it can't be used to wait for them.
  EXPECT_FALSE(routine.IsRunning());
  Frames(11);
  EXPECT_THAT(Places(stage), ElementsAre(100, 0, 0));
  Frames(5);
  // At 1.6 seconds the second card is halfway, and the skip has to finish it as well as the third,
  // which hasn't left.
  EXPECT_GT(Places(stage)[1], 0);
  tweens.SkipToEnd();
  Frames(15);
  EXPECT_THAT(Places(stage), ElementsAre(100, 200, 300));
  // The card hangs under the stage again and not in the holder of its flight.
  EXPECT_EQ(items[2]->GetNode().Parent(), &stage);
  EXPECT_THAT(FlyingCard::seen, ElementsAre("c0 end", "c1 end", "c2 end"));

  items.pop_back();
  tweens.StartRoutine(tweens.TweenToLayout(items));
  EXPECT_THAT(Reported(), ElementsAre(HasSubstr("Layout not found for item count 2 in stage(Clone)")));
}

TEST_F(WidgetTweens, ActionsOnTheWayAreBoundInTemplates) {
  Node& node = Make(R"(<node><FlyingCard/><VSLTweenPercentageActionsComponent><percentageActions>
    <item Percentage="0.2" OnCompleteMethods="Early"/><item Percentage="0.8" OnCompleteMethods="Late"/>
    </percentageActions></VSLTweenPercentageActionsComponent></node>)");
  // Runs the actions in the order of the list, with no flight and whatever their percentages.
  node.Get<VSLTweenPercentageActionsComponent>()->InvokeAll();
  EXPECT_THAT(FlyingCard::seen, ElementsAre("stage(Clone) early", "stage(Clone) late"));
}

}  // namespace
}  // namespace Vostrel
