/*
 * Turns a disc to a given slice and moves the pointer above it. SpinWheel starts a routine that
 * writes the disc's rotation frame by frame and raises WheelStopped at the end. The pointer is not
 * told of spins: it compares the disc's angle with that of the last frame and derives its bend,
 * clicks, blur and lights from the difference.
 */
#include "Features/Wheels/WheelOfFortune.h"

#include <cmath>

#include "App/SoundsManager.h"
#include "Core/Data/VSLSoundsEnum.h"
#include "Features/Wheels/WheelSlices.h"
#include "Features/Wheels/WheelsModel.h"

namespace Vostrel {

float WheelOfFortune::SliceAngle() {
  const auto slices = GetNode().GetAllInChildren<WheelSliceBase>().size();
  // Worked out once, when slices are first found: 12 slices give -30. Until then the preset angle
  // serves.
  if (!calculatedSliceAngle && slices > 0) {
    sliceAngle = -360.f / static_cast<float>(slices);
    calculatedSliceAngle = true;
  }
  return sliceAngle;
}

void WheelOfFortune::SpinWheel(std::int32_t index) {
  spinSequence.Stop();
  spinSequence = StartRoutine(Spin(index));
}

Routine WheelOfFortune::Spin(std::int32_t index) {
  const double target = SliceAngle() * static_cast<float>(index);
  const auto& model = Wheels().luckyWheelData;
  const double duration = model && model->spinDuration > 0 ? model->spinDuration : _defaultSpinDuration;
  const double start = std::fmod(std::fmod(GetNode().Rotation().z, 360.0) + 360, 360.0);
  const double loops = std::nearbyint(_spinsAmountMultiplier * duration / 3);  // halves go to the even number
  // Negative, as the disc turns by falling angles. For slice 2 of 10 with 3 loops from 270: -72 -
  // 1080 - 270 = -1422, which ends at -1152, the same place as -72.
  const double way = target - 360 * loops - start;
  for (double elapsed = 0; elapsed < duration; elapsed += Clock::Delta()) {
    GetNode().SetRotation({0, 0, static_cast<float>(start + spinCurve(static_cast<float>(elapsed / duration)) * way)});
    co_await NextFrame();
  }
  // The last frame of the loop falls short of the full time, so the exact angle is set here.
  GetNode().SetRotation({0, 0, static_cast<float>(target)});
  WheelStopped.SafeInvoke();
}

// ---- The pointer

void WheelPointer::OnEnabled() {
  _last = wheel ? wheel->GetNode().Rotation().z : 0;
  _bend = _speed = 0;
}

void WheelPointer::OnLateUpdate() {
  constexpr double kReach = 5.5;  // degrees of the disc for which a peg touches the pointer
  constexpr float kBend = 26;     // how far it gives way
  constexpr float kStiffness = 900, kDamping = 26;
  constexpr double kClickPause = 0.045;  // quicker ones would be a buzz
  if (!wheel) return;
  const float seconds = static_cast<float>(Clock::Delta());
  if (seconds <= 0) return;
  const double angle = wheel->GetNode().Rotation().z, slice = std::abs(wheel->SliceAngle());
  double moved = angle - _last;
  if (std::abs(moved) > 180) moved -= 360 * std::nearbyint(moved / 360);  // the angle wrapped around; the disc didn't jump

  // Pegs stand between two slices. How far the nearest has come past the middle, on its way to the right.
  const double pegs = -angle / slice + 0.5, past = (pegs - std::nearbyint(pegs)) * slice;
  _speed += (-kStiffness * _bend - kDamping * _speed) * seconds;
  _bend += _speed * seconds;
  // pegs + moved / slice is the last frame's value; a new whole number means that a peg went by.
  // With slices of 36, going from -17 to -19 takes pegs from 0.97 to 1.03.
  const bool isPassed = std::floor(pegs) != std::floor(pegs + moved / slice);
  if (isPassed && moved < 0) _bend = kBend;
  if (moved < 0 && std::abs(past) < kReach) {
    // The push grows with past: 0 at -5.5 degrees, 13 at 0, 26 at 5.5.
    const auto pushed = static_cast<float>((past + kReach) / (2 * kReach)) * kBend;
    if (pushed > _bend) {
      _bend = pushed;
      _speed = 0;
    }
  }
  GetNode().SetRotation({0, 0, _bend});

  _sinceClick += seconds;
  if (isPassed && std::abs(moved) > 0.01 && _sinceClick >= kClickPause) {
    _sinceClick = 0;
    SoundsManager::Instance()->PlayOneSound(VSLSoundsEnum::SPIN_CLICK);
  }
  const auto pace = static_cast<float>(std::abs(moved)) / seconds;
  // No smear up to 260 degrees a second, and the full 0.8 from 740 on.
  if (blur) blur->SetAlpha(std::clamp((pace - 260) / 600, 0.f, 0.8f));
  _lightsTime += seconds * (pace > 1 ? 8 : 2);
  if (lights) lights->SetRotation({0, 0, -_lightsStep * static_cast<float>(std::floor(_lightsTime))});
  _last = angle;
}

FIELDS_OF(Component, WheelOfFortune, &T::spinCurve, &T::_defaultSpinDuration, &T::_spinsAmountMultiplier, &T::sliceAngle)
void WheelPointer::Describe(Description<WheelPointer>& d) {
  d.Base<Component>().Fields<&WheelPointer::wheel, &WheelPointer::_lightsStep>().Optional<&WheelPointer::blur, &WheelPointer::lights>();
}

}  // namespace Vostrel
