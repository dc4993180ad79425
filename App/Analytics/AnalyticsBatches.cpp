/*
 * Keeps unsent batches in the preferences as one JSON text. Saving goes through loading, which
 * deletes the stored text, then merges, trims and writes all of it back at once.
 */
#include "App/Analytics/AnalyticsBatches.h"

#include "Engine/Data/Preferences.h"
#include "Engine/Data/Serializer.h"

namespace Vostrel {
namespace {

constexpr std::string_view kStored = "NativeAnalyticsBatches";
constexpr std::size_t kMostStored = 100;

}  // namespace

FIELDS(NativeAnalyticsEvent, &T::event_type, &T::data)
FIELDS(AnalyticsBatch, &T::value)

void NativeAnalyticsLocalStorageHandler::SaveRuntimeBatches(const AnalyticsBatchQueue& batches) {
  if (batches.empty()) return;
  auto stored = LoadBatches();
  // A batch under a known id replaces the stored one. With 98 stored and 5 new ids there are 103,
  // and the loop drops 3.
  for (const auto& [id, batch] : batches) stored.insert_or_assign(id, batch);
  while (stored.size() > kMostStored) stored.erase(stored.begin());
  Preferences::SetString(kStored, FieldNameJson().Text(stored));
  Preferences::Save();
}

AnalyticsBatchQueue NativeAnalyticsLocalStorageHandler::LoadBatches() {
  const auto text = Preferences::GetString(kStored);
  Preferences::DeleteKey(kStored);
  AnalyticsBatchQueue batches;
  if (!Guarded([&] { FieldNameJson().Read(text, batches); })) batches.clear();
  return batches;
}

}  // namespace Vostrel
