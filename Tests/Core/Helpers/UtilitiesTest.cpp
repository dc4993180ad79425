/*
 * Exercises small helpers, first those that are plain calls: links, reflection, JSON, number
 * tables, maths and easing. The tests on the Utilities fixture need nodes, services or passing
 * time, and call Frames to let cooldowns run out, animations advance and removed nodes disappear.
 * What the helpers log or report as errors is read back through Logged and Reported.
 */
#include "Core/Data/DataHelpers.h"
#include "Core/Data/JSONSerializer.h"
#include "Core/Data/VSLGenericNumberTable.h"
#include "Core/Events/VSLPlayerEvents.h"
#include "Core/Helpers/Animations.h"
#include "Core/Helpers/Easing.h"
#include "Core/Helpers/Links.h"
#include "Core/Helpers/Nodes.h"
#include "Core/Helpers/Platform.h"
#include "Core/Helpers/ThrottleDispatcher.h"
#include "Core/Helpers/VSLMath.h"
#include "Core/Popups/VSLBasePopup.h"
#include "Core/Popups/VSLLayeringManager.h"
#include "Core/Services/VSLFeaturesToggleService.h"
#include "Core/Views/TextComponents.h"
#include "Tests/Core/Program.h"
#include "Tests/Engine/Data/ScratchData.h"

namespace Vostrel {
namespace {

using testing::ElementsAre;
using testing::Pair;

TEST(Links, QueriesAreReadAsTheyStand) {
  using UriHelper::DecodeQueryParameters;
  // Values of a repeated key are joined by a comma, and a semicolon separates pairs like an
  // ampersand. Only the first equals sign splits a pair, the pair without key and value is
  // skipped, escapes stay encoded and the fragment is cut off.
  EXPECT_THAT(DecodeQueryParameters("dravik://join?a=1&b=2;a=3&c&d=x=y&=&e=%20#a=4"),
              ElementsAre(Pair("a", "1,3"), Pair("b", "2"), Pair("c", ""), Pair("d", "x=y"), Pair("e", "%20")));
  // A value without a key becomes the key itself.
  EXPECT_THAT(DecodeQueryParameters("dravik://join?=5"), ElementsAre(Pair("5", "")));
  EXPECT_TRUE(DecodeQueryParameters("dravik://join").empty());
}

TEST(Links, QueriesAreBuiltAndUnescaped) {
  using namespace VSLGeneralUtils;
  EXPECT_EQ(BuildUrl("https://x.example", {{"a", "1"}, {"b", "x"}}), "https://x.example?a=1&b=x");
  EXPECT_EQ(BuildUrl("https://x.example"), "https://x.example");
  // Unlike DecodeQueryParameters, this one decodes escapes, though a plus sign and the incomplete
  // %2 stay as they are, and a repeated key throws.
  EXPECT_THAT(GetParamsFromLink("https://x.example/?id=5&name=J%C3%B6rg+%2&e="),
              ElementsAre(Pair("id", "5"), Pair("name", "Jörg+%2"), Pair("e", "")));
  EXPECT_THROW(GetParamsFromLink("?a=1&a=2"), std::invalid_argument);
  // Pairs with an empty value are left out, and the text starts with an ampersand, ready to be
  // appended to other parameters.
  EXPECT_EQ(ParshToString({{"a", "1"}, {"b", ""}, {"c", "3"}}), "&a=1&c=3");
}

TEST(Platform, HasNoAppleLogin) {
  using enum VSLAuthenticaionType;
  // The bit of value 2 is taken out and the others stay: 19 becomes 17.
  EXPECT_EQ(VSLGeneralUtils::RemoveSpecificOSIfNeeded(static_cast<VSLAuthenticaionType>(1 | 2 | 16)),
            static_cast<VSLAuthenticaionType>(1 | 16));
}

// The gap between p1 and p3 lets the test ask for a numbered field that does not exist.
struct Seats {
  std::string p1 = "ana", p3 = "bo";
  static void Describe(Description<Seats>& d) { d.Fields<&Seats::p1, &Seats::p3>(); }
};

TEST(Records, NumberedFieldsAreFoundByName) {
  using namespace ReflectionExtensions;
  Seats seats;
  // Setting a member hands back its previous value.
  EXPECT_EQ(SetMemberValue<std::string>(seats, "p3", "cy"), "bo");
  EXPECT_EQ(GetMemberValue<std::string>(seats, "p3"), "cy");
  EXPECT_THROW(GetMemberValue<std::string>(seats, "p2"), std::invalid_argument);
  EXPECT_THROW(GetMemberValue<int>(seats, "p3"), std::bad_cast);
}

TEST(Records, ResponsesAreTakenFromPackets) {
  using SocketHealper::GetResponseJsonString;
  EXPECT_EQ(GetResponseJsonString(R"(42["gotLobby",{"response":{"a":1},"server_ts":5}])"), R"({"a":1})");
  // The inner response is unwrapped when it is an object; with a list inside, the whole payload is
  // returned.
  EXPECT_EQ(GetResponseJsonString(R"(42["x",{"response":[1,2]}])"), R"({"response":[1,2]})");
}

TEST(Records, ListsAndDictionariesTravelInObjects) {
  using namespace JSONSerializer;
  const std::vector<std::int32_t> numbers{1, 2};
  const OrderedMap<std::string, float> prices{{"b", 0.5f}, {"a", 2}}, none;
  // A list or dictionary at the top level is wrapped in an object, and reading expects the same
  // wrapper.
  EXPECT_EQ(ToJson(numbers), R"({"array":[1,2]})");
  EXPECT_EQ(FromJson<std::vector<std::int32_t>>(ToJson(numbers)), numbers);
  EXPECT_EQ(ToJson(none), R"({"items":[]})");
  // The order of insertion survives, b before a. The extra parentheses keep the comma of the
  // template arguments from splitting the macro's arguments.
  EXPECT_THAT((FromJson<OrderedMap<std::string, float>>(ToJson(prices))), ElementsAre(Pair("b", 0.5f), Pair("a", 2)));
  EXPECT_EQ(JsonHelper::FromJsonArray<std::int32_t>(JsonHelper::fixJson("[1,2]")), numbers);

  const ScratchData data;
  EXPECT_FALSE(Load<Seats>("seats.json"));
  Save("seats.json", Seats{.p3 = "cy"});
  EXPECT_EQ(Load<Seats>("seats.json")->p3, "cy");
  // A name that leads out of the folder is refused.
  EXPECT_THROW(Save("../seats.json", Seats()), std::invalid_argument);
}

TEST(Records, TablesAreReadByTheirLabels) {
  VSLGenericNumberTable table({"a", "b"}, {"x", "y"});
  table.SetValue("b", "x", 2.5f);
  EXPECT_EQ(table.GetValue("b", "x"), 2.5f);
  EXPECT_EQ(table.GetValue("a", "y"), 0);
  // Rows come first, then columns; swapped labels throw instead of reading another cell.
  EXPECT_THROW(table.GetValue("x", "b"), std::out_of_range);
  EXPECT_THROW(VSLGenericNumberTable({"a", "a"}, {"x"}), std::invalid_argument);
  EXPECT_EQ(table.ToString(), "ROW: a, b \n COL:x, y \n CONTENT:\n 0,0,\n2.5,0,\n");
}

TEST(Math, WeighsCountsAndClamps) {
  using namespace VSLMath;
  const OrderedMap<std::string, float> weights{{"x", 0.2f}, {"y", 0.3f}};
  std::map<std::string, int> drawn;
  // The weights add up to 0.5. With false they are taken as plain probabilities, so about half of
  // the 10,000 draws yield no key; by default some key is drawn each time. The spread of the
  // largest count is about 50, which leaves the tolerance of 300 ample room for chance.
  for (int i = 0; i < 10'000; ++i) ++drawn[GetRandomObject(weights, false)];
  EXPECT_NEAR(drawn["x"], 2000, 300);
  EXPECT_NEAR(drawn["y"], 3000, 300);
  EXPECT_NEAR(drawn[""], 5000, 300);
  for (int i = 0; i < 100; ++i) EXPECT_NE(GetRandomObject(weights), "");

  EXPECT_EQ(Factorial(-3), 1);
  EXPECT_EQ(BinomialCoefficient(5, 2), 10);
  EXPECT_FLOAT_EQ(BinomialDistribution(3, 2, 0.5f, 0.5f), 0.375f);
  EXPECT_EQ(ClampPositionInVolume({10, 0, 0}, {}, {4, 4, 4}, 0.25f), Vector3(1, 0, 0));
  // The box reaches 2 to the side and 1 upwards from its centre, so the direction (1, 1) meets the
  // top edge first, at (1, 1).
  EXPECT_EQ(PointOnBounds({{}, {4, 2, 0}}, {1, 1}), (Vector2{1, 1}));
  EXPECT_EQ(PointOnBounds({{}, {4, 2, 0}}, {2, 0}), (Vector2{2, 0}));
}

TEST(Easing, GoesFromStartToEnd) {
  using enum EasingType;
  EXPECT_FLOAT_EQ(Easing::Apply(10.f, 20.f, 0.5f, 1, LINEAR), 15);
  EXPECT_FLOAT_EQ(Easing::Apply(10.f, 20.f, 0.5f, 1, IN_QUADRATIC), 12.5f);
  EXPECT_FLOAT_EQ(Easing::Apply(10.f, 20.f, 0.5f, 1, OUT_QUADRATIC), 17.5f);
  // A duration of 0 gives the end value at once, with no division by zero.
  EXPECT_EQ(Easing::Apply(10.f, 20.f, 0, 0), 20);
  EXPECT_GT(Easing::Apply(10.f, 20.f, 0.9f, 1, OUT_BACK), 20);
  // OUT_BACK overshoots its end, which plain numbers show, but a colour is held at its end value.
  EXPECT_EQ(Easing::Apply(Color{0, 0, 0, 0}, Color(), 0.9f, 1, OUT_BACK), Color());
  // Angles take the short way: from 350 to 10 is 20 degrees forward, so halfway is 360, not 180.
  // The result is not wrapped to 0.
  EXPECT_FLOAT_EQ(Easing::ApplyAngle(350, 10, 1, 2), 360);
}

class Utilities : public ProgramTest {};

TEST_F(Utilities, ADisabledAnswerSwitchesItsFeatureOff) {
  Boot<VSLFeaturesToggleService>();
  const FeatureToggleData missions{"daily_missions", "enabled"};
  // The feature has to be known as enabled first, or the last check would hold without any switch.
  events->InvokeVSLEvent(VSLOnUserLoggedInEvent("7", {std::make_shared<FeatureToggleData>(missions)}));
  const auto isEnabled = [] { return GetService<IVSLFeaturesToggleService>()->IsFeaturesEnabled({"daily_missions"}); };
  // The return value tells whether the feature was switched off: a positive answer changes nothing
  // and gives false.
  EXPECT_FALSE(VSLGeneralUtils::TryToggleFeature({true}, "daily_missions"));
  EXPECT_TRUE(isEnabled());
  EXPECT_TRUE(VSLGeneralUtils::TryToggleFeature({false}, "daily_missions"));
  EXPECT_FALSE(isEnabled());
}

TEST_F(Utilities, ThrottledActionsWaitForTheirCooldown) {
  int runs = 0;
  const auto run = [&] { return ThrottleDispatcher::RunAction([&] { ++runs; }, "hello", 5); };
  EXPECT_TRUE(run());
  Frames(1, 2);
  EXPECT_FALSE(run());
  EXPECT_FALSE(ThrottleDispatcher::CheckIfRunable("hello"));
  EXPECT_TRUE(ThrottleDispatcher::CheckIfRunable("bye"));
  // Together with the 2 seconds before, 5.01 have passed since the first run. The refused call in
  // between did not restart the cooldown.
  Frames(1, 3.01);
  EXPECT_TRUE(run());
  EXPECT_EQ(runs, 2);
}

TEST_F(Utilities, NodesMoveBetweenParents) {
  using namespace VSLGeneralUtils;
  Node &left = Node::New("left"), &right = Node::New("right"), &child = Node::New("child", &left);
  Node::New("other", &right);
  right.SetPosition({300, 100});
  child.SetPosition({50, 60});
  child.SetScale({2, 2, 2});

  // The child is already under this parent, so nothing changes, its scale included.
  ReparentObjectBetweenCanvases(&left, &child);
  EXPECT_EQ(child.Scale().x, 2);
  // The flags put the child before its sibling and reset its scale to 1, while the position it
  // reads stays the same.
  ReparentObjectBetweenCanvases(&right, &child, true, true);
  EXPECT_EQ(&right.Child(0), &child);
  EXPECT_EQ(Vector2(child.Position()), (Vector2{50, 60}));
  EXPECT_EQ(child.Scale().x, 1);
  ReparentObjectBetweenCanvases(&right, nullptr);
  EXPECT_THAT(Logged(), testing::Contains("Error: Null parameter, cannot re-parent."));

  child.SetAnchoredPosition(SwitchToRectNode(left, child));
  EXPECT_EQ(Vector2(child.Position()), Vector2(left.Position()));

  right.SetSizeDelta({1000, 100});
  VSLRectNodeExtensions::SetChildPositionHorizontalByPercentage(right, child, 0.25f, {0.1f, 0.3f});
  EXPECT_FLOAT_EQ(child.AnchoredPosition().x, 250);

  const VSLRectNodeCopy before(child);
  child.SetRotation({0, 0, 90});
  child.SetAnchors({0, 0}, {1, 1});
  before.ApplyToRectNode(child);
  EXPECT_EQ(child.Rotation(), Vector3());
  EXPECT_FLOAT_EQ(child.AnchoredPosition().x, 250);

  // The children leave at the end of a frame, not during the call, so they are counted after one.
  DestoryChildren(right);
  Frames(1);
  EXPECT_EQ(right.ChildCount(), 0u);
}

// Reaches a field through the type's description, whatever its access. The name must exist, since
// the found field is dereferenced at once, and V must be the field's exact type, as the cast
// checks nothing.
template <class V, class T>
V& FieldOf(T& object, std::string_view name) {
  void* start = &object;
  return *static_cast<V*>(TypeOf<T>().FindField(name, start)->In(start));
}

TEST_F(Utilities, ViewsGoToTheirLayers) {
  const auto dialogs = NewAsset<VSLViewLayer>(), unknown = NewAsset<VSLViewLayer>();
  dialogs->layerName = "dialogs";
  unknown->layerName = "unknown";
  // Created inactive, so that the manager finds its fields filled in when SetActive starts it.
  Node& main = Node::New("main", nullptr, false);
  Node &modern = Node::New("new", &main), &old = Node::New("old", &main);
  Node &modernLayer = Node::New("dialogs", &modern), &oldLayer = Node::New("dialogs", &old);
  auto& manager = main.Add<VSLLayeringManager>();
  FieldOf<std::vector<LayerPair>>(manager, "_layerPairs") = {{dialogs, &modernLayer, &oldLayer}};
  FieldOf<Ref<Canvas>>(manager, "_newCanvas") = &modern.Add<Canvas>();
  FieldOf<Ref<Canvas>>(manager, "_oldCanvas") = &old.Add<Canvas>();
  main.SetActive(true);
  EXPECT_THAT(Reported(), testing::Contains(testing::HasSubstr("_layerPairs length is 1 less than _defaultLayerIndex 2")));

  const auto place = [&](Ref<VSLViewLayer> layer, bool keepsScale) {
    Node& view = Node::New("view");
    view.SetScale({0.5f, 0.5f, 0.5f});
    auto& type = view.Add<VSLViewType>();
    type.selectedLayer = layer;
    type.keepOriginalScale = keepsScale;
    manager.SetParentLayerToView(view);
    EXPECT_EQ(view.Size(), view.Parent()->Size());
    return Ref<Node>(&view);
  };
  // A known layer leads to its node under the new canvas. An unknown one falls back to the old
  // canvas, and its view gets scale 1 because it does not ask to keep its own.
  const auto kept = place(dialogs, true), lost = place(unknown, true);
  EXPECT_EQ(kept->Parent(), &modernLayer);
  EXPECT_EQ(kept->Scale().x, 0.5f);
  EXPECT_EQ(lost->Parent(), &oldLayer);
  EXPECT_EQ(lost->Scale().x, 1);

  // Being a popup spares the view from the cleaning. The other view goes, but the layer node that
  // held it remains, hence the one child at the end.
  kept->Add<VSLBasePopup>();
  manager.CleanMainCanvas();
  Frames(1);
  EXPECT_TRUE(kept);
  EXPECT_FALSE(lost);
  EXPECT_EQ(old.ChildCount(), 1u);
}

TEST_F(Utilities, LabelsCountToTheirCap) {
  auto& label = Node::New("label").Add<Text>();
  VSLGeneralUtils::AnimateTextValue(&label, 35, 100, 60, 1, "{0}/{1}");
  Frames(2, 0.4);
  // After 0.8 of 1 second the label has covered 0.8 of the way from 35 to 60: 35 + 25 * 0.8 = 55.
  // The 100 is just shown, not counted to.
  EXPECT_EQ(label.text, "55/100");
  Frames(3, 0.4);
  EXPECT_EQ(label.text, "60/100");
}

TEST_F(Utilities, AClipThatIsNotThereCallsBackAtOnce) {
  int calls = 0;
  auto& player = Node::New("player").Add<ClipPlayer>();
  // Blank names, a clip the player lacks and a missing player each call back without a frame
  // passing, so that callers waiting for the end don't hang.
  for (const auto name : {"", " ", "Intro"}) VSLAnimationExtensions::RunAnimationWithCallback(&player, name, [&] { ++calls; });
  VSLAnimationExtensions::RunAnimationWithCallback(nullptr, "Intro", [&] { ++calls; });
  EXPECT_EQ(calls, 4);
}

}  // namespace
}  // namespace Vostrel
