/*
 * Gives both wheels one slice interface: Init fills in the prize and AnimateWin celebrates it,
 * both through virtual calls.
 */
#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Animation/Animator.h"
#include "Engine/UI/Image.h"
#include "Engine/UI/Text.h"

namespace Vostrel {

// One prize on a wheel.
class WheelSliceBase : public Component {
 public:
  static void Describe(Description<WheelSliceBase>& d);

  // The top prizes are special. Neighbours differ by their position.
  virtual void Init(const std::string& prizeText, bool isSpecial, bool isSpins, bool isOddPosition);
  virtual void AnimateWin() { Show("wheel_slice_win"); }

 protected:
  void Show(std::string_view state);

  // The base Init touches only the label, so a slice that keeps it can do without these two.
  Ref<Image> bgReg, iconChip;
  Ref<Text> prizeLabelReg;

 private:
  Ref<Animator> _animator;
};

class LuckyWheelSlice : public WheelSliceBase {
 public:
  static void Describe(Description<LuckyWheelSlice>& d);

  void Init(const std::string& prizeText, bool isSpecial, bool isSpins, bool isOddPosition) override;
  void AnimateValueUpdate() { Show("Update"); }

 private:
  Ref<Image> bgSpe, iconWheel;
  Ref<Text> prizeLabelSpe;
  Ref<Node> highlights;
  // Tints the regular background when isOddPosition is false; otherwise it gets a default Color.
  Color darkColor;
};

class GoldenWheelSlice : public WheelSliceBase {
 public:
  static void Describe(Description<GoldenWheelSlice>& d);
};

}  // namespace Vostrel
