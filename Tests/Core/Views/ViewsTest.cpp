/*
 * Checks views that open, load, page and react to settings, using both real templates and small
 * types defined here. Clips, loads and delays take several frames, so many tests make a second
 * call while the first is still under way and check which one wins. Other tests destroy a node in
 * the middle of its work and check that nothing is left over or reported. Callbacks write to
 * counters, strings or lists, which show how often and in what order they ran.
 */
#include "Core/Base/VSLBehaviours.h"
#include "Core/Base/VSLEngineEventsComponent.h"
#include "Core/Data/IVSLPlayerPictures.h"
#include "Core/Events/VSLAnalyticEvents.h"
#include "Core/Scrolling/VSLBaseInfoPager.h"
#include "Core/Views/VSLBaseTooltip.h"
#include "Core/Views/VSLPlayerAvatarView.h"
#include "Core/Views/VSLSettingsViews.h"
#include "Engine/Data/Serializer.h"
#include "Tests/Core/Content.h"
#include "Tests/Core/Views/Templates.h"

namespace Vostrel {
namespace {

using testing::Contains;
using testing::ElementsAre;

using Views = TemplatesTest;

VSLGeneralPanelInfoData Panel(std::vector<std::string> texts) {
  VSLGeneralPanelInfoData data;
  data.Texts = std::move(texts);
  return data;
}

// ---- Panels and tooltips

TEST_F(Views, PanelsIgnoreWhatIsAskedDuringTheirClips) {
  auto& panel = Make<VSLPageDisplayComponent>("ui/tooltip", false);
  int shown = 0, hidden = 0;
  panel.TryShow([&] { ++shown; });
  // The panel is already opening, so this call is dropped together with its callback; shown ends
  // at 1.
  panel.TryShow([&] { ++shown; });
  Frames(2);
  // Only two frames have passed and the opening clip still runs, so this hide is dropped as well.
  panel.TryHide(true, [&] { ++hidden; });
  Frames(5);
  EXPECT_TRUE(panel.IsPanelActive());
  panel.TryHide(false, [&] { ++hidden; });
  // The node has to stay active while the closing clip plays and is switched off only after it.
  EXPECT_TRUE(panel.GetNode().IsActive());
  Frames(5);
  EXPECT_FALSE(panel.IsPanelActive() || panel.GetNode().IsActive());
  EXPECT_EQ(shown, 1);
  EXPECT_EQ(hidden, 1);
}

TEST_F(Views, PanelsWithoutClipsShowAtOnceAndHideWithTheirParent) {
  Node& parent = Node::New("parent");
  auto& panel = Node::New("panel", &parent, false).Add<VSLPageDisplayComponent>();
  // The callback throws, but the exception does not leave TryShow, and the panel still ends up
  // open and out of transition.
  panel.TryShow([] { throw std::runtime_error("is reported"); });
  EXPECT_TRUE(panel.IsPanelActive() && !panel.IsInTransition);
  // Hiding the parent closes the panel for good: it does not come back when the parent does.
  parent.SetActive(false);
  parent.SetActive(true);
  EXPECT_FALSE(panel.IsPanelActive() || panel.GetNode().IsActive());
}

TEST_F(Views, OneTooltipIsOpenUntilItsTimeIsUp) {
  auto& first = Make<VSLBaseTooltip>("ui/tooltip", false);
  auto& second = Make<VSLBaseTooltip>("ui/tooltip", false);
  first.ToggleState();
  EXPECT_FALSE(first.IsInTransition());  // it has nothing to show yet
  // The template takes the first text, and the one too many is ignored.
  first.Init(Panel({"A bonus", "one too many"}));
  second.Init(Panel({}));
  EXPECT_EQ(Label(first, "text").text, "A bonus");
  first.ToggleState();
  // A click while the tooltip is opening does not close it.
  first.OnClicked();
  Frames(6);
  EXPECT_TRUE(first.IsPanelActive());
  // Opening the second closes the first. The second is still open 52 frames later and has closed
  // by itself after 64.
  second.ToggleState();
  Frames(12);
  EXPECT_FALSE(first.IsPanelActive());
  EXPECT_TRUE(second.IsPanelActive());
  Frames(40);
  EXPECT_TRUE(second.IsPanelActive());
  Frames(12);
  EXPECT_FALSE(second.IsPanelActive());
}

// ---- Assets

struct LoadedViews : TemplatesTest {
  Content content{{{"album/Big.xml", "<node name='big'/>"}, {"album/Small.xml", "<node name='small'/>"}}};
};

TEST_F(LoadedViews, ShowTheAssetsOfTheirLastDataInTheirHolders) {
  struct View : VSLBaseGenericView {
    using VSLBaseGenericView::assetsRootHolders;
  };
  Node& node = Node::New("view");
  auto& view = node.Add<View>();
  Node& holder = Node::New("holder", &node);
  view.assetsRootHolders = {&holder};
  VSLGeneralPanelInfoData data;
  // There is one holder, so only the first asset of the list has a place.
  data.AssetsConfigs = {{"album", "Big"}, {"album", "Small"}};  // more than holders
  // Loading takes a few frames, so the second Init below comes while "Big" is still on its way.
  // When both are done, only "small" may be in the holder.
  content.framesToLoad = 4;
  view.Init(data);
  data.AssetsConfigs = {{"album", "Small"}};
  view.Init(data);
  const auto roots = World::Roots().size();
  Frames(8);
  ASSERT_EQ(holder.ChildCount(), 1u);
  EXPECT_EQ(holder.Child(0).name, "small(Clone)");
  view.Init(data);
  // The view goes away during a load. The number of roots may drop only by the view itself, so an
  // asset that arrives late must not stay in the world.
  Destroy(&node);
  Frames(8);
  EXPECT_EQ(World::Roots().size(), roots - 1);  // nothing was left over
}

// ---- Pagers

struct Page : Component, IVSLBasePageComponent, IVSLPageFocusable, IVSLPagePrepable {
  static void Describe(Description<Page>& d) { d.Base<Component>(); }
  Node& Rect() override { return GetNode(); }
  // The four hooks only set flags, from which a test can read what state the pager left each page
  // in.
  void OnPageFocusStart() override { IsFocused = true; }
  void OnPageUnFocusStart() override { IsFocused = false; }
  void PrepPage() override { IsPrepped = true; }
  void UnPrepPage() override { IsPrepped = false; }
};

// Makes inherited members public so that tests can set up the loop and its buffer and read the
// page order.
struct TestPager : VSLPagerComponent<VSLBasePagerData> {
  static void Describe(Description<TestPager>& d) { d.Base<VSLPagerComponent>(); }
  using VSLPagerComponent::_orderedPages;
  using VSLPagerComponent::bufferPages;
  using VSLPagerComponent::isInfiniteLoop;
  using VSLPagerComponent::OrderPages;
  using VSLPagerComponent::pageIndicators;
};

struct Pagers : TemplatesTest {
  Pagers() {
    // The container is added before Init and is the pager's first child, whose position a test
    // reads later.
    Node::New("container", &pager.GetNode());
    VSLBasePagerData data;
    data.OnPageChangedEnd.Add([this](std::int32_t index) { ended.push_back(index); });
    pager.Init(data);
  }
  // Pages are named by their number, so Order gives a string such as "40123". OrderPages is called
  // last, once the pages are added and initialized.
  void Fill(int count, bool loops) {
    pager.isInfiniteLoop = loops;
    for (int i = 0; i < count; ++i) pager.AddPage(&Node::New(std::to_string(i)).Add<Page>(), false);
    pager.InitPages();
    pager.OrderPages();
  }
  std::string Order() {
    std::string order;
    for (const auto& page : pager._orderedPages) order += page->Rect().name;
    return order;
  }
  TestPager& pager = Node::New("pager").Add<TestPager>();
  std::vector<std::int32_t> ended;
};

TEST_F(Pagers, StopAtTheirEndsOrGoRound) {
  Fill(1, true);
  // A loop of a single page has nowhere to go and stays at 0.
  pager.OnSwipe({-1, 0});
  EXPECT_EQ(pager.CurrentPageIndex(), 0);
  pager.Dispose();
  Fill(4, false);
  pager.MovePagerByAmount(-1);
  EXPECT_EQ(pager.CurrentPageIndex(), 0);
  // Without a loop, targets are held within the range: -1 becomes 0 and 9 becomes 3, the last of
  // four pages.
  pager.MovePagerToIndex(9);
  EXPECT_EQ(pager.CurrentPageIndex(), 3);
  pager.isInfiniteLoop = true;
  // A swipe to the left goes forward, so in a loop page 3 is followed by page 0, and a swipe to
  // the right goes back to 3.
  pager.OnSwipe({-1, 0});
  EXPECT_EQ(pager.CurrentPageIndex(), 0);
  pager.OnSwipe({1, 0});
  EXPECT_EQ(pager.CurrentPageIndex(), 3);
}

TEST_F(Pagers, KeepTheCurrentPageInTheMiddleOfALoop) {
  pager.bufferPages = 1;
  Fill(5, true);
  pager.MovePagerByAmount(3);
  Frames(2);
  // The second move starts before the first has finished and counts from its target: 0 + 3 - 2 =
  // 1. Only the final page is reported as reached.
  pager.MovePagerByAmount(-2);
  Frames(7);
  EXPECT_THAT(ended, ElementsAre(1));
  // Page 1 stands in the middle of the five, so 4 and 0 come before it. Two places of 100 each put
  // the container at -200.
  EXPECT_EQ(Order(), "40123");
  EXPECT_EQ(pager.GetNode().Child(0).AnchoredPosition().x, -200);
  std::string prepared, focused;
  for (auto* page : pager.GetNode().GetAllInChildren<Page>()) {
    if (page->IsPrepped) prepared += page->Name();
    if (page->IsFocused) focused += page->Name();
  }
  // With a buffer of 1, the current page and one neighbour on either side are prepared, but only
  // the current one has the focus.
  EXPECT_EQ(prepared, "012");
  EXPECT_EQ(focused, "1");
}

TEST_F(Pagers, CanHaveFewerPagesLater) {
  Fill(5, false);
  pager.ImmediateSetPagerToIndex(4, true);
  // The jump to page 4 has not been reported at this point; by the end of the test both 4 and 0
  // have been, in that order.
  EXPECT_THAT(ended, ElementsAre());
  pager.Dispose();
  Fill(2, false);
  // The old index 4 does not exist among the two new pages, so the pager must not hold on to it.
  pager.ImmediateSetPagerToIndex(0, false);
  EXPECT_THAT(ended, ElementsAre(4, 0));
}

TEST_F(Views, InformationPagersFollowSwipes) {
  auto& pager = Make<VSLBaseInfoPager>("ui/info_pager");
  VSLBaseInfoPagerData data;
  data.PagesData = {Panel({"One"}), Panel({"Two"}), Panel({"Three", "and a text"})};
  Frames(1);
  pager.Init(data);
  // Gives "<>" in the middle, ">" on the first page and "<" on the last, as an arrow is shown only
  // where there is a page to go to.
  const auto arrows = [&] {
    return std::string(pager.GetNode().Find("leftArrowButton")->IsActive() ? "<" : "") +
           (pager.GetNode().Find("rightArrowButton")->IsActive() ? ">" : "");
  };
  EXPECT_EQ(arrows(), ">");
  pager.MovePagerByAmount(1);
  EXPECT_EQ(arrows(), "<>");
  Frames(8);
  Input::Press({700, 900});
  Frames(1);
  // The pointer moves 400 to the left between press and release, which takes the pager from the
  // second page to the third.
  Input::Drag({300, 900});
  Frames(1);
  Input::Release();
  Frames(8);
  EXPECT_EQ(arrows(), "<");
  const auto pages = pager.GetNode().GetAllInChildren<VSLBaseGenericViewPage>();
  EXPECT_EQ(Label(*pages.back(), "title").text, "Three");
  EXPECT_TRUE(pages.back()->IsPanelActive());
}

// ---- Views with settings

struct KeyedView : VSLUniqueKeyUIComponentBase {
  static void Describe(Description<KeyedView>& d) { d.Base<VSLUniqueKeyUIComponentBase>(); }
  using VSLUniqueKeyUIComponentBase::Initialize;
  // Shows or hides the node according to its settings, so a test can tell from the active state
  // which views were reached.
  void Initialize(const VSLUniqueKeyUIComponentSettings& settings) override { ToggleComponent(settings.IsEnabled); }
};

TEST_F(Views, SettingsReachTheViewsBelowTheirMasterByClassAndKey) {
  Node& master = Node::New("master");
  Node& other = Node::New("other");
  std::vector<KeyedView*> views;
  for (const auto& [parent, key] : std::vector<std::pair<Node*, std::string>>{{&master, "a"}, {&master, "b"}, {&other, "a"}}) {
    views.push_back(&Node::New(key, parent).Add<KeyedView>());
    views.back()->SetKey(key);
    EXPECT_FALSE(views.back()->GetNode().IsActive());
  }
  VSLUIComponentsMasterViewSettings settings;
  // "a" has a view below each of the two masters and "c" has none, while view "b" gets no
  // settings. A key without a view must do no harm.
  for (const std::string key : {"a", "c"}) {
    const auto one = std::make_shared<VSLUniqueKeyUIComponentSettings>();
    one->Key = key;
    settings.AddComponentSetting<KeyedView>(one, key);
  }
  const auto shown = [&] {
    std::string active;
    for (const auto* view : views) active += view->GetNode().IsActive() ? '+' : '-';
    return active;
  };
  settings.Invoke(UIComponentActionType::initialize, master);
  // Only "a" below master is reached: "b" has no matching key, and the other "a" lies below
  // another node.
  EXPECT_EQ(shown(), "+--");
  settings.Invoke(UIComponentActionType::clear, master);
  EXPECT_EQ(shown(), "---");
  Destroy(&master);
  Frames(1);
  // The settings are not tied to one master and still work with another after the first is
  // destroyed.
  settings.Invoke(UIComponentActionType::initialize, other);
  EXPECT_TRUE(views[2]->GetNode().IsActive());
}

TEST_F(Views, InformationClosesByItselfAndItsCountdownEndsWithIt) {
  auto& view = Make<VSLInfoToggleView>("ui/info_toggle");
  const auto settings = std::make_shared<VSLInfoToggleViewSettings>();
  settings->InfoText = "A hint";
  settings->AutoCloseTime = 2;
  view.Initialize(settings);
  const Node& bubble = *view.GetNode().Find("bubble");
  view.OnButtonPressed(true);
  // This press comes during the opening and is ignored, so the bubble is fully open ten frames
  // later.
  view.OnButtonPressed(false);  // while it opens
  Frames(10);
  EXPECT_EQ(bubble.Scale().y, 1);
  Frames(15);
  EXPECT_EQ(bubble.Scale().y, 0);
  view.OnButtonPressed(true);
  // The countdown to closing has begun and must end with the view; otherwise it would act on a
  // destroyed node and be reported.
  Destroy(&view.GetNode());
  Frames(30);
  EXPECT_TRUE(Reported().empty());
}

// ---- The player

struct Pictures : Object, IVSLPlayerPictures {
  Pictures() { Current = this; }
  std::string AvatarId() const override { return "3"; }
  bool HasSocialPicture() const override { return true; }
  // Keeps the callback instead of answering, so a test decides when and in which order pictures
  // arrive.
  void LoadSocialPicture(const std::string&, Callback<const Ref<Sprite>&> loaded) override { asked.push_back(loaded); }
  Ref<Sprite> GetDefaultAvatar(const std::string&) const override { return avatar; }
  Color GetDefaultColor(const std::string&) const override { return {1, 0, 0, 1}; }

  Ref<Sprite> avatar = NewAsset<Sprite>();
  std::vector<Callback<const Ref<Sprite>&>> asked;
};

TEST_F(Views, AvatarsShowTheLatestPicture) {
  Pictures pictures;
  const Content content{{{"Resources/avatar.xml",
                          "<node><VSLPlayerAvatarView/><node name='_maskImage'><Image/></node>"
                          "<node name='_avatarImage'><Image/></node><node name='_vipFrame'><Image/></node></node>"}}};
  auto& view = Make<VSLPlayerAvatarView>("avatar");
  Frames(1);
  const auto& mask = *view.GetNode().Find("_maskImage")->Get<Image>();
  EXPECT_EQ(mask.color, Color(1, 0, 0, 1));
  EXPECT_EQ(view.GetNode().Find("_avatarImage")->Get<Image>()->sprite, pictures.avatar);
  view.SetPlayerImage();
  const auto old = NewAsset<Sprite>(), latest = NewAsset<Sprite>();
  // The newer request is answered first. The older answer then comes too late and must not replace
  // the picture.
  pictures.asked.at(1).SafeInvoke(latest);
  pictures.asked.at(0).SafeInvoke(old);
  EXPECT_EQ(mask.sprite, latest);
  // The default colour tints the mask only until a picture is there; white shows the picture
  // unchanged.
  EXPECT_EQ(mask.color, Color::White());
  view.SetPlayerImage();
  EXPECT_EQ(mask.sprite, latest) << "the same person's picture stays while it is read again";
  // The view waits a while for the VIP service before it complains: nothing is reported after 36
  // frames, but the message is there 4 frames later.
  Frames(36);
  EXPECT_TRUE(Reported().empty());
  Frames(4);
  EXPECT_THAT(Reported(), Contains(testing::EndsWith("Couldn't get VIPService in PlayerAvatarView.")));
}

// ---- Behaviours

TEST_F(Views, HooksRunAtTheirMomentsAlsoWhenTheNodeIsGone) {
  std::string seen;
  Node& node = Node::New("node", nullptr, false);
  auto& events = node.Add<VSLEngineEventsComponent>();
  const auto hook = [&](std::string name, int moments, float delay) {
    VSLEngineEventWrapper wrapper{.DelayBeforeInvoke = delay, .InvokeOrder = static_cast<VSLInvokeOrder>(moments)};
    // The name is captured by value because the parameter is gone by the time the hook runs.
    wrapper.EngineEvent.Add([&seen, name] { seen += name; });
    events.hooks.push_back(wrapper);
  };
  // Moments are bits that can be combined: 1 | 4 makes "e" run both on activation and on
  // InvokeAction. The hooks with 2 and 8 run when the node is destroyed.
  hook("e", 1 | 4, 0.5f);
  hook("d", 2, 0);
  hook("x", 8, 0.5f);
  node.SetActive(true);
  Frames(6);
  EXPECT_EQ(seen, "e");
  events.InvokeAction();
  Frames(6);
  EXPECT_EQ(seen, "ee");
  Destroy(&node);
  Frames(2);
  EXPECT_EQ(seen, "eed");
  // The delay of "x" outlasts its node, and the hook must still run.
  Frames(6);
  EXPECT_EQ(seen, "eedx");
}

}  // namespace
}  // namespace Vostrel
