#pragma once

#include "Core/Base/VSLBaseMono.h"
#include "Core/Motion/IVSLTweenChild.h"
#include "Engine/Animation/Tween.h"

namespace Vostrel {

// The points that a flight passes. The first and the last one move to where it begins and ends.
class VSLPathComponent : public Component {
 public:
  std::vector<Ref<Node>> Points;
  PathType SelectedPathType = PathType::Linear;
  static void Describe(Description<VSLPathComponent>& d);
};

struct VSLGenericTweenData {
  bool IsAutoPlay = false;
  Vector3 Target, Origin;  // in the world
  Callback<> OnComplete;
  Ref<Node> ChildNode;                 // the node that flies
  Ref<IVSLTweenChild> TweenComponent;  // flies in place of ChildNode when set
};

struct VSLPathTweenSettings {
  Ref<VSLPathComponent> Path;
  AnimationCurve PathCurve = AnimationCurve::EaseInOut();
  static void Describe(Description<VSLPathTweenSettings>& d);
};

struct VSLScaleTweenSettings {
  bool IsScale = false;
  AnimationCurve ScaleCurve = AnimationCurve::EaseInOut(0, 1, 1, 1);
  static void Describe(Description<VSLScaleTweenSettings>& d);
};

struct VSLRotationTweenSettings {
  bool IsRotation = false;
  AnimationCurve RotationCurveX = AnimationCurve::Linear(0, 0, 1, 0), RotationCurveY = RotationCurveX,
                 RotationCurveZ = RotationCurveX;  // degrees
  static void Describe(Description<VSLRotationTweenSettings>& d);
};

struct VSLShakeTweenSettings {
  bool IsShakeRotation = false;
  Vector3 RotationStart, ShakeRotationStrength;
  int ShakeRotationVibrato = 10;
  float ShakeRotationRandomness = 90;
  bool ShakeRotationFadeOut = true;
  Shake::Randomness ShakeRotationRandomnessMode = Shake::Randomness::Full;
  AnimationCurve ShakeRotationEase = AnimationCurve::Linear();
  static void Describe(Description<VSLShakeTweenSettings>& d);
};

// Carries something along a path. Its own node is active for as long as that takes.
class VSLGenericPathTween : public VSLBaseMonoOf<VSLGenericTweenData> {
 public:
  bool IsPlaying = false;

  using VSLBaseMonoOf::Init;
  void Init(VSLGenericTweenData data) override;
  void PlayTween();
  // Stops the flight where it is, without calling back.
  void Kill();

  Tween GetTween() const { return _pathTween; }
  Ref<Node> GetChildTween() const { return _childNode; }
  Vector3 GetEndScale() const { return ScaleAt(1); }
  Vector3 GetEndRotation() const { return RotationAt(1); }

  void OnEnabled() override { _originalScale = tweeningHolder->Scale(); }
  void OnDisabled() override;
  static void Describe(Description<VSLGenericPathTween>& d);

 private:
  void TakeChild();
  Path PathOfPoints() const;
  void StopTweens();
  void OnPathTweenUpdate();
  void OnPathTweenComplete();
  Vector3 ScaleAt(float time) const;
  Vector3 RotationAt(float time) const;

  float duration = 2;
  bool isAutoKill = true;
  Ref<Node> tweeningHolder;  // moves along the path with what flies in it
  VSLPathTweenSettings pathTweenSettings;
  VSLScaleTweenSettings scaleTweenSettings;
  VSLRotationTweenSettings rotationTweenSettings;
  VSLShakeTweenSettings shakeTweenSettings;

  Tween _pathTween, _shakeTween;
  Ref<Node> _childNode;
  Vector3 _originalScale{1, 1, 1};
};

}  // namespace Vostrel
