/*
 * Fills a door with an option and shows the one look that fits its type.
 */
#include "Features/Elevator/VSLElevatorOptionComponent.h"

namespace Vostrel {
namespace {

const Registered<VSLElevatorOptionComponent> registered;

}  // namespace

FIELDS_OF(VSLBaseMono, VSLElevatorOptionComponent, &T::optionAnimator, &T::optionButton, &T::coins, &T::rewards, &T::standardWinType,
          &T::specialWinType, &T::loseType)

void VSLElevatorOptionComponent::SetOption(const VSLElevatorOptionData& option) {
  _option = option;
  standardWinType->SetActive(option.type == OptionType::STANDARD_WIN);
  specialWinType->SetActive(option.type == OptionType::SPECIAL_WIN);
  loseType->SetActive(option.type == OptionType::LOSE);
  // Items of the previous option are hidden first, because a LOSE option skips Init and would
  // otherwise leave them in view.
  for (const auto& shown : Rewards().Children()) shown->SetActive(false);
  if (option.type != OptionType::LOSE) rewards->Init(option.OptionRewards);
}

}  // namespace Vostrel
