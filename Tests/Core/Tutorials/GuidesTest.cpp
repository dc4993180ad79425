/*
 * Exercises on-screen guidance: finding nodes by tag, tooltips that open and close through a
 * handler, speech bubbles, and tutorials that go through steps. Each test builds nodes or copies
 * templates, acts by a direct call or a simulated tap, lets frames pass and then reads node state
 * or counters. The tooltip tests share a handler and the tutorial tests share a recorder of step
 * events, both made anew for each test.
 */
#include "Core/Events/VSLFeatureEvents.h"
#include "Core/Tutorials/VSLFtueSequencerComponent.h"
#include "Core/Tutorials/VSLUITagComponents.h"
#include "Core/Views/Tooltip.h"
#include "Core/Views/VSLTooltipComponentsHandler.h"
#include "Tests/Core/Content.h"
#include "Tests/Core/Views/Templates.h"

namespace Vostrel {
namespace {

using testing::Contains;
using testing::ElementsAre;

using Guides = TemplatesTest;

// ---- Names for data

TEST_F(Guides, DataFindsWhatIsShownByItsTag) {
  const auto tags = GetService<IVSLUserInterfaceTagsService>();
  // The pointer argument carries only the type T and is never dereferenced, so passing null is
  // fine. The node starts inactive so that the tag is set before the component first becomes
  // active.
  const auto add = [](auto* kind, const char* name) {
    using T = std::remove_pointer_t<decltype(kind)>;
    Node& node = Node::New(name, nullptr, false);
    node.Add<Animator>().SetEnabled(false);
    node.Add<Canvas>();
    node.Add<T>().tag = "store";
    node.SetActive(true);
    return &node;
  };
  Node* plain = add((VSLBaseUITagComponent*)nullptr, "plain");
  // Only the plain tag is there so far, and it cannot play a clip, so the call reports failure.
  EXPECT_FALSE(tags->TryPlayAnimationClip("store", "Shine"));
  Node* canvas = add((VSLUIChangeCanvasTagComponent*)nullptr, "canvas");
  Node* animated = add((VSLUIAnimationTag*)nullptr, "animated");

  const auto found = [&] {
    std::string names;
    for (const auto& tag : tags->GetTags("store")) names += tag->TaggedObject()->name + " ";
    return names;
  };
  EXPECT_EQ(found(), "plain canvas animated ");
  EXPECT_TRUE(tags->TryPlayAnimationClip("store", "Shine"));
  // The three nodes share one tag and all have an Animator and a Canvas, yet each action reaches
  // only the node whose tag component is of the matching kind.
  EXPECT_TRUE(animated->Get<Animator>()->IsEnabled());
  EXPECT_FALSE(plain->Get<Animator>()->IsEnabled());
  EXPECT_TRUE(tags->TryChangeCanvasOrder("store", true));
  EXPECT_TRUE(canvas->Get<Canvas>()->ownOrder);
  EXPECT_FALSE(plain->Get<Canvas>()->ownOrder);

  // Going inactive and active again moves a tag to the end, so the order is that of the latest
  // activation, not of creation.
  plain->SetActive(false);
  plain->SetActive(true);
  EXPECT_EQ(found(), "canvas animated plain ");
  for (Node* node : {plain, canvas, animated}) Destroy(node);
  Frames(1);
  EXPECT_TRUE(tags->GetTags("store").empty());
}

// ---- Tooltips

struct Hints : Guides {
  enum class Type { Prize, Timer };
  // Each call copies the template anew, so two requests of one type hold two different tooltips.
  // The copy stays inactive until the handler opens it.
  VSLTooltipComponentRequest<Type, BaseTooltipData> Request(Type type) {
    return {&Make<VSLGenericTooltipComponent>("ui/hint", false), type};
  }
  VSLTooltipComponentsHandler<Type, BaseTooltipData> handler;
};

TEST_F(Hints, CloseByASecondRequestTimeAndPressesElsewhere) {
  const auto request = Request(Type::Prize);
  const auto& tooltip = *request.TooltipComponent;
  handler.HandleTooltip(request);
  // Repeating the request for an open tooltip starts to close it.
  handler.HandleTooltip(request);
  EXPECT_TRUE(tooltip.IsHidingAnimationOn());
  handler.HandleTooltip(request);  // ignored while it closes
  Frames(5);
  EXPECT_FALSE(tooltip.IsPanelActive() || tooltip.GetNode().IsActive());

  handler.HandleTooltip(request);
  // Left alone, the tooltip is still open after 29 frames and is closing by itself after 31.
  Frames(29);
  EXPECT_FALSE(tooltip.IsHidingAnimationOn());
  Frames(2);
  EXPECT_TRUE(tooltip.IsHidingAnimationOn());
  Frames(5);

  handler.HandleTooltip(request);
  // The tap lands away from the tooltip, which is enough to close it.
  Input::Tap(Vector2(5, 5));
  Frames(1);
  EXPECT_TRUE(tooltip.IsHidingAnimationOn());
}

TEST_F(Hints, OfEachTypeThereIsOne) {
  const auto first = Request(Type::Prize), second = Request(Type::Prize), other = Request(Type::Timer);
  handler.HandleTooltip(first);
  handler.HandleTooltip(other);
  EXPECT_FALSE(first.TooltipComponent->IsHidingAnimationOn());
  // A second Prize closes the first one, while the open Timer stays, because the limit of one
  // holds for each type separately.
  handler.HandleTooltip(second);
  EXPECT_TRUE(first.TooltipComponent->IsHidingAnimationOn());
  EXPECT_TRUE(second.TooltipComponent->IsPanelActive());
  EXPECT_TRUE(other.TooltipComponent->IsPanelActive());
  // Clear takes effect at once: no frame passes before both panels are checked.
  handler.Clear();
  EXPECT_FALSE(second.TooltipComponent->IsPanelActive() || other.TooltipComponent->IsPanelActive());
  second.TooltipComponent->ToggleState(false);
  handler.HandleTooltip(second);
  EXPECT_FALSE(second.TooltipComponent->IsPanelActive());
}

TEST_F(Hints, StandInFrontWhileTheyAreOpen) {
  auto request = Request(Type::Prize);
  Node& home = Node::New("home");
  Node& front = Node::New("front");
  home.SetPosition({100, 500, 0});
  Node& node = request.TooltipComponent->GetNode();
  // The local placement is kept, so the node's world position now depends on home. It is noted
  // after this step for the comparisons below.
  node.SetParent(&home, Keep::LocalPlacement);
  const auto place = node.Position();
  request.TooltipParentTransform = &home;
  request.BreakPointTransform = &front;
  handler.HandleTooltip(request);
  EXPECT_EQ(node.Parent(), &front);
  EXPECT_EQ(node.Position(), place);
  // Home moves by 700 - 500 = 200 while the tooltip hangs under front. Back under home, the
  // tooltip must have moved by the same 200, so it is its place relative to home that is restored,
  // not its old world position.
  home.SetPosition({100, 700, 0});
  handler.Clear();
  EXPECT_EQ(node.Parent(), &home);
  EXPECT_EQ(node.Position().y, place.y + 200);
}

TEST_F(Guides, BubblesGrowWaitAndShrink) {
  auto& bubble = Make<Tooltip>("ui/speech");
  int shown = 0, hidden = 0;
  bubble.onShow.Add([&](Tooltip&) { ++shown; });
  bubble.onHide.Add([&](Tooltip&) { ++hidden; });
  bubble.SetPointer(TipPointer::Left);
  EXPECT_TRUE(bubble.GetNode().FindDescendant("left")->IsActive());
  EXPECT_FALSE(bubble.GetNode().FindDescendant("bottom")->IsActive());
  // Hiding a bubble that was never shown must not count as a hide, and the second of the two Show
  // calls must not count as another show.
  bubble.Hide(true);
  bubble.Show(true, 1);
  bubble.Show(true, 1);
  EXPECT_EQ(bubble.GetNode().Scale().x, 0);
  Frames(6);
  EXPECT_EQ(bubble.GetNode().Scale().x, 1);
  EXPECT_EQ(shown, 1);
  Frames(7);
  EXPECT_EQ(hidden, 0);
  Frames(8);
  EXPECT_EQ(hidden, 1);
  EXPECT_FALSE(bubble.GetNode().IsActive());

  bubble.GetNode().SetActive(true);
  // With false as the first argument the bubble does not leave by itself: 20 frames change
  // nothing, and only the tap hides it.
  bubble.Show(false, 1);
  Frames(20);
  EXPECT_EQ(hidden, 1);
  Input::Tap(Vector2(5, 5));
  Frames(6);
  EXPECT_EQ(hidden, 2);
}

// ---- Tutorials

struct Tutorial : Guides {
  Tutorial() {
    events->AddEventListener<VSLOnFeatureFTUEStepEvent>(
        [this](const VSLOnFeatureFTUEStepEvent& event) { told.push_back(event.Feature + std::to_string(event.Step)); });
    store = &Node::New("store", nullptr, false);
    store->Add<VSLBaseUITagComponent>().tag = "store";
    store->SetActive(true);
  }
  VSLFtueSequencerComponent& Begin(std::vector<VSLFtueStepData> steps, int first = 0) {
    auto& sequencer = Make<VSLFtueSequencerComponent>("tutorial");
    sequencer.Init({std::move(steps), first, "album"});
    return sequencer;
  }
  // Gives one character for each panel, '+' if active and '-' if not, so "-+" means that only the
  // second is shown.
  static std::string Shown(const Component& sequencer) {
    std::string shown;
    for (const auto& panel : sequencer.GetNode().Find("stepsContainers")->Children()) shown += panel->IsActive() ? '+' : '-';
    return shown;
  }
  // The template has two panels, while most tests run three steps, so the step with index 2 has no
  // panel of its own.
  const Content content{{{"Resources/tutorial.xml",
                          "<node><VSLFtueSequencerComponent/><node name='stepsContainers'>"
                          "<node name='first' active='false'/><node name='second' active='false'/></node></node>"}}};
  std::vector<std::string> told;
  Node* store = nullptr;
};

TEST_F(Tutorial, GoesFromStepToStep) {
  VSLFtueStepData hidesStore;
  hidesStore.Actions = {{VSLDynamicActionType::set_active, {"store", false}}};
  auto& sequencer = Begin({hidesStore, {}, {}});
  EXPECT_EQ(Shown(sequencer), "+-");
  EXPECT_FALSE(store->IsActive());
  // A step with default data has no target for skipping, so the click changes nothing.
  sequencer.OnSkipClicked();
  EXPECT_EQ(Shown(sequencer), "+-");
  sequencer.OnNextStepClicked();
  EXPECT_EQ(Shown(sequencer), "-+");
  sequencer.OnNextStepClicked();
  // The third step shows no panel but still counts as a step: the sequencer closes only on the
  // click after it.
  EXPECT_TRUE(sequencer.GetNode().IsActive());
  sequencer.OnNextStepClicked();
  EXPECT_FALSE(sequencer.GetNode().IsActive());
  EXPECT_THAT(told, ElementsAre("album0", "album1", "album2"));
}

TEST_F(Tutorial, NeverLeavesThePlayerWithNothingToPress) {
  const struct {
    VSLFtueStepData first;
    std::string panels;
    // With three steps, skipping to index 2 lands on the step without a panel and goes on. Index 7
    // is out of range, so the tutorial ends instead of getting stuck, just as with
    // FinishFtueOnSkip.
    bool isOver;
  } cases[] = {{{.StepToSkipIndex = 2}, "--", false}, {{.StepToSkipIndex = 7}, "+-", true}, {{.FinishFtueOnSkip = true}, "+-", true}};
  for (const auto& one : cases) {
    auto& sequencer = Begin({one.first, {}, {}});
    sequencer.OnSkipClicked();
    EXPECT_EQ(Shown(sequencer), one.panels);
    EXPECT_EQ(sequencer.GetNode().IsActive(), !one.isOver);
  }
  auto& beyond = Begin({{}, {}}, 5);
  // The message counts from one, so the starting index 5 is reported as step 6. One click must
  // still close the tutorial.
  EXPECT_THAT(Logged(), Contains("No FTUE step 6"));
  beyond.OnNextStepClicked();
  EXPECT_FALSE(beyond.GetNode().IsActive());
}

}  // namespace
}  // namespace Vostrel
