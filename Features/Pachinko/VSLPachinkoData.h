#pragma once

#include "Core/Items/VSLMilestonesData.h"
#include "Core/Server/IVSLHttpService.h"
#include "Core/Services/VSLPhysicalFeedbackService.h"
#include "Core/Views/VSLGeneralPanelInfoData.h"
#include "Engine/Data/DateTime.h"
#include "Engine/Data/OrderedMap.h"

namespace Vostrel {

// ---- What the server decides

struct VSLPachinkoRunResult {
  std::int32_t ResultIndex = 0;  // of the bucket, from the left
  std::vector<std::int32_t> BumpersHitsAmount;
  static void Describe(Description<VSLPachinkoRunResult>& d);
};

// How many balls go with one drop, offered to who has enough of them.
struct VSLPachinkoDenomination {
  std::int32_t Multiplier = 1, MinimumBalls = 0;
  static void Describe(Description<VSLPachinkoDenomination>& d);
};

// A bumper that gives something once it has been hit often enough.
struct VSLPachinkoSpecialBumperData {
  VSLProgressData ProgressData;
  std::vector<VSLItemBaseData> RewardData;  // the first one is the reward
  static void Describe(Description<VSLPachinkoSpecialBumperData>& d);
};

struct VSLPachinkoBucketData {
  std::vector<VSLItemBaseData> Items;  // the first is shown
  static void Describe(Description<VSLPachinkoBucketData>& d);
};

struct VSLPachinkoHowToGetData {
  std::string HowToGetBallsText;
  OrderedMap<std::string, std::int32_t> HandsToAmount;  // balls for each way to earn them
  static void Describe(Description<VSLPachinkoHowToGetData>& d);
};

// ---- The configuration

struct VSLPachinkoHapticsData {
  VSLHapticFeedbackData Press, BallDropEnd, BumperHit;
  static void Describe(Description<VSLPachinkoHapticsData>& d);
};

struct VSLPachinkoConfigData {
  struct Board {
    std::string ScreenAssetName;  // "bundle/asset"
    static void Describe(Description<Board>& d);
  };
  struct Widget {
    std::string widget_prefab;
    static void Describe(Description<Widget>& d);
  };
  Board BoardData;
  Widget WidgetData;
  std::map<std::string, VSLGeneralInfoSingleData> GetBallsPanelMap;
  std::int32_t PachinkoBundleVersion = 1;
  std::string OutOfBallsAssetName = "currencies/PachinkoOutOfBallsStore";
  VSLPachinkoHapticsData HapticsData;
  bool IsShowOutOfOnRunComplete = false;
  std::string ManifestAssetName = "PachinkoAnimationRunsManifest.json";
  std::string AnimationBundleName = "pachinko_ball_runs";
  std::int32_t AnimationsBundleVersion = 1;
  bool IsReportRun = true;
  std::string UnpackPopupID = "UnpackPopup";
  static void Describe(Description<VSLPachinkoConfigData>& d);
};

// ---- Requests and answers

struct VSLPachinkoRunRequestBody {
  std::int32_t ButtonIndex = 0, Multiplier = 1;
  static void Describe(Description<VSLPachinkoRunRequestBody>& d);
};

struct VSLPachinkoBaseResponseBody : VSLHttpResponseBody {
  std::int64_t BallsBalance = 0;
  VSLProgressData PromoBarProgress;
  std::vector<VSLPachinkoSpecialBumperData> BumpersProgress;
  std::optional<VSLPachinkoRunResult> NextRunResult;  // told ahead, so that the next ball falls without waiting
  static void Describe(Description<VSLPachinkoBaseResponseBody>& d);
};

struct VSLPachinkoFeatureResponseBody : VSLPachinkoBaseResponseBody {
  std::vector<VSLPachinkoDenomination> MultiplierOptions;
  std::vector<VSLPachinkoBucketData> Buckets;
  std::optional<VSLMilestonesProgressBarData> PromoBar;
  VSLPachinkoHowToGetData GetBallsPanelData;
  DateTime EndTimestampUTC;
  std::optional<VSLPachinkoConfigData> ConfigData;
  static void Describe(Description<VSLPachinkoFeatureResponseBody>& d);

  // The server tells the left half and the bucket in the middle.
  void MirrorBuckets();
};

struct VSLPachinkoRunResponseBody : VSLPachinkoBaseResponseBody {
  VSLPachinkoRunResult CurrentRunResult;
  std::vector<VSLItemBaseData> RewardsGain;
  static void Describe(Description<VSLPachinkoRunResponseBody>& d);
};

// ---- Recorded falls

// What a fall was recorded for.
struct VSLPachinkoSeedKey {
  std::int32_t StartIndex = 0, EndBucketIndex = 0;
  std::vector<std::int32_t> BumpersHitsAmount;
  std::string ToString() const;
};

// Where the ball is, and which bumper it hits, by the seconds since its start.
struct VSLPachinkoBallAnimationData {
  OrderedMap<std::string, float> CurveX, CurveY;
  OrderedMap<std::string, std::int32_t> BumperHits;
  static void Describe(Description<VSLPachinkoBallAnimationData>& d);
};

using VSLPachinkoRunsManifest = std::map<std::string, std::int32_t>;  // the number of recordings for each seed key's text

}  // namespace Vostrel
