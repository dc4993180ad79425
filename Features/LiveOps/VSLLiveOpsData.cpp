/*
 * Works out how a gain of points spreads over a mission's bars, and lists the fields of the live
 * op messages. Both methods of VSLMissionProgressData change it in place. With several bars
 * SummarizeCurrentBar has to run before DivideGain, which sets the last bar's start to 0, and prog
 * is read from that start.
 */
#include "Features/LiveOps/VSLLiveOpsData.h"

namespace Vostrel {
namespace {

std::int32_t Points(std::int64_t sum) {
  // Callers add in 64 bits, so a sum can't overflow before it is cut to the range from 0 to the
  // largest 32-bit number.
  return static_cast<std::int32_t>(std::clamp<std::int64_t>(sum, 0, std::numeric_limits<std::int32_t>::max()));
}

}  // namespace

std::int32_t VSLProgressBar::End() const { return std::min(Points(std::int64_t{start} + levelGain), cap); }

void VSLMissionProgressData::SummarizeCurrentBar() {
  if (bar.empty()) return;
  const auto& current = bar.back();
  cap = current.cap;
  prize = current.prize;
  rewards = current.rewards;
  // A single bar's start is from before the gain: 40 and a gain of 15 make 55. The last of several
  // already starts at the points reached, so the gain isn't added again.
  prog = Points(std::int64_t{current.start} + (bar.size() == 1 ? gain : 0));
  if (gain == 0) gain = current.levelGain;
}

void VSLMissionProgressData::DivideGain() {
  if (bar.empty()) return;
  for (auto& each : bar) each.levelGain = Points(std::int64_t{each.cap} - each.start);
  // With a first bar from 80 to a cap of 100 and a last one sent with start 30, the first gets 20
  // and the last 30, counted from 0.
  if (bar.size() == 1) bar.back().levelGain = gain;
  else bar.back().levelGain = std::exchange(bar.back().start, 0);
}

FIELDS(VSLMissionDescriptionData, &T::value, &T::index, &T::title, &T::sub)
FIELDS(VSLKeyValuePairIntInt, &T::key, &T::value)
FIELDS(VSLLiveOpsData, &T::hash, &T::id, &T::type, &T::bundle_id, &T::bundle_ver, &T::timer_threshold, &T::button_text, &T::missions,
       &T::multipliers, &T::override_path, &T::sprite_overrides)

void VSLProgressBar::Describe(Description<VSLProgressBar>& d) {
  using T = VSLProgressBar;
  // These four go by one-letter keys in the messages, so the strings have to match the server, not
  // the member names.
  d.Wire<&T::cap>("c").Wire<&T::start>("s").Wire<&T::prize>("p").Wire<&T::level>("l").Fields<&T::rewards, &T::levelGain>();
}

FIELDS(VSLMissionProgressData, &T::bar, &T::cid, &T::level, &T::gain, &T::complete, &T::rewards, &T::id, &T::cap, &T::prog, &T::prize)
FIELDS(VSLLiveOpsResponse::VSLLiveOpsMetaData, &T::hide_icon)
FIELDS_OF(VSLBaseResponse, VSLLiveOpsResponse, &T::mission, &T::liveOp, &T::expire, &T::metadata)
FIELDS_OF(VSLBaseResponse, VSLMissionUpdateResponse, &T::mission)

}  // namespace Vostrel
