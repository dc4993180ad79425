/*
 * Gathers events into batches and posts them as JSON to the collector. The batches lie in
 * _batchQueue under their ids, and _currentBatchID names the one being filled; _sendQueue holds
 * the requests under way with the ids they carry. A batch normally stays in _batchQueue until its
 * request is answered with 200, or has used up its retries and the batch moves to storage. Pausing
 * the application stores the whole queue, and resuming or reconnecting brings it back once a valid
 * server configuration is held. The ids stay the same throughout, so a late answer finds its
 * batches in either place.
 */
#include "App/Analytics/NativeAnalyticsManager.h"

#include "App/Session/ModelsManager.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Helpers/Random.h"
#include "Core/Server/VSLSocketIOHandler.h"
#include "Engine/Data/Serializer.h"

namespace Vostrel {
namespace {

namespace Stored = NativeAnalyticsLocalStorageHandler;

constexpr std::string_view kCreated = "event_creation_timestamp", kAge = "delta_timestamp";

// Clocks of phones are wrong, so the collector gets the events' ages.
JsonObject WithAge(JsonObject data) {
  // An event made at 1000 and sent at 4500 gets the age 3500, in milliseconds. The change is made
  // to a copy, so the batch keeps its creation time for a later send.
  const auto now = Clock::UtcMs();
  const auto* created = data.if_contains(kCreated);
  const auto time = created && created->is_string() ? ParseNumber<std::int64_t>(created->get_string()) : std::nullopt;
  data.erase(kCreated);
  data[kAge] = std::to_string(now - time.value_or(0));
  return data;
}

}  // namespace

void NativeAnalyticsManager::Describe(Description<NativeAnalyticsManager>& d) { d.Base<VSLBaseMono>(); }

// ---- Setting up

void NativeAnalyticsManager::Setup(const PipelineAnalyticsData& configuration) {
  _analyticsConfig = configuration;
  _isInitialized = true;
  // Setup can run more than once, with the built-in and then the server's configuration, so the
  // listener is added by AddOnce.
  VSLConnectionService::Instance()->OnConnectionStatusChanged.AddOnce(this, &NativeAnalyticsManager::OnConnectionStatusChanged);
  RestoreStorageBatches();
}

void NativeAnalyticsManager::OnConnectionStatusChanged(VSLConnectionState, VSLConnectionState state) {
  if (state == VSLConnectionState::CONNECTED) RestoreStorageBatches();
}

void NativeAnalyticsManager::OnApplicationPause(bool isPaused) {
  if (isPaused) Flush();
  else RestoreStorageBatches();
}

Routine NativeAnalyticsManager::Poll() {
  for (;;) {
    co_await Seconds(static_cast<float>(_analyticsConfig.send_poll_time));
    TrySendBatches();
  }
}

// ---- Collecting

EventEndpoint NativeAnalyticsManager::TryHandleNativeAnalyticsEvent(VSLEventNames type, const OrderedMap<VSLDataKey, Boxed>& parameters) {
  auto skipped = EventEndpoint::none;
  if (_isInitialized) {
    const auto& events = _analyticsConfig.EventsConfiguration;
    const auto found = events.find(type);
    // An unlisted event isn't collected, but none is returned, so the outside channels still get
    // it.
    if (found == events.end()) {
      VSLLogger::LogWarning("analyticsEvent wasn't sent " + EnumName(type));
      return skipped;
    }
    skipped = found->second;
    if (skipped == EventEndpoint::blocked) return skipped;
  }
  NativeAnalyticsEvent event{EnumName(type)};
  for (const auto& [key, value] : parameters) {
    event.data[EnumName(key)] = value.IsNone() ? Json() : Json(value.ToString());
  }
  event.data[kCreated] = std::to_string(Clock::UtcMs());
  Add(std::move(event), std::ranges::count(_analyticsConfig.trigger_events, type) > 0);
  return skipped;
}

void NativeAnalyticsManager::Add(NativeAnalyticsEvent event, bool isUrgent) {
  if (_currentBatchID.empty()) OpenNewBatch();
  auto& batch = _batchQueue[_currentBatchID].value;
  batch.push_back(std::move(event));
  // Before the configuration comes nothing counts as full, and early events gather under one id.
  // With a limit of 20 the 20th event fills the batch.
  const bool isFull = _isInitialized && static_cast<std::int32_t>(batch.size()) >= _analyticsConfig.max_batch_size;
  if (_isInitialized && VSLSocketIOHandler::IsSocketConnected) {
    if (isFull || isUrgent) TrySendBatches();
  } else if (isFull) {
    // Offline a full batch is only closed: the next event starts another, and this one waits for
    // the connection.
    OpenNewBatch();
  }
}

// Only the id changes here. The batch itself appears in the queue with its first event, so an
// unused id leaves nothing behind.
void NativeAnalyticsManager::OpenNewBatch() { _currentBatchID = VSLGeneralUtils::NewGuid(); }

// Drops events that were collected before the configuration came and that it doesn't list.
void NativeAnalyticsManager::ClearIrrelevantEvents() {
  if (!_isInitialized) return;
  std::set<std::string> wanted;
  for (const auto& [event, skipped] : _analyticsConfig.EventsConfiguration) {
    if (skipped != EventEndpoint::blocked) wanted.insert(EnumName(event));
  }
  for (auto at = _batchQueue.begin(); at != _batchQueue.end();) {
    std::erase_if(at->second.value, [&](const auto& event) { return !wanted.contains(event.event_type); });
    at = at->second.value.empty() ? _batchQueue.erase(at) : std::next(at);
  }
}

// ---- Keeping

void NativeAnalyticsManager::Flush() {
  _poll.Stop();
  ClearIrrelevantEvents();
  // Batches of requests under way are stored too, in case the application doesn't come back;
  // Release takes them out again if the answer arrives.
  Stored::SaveRuntimeBatches(_batchQueue);
  _batchQueue.clear();
}

void NativeAnalyticsManager::RestoreStorageBatches() {
  if (!_isInitialized) return;
  // The built-in configuration lists only the boot's events, and would drop all others.
  if (Models().analyticsConfigurationModel.IsValid()) {
    for (auto& [id, batch] : Stored::LoadBatches()) _batchQueue.insert_or_assign(id, std::move(batch));
  }
  TrySendBatches();
  if (!_poll.IsRunning()) _poll = StartRoutine(Poll());
}

// ---- Sending

void NativeAnalyticsManager::TrySendBatches() {
  ClearIrrelevantEvents();
  std::set<std::string_view> sent;
  // The views point into the ids held by _sendQueue, so that queue mustn't change until the loop
  // below is done.
  for (const auto& [key, send] : _sendQueue) sent.insert(send.BatchIDs.begin(), send.BatchIDs.end());

  SendData send;
  JsonArray records;
  for (const auto& [id, batch] : _batchQueue) {
    if (sent.contains(id)) continue;
    send.BatchIDs.push_back(id);
    AnalyticsBatch aged;
    for (const auto& event : batch.value) aged.value.push_back({event.event_type, WithAge(event.data)});
    records.push_back(FieldNameJson().Write(aged));
  }
  // Events logged from here on go to a new batch. Added to one already written to the body, they
  // would be erased with it unsent.
  OpenNewBatch();
  if (records.empty()) return;
  send.body = JsonText(JsonObject{{"records", std::move(records)}});
  const auto key = VSLGeneralUtils::NewGuid();
  _sendQueue.emplace(key, std::move(send));
  Post(key);
}

void NativeAnalyticsManager::Post(const std::string& sendKey) {
  const auto time = std::chrono::seconds(_analyticsConfig.timeout);
  Http::Post(_analyticsConfig.analytics_url, _sendQueue.at(sendKey).body)
      .Header("Content-Type", "application/vnd.kafka.json.v2+json")
      .Header("Accept", "application/vnd.kafka.v2+json")
      .Timeout(time)
      .ConnectTimeout(time)
      .OnDone(this, [this, sendKey](const HttpResponse& response) { OnAnswer(sendKey, response); })
      .OnFailed(this, [this, sendKey](const HttpFailure&) { OnFailed(sendKey); })
      .Send();
}

void NativeAnalyticsManager::OnAnswer(const std::string& sendKey, const HttpResponse& response) {
  if (response.status == 200) {
    Release(_sendQueue.at(sendKey).BatchIDs);
    _sendQueue.erase(sendKey);
    return;
  }
  VSLLogger::LogException(Format("Error in native analytics response: {0} - {1}", response.status, response.statusText));
  OnFailed(sendKey);
}

void NativeAnalyticsManager::OnFailed(const std::string& sendKey) {
  auto& send = _sendQueue.at(sendKey);
  // With retries at 3 and a counter of 2, one more post follows, with the same body; at 3 the
  // batches leave the queue and are stored.
  if (send.SendCounter < _analyticsConfig.retries) {
    VSLLogger::Log(Format("Pipeline: Request timed out, retrying: {0}", ++send.SendCounter));
    return Post(sendKey);
  }
  AnalyticsBatchQueue lost;
  for (const auto& id : send.BatchIDs) {
    const auto found = _batchQueue.find(id);
    if (found == _batchQueue.end()) continue;
    lost.try_emplace(id, std::move(found->second));
    _batchQueue.erase(found);
  }
  _sendQueue.erase(sendKey);
  Stored::SaveRuntimeBatches(lost);
}

// Batches that were stored while they were sent mustn't be sent a second time.
void NativeAnalyticsManager::Release(const std::vector<std::string>& batchIds) {
  bool areStored = false;
  for (const auto& id : batchIds) areStored |= !_batchQueue.erase(id);
  if (!areStored) return;
  // Loading empties the storage, so the batches of other requests must be written back below.
  auto stored = Stored::LoadBatches();
  for (const auto& id : batchIds) stored.erase(id);
  Stored::SaveRuntimeBatches(stored);
}

}  // namespace Vostrel
