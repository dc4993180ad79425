/*
 * Keeps the player's face time state and takes it from three server messages: the login config,
 * progress updates and the answer to a claim. Each ends in a `Take` overload that writes
 * `running`. Login and the start of another event copy it to `shown` too, while an update leaves
 * `shown` behind and fires `Changed`. The login also begins the bundle download, whose final
 * failure switches the feature off.
 */
#include "Features/FaceTime/FaceTimeModel.h"

#include "App/Content/DownloadManager.h"
#include "App/Flights/GiftOpenEffectDisplay.h"
#include "App/Screens/HUDRewards.h"
#include "App/Session/LoginPart.h"
#include "App/Session/ModelsManager.h"
#include "Core/Base/DRKException.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Helpers/GrowingPause.h"
#include "Core/Helpers/TextHelper.h"
#include "Core/Server/ServerPush.h"
#include "Engine/Data/Format.h"
#include "Engine/Render/Screen.h"
#include "Features/FaceTime/FaceTimeViews.h"

namespace Vostrel {

void FaceTimeModel::Describe(Description<FaceTimeModel>& d) { d.Base<VSLSingleton<FaceTimeModel>>(); }

FIELDS(FaceTimeEvent, &T::event_id, &T::keys_amount, &T::keys, &T::reward_type, &T::reward_amount, &T::reward_range, &T::gift_icon_id,
       &T::gift_animation_id, &T::tooltip_text, &T::tooltip_title_text)
FIELDS(FaceTimeServerConfig::UiConfigs, &T::auto_open, &T::open_on_key_gain, &T::retries_bundle_download, &T::tooltip_auto_close_timer)
FIELDS(FaceTimeServerConfig::PlayerEventState, &T::facetime_event_id, &T::facetime_event_state, &T::player_key_progress, &T::key_index)
FIELDS(FaceTimeServerConfig, &T::enabled, &T::sample_batch_size, &T::bundle_version, &T::bundle_name, &T::ui_configs, &T::facetime_events,
       &T::player_facetime_event_state)
FIELDS(FaceDetectionResponse::FaceDetectionMetadata, &T::face_session_sample_rate, &T::face_session_sample_length,
       &T::face_session_tolerance)
FIELDS(FaceDetectionResponse, &T::face_recognition_metadata)
FIELDS_OF(VSLBaseResponse, FaceTimeUpdateResponse, &T::event_state, &T::progress, &T::key_index)
FIELDS_OF(VSLBaseResponse, FaceTimeClaimResponse, &T::next_event, &T::reward_amount, &T::reward_type, &T::facetime_events)

namespace {

constexpr std::int32_t kBatchSize = 3, kTooltipSeconds = 5, kDownloadRetries = 3;
constexpr float kLevelSeconds = 1.2f;
constexpr auto kUsualGift = "red";

}  // namespace

// The count must match the list: `keys_amount` 3 with two entries in `keys` fails. Texts of blanks
// alone count as missing. The reward's type and amount aren't checked.
bool FaceTimeEvent::IsValid() const {
  const auto texts = {reward_range, gift_icon_id, gift_animation_id, tooltip_text, tooltip_title_text};
  return !event_id.empty() && keys_amount > 0 && std::ssize(keys) == keys_amount &&
         std::ranges::none_of(texts, [](const auto& text) { return Trimmed(text).empty(); });
}

void FaceTimeModel::Init() {
  World::SurviveScenes(GetNode());
  // Logging out takes a default config, which clears the events, both progress records and the
  // bundle task, and fires `LostClaim`.
  Models().LoggedOut.Add(this, [this] { Take(FaceTimeServerConfig()); });
}

// One invalid event turns the whole feature off, not just that event. A blank running id does so
// too, which is how it ends when a claim names no next event.
bool FaceTimeModel::IsEnabled() const {
  const auto isValid = [](const auto& event) { return event.second.IsValid(); };
  return _config.enabled && !_events.empty() && std::ranges::all_of(_events, isValid) && !Trimmed(running.eventId).empty();
}

// Looks at the state alone, so it can stay true after a failed download has made `IsEnabled`
// false.
bool FaceTimeModel::HasRunningEvent() const {
  return running.state == FaceTimeEventState::in_progress || running.state == FaceTimeEventState::claimable;
}

// The pointer leads into `_events`, so it must not be kept across a `Take` that may call
// `SetEvents`.
const FaceTimeEvent* FaceTimeModel::ShownEvent() const {
  const auto found = _events.find(shown.eventId);
  return IsEnabled() && found != _events.end() ? &found->second : nullptr;
}

std::int32_t FaceTimeModel::SampleBatchSize() const { return _config.sample_batch_size < 1 ? kBatchSize : _config.sample_batch_size; }

// Works on a copy: zero or negative numbers get the defaults, the two opening options pass through
// unchanged, and `_config` stays as the server sent it.
FaceTimeServerConfig::UiConfigs FaceTimeModel::UiConfigs() const {
  auto configs = _config.ui_configs.value_or(FaceTimeServerConfig::UiConfigs());
  if (configs.tooltip_auto_close_timer <= 0) configs.tooltip_auto_close_timer = kTooltipSeconds;
  if (configs.retries_bundle_download <= 0) configs.retries_bundle_download = kDownloadRetries;
  return configs;
}

// ---- Its content

Task<Ref<FaceTimeAssetReferences>> FaceTimeModel::References() {
  // The task is kept, so later callers share one download. A task that ended with null is kept as
  // well, until the next config resets it.
  if (!_references) _references = Load(_config.bundle_name, UiConfigs().retries_bundle_download);
  return *_references;
}

// Never starts a download. Null can mean not asked for, still loading, or failed.
Ref<FaceTimeAssetReferences> FaceTimeModel::LoadedReferences() const {
  return _references && _references->IsDone() && !_references->HasFailed() ? _references->Result() : nullptr;
}

// The first try comes without a pause, so 3 retries allow four requests with three pauses between
// them. The arguments are taken by value because the coroutine outlives the call, and a new config
// may replace `_config` meanwhile.
Task<Ref<FaceTimeAssetReferences>> FaceTimeModel::Load(std::string bundle, std::int32_t retries) {
  GrowingPause pause;
  for (std::int32_t tries = 0; tries <= retries; ++tries) {
    if (tries > 0) co_await RealSeconds(pause.Next());
    const auto loaded = co_await DownloadManager::Instance()->RequestAssetBundle(bundle);
    if (loaded) co_return loaded->Load<FaceTimeAssetReferences>("FaceTimeAssetReferences");
  }
  VSLLogger::LogException(
      DRKException(Format("Failed to download facetime asset bundle ({0}) {1} times.\nDisabling facetime.", bundle, retries)));
  // Being static, the routine holds no model across its waits and has to ask whether one still
  // exists.
  if (const auto model = Instance()) model->_config.enabled = false;
  co_return nullptr;
}

// ---- From the server

void FaceTimeModel::SetEvents(const std::vector<FaceTimeEvent>& events) {
  _events.clear();
  // `emplace` keeps the first of two events with the same id. Invalid ones are stored too, so that
  // `IsEnabled` can find them.
  for (const auto& event : events) _events.emplace(event.event_id, event);
}

void FaceTimeModel::Take(const FaceTimeServerConfig& config) {
  _config = config;
  // Must go before `References()` below, which would otherwise hand back the task of the previous
  // config.
  _references.reset();
  SetEvents(config.facetime_events);
  const auto state = config.player_facetime_event_state.value_or(FaceTimeServerConfig::PlayerEventState());
  running = {state.facetime_event_id, state.key_index, state.player_key_progress, state.facetime_event_state};
  shown = running;
  // Without UI configs or a player state the feature counts as disabled, whatever the server's
  // flag says. This has to be settled before `IsEnabled` is asked.
  _config.enabled = config.enabled && config.ui_configs && config.player_facetime_event_state;
  if (IsEnabled()) References();  // fetches the bundle before the first table
  LostClaim.SafeInvoke();
}

void FaceTimeModel::Take(const FaceTimeUpdateResponse& response) {
  if (response.IsError()) return;
  // The event id stays, since an update carries none. `shown` is left alone so that the icon can
  // catch up at its own pace.
  running.key = response.key_index;
  running.part = response.progress;
  running.state = response.event_state;
  Changed.SafeInvoke();
}

// The reward comes out of its gift first, and then the next event begins.
void FaceTimeModel::Take(const FaceTimeClaimResponse& response) {
  if (response.IsError()) {
    LostClaim.SafeInvoke();
    return VSLLogger::LogException(DRKException(Format("Failed to claim FaceTime event, server returned with error code {0} - Message: {1}",
                                                       response.error->code, response.error->message)));
  }
  Callback<> next, opened;
  // The response is captured by copy, because the callbacks can run after this call has returned.
  next.Add(this, [this, response] { StartNext(response); });
  opened.Add(this, [next, response] {
    const auto& player = Models().playerModel;
    auto* rewards = World::Find<HUDRewards>();
    // Only experience has a further animation here. For other rewards, or without a player or HUD,
    // the next event starts as soon as the gift has opened.
    if (response.reward_type != VSLCurrency::xp || !player || !rewards) return next();
    const auto level = static_cast<float>(player->playerLevel) + player->playerLevelPrg;
    // The amount is measured against the present level: with amount 13, level 12 and
    // `playerLevelPrg` 0.25, the call gets 0.75.
    rewards->RewardExperience(static_cast<float>(response.reward_amount) - level, {.duration = kLevelSeconds}, next);
  });
  // `shown` still names the claimed event here, as `StartNext` replaces it only later. With no
  // such event, or no animation for its gift, the usual gift plays.
  const auto* event = ShownEvent();
  const bool hasOwnGift = event && AnimationUtilities::HasGiftAnimation(event->gift_animation_id);
  AnimationUtilities::PlayGiftAnimation(hasOwnGift ? event->gift_animation_id : kUsualGift, Screen::ToWorld({0.5f, 0}),
                                        {.type = response.reward_type,
                                         .amount = static_cast<double>(response.reward_amount),
                                         .amountText = TextHelper::CurrencyString(response.reward_amount, true, "")},
                                        opened);
}

void FaceTimeModel::StartNext(const FaceTimeClaimResponse& response) {
  const auto& next = response.next_event;
  running = {next, 0, 0, Trimmed(next).empty() ? FaceTimeEventState::disabled : FaceTimeEventState::in_progress};
  shown = running;
  // The new list must be in place before the check below, since the next event may appear only
  // there. An empty list keeps the known events.
  if (!response.facetime_events.empty()) SetEvents(response.facetime_events);
  // An unknown id is only logged. It still becomes the running event, and `ShownEvent` then gives
  // null.
  if (!Trimmed(next).empty() && !_events.contains(next)) {
    VSLLogger::LogException(DRKException(Format("Failed to activate next facetime event ({0}), event id not found in event list", next)));
  }
  StartedAnother.SafeInvoke();
}

namespace {

// `Take` is overloaded, so these two pick the overload by parameter type and give each push a
// plain function.
void OnUpdated(const FaceTimeUpdateResponse& response) { FaceTime().Take(response); }
void OnClaimed(const FaceTimeClaimResponse& response) { FaceTime().Take(response); }

const ServerPushes pushes{
    {"facetime_update", Push<OnUpdated>},
    {"facetime_claim", Push<OnClaimed>},
};
const LoginPart<FaceTimeServerConfig> part{"facetime", [](const FaceTimeServerConfig& config) { FaceTime().Take(config); }};
// An answer without metadata empties `sampling`, so no values of an earlier login remain.
const LoginPart<FaceDetectionResponse> detection{
    "face_detection", [](const FaceDetectionResponse& response) { FaceTime().sampling = response.face_recognition_metadata; }};

}  // namespace
}  // namespace Vostrel
