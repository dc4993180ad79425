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

constexpr std::int64_t kClockTolerance = 5;  // seconds
constexpr double kLeastPause = 30;  // seconds from an answer that was of use to the next request

void CountTo(DateTime end, Node& icon) {
  if (auto* face = icon.GetInChildren<EventIcon>(Inactive::Included)) face->CountTo(end);
}

}  // namespace

FIELDS(LiveEventLooks, &T::bundle_name, &T::bundle_version, &T::dialog_name, &T::icon_name, &T::table_icon_name,
       &T::auto_show, &T::auto_show_limit, &T::override_path, &T::sprite_overrides)

LiveEvent::LiveEvent(Kind kind) : _kind(std::move(kind)) {
  if (_kind.timer.empty()) _kind.timer = _kind.name;
  const auto events = GetService<IVSLEventsService>();
  events->AddEventListener<VSLOnLobbyReadyEvent>(this, &LiveEvent::OnLobbyReady);
  events->AddEventListener(this, &LiveEvent::OnScreenChanged);
  events->AddEventListener<VSLOnUserLogOutEvent>(this, &LiveEvent::Leave);
}

// ---- Its data

void LiveEvent::FetchWhileOn(std::string toggle, Fetch fetch) {
  _toggle = std::move(toggle);
  _fetch = std::move(fetch);
  const auto events = GetService<IVSLEventsService>();
  events->AddEventListener(this, &LiveEvent::OnToggled);
  events->AddEventListener<VSLOnUserLoggedInEvent>(this, &LiveEvent::FetchAgain);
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
  if (_fetch && IsOn()) FetchUntilThere(++_wish);
}

void LiveEvent::FetchNow() {
  _lastAnswer = -kLeastPause;
  FetchAgain();
}

Task<> LiveEvent::FetchUntilThere(int wish) {
  const Ref<LiveEvent> self = this;
  const auto isWanted = [self, wish] { return self && self->_wish == wish && self->IsOn(); };
  co_await NextFrame();  // several reasons to ask are one
  if (const double early = self ? self->_lastAnswer + kLeastPause - Clock::RealTime() : 0; early > 0) {
    co_await RealSeconds(early);
  }
  for (GrowingPause pause; isWanted(); co_await RealSeconds(pause.Next())) {
    co_await Connected();
    if (!isWanted()) co_return;
    const auto fetching = self->_fetch();
    bool isOfUse = false;
    try {
      isOfUse = co_await fetching;
    } catch (const std::exception& failure) {
      VSLLogger::Log(failure.what());
    }
    if (!isOfUse) continue;
    if (self) self->_lastAnswer = Clock::RealTime();
    co_return;
  }
}

void LiveEvent::Run(LiveEventLooks looks, std::int64_t secondsLeft) {
  if (secondsLeft <= 0 && !_kind.renews) return End();
  const bool isNew = !_isRunning || looks.bundle_name != _looks.bundle_name || looks.bundle_version != _looks.bundle_version;
  _looks = std::move(looks);
  _isRunning = true;
  _isEnding = false;
  _end = ServerTimeService::CurrentServerDateTime() + TimeSpan::FromSeconds(static_cast<double>(secondsLeft));
  StartTimer(secondsLeft);
  if (!isNew) {
    for (const auto& icon : {_lobbyIcon, _tableIcon}) {
      if (icon) CountTo(_end, *icon);
    }
    return Refresh();
  }
  DropIcons();
  _bundle = nullptr;
  if (const auto popups = FindService<IVSLPopupService>(); popups && OpensByItself()) {
    popups->RegisterAutoOpenPriorityByCtegory(_kind.category);
  }
  Load(++_run);
}

Task<> LiveEvent::Load(int run) {
  const Ref<LiveEvent> self = this;
  const auto isCurrent = [self, run] { return self && self->_run == run; };
  Ref<Bundle> bundle;
  for (GrowingPause pause; isCurrent(); co_await RealSeconds(pause.Next())) {
    bundle = co_await GetService<IVSLAssetFactoryService>()->RequestAndCacheAssetBundle(_looks.bundle_name, _looks.bundle_version);
    if (bundle) break;
  }
  if (!isCurrent()) co_return;
  if (!_looks.sprite_overrides.empty()) {
    co_await DravikStorageUtils::PopulateSpriteOverrides(_looks.override_path, _looks.sprite_overrides, self);
  }
  if (!isCurrent()) co_return;
  _bundle = bundle;
  Ready.SafeInvoke();
  Refresh();
}

// ---- Its end

std::int64_t LiveEvent::SecondsLeft() const {
  return std::max<std::int64_t>(0, VSLTimeManager::Instance()->GetTimerValue(_kind.timer));
}

void LiveEvent::StartTimer(std::int64_t secondsLeft) {
  VSLTimeManager::Instance()->StartTimer(secondsLeft, _kind.timer, {this, &LiveEvent::OnTick}, {this, &LiveEvent::OnTimeOver});
}

// The server's clock decides: the phone may have slept.
void LiveEvent::OnTick(std::string, std::int64_t secondsLeft) {
  const auto left = std::max<std::int64_t>(1, static_cast<std::int64_t>(VSLDateTimeExtensions::GetTimeRemaining(_end).TotalSeconds()));
  if (left < secondsLeft - kClockTolerance) return StartTimer(left);
  Ticked.SafeInvoke(secondsLeft);
}

void LiveEvent::OnTimeOver(std::string) {
  if (!_kind.renews) End();
  else TimeOver.SafeInvoke();
  FetchAgain();
}

void LiveEvent::End() {
  if (!_isRunning) return;
  DropIcons();
  _isEnding = true;
  if (_holds == 0) Leave();
}

Subscription LiveEvent::Hold() {
  ++_holds;
  return Subscription([self = Ref(this)] {
    if (self && --self->_holds == 0 && self->_isEnding) self->Leave();
  });
}

void LiveEvent::Leave() {
  ++_run;
  DropIcons();
  if (!std::exchange(_isRunning, false)) return;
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
  _bundle = nullptr;
  SpriteOverrides.Clear();
}

// ---- Its icons

void LiveEvent::OnLobbyReady() {
  _isOfferDue = true;
  Refresh();
}

void LiveEvent::Refresh() {
  if (!IsReady() || _isEnding || (mayShow && !mayShow())) return;
  if (!_lobbyIcon) MakeIcon(_looks.icon_name, &LiveEvent::_lobbyIcon, &ShowLobbyIcon);
  if (!_tableIcon) MakeIcon(_looks.table_icon_name, &LiveEvent::_tableIcon, &ShowTableIcon);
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
  this->*icon = &made;
  if (auto* overrides = made.Get<VSLSpriteOverrideManager>()) overrides->Init(SpriteOverrides);
  CountTo(_end, made);
  if (auto* view = made.Get<VSLBaseMono>()) view->Init();
  show(made);
}

void LiveEvent::DropIcons() {
  for (auto* icon : {&_lobbyIcon, &_tableIcon}) {
    if (*icon) RemoveEventIcon(**icon);
    *icon = nullptr;
  }
}

// ---- Its popup

bool LiveEvent::OpensByItself() const {
  if (opensAnyway && opensAnyway()) return true;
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
  popup.Limited = isByItself;
  popup.CanBeShownWithOldDialogs = !isByItself;  // whoever can touch the icon may do so under a notice, too
  popup.CanBeShownWithOtherPopups = !isByItself && Hud().IsInsideGame();
  if (!isByItself) return;
  popup.IsAutoShowValid = [self = Ref(this)] { return self && self->IsReady(); };
  if (_kind.shownCount.empty()) return;
  popup.OpenActions.Add([count = _kind.shownCount] { Preferences::SetInt(count, Preferences::GetInt(count) + 1); });
}

void LiveEvent::ShowPopup() {
  if (!IsReady()) return;
  const auto popup = std::make_shared<VSLBasePopupData>();
  FillPopup(*popup);
  const auto popups = GetService<IVSLPopupService>();
  popups->RemovePopupsFromQueueByID(_kind.popupId);  // it need not open by itself any more
  popups->AddPopupToDisplayQueue(popup);
}

}  // namespace Vostrel
