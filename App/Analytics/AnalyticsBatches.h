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

// Adds to the stored batches; of too many, the oldest are dropped.
void SaveRuntimeBatches(const AnalyticsBatchQueue& batches);
// Gives the stored batches and deletes them from the preferences.
AnalyticsBatchQueue LoadBatches();

}  // namespace NativeAnalyticsLocalStorageHandler

}  // namespace Vostrel
