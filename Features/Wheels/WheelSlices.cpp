/*
 * Fills a wheel slice with its prize and plays its animations. The lucky slice switches between a
 * regular and a special set of graphics, while the golden one keeps the base behaviour.
 */
#include "Features/Wheels/WheelSlices.h"

namespace Vostrel {

void WheelSliceBase::Init(const std::string& prizeText, bool, bool, bool) { prizeLabelReg->text = prizeText; }

void WheelSliceBase::Show(std::string_view state) {
  // Looked up on first use and then kept; a slice without an Animator simply isn't animated.
  if (!_animator) _animator = GetNode().Get<Animator>();
  if (_animator) _animator->CrossFade(state, 0.25f);
}

void LuckyWheelSlice::Init(const std::string& prizeText, bool isSpecial, bool isSpins, bool isOddPosition) {
  bgReg->SetEnabled(!isSpecial);
  bgReg->color = isOddPosition ? Color() : darkColor;
  bgSpe->GetNode().SetActive(isSpecial);
  // Both labels get the text, so whichever is enabled below shows the right prize.
  prizeLabelReg->text = prizeLabelSpe->text = prizeText;
  prizeLabelReg->SetEnabled(!isSpecial);
  prizeLabelSpe->SetEnabled(isSpecial);
  iconChip->SetEnabled(!isSpins);
  iconWheel->SetEnabled(isSpins);
  highlights->SetActive(false);
}

void WheelSliceBase::Describe(Description<WheelSliceBase>& d) {
  using T = WheelSliceBase;
  d.Base<Component>().Fields<&T::prizeLabelReg>().Optional<&T::bgReg, &T::iconChip>();
}
FIELDS_OF(WheelSliceBase, LuckyWheelSlice, &T::bgSpe, &T::prizeLabelSpe, &T::iconWheel, &T::highlights, &T::darkColor)
void GoldenWheelSlice::Describe(Description<GoldenWheelSlice>& d) { d.Base<WheelSliceBase>(); }

}  // namespace Vostrel
