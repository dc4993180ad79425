#pragma once

#include "Engine/Animation/Animator.h"
#include "Features/Table/CardBuilder.h"

namespace Vostrel {

// One reel, which turns and stops on a card.
class ReelvaneReelView : public Component {
 public:
  static void Describe(Description<ReelvaneReelView>& d);

  void SetCard(const std::string& code) { card->BuildCard(code); }
  void StartAnimation();
  float StopAnimation(const std::string& code);  // returns the seconds until the reel stands
  void ShowShade(bool isShown) { shade->SetActive(isShown); }
  void ShowGlow(bool isShown) { glow->SetActive(isShown); }

 private:
  Ref<Animator> animator;
  Ref<CardBuilder2D> card;
  Ref<Node> shade, glow;
  bool isSpinning = false;
};

// Turns the reels until there is a result, and stops them on it one after another.
class ReelvaneSpinController : public Component {
 public:
  static void Describe(Description<ReelvaneSpinController>& d);

  void Init();
  bool IsSpinning() const { return _sequence.IsRunning(); }
  void StartSpin();
  void SetSpinResult(std::vector<std::string> codes) { _spinResult = std::move(codes); }
  void StopSpinSequenceImmediate();
  void ShowHighlighted(const std::vector<std::size_t>& reels);  // with an empty list no reel is lit or shaded
  Callback<> onSpinComplete;

 private:
  Routine Spin();
  void Complete();
  std::vector<std::string> CardsToStopOn() const;

  std::vector<Ref<ReelvaneReelView>> reels;
  std::vector<std::string> _spinResult;
  RoutineHandle _sequence;
};

}  // namespace Vostrel
