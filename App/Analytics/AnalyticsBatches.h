#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Base/Json.h"
#include "Engine/Data/OrderedMap.h"

namespace Vostrel {

struct NativeAnalyticsEvent {
  std::string event_type;
  JsonObject data;  // texts and nulls
  static void Describe(Description<NativeAnalyticsEvent>& d);
};

struct AnalyticsBatch {
  std::vector<NativeAnalyticsEvent> value;
  static void Describe(Description<AnalyticsBatch>& d);
};

using AnalyticsBatchQueue = OrderedMap<std::string, AnalyticsBatch>;  // by the batches' ids

// What couldn't be sent, for a later try or the next run.
namespace NativeAnalyticsLocalStorageHandler {

// Beside those that are there already; of too many, the oldest go.
void SaveRuntimeBatches(const AnalyticsBatchQueue& batches);
// Takes them out.
AnalyticsBatchQueue LoadBatches();

}  // namespace NativeAnalyticsLocalStorageHandler

}  // namespace Vostrel
