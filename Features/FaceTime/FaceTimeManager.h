#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Animation/Tween.h"
#include "Features/FaceTime/FaceTimeModel.h"

namespace Vostrel {

class FaceTimeIconView;

// Face time at the table: its icon below this node, and the tooltip. It runs while the player has company.
class FaceTimeManager : public Component {
 public:
  static void Describe(Description<FaceTimeManager>& d);
  static Ref<FaceTimeManager> Instance() { return _instance; }

  // The outcome of some seconds before the camera. Several of them make a report to the server.
  void OnFaceSample(bool isFaceShown);
  bool IsFaceTimeRunning() const { return _isRunning; }

  void OnStart() override;

 private:
  void Follow();
  void FollowNext();
  Routine Activate();
  void ShowEvent();
  void DisengageFaceTimeEvent();
  void HideIcon();
  void OnProgress();
  Routine FollowProgress();
  void OnIconClicked();
  void OpenTooltip(bool isClick);
  void AutoOpen();
  void OpenAtRest();

  static inline Ref<FaceTimeManager> _instance;

  Ref<FaceTimeIconView> _icon;
  bool _isRunning = false, _isTooltipDue = false, _isClaiming = false;
  std::int32_t _samples = 0, _positiveSamples = 0;
  Tween _slide;
  RoutineHandle _activating, _progress;
};

// Looks for the player's face in what the video call finds, as often as the server wants, and makes results of it.
class FaceDetectionController : public Component {
 public:
  static void Describe(Description<FaceDetectionController>& d);
  void OnStart() override;

 private:
  void Look();

  std::int32_t _skipped = 0, _samples = 0, _positiveSamples = 0;
};

}  // namespace Vostrel
