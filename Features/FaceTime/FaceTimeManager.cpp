/*
 * Shows the face time event as an icon at the table and reports seen faces to the server.
 * FaceDetectionController condenses the camera's face flag into yes-or-no samples, which
 * FaceTimeManager counts and sends in batches. The server's progress arrives in running, and the
 * icon trails it through shown until FollowProgress has caught up. Follow starts and ends all this
 * with the table's state, and a full icon is claimed by a touch.
 */
#include "Features/FaceTime/FaceTimeManager.h"

#include "App/Analytics/AnalyticsManager.h"
#include "App/AppManager.h"
#include "App/Dialogs/DialogTemplates.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Dialogs/OpenInTurn.h"
#include "App/Screens/HUDManager.h"
#include "App/Session/ModelsManager.h"
#include "Core/Base/VSLTimeManager.h"
#include "Core/Helpers/Platform.h"
#include "Engine/Data/Preferences.h"
#include "Engine/Loop/Clock.h"
#include "Features/FaceTime/FaceTimeViews.h"
#include "Features/Table/TableModel.h"
#include "Features/VideoChat/VideoCallManager.h"

namespace Vostrel {
namespace {

const Registered<FaceTimeManager, FaceDetectionController> registered;
const OpenInTurn openInTurn{VSLDialogsEnum::showface_tooltip_middle, VSLDialogsEnum::showface_tooltip_bottom};

constexpr auto kSeenTooltip = "did_see_facetime_tooltip";
constexpr float kUsualFillSpeed = 0.3f;  // keys a second

// How fast the icon fills a key, in keys a second.
float FillSpeed(const FaceTimeEvent& event, std::int32_t key) {
  const auto index = static_cast<std::size_t>(key);
  // An entry holds the seconds a key takes: 5 gives 0.2 keys a second. A missing or zero entry
  // falls back to the usual speed, which also avoids dividing by zero.
  return index < event.keys.size() && event.keys[index] > 0 ? 1 / static_cast<float>(event.keys[index]) : kUsualFillSpeed;
}

void Tell(VSLNetworkEnum request, const std::string& name, const std::string& value) {
  std::map<std::string, std::string> data{{name, value},
                                          {"table_session_id", Models().tableSessionId},
                                          {"os", VSLGeneralUtils::GetPlatformName() + " " + VSLGeneralUtils::FetchOsVersion()},
                                          {"table_id", std::to_string(Models().curTableId)}};
  if (const auto& session = AppManager::Instance()->SessionID; !session.empty()) data["session_id"] = session;
  if (const auto& player = Models().playerModel) data["level"] = std::to_string(player->playerLevel);
  AppManager::Instance()->Send(request, data);
}

bool IsTooltipOpen() { return DialogsManager::Instance()->IsShowing(VSLDialogsEnum::facetime_tooltip); }
void CloseTooltip() { DialogsManager::Instance()->CloseDialogByType(VSLDialogsEnum::facetime_tooltip); }

Node* FetchTooltip(VSLDialogsEnum, Node& parent) {
  // Uses only references that are loaded already and gives null without them, rather than wait.
  const auto references = FaceTime().LoadedReferences();
  return references && references->TooltipPrefab() ? &references->TooltipPrefab()->GetNode().Copy(&parent) : nullptr;
}
const DialogSource tooltips{{VSLDialogsEnum::facetime_tooltip, &FetchTooltip}};

}  // namespace

void FaceTimeManager::Describe(Description<FaceTimeManager>& d) { d.Base<Component>(); }

void FaceDetectionController::Describe(Description<FaceDetectionController>& d) { d.Base<Component>(); }

void FaceTimeManager::OnStart() {
  _instance = this;
  Table().GotState.Add(this, &FaceTimeManager::Follow);
  FaceTime().Changed.Add(this, &FaceTimeManager::OnProgress);
  FaceTime().StartedAnother.Add(this, &FaceTimeManager::FollowNext);
  // A lost claim has hidden the icon and blocked touches. FollowNext undoes both, so the player
  // can claim again.
  FaceTime().LostClaim.Add(this, [this] {
    if (_isClaiming) FollowNext();
  });
  // Run once by hand, in case the table got its state before this object began to listen.
  Follow();
}

void FaceTimeManager::Follow() {
  if (Table().IsTableEmpty()) return DisengageFaceTimeEvent();
  // An opening that OpenAtRest put off is tried again with each new table state.
  if (_isTooltipDue && _isRunning && FaceTime().shown.state == FaceTimeEventState::in_progress) OpenAtRest();
  // _isRunning stays false until Activate reaches ShowEvent, so _activating has to keep further
  // table states from starting a second routine.
  if (_isRunning || _activating.IsRunning() || !FaceTime().IsEnabled() || !FaceTime().HasRunningEvent()) return;
  _activating = StartRoutine(Activate());
}

void FaceTimeManager::FollowNext() {
  _isClaiming = false;
  if (_isRunning && FaceTime().ShownEvent()) ShowEvent();
  else DisengageFaceTimeEvent();
}

Routine FaceTimeManager::Activate() {
  const auto references = co_await FaceTime().References();
  // The table may have emptied during the wait, so it is checked again.
  if (!references || !references->IconPrefab() || Table().IsTableEmpty()) co_return;
  if (!_icon) {
    _icon = references->IconPrefab()->GetNode().Copy(&GetNode()).Get<FaceTimeIconView>();
    _icon->OnIconClicked.Add(this, &FaceTimeManager::OnIconClicked);
  }
  ShowEvent();
}

void FaceTimeManager::ShowEvent() {
  auto& face = FaceTime();
  // Jumps straight to the server's progress, so that keys won before the icon appeared aren't
  // played again.
  face.shown = face.running;
  _isRunning = true;
  // A slide left over from HideIcon would switch the node off at its end and hide the icon just
  // shown.
  _slide.Kill();
  if (const auto* event = face.ShownEvent()) {
    _icon->SetProgressing(false);
    _icon->UpdateData(face.shown.key, event->keys_amount, face.shown.part);
    _icon->SetClaimable(face.shown.state == FaceTimeEventState::claimable);
    if (const auto references = face.LoadedReferences()) _icon->SetGiftIcon(references->GetGiftIcon(event->gift_icon_id));
  }
  _icon->GetNode().SetActive(face.HasRunningEvent());
  if (!face.HasRunningEvent()) return;
  _slide = _icon->SetVisualState(true);
  if (face.shown.state == FaceTimeEventState::in_progress) _slide.OnComplete(this, &FaceTimeManager::AutoOpen);
}

void FaceTimeManager::HideIcon() {
  _slide.Kill();
  _slide = _icon->SetVisualState(false).OnComplete(this, [this] { _icon->GetNode().SetActive(false); });
}

void FaceTimeManager::DisengageFaceTimeEvent() {
  // Follow comes here with every state of an empty table, but only the first call after a run goes
  // on. Past this line _icon is sure to exist, as _isRunning is set only after the icon is made.
  if (!std::exchange(_isRunning, false)) return;
  _isClaiming = false;
  _progress.Stop();
  HideIcon();
  CloseTooltip();
}

// ---- Faces

void FaceTimeManager::OnFaceSample(bool isFaceShown) {
  const auto call = VideoCallManager::Instance();
  const bool isSeen = call && call->IsCameraAllowed() && !Models().configData.IsCamMute();
  // Samples are dropped while the camera is off or muted, and also once the event is claimable,
  // when no more progress is needed.
  if (!_isRunning || !isSeen || FaceTime().shown.state == FaceTimeEventState::claimable) return;
  ++_samples;
  if (isFaceShown) ++_positiveSamples;
  if (_samples < FaceTime().SampleBatchSize()) return;
  // With a batch size of 10 and 4 positive samples, "4" is sent. A batch without a face ends
  // silently, and both counts start over either way.
  if (_positiveSamples > 0) Tell(VSLNetworkEnum::FACETIME_UPDATE, "positive_samples", std::to_string(_positiveSamples));
  _samples = _positiveSamples = 0;
}

void FaceTimeManager::OnProgress() {
  // One routine is enough, as it compares with running afresh in each pass and so picks up
  // progress that comes meanwhile.
  if (_isRunning && !_progress.IsRunning() && FaceTime().ShownEvent()) _progress = StartRoutine(FollowProgress());
}

// Fills the icon key by key up to the server's progress, which may grow meanwhile.
Routine FaceTimeManager::FollowProgress() {
  auto& face = FaceTime();
  _icon->SetProgressing(true);
  while (face.shown.Raw() < face.running.Raw()) {
    const auto* event = face.ShownEvent();
    if (!event) co_return;
    const auto keys = event->keys_amount;
    // At 0.2 keys a second and a frame of 0.05 seconds, part grows by 0.01, so a key takes about
    // 100 frames. The drawn value is capped at 1, since the last frame may overshoot.
    face.shown.part += FillSpeed(*event, face.shown.key) * Clock::Delta();
    _icon->UpdateData(face.shown.key, keys, std::min(face.shown.part, 1.0f));
    if (face.shown.part >= 1) {
      CloseTooltip();
      co_await Seconds(_icon->KeyGainAnimation());
      // The key counts only after its animation, and the next one starts empty, without the
      // overshoot.
      ++face.shown.key;
      face.shown.part = 0;
      // After the last key no tooltip opens; the final state is taken over below.
      if (face.shown.key >= keys) break;
      if (face.UiConfigs().open_on_key_gain) OpenAtRest();
    }
    co_await EndOfFrame();
  }
  // Removes any overshoot and takes over the server's state as well, so the icon turns claimable
  // only once it has finished filling.
  face.shown = face.running;
  if (const auto* event = face.ShownEvent()) _icon->UpdateData(face.shown.key, event->keys_amount, face.shown.part);
  _icon->SetProgressing(false);
  _icon->SetClaimable(face.shown.state == FaceTimeEventState::claimable);
}

// ---- Touches

void FaceTimeManager::OnIconClicked() {
  if (_isClaiming) return;
  if (FaceTime().shown.state == FaceTimeEventState::claimable) {
    // Blocks further touches, so that one claim isn't sent twice. FollowNext clears it when
    // another event starts or the claim is lost.
    _isClaiming = true;
    CloseTooltip();
    HideIcon();
    return Tell(VSLNetworkEnum::FACETIME_CLAIM, "event_id", FaceTime().shown.eventId);
  }
  if (IsTooltipOpen()) CloseTooltip();
  else OpenTooltip(true);
}

void FaceTimeManager::AutoOpen() {
  const auto when = FaceTime().UiConfigs().auto_open;
  const bool isNew = Preferences::GetInt(kSeenTooltip) == 0;
  // A tooltip opened by touch counts as seen too, since OpenTooltip sets the same mark.
  if (when == FaceTimeAutoOpen::everytime || (when == FaceTimeAutoOpen::first_time && isNew)) OpenAtRest();
}

// Opens the tooltip once the board is empty and no dialog is open.
void FaceTimeManager::OpenAtRest() {
  const auto table = Hud().CurrentScreen();
  const bool isAtRest = table && table->MayBeInterrupted() && table->NoticePlace() && !DialogsManager::Instance()->IsScreenCovered();
  // On a busy table the opening is only noted, and Follow tries again later.
  _isTooltipDue = table && !isAtRest;
  if (!_isTooltipDue) OpenTooltip(false);
}

void FaceTimeManager::OpenTooltip(bool isClick) {
  const auto& face = FaceTime();
  const auto* event = face.ShownEvent();
  const auto references = face.LoadedReferences();
  if (!event || !references) return;
  const bool isFirst = Preferences::GetInt(kSeenTooltip) == 0;
  AnalyticsManager::LogTexts(VSLEventNames::face_time_tooltip_opened, {{VSLDataKey::table_session_id, Models().tableSessionId},
                                                                       {VSLDataKey::table_id, std::to_string(Models().curTableId)},
                                                                       {VSLDataKey::is_click_event, isClick ? "True" : "False"},
                                                                       {VSLDataKey::is_first_time, isFirst ? "True" : "False"}});
  const FaceTimeTooltipDialogData data{.TitleText = event->tooltip_title_text,
                                       .DescriptionText = event->tooltip_text,
                                       .RewardText = event->reward_range,
                                       .AutoCloseDuration = static_cast<float>(face.UiConfigs().tooltip_auto_close_timer),
                                       .TotalKeys = event->keys_amount,
                                       .GiftIcon = references->GetGiftIcon(event->gift_icon_id),
                                       .RewardTypeIcon = references->GetRewardIcon(event->reward_type)};
  const auto dialogs = DialogsManager::Instance();
  // A touch shows the tooltip at once, while an automatic opening takes its turn in the queue.
  if (isClick) dialogs->ShowDialog(VSLDialogsEnum::facetime_tooltip, data);
  else dialogs->AddToasterToQueue(VSLDialogsEnum::facetime_tooltip, data);
  if (isFirst) Preferences::SetInt(kSeenTooltip, 1);
}

// ---- Looking

void FaceDetectionController::OnStart() {
  // Without sampling rules at the start, Look is never registered.
  if (!FaceTime().IsEnabled() || !FaceTime().sampling) return;
  Callback<> look;
  look.Add(this, &FaceDetectionController::Look);
  VSLTimeManager::Instance()->RegisterFixedFPS(Table().video_settings_game.fps, this, look);
}

void FaceDetectionController::Look() {
  if (!FaceTime().sampling) return;
  const auto& rules = *FaceTime().sampling;
  // With a rate of 4, four calls are skipped and the fifth goes on.
  if (_skipped < rules.face_session_sample_rate) {
    ++_skipped;
    return;
  }
  _skipped = 0;
  // The call that finds the session full only sums it up and takes no sample itself.
  if (_samples >= rules.face_session_sample_length) {
    const auto share = static_cast<float>(_positiveSamples) / static_cast<float>(rules.face_session_sample_length);
    // The tolerance is a percentage. With a length of 10 and a tolerance of 25, 3 positive samples
    // give 0.3 and count as a shown face, while 2 give 0.2 and don't.
    const bool isShown = share >= static_cast<float>(rules.face_session_tolerance) * 0.01f;
    if (const auto manager = FaceTimeManager::Instance()) manager->OnFaceSample(isShown);
    _samples = _positiveSamples = 0;
    return;
  }
  const auto call = VideoCallManager::Instance();
  // While detection is off nothing is counted, so the session waits instead of taking the player
  // for absent.
  if (!call || !call->IsFaceDetectionOn) return;
  ++_samples;
  if (call->IsFaceDetected) ++_positiveSamples;
}

}  // namespace Vostrel
