/*
 * Keeps the mission shown in the lobby and at tables in step with the server. A live_ops message,
 * whether it answers Fetch or is pushed, goes to UpdateLiveOpsData, which replaces _response,
 * saves the message and runs _event with it. Progress comes separately, on joining a table or with
 * a mission push, and ends in UpdateLocalPlayerMissionData. Views hear of changes through
 * OnLiveOpsUpdated and then read the getters again. Start has to come first, since it wires _event
 * and loads the saved message whose hash goes with the first Fetch.
 */
#include "Features/LiveOps/VSLLiveOpsService.h"

#include "App/AppManager.h"
#include "App/Events/TablePlace.h"
#include "App/Session/ModelsManager.h"
#include "Core/Events/VSLAnalyticEvents.h"
#include "Core/Events/VSLPlayerEvents.h"
#include "Core/Items/VSLItemBaseDataExtensions.h"
#include "Core/Server/ServerCommunicationService.h"
#include "Core/Server/ServerPush.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Data/Preferences.h"
#include "Features/LiveOps/VSLMissionIcons.h"
#include "Features/LiveOps/VSLMissionTableBar.h"

namespace Vostrel {
namespace {

const std::string HASH_KEY_FOR_PREFS = "liveops_hash_key";

// ---- Pushes

VSLLiveOpsService* Missions() { return dynamic_cast<VSLLiveOpsService*>(FindService<IVSLLiveOpsService>().Get()); }

struct JoinedTable : VSLBaseResponse {
  VSLMissionProgressData mission;
  static void Describe(Description<JoinedTable>& d);
};
FIELDS_OF(VSLBaseResponse, JoinedTable, &T::mission)

void OnLiveOps(const Json& message) {
  if (auto* missions = Missions()) missions->UpdateLiveOpsData(message);
}
void OnJoinedTable(const JoinedTable& joined) {
  if (auto* missions = Missions()) missions->UpdateLocalPlayerMissionData(joined.mission);
}
void OnMission(const VSLMissionUpdateResponse& update) {
  if (auto* missions = Missions()) missions->OnMissionUpdate(update);
}
// live_ops is passed on as raw Json because Remember stores the whole message; the join push is
// parsed into its struct first.
const ServerPushes pushes{{"live_ops", Push<OnLiveOps>}, {"gotJoinTable", WirePush<OnJoinedTable>}};
const TablePushes tablePushes{{"mission", WirePush<OnMission>}};

// ---- Places in the templates of lobby, ready room and table

template <class View>
View& ViewAt(Node& place) {
  // If a place is announced again, the view already on the node is reused rather than a second one
  // stacked on it.
  auto* view = place.Get<View>();
  return view ? *view : place.Add<View>();
}

void FillPlace(const VSLOnTablePlaceEvent& event) {
  switch (event.Kind) {
    case TablePlaceKind::Card: return ViewAt<VSLMissionBadgePlace>(*event.Place).Show("mission_visual_small", event.TableId);
    case TablePlaceKind::Badge: return ViewAt<VSLMissionBadgePlace>(*event.Place).Show("mission_collect_multiplier", event.TableId);
    case TablePlaceKind::Bar: ViewAt<VSLMissionTableBarPlace>(*event.Place);
  }
}

}  // namespace

void VSLLiveOpsService::Describe(Description<VSLLiveOpsService>& d) {
  using T = VSLLiveOpsService;
  d.Base<VSLBaseService>().Implements<IVSLLiveOpsService>().Injected<&T::_eventsService, &T::_itemsService>();
}

void VSLLiveOpsService::Start() {
  _event.Ready.Add(this, [this] { OnLiveOpsUpdated.SafeInvoke(); });
  _event.Ticked.Add(this, [this](std::int64_t) { OnLiveOpsTimeRemainingUpdate.SafeInvoke(); });
  _event.Ended.Add(this, &VSLLiveOpsService::OnEnded);
  // The saved message is read before the first Fetch so that its hash can go with the request. It
  // fills _response only; _event isn't run from it, so the mission isn't active until
  // UpdateLiveOpsData runs it.
  if (const auto hash = Preferences::GetString(HASH_KEY_FOR_PREFS); !hash.empty()) {
    Guarded([&] { VSLJsonParsers::Default().Read(Preferences::GetString(hash), _response); });
  }
  _event.FetchWhileOn("live_ops", [this] { return Fetch(); });
  _eventsService->AddEventListener<VSLOnLobbyReadyEvent>(&_event, &LiveEvent::FetchAgain);
  _eventsService->AddEventListener<VSLOnUserLogOutEvent>(this, &VSLLiveOpsService::Forget);
  _eventsService->AddEventListener<VSLOnTablePlaceEvent>(&FillPlace);
  OnInitComplete();
}

// ---- Data

// The answer is read by UpdateLiveOpsData, as the push of the same name is.
Task<bool> VSLLiveOpsService::Fetch() {
  const auto answer = co_await Ask<VSLBaseResponse>(
      "live_ops", {{"country", Boxed(Models().playerModel ? Models().playerModel->country : "")}, {"m_hash", Boxed(LiveOpsData().hash)}});
  co_return bool(answer);
}

void VSLLiveOpsService::UpdateLiveOpsData(const Json& message) {
  VSLLiveOpsResponse news;
  if (!VSLJsonParsers::Default().ReadJson(message, news) || news.IsError()) return;
  // No time left or no hash means that no mission is on. Forget is called as well as End, since a
  // mission loaded in Start may be held without _event having run.
  if (news.expire < 1 || news.liveOp.hash.empty()) {
    _event.End();
    return Forget();
  }
  // Another id is another mission: the old event is ended while _response still describes it,
  // before the new data moves in.
  if (news.liveOp.id != LiveOpsData().id) _event.End();
  // The same mission may come with a new hash. Its old message is stored under the old hash, so it
  // must be deleted before _response is replaced, or the entry would stay behind in the
  // preferences.
  if (news.liveOp.hash != LiveOpsData().hash) Forget();
  _response = std::move(news);
  Remember(message);
  const auto& mission = _response.liveOp;
  LiveEventLooks looks{.bundle_name = mission.bundle_id,
                       .bundle_version = mission.bundle_ver,
                       .dialog_name = "mission_popup_main",
                       .override_path = mission.override_path,
                       .sprite_overrides = mission.sprite_overrides};
  if (!_response.metadata.hide_icon) looks.icon_name = "mission_icon";
  _event.Run(std::move(looks), _response.expire);
  // If the content isn't ready yet, the Ready handler set in Start tells the listeners later.
  if (_event.IsReady()) OnLiveOpsUpdated.SafeInvoke();
}

void VSLLiveOpsService::Remember(const Json& message) const {
  // Saves in two steps: a fixed key holds the hash, and the hash is itself the key of the message.
  // _response must already hold the new data, as the hash is taken from it.
  Preferences::SetString(HASH_KEY_FOR_PREFS, LiveOpsData().hash);
  Preferences::SetString(LiveOpsData().hash, boost::json::serialize(message));
}

void VSLLiveOpsService::Forget() {
  Preferences::DeleteKey(HASH_KEY_FOR_PREFS);
  // The hash in _response names the entry to delete, so _response is cleared last.
  if (!LiveOpsData().hash.empty()) Preferences::DeleteKey(LiveOpsData().hash);
  _response = {};
}

void VSLLiveOpsService::OnEnded() {
  Forget();
  OnLiveOpsUpdated.SafeInvoke();
}

void VSLLiveOpsService::UpdateLocalPlayerMissionData(VSLMissionProgressData progress) {
  // Progress with no bars and a cap of 0 is ignored, which keeps the last known progress in place.
  if (progress.bar.empty() && progress.cap == 0) return;
  progress.SummarizeCurrentBar();
  _response.mission = std::move(progress);
  OnLiveOpsUpdated.SafeInvoke();
}

// The order matters: OnGain starts the table bar's animation before the new progress is stored and
// OnLiveOpsUpdated is raised. A bar that is animating skips the redraw, so the points are seen
// moving; the other way round it would jump to the new value first.
void VSLLiveOpsService::OnMissionUpdate(const VSLMissionUpdateResponse& update) {
  const auto own = std::ranges::find(update.mission, Models().PlayerId(), &VSLMissionProgressData::cid);
  if (update.IsError() || own == update.mission.end()) return;
  auto gained = *own;
  // The gain is divided on a copy; the progress stored at the end is the undivided entry from the
  // server.
  gained.DivideGain();
  // Asked for once, however many bars were filled.
  if (std::ranges::any_of(gained.bar, &VSLProgressBar::IsFilled)) AppManager::Instance()->Send(VSLNetworkEnum::GET_BALANCE);
  for (const auto& bar : gained.bar) {
    if (bar.IsFilled()) OnBarFilled(bar);
  }
  if (gained.gain > 0) OnGain.SafeInvoke(gained);
  UpdateLocalPlayerMissionData(*own);
}

// The server has paid the bar's prize; only packs need handing on, to the album.
void VSLLiveOpsService::OnBarFilled(const VSLProgressBar& bar) const {
  constexpr VSLItemType packs[]{VSLItemType::AlbumPack};
  const auto won = VSLItemBaseDataExtensions::FilteredItemsByType(bar.rewards, packs);
  if (!won.empty()) _itemsService->RewardsClaimed(won);
  const auto first = bar.rewards.empty() ? VSLItemBaseData() : bar.rewards.front();  // only that one is counted
  // With 500 chips and then 20 xp as rewards, chips is reported as 500 and xp as 0.
  const auto amountOf = [&](VSLItemType type) { return first.ItemType == type ? first.ItemAmount : 0; };
  AnalyticsManager::LogEvent(VSLEventNames::bar_completed, Told({{VSLDataKey::table_id, Models().curTableId},
                                                                 {VSLDataKey::target, bar.cap},
                                                                 {VSLDataKey::liveop_level, bar.level},
                                                                 {VSLDataKey::chips, amountOf(VSLItemType::Chips)},
                                                                 {VSLDataKey::spins, amountOf(VSLItemType::Spins)},
                                                                 {VSLDataKey::reboost, amountOf(VSLItemType::Reboosts)},
                                                                 {VSLDataKey::xp, amountOf(VSLItemType::Xp)}}));
}

std::int32_t VSLLiveOpsService::GetTableMultiplier(std::int32_t tableId) const {
  // 0 stands for the current table. Entries with a multiplier of 0 or less are passed over, and a
  // table without a positive one gets 0.
  if (tableId == 0) tableId = Models().curTableId;
  for (const auto& [table, multiplier] : LiveOpsData().multipliers) {
    if (table == tableId && multiplier > 0) return multiplier;
  }
  return 0;
}

std::string VSLLiveOpsService::GetTimeRemainingString() const {
  const auto seconds = _event.SecondsLeft();
  // 3725 seconds give 01:02:05. Hours aren't wrapped into days, so 90000 seconds give 25:00:00.
  return Format("{0:00}:{1:00}:{2:00}", seconds / 3600, seconds / 60 % 60, seconds % 60);
}

// ---- Views

Node* VSLLiveOpsService::CreateComponentInstance(const std::string& assetName, Node* parent) {
  // There may be no content yet, or no such name in it; both are logged and give null, which
  // callers have to check for.
  const auto content = _event.Content();
  const auto original = content ? content->Load<Node>(assetName) : nullptr;
  if (!original) {
    VSLLogger::LogException(Format("LiveOps Manager: Failed to get prefab {0} for bundle {1}", assetName, LiveOpsData().bundle_id));
    return nullptr;
  }
  return &original->Copy(parent);
}

void VSLLiveOpsService::OnIconPressed() {
  _event.ShowPopup();
  AnalyticsManager::LogEvent(VSLEventNames::liveops_icon_click, Told({{VSLDataKey::instance_type, Boxed(LiveOpsData().type)}}));
  const auto& progress = LocalPlayerMissionData();
  AnalyticsManager::LogEvent(VSLEventNames::liveop_popup_opened, Told({{VSLDataKey::source, "lobby"},
                                                                       {VSLDataKey::target, progress.cap},
                                                                       {VSLDataKey::status, progress.prog},
                                                                       {VSLDataKey::liveop_level, progress.level}}));
}

// ---- Analytics

AnalyticsManager::Parameters VSLLiveOpsService::Told(AnalyticsManager::Parameters more) const {
  more[VSLDataKey::instance_id] = Boxed(LiveOpsData().id);
  // In whole minutes: 119 seconds left are told as 1.
  more[VSLDataKey::time_left] = _event.SecondsLeft() / 60;
  return more;
}

void VSLLiveOpsService::ReportPopupClosedEvent(const std::string& source, const std::string& trigger) {
  AnalyticsManager::LogEvent(VSLEventNames::liveops_popup_close,
                             Told({{VSLDataKey::source, Boxed(source)}, {VSLDataKey::trigger, Boxed(trigger)}}));
}

void VSLLiveOpsService::ReportTableBarVisible(bool isVisible) {
  auto told = Told({{VSLDataKey::table_id, Models().curTableId}, {VSLDataKey::enabled, isVisible ? "True" : "False"}});
  // Without a mission the progress fields are left out rather than sent as zeros.
  if (LiveOpsData().id.empty()) {
    told[VSLDataKey::instance_id] = "none";
  } else {
    const auto& progress = LocalPlayerMissionData();
    told[VSLDataKey::target] = progress.cap;
    told[VSLDataKey::status] = progress.prog;
    told[VSLDataKey::liveop_level] = progress.level;
  }
  AnalyticsManager::LogEvent(VSLEventNames::table_bar_visible, told);
}

}  // namespace Vostrel
