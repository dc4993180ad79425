/*
 * Moves the ball along a recorded clip, frame by frame, and reports what happens on the way. Run
 * turns the clip's text times into numbers, advances its own clock, calls back for each bumper hit
 * that has come due and places the ball between two recorded points. Place tells the listeners of
 * Moved about every new position. Finish hides the ball and, if the configuration wants it, sends
 * the run event.
 */
#include "Features/Pachinko/VSLPachinkoBall.h"

#include "Engine/Data/Format.h"
#include "Engine/Loop/Clock.h"

namespace Vostrel {
namespace {

const Registered<VSLGamePachinkoBallComponent> registered;

// A step of 10 units to the right turns the art by -19 degrees, and a step to the left turns it
// back.
constexpr float kTurnPerUnit = -1.9f;  // degrees, as it rolls

struct Frame {
  float time;
  Vector2 position;
};

float Number(const std::string& text) { return ParseNumber<float>(text).value_or(0); }

// A time is kept only if both curves have it under the very same text. The frames stay in the
// order of CurveX, and nothing sorts them here.
std::vector<Frame> FramesOf(const VSLPachinkoBallAnimationData& clip) {
  std::vector<Frame> frames;
  for (const auto& [time, x] : clip.CurveX) {
    if (const auto y = clip.CurveY.find(time); y != clip.CurveY.end()) frames.push_back({Number(time), {x, y->second}});
  }
  return frames;
}

}  // namespace

VSLOnPachinkoRunFinishedEvent::VSLOnPachinkoRunFinishedEvent(const std::string& runKey, float runTime, float x)
    : VSLAnalyticEvent(VSLEventNames::pachinko_run) {
  Data[VSLDataKey::run_key] = Boxed(runKey);
  Data[VSLDataKey::run_time] = Boxed(runTime);
  Data[VSLDataKey::x_pos] = Boxed(x);
}

void VSLGamePachinkoBallComponent::Describe(Description<VSLGamePachinkoBallComponent>& d) {
  using T = VSLGamePachinkoBallComponent;
  d.Base<VSLBaseMono>().Fields<&T::artHolder, &T::count>().Injected<&T::_pachinkoService>();
}

Task<> VSLGamePachinkoBallComponent::Run(Fall fall) {
  co_await EndWith(this);
  Init();
  // A later Run raises _run, so the loop of the earlier one stops and skips Finish. Otherwise it
  // would hide the ball in the middle of the new fall.
  const int run = ++_run;
  const double startTime = Clock::Time();
  // Undoes the Hurry of an earlier fall.
  _speed = 1;
  count->text = fall.balls > 1 ? Format("x{0}", fall.balls) : "";
  GetNode().SetAnchoredPosition(fall.start);
  GetNode().SetActive(true);
  const auto frames = fall.clip ? FramesOf(*fall.clip) : std::vector<Frame>();
  std::vector<std::pair<float, std::int32_t>> hits;
  if (fall.clip) {
    for (const auto& [time, bumper] : fall.clip->BumperHits) hits.emplace_back(Number(time), bumper);
  }
  std::size_t hit = 0;
  float clock = 0;
  Frame from{0, fall.start};
  // Starts at 1 because the fall begins from the hole's place, not from frame 0. With fewer than
  // two frames the loop is skipped and the run finishes at once.
  for (std::size_t next = 1; next < frames.size() && run == _run;) {
    clock += static_cast<float>(Clock::Delta()) * _speed;
    // One long tick can pass several hits, so all that are due are reported before the ball moves
    // on.
    for (; hit < hits.size() && hits[hit].first <= clock; ++hit) fall.onBumperHit.SafeInvoke(hits[hit].second);
    while (next < frames.size() && frames[next].time <= clock) from = frames[next++];
    const auto to = next < frames.size() ? frames[next] : from;
    // Between frames at 0.2 and 0.3 seconds, a clock of 0.25 gives 0.5, which is halfway. After
    // the last frame both ends are the same, and the 1 avoids a division by zero.
    const float part = to.time > from.time ? (clock - from.time) / (to.time - from.time) : 1;
    const auto before = GetNode().AnchoredPosition();
    const auto now = from.position + (to.position - from.position) * part;
    Place(now, now - before);
    if (next < frames.size()) co_await NextFrame();
  }
  if (run == _run) Finish(fall.key, startTime);
}

void VSLGamePachinkoBallComponent::Place(Vector2 position, Vector2 step) {
  GetNode().SetAnchoredPosition(position);
  auto rotation = artHolder->Rotation();
  rotation.z += step.x * kTurnPerUnit;
  artHolder->SetRotation(rotation);
  Moved.SafeInvoke(position);
}

void VSLGamePachinkoBallComponent::Finish(const VSLPachinkoSeedKey& key, double startTime) {
  GetNode().SetActive(false);
  if (!_pachinkoService->GetFeatureData().ConfigData->IsReportRun) return;
  EventsService->InvokeVSLEvent(
      VSLOnPachinkoRunFinishedEvent(key.ToString(), static_cast<float>(Clock::Time() - startTime), GetNode().AnchoredPosition().x));
}

}  // namespace Vostrel
