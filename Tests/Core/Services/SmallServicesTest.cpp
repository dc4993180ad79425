#include "Core/Data/IVSLPlayerState.h"
#include "Core/Events/VSLAnalyticsService.h"
#include "Core/Events/VSLFeatureEvents.h"
#include "Core/Events/VSLScreenEvents.h"
#include "Core/Events/VSLTableEvents.h"
#include "Core/Items/VSLItemBaseDataExtensions.h"
#include "Core/Popups/VSLPopupService.h"
#include "Core/Server/ServerCommunicationService.h"
#include "Core/Services/ServerTimeService.h"
#include "Core/Services/VSLCameraService.h"
#include "Core/Services/VSLDynamicActionsService.h"
#include "Core/Services/VSLFeaturesToggleService.h"
#include "Core/Services/VSLTriggersService.h"
#include "Core/Tutorials/VSLFtueStateManager.h"
#include "Engine/Kits/CrashLog.h"
#include "Engine/Kits/StandIn.h"
#include "Tests/Core/Program.h"
#include "Tests/Core/Server/Socket.h"

namespace Vostrel {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

struct SmallServices : ProgramTest {
  StandIn kits;
  std::vector<std::string> seen;
};

std::shared_ptr<FeatureToggleData> Toggle(std::string type, std::string state) {
  return std::make_shared<FeatureToggleData>(FeatureToggleData{std::move(type), std::move(state)});
}

TEST_F(SmallServices, FeatureTogglesFollowTheServer) {
  // Socket goes first so that the toggle service finds it when it starts and can listen for the
  // server's message.
  Boot<Socket, VSLFeaturesToggleService>();
  events->AddEventListener<VSLOnFeatureToggledEvent>(
      [&](const VSLOnFeatureToggledEvent& event) { seen.push_back(event.FeatureToggleData->type + "=" + event.FeatureToggleData->state); });
  const auto toggles = GetService<IVSLFeaturesToggleService>();
  // Before the server has said anything, an unknown feature counts as enabled, while an empty list
  // of features does not.
  EXPECT_TRUE(toggles->IsFeaturesEnabled({"pachinko"}));
  EXPECT_FALSE(toggles->IsFeaturesEnabled({}));

  // The null entry must be reported and passed over, without losing the toggle that follows it.
  const VSLOnUserLoggedInEvent login("7", {Toggle("pachinko", "enabled"), nullptr, Toggle("album", "Enabled")});
  events->InvokeVSLEvent(login);
  // The second login brings the same states and adds nothing to seen, as only changes are
  // announced.
  events->InvokeVSLEvent(login);
  EXPECT_THAT(seen, ElementsAre("pachinko=enabled", "album=Enabled"));
  EXPECT_THAT(Reported(), Contains(testing::HasSubstr("FeatureToggle is null")));
  // The state is compared with its case: "Enabled" is announced as it came but doesn't count as
  // enabled.
  EXPECT_FALSE(toggles->IsFeaturesEnabled({"album"}));
  // One feature that isn't enabled doesn't spoil the list, so album may stand in it.
  EXPECT_TRUE(toggles->IsFeaturesEnabled({"unheard", "pachinko", "album"}));

  seen.clear();
  Socket::Push("features_toggle", R"({"features":[{"type":"pachinko","state":"locked","unlock_level":5}]})");
  EXPECT_THAT(seen, ElementsAre("pachinko=locked"));
  // The push replaces the feature's data as a whole, so the unlock level comes along with the
  // state.
  EXPECT_EQ(toggles->GetFeatureData("pachinko")->unlock_level, 5);

  seen.clear();
  toggles->SetFeatureToggle("pachinko", FeatureState::Disabled);
  // Setting the state it already has is only logged, and no second event follows.
  toggles->SetFeatureToggle("pachinko", FeatureState::Disabled);
  EXPECT_EQ(Logged().back(), "FeatureToggleType pachinko already in state Disabled");
  // The server never told of this feature, so setting it raises no event.
  toggles->SetFeatureToggle("unheard", FeatureState::Disabled);
  EXPECT_THAT(seen, ElementsAre("pachinko=disabled"));
}

struct Courier : ServerCommunicationService {
  // Only the name is kept and nothing is sent, so the test needs no server.
  void SendMessage(std::shared_ptr<VSLServerMessageBase> message, bool) override { sent.push_back(message->EventName); }
  std::vector<std::string> sent;
};

TEST_F(SmallServices, FeatureTogglesAreAskedForAtTheTable) {
  // The courier is in the world before the toggle service starts, so its questions go there.
  auto& courier = Node::New("courier").Add<Courier>();
  Boot<Socket, VSLFeaturesToggleService>();
  events->InvokeVSLEvent(VSLOnJoinTableEvent());
  events->InvokeVSLEvent(VSLOnSitoutEvent());
  // One question comes from joining the table and one from sitting out.
  EXPECT_THAT(courier.sent, ElementsAre("features_toggle", "features_toggle"));
}

struct Player : Object, IVSLPlayerState {
  Player() { Current = this; }
  std::string PlayerId() const override { return id; }
  // No value means that nothing is known of the feature, which differs from a stored 0.
  std::optional<std::int32_t> FtueState(const std::string& feature) const override {
    const auto found = states.find(feature);
    return found == states.end() ? std::nullopt : std::optional(found->second);
  }
  void TryUpdateFeatureFTUEState(const std::string& feature, std::int32_t bits) override { states[feature] = bits; }
  std::string id;
  std::map<std::string, std::int32_t> states;
};

TEST_F(SmallServices, TutorialStepsGoToTheServerAndComeBack) {
  Boot<Socket>();
  Player player;
  std::int32_t step = 5;
  EXPECT_FALSE(VSLFtueStateManager::GetFtueStateByFeature("album", step));
  // On failure the output is overwritten as well: the 5 it held becomes -1, so a caller can't go
  // on with its old value.
  EXPECT_EQ(step, -1);
  events->InvokeVSLEvent(VSLOnFeatureFTUEStepEvent("album", 2));
  EXPECT_THAT(Socket::sent, IsEmpty());  // before the login there is no player to store it for
  player.id = "u7";
  for (const int done : {2, 3}) events->InvokeVSLEvent(VSLOnFeatureFTUEStepEvent("album", done));
  // The changed bit is the step's number as it came in the event, not a mask made from it.
  EXPECT_EQ(Socket::sent.back(), R"(ftue_state_update_v2{"cid":"u7","feature":"album","changed_bit":3})");
  // Two steps were sent, but the answer is listened for only once; a second listener would handle
  // each answer twice.
  EXPECT_EQ(Socket::listeners.size(), 1u);
  Socket::Push("ftue_state_update_v2", R"({"feature":"album","bitfield":7})");
  // The 7 from the server is 4 + 2 + 1 and holds both bits of 6, but not the 8 asked for next.
  EXPECT_TRUE(VSLFtueStateManager::HasFlag("album", 6));
  EXPECT_FALSE(VSLFtueStateManager::HasFlag("album", 8));
  // HasFlag logs its answer, so this has to follow the call with 8 directly.
  EXPECT_EQ(Logged().back(), "Does feature album with value 7 has bit 8? False");
}

struct Mood : VSLAnalyticEvent {
  // Holds a truth value, a fraction, a null and an enum, one for each way a value is turned into
  // the platform's types.
  Mood() : VSLAnalyticEvent(VSLEventNames::impression) {
    Data[VSLDataKey::trigger] = true;
    Data[VSLDataKey::data] = 2.5;
    Data[VSLDataKey::game_id] = nullptr;
    Data[VSLDataKey::table_id] = VSLScreensEnum::LOBBY;
  }
};

TEST_F(SmallServices, AnalyticsEventsReachThePlatformInItsTypes) {
  Boot<VSLAnalyticsService>();
  events->InvokeVSLEvent(VSLOnLobbyReadyEvent());
  EXPECT_EQ(JsonText(kits.Last("analytics.logEvent")),
            R"({"name":"technical_event","parameters":{"event_type":"technical_event","event_name":"lobby_loaded"}})");
  events->InvokeVSLEvent(Mood());
  const auto sent = kits.Last("analytics.logEvent")["parameters"].as_object();
  // The truth value goes out as 1, the fraction unchanged and the enum by its name. The null is
  // left out, with a line in the log.
  EXPECT_EQ(sent.at("trigger"), Json(1));
  EXPECT_EQ(sent.at("data"), Json(2.5));
  EXPECT_EQ(sent.at("table_id"), Json("LOBBY"));
  EXPECT_FALSE(sent.contains("game_id"));
  EXPECT_THAT(Logged(), Contains("game_id is null and was not sent to the analytics platform"));
}

TEST_F(SmallServices, LinesForCrashReportsDontWaitForOne) {
  std::vector<std::string> lines;
  // The receiver refers to a local list, so it must be taken away again before the test ends.
  CrashLog::Use([&](std::string_view line) { lines.emplace_back(line); });
  VSLLogger::Log("a");
  CrashLog::Use({});
  // No frame has run and no exception was logged, yet the line has already been handed over.
  EXPECT_THAT(lines, testing::ElementsAre(testing::EndsWith("] a")));
  VSLLogger::LogException(std::runtime_error("b"));
  Frames(1);
  EXPECT_EQ(kits.Last("crashReports.record")["message"], Json("b"));
}

TEST_F(SmallServices, EveryBaseCameraCarriesAllOverlays) {
  Boot<VSLCameraService>();
  const auto make = [](EngineCamera::Type type) -> EngineCamera& {
    // The node starts inactive so that the type is set before the camera component wakes and sorts
    // the camera by it.
    Node& node = Node::New("camera", nullptr, false);
    auto& camera = node.Add<EngineCamera>();
    camera.type = type;
    node.Add<VSLCamComponent>();
    node.SetActive(true);
    return camera;
  };
  using enum EngineCamera::Type;
  // The cameras are made from left to right, so the second base camera comes after both overlays
  // and must still pick them up.
  auto &a = make(Base), &first = make(Overlay), &second = make(Overlay), &b = make(Base);
  EXPECT_THAT(a.stack, ElementsAre(&first, &second));
  EXPECT_THAT(b.stack, ElementsAre(&first, &second));
  first.GetNode().SetActive(false);
  EXPECT_THAT(a.stack, ElementsAre(&second));
  // Destroying an overlay has to clear it from the stacks just as switching it off does, or a base
  // camera would keep a pointer to a dead one.
  DestroyNow(&second.GetNode());
  EXPECT_THAT(b.stack, IsEmpty());
}

// Knows a single tag, "store", and notes each request as a short text: "!" for a trigger, ">" for
// a clip, "^" for the front and "_" for the back.
struct Tags : VSLBaseService, IVSLUserInterfaceTagsService {
  struct Tagged : Object, IVSLUserInterfaceTag {
    const std::string& Tag() const override { return node->name; }
    Node* TaggedObject() const override { return node.Get(); }
    Ref<Node> node;
  };
  static void Describe(Description<Tags>& d) { d.Base<VSLBaseService>().Implements<IVSLUserInterfaceTagsService>(); }
  void Start() override { OnInitComplete(); }
  void RegisterTag(IVSLUserInterfaceTag&) override {}
  void UnregisterTag(IVSLUserInterfaceTag&) override {}
  std::vector<Ref<IVSLUserInterfaceTag>> GetTags(const std::string& tag) const override {
    if (tag != "store") return {};
    // The method is const but a reference needs a changeable object, hence the cast; the list of
    // popups below does the same.
    return {const_cast<Tagged*>(&store)};
  }
  bool TryTriggerAnimation(const std::string& tag, const std::string& trigger) override { return Did(tag + "!" + trigger); }
  bool TryPlayAnimationClip(const std::string& tag, const std::string& clip) override { return Did(tag + ">" + clip); }
  bool TryChangeCanvasOrder(const std::string& tag, bool inFront) override { return Did(tag + (inFront ? "^" : "_")); }
  bool Did(std::string what) {
    done.push_back(std::move(what));
    return true;
  }
  Tagged store;
  std::vector<std::string> done;
};

// The service without its queue.
struct Popups : VSLPopupService {
  struct Popup : Object, IVSLPopupComponent {
    void InitPopup(std::shared_ptr<VSLBasePopupData>) override {}
    std::shared_ptr<VSLBasePopupData> GetPopupData() const override { return nullptr; }
    Node& PopupTransform() const override { throw std::logic_error("it has no node"); }
    std::string GetPopupID() const override { return "album"; }
    void OpenToDirectPage(const std::string& id) override { pages += "+" + id; }
    // The comma notes the page first and then returns true, so the page counts as closed.
    bool ClosePage(const std::string& id) override { return pages += "-" + id, true; }
    std::string pages;
  };
  // VSLBaseService is described as the base in place of VSLPopupService, and Start completes at
  // once without the real service's start.
  static void Describe(Description<Popups>& d) { d.Base<VSLBaseService>().Implements<IVSLPopupService>(); }
  void Start() override { OnInitComplete(); }
  void AddPopupToDisplayQueue(std::shared_ptr<VSLBasePopupData> data) override { queue.push_back(data); }
  std::int32_t GetCategoryPriority(VSLPopupPriorityCategory) const override { return 70; }
  std::vector<Ref<IVSLPopupComponent>> ActivePopups() const override { return {const_cast<Popup*>(&album)}; }
  Popup album;
  std::vector<std::shared_ptr<VSLBasePopupData>> queue;
};

TEST_F(SmallServices, DynamicActionsAreDoneAndReversed) {
  using enum VSLDynamicActionType;
  // The actions service comes last because its actions reach into the other two.
  Boot<Popups, Tags, VSLDynamicActionsService>();
  auto& popups = dynamic_cast<Popups&>(*GetService<IVSLPopupService>());
  auto& tags = dynamic_cast<Tags&>(*GetService<IVSLUserInterfaceTagsService>());
  const auto service = GetService<IVSLDynamicActionsService>();
  Node& store = Node::New("store", nullptr, false);
  tags.store.node = &store;

  // The last value of each action says whether it can be reversed. The vault isn't among the
  // active popups, so its page action must do nothing in either direction.
  const std::vector<VSLDynamicActionData> actions{{set_active, {"store", true}, true},
                                                  {trigger_animation, {"store", "Shine"}, true},
                                                  {change_canvas_order, {"store", true}, false},
                                                  {open_popup_page, {"album", "sets"}, true},
                                                  {open_popup_page, {"vault", "main"}, true}};
  service->DoDynamicActions(actions);
  EXPECT_TRUE(store.IsActive());
  service->ReversDynamicActions(actions);
  EXPECT_FALSE(store.IsActive());
  // Reversing fires the same trigger again but leaves the canvas order alone, as that action was
  // marked false. Hence three entries and not four.
  EXPECT_THAT(tags.done, ElementsAre("store!Shine", "store^", "store!Shine"));
  // The page opened by the action is closed by its reversal.
  EXPECT_EQ(popups.album.pages, "+sets-sets");

  // Without parameters there is no popup to open, so only the next call adds to the queue.
  service->DoDynamicAction(open_popup, {});
  service->DoDynamicAction(open_popup, {"album/Main", "album"});
  ASSERT_EQ(popups.queue.size(), 1u);
  EXPECT_EQ(popups.queue[0]->DisplayPriority, 70);
  EXPECT_EQ(popups.queue[0]->ToDirectPageID, "");

  // With a third value the canvas action does nothing, so the list of requests stays at three.
  service->DoDynamicAction(change_canvas_order, {"store", true, 1});
  service->DoDynamicAction(VSLDynamicActionType(11), {"store"});
  // An unknown type is only reported, while the missing value in the call below makes the action
  // throw.
  EXPECT_THAT(Reported(), ElementsAre("actionType 11"));
  EXPECT_EQ(tags.done.size(), 3u);
  EXPECT_ANY_THROW(service->DoDynamicAction(set_active, {"store"}));
  service->DoDynamicAction(destroy, {"store"});
  EXPECT_TRUE(store.IsRetired());
}

// The service must know this event by its interface alone, as no service is told of the type; the
// ID picks the actions to run.
struct Shine : IVSLTriggerEvent {
  std::string TriggerID() const override { return "shine"; }
};

TEST_F(SmallServices, TriggersRunTheirActions) {
  Boot<Popups, Tags, VSLDynamicActionsService, VSLTriggersService>();
  auto& tags = dynamic_cast<Tags&>(*GetService<IVSLUserInterfaceTagsService>());
  const auto triggers = GetService<IVSLTriggersService>();
  const std::vector<VSLDynamicActionData> actions{{VSLDynamicActionType::trigger_animation, {"store", "Shine"}, false}};
  for (int i = 0; i < 2; ++i) triggers->RegisterTriggerActions("shine", actions);
  events->InvokeVSLEvent(Shine());
  // The same actions registered twice run twice.
  EXPECT_EQ(tags.done.size(), 2u);
  for (int i = 0; i < 2; ++i) {
    triggers->UnRegisterTriggerActions("shine", actions);
    events->InvokeVSLEvent(Shine());
    // Each removal takes away one registration. After the first, one run is left and makes three;
    // after the second, nothing runs and it stays at three.
    EXPECT_EQ(tags.done.size(), 3u);
  }
}

struct Icons : VSLBaseService, IVSLItemsService {
  static void Describe(Description<Icons>& d) { d.Base<VSLBaseService>().Implements<IVSLItemsService>(); }
  void Start() override { OnInitComplete(); }
  std::shared_ptr<VSLAssetConfigData> RequestIconConfig(const VSLItemBaseData& item) const override {
    // Xp has no picture, which tests how items without one are treated.
    if (item.ItemType == VSLItemType::Xp) return nullptr;
    return std::make_shared<VSLAssetConfigData>("icons", EnumName(item.ItemType));
  }
  void RewardsClaimed(const Items&) override {}
  void RewardsClaimed(const VSLItemsDataAggregated&) override {}
  void RewardsClaimedNewBalance(const Items&) override {}
  Task<Ref<Sprite>> RequestIcon(VSLItemBaseData, std::shared_ptr<VSLAssetConfigData>) override { co_return Ref<Sprite>(); }
  void RegisterProvider(IVSLItemsIconProvider&) override {}
  void UnRegisterProvider(IVSLItemsIconProvider&) override {}
  using Popup = std::shared_ptr<VSLRewardCollectPopupData>;
  void OpenGenericRewardsCollectPopup(const Items&, Popup, bool) override {}
  void OpenGenericRewardsCollectPopup(std::shared_ptr<VSLItemsDataAggregated>, Popup, bool) override {}
  void OnPacksDataReceived(std::shared_ptr<VSLPacksDataResponse>) override {}
};

TEST_F(SmallServices, ItemsOfOnePictureAddUp) {
  using enum VSLItemType;
  std::vector<VSLItemBaseData> items{{Chips, 100}, {Xp, 1}, {Diamonds, 5}, {Chips, 250}, {Xp, 2}};
  std::string merged;
  for (const auto& item : VSLItemBaseDataExtensions::AggregateDataByGraphics(items, Icons())) {
    merged += EnumName(item.ItemType) + std::to_string(item.ItemAmount) + " ";
  }
  // The chips share a picture and add up to 100 + 250 = 350 in the place of the first. The two Xp
  // items have none and stay apart.
  EXPECT_EQ(merged, "Chips350 Xp1 Diamonds5 Xp2 ");
  // The sums are made on copies, so the caller's items keep their amounts.
  EXPECT_EQ(items[0].ItemAmount, 100);
}

struct ServerClock : ProgramTest {
  static constexpr std::int64_t kNow = 1'700'000'000'000;
  ServerClock() {
    // The clock's state is static, so samples left by another test would shift both the offset and
    // the median.
    ServerTimeService::Reset();
    Clock::SetUtcMs(kNow);
  }
  ~ServerClock() override { ServerTimeService::Reset(); }
};

TEST_F(ServerClock, IsRightOnADeviceWhoseClockIsNot) {
  // Until the server has told its time, the device's clock is used as it is.
  EXPECT_EQ(ServerTimeService::CurrentServerTime(), kNow);
  const std::int64_t ahead = 600'000, latency = 40;
  const std::int64_t serverNow = kNow - ahead;
  // The request left 80 ms ago, so one way took half of that, 40. The server's stamp is 40 old on
  // arrival, and adding them gives its time now.
  ServerTimeService::UpdateServerTime(serverNow - latency, kNow - 2 * latency);
  EXPECT_EQ(ServerTimeService::CurrentServerTime(), serverNow);
  EXPECT_EQ(ServerTimeService::GetTimeSpan(serverNow + 5000).TotalSeconds(), 5);
  EXPECT_EQ(ServerTimeService::GetDateTime(serverNow), ServerTimeService::CurrentServerDateTime());
  ServerTimeService::UpdateLatency(kNow - 2 * latency);
  // Zero means that no request was timed. The 40 known from earlier samples is added instead;
  // taking zero as a time of sending would give a huge latency.
  ServerTimeService::UpdateServerTime(serverNow - latency, 0);  // the server sent it by itself
  EXPECT_EQ(ServerTimeService::CurrentServerTime(), serverNow);
  EXPECT_THAT(Reported(), IsEmpty());
}

TEST_F(ServerClock, LatencyIsTheMedianOfTheLatestThirty) {
  const auto sample = [](std::int64_t latency) {
    // A sample is half the time since sending, so the latency wanted is doubled here. No frame
    // runs between samples, so the clock stands still.
    ServerTimeService::UpdateLatency(kNow - 2 * latency);
    return ServerTimeService::MedianLatency();
  };
  sample(10), sample(20);
  EXPECT_EQ(sample(30), 20);
  // With four samples the median is the mean of the middle two, (20 + 30) / 2 = 25.
  EXPECT_EQ(sample(50), 25);
  for (int i = 0; i < 15; ++i) sample(100);
  for (int i = 0; i < 14; ++i) sample(300);
  // Thirty samples are 15 of 100 and 15 of 300, with the mean of the middle two at 200. If the
  // first four still counted, both middle ones would be 100.
  EXPECT_EQ(sample(300), 200);  // the first four no longer count
}

}  // namespace
}  // namespace Vostrel
