/*
 * Flies a node along a path by moving a holder that the node is parented to. Init stores the
 * record and may start PlayTween, which builds the path tween, an optional shake and the updates
 * of scale and rotation. At the end the record's callback runs and the component's node is
 * switched off, unless the callback has started another flight. Kill empties the record, so Init
 * must come before the next flight.
 */
#include "Core/Motion/VSLGenericPathTween.h"

#include "Core/Motion/VSLTweenPercentageActionsComponent.h"

namespace Vostrel {

FIELDS_OF(Component, VSLPathComponent, &T::Points, &T::SelectedPathType)

const Registered<VSLPathComponent, VSLGenericPathTween> registered;

void VSLGenericPathTween::Init(VSLGenericTweenData data) {
  VSLBaseMonoOf::Init(std::move(data));
  if (InjectedData.IsAutoPlay) PlayTween();
}

void VSLGenericPathTween::PlayTween() {
  // Tweens of an earlier flight would go on moving the same holder.
  StopTweens();
  IsPlaying = true;
  // Waking an inactive node runs OnEnabled, which notes the holder's scale before this flight
  // changes it.
  GetNode().SetActive(true);
  TakeChild();

  tweeningHolder->SetPosition(InjectedData.Origin);
  _pathTween = Tween::Follow(*tweeningHolder, PathOfPoints(), duration)
                   .Ease(pathTweenSettings.PathCurve)
                   .OnComplete(this, &VSLGenericPathTween::OnPathTweenComplete);
  if (!isAutoKill) _pathTween.Keep();
  if (scaleTweenSettings.IsScale || rotationTweenSettings.IsRotation) {
    _pathTween.OnUpdate(this, &VSLGenericPathTween::OnPathTweenUpdate);
  }
  if (InjectedData.TweenComponent) {
    // Comes after the tween is made, since the actions are bound to this very flight.
    if (const auto actions = InjectedData.TweenComponent->GetPercentageActionsComponent()) actions->Init(_pathTween);
  }

  const auto& shake = shakeTweenSettings;
  if (!shake.IsShakeRotation) return;
  tweeningHolder->SetRotation(shake.RotationStart);
  _shakeTween = Tween::ShakeRotation(*tweeningHolder, duration,
                                     {shake.ShakeRotationStrength, shake.ShakeRotationVibrato, shake.ShakeRotationRandomness,
                                      shake.ShakeRotationFadeOut, shake.ShakeRotationRandomnessMode})
                    .Ease(shake.ShakeRotationEase);
}

void VSLGenericPathTween::TakeChild() {
  _childNode = InjectedData.TweenComponent ? Ref(&InjectedData.TweenComponent->GetNode()) : InjectedData.ChildNode;
  if (!_childNode) return;
  _childNode->SetParent(tweeningHolder.Get());
  // At the holder's origin and with scale 1, the child stays on the path and takes its size from
  // the holder.
  _childNode->SetLocalPosition({});
  _childNode->SetScale({1, 1, 1});
  _childNode->SetActive(true);
}

Path VSLGenericPathTween::PathOfPoints() const {
  const auto& [path, curve] = pathTweenSettings;
  // Fewer than two points can't mark both ends, so the flight is a straight line. With four
  // points, the outer two are moved to Origin and Target, and the inner two are used where they
  // stand.
  if (path->Points.size() < 2) return Path({InjectedData.Origin, InjectedData.Target}, PathType::Linear);
  path->Points.front()->SetPosition(InjectedData.Origin);
  path->Points.back()->SetPosition(InjectedData.Target);
  std::vector<Vector3> points;
  for (const auto& point : path->Points) points.push_back(point->Position());
  return Path(std::move(points), path->SelectedPathType);
}

void VSLGenericPathTween::OnPathTweenUpdate() {
  const float time = _pathTween.Elapsed();
  if (scaleTweenSettings.IsScale) tweeningHolder->SetScale(ScaleAt(time));
  if (rotationTweenSettings.IsRotation) tweeningHolder->SetRotation(RotationAt(time));
}

void VSLGenericPathTween::OnPathTweenComplete() {
  // Marks the flight that has ended. The callback may call PlayTween, which puts a new tween into
  // _pathTween, and switching the node off would then hide that one.
  const Tween flown = _pathTween;
  flown.OnUpdate(nullptr);
  InjectedData.OnComplete.SafeInvoke();
  if (_pathTween != flown) return;  // the next flight has begun
  IsPlaying = false;
  GetNode().SetActive(false);
}

void VSLGenericPathTween::StopTweens() {
  _pathTween.Kill();
  _shakeTween.Kill();
}

void VSLGenericPathTween::Kill() {
  // Dropped even when nothing is flying, so that the callback and the child aren't kept.
  InjectedData = {};
  if (!IsPlaying) return;
  StopTweens();
  // Puts the holder back at its parent's origin. Unlike a completed flight, this leaves the
  // component's node active.
  tweeningHolder->SetLocalPosition({});
  tweeningHolder->SetScale({1, 1, 1});
  tweeningHolder->SetRotation({});
  IsPlaying = false;
}

void VSLGenericPathTween::OnDisabled() {
  // Undoes what the scale curve left on the holder, so that the next OnEnabled doesn't note a
  // changed size.
  if (tweeningHolder) tweeningHolder->SetScale(_originalScale);
}

// One curve serves all axes: a value of 0.5 gives half size in each.
Vector3 VSLGenericPathTween::ScaleAt(float time) const { return Vector3(1, 1, 1) * scaleTweenSettings.ScaleCurve.At(time); }

Vector3 VSLGenericPathTween::RotationAt(float time) const {
  const auto& [isRotation, x, y, z] = rotationTweenSettings;
  return {x.At(time), y.At(time), z.At(time)};
}

FIELDS(VSLPathTweenSettings, &T::Path, &T::PathCurve)
FIELDS(VSLScaleTweenSettings, &T::IsScale, &T::ScaleCurve)
FIELDS(VSLRotationTweenSettings, &T::IsRotation, &T::RotationCurveX, &T::RotationCurveY, &T::RotationCurveZ)
FIELDS(VSLShakeTweenSettings, &T::IsShakeRotation, &T::RotationStart, &T::ShakeRotationStrength, &T::ShakeRotationVibrato,
       &T::ShakeRotationRandomness, &T::ShakeRotationFadeOut, &T::ShakeRotationRandomnessMode, &T::ShakeRotationEase)

void VSLGenericPathTween::Describe(Description<VSLGenericPathTween>& d) {
  using T = VSLGenericPathTween;
  d.Base<VSLBaseMonoOf>()
      .Fields<&T::duration, &T::isAutoKill, &T::tweeningHolder, &T::pathTweenSettings, &T::scaleTweenSettings, &T::rotationTweenSettings,
              &T::shakeTweenSettings>();
}

}  // namespace Vostrel
