/*
 * Runs a limited-time event from the server's answer to its removal. A fetch calls Run, which sets
 * the end and the timer and, for a new bundle, starts Load; when that is done, Refresh makes the
 * icons and queues the popup. The timer leads through ReachEnd to End, and Leave clears up once no
 * hold is left. Slow work notes a counter when it starts and drops its result if the counter has
 * moved since, so each step that makes such work obsolete must raise the right one.
 */
#include "App/Events/LiveEvent.h"

#include "App/Dialogs/InfoToaster.h"
#include "App/Events/EventIcon.h"
#include "App/Events/EventIcons.h"
#include "App/Screens/HUDManager.h"
#include "Core/Base/VSLBaseMono.h"
#include "Core/Base/VSLTimeManager.h"
#include "Core/Events/VSLAnalyticEvents.h"
#include "Core/Events/VSLPlayerEvents.h"
#include "Core/Helpers/GrowingPause.h"
#include "Core/Helpers/Times.h"
#include "Core/Popups/VSLBasePopup.h"
#include "Core/Server/VSLSocketIOHandler.h"
#include "Core/Services/IVSLFeaturesToggleService.h"
#include "Core/Services/ServerTimeService.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Engine/Data/Preferences.h"
#include "Engine/Loop/Clock.h"

namespace Vostrel {
namespace {

constexpr std::int64_t kClockTolerance = 5;             // seconds
constexpr double kLeastPause = 30;                      // seconds from an answer that was of use to the next request
constexpr std::int64_t kLongestRun = 10 * 365 * 86400;  // seconds; far more would overflow a date

Ref<const LiveEvent> offeredInThisLobby;  // the event whose popup has opened by itself

std::int64_t SecondsUntil(DateTime end) {
  // Rounds up, so 0.2 seconds left count as 1 and the event isn't overdue before its end.
  return static_cast<std::int64_t>(std::ceil(VSLDateTimeExtensions::GetTimeRemaining(end).TotalSeconds()));
}

EventIcon* FaceOf(const Node& icon) { return icon.GetInChildren<EventIcon>(Inactive::Included); }

void CountTo(DateTime end, const Node& icon) {
  if (auto* face = FaceOf(icon)) face->CountTo(end);
}

}  // namespace

FIELDS(LiveEventLooks, &T::bundle_name, &T::bundle_version, &T::dialog_name, &T::icon_name, &T::table_icon_name, &T::auto_show,
       &T::auto_show_limit, &T::override_path, &T::sprite_overrides)

LiveEvent::LiveEvent(Kind kind) : _kind(std::move(kind)) {
  if (_kind.timer.empty()) _kind.timer = _kind.name;
  const auto events = GetService<IVSLEventsService>();
  events->AddEventListener<VSLOnLobbyReadyEvent>(this, &LiveEvent::OnLobbyReady);
  events->AddEventListener(this, &LiveEvent::OnScreenChanged);
  events->AddEventListener(this, &LiveEvent::OnTableUpdate);
  events->AddEventListener<VSLOnSitoutEvent>(this, &LiveEvent::OnTableLeft);
  events->AddEventListener<VSLOnUserLoggedInEvent>(this, &LiveEvent::OnLoggedIn);
  events->AddEventListener<VSLOnUserLogOutEvent>(this, &LiveEvent::OnLoggedOut);
}

void LiveEvent::OnLoggedIn() {
  _isLoggedOut = false;
  FetchAgain();
}

void LiveEvent::OnLoggedOut() {
  _isLoggedOut = true;
  // A fetch that awaits its answer compares this count to learn that the player has changed. The
  // wish below stops those still waiting to ask.
  ++_logOuts;
  ++_wish;
  _nextFetch = 0;
  // Goes past End, so holds can't delay it.
  Leave();
}

// ---- Data

void LiveEvent::FetchWhileOn(std::string toggle, Fetch fetch) {
  _toggle = std::move(toggle);
  _fetch = std::move(fetch);
  GetService<IVSLEventsService>()->AddEventListener(this, &LiveEvent::OnToggled);
}

bool LiveEvent::IsOn() const {
  const auto toggles = FindService<IVSLFeaturesToggleService>();
  return toggles && toggles->IsFeaturesEnabled({_toggle});
}

void LiveEvent::OnToggled(const VSLOnFeatureToggledEvent& event) {
  if (event.FeatureToggleData->type != _toggle) return;
  if (IsOn()) return FetchAgain();
  ++_wish;
  End();
}

void LiveEvent::FetchAgain() {
  // The new number makes older loops stop at their next check, so the latest request carries on
  // alone.
  if (_fetch && !_isLoggedOut && IsOn()) FetchUntilThere(++_wish);
}

void LiveEvent::FetchNow() {
  _nextFetch = 0;
  FetchAgain();
}

Task<> LiveEvent::FetchUntilThere(int wish) {
  co_await EndWith(this);
  const int logOuts = _logOuts;
  co_await NextFrame();  // several reasons to ask in one frame make one request
  // After a good answer at 100 seconds the next request may go out at 130; one wanted at 110 waits
  // 20.
  if (const double early = _nextFetch - Clock::RealTime(); early > 0) co_await RealSeconds(early);
  for (GrowingPause pause; wish == _wish; co_await RealSeconds(pause.Next())) {
    co_await Connected();
    // Checked again because the toggle or the wish may have changed during the waits above.
    if (wish != _wish || !IsOn()) co_return;
    // Cleared before asking, because the Run inside the fetch sets it when the answer leaves no
    // time. Such an answer is asked for again, even if the fetch calls it useful.
    _isOverdue = false;
    bool isOfUse = false;
    try {
      isOfUse = co_await _fetch();
    } catch (const std::exception& failure) {
      // A failure leaves isOfUse false, so the loop tries again after a longer pause.
      VSLLogger::Log(failure.what());
    }
    if (logOuts != _logOuts) co_return FetchNow();  // the answer was for the former player
    if (!isOfUse || _isOverdue) continue;
    _nextFetch = Clock::RealTime() + kLeastPause;
    co_return;
  }
}

void LiveEvent::Run(LiveEventLooks looks, std::int64_t secondsLeft) {
  const auto left = TimeSpan::FromSeconds(static_cast<double>(std::clamp<std::int64_t>(secondsLeft, 0, kLongestRun)));
  RunUntil(std::move(looks), ServerTimeService::CurrentServerDateTime() + left);
}

void LiveEvent::RunUntil(LiveEventLooks looks, DateTime endUtc) {
  if (_isLoggedOut || (_fetch && !IsOn())) return;  // it was switched off while it was being fetched
  const auto secondsLeft = SecondsUntil(endUtc);
  _isOverdue = secondsLeft <= 0;
  if (_isOverdue && !_kind.renews) return End();
  // The same bundle and version mean the same event with news: its content stays and only what
  // differs is replaced. Both comparisons must come before the looks are moved below.
  const bool isNew = !_isRunning || looks.bundle_name != _looks.bundle_name || looks.bundle_version != _looks.bundle_version;
  const bool isReskinned = looks.override_path != _looks.override_path || looks.sprite_overrides != _looks.sprite_overrides;
  const auto before = std::exchange(_looks, std::move(looks));
  _isRunning = true;
  // Calls off an end that still waits for holds: LeaveOnceReleased then finds nothing to leave.
  _isEnding = false;
  _end = endUtc;
  StartTimer(secondsLeft);
  if (!isNew) {
    if (isReskinned) LoadSpriteOverrides();
    // Refresh makes the dropped icon anew under its new name.
    if (before.icon_name != _looks.icon_name) DropIcon(_lobbyIcon);
    if (before.table_icon_name != _looks.table_icon_name) DropIcon(_tableIcon);
    for (const auto& icon : {_lobbyIcon, _tableIcon}) {
      if (icon) CountTo(_end, *icon);
    }
    return Refresh();
  }
  DropIcons();
  // Makes IsReady false, so nothing is shown from the former content while the new one loads.
  _bundle = nullptr;
  if (const auto popups = FindService<IVSLPopupService>(); popups && OpensByItself()) {
    popups->RegisterAutoOpenPriorityByCtegory(_kind.category);
  }
  Load(++_run);
}

Task<> LiveEvent::Load(int run) {
  co_await EndWith(this);
  // Started but not awaited yet, so pictures and bundle load side by side. Both must be there
  // before icons are made.
  const auto pictures = LoadSpriteOverrides();
  Ref<Bundle> bundle;
  for (GrowingPause pause; run == _run; co_await RealSeconds(pause.Next())) {
    bundle = co_await GetService<IVSLAssetFactoryService>()->RequestAndCacheAssetBundle(_looks.bundle_name, _looks.bundle_version);
    if (bundle) break;
  }
  co_await pictures;
  if (run != _run) co_return;
  _bundle = bundle;
  // Comes before Refresh, so the service can prepare what the icons look up in Init.
  Ready.SafeInvoke();
  Refresh();
}

Task<> LiveEvent::LoadSpriteOverrides() {
  co_await EndWith(this);
  const int skin = ++_skin;
  IVSLSpriteOverridable loaded;
  if (!_looks.sprite_overrides.empty()) {
    co_await DravikStorageUtils::PopulateSpriteOverrides(_looks.override_path, _looks.sprite_overrides, &loaded);
  }
  // A slower load for an earlier look must not replace the newer pictures. With no overrides the
  // empty set is published.
  if (skin == _skin) VSLSpriteOverrideManager::Publish(_kind.name, loaded.SpriteOverrides);
}

// ---- The end

std::int64_t LiveEvent::SecondsLeft() const { return std::max<std::int64_t>(0, VSLTimeManager::Instance()->GetTimerValue(_kind.timer)); }

void LiveEvent::StartTimer(std::int64_t secondsLeft) {
  VSLTimeManager::Instance()->StartTimer(secondsLeft, _kind.timer, {this, &LiveEvent::OnTick}, {this, &LiveEvent::OnTimerExpired});
}

// The server's clock decides: the phone may have slept.
void LiveEvent::OnTick(std::string, std::int64_t secondsLeft) {
  const auto left = std::max<std::int64_t>(1, SecondsUntil(_end));
  // If the timer says 100 and the clock 90, the timer restarts at 90; at 95 it is left alone. The
  // minimum of 1 leaves expiry to the timer.
  if (left < secondsLeft - kClockTolerance) return StartTimer(left);
  Ticked.SafeInvoke(secondsLeft);
}

// All timers tick together, so one may expire up to a second early. The server would then still tell of the old event.
Task<> LiveEvent::ReachEnd() {
  co_await EndWith(this);
  const auto end = _end;
  co_await RealSeconds(std::clamp(VSLDateTimeExtensions::GetTimeRemaining(end).TotalSeconds(), 0., 1.));
  // A Run during the wait may have set another end, and this one no longer counts.
  if (!_isRunning || end != _end) co_return;
  if (_kind.renews) TimeOver.SafeInvoke();
  else End();
  if (!_isOverdue) FetchNow();  // the fetch that brought an overdue end is being repeated already
}

void LiveEvent::End() {
  if (!_isRunning) return;
  DropIcons();
  // Keeps Refresh from making the icons again while a hold delays the rest.
  _isEnding = true;
  if (_holds == 0) Leave();
  else LeaveOnceReleased();
}

// A hold may end in a destructor while the program quits, so its end only counts.
Subscription LiveEvent::Hold() {
  ++_holds;
  return Subscription([self = Ref(this)] {
    if (self) --self->_holds;
  });
}

Task<> LiveEvent::LeaveOnceReleased() {
  co_await EndWith(this);
  // Wakes on a release, or when a new Run has called the end off.
  co_await Until([this] { return _holds == 0 || !_isEnding; });
  if (_isEnding) Leave();
}

void LiveEvent::Leave() {
  // Makes loads under way drop their results, even if the event wasn't running.
  ++_run;
  ++_skin;
  DropIcons();
  // Lets Ended be told once for each run, however often Leave is called.
  if (!std::exchange(_isRunning, false)) return;
  // True when End led here; a plain log-out closes the popup without the notice.
  const bool isOver = std::exchange(_isEnding, false);
  VSLTimeManager::Instance()->StopTimer(_kind.timer);
  if (const auto popups = FindService<IVSLPopupService>()) {
    popups->RemovePopupsFromQueueByID(_kind.popupId);
    for (const auto& popup : popups->ActivePopups()) {
      auto* open = dynamic_cast<VSLBasePopup*>(popup.Get());
      if (!open || open->GetPopupID() != _kind.popupId) continue;
      open->CloseOnceOpen();
      if (isOver) ShowInfo("This event is over. Thanks for playing!");
    }
  }
  GetService<IVSLEventsService>()->InvokeVSLEvent(VSLOnFeatureEndedEvent(_kind.name));
  Ended.SafeInvoke();
  // Let go last, so handlers of Ended can still read Content().
  _bundle = nullptr;
}

// ---- Icons

void LiveEvent::OnLobbyReady() {
  _isLobbyOpen = _isOfferDue = true;
  Refresh();
}

void LiveEvent::OnScreenChanged(const VSLOnScreenChangedEvent& event) {
  using enum VSLScreensEnum;
  _isLobbyOpen = _isOfferDue = false;
  if (event.CurrentScreen != GAME) _seenIcon = nullptr;  // the table's first state may have come already
  const bool isNewVisit = event.CurrentScreen == GAME || event.PrevScreen == GAME || event.PrevScreen == AUTHENTICATION;
  // Moves between other screens keep the mark, so returning from them to the lobby brings no
  // second offer. Each event clears its own mark alone.
  if (isNewVisit && offeredInThisLobby == this) offeredInThisLobby = nullptr;
}

void LiveEvent::OnTableUpdate(const VSLOnGameUpdateEvent& event) {
  _isAtPrivateTable = event.IsPrivateTable;
  if (_isAtPrivateTable) return DropIcon(_tableIcon);
  Refresh();
  // Runs with every update, but TellCame remembers the icon and tells it once.
  TellCame(_tableIcon);
}

void LiveEvent::Refresh() {
  // Returns before the offer is used up, so a lobby that opens ahead of the content still gets its
  // popup once that has loaded.
  if (!IsReady() || _isEnding || (mayShow && !mayShow())) return;
  if (!_lobbyIcon) MakeIcon(_looks.icon_name, &LiveEvent::_lobbyIcon, &ShowLobbyIcon);
  if (!_tableIcon && !_isAtPrivateTable) MakeIcon(_looks.table_icon_name, &LiveEvent::_tableIcon, &ShowTableIcon);
  if (_isLobbyOpen) TellCame(_lobbyIcon);
  // The exchange comes first: the offer is spent here even if there is no dialog or the limit is
  // reached.
  if (!std::exchange(_isOfferDue, false) || _looks.dialog_name.empty() || !OpensByItself()) return;
  const auto popup = std::make_shared<VSLBasePopupData>();
  FillPopup(*popup, true);
  GetService<IVSLPopupService>()->AddPopupToDisplayQueue(popup);
}

void LiveEvent::MakeIcon(const std::string& asset, Ref<Node> LiveEvent::* icon, void (*show)(Node&)) {
  if (asset.empty()) return;
  const auto original = _bundle->Load<Node>(asset);
  if (!original) return;
  Node& made = original->Copy();
  // Stored before Init and show, so the icon's own view can already find it through the event.
  this->*icon = &made;
  if (auto* overrides = made.Get<VSLSpriteOverrideManager>()) overrides->Follow(_kind.name);
  CountTo(_end, made);
  if (auto* view = made.Get<VSLBaseMono>()) view->Init();
  show(made);
}

void LiveEvent::TellCame(const Ref<Node>& icon) {
  // Compares with the last icon told and stores this one in the same step. One memory serves lobby
  // and table, so changing between them tells again.
  if (!icon || icon == std::exchange(_seenIcon, icon)) return;
  if (auto* face = FaceOf(*icon)) face->Came.SafeInvoke();
}

void LiveEvent::DropIcon(Ref<Node>& icon) {
  if (const auto dropped = std::exchange(icon, nullptr)) RemoveEventIcon(*dropped);
}

void LiveEvent::DropIcons() {
  DropIcon(_lobbyIcon);
  DropIcon(_tableIcon);
}

// ---- Popup

bool LiveEvent::OpensByItself() const {
  if (opensAnyway && opensAnyway()) return true;
  // With a limit of 3 it opens at counts 0, 1 and 2, and no longer at 3.
  return _looks.auto_show && Preferences::GetInt(_kind.shownCount) < _looks.auto_show_limit;
}

void LiveEvent::ResetShownCount() { Preferences::SetInt(_kind.shownCount, 0); }

void LiveEvent::FillPopup(VSLBasePopupData& popup, bool isByItself) const {
  popup.PopupID = _kind.popupId;
  popup.PopupAssetName = _looks.bundle_name + "/" + _looks.dialog_name;
  popup.BundleVersion = _looks.bundle_version;
  popup.DisplayPriority = GetService<IVSLPopupService>()->GetCategoryPriority(_kind.category);
  popup.AutoShow = isByItself;
  popup.UserAction = !isByItself;
  popup.CanBeShownWithOldDialogs = !isByItself;  // a notice on the screen must not swallow the tap
  popup.CanBeShownWithOtherPopups = !isByItself && Hud().IsInsideGame();
  if (!isByItself) return;
  // Several events may have queued an offer. The first to open sets the mark below, and the
  // others' checks then fail.
  popup.IsAutoShowValid = [self = Ref(this)] { return self && self->IsReady() && !offeredInThisLobby; };
  popup.OpenActions.Add([self = Ref(this)] { offeredInThisLobby = self; });
  if (_kind.shownCount.empty()) return;
  // Captures the preference's name by value, so counting doesn't need the event to be alive.
  popup.OpenActions.Add([count = _kind.shownCount] { Preferences::SetInt(count, Preferences::GetInt(count) + 1); });
}

void LiveEvent::ShowPopup() {
  if (!IsReady()) return;
  const auto popup = std::make_shared<VSLBasePopupData>();
  FillPopup(*popup);
  GetService<IVSLPopupService>()->AddPopupToDisplayQueue(popup);
}

}  // namespace Vostrel
