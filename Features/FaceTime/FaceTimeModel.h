#pragma once

#include "Core/Base/VSLSingleton.h"
#include "Core/Economy/VSLCurrency.h"
#include "Core/Server/VSLBaseResponse.h"
#include "Engine/Loop/Task.h"

namespace Vostrel {

class FaceTimeAssetReferences;

enum class FaceTimeEventState : std::int32_t { disabled, in_progress, claimable, complete };
enum class FaceTimeAutoOpen : std::int32_t { none, everytime, first_time };

// A gift, and the keys to earn that open it.
struct FaceTimeEvent {
  std::string event_id;
  std::int32_t keys_amount = 0;
  std::vector<std::int32_t> keys;  // seconds in which the icon fills each of them
  VSLCurrency reward_type = VSLCurrency::none;
  std::int64_t reward_amount = 0;
  std::string reward_range, gift_icon_id, gift_animation_id, tooltip_text, tooltip_title_text;
  bool IsValid() const;
  static void Describe(Description<FaceTimeEvent>& d);
};

// "facetime" of the login
struct FaceTimeServerConfig {
  struct UiConfigs {
    FaceTimeAutoOpen auto_open = FaceTimeAutoOpen::none;
    bool open_on_key_gain = false;
    std::int32_t retries_bundle_download = 0, tooltip_auto_close_timer = 0;
    static void Describe(Description<UiConfigs>& d);
  };
  struct PlayerEventState {
    std::string facetime_event_id;
    FaceTimeEventState facetime_event_state = FaceTimeEventState::disabled;
    float player_key_progress = 0;
    std::int32_t key_index = 0;
    static void Describe(Description<PlayerEventState>& d);
  };
  bool enabled = false;
  std::int32_t sample_batch_size = 3, bundle_version = 1;
  std::string bundle_name = "facetime";
  std::optional<UiConfigs> ui_configs;
  std::vector<FaceTimeEvent> facetime_events;
  std::optional<PlayerEventState> player_facetime_event_state;
  static void Describe(Description<FaceTimeServerConfig>& d);
};

// "face_detection" of the login
struct FaceDetectionResponse {
  struct FaceDetectionMetadata {
    std::int32_t face_session_sample_rate = 0;    // looks that are left out between two that count
    std::int32_t face_session_sample_length = 0;  // looks that make a result
    std::int32_t face_session_tolerance = 0;      // per cent of them that must find a face
    static void Describe(Description<FaceDetectionMetadata>& d);
  };
  std::optional<FaceDetectionMetadata> face_recognition_metadata;
  static void Describe(Description<FaceDetectionResponse>& d);
};

// "facetime_update"
struct FaceTimeUpdateResponse : VSLBaseResponse {
  FaceTimeEventState event_state = FaceTimeEventState::disabled;
  float progress = 0;
  std::int32_t key_index = 0;
  static void Describe(Description<FaceTimeUpdateResponse>& d);
};

// "facetime_claim"
struct FaceTimeClaimResponse : VSLBaseResponse {
  std::string next_event;
  std::int64_t reward_amount = 0;
  VSLCurrency reward_type = VSLCurrency::none;
  std::vector<FaceTimeEvent> facetime_events;  // if there are any, they replace the known events
  static void Describe(Description<FaceTimeClaimResponse>& d);
};

struct FaceTimeProgress {
  std::string eventId;
  std::int32_t key = 0;  // the key that the player is earning
  float part = 0;        // how much of that key is earned, from 0 to 1
  FaceTimeEventState state = FaceTimeEventState::disabled;
  float Raw() const { return static_cast<float>(key) + part; }
};

// What the player earns by showing his face at the table. The server counts; the client tells it what it saw.
class FaceTimeModel : public VSLSingleton<FaceTimeModel> {
 public:
  static void Describe(Description<FaceTimeModel>& d);

  FaceTimeProgress running;  // as the server told it last
  FaceTimeProgress shown;    // as the icon shows it, which takes its time
  std::optional<FaceDetectionResponse::FaceDetectionMetadata> sampling;
  Callback<> Changed;         // `running` has changed
  Callback<> LostClaim;       // a claim was refused, or its answer was lost with the connection
  Callback<> StartedAnother;  // the reward has been shown and the next event, if any, runs

  bool IsEnabled() const;
  bool HasRunningEvent() const;
  const FaceTimeEvent* ShownEvent() const;  // null when the server named an unknown event
  std::int32_t SampleBatchSize() const;
  FaceTimeServerConfig::UiConfigs UiConfigs() const;  // with the usual times where the server gave none

  // The views and pictures, from the feature's own content. None when they can't be had: then it is off until the next
  // login.
  Task<Ref<FaceTimeAssetReferences>> References();
  Ref<FaceTimeAssetReferences> LoadedReferences() const;

  // ---- From the server
  void Take(const FaceTimeServerConfig& config);
  void Take(const FaceTimeUpdateResponse& response);
  void Take(const FaceTimeClaimResponse& response);

  void Init() override;

 private:
  static Task<Ref<FaceTimeAssetReferences>> Load(std::string bundle, std::int32_t retries);
  void StartNext(const FaceTimeClaimResponse& response);
  void SetEvents(const std::vector<FaceTimeEvent>& events);

  FaceTimeServerConfig _config;
  std::map<std::string, FaceTimeEvent> _events;
  std::optional<Task<Ref<FaceTimeAssetReferences>>> _references;
};

inline FaceTimeModel& FaceTime() { return *FaceTimeModel::Instance(); }

}  // namespace Vostrel
