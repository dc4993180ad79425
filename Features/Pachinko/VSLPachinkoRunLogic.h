#pragma once

#include "Features/Pachinko/VSLPachinkoData.h"

namespace Vostrel {

// Turns what the server decides into a recorded fall. The server tells each drop's result with the answer before, so
// that a ball falls at once while its request is under way.
class VSLPachinkoRunLogic : public Object {
 public:
  struct Fall {
    VSLPachinkoSeedKey key;
    std::string clip;  // the name of its recording; none: the ball is there at once
  };
  using Play = std::function<Task<>(Fall fall, Task<bool> isGranted)>;  // until the ball has landed
  using Applied = Callback<const VSLPachinkoRunResponseBody&>;

  VSLPachinkoRunLogic(VSLPachinkoRunsManifest runs, std::size_t buckets) : _boardRunOptions(std::move(runs)), _buckets(buckets) {}

  void SetNextResult(std::optional<VSLPachinkoRunResult> result) { _nextRunResult = std::move(result); }

  // Drops a ball. Returns none once it has landed and the server has agreed, else the error to show to the player.
  Task<std::optional<std::string>> TryRunPachinko(VSLPachinkoRunRequestBody drop, Play play, Applied onServerResponse);

  // Any recording of that result, or of a fall into the mirrored bucket, which has the same prize.
  Fall FindFall(const VSLPachinkoRunResult& result, std::int32_t startIndex) const;

 private:
  std::string RandomClip(const VSLPachinkoSeedKey& key) const;

  VSLPachinkoRunsManifest _boardRunOptions;
  std::size_t _buckets;
  std::optional<VSLPachinkoRunResult> _nextRunResult;
};

}  // namespace Vostrel
