/*
 * Puts multipliers into views that are laid out beforehand. SetMultipliers hands the entries out
 * by position, and SetData fills in the parts that a view has.
 */
#include "Features/Race/RaceMultiplierViews.h"

#include "Engine/Data/Format.h"

namespace Vostrel {
namespace {

const Registered<MultiplierView, RaceMiniGameMultipliersView> registered;

}  // namespace

void MultiplierView::Describe(Description<MultiplierView>& d) {
  using T = MultiplierView;
  const FieldMarks optional{.optional = true};
  d.Base<Component>().Fields<&T::_multiplierAmountText, &T::_multiplyAmountFormat>();
  d.Field<&T::_multiplierImage>(optional).Field<&T::_multiplierNameText>(optional);
}

void MultiplierView::SetData(const MiniGameMultiplier& multiplier) {
  // Picture and name are optional fields and may be null; the amount label is used unchecked, so a
  // layout must have it.
  if (_multiplierImage) _multiplierImage->sprite = multiplier.ImageSprite;
  if (_multiplierNameText) _multiplierNameText->text = multiplier.MultiplierName;
  _multiplierAmountText->text = Format(_multiplyAmountFormat, multiplier.Amount);
}

FIELDS_OF(Component, RaceMiniGameMultipliersView, &T::_multiplierViews)

void RaceMiniGameMultipliersView::SetMultipliers(const std::vector<MiniGameMultiplier>& multipliers) {
  // Runs over the views, not the data: of 5 multipliers for 3 views the last 2 are dropped.
  for (std::size_t i = 0; i < _multiplierViews.size(); ++i) {
    const bool isThere = i < multipliers.size();
    _multiplierViews[i]->GetNode().SetActive(isThere);
    if (isThere) _multiplierViews[i]->SetData(multipliers[i]);
  }
}

}  // namespace Vostrel
