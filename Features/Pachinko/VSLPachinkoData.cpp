/*
 * Ties the fields of the requests, answers and recordings to their names on the wire, and holds
 * the two bits of logic that the data needs. MirrorBuckets completes the row of buckets from the
 * half that the server sends. ToString turns a run into the text that names its recordings. The
 * wire names often differ from the field names, so renaming a field is harmless there, but
 * changing the text in quotes breaks the exchange.
 */
#include "Features/Pachinko/VSLPachinkoData.h"

#include "Engine/Data/Format.h"

namespace Vostrel {

void VSLPachinkoRunResult::Describe(Description<VSLPachinkoRunResult>& d) {
  // Here "bumper_hits" is a list of counts, one number per bumper. The recordings use the same
  // name for something else.
  d.Wire<&VSLPachinkoRunResult::ResultIndex>("result_index").Wire<&VSLPachinkoRunResult::BumpersHitsAmount>("bumper_hits");
}

void VSLPachinkoDenomination::Describe(Description<VSLPachinkoDenomination>& d) {
  d.Wire<&VSLPachinkoDenomination::Multiplier>("mul").Wire<&VSLPachinkoDenomination::MinimumBalls>("min_balls");
}

void VSLPachinkoSpecialBumperData::Describe(Description<VSLPachinkoSpecialBumperData>& d) {
  using T = VSLPachinkoSpecialBumperData;
  d.Wire<&T::ProgressData>("progress_data").Wire<&T::RewardData>("bumper_rewards");
}

void VSLPachinkoBucketData::Describe(Description<VSLPachinkoBucketData>& d) { d.Wire<&VSLPachinkoBucketData::Items>("items_rewards"); }

void VSLPachinkoHowToGetData::Describe(Description<VSLPachinkoHowToGetData>& d) {
  using T = VSLPachinkoHowToGetData;
  d.Wire<&T::HowToGetBallsText>("how_to_get_balls_text").Wire<&T::HandsToAmount>("hands_to_amount");
}

void VSLPachinkoHapticsData::Describe(Description<VSLPachinkoHapticsData>& d) {
  using T = VSLPachinkoHapticsData;
  d.Wire<&T::Press>("press_feedback").Wire<&T::BallDropEnd>("ball_drop_end_feedback").Wire<&T::BumperHit>("bumper_hit_feedback");
}

void VSLPachinkoConfigData::Board::Describe(Description<Board>& d) { d.Wire<&Board::ScreenAssetName>("popup_asset_name"); }
void VSLPachinkoConfigData::Widget::Describe(Description<Widget>& d) { d.Fields<&Widget::widget_prefab>(); }

void VSLPachinkoConfigData::Describe(Description<VSLPachinkoConfigData>& d) {
  using T = VSLPachinkoConfigData;
  d.Wire<&T::BoardData>("board_data").Wire<&T::WidgetData>("widget_data").Wire<&T::GetBallsPanelMap>("how_to_get_panel_map");
  d.Wire<&T::PachinkoBundleVersion>("pachinko_bundle_version").Wire<&T::OutOfBallsAssetName>("out_of_balls_asset_name");
  d.Wire<&T::HapticsData>("haptics_data").Wire<&T::IsShowOutOfOnRunComplete>("is_show_out_of_on_run_complete");
  d.Fields<&T::ManifestAssetName, &T::AnimationBundleName, &T::AnimationsBundleVersion, &T::IsReportRun, &T::UnpackPopupID>();
}

void VSLPachinkoRunRequestBody::Describe(Description<VSLPachinkoRunRequestBody>& d) {
  using T = VSLPachinkoRunRequestBody;
  // The button's index travels as "start_index", the word that the seed key uses for the hole.
  d.Wire<&T::ButtonIndex>("start_index").Wire<&T::Multiplier>("balls_multiplier");
}

void VSLPachinkoBaseResponseBody::Describe(Description<VSLPachinkoBaseResponseBody>& d) {
  using T = VSLPachinkoBaseResponseBody;
  // The feature answer and the run answer both take these fields in through their Base call, so a
  // change here touches both.
  d.Base<VSLHttpResponseBody>().Wire<&T::BallsBalance>("balls_balance").Wire<&T::PromoBarProgress>("promo_bar_progress");
  d.Wire<&T::BumpersProgress>("bumpers").Wire<&T::NextRunResult>("next_run_result");
}

void VSLPachinkoFeatureResponseBody::Describe(Description<VSLPachinkoFeatureResponseBody>& d) {
  using T = VSLPachinkoFeatureResponseBody;
  d.Base<VSLPachinkoBaseResponseBody>().Wire<&T::MultiplierOptions>("multipliers").Wire<&T::Buckets>("buckets");
  d.Wire<&T::PromoBar>("promo_bar").Wire<&T::GetBallsPanelData>("how_to_get_balls_info_hands");
  d.Wire<&T::EndTimestampUTC>("end_timestamp_utc").Wire<&T::ConfigData>("metadata");
}

// Three buckets A, B, C become A, B, C, B, A: the last one is the middle and isn't doubled. A lone
// bucket stays alone. It must run once per answer, as a second call would turn those 5 into 9.
void VSLPachinkoFeatureResponseBody::MirrorBuckets() {
  if (Buckets.empty()) return;
  // A copy is needed, because inserting a vector's own range into itself isn't allowed: the insert
  // may move the elements it is reading.
  const std::vector<VSLPachinkoBucketData> left(Buckets.begin(), Buckets.end() - 1);
  Buckets.insert(Buckets.end(), left.rbegin(), left.rend());
}

void VSLPachinkoRunResponseBody::Describe(Description<VSLPachinkoRunResponseBody>& d) {
  using T = VSLPachinkoRunResponseBody;
  d.Base<VSLPachinkoBaseResponseBody>().Wire<&T::CurrentRunResult>("current_run_result").Wire<&T::RewardsGain>("rewards");
}

// Start 2, bucket 4 and hits 1, 0, 3 give "start_index_2_end_bucket_index_4_bumpers_1_0_3". The
// manifest is keyed by this text and the run event carries it, so its form and the order of the
// counts must stay as they are. Without hits it ends in "bumpers_".
std::string VSLPachinkoSeedKey::ToString() const {
  std::string hits;
  // The text is empty only before the first count, so the underscore goes between counts and never
  // in front.
  for (const auto count : BumpersHitsAmount) hits += (hits.empty() ? "" : "_") + std::to_string(count);
  return Format("start_index_{0}_end_bucket_index_{1}_bumpers_{2}", StartIndex, EndBucketIndex, hits);
}

void VSLPachinkoBallAnimationData::Describe(Description<VSLPachinkoBallAnimationData>& d) {
  using T = VSLPachinkoBallAnimationData;
  // The keys of all three maps are times written as text, which the ball parses before use. A
  // point counts only if both curves have the same key, and in "bumper_hits" the value is the
  // index of the bumper that is hit.
  d.Wire<&T::CurveX>("curve_x").Wire<&T::CurveY>("curve_y").Wire<&T::BumperHits>("bumper_hits");
}

}  // namespace Vostrel
