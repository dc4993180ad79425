#pragma once

#include "App/Analytics/AnalyticsBatches.h"
#include "App/Analytics/PipelineAnalyticsData.h"
#include "Core/Base/VSLBaseMono.h"
#include "Core/Server/VSLConnectionService.h"
#include "Engine/Data/Boxed.h"
#include "Engine/Net/Http.h"

namespace Vostrel {

// Collects events in batches and posts them to the game's own collector. What can't be sent is kept and sent when the
// connection or the player is back. Stands beside the AnalyticsManager.
class NativeAnalyticsManager : public VSLBaseMono {
 public:
  static void Describe(Description<NativeAnalyticsManager>& d);

  // Takes a valid configuration. Until the first one, events only wait.
  void Setup(const PipelineAnalyticsData& configuration);
  // Tells which channels the event is to be kept from.
  EventEndpoint TryHandleNativeAnalyticsEvent(VSLEventNames event, const OrderedMap<VSLDataKey, Boxed>& parameters);

  // In the background all batches are stored, as the program may be ended there.
  void OnApplicationPause(bool isPaused) override;

 private:
  void Add(NativeAnalyticsEvent event, bool isUrgent);
  void OpenNewBatch();
  void Flush();
  void RestoreStorageBatches();
  void OnConnectionStatusChanged(VSLConnectionState previous, VSLConnectionState state);
  Routine Poll();

  void TrySendBatches();
  void ClearIrrelevantEvents();
  void Post(const std::string& sendKey);
  void OnAnswer(const std::string& sendKey, const HttpResponse& response);
  void OnFailed(const std::string& sendKey);
  void Release(const std::vector<std::string>& batchIds);

  // A message on its way; its batches stay in the queue until they have arrived.
  struct SendData {
    std::vector<std::string> BatchIDs;
    std::string body;
    std::int32_t SendCounter = 0;  // tries after the first
  };
  std::map<std::string, SendData> _sendQueue;
  AnalyticsBatchQueue _batchQueue;
  std::string _currentBatchID;  // takes new events

  PipelineAnalyticsData _analyticsConfig;
  bool _isInitialized = false;
  RoutineHandle _poll;
};

}  // namespace Vostrel
