/*
 * Sends a drop to the server and plays a recording of its result. A result kept from the last
 * answer starts the fall before the reply; without one the fall waits for it. FindFall turns a
 * result into a key and RandomClip picks one of the recordings listed under it. The order matters:
 * the kept result is used up before the reply's next one replaces it.
 */
#include "Features/Pachinko/VSLPachinkoRunLogic.h"

#include "Core/Base/VSLLogger.h"
#include "Core/Helpers/Random.h"
#include "Core/Services/VSLServiceLocator.h"

namespace Vostrel {
namespace {

Task<bool> IsGranted(auto asking) {
  const auto reply = co_await asking;
  co_return reply && !reply->ErrorData;
}

}  // namespace

Task<std::optional<std::string>> VSLPachinkoRunLogic::TryRunPachinko(VSLPachinkoRunRequestBody drop, Play play, Applied onServerResponse) {
  co_await EndWith(this);
  VSLLogger::Log(Format("DoPachinkoRunRequest: buttonIndex: {0}, multiplier: {1}", drop.ButtonIndex, drop.Multiplier));
  const auto asking = GetService<IVSLHttpService>()->SendHttpRequestAsync<VSLPachinkoRunResponseBody>(
      {.Path = {"pachinko", "play"}, .HttpMethod = "POST", .Body = drop, .ReadTimeout = 15});
  std::optional<Task<>> falling;
  if (_nextRunResult) falling = play(FindFall(*_nextRunResult, drop.ButtonIndex), IsGranted(asking));
  const auto reply = co_await asking;
  if (!reply || reply->ErrorData) co_return reply ? reply->ErrorData->Message : "";
  // A failed request returns above this line, so the old result stays until SetNextResult or a
  // later reply replaces it.
  _nextRunResult = reply->NextRunResult;
  onServerResponse.SafeInvoke(*reply);
  if (!falling) falling = play(FindFall(reply->CurrentRunResult, drop.ButtonIndex), IsGranted(asking));
  try {
    co_await *falling;
  } catch (const Cancelled&) {
    VSLLogger::Log("The board was closed while a ball fell");
  }
  co_return std::nullopt;
}

VSLPachinkoRunLogic::Fall VSLPachinkoRunLogic::FindFall(const VSLPachinkoRunResult& result, std::int32_t startIndex) const {
  const auto last = static_cast<std::int32_t>(_buckets) - 1;
  // With 9 buckets a result of 12 becomes 8 and is logged. With none, last is -1, and std::max
  // keeps the bounds of the clamp in order.
  const auto bucket = std::clamp(result.ResultIndex, 0, std::max(last, 0));
  if (bucket != result.ResultIndex) VSLLogger::LogException(Format("There is no bucket {0}", result.ResultIndex));
  const bool isKept = VSLGeneralUtils::GetRandom(0, 2) == 1 || bucket == last / 2 + 1;
  VSLPachinkoSeedKey key{startIndex, isKept ? bucket : last - bucket, result.BumpersHitsAmount};
  auto clip = RandomClip(key);
  if (clip.empty()) {
    // Mirrors the end back: with last = 8, a first try at 6 is followed by one at 2.
    key.EndBucketIndex = last - key.EndBucketIndex;
    clip = RandomClip(key);
  }
  if (clip.empty()) {
    VSLLogger::LogException(Format("TryGetRunSeedData: seedKey {0} alternate seed not found in table, second try", key.ToString()));
  }
  return {key, clip};
}

std::string VSLPachinkoRunLogic::RandomClip(const VSLPachinkoSeedKey& key) const {
  const auto found = _boardRunOptions.find(key.ToString());
  if (found == _boardRunOptions.end() || found->second <= 0) return {};
  return Format("pachinko_run_{0}_({1}).json", found->first, VSLGeneralUtils::GetRandom(0, found->second));
}

}  // namespace Vostrel
