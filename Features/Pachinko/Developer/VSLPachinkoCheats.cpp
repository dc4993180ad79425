/*
 * Sends the pachinko test commands to the server and opens the pachinko screen. The panel's button
 * handlers call the static methods, which build a small request body and pass it through the
 * shared Cheat helper. Only AddBalls brings an answer back into the player's currencies; the other
 * commands wait for their reply and drop it.
 */
#include "Features/Pachinko/Developer/VSLPachinkoCheats.h"

#include "App/Developer/ConsoleSection.h"
#include "Core/Economy/VSLCurrenciesService.h"
#include "Core/Services/VSLServiceLocator.h"
#include "Features/Pachinko/IVSLPachinkoService.h"

namespace Vostrel {
namespace {

const Registered<VSLPachinkoCheats> registered;
const ConsoleSection section{"Prefabs/developer/pachinko"};

struct VSLAmountBody {
  std::int32_t amount = 0;
  static void Describe(Description<VSLAmountBody>& d);
};
struct VSLSeededPlayBody {
  std::int32_t start_index = 0, balls_multiplier = 1, bucket_index = 0;
  std::vector<std::int32_t> bumper_hits;
  static void Describe(Description<VSLSeededPlayBody>& d);
};
struct VSLNewAmountResponseBody : VSLHttpResponseBody {
  std::int64_t newAmount = 0;
  static void Describe(Description<VSLNewAmountResponseBody>& d);
};
FIELDS(VSLAmountBody, &T::amount)
FIELDS(VSLSeededPlayBody, &T::start_index, &T::balls_multiplier, &T::bucket_index, &T::bumper_hits)
FIELDS_OF(VSLHttpResponseBody, VSLNewAmountResponseBody, &T::newAmount)

template <class T>
Task<std::optional<T>> Cheat(std::string name, Boxed body = {}) {
  // The name becomes the last part of the path, so "play" is posted to pachinko/cheats/play.
  // Without a body argument an empty one is sent.
  return GetService<IVSLHttpService>()->SendHttpRequestAsync<T>(
      {.Path = {"pachinko", "cheats", std::move(name)}, .HttpMethod = "POST", .Body = std::move(body)});
}

}  // namespace

void VSLPachinkoCheats::OpenPachinkoScreen(const std::string& directPage) {
  // The service is looked up in the form that can come back empty, in which case the call does
  // nothing.
  if (const auto pachinko = FindService<IVSLPachinkoService>()) pachinko->OpenPachinkoScreen(directPage);
}

Task<> VSLPachinkoCheats::AddBalls(std::int32_t amount) {
  const auto reply = co_await Cheat<VSLNewAmountResponseBody>("get-balls", VSLAmountBody{amount});
  // The reply carries the new total, so it replaces the balance instead of being added to it. No
  // reply, or one with an error, leaves the balance alone.
  if (reply && !reply->ErrorData) VSLCurrenciesService::Instance()->TrySetCurrencyAmount(VSLCurrency::balls, reply->newAmount);
}

Task<> VSLPachinkoCheats::ResetPachinko() { co_await Cheat<VSLHttpResponseBody>("reset-progress"); }

Task<> VSLPachinkoCheats::SeededPlay(VSLPachinkoSeedKey wanted, std::int32_t multiplier) {
  // The values are matched by position, so they must follow the order of VSLSeededPlayBody: start,
  // multiplier, bucket, bumper hits.
  co_await Cheat<VSLPachinkoRunResponseBody>(
      "play", VSLSeededPlayBody{wanted.StartIndex, multiplier, wanted.EndBucketIndex, wanted.BumpersHitsAmount});
}

void VSLPachinkoCheats::Describe(Description<VSLPachinkoCheats>& d) {
  d.Base<Component>().Methods<&VSLPachinkoCheats::OnOpen, &VSLPachinkoCheats::OnAddBalls, &VSLPachinkoCheats::OnReset>();
}

}  // namespace Vostrel
