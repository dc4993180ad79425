#pragma once

#include "Core/Helpers/AnimationUtilities.h"
#include "Core/Items/VSLBaseItemsContainerView.h"
#include "Engine/Animation/Particles.h"
#include "Engine/UI/Button.h"
#include "Features/Elevator/IVSLElevatroService.h"

namespace Vostrel {

// A door of the elevator. Its animator has the states
//   Open       as a floor begins: everybody may look inside       Close     then it shuts
//   Knock      the player has chosen it, and nobody knows yet     Show      it opens, and takes its time
//   Selected   what was found comes forward                       Reveal    one of the others opens
class VSLElevatorOptionComponent : public VSLBaseMono {
 public:
  static void Describe(Description<VSLElevatorOptionComponent>& d);

  void SetOption(const VSLElevatorOptionData& option);
  const VSLElevatorOptionData& Option() const { return _option; }
  Task<> AnimateOption(std::string state) { return PlayState(optionAnimator, std::move(state)); }
  void SetButtonInteractiveStatus(bool isInteractive) { optionButton->interactable = isInteractive; }
  void Celebrate() { coins->Play(); }
  Node& Rewards() const { return rewards->GetNode(); }

 private:
  Ref<Animator> optionAnimator;
  Ref<Button> optionButton;
  Ref<Particles> coins;
  Ref<VSLBaseItemsContainerView> rewards;
  Ref<Node> standardWinType, specialWinType, loseType;
  VSLElevatorOptionData _option;
};

}  // namespace Vostrel
